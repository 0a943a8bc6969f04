/*
 * Checks that settings received as text are read by type, that missing ones fall back to defaults,
 * and that the server clock follows the transport's time. The settings and the clock are shared by
 * the whole game, so each test starts with a TestGame of its own.
 */
#include "Script/Records/GameConfig.h"

#include "Script/Data/Rules/Economy.h"
#include "Script/Records/ServerTime.h"
#include "engine/net/MemoryNetwork.h"
#include "tests/Test.h"

TEST(GameConfig, ReadsWhatWasSentAndFallsBackOnce) {
    TestGame game;
    game.errorsWanted = true;
    // Before any data is set, reading this setting throws instead of giving a default.
    EXPECT_THROW(GameConfig::ChestGemPricePerSeconds(), std::invalid_argument);
    GameConfig::SetData({{"ChestGemPricePerSeconds", "60"},
                         {"PVPLog", "true"},
                         {"DevOption", "1"},
                         {"VexorLeaguePlayerMinLevel", "70000"},
                         {"QuestSlotAddPriceType", "GEM"}});
    // Each started minute costs a gem, with one as the least: 60 seconds cost 1, 61 cost 2, and 0
    // still cost 1.
    for (auto [seconds, gems] : {std::pair(0, 1), {1, 1}, {60, 1}, {61, 2}, {121, 3}})
        EXPECT_EQ(GetChestCostByTime(TimeSpan::Seconds(seconds)), gems) << seconds;
    EXPECT_TRUE(GameConfig::IsPVPLog());
    EXPECT_EQ(GameConfig::QuestSlotAddPriceType(), eGoodsType::GEM);
    // A flag has to be spelled out as "true" was above; "1" is refused on reading, not in SetData.
    EXPECT_THROW(GameConfig::IsDevOption(), std::invalid_argument);
    EXPECT_THROW(GameConfig::VexorLeaguePlayerMinLevel(), std::invalid_argument);
    EXPECT_THROW(GameConfig::SetValue("Nothing", "1"), std::invalid_argument);

    EXPECT_EQ(GameConfig::ClubMemberMaxCount() + GameConfig::ClubMemberMaxCount(), 100);
    // Two reads of the missing setting give 50 each but leave one log entry.
    EXPECT_EQ(game.log.size(), 1u);
    const DateTime stored = GameConfig::ClubLeagueBetaEndTime();
    EXPECT_EQ(GameConfig::ClubLeagueBetaEndTime(), stored);
}

TEST(GameConfig, TravelsAsRecordsWithEachNameOnce) {
    TestGame game;
    GameConfig::SetData(GameConfig::Defaults());
    GameConfig::Records records = GameConfig::ToRecords();
    GameConfig::SetData(records);
    EXPECT_EQ(GameConfig::PitcherBenchSlotLimit(), 2);
    EXPECT_TRUE(game.log.empty());
    // A repeated name is refused even though both records hold the same value.
    records.push_back(records.front());
    EXPECT_THROW(GameConfig::SetData(records), std::invalid_argument);
}

TEST(ServerClock, RunsOnTheTransportsClockUnlessItIsFixed) {
    TestGame game;
    MemoryNetwork network;
    UseTransport(network.AddHost());
    const DateTime noon = DateTime::Of(2030, 5, 1, 12);
    ServerClock::Instance().Set(noon);
    network.Advance(90);
    EXPECT_EQ(ServerTime(), noon + TimeSpan::Seconds(90));
    ServerClock::Instance().Fix(noon);
    // Once the clock is fixed, neither a new Set nor the passing of time moves it.
    ServerClock::Instance().Set(noon + TimeSpan::Days(1));
    network.Advance(90);
    EXPECT_EQ(ServerTime(), noon);
}
