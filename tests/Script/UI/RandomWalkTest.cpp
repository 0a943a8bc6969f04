// A player who touches whatever he sees, in all screens and matches, while connections are slow or break, answers are
// lost and days pass. He also waits in front of a screen until a countdown on it has run out, and starts the game again
// when he has left it.
// WALK_FRAMES and WALK_SEED in the environment make the walk longer, or another one.
#include <map>

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/PlayerInfo.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyEntry.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Shop/Purchases.h"
#include "engine/render/Display.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"
#include "engine/ui/Ui.h"
#include "server/Account.h"
#include "server/GameServer.h"
#include "server/Store/AccountStore.h"
#include "tests/Script/UI/Client.h"
#include "tests/Script/UI/Versus/TouchPlayer.h"

using namespace ClientGameData;

namespace {

int64_t Setting(const char* name, int64_t otherwise) {
    const char* text = std::getenv(name);
    return text ? ReadInt(text).value_or(otherwise) : otherwise;
}

std::string PathOf(const SceneObject& object) {
    return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : "";
}

// These would end the walk, give it another account or language, or ask for an aim that chance won't find.
bool IsAvoided(std::string_view path) {
    constexpr std::string_view Avoided[] = {"Delete", "Language", "SocialLink", "Logout", "/Tutorial"};
    return std::ranges::any_of(Avoided, [path](std::string_view part) { return path.find(part) != path.npos; });
}

// What a cut connection may log, and refusals that no screen can foresee.
bool IsExpected(std::string_view error) {
    constexpr std::string_view Expected[] = {"Disconnected",
                                             "Disconnect : ",  // by the game itself, while a request was under way
                                             "the connection was cut",
                                             "SessionExpired",
                                             "TcpClient is Not Connected",
                                             "Invoke TimedOut",
                                             "purchased_package_idn ADD FAILED",  // the reconnection has brought it
                                             "ClubAlreadyInviteMessage",
                                             "ClubAlreadyJoined",
                                             "ClubMaxedDonate",
                                             "ClubMemeberDoesNotExists",
                                             "ClubDisbanded"};
    return std::ranges::any_of(Expected, [error](std::string_view part) { return error.find(part) != error.npos; });
}

// Where a countdown runs out: the server ends an offer two seconds before the screen does.
bool IsTooLate(std::string_view error) {
    return error.find("UnpurchasableStatus") != error.npos || error.find("no longer available") != error.npos;
}

// As "03d 04h 05m" or "05m 06s"; nothing for any other text.
std::optional<TimeSpan> TimeIn(const std::string& text) {
    int first = 0, second = 0, third = 0;  // a form that doesn't fit leaves its beginning in them
    if (std::sscanf(text.c_str(), "%dd %dh %dm", &first, &second, &third) == 3)
        return TimeSpan::Days(first) + TimeSpan::Hours(second) + TimeSpan::Minutes(third);
    if (std::sscanf(text.c_str(), "%dh %dm %ds", &first, &second, &third) == 3)
        return TimeSpan::Hours(first) + TimeSpan::Minutes(second) + TimeSpan::Seconds(third);
    if (std::sscanf(text.c_str(), "%dm %ds", &first, &second) == 2)
        return TimeSpan::Minutes(first) + TimeSpan::Seconds(second);
    return std::nullopt;
}

// What outlasts a start of the game.
struct Course {
    explicit Course(uint64_t seed) : dice(seed) {}
    bool OneIn(int cases) { return dice.Between(0, cases) == 0; }

    Random dice;
    std::map<std::string, int> pressed;
    std::vector<std::string> trail;
    int64_t frame = 0, waitedAt = 0, cutAt = 0;
    int starts = 0, touches = 0, matches = 0, cuts = 0, waits = 0;
};

class Walker : TestClient {
public:
    Walker(std::shared_ptr<TestSite> given, Course& course) : TestClient(std::move(given)), m_course(course) {
        exceptionsWanted = true;  // the walk judges the log itself
        ++m_course.starts;
    }

    void Walk(int64_t frames) {
        constexpr int FramesOfAnOuting = 900;
        try {
            GoHome();  // also from a match that is still held for him
            while (m_course.frame < frames && !testing::Test::HasFailure()) {
                for (const int64_t end = m_course.frame + FramesOfAnOuting; m_course.frame < end;) Act();
                GoHome();
                if (!testing::Test::HasFailure()) ExpectAgreement();
                if (OneIn(4)) Wait(TimeSpan::Hours(m_course.dice.Between(1, 60)));
            }
        } catch (const GameLeft&) {
        }
    }

private:
    struct GameLeft {};

    bool OneIn(int cases) { return m_course.OneIn(cases); }

    void PassTime(TimeSpan span) {
        site->server->Pass(span);
        ServerClock::Instance().Fix(site->server->Time());
    }

    void Wait(TimeSpan span) {
        PassTime(span);
        m_course.waitedAt = m_course.frame;
    }

