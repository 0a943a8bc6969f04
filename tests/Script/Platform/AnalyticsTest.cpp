/*
 * Drives analytics calls inside a simulated game and compares what comes out with exact text.
 * Calls on Analytics end up as records in AnalyticsSink, which TakeEvents turns into text, and as
 * custom events handed to the platforms in PlatformManager, where Listener notes them. Clock,
 * sink, platform list and match state are shared, so the fixture fixes the time and discards
 * startup events first. Each check must take its events before the next one runs, or they would
 * show up in the later comparison.
 */
#include "Script/App/MatchRun.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/Ads/AD.h"
#include "Script/Platform/Analytics/CorexPlatform.h"
#include "Script/Platform/Analytics/PellarkRecord.h"
#include "Script/Platform/RunningMatch.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/ServerTime.h"
#include "Script/Records/Shop.h"
#include "tests/Script/Platform/PlatformGame.h"

using namespace Tcp::Session::Game;
using Quillbar::PellarkEvents::PellarkRecord;
using eService = AnalyticsSink::eService;

namespace {

struct Reporting : testing::Test, PlatformGame {
    Reporting() {
        ServerClock::Instance().Fix(start);
        Analytics::SetUser("member");
        Steps(2);
        // Drops whatever setting the user and the two steps queued, so a test sees just its own
        // events.
        TakeEvents();
    }
    // Member initialisers run before the constructor body, so Fix already gets this date although
    // it is declared further down.
    const DateTime start = DateTime::Of(2030, 1, 1);
};

// Notes the custom events as "key argument ...".
struct Listener : BasePlatform, IAnalytics {
    // The manager takes ownership of the new listener; the reference returned stays usable only
    // while the manager keeps that platform.
    static Listener& Add() {
        PlatformManager::Instance()->AddPlatform("listener", std::make_unique<Listener>(), true);
        return *PlatformManager::Find<Listener>();
    }
    void SetUser(const std::string&) override {}
    void CustomEvent(std::string_view key, const EventArguments& arg) override {
        std::string line(key);
        // Each argument is preceded by one space, so "currency_flow" with gold, source, gift and
        // 100 gives "currency_flow gold source gift 100".
        for (const EventArgument& argument : arg) line += " " + argument.Value().Text();
        lines.push_back(line);
    }
    std::vector<std::string> lines;
};

}  // namespace

TEST_F(Reporting, RecordsAreWrittenExactlyAndValidationOnlyWarns) {
    const std::vector<std::string> bundle{R"({"a":1})"};
    // Queues the record, then compares its members, the stored JSON and the whole log, so a second
    // warning would fail too. An empty warning means nothing may be logged.
    const auto check = [&](const PellarkRecord& record, std::string_view members, std::string_view warning) {
        record.Queue();
        EXPECT_EQ(record.Serialize(), members);
        // Doubled braces are literal ones in Format, so this wraps the members in a single pair.
        EXPECT_EQ(AnalyticsSink::Instance().Entries().back().json, Format("{{{0}}}", members));
        // The log is emptied here and not at the start of check, because Set runs while the
        // argument is being built and a line it logs must still be seen.
        EXPECT_EQ(std::exchange(log, {}), warning.empty() ? "" : Format("[Pellark] Field {0}\n", warning));
    };
    log.clear();
    check(PellarkRecord("Moderation"), "", "'Context' is required but wasn't set");
    // An explicit null counts as set: it is written out and satisfies the required field, unlike
    // the record above.
    check(PellarkRecord("Moderation").Set("Context", nullptr), R"("context":null)", "");
    check(PellarkRecord("Moderation").Set("Context", "\"\\\té/😀"), R"("context":"\"\\\t\u00e9/\ud83d\ude00")", "");
    // The later value wins and appears once; the overwrite is merely logged.
    check(PellarkRecord("LevelProgression").Set("Level", 1).Set("Level", -2), R"("level":-2)",
          "'Level' was already set, overwriting");
    check(PellarkRecord("VideoAd").Set("Step", "s").Set("AdValue", 1e21), R"("ad_value":1E+21,"step":"s")", "");
    // Exactly 50 characters pass silently. The next check uses 51, which warns but is still
    // written in full, not cut.
    check(PellarkRecord("VideoAd").Set("Step", std::string(50, 'x')).Set("AdValue", 3),
          Format(R"("ad_value":3,"step":"{0}")", std::string(50, 'x')), "");
    check(PellarkRecord("VideoAd").Set("Step", std::string(51, 'x')), Format(R"("step":"{0}")", std::string(51, 'x')),
          "'Step' is too big, maximum size is 50");
    // Fields are set in reverse to show that the output order doesn't follow the calls. MissionId
    // turns the number 7 into text, an empty string is kept, and each bundle entry is JSON held
    // inside a string, hence the escaped quotes.
    check(PellarkRecord("Missions")
              .Set("RewardBundle", bundle)
              .Set("MissionType", "")
              .Set("MissionId", 7)
              .Set("Action", "a"),
          R"("action":"a","mission_id":"7","mission_type":"","reward_bundle":["{\"a\":1}"])", "");
    // A field the record doesn't have throws, whereas a missing, repeated or overlong one only
    // warns.
    EXPECT_THROW(PellarkRecord("Moderation").Set("Level", 1), std::invalid_argument);
    EXPECT_FALSE(PellarkRecord("Moderation").MaybeQueue(0));
}

