#include <thread>

#include "Script/Data/KFS/KFSReader.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/DefensePosTable.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/PitchingTable.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Records/ServerTime.h"
#include "tests/Script/Data/TableContent.h"

namespace {
template<class T> T& Table() { return TableOf<T>(); }
}  // namespace

// ---- the game's own tables

TEST(Tables, AllOfTheGameLoadWithRows) {
    TestGame game;
    for (const auto& [name, data] : Single::TableData()->GetLoadList(eSceneType::InGame)) {
        if (name == "HardValueTable") continue;
        for (const KFS::KFSTable& sheet : KFS::KFSReader(name, *ReadContent("KFS/" + name + ".kfs")).Tables)
            EXPECT_GT(sheet.RowCount, 0) << name << "." << sheet.Name;
    }
    EXPECT_TRUE(Single::TableData()->LoadTables());
    EXPECT_TRUE(Single::TableData()->GetLoadList(eSceneType::InGame).Empty());
    EXPECT_FALSE(game.Logged("Not Defined"));
}

TEST(Tables, GamesShareRowsButNotWhatAServerReplaced) {
    const StaticData::sd_PlayerCard* card = nullptr;
    const SkillData* skill = nullptr;
    {
        TestGame first;
        card = &Table<PlayerCardTable>().Get_PlayerCardDic_byKFS().begin()->second;
        skill = &Table<SkillTable>().GetTableDictionary().begin()->second;
        Table<ShopInfoTable>().Set_ShopItemData({});
        EXPECT_TRUE(Table<ShopInfoTable>().Get_ShopItemList().empty());
        std::thread([&] {
            TestGame second;
            EXPECT_EQ(card, &Table<PlayerCardTable>().Get_PlayerCardDic_byKFS().begin()->second);
            EXPECT_NE(skill,
                      &Table<SkillTable>().GetTableDictionary().begin()->second);  // its object remembers its match
            EXPECT_FALSE(Table<ShopInfoTable>().Get_ShopItemList().empty());
        }).join();
    }
}

// ---- look-ups

