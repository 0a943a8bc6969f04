/*
 * Exercises the models that hold the logged-in account: goods, achievements, attendance, adverts,
 * boosts, season and preferences. A test fills answer before LogIn, which brings it into the
 * models; later changes go into Stored and arrive with Refill, and On sets the reply to a request.
 * Pass moves the clock and lets timers run out. Subscribers made with Note write into one shared
 * text, which Heard returns and empties, so the order of notices can be compared.
 */
#include "Models.h"
#include "Script/ClientGameData/AD.h"
#include "Script/ClientGameData/AccountInfo.h"
#include "Script/ClientGameData/Achievement.h"
#include "Script/ClientGameData/Attendance.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/RewardSlotBoost.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Rules/CheckSumData.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Session/PlayerPrefsInfo.h"

// ---- the manager

TEST_F(Models, NoticesComeOnceAFrameInTheOrderOfTheChanges) {
    LogIn();
    // Subscribed first, to show that an exception in one handler doesn't keep the notice from the
    // next.
    GameDataManager::AddHandle<Goods>({nullptr, "throws", [] { throw std::runtime_error("broken screen"); }});
    GameDataManager::AddHandle<Goods>(Note("goods"));
    GameDataManager::AddHandle<UserInfo>(Note("user"));
    // Notifies from within a notice. That must wait for the next frame, or the delivery would
    // never end.
    GameDataManager::AddHandle<UserInfo>({nullptr, "again", [] { Model<UserInfo>().Notify(); }});
    game.exceptionsWanted = true;
    Model<UserInfo>().Notify();
    Model<Goods>().Notify();
    Model<UserInfo>().Notify();
    EXPECT_EQ(Heard(), "");
    game.Step();
    // UserInfo changed first and so comes first, although Goods has the older subscribers. Its two
    // changes make one notice.
    EXPECT_EQ(Heard(), "user; goods; ");
    EXPECT_TRUE(game.Logged("broken screen"));
    game.Step();
    EXPECT_EQ(Heard(), "user; ");
}

TEST_F(Models, ClearingEndsTimersAndLateAnswersButKeepsSubscribers) {
    // Already expired at the login, so UpdatInfo below has to ask the server and its answer is
    // still under way when the data is cleared.
    Require(answer->out_game_ads_infos).expired_at = Noon;
    answer->account_deleted_reserve = true;
    answer->account_deleted_at = Noon + TimeSpan::Hours(1);
    On<OutGameAdsInfoGet>([](auto&, auto& ack) { Require(ack.out_game_ads_infos); });
    LogIn();
    GameDataManager::AddHandle<Goods>(Note("goods"));
    Model<AccountInfo>().AddHandler_DeleteAccount(Note("deleted"));
    Model<AD>().UpdatInfo(Note("reloaded"));
    const Ref<Goods> before = &Model<Goods>();

    GameDataManager::ClearData();
    // Long enough for the deletion, due an hour after Noon, and for the late answer. Neither
    // "deleted" nor "reloaded" may be heard.
    Pass(TimeSpan::Hours(2));
    EXPECT_TRUE(before.Dead());
    EXPECT_EQ(Sent<OutGameAdsInfoGet>().size(), 1u);
    EXPECT_FALSE(Model<AD>().Data);
    // This is a new Goods object, yet the subscriber from before the clearing still hears it.
    Model<Goods>().Notify();
    game.Step();
    EXPECT_EQ(Heard(), "goods; ");
}

// ---- preferences

