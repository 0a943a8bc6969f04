// Consent, adverts, the social link, reminders and the review request.
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Platform/Ads/AD.h"
#include "Script/Platform/Ads/AnzuPlatform.h"
#include "Script/Platform/Ads/Billboard.h"
#include "Script/Platform/Ads/DefaultADPlatform.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/Analytics/Pellark.h"
#include "Script/Platform/AppServices/NativeReviewRequest.h"
#include "Script/Platform/Consent/DorlePlatform.h"
#include "Script/Platform/Consent/RequestAuth.h"
#include "Script/Platform/Login/FacebookPlatform.h"
#include "Script/Platform/Notifications/NotificationObject.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Platform/RunningMatch.h"
#include "Script/Records/ServerTime.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Platform/ConsentSheet.h"
#include "Script/UI/Platform/SocialLinkSheet.h"
#include "Script/UI/Platform/TestAdvertSheet.h"
#include "tests/Script/Platform/PlatformGame.h"

namespace {

// Returned as a temporary, the server is constructed directly in the caller's variable and is not
// moved.
Server::MemoryServer SampleServer() { return Server::MemoryServer({.sampleAccounts = true}, TestContent()); }

// Steps the game until the sheet is active, and throws through StepUntil if it does not open. The
// manager keeps the sheet, so use the reference only while it is open.
template<class T> T& WaitForSheet(PlatformGame& game) {
    game.StepUntil([] { return KXUIManager::Instance()->IsActive<T>(); });
    return *KXUIManager::Instance()->GetUI<T>();
}

// The login's consent steps; the better-ads choice.
bool AskAtLogin(PlatformGame& game, DorlePlatform& consent) {
    // Each step is finished before the next, and the choice is saved last. Running the whole
    // sequence twice shows what a second login would ask.
    consent.Init_ADInfo();
    game.Finish(consent.LoadConsentAsync());
    const bool choice = game.Finish(consent.RequestConsetAsync(true));
    consent.Save_ADInfo(choice);
    return choice;
}

}  // namespace

TEST(Consent, CountryAndStatusDecideWhoIsAskedAndHeIsAskedOnce) {
    using enum eTypeTargetAD;
    // An empty last column means that nobody is asked. The region counts together with its nation:
    // CA is treated specially under US but not under JP. The last row differs from the one before
    // in that the SDK itself demands consent.
    const struct {
        const char *nation, *region;
        bool sdkRequires;
        eTypeTargetAD type;
        const char* asked;
    } cases[] = {
        {"GB", "", false, OptIn_QuillBar, "better ads"}, {"CA", "", false, OptIn_QuillBar, "better ads"},
        {"US", "CA", false, OptOut_QuillBar, ""},        {"US", "NY", false, OptOut, ""},
        {"MX", "", false, OptOut_QuillBar, ""},          {"JP", "CA", false, OptOut, ""},
        {"JP", "", true, OptIn_CMP, "consent"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} {1}", c.nation, c.region));
        PlatformGame game;
        // There is no server login here, so the test supplies the login answer and account number
        // itself.
        Single::Login()->m_ConnectAck = std::make_shared<ServerInfo::ConnectAck>();
        Single::Login()->AccountIdx = 7;
        game.Bridge().IPLocation.Nation = c.nation;
        game.Bridge().IPLocation.Region = c.region;
        DorleCorex::Instance().required = c.sdkRequires;
        // Saying no separates the cases: whoever is asked ends with false, and whoever is not
        // asked ends with true.
        game.screens->answer = false;
        DorlePlatform& consent = *PlatformManager::Find<DorlePlatform>();
        // The second round expects no question and yet the same result, so a refusal is remembered
        // too.
        for (const char* asked : {c.asked, ""}) {
            EXPECT_EQ(AskAtLogin(game, consent), !*c.asked);
            EXPECT_EQ(game.screens->TakeShown(), asked);
        }
        EXPECT_EQ(consent.Type_TargetAD(), c.type);
        EXPECT_EQ(consent.ConsentGiven(), !*c.asked);
    }
}

