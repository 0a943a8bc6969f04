#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/CustomTeamTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Records/Teams.h"
#include "tests/Test.h"

namespace {

// A player of a team, with the same value in every stat.
struct Player {
    KXPlayerInfo info;
    TeamData team;

    explicit Player(float stat = 100, float health = 100) {
        info.m_pServerPlayerInfo = std::make_shared<ObscuredPlayerInfo>();
        auto stats = std::make_shared<ClientGameData::ObscuredPlayerStatData>();
        stats->Power = stats->Contact = stats->RunSpeed = stats->Throwing = stats->Defend = stat;
        stats->Control = stats->Stamina = stats->Velocity = stats->Movement = stats->Spin = stat;
        info.m_pServerPlayerInfo->Stats = stats;
        info.m_pTeamInfo = &team;
        info.Health = health;
        info.OwnCard().GroupPosition = eGroupPosition::Pitcher;
    }
};

}  // namespace

TEST(PlayerStats, Chain) {
    TestGame game;
    struct {
        float health;
        int init, gathered;
        float viewPower, realPower, realRunSpeed, viewControl;
    } const cases[] = {
        {100, 0, 0, 100, 100, 100, 100},  {51, 0, 0, 100, 100, 100, 95},   {50, 0, 0, 50, 50, 50, 95},
        {10, 0, 0, 30, 30, 30, 85},       {9, 0, 0, 20, 20, 22, 80},       {0, 0, 0, 20, 20, 22, 75},
        {100, 20, 0, 120, 120, 120, 100}, {100, 0, -95, 100, 12, 22, 100}, {69.9f, 0, 0, 100, 100, 100, 97},
    };
    for (const auto& c : cases) {
        Player player(100, c.health);
        player.team.iHandiCapInitValue = c.init;
        player.team.iHandiCapAccumulatedValue = c.gathered;
        EXPECT_FLOAT_EQ(player.info.ViewPower(), c.viewPower) << c.health;
        EXPECT_FLOAT_EQ(player.info.RealPower(), c.realPower) << c.health;
        EXPECT_FLOAT_EQ(player.info.RealRunSpeed(), c.realRunSpeed) << c.health;
        EXPECT_FLOAT_EQ(player.info.ViewControl(), c.viewControl) << c.health;
    }
    EXPECT_FLOAT_EQ(KXPlayerInfo::NormalizeOfStat(-5), 1 / 599.0f);
    EXPECT_EQ(Player().info.Get_MyStat(eStatType::PitchSlot1), 49);

    Player other;
    KXHardKXT::Instance()->m_vPower = {0, 300};  // a developer's stat for the side that isn't the user's
    other.team.TeamUID = 77;
    EXPECT_EQ(other.info.ViewPower(), 300);
    EXPECT_EQ(other.info.GetBaseStatTo(eStatType::Power), 300);
}

TEST(PlayerStats, Pitches) {
    TestGame game;
    Player player;
    StaticData::sd_PlayerCard& card = player.info.OwnCard();
    PlayerCardTable::SetCardDefaults(card);
    EXPECT_EQ(player.info.GetPitchType().size(), 5u);
    EXPECT_EQ(card.Defend, 100);

    card.PitchSlot2 = card.PitchSlot4 = card.PitchSlot5 = ePitchType::None;
    card.PitchSlot1Stat = 40;
    card.PitchSlot6Stat = 30;
    EXPECT_EQ(player.info.GetPitchType(), (std::vector{ePitchType::FourSeam, ePitchType::Slider}));
    EXPECT_EQ(player.info.GetViewStatToPitch(ePitchType::FourSeam), 50);
    player.team.iHandiCapInitValue = 15;
    EXPECT_EQ(player.info.GetViewStatToPitch(ePitchType::FourSeam), 55);
    EXPECT_EQ(player.info.GetViewStatToPitchSlot(6), 30);
    EXPECT_EQ(player.info.GetViewStatToPitch(ePitchType::Knuckle), 0);
    EXPECT_EQ(player.info.GetPitchTypeToHighStat(), ePitchType::Slider);
    EXPECT_EQ(player.info.GetPitchTypeToLowStat(), ePitchType::FourSeam);
    card.PitchSlot3Stat = 40;
    EXPECT_EQ(player.info.GetPitchTypeToHighStat(), ePitchType::FourSeam);  // the first of equals

    EXPECT_FLOAT_EQ(player.info.GetStatToPitchBallSpeed(), 100 / 435.0f);
    EXPECT_FLOAT_EQ(player.info.GetStatToPitchBallMovemnet(), 1 - 100 / 435.0f);
    EXPECT_FLOAT_EQ(player.info.GetStatToPitch(), 100 / 599.0f);
}