TEST_F(Models, PreferencesBelongToTheirAccount) {
    using Prefs = PlayerPrefsInfo;
    // Set before any login, so it must not show up as the account's own.
    Prefs::SetKeyByAccount("EARLY_{0}", 1);
    LogIn();
    EXPECT_FALSE(Prefs::HasKeyByAccount("EARLY_{0}"));
    Prefs::SetKeyByAccount("TOAST_{0}", {"5", "120"});
    Prefs::SetKeyByAccount("DEVICE", 3);
    // Values are compared whole: "12" is not found in "120".
    EXPECT_FALSE(Prefs::ContainValueByAccount("TOAST_{0}", "12"));
    // With true the value is added to the list instead of replacing it.
    Prefs::SetKeyByAccount("TOAST_{0}", true, {"12"});
    EXPECT_EQ(Prefs::GetKeyByAccount("TOAST_{0}"), "5,120,12");

    Prefs::TargetADInfo consent;
    consent.IsBetterAD = false;
    Prefs::SetInfoByAccout("COREX_AD_TARGET_AD_{0}", consent);
    // The placeholder becomes the account's index, 7, and the key ends in _v1.
    EXPECT_TRUE(Prefs::HasKey("COREX_AD_TARGET_AD_7_v1"));
    EXPECT_FALSE(Prefs::GetInfoByAccount<Prefs::TargetADInfo>().value().IsBetterAD);
    Prefs::SetKey("NEW_ITEM_7_v1");  // no JSON
    // Text that can't be read counts as nothing saved and doesn't throw.
    EXPECT_FALSE(Prefs::GetInfoByAccount<Prefs::NewItem>());

    Prefs::SetInfoByAccout(Prefs::ClubLeague());
    EXPECT_TRUE(Prefs::GetInfoByAccount<Prefs::ClubLeague>());
    answer->join_date = Noon;  // the same index on another server
    LogIn();
    EXPECT_FALSE(Prefs::GetInfoByAccount<Prefs::ClubLeague>());

    answer->account_idx = 8;
    LogIn();
    EXPECT_FALSE(Prefs::HasKeyByAccount("TOAST_{0}"));
    // A key without {0} is shared by the accounts of the device.
    EXPECT_EQ(Prefs::GetIntByAccount("DEVICE"), 3);
}

TEST_F(Models, ShownOffersAreRememberedUntilTheirEnd) {
    using Prefs = PlayerPrefsInfo;
    LogIn();
    Prefs::LobbyShowedPackageInfo shown;
    // Offer 1 ends at this very moment, offer 2 a second later.
    shown.Add(1, Noon);
    shown.Add(2, Noon + TimeSpan::Seconds(1));
    Prefs::SetInfoByAccout(Prefs::LobbyShowedKey, shown);
    // Written as one type and read as another under the same key, so both must keep the same
    // format.
    auto read = Prefs::GetInfoAccountIdx<Prefs::LobbyShowedEventModeStart>(Prefs::LobbyShowedKey).value();
    EXPECT_EQ(read.IsState(2), "Active");
    EXPECT_EQ(read.IsState(1), "Expire");
    // Asking about an expired offer also removes it, so the same question has a different answer
    // the second time.
    EXPECT_EQ(read.IsState(1), "NotExist");
}

// ---- goods, counters and timers

TEST_F(Models, ShardsStopAtTheirMaximumAndWarnOnce) {
    using Caching = PlayerPrefsInfo::AccountCaching;
    LogIn();
    Goods& goods = Model<Goods>();
    goods.SetGoodsData(eGoodsType::SHARD, 499990, false);
    EXPECT_FALSE(PlayerPrefsInfo::GetInfoByAccount<Caching>());
    // 499990 + 20 would be 500010; it stops at 500000 and the warning is saved.
    goods.AddGoodsData(eGoodsType::SHARD, 20, false);
    EXPECT_EQ(Stored().goods_info.back()->goods_value, 500000);
    EXPECT_TRUE(PlayerPrefsInfo::GetInfoByAccount<Caching>().value().SHOW_OVER_SHARD);

    // Clears the saved warning. The shards are already at their maximum, so adding more must not
    // set it again.
    PlayerPrefsInfo::SetInfoByAccout(Caching());
    goods.AddGoodsData(eGoodsType::SHARD, 20, false);
    EXPECT_FALSE(PlayerPrefsInfo::GetInfoByAccount<Caching>().value().SHOW_OVER_SHARD);
    // The maximum holds for shards, not for gold.
    goods.AddGoodsData(eGoodsType::GOLD, 600000, false);
    EXPECT_EQ(goods.GetGoodsValue(eGoodsType::GOLD), 600000);
}