TEST(Tables, LookUps) {
    TableContent content;
    content
        .Sheet<StaticData::sd_LeagueInfo>(
            "League", "League",
            {"LeagueUIDN=1 LeagueIDN=1 CutLine=100", "LeagueUIDN=2 LeagueIDN=2 CutLine=200",
             "LeagueUIDN=9 LeagueIDN=3 CutLine=250", "LeagueUIDN=4 LeagueIDN=4 CutLine=400"})
        .Sheet<StaticData::sd_UserLevel>("User_Lv", "User_Lv",
                                         {"PlayerLv=1 AddPower=1", "PlayerLv=2 AddPower=3", "PlayerLv=3 AddPower=4"})
        .Sheet<StaticData::sd_CardUpgrade>("Card_Upgrade", "Upgrade_Price",
                                           {"CardGrade=Rare CardLv=1", "CardGrade=Rare CardLv=3 UpgCondition=4",
                                            "CardGrade=Rare CardLv=4 UpgCondition=10", "CardGrade=Rare CardLv=5"})
        .Sheet<StaticData::sd_CardStat>("Card_Upgrade", "Upgrade_Stat", {"stats_Lv=0"})
        .Sheet<StaticData::sd_ClubLeague>(
            "ClubLeague", "ClubLeague",
            {"ClubLeagueUIDN=1 ClubLeague=Bronze1 CutLine=0", "ClubLeagueUIDN=2 ClubLeague=Gold3 CutLine=50"})
        .Sheet<StaticData::sd_RewardChest>("ServerRewardChest", "League",
                                           {"ChestIDN=1 ChestType=Rare_Chest ConditionLeague=2 FixedReward=true",
                                            "ChestIDN=2 ChestType=Rare_Chest ConditionLeague=2 PlayerCount=[9,8,7,6]",
                                            "ChestIDN=30001"})
        .Sheet<StaticData::sd_UniformInfo>("ProfileUniform", "Uniforms",
                                           {"UniformIDN=1 UniformActivate=true UniformEndTime=2099-01-01",
                                            "UniformIDN=2",
                                            "UniformIDN=3 UniformActivate=true UniformEndTime=2021-01-01"})
        .Sheet<AnimationSoundData>("AnimationSound", "Cues",
                                   {"Animation=Throw Frame=3 SoundKey=SoundEffect_BallFly",
                                    "Animation=Throw Frame=3 SoundKey=SoundEffect_BallHit", "Animation=Run Frame=0"})
        .Sheet<DefensePosData>("ClientDefensePos", "RightBasic", {"SafeBase=0 Base1=1,0,2"})
        .Sheet<PitchingPointData>("ClientPitching", "FourSeam_Right",
                                  {"PitchingPoint=0 Variation=[0.1,0.2,0.3]", "PitchingPoint=1 Variation=[0.1,abc]"});
    TestGame game(1, content.Make());
    game.errorsWanted = true;
    auto& leagues = Table<LeagueInfoTable>();
    auto& cards = Table<CardUpgradeTable>();
    auto& levels = Table<UserLevelTable>();
    auto& clubs = Table<ClubLeagueTable>();
    auto& chests = Table<RewardBoxTable>();
    auto& uniforms = Table<UniformTable>();
    auto& sounds = Table<AnimationSoundTable>();
    auto& places = Table<DefensePosTable>();
    auto& pitches = Table<PitchingTable>();
    Single::TableData()->LoadTables();

    const struct {
        const char* what;
        int found, wanted;
    } cases[] = {
        {"league at its cut line", leagues.Get_LeagueTier(200), 2},
        {"league, the hidden one left out", leagues.Get_LeagueTier(399), 2},
        {"league below the first", leagues.Get_LeagueTier(5), 4},
        {"league above the last", leagues.Get_LeagueTier(9999), 4},
        {"a hidden league", leagues.Get_LeagueByIDN(3) != nullptr, 0},
        {"level above the table", levels.Get_UserLevelInfo(50)->PlayerLv, 3},
        {"bonus of the highest level, not a sum", static_cast<int>(levels.Get_AddStat(2, 1).Power), 3},
        {"no bonus at level 0", static_cast<int>(levels.Get_AddStat(0, 1).Power), 0},
        {"first price that asks for cards", cards.Get_CardUpgradeInfo(eCardGrade::Rare, 1)->CardLv, 3},
        {"own price from there on", cards.Get_CardUpgradeInfo(eCardGrade::Rare, 5)->CardLv, 5},
        {"surplus cards", cards.Get_MaxReaminExp(eCardGrade::Rare, 4, 12), -2},
        {"club league below nothing", clubs.Get_LeagueByPoint(-5)->ClubLeagueUIDN, 1},
        {"club league at its cut line", clubs.Get_LeagueByPoint(50)->Tire, 3},
        {"chest without fixed rewards", chests.Get_RewardBoxInfo(eChestType::Rare_Chest, 2).ChestIDN, 2},
        {"club chest", chests.Get_ClubLeagueRewardBoxInfo(1).ChestIDN, 30001},
        {"legendary cards of a chest", chests.Get_EventPromotionChestCardCount(2, "Rare_Chest", eCardGrade::Legendary),
         6},
        {"uniform 1 for an inactive one", uniforms.Get_UniformInfo(2)->UniformIDN, 1},
        {"uniforms on offer", static_cast<int>(uniforms.Get_UniformInfoList(false).size()), 1},
        {"two cues at one frame, in order", static_cast<int>(sounds.GetAnimationSound("Throw", 3)->at(1)->SoundKey),
         static_cast<int>(eSoundID::SoundEffect_BallHit)},
        {"no cue at that frame", sounds.GetAnimationSound("Throw", 2) != nullptr, 0},
        {"no cue in that clip", sounds.GetAnimationSound("Throws", 3) != nullptr, 0},
        {"no direction stands right",
         static_cast<int>(places.GetDefensePosData(eDirection::None, true, 0, eSimulCtrlShift::Base)->Base1.z), 2},
        {"pairs of a variation",
         static_cast<int>(
             pitches.GetPitchingData(ePitchType::FourSeam, eDirection::Right)->Find(0)->m_Variation.size()),
         1},
        {"no pair of a damaged one",
         static_cast<int>(pitches.GetPitchingData("FourSeam_Right")->Find(1)->m_Variation.size()), 0},
        {"no such pitch", pitches.GetPitchingData(ePitchType::Knuckle, eDirection::Right) != nullptr, 0},
    };
    for (const auto& c : cases) EXPECT_EQ(c.found, c.wanted) << c.what;
    EXPECT_THROW(chests.Get_RewardBoxInfo(77), std::out_of_range);
}