TEST(Consent, OptingOutIsConfirmedAndPassedOn) {
    PlatformGame game;
    TheMachine().region = "";  // counts as California
    game.Finish(game.SignIn());
    EXPECT_FALSE(game.Finish(game.Bridge().ISetNationAndRegionbyIP()));
    DorlePlatform& consent = *PlatformManager::Find<DorlePlatform>();
    AskAtLogin(game, consent);
    // Outside the login the request switches the current choice. Opting out needs the question
    // answered with yes, which is the scripted default.
    EXPECT_FALSE(game.Finish(consent.RequestConsetAsync(false)));
    EXPECT_EQ(game.screens->TakeShown(), "question");
    consent.Save_ADInfo(false);
    RequestAuth::SetPrivacyInfo(consent.Type_TargetAD(), false, consent.GetConsentMode());
    // The refusal reaches the advert service as a do-not-sell flag.
    EXPECT_EQ(game.TakeEvents(AnalyticsSink::eService::RewardedVideo), "metadata {'do_not_sell':'True'}");
    // Switching back on returns true without a question; just opting out is confirmed.
    EXPECT_TRUE(game.Finish(consent.RequestConsetAsync(false)));
    EXPECT_EQ(game.screens->TakeShown(), "");
}

TEST(Consent, TheSdksFormTakesTouchesWhileTheGameIsBlocked) {
    PlatformGame game({.realScreens = true});
    DorleCorex::Instance().required = true;
    DorlePlatform& consent = *PlatformManager::Find<DorlePlatform>();
    game.Finish(consent.LoadConsentAsync());
    // Started without waiting, since it cannot end before the sheet is clicked.
    const RoutineHandle request = engine::Run(consent.RequestConsetAsync(false));
    ConsentSheet& sheet = WaitForSheet<ConsentSheet>(game);
    // The request is still running at this point, yet input must be on, or the form could not be
    // answered.
    EXPECT_TRUE(KXUIManager::Instance()->IsActiveInput());
    sheet.OnClick_Yes();
    game.StepUntil([&] { return !request.Running(); });
    EXPECT_TRUE(consent.ConsentGiven() && KXUIManager::Instance()->IsActiveInput());
}

TEST(RewardedAdvert, PaysOnlyWhenWatchedToItsEnd) {
    Server::MemoryServer server = SampleServer();
    PlatformGame game({.server = &server, .realScreens = true});
    PlatformManager::Find<IronSourcePlatform>()->StartSDK();
    // What happens while the advert runs: nothing, the player closing it, the whole UI being
    // cleared, or a fault. The last row repeats the first to show that the failures before it
    // leave the next advert working.
    const struct {
        std::function<void()> meanwhile;
        bool rewarded;
    } cases[] = {
        {[] {}, true},
        {[&] { WaitForSheet<TestAdvertSheet>(game).OnClick_No(); }, false},
        {[&] { WaitForSheet<TestAdvertSheet>(game), KXUIManager::Instance()->AllClearUI(false); }, false},
        {[] { Faults::Inject(eStandIn::Advert); }, false},
        {[] {}, true},
    };
    for (const auto& c : cases) {
        const Answer<bool> rewarded;
        engine::Run(
            KXCoroutine_Extension::IShowAD(false, {nullptr, "test", [&](bool earned) { rewarded.Set(earned); }}));
        // Runs after the advert has been requested, so the sheet can be waited for and the fault
        // meets a request already under way.
        c.meanwhile();
        EXPECT_EQ(game.Finish(rewarded), c.rewarded);
        // However the advert ended, the waiting state must be lifted, or the game would stay
        // blocked.
        EXPECT_FALSE(ServerInfo::IsWaiting());
    }
}