TEST_F(Models, AWinIsCountedOnTopOfTheLoginsAchievements) {
    On<AchievementDataRequest>([](auto&, auto& ack) {
        ack.count = {
            Make<pd_AchievementCount>([](auto& wins) { wins.achievement_type = 1, wins.achievement_count = 7; })};
    });
    LogIn();
    Model<Achievement>().UpdateLeagueWinCount(true);
    // Keeps the count from before the win, 7, while the count itself goes to 8. The call with
    // false adds nothing.
    EXPECT_EQ(Model<Achievement>().BeforeLeagueWinCount, 7);
    Model<Achievement>().UpdateLeagueWinCount(false);
    EXPECT_EQ(Model<Achievement>().GetCount(eAchievementCondition::Wins), 8);
}

TEST_F(Models, AttendanceOpensADayEachMidnightUpToTheSeventh) {
    pd_AttendanceReward& books = Require(answer->attendance_reward);
    books.attendance_type = eAttendanceRewardActiveType::NewUser;
    // Three bits set are three open days, hence the last day 3 below.
    books.new_user_reward_active = static_cast<eAttendanceReward>(0b111);
    // Twelve hours after Noon is midnight, when the next day opens.
    books.new_user_reward_refresh_at = books.returning_user_reward_refresh_at = Noon + TimeSpan::Hours(12);
    LogIn();
    Attendance& attendance = Model<Attendance>();
    attendance.AddHandler_ActiveReward(Note<Attendance::Track>("day"));
    EXPECT_EQ(attendance.ActiveLastDay_NewUser, 3);
    Pass(TimeSpan::Hours(12));
    // The number is the track, not the day: it stays 1 for each day that opens.
    EXPECT_EQ(Heard(), "day 1; ");
    Refill();
    EXPECT_EQ(attendance.ActiveLastDay_NewUser, 4);
    Pass(TimeSpan::Days(10));
    // Ten midnights pass, but just days 5, 6 and 7 were left to open.
    EXPECT_EQ(Heard(), "day 1; day 1; day 1; ");
    EXPECT_EQ(attendance.pd_Attendance->new_user_reward_active, eAttendanceReward::All);
    // The other track has the same refresh time but isn't active, so no day opens in it.
    EXPECT_EQ(attendance.ActiveLastDay_ReturnUser, 0);
}

TEST_F(Models, TheAdvertLadderIsReloadedOnlyAfterItHasExpired) {
    Require(answer->out_game_ads_infos).expired_at = Noon + TimeSpan::Hours(1);
    answer->off_client_libs = static_cast<eOffClientLibs>(5);
    On<OutGameAdsInfoGet>(
        [](auto&, auto& ack) { Require(ack.out_game_ads_infos).expired_at = Noon + TimeSpan::Days(1); });
    LogIn();
    EXPECT_FALSE(CheckSumData::CheckEnable());
    Model<AD>().AddHandler_OnTimeout(Note("expired"));
    // Hour 0 is ready from the login's data, which expires as the hour ends. Hour 1 has to ask the
    // server and gets data for a day. Hour 2 is ready from that, so one request is sent in all.
    for (int hour = 0; hour < 3; ++hour) {
        Model<AD>().UpdatInfo(Note("ready"));
        Pass(TimeSpan::Hours(1));
    }
    EXPECT_EQ(Heard(), "ready; expired; ready; ready; ");
    EXPECT_EQ(Sent<OutGameAdsInfoGet>().size(), 1u);
}