TEST(Tables, SkillsReadTheirTexts) {
    const struct {
        const char *specials, *stats;
        std::vector<int> wanted;
        int power, contact;
    } cases[] = {{"10,20,-5", "POW:5,con: 3", {10, 20, -5}, 5, 3},
                 {"a-3b4", "POW", {-3, 4}, 0, 0},
                 {"--5 1.5", "POW:1:2,POW:5,POW:6", {-5, 1, 5}, 6, 0},
                 {"", "", {}, 0, 0}};
    for (const auto& c : cases) {
        SkillData data;
        data.Specials = c.specials;
        data.StatUp = c.stats;
        SkillTable::SetSpecialData(data);
        EXPECT_EQ(data.ListSpecials, c.wanted) << c.specials;
        EXPECT_EQ(data.PowerUp, c.power) << c.stats;
        EXPECT_EQ(data.ContactUp, c.contact) << c.stats;
        EXPECT_EQ(data.Special(0) + data.Special(static_cast<int>(c.wanted.size()) + 1), 0);
    }
}

TEST(Tables, SeasonPassSteps) {
    using Flag = PacketData::eSeasonPassRewardFlag;
    const std::pair<int, Flag> flags[] = {{0, Flag::None},    {1, Flag::Reward1},   {7, Flag::Reward1},
                                          {8, Flag::Reward4}, {69, Flag::Reward30}, {70, Flag::Reward10},
                                          {71, Flag::None}};
    for (auto [step, flag] : flags) EXPECT_EQ(NewSeasonPassTable::GetRewardFlag(step), flag) << step;

    TableContent content;
    content
        .Sheet<PacketData::pd_SeasonPassInfo>(
            "SeasonPassInfo", "SeasonPassInfo",
            {"SeasonIDN=1 ChangeReward=[[2,50],[9,50]] ChangeBonusReward=[[2,7]] BonusRewardRoopCount=3"})
        .Sheet<PacketData::pd_SeasonPassNewRewardInfo>("SeasonPassInfo", "DefaultReward",
                                                       {"IDN=1 Sequence=1", "IDN=2 Sequence=2", "IDN=3 Sequence=70"})
        .Sheet<PacketData::pd_SeasonPassNewRewardInfo>("SeasonPassInfo", "SeasonReward", {"IDN=50 Sequence=2"})
        .Sheet<PacketData::pd_SeasonPassBonusRewardInfo>("SeasonPassInfo", "BonusReward",
                                                         {"IDN=7 MinScorePoint=100 NeedScorePoint=20"});
    TestGame game(1, content.Make());
    game.errorsWanted = true;
    auto& table = Table<NewSeasonPassTable>();
    std::string steps;
    for (const auto& step : table.Get_NewSeasonPassList(1))
        steps += Format("{0}:{1}:{2} ", step->IDN, step->Sequence, step->SeasonLP);
    EXPECT_EQ(steps, "1:1:0 50:2:0 3:70:0 7:71:100 7:72:120 7:73:140 7:74:160 7:75:180 7:76:200 ");
    EXPECT_EQ(table.GetBonusRewardCount(1), 6);
    EXPECT_TRUE(game.Logged("Get_NewSeasonPassList find ERROR 9 50"));
    EXPECT_EQ(table.Get_PrevSeason(1), nullptr);
}

TEST(Tables, TrophyRewardsOfTheSetThatRuns) {
    TableContent content;
    content.Sheet<StaticData::sd_TrophyReward>("TrophyReward", "Trophy_Reward", {"RewardIDN=1 SeasonLP=30"})
        .Sheet<StaticData::sd_TrophyReward>("TrophyReward", "Trophy_Reward_Special", {"RewardIDN=2 SeasonLP=20"})
        .Sheet<StaticData::sd_TrophyReward>("TrophyReward", "Trophy_Reward_Upperleague",
                                            {"RewardIDN=12 SeasonLP=10", "RewardIDN=112 SeasonLP=40"})
        .Sheet<StaticData::sd_TrophyRewardSet>("TrophyReward", "Trophy_Reward_Set",
                                               {"RewardIdnList=[112] StartDate=2020-01-01 EndDate=2020-02-01"});
    TestGame game(1, content.Make());
    auto& table = Table<TrophyRewardTable>();
    auto Found = [&](DateTime now) {
        ServerClock::Instance().Fix(now);
        std::string found;
        for (const auto* reward : table.GetDataAll()) found += std::to_string(reward->RewardIDN) + " ";
        return found;
    };
    EXPECT_EQ(Found(DateTime::Of(2020, 1, 15)), "2 1 112 ");  // 12 is no part of 112
    EXPECT_EQ(Found(DateTime::Of(2021, 1, 1)), "2 1 ");
    EXPECT_TRUE(table.IsSpecialReward(&table.GetSpecialRewardData()[0]));
    const StaticData::sd_TrophyReward copy = table.GetSpecialRewardData()[0];
    EXPECT_FALSE(table.IsSpecialReward(&copy));
}

