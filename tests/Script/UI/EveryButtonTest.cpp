// Everything that can be touched in a match, at any time: nothing of it may fail.
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/Widgets/ScreenEdge.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {

struct Moment {
    eGameStep step;
    bool isBatting;
};
constexpr Moment Moments[] = {{eGameStep::EnterReady, true},
                              {eGameStep::SelectBallType, true},
                              {eGameStep::Pitching, true},
                              {eGameStep::SelectBallType, false},
                              {eGameStep::HitsPlay, false}};

void ShowAlone(const Component& touched, const IngameUI& panel) {
    for (const IngameUI::Panel& kind : IngameUI::Kinds())
        if (const IngameUI* other = kind.pRegist(); other && other != &panel) other->Object().SetActive(false);
    for (SceneObject* o = &touched.Object(); o; o = o == &panel.Object() ? nullptr : o->Parent()) o->SetActive(true);
    for (ScreenEdge* edge : panel.Object().AllDown<ScreenEdge>()) {  // at rest at once
        edge->slides = false;
        edge->deafFor = 0;
        edge->OnEnable();
    }
}

}  // namespace

TEST(EveryButton, AtAnyTime) {
    int boxesSeen = 0, reached = 0;
    for (const IngameUI::Panel& kind : IngameUI::Kinds())
        for (const Moment& moment : Moments) {
            constexpr unsigned OverRelay = MatchKinds::Relayed | MatchKinds::League;
            if ((PanelRule::Of(kind.strName)->kinds & ~OverRelay) == 0) continue;  // no local match makes it
            SCOPED_TRACE(Format("{0} in {1}", kind.strName, NameOf(moment.step)));
            PlayedMatch match;
            ASSERT_TRUE(match.Until(moment.step, moment.isBatting));
            const Ref<IngameUI> panel = kind.pRegist();  // it is open
            const SceneObject* wanted = nullptr;
            TheTouches().onPress.Add(
                {nullptr, "reached", [&](SceneObject* object, bool begins) { reached += begins && object == wanted; }});
            std::vector<Ref<TouchBox>> boxes;
            for (TouchBox* box : panel->Object().AllDown<TouchBox>(true)) boxes.emplace_back(box);
            for (const auto& box : boxes) {
                if (!Single::Scene()->IsCurrentScene(eSceneType::InGame) || !box) break;  // it led out of the match
                ++boxesSeen;
                wanted = &box->Object();
                for (const Vec2 way : {Vec2{}, Vec2{40, 15}}) {
                    if (!box) break;
                    ShowAlone(*box, *panel);
                    std::vector<Ref<TouchBox>> covering;  // what shares its place at other times
                    for (const auto& other : boxes)
                        if (other && other != box && other->Enabled()) covering.push_back(other);
                    for (const auto& other : covering) other->SetEnabled(false);
                    box->SetEnabled(true);
                    Drag(*box, way);
                    match.Step();
                    for (const auto& other : covering)
                        if (other) other->SetEnabled(true);
                }
            }
            match.Steps(30);
        }
    EXPECT_GT(reached, boxesSeen);  // twice each, but for those that a handler ended
}