TEST(PlayerRecords, CountersAndMemories) {
    TestGame game;
    Player player;
    KXPlayerInfo& info = player.info;
    info.WriteRecordToPitcher(nullptr, eWriteRecordToPitcher::HomerunHits, 1);
    EXPECT_EQ(info.ServerPitcherRecord.iHits, 1);
    EXPECT_EQ(info.NowPitcherRecord.iHomerun_hits, 1);
    info.WriteRecordToBatter(nullptr, eWriteRecordToBatter::StrikeOut, 1);
    info.WriteRecordToBatter(nullptr, eWriteRecordToBatter::Hits, 1);
    EXPECT_EQ(info.m_eLastRecordToBatter, eWriteRecordToBatter::StrikeOut);
    for (int i = 0; i < 8; ++i) info.WriteRecordToBatter(nullptr, eWriteRecordToBatter::Hits, 1);
    EXPECT_EQ(info.SkillRecordInfo.iContinuousHitCount, 7);
    info.WriteRecordToBatter(nullptr, eWriteRecordToBatter::BasesOnBalls, 1);
    EXPECT_EQ(info.SkillRecordInfo.iContinuousHitCount, 0);

    KXSkillRecordInfo record;
    EXPECT_EQ(record.GetBeforePitchType(), ePitchType::None);
    for (ePitchType type : {ePitchType::Curve, ePitchType::Curve, ePitchType::Slider}) record.SetSameBallType(type);
    EXPECT_EQ(record.iSameBallCount, 0);
    EXPECT_EQ(record.GetBeforePitchType(1), ePitchType::Curve);
    EXPECT_TRUE(record.ContainPitchTypeAfterEnter(ePitchType::None));  // the count follows one pitch behind
    EXPECT_FALSE(record.ContainPitchTypeAfterEnter(ePitchType::Slider));

    auto copy = info.DeepCopy();
    EXPECT_EQ(copy->ServerBatterRecord, info.ServerBatterRecord);
    EXPECT_EQ(copy->m_pServerPlayerInfo, nullptr);
}

TEST(PlayerMood, StepsByChance) {
    TestGame game;
    struct {
        eMental grade;
        eMentalState from;
        int change;
        eMentalState to;
        float chance;
    } const cases[] = {
        {eMental::A, eMentalState::Normal, 25, eMentalState::Good, 0.5f},
        {eMental::E, eMentalState::Normal, 25, eMentalState::Good, 0.125f},
        {eMental::A, eMentalState::Good, -40, eMentalState::Normal, 0.2f},
        {eMental::E, eMentalState::Bad, -40, eMentalState::BreakDown, 0.6f},
        {eMental::A, eMentalState::High, 100, eMentalState::High, 1},
        {eMental::E, eMentalState::BreakDown, -100, eMentalState::BreakDown, 1},
    };
    for (const auto& c : cases) {
        Player player;
        player.info.OwnCard().Mental = c.grade;
        int moved = 0;
        constexpr int Times = 4000;
        for (int i = 0; i < Times; ++i) {
            player.info.MentalInfo.eMentalStatel = c.from;
            player.info.SetMentalState(c.change);
            moved += player.info.MentalInfo.eMentalStatel == c.to;
        }
        EXPECT_NEAR(static_cast<float>(moved) / Times, c.chance, 0.04f) << NameOf(c.grade) << c.change;
    }
}

// ---- sides