TEST(Tables, ForbiddenWords) {
    TableContent content;
    content.Sheet<TempClass>("NotAllowWord", "Words", {"Name=Spam", "Name=", "Name=(x", "Name=amok"});
    TestGame game(1, content.Make());
    auto& table = Table<NotAllowWordTable>();
    table.Get_NotAllowNameDic();
    const std::pair<const char*, bool> names[] = {{"Lantern7", true}, {"my_SPAMmer", false}, {"two words", false},
                                                  {"hey!", false},    {"진짜", true},        {"हिन्दी", true}};
    for (auto [name, allowed] : names) EXPECT_EQ(table.CheckAllow(name), allowed) << name;
    EXPECT_EQ(table.ReplaceNotAllow("A sPamok é (X)", '*'), "A ****** é **)");
}

// ---- loading

TEST(Tables, DamagedAndMissingFilesLeaveATableEmpty) {
    TableContent content;
    content.Sheet<StaticData::sd_LeagueInfo>("User_Lv", "Wrong", {"LeagueIDN=1"})
        .Sheet<StaticData::sd_PiggyBank>("PiggyBank", "Product", {"PiggyBankIDN=1"})
        .Sheet<StaticData::sd_PiggyBank>("PiggyBank", "Unheard", {"PiggyBankIDN=1"})
        .Sheet<StaticData::sd_Achievement>("AchievementInfo", "Twice", {"AchieveIDN=1", "AchieveIDN=1"});
    auto made = content.Make();
    content.Put("KFS/Emoji.kfs", "no table file");
    TestGame game(
        1, std::make_shared<const Content>(std::vector{made->Find("KFS/PiggyBank.kfs").parent_path().parent_path()}));
    game.errorsWanted = true;
    auto* tables = Single::TableData();
    const std::pair<const char*, const char*> cases[] = {{"League", "[KFS] Load Failed KFS/League.kfs in Resources"},
                                                         {"User_Lv", "in User_Lv"},
                                                         {"PiggyBank", "[KFS] Can't find type : Unheard in PiggyBank"},
                                                         {"AchievementInfo", "The key 1 stands twice"},
                                                         {"Emoji", "in Emoji"}};
    for (auto [file, message] : cases) {
        try {
            tables->GetTable(file)->LoadKFSTable();
            ADD_FAILURE() << file;
        } catch (const std::exception& e) {
            EXPECT_NE(std::string(e.what()).find(message), std::string::npos) << e.what();
        }
        EXPECT_FALSE(tables->GetTable(file)->IsLoadTable());
    }
    EXPECT_EQ(Table<LeagueInfoTable>().Get_League(5), nullptr);  // asks for the file, reports, answers
    EXPECT_EQ(Table<LeagueInfoTable>().Get_League(5), nullptr);
    EXPECT_EQ(std::count_if(game.log.begin(), game.log.end(),
                            [](const LogLine& l) { return l.text.find("League.kfs") != std::string::npos; }),
              1);

    KXLoadData unknown;
    unknown.m_strName = "Nothing";
    bool success = true;
    tables->Load(unknown, {},
                 {nullptr, "Done", [&](const std::string&, const KXLoadEndInfo& end) { success = end.m_bIsSuccess; }});
    EXPECT_FALSE(success);
}

TEST(Tables, BackgroundLoadLeavesTheBalanceToTheFirstMatch) {
    TestGame game;
    Single::Data()->LoadBackground();
    ASSERT_TRUE(AwaitWorker([] { return Single::TableData()->GetTable<CustomPackageTable>()->IsLoadTable(); }));
    EXPECT_EQ(Single::TableData()->GetLoadList(eSceneType::InGame).Size(), 1u);
    EXPECT_FALSE(Table<HardValueTable>().IsLoadTable());
}

TEST(Tables, AMatchLoadsWithItsStadium) {
    TestGame game;
    Single::Data()->Load(eSceneType::InGame);
    EXPECT_FALSE(Single::Data()->IsLoadComplate());
    EXPECT_TRUE(AwaitWorker([] { return Single::Data()->IsLoadComplate(); }));
    EXPECT_FALSE(Single::Data()->IsFail());
    EXPECT_TRUE(Table<HardValueTable>().IsLoadTable());
    EXPECT_EQ(Single::GameData()->Stadium()->m_eStadiumID, Single::GameInfo()->m_eStadium);
    EXPECT_TRUE(Single::Data()->GetLoadList(eSceneType::InGame)[1].Empty());  // no resource is left
}