    // A countdown may say "00h 01m" for up to a minute before its end.
    bool IsAtAnEnd() const { return m_course.frame - m_course.waitedAt < 75 / Clock::TickLength; }
    // The client asks for what a lost answer has changed, and the screens follow, a little after the reconnection.
    bool CatchesUp() const { return m_course.frame - m_course.cutAt < 3 / Clock::TickLength; }

    void Frames(int count) {
        for (int i = 0; i < count; ++i, ++m_course.frame) {
            PassTime(TimeSpan::Seconds(Clock::TickLength));
            m_thumbs.Play();
            Step();
            const bool inMatch = Single::Scene()->IsCurrentScene(eSceneType::InGame);
            m_course.matches += inMatch && !std::exchange(m_inMatch, inMatch);
            m_inMatch = inMatch;
        }
        for (const LogLine& line : std::exchange(log, {}))
            if (line.level >= Level::Error && !IsExpected(line.text) &&
                !((IsAtAnEnd() || CatchesUp()) && IsTooLate(line.text)))
                Fail(line.text + "\n" + line.stack);
        if (runtime.QuitAsked()) throw GameLeft{};
    }

    // On the screen that shows it. The sooner a countdown ends, the rather he waits for it.
    void WaitOutACountdown() {
        const Label* chosen = nullptr;
        double least = 10;  // days
        for (const Label* label : All<Label>()) {
            const auto left = TimeIn(label->Text());
            const double patience = left ? left->TotalDays() * m_course.dice.Between(0.1f, 1.0f) : least;
            if (patience < least && label->Visible()) std::tie(chosen, least) = std::pair(label, patience);
        }
        if (!chosen) return;
        Note(Format("waits {0} for {1}", chosen->Text(), PathOf(chosen->Object())));
        ++m_course.waits;
        Wait(*TimeIn(chosen->Text()) + TimeSpan::Seconds(m_course.dice.Between(-2, 62)));
        if (OneIn(2)) Cut();
    }

    void Cut() {
        Note("the connection is cut");
        ++m_course.cuts;
        m_course.cutAt = m_course.frame;
        host->Cut();
    }

    // Until the next change, or until he goes home.
    void ChangeLink() {
        host->up.delay = host->down.delay = OneIn(2) ? 0 : m_course.dice.Between(0.1f, 6.0f);
        host->online = !OneIn(6);
        if (OneIn(5)) host->Stall(m_course.dice.Between(1.0f, 15.0f));
        Note(Format("a link of {0} s, online: {1}", host->up.delay, host->online));
        if (!host->online) Cut();
    }

    // The server carries out what the touch asks for.
    void LoseAnAnswer() {
        host->down.delay = 2;
        TouchSomething();
        Frames(15);
        host->down.delay = 0;
        Cut();
    }

    void Note(std::string what) {
        constexpr size_t Kept = 40;
        m_course.trail.push_back(Format("{0}: {1}", m_course.frame, what));
        if (m_course.trail.size() > Kept) m_course.trail.erase(m_course.trail.begin());
    }

    void Fail(const std::string& what) {
        std::string trail;
        for (const std::string& line : m_course.trail) trail += "\n  " + line;
        if (KXGameEngineKXT::Living() && Single::GameState())
            trail += Format("\n  in a match: {0}, {1}, inning {2}, {3} to {4}", Single::GameInfo()->m_eGameMode,
                            Single::GameStep()->GetCurrentStep(), Single::GameState()->m_iInningCount,
                            Single::GameState()->GetTotalScoreToUser(), Single::GameState()->GetTotalScoreToOpponent());
        ADD_FAILURE() << what << "\nafter:" << trail;
        if (const char* file = std::getenv("WALK_PICTURE")) Picture(file);
    }

    // Of the controls that a finger can reach, one of those that he has pressed least.
    void TouchSomething() {
        const TouchBox* chosen = nullptr;
        float least = 0;
        for (const TouchBox* box : TheTouches().boxes) {
            const Vec2 pixel = TheUi().ToPixels(box->Place().ToWorld(box->Center()));
            const bool onScreen = pixel.x > 0 && pixel.x < static_cast<float>(TheDisplay().Width()) && pixel.y > 0 &&
                                  pixel.y < static_cast<float>(TheDisplay().Height());
            if (!onScreen || TheTouches().Under(pixel) != &box->Object()) continue;
            const std::string path = PathOf(box->Object());
            const auto known = m_course.pressed.find(path);
            const float wear = static_cast<float>(known == m_course.pressed.end() ? 1 : known->second + 1) *
                               m_course.dice.Between(0.0f, 1.0f);
            if (!IsAvoided(path) && (!chosen || wear < least)) std::tie(chosen, least) = std::pair(box, wear);
        }
        if (!chosen) return;
        const std::string path = PathOf(chosen->Object());
        ++m_course.pressed[path];
        ++m_course.touches;
        const bool drags = OneIn(8);
        Note((drags ? "drag " : "") + path);
        if (drags)
            return engine::Drag(*chosen,
                                {m_course.dice.Between(-500.0f, 500.0f), m_course.dice.Between(-300.0f, 300.0f)});
        engine::Press(*chosen);
        if (OneIn(6)) engine::Press(*chosen);  // a double tap
    }