TEST_F(Models, AChestBoostNotifiesWhenItStartsAndEnds) {
    answer->boost_info = Make<pd_ChestBoost>([](auto& boost) {
        boost.boost_rate = 50;
        boost.started_at = Noon + TimeSpan::Hours(1);
        boost.expired_at = Noon + TimeSpan::Hours(3);
    });
    LogIn();
    GameDataManager::AddHandle<RewardSlotBoost>(Note("changed"));
    for (int hour = 0; hour < 5; ++hour) {
        // Goes into the same text as the notices, which shows that each change is told before the
        // new rate is read: 100 at hour 0, 50 at hours 1 and 2, 100 from hour 3.
        heard += Format("{0} ", Model<RewardSlotBoost>().BoostRate());
        Pass(TimeSpan::Hours(1));
    }
    EXPECT_EQ(Heard(), "100 changed; 50 50 changed; 100 100 ");
}

// ---- the season

TEST_F(Models, BeforeValuesOutliveTheReconnectionAfterAMatch) {
    answer->seasonpass_new_info->score_point = 4;
    LogIn();
    SeasonInfo& season = Model<SeasonInfo>();
    EXPECT_EQ(season.BeforeTier(), season.CurrentTier());

    Stored().match_info = Make<pd_MatchInfo>([](auto& match) { match.elo_point = match.highest_elo_point = 5200; });
    // A copy, so that the lines below don't change the object that the model still holds.
    Stored().seasonpass_new_info = std::make_shared<pd_SeasonPassData>(*season.SeasonPassData);
    Stored().seasonpass_new_info->score_point = 6;
    Stored().seasonpass_new_info->season_best_elo = 5300;
    Stored().seasonpass_new_info->is_goldenpass = true;
    Refill();
    EXPECT_EQ(std::tuple(season.BeforeEloPoint, season.MyHighTire_BeforeInGamePlay), std::tuple(1140, 5));
    // The score of 4 from the login was tier 3 with 1 ball over; the new score of 6 is tier 4.
    EXPECT_EQ(std::tuple(season.BeforeTier(), season.BeforeBallScore, season.CurrentTier()), std::tuple(3, 1, 4));
    EXPECT_EQ(std::tuple(season.Get_MyLeagueTier(), season.Get_MyRewardTier(false)), std::tuple(17, 10));
    EXPECT_EQ(std::tuple(season.TrophyReward_BeforeEloPoint(), season.TrophyReward_EloPoint()), std::tuple(1210, 5300));
    EXPECT_TRUE(season.IsPlay_GoldenAddQueue && !season.IsPlay_PlatinumAddSlot);
    // The earlier value catches up when this is called, not when new data arrives.
    season.Update_BeforeElo();
    EXPECT_EQ(season.BeforeEloPoint, 5200);

    // A score beyond the last tier stops at the number of rewards.
    EXPECT_EQ(season.ConvertScoreToSeasonTier(100000), std::ssize(season.seasonPassRewardList));
    EXPECT_FALSE(season.IsCompleteSeasonReward());
    EXPECT_TRUE(season.IsCompleteSeasonReward(100000, true));
}

TEST_F(Models, ANewSeasonOpensTheUpperTrophyRewardsAgain) {
    const TrophyRewardTable& table = TableOf<TrophyRewardTable>();
    const int lower = table.m_TrophyRewardData->front().RewardIDN;
    // Both rewards were claimed, a lower and an upper one. With is_new set, just the lower one
    // stays claimed.
    answer->trophy_rewarded_list = {lower, table.Get_UpperTrophyRewardSet().at(0)->RewardIDN};
    Require(answer->season_change_info).is_new = true;
    LogIn();
    SeasonInfo& season = Model<SeasonInfo>();
    EXPECT_EQ(season.TrophyRewardedList(), std::vector{lower});
    EXPECT_TRUE(PlayerPrefsInfo::HasKey(SeasonInfo::NewSeasonKey));

    season.AddHandler_CalcurateSeason(Note("calculating"));
    season.AddHandler_EndSeasonPass(Note("ended"));
    SetTime(DateTime::Of(2026, 12, 31, 23, 30));
    EXPECT_EQ(Heard(), "calculating; ");
    // Crosses midnight into the new year, and the season ends on the way.
    Pass(TimeSpan::Hours(1));
    EXPECT_EQ(Heard(), "ended; ");
}
