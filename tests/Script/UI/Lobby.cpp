#include "tests/Script/UI/Lobby.h"

#include "Script/App/SampleAccount.h"
#include "Script/App/ScreenViewer.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/app/Window.h"
#include "engine/render/Display.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "server/Account.h"

namespace {

constexpr int Height = 720;  // pixels, so that a pixel is a unit

void Feel(WindowEvent::Kind kind, Vec2 pixel) { TheTouches().Hear({kind, 0, pixel, {}}); }

void ScrollTo(const TouchBox& box) {
    for (const Panel* panel = box.Object().GetUp<Panel>(); panel; panel = panel->Above()) {
        auto* view = panel->Object().Get<ScrollView>();
        const Vec3 world = box.Place().ToWorld(box.Center()), at = panel->Place().ToLocal(world);
        if (!view || TheTouches().Under(TheUi().ToPixels(world)) == &box.Object()) continue;
        const Vec2 way = panel->View().Center() - Vec2{at.x, at.y};
        view->MoveRelative({view->MovesHorizontally() ? way.x : 0, view->MovesVertically() ? way.y : 0});
        view->RestrictWithinBounds(true);
    }
}

}  // namespace

bool TestScreens::Picture(const std::filesystem::path& file, int width, int height) {
    std::string why;
    const auto window = Window::Open({"Pictures", width, height, true, false}, why);  // only now: rendering is slow
    if (!window) return false;
    RenderStill();
    return WriteFile(file, TheDisplay().Picture()->Png());
}

TestLobby::TestLobby(std::string_view language, int width) {
    KFSLocalization::Choose(language);
    TheDisplay().Resize(width, Height);
    LoadSampleAccount();
}
TestLobby::TestLobby(const ScreenSample& sample, std::string_view language, int width) {
    KFSLocalization::Choose(language);
    TheDisplay().Resize(width, Height);
    OpenSample(sample);
}

void TestLobby::ExpectCards(const Server::Account& stored) {
    const auto& cards = ClientGameData::Model<ClientGameData::PlayersBaseInfo>();
    EXPECT_EQ(cards.mList.size(), stored.cards.size());
    for (const Server::OwnedCard& card : stored.cards) {
        const auto held = cards.GetPlayerDataByIdn(card.idn);
        EXPECT_EQ(held ? held->m_pd_PlayerData->player_exp : -1, card.copies) << card.idn;
    }
}

std::optional<Vec2> TestLobby::Reach(const SceneObject& target) {
    const auto* box = target.Get<TouchBox>();
    if (!box || !box->Active()) return std::nullopt;
    ScrollTo(*box);
    for (const Vec2 part : {Vec2{}, Vec2{-0.45f, 0.45f}, Vec2{0.45f, -0.45f}}) {  // its middle may hold another button
        const Vec3 offset{box->Size().x * part.x, box->Size().y * part.y, 0};
        const Vec2 pixel = TheUi().ToPixels(target.place.ToWorld(box->Center() + offset));
        const bool onScreen = pixel.x >= 0 && pixel.x <= static_cast<float>(TheDisplay().Width()) && pixel.y >= 0 &&
                              pixel.y <= static_cast<float>(TheDisplay().Height());
        if (onScreen && TheTouches().Under(pixel) == &target) return pixel;
    }
    return std::nullopt;
}

void TestLobby::Press(const SceneObject& target) {
    const auto pixel = Reach(target);
    if (!pixel) {
        const SceneObject* top = TheTouches().Under(TheUi().ToPixels(target.place.Position()));
        ADD_FAILURE() << target.name << " takes no touch" << (top ? "; in its place is " + top->name : "");
        return;
    }
    Feel(WindowEvent::TouchDown, *pixel);
    Step();
    Feel(WindowEvent::TouchUp, *pixel);
    Steps(SettleFrames);
}
void TestLobby::Press(const Component& screen, std::string_view name) {
    for (const TouchBox* box : screen.Object().AllDown<TouchBox>())
        if (box->Object().name == name) return Press(box->Object());
    ADD_FAILURE() << screen.Object().name << " shows no " << name;
}

void TestLobby::Drag(const Component& target, Vec2 units) {
    constexpr int Moves = 4, RestFrames = 3;
    const auto* box = target.Object().Get<TouchBox>();
    const Vec2 from = TheUi().ToPixels(target.Place().ToWorld(box ? box->Center() : Vec3{}));
    Feel(WindowEvent::TouchDown, from);
    for (int i = 1; i <= Moves; ++i) {
        Step();
        Feel(WindowEvent::TouchMove, from + units * (static_cast<float>(i) / Moves));
    }
    Steps(RestFrames);
    Feel(WindowEvent::TouchUp, from + units);
    Steps(SettleFrames);
}

void TestLobby::PressBack() {
    BackKeyManager::Instance()->OnBackKey();
    Steps(SettleFrames);
}

bool TestLobby::Until(const std::function<bool()>& done, int mostFrames) {
    for (int i = 0; i < mostFrames && !done(); ++i) Step();
    return done();
}