TEST_F(Reporting, KeysBecomeThePartnersRecords) {
    const struct {
        const char* key;
        EventArguments arguments;
        // Record name and JSON with single quotes; empty means the call must leave nothing, as
        // with text where a map is needed or with no arguments. Unix seconds come out as
        // milliseconds, so FromUnix(2) gives 2000.
        const char* record;
    } cases[] = {
        {"sinked_gems",
         {"quest", 25},
         "currency_flow {'context':'quest','currency_amount':25,"
         "'currency_movement':'sink','currency_name':'gem'}"},
        {"league_progression", {3, 3}, "league_progression {'league':'3','movement':'depromotion'}"},
        {"video_ad", {"start"}, "video_ad {'step':'start'}"},
        {"video_ad", {"start", 2}, "video_ad {'placement_name':'progressive_ads_2','step':'start'}"},
        {"promo_interaction",
         {1, "f", false, "flow", "lobby", DateTime::FromUnix(1), DateTime::FromUnix(2), 4, 5, "r"},
         "promo_interaction {'click_placement':4,'expiration':2000,'family':'f','flow':'flow','interaction':'click',"
         "'offer_id':'5','placement':'lobby','promo_id':'1','ref_id':'r','start':1000}"},
        {"missions",
         {101, "claim", Parsed<pd_GetItemResult>("{'add_goods':[{'goods_idn':'GOLD','goods_value':50}]}")},
         "missions {'action':'claim','mission_id':'101','mission_type':'Win','reward_bundle':"
         R"(['{\'product_family\':\'currency\',\'product_id\':\'gold\',\'amount\':50}']})"},
        {"oT_boxopen", {}, "tutorial_funnel {'step':'open_pack'}"},
        {"event_mission_points_flow", {"no map"}, ""},
        {"victory_chest_interaction", {}, ""},
        {"ua_tracker", {"g", "c", "r", "n"}, ""},  // it waits for the device's id
    };
    for (const auto& c : cases) {
        Analytics::CustomEvent(c.key, c.arguments);
        EXPECT_EQ(TakeEvents(), c.record);
    }
    // One step releases the ua_tracker record that the last case left waiting.
    Steps(1);
    EXPECT_TRUE(TakeEvents().starts_with("ua_tracker {'ad_group':'g','campaign':'c','creative':'r','device_id':'0000"));
    // Here the expiration is relative to the fixed clock: 2.25 seconds before start gives -2250
    // milliseconds.
    Analytics::AnlyticsPromoTrigger("unlock", 1, start - TimeSpan::Seconds(2.25), 9);
    EXPECT_TRUE(TakeEvents().starts_with("promo_trigger {'expiration':-2250,'offer_id':'9'"));
}