TEST(Teams, ClubsBringNineBattersAStarterAndThreeRelievers) {
    TestGame game;
    auto& teams = TableOf<TeamTable>();
    auto& players = TableOf<PlayerInfoTable>().Get_PlayerInfoDic();
    for (const Club& club : Clubs()) {
        const TeamData& team = *teams.CreateClubTeam(club.TeamUID);
        ASSERT_EQ(team.dicEnterPlayer.Size(), 13u) << club.Name;
        EXPECT_EQ(team.GetOrder(*team.dicEnterPlayer.Find(eEnterOrder::STARTTING_PITCHER_1)),
                  eEnterOrder::STARTTING_PITCHER_1);
        for (int position = 1; position <= 10; ++position)
            EXPECT_NE(team.GetPlayerSeqIDToDefensePosition(static_cast<eDefensePosition>(position)), 0)
                << club.Name << position;
        for (const auto& [orderID, seq] : team.dicEnterPlayer) {
            ASSERT_TRUE(players.Has(seq));
            const KXPlayerInfo& player = **players.Find(seq);
            EXPECT_TRUE(seq > 0 && seq < 10000 && player.eOrderID == orderID) << seq;
            EXPECT_EQ(player.eGroupPosition() == eGroupPosition::Pitcher, orderID <= eEnterOrder::BULLPEN_PITCHER_3)
                << player.strPlayerName();
            EXPECT_GT(player.Get_MyStat(eStatType::Contact), 0);
        }
        EXPECT_EQ(team.AI->Main, 5);
        EXPECT_EQ(team.AI->ListBallCountPitch.size(), 12u);
    }
    EXPECT_EQ(players.Size(), 13 * Clubs().size());
}

TEST(Teams, FixedTeamsHaveAPitcherWhoBats) {
    TestGame game;
    auto& teams = TableOf<TeamTable>();
    auto& players = TableOf<PlayerInfoTable>();
    auto& customs = TableOf<CustomTeamTable>();
    for (eCustomTeamType type : {eCustomTeamType::Test_Me, eCustomTeamType::Test_You}) {
        const PacketData::CustomTeam* custom = customs.Get(type);
        ASSERT_TRUE(custom);
        const TeamData& team = *teams.CreateTeam(*custom);
        EXPECT_TRUE(players.AddPlayers(*custom));
        int64_t pitcher = team.GetPlayerSeqIDToDefensePosition(eDefensePosition::PITCHER);
        EXPECT_EQ(team.GetPitcherOrder(pitcher), eEnterOrder::STARTTING_PITCHER_1);
        EXPECT_GE(team.GetOrder(pitcher), eEnterOrder::STARTTING_HITTER_1);
        EXPECT_NO_THROW(players.GetPlayerInfoData(pitcher));
        EXPECT_THROW(players.AddPlayers(*custom), std::runtime_error);  // registered already
    }
    EXPECT_EQ(players.Get_PlayerInfoDic().Size(), 18u);
    EXPECT_THROW(players.GetPlayerInfoData(1), std::runtime_error);
}

TEST(Teams, Statistics) {
    TestGame game;
    TeamData team;
    team.AddHits(3, eEnterOrder::STARTTING_HITTER_2, eBASE::BASE_1, 2);
    team.AddHits(3, eEnterOrder::STARTTING_HITTER_2, eBASE::BASE_NONE, 1);
    team.AddHomerun(4, eEnterOrder::STARTTING_HITTER_5, 1);
    EXPECT_EQ(team.iTotalHits, 3);
    EXPECT_EQ(team.iTotalHitsToBase1, 1);
    EXPECT_EQ(team.GetRecordInfo(3).dicHits.Get(eEnterOrder::STARTTING_HITTER_2), 3);
    auto copy = team.DeepCopy();
    team.Initialize();
    EXPECT_EQ(team.iTotalHits, 0);
    EXPECT_TRUE(team.dicRecordInfo.Empty());
    EXPECT_EQ(copy->iTotalHits, 3);
    EXPECT_EQ(copy->listRecordToHomerun.size(), 1u);
}