TEST(Billboards, TheServersBlockWinsOverTheRemoteChoice) {
    Server::MemoryServer server = SampleServer();
    PlatformGame game({.server = &server});
    // The remote choice asks for Anzu, but the default platform is chosen below because the
    // server's block comes first.
    Quillbar::Pellark::Instance().OnUserProperty.Raise({"ads_panel", "Anzu"});
    AD::InitGameAD();
    // Called twice on purpose: the second call must not add billboards, so the number in existence
    // still equals the number shown.
    AD::InitGameAD();
    EXPECT_EQ(AD::GetCurrentAD(), PlatformManager::Find<DefaultADPlatform>());
    EXPECT_EQ(All<Billboard>().size(), AD::ShownBillboards().size());
    EXPECT_EQ(AD::ShownBillboards().at(0)->text, "HOT PEANUTS");
    // The sign is the number at the end of the name; a name that has no sign gives an empty
    // result.
    EXPECT_EQ(DefaultADPlatform::SignOf("Wall_D_3"), 3);
    EXPECT_EQ(DefaultADPlatform::SignOf("Wall_D_4"), 4);
    EXPECT_FALSE(DefaultADPlatform::SignOf("Wall_E_1"));

    AD::ReleaseGameAD();
    // With the block on Anzu lifted, the same remote choice is raised again and the platform set
    // up anew.
    AD::SetReleaseADPlatformsBlock(typeid(AnzuPlatform));
    Quillbar::Pellark::Instance().OnUserProperty.Raise({"ads_panel", "Anzu"});
    game.Steps(2);
    AD::InitGameAD();
    // Replaces the source of the running match with a left-handed pitcher, for whom both
    // billboards turn to a negative angle.
    Runtime::Current().Service<RunningMatch::Source>().read = [] {
        return RunningMatch{.user = {}, .opponent = {}, .isPitcherLeftHanded = true};
    };
    AD::SetGameAD({});
    ASSERT_EQ(AD::ShownBillboards().size(), 2u);
    for (const Billboard* billboard : AD::ShownBillboards()) EXPECT_LT(billboard->Degrees(), 0);

    // Empties the sink first, so the check below sees just the three prices that follow.
    PlatformGame::TakeEvents(AnalyticsSink::eService::Attribution);
    // A price that is not a number, or is empty, reports nothing. Of the three, 0.5 alone produces
    // a revenue event.
    for (const char* price : {"abc", "", "0.5"}) PlatformManager::Find<AnzuPlatform>()->OnUri({{"price", price}});
    EXPECT_EQ(PlatformGame::TakeEvents(AnalyticsSink::eService::Attribution),
              "ad_revenue {'network':'anzu','mediation':'Custom','currency':'USD','revenue':0.5}");
}

TEST(SocialLink, TakesANewOrATypedCodeAndNeverLogsIt) {
    PlatformGame game({.realScreens = true});
    FacebookPlatform& social = *PlatformManager::Find<FacebookPlatform>();
    // Starts the login, waits for the sheet, lets the given action use it and returns the id the
    // login reports. Declining gives an empty id.
    const auto logIn = [&](const std::function<void(SocialLinkSheet&)>& act) {
        const Answer<std::string> id;
        social.Login({nullptr, "test", [id](const std::string& text) { id.Set(text); }});
        act(WaitForSheet<SocialLinkSheet>(game));
        return game.Finish(id);
    };
    // Linking with the field untouched creates a new code of 32 characters.
    const std::string code = logIn([](SocialLinkSheet& sheet) { sheet.OnClick_Link(); });
    EXPECT_EQ(code.size(), 32u);
    EXPECT_EQ(logIn([](SocialLinkSheet& sheet) { sheet.OnClick_No(); }), "");
    EXPECT_EQ(logIn([&](SocialLinkSheet& sheet) {
                  // A code that does not fit keeps the sheet open for another try. The code from
                  // the first login, entered in its displayed form, then gives the same id back.
                  sheet.codeField->Set("too short");
                  sheet.OnClick_Link();
                  EXPECT_TRUE(sheet.IsOpen());
                  sheet.codeField->Set(LocalSocialNetwork::LinkCodeText(code));
                  sheet.OnClick_Link();
              }),
              code);
    EXPECT_FALSE(game.Logged(code));
}