TEST_F(Reporting, AnswersBecomeFlows) {
    // The QUEST entry has no flow in the expectations below; only the 50 gold counts. Two of these
    // in one gift are summed into a single flow of 100.
    const std::string gold =
        "{'add_goods':[{'goods_idn':'GOLD','goods_value':50},{'goods_idn':'QUEST','goods_value':1}]}";
    // Carries both a player and the shards given as over_reward, so one answer yields an item flow
    // and a converted_prize flow.
    const std::string card = "{'chestType':'Rare_Chest','add_players':[{'player_idn':102,'player_exp':3,"
                             "'over_reward':{'goods_idn':'SHARD','goods_value':30}}]}";
    // The fractional price shows the difference between outputs: the gem flow carries 60, while
    // VirtualCurrencyPurchase keeps 60.5.
    const auto goldItem =
        Parsed<pd_ShopItemInfo>("{'ShopItemID':'gold_1','ShopItemType':'Goods','CurrencyType':'GEM','Price':60.5}");
    const struct {
        // Either pointer may be null. Without a price the shop purchase reports just what was
        // received, and a null answer reports nothing.
        std::shared_ptr<Record> answer, price;
        const char* flows;
    } cases[] = {
        {Parsed<GiftUseAck>("{'result':[" + gold + "," + gold + "]}"), {}, "currency_flow gold source gift 100"},
        {Parsed<SeasonpassNewRewardGetAck>("{'result':" + card + "}"),
         {},
         "item_flow season_chest player 102 3 source; currency_flow shard source converted_prize 30"},
        {Parsed<ShopItemPurchaseAck>("{'result':" + gold + "}"), goldItem,
         "currency_flow gem sink virtual_currency_purchase 60 gold_1; VirtualCurrencyPurchase gold_1 gem 60.5 gold; "
         "currency_flow gold source virtual_currency_purchase 50"},
        {Parsed<ShopItemPurchaseAck>("{'result':" + card + "}"),
         {},
         "item_flow card_chest player 102 3 source; currency_flow shard source converted_prize 30"},
        {Parsed<PurchaseDailyItemAck>("{'result':" + gold +
                                      ",'purchased_emoji_uniform':{'item_type':'Emoji',"
                                      "'item_idn':7,'price_type':'GEM','price_value':20}}"),
         {},
         "currency_flow gem sink virtual_currency_purchase 20 emoji; VirtualCurrencyPurchase 7 gem 20 emoji; "
         "item_flow shop emoji 7 1 source"},
        {Parsed<PlayerShardSaveAck>("{'confirm_add_shard':9}"), {}, "currency_flow shard sink player_upgrade 9"},
        {Parsed<UserAppearanceUnlock>("{'appearance_type':'Icon','appearance_idn':10001}"),
         {},
         "item_flow profile avatar 10001 1 source"},
        {Parsed<PurchaseIAPPackageAck>("{'purchased_item':[" + gold + "]}"), {}, ""},  // without a reference
        {Parsed<RewardSlotEndAck>("{}"), {}, ""},
        {nullptr, {}, ""},
    };
    Listener& listener = Listener::Add();
    for (const auto& c : cases) {
        Analytics::CustomEvent_BuyItem(c.answer.get(), c.price.get());
        EXPECT_EQ(Join(std::exchange(listener.lines, {}), "; "), c.flows);
    }
    const auto package = Parsed<PurchaseIAPPackageAck>("{'purchased_item':[" + gold + "]}");
    // The same package is reported under a different source depending on the product id, and the
    // order reference, absent in the table above, is what lets it be reported.
    for (const auto& [product, source] : {std::pair{"linked_washingline_1", "generic_linked_promotion_iap"},
                                          std::pair{"package_1", "in_app_purchase_chest"}}) {
        Analytics::CustomEvent_Result(package.get(), "order 7", product);
        EXPECT_EQ(Join(std::exchange(listener.lines, {}), "; "),
                  Format("currency_flow gold source {0} 50 order 7", source));
    }
}

TEST_F(Reporting, AMatchIsReportedOnceWithItsResult) {
    // Player 102 is listed twice but must appear once in the report; 104 is taken out by
    // AdjustLineUp below.
    RunningMatch match{.mode = eGameMode::PvP, .user = {{{102, 3}, {104, 2}, {102, 3}}, 0}, .opponent = {}};
    Runtime::Current().Service<RunningMatch::Source>().read = [&] { return match; };
    // Scores are keyed by account, so 5 makes the 2 runs the user's own and the 1 run the
    // opponent's, which gives user_win.
    Single::Login()->AccountIdx = 5;
    Analytics::CustomEvent("MatchStart", "id");
    Analytics::CustomEvent("SetLineup");
    Analytics::CustomEvent("AdjustLineUp", std::vector<std::string>{"10", "104"});  // 10 is not 102
    // Moving the fixed clock by 90 seconds after MatchStart is what produces the duration of 90.
    ServerClock::Instance().Fix(start + TimeSpan::Seconds(90));
    // Trophies are the sum of both point fields, 30 + 4 = 34.
    const auto ack = Parsed<Tcp::PVP::EndGameAck>(
        "{'elo_point':30,'trophy_boost_add_elo_point':4,'ScoreInfo':{'5':{'Runs':2},'1':{'Runs':1}}}");
    Analytics::CustomEvent("MatchEnd", ack);
    // A second end for the same match must not add another record.
    Analytics::CustomEvent("GameEnd");
    EXPECT_EQ(
        TakeEvents(),
        R"(match {'duration':90,'end_reason':'user_win','extra_innings':1,'game_mode':'normal','lineup':)"
        R"(['{\'player_id\':\'player_102\',\'upgrade_level\':3,\'position\':\'Pitcher\',\'rarity\':\'Common\'}'],)"
        R"('match_id':'id','opponent_is_bot':false,'opponent_lineup':[],'opponent_score':1,'score':2,'trophies':34})");

    Analytics::CustomEvent("MatchStart", "lost");
    // An answer without scores must not keep the next match from being opened and then closed by
    // quitting.
    Analytics::CustomEvent("MatchEnd", Tcp::PVP::EndGameAck());  // without scores
    Analytics::CustomEvent("MatchStart", "next");
    Analytics::OnApplicationQuit();
    const std::string quit = TakeEvents();
    EXPECT_TRUE(quit.find("'user_quit'") != quit.npos && quit.find("'match_id':'next'") != quit.npos) << quit;
}