    // What fills the screen may be covered in its middle, as by the one card of a chest.
    void TouchAnywhere() {
        const Vec2 at{m_course.dice.Between(0.0f, static_cast<float>(TheDisplay().Width())),
                      m_course.dice.Between(0.0f, static_cast<float>(TheDisplay().Height()))};
        const SceneObject* hit = TheTouches().Under(at);
        if (!hit || IsAvoided(PathOf(*hit))) return;
        Note("somewhere: " + PathOf(*hit));
        Click(at);
    }

    void Act() {
        if (InputField* field = TheTouches().Selected()) {
            constexpr std::string_view Texts[] = {"Owls", "[b]야구 좋아", "a", "1234"};
            field->Enter(Texts[m_course.dice.Below(ToInt(std::size(Texts)))]);
            field->Key('\r');
        } else if (OneIn(150)) {
            Cut();
        } else if (OneIn(60)) {
            ChangeLink();
        } else if (OneIn(20) && !m_inMatch) {
            LoseAnAnswer();
        } else if (OneIn(40) && !m_inMatch) {
            WaitOutACountdown();
        } else if (OneIn(12) && !IsHome()) {
            Note("the back key");
            PressBack();
        } else if (!m_inMatch || OneIn(4)) {
            TouchSomething();
        }
        Frames(OneIn(4) ? 1 : m_course.dice.Between(2, 25));
    }

    static bool IsHome() {
        return Single::Scene()->IsCurrentScene(eSceneType::Lobby) && !Single::Scene()->IsLoading() &&
               Lobby::InFront() && LobbyEntry::IsDone() && ServerInfo::CanSend() && !ServerInfo::IsWaiting() &&
               TheTouches().Under(TheUi().ToPixels(LobbyUISet::InFront()->playButton->place.Position())) ==
                   LobbyUISet::InFront()->playButton.Get();
    }

    // No screen is locked: the back key and touches lead home from everywhere.
    void GoHome() {
        host->up = host->down = {};
        host->online = true;
        constexpr int LongestWay = 60000;  // frames: a ranked match with extra innings fits
        for (const int64_t end = m_course.frame + LongestWay; !testing::Test::HasFailure();) {
            if (IsHome() && (Frames(90), IsHome())) return;
            if (m_course.frame > end) return Fail("He doesn't get back to the lobby");
            if (OneIn(m_inMatch ? 60 : 2)) {
                Note("the back key");
                PressBack();
            } else if (!m_inMatch && OneIn(8)) {
                TouchAnywhere();
            } else if (!m_inMatch || OneIn(4)) {
                TouchSomething();
            }
            Frames(15);
        }
    }

    void ExpectAgreement() {
        if (Purchases::IsBusy() || BackKeyManager::Instance()->Dont_Exute() ||
            !KXUIManager::Instance()->IsActiveInput())
            Fail("A purchase or a presentation has not ended");
        const Server::Account stored = site->server->Game().Store().Load(ServerInfo::Instance()->AccountIdx).value();
        const auto expect = [this](std::string_view what, int64_t shown, int64_t held) {
            if (shown != held) Fail(Format("{0}: the client has {1}, the server {2}", what, shown, held));
        };
        for (const eGoodsType goods : {eGoodsType::GOLD, eGoodsType::GEM, eGoodsType::SHARD})
            expect(NameOf(goods), Model<Goods>().GetGoodsValue(goods), stored.goods.Get(goods));
        const ConnectAck& account = GameDataManager::StoredAnswer();
        expect("level", account.user_info->UserLevel, stored.user.UserLevel);
        expect("experience", account.user_info->UserExp, stored.user.UserExp);
        const PlayersBaseInfo& cards = Model<PlayersBaseInfo>();
        expect("cards", std::ssize(cards.mList), std::ssize(stored.cards));
        for (const Server::OwnedCard& card : stored.cards) {
            const auto held = cards.GetPlayerDataByIdn(card.idn);
            expect(Format("copies of {0}", card.idn), held ? held->m_pd_PlayerData->player_exp : -1, card.copies);
            expect(Format("level of {0}", card.idn), held ? held->m_pd_PlayerData->player_level : -1, card.level);
        }
    }

    Course& m_course;
    TouchPlayer m_thumbs;
    bool m_inMatch = false;
};

TEST(RandomWalk, FindsNoErrorNoLockedScreenAndNoDifferenceToTheServer) {
    const auto site = std::make_shared<TestSite>(
        Server::ServerOptions{.testStore = true, .sampleAccounts = true, .computerPlayers = true});
    const int64_t frames = Setting("WALK_FRAMES", 20000);
    Course course(static_cast<uint64_t>(Setting("WALK_SEED", 1)));
    while (course.frame < frames && !HasFailure()) Walker(site, course).Walk(frames);
    std::printf("%lld frames, %d starts, %d touches on %zu controls, %d matches, %d cuts, %d countdowns, %d days\n",
                static_cast<long long>(course.frame), course.starts, course.touches, course.pressed.size(),
                course.matches, course.cuts, course.waits,
                (site->server->Time() - Server::MemoryServer::DefaultTime()).Days());
}

}  // namespace