TEST(Reminders, FollowTheDayAndNightOptionsInLocalTime) {
    constexpr int FreeChestId = 10004;
    Server::MemoryServer server = SampleServer();
    PlatformGame game({.server = &server});
    TheMachine().timeZone = "Asia/Seoul";
    game.Bridge().RegNation = "KR";  // there day and night are separate options
    GameData::Instance().SetAdvertisePolicy(true, false);
    NotificationObject::Instance()->CreateSingleton();
    // A reference to the live set, so each check below sees the current state without fetching it
    // again.
    const auto& scheduled = LocalNotifications::Instance().All();
    // Seoul is nine hours ahead of UTC, so its midnight is 15:00 UTC on the day before. Starting
    // from the date two days ahead keeps the first four cases in the future.
    const DateTime midnight = ServerTime().Date() + TimeSpan::Days(2) - TimeSpan::Hours(9);
    // Day runs from 8:00 up to but not including 22:00: 7:59 is out, 8:00 and 21:59 are in, 22:00
    // is out. The last case is noon, but 60 hours before a midnight that lies 39 hours after
    // today's start, so it is past and not scheduled.
    const struct {
        TimeSpan afterMidnight;
        bool isScheduled;
    } cases[] = {{TimeSpan::Minutes(8 * 60 - 1), false},
                 {TimeSpan::Hours(8), true},
                 {TimeSpan::Minutes(22 * 60 - 1), true},
                 {TimeSpan::Hours(22), false},
                 {TimeSpan::Hours(12 - 72), false}};
    for (const auto& c : cases) {
        Single::Login()->m_ConnectAck->daily_shop_infos->free_chest_data->next_refresh_time =
            midnight + c.afterMidnight;
        // Reminders are scheduled when the game is paused and withdrawn when it resumes, so each
        // case starts from an empty set.
        TheLoop().Pause(true);
        EXPECT_EQ(scheduled.contains(FreeChestId), c.isScheduled) << c.afterMidnight.TotalHours();
        EXPECT_EQ(AnroidNotificationPlatform::ScheduledIds().size() + 1, scheduled.size());  // and the summary
        TheLoop().Pause(false);
        EXPECT_TRUE(scheduled.empty());
    }
    NotificationObject::Instance()->Set();
    GameData::Instance().SetAdvertisePolicy(false, false);
    // Setting again after the player has opted out must also withdraw what the call before had
    // scheduled.
    NotificationObject::Instance()->Set();
    EXPECT_TRUE(scheduled.empty());

    game.Bridge().RegNation = "US";
    // Midnight is night time and the night option stays off in both rounds, so here the first
    // option decides alone.
    Single::Login()->m_ConnectAck->daily_shop_infos->free_chest_data->next_refresh_time = midnight;
    for (const bool isWelcome : {true, false}) {
        GameData::Instance().SetAdvertisePolicy(isWelcome, false);
        NotificationObject::Instance()->Set();
        EXPECT_EQ(!scheduled.empty(), isWelcome) << "one option for day and night";
    }
}

TEST(Review, IsDoneOnlyAfterTwoYesesAndEndsOnThePageOfTheStore) {
    // A no ends it after one question, with the review not done. Two yeses finish it: without a
    // store page the local "/store" is shown, and with one set no page is noted.
    struct {
        std::string_view storePage;
        bool answer;
        std::string_view shown;
    } cases[] = {{"", false, "character"},
                 {"", true, "character; character; page /store"},
                 {"https://store.example.org/details", true, "character; character"}};
    for (const auto& c : cases) {
        PlatformGame game;
        PlatformSettings::Current().storePage = c.storePage;
        // One scripted answer serves both questions, so a case is either refused at the first or
        // accepted at both.
        game.screens->answer = c.answer;
        game.Finish(NativeReviewRequest::IRequestReview());
        EXPECT_EQ(NativeReviewRequest::IsDone(), c.answer);
        EXPECT_EQ(game.screens->TakeShown(), c.shown);
    }
}