TEST_F(Reporting, ARealMatchGivesItsLineupsAndGetsBillboards) {
    Analytics::CustomEvent("MatchStart", "id");
    // The match source isn't replaced here, so the lineups come from a match that is really
    // started.
    StartMatch({});
    EXPECT_FALSE(AD::ShownBillboards().empty());
    // No MatchEnd precedes this, so the reason passed in becomes end_reason.
    Analytics::CustomEvent("GameEnd", "user_disconnect");
    const JsonValue report = JsonValue::Parse(AnalyticsSink::Instance().Entries().back().json);
    EXPECT_EQ(report["end_reason"].Text(), "user_disconnect");
    EXPECT_GE(report["lineup"].Count(), 9u);
    EXPECT_GE(report["opponent_lineup"].Count(), 9u);
    EXPECT_NE(report["lineup"].Json(), report["opponent_lineup"].Json());
}

TEST_F(Reporting, TypedEventsReachOnlyTheEngineAndOnlyWithConsent) {
    VexorLeaguePurchaseSlot slot;
    slot.benchslotPurchase = 2;
    // Sent before data collection starts, so it must vanish rather than be held back and delivered
    // later.
    Analytics::CustomEvent_Corex(slot);
    PlatformManager::Find<CorexPlatform>()->StartDataCollection(true);
    Analytics::CustomEvent_Corex(slot);
    // The count covers every service, so two entries, both listed under Engine next, prove that no
    // other service got a copy.
    EXPECT_EQ(AnalyticsSink::Instance().Entries().size(), 2u);
    EXPECT_EQ(TakeEvents(eService::Engine), "StartDataCollection {}\nVexorLeaguePurchaseSlot {'benchslotPurchase':2}");
}

TEST(Adapters, OneThatThrowsOrNeverAnswersStopsNobody) {
    struct Broken : Listener {
        void CustomEvent(std::string_view, const EventArguments&) override { throw std::runtime_error("broken"); }
    };
    // Its empty Init never reports completion, which keeps the manager waiting.
    struct Silent : BasePlatform {
        void Init() override {}
    };
    PlatformGame game;
    PlatformManager& manager = *PlatformManager::Instance();
    manager.Init();
    EXPECT_EQ(manager.GetPlatformAll<BasePlatform>().size(), 12u);
    game.Steps(2);
    EXPECT_TRUE(manager.CheckInitComplete());

    // Added ahead of the listener on purpose: if the exception escaped or ended the round, the
    // listener would have no line.
    manager.AddPlatform("broken", std::make_unique<Broken>(), true);
    manager.AddPlatform("listener", std::make_unique<Listener>(), true);
    Analytics::CustomEvent("key", 1);
    // Broken is itself a Listener, so back() picks the one added after it.
    EXPECT_EQ(manager.GetPlatformAll<Listener>().back()->lines.size(), 1u);

    manager.AddPlatform("silent", std::make_unique<Silent>(), true);
    EXPECT_FALSE(manager.CheckInitComplete());
    // Stepping on must end the wait: the manager switches the silent platform off and then counts
    // initialisation as complete.
    game.StepUntil([&] { return manager.CheckInitComplete(); });
    EXPECT_TRUE(manager.GetPlatform<Silent>()->IsOff());
}
