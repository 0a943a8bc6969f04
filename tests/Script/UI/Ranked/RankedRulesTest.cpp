// The ranked mode's decisions, as tables of values.
#include "Script/Network/Messages/Matches.h"
#include "Script/UI/Controls/CardFace.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/RankedRanks.h"
#include "Script/UI/Ranked/RankedSquad.h"
#include "Script/UI/Ranked/Spare/Control_VexorPlayerCard.h"
#include "Script/UI/Ranked/Spare/VexorLeaguePlayerCard.h"
#include "Script/UI/Ranked/VexorLeagueLobbyButton.h"
#include "Script/UI/Widgets/WidgetAnchor.h"
#include "engine/scene/Template.h"
#include "tests/Script/UI/Lobby.h"

namespace {

using enum eGroupPosition;

// A player's tens tell his group.
eGroupPosition GroupOf(int64_t seq) {
    constexpr eGroupPosition Groups[] = {None, Pitcher, Catcher, InFielder, OutFielder};
    return Groups[seq / 10];
}

// Pitcher 12 starts; 11 and 15 rest.
Squad SampleSquad() {
    const std::vector<int64_t> nine{12, 21, 31, 32, 33, 34, 41, 42, 43};
    return {nine, nine, {11, 12, 13}, {{1, 14}, {2, 35}}};
}
RankedSquad::Player PlayerOf(int64_t seq) { return {seq, GroupOf(seq), seq == 11 || seq == 15}; }

TEST(RankedSquad, SwapsKeepTheBoardsPositionsAndSpareRestingPitchers) {
    const std::tuple<int64_t, int64_t, bool> cases[] = {
        {12, 13, true}, {12, 11, false}, {12, 15, false}, {13, 15, true}, {13, 11, true}, {12, 14, true},
        {31, 35, true}, {31, 41, false}, {21, 35, false}, {14, 35, true}, {35, 44, true}, {44, 36, false}};
    for (const auto& [first, second, allowed] : cases) {
        EXPECT_EQ(RankedSquad::MaySwap(SampleSquad(), PlayerOf(first), PlayerOf(second)), allowed) << first << second;
        EXPECT_EQ(RankedSquad::MaySwap(SampleSquad(), PlayerOf(second), PlayerOf(first)), allowed) << second << first;
    }
}

TEST(RankedSquad, OnlyASoundSquadBecomesARequest) {
    const auto passes = [](void (*change)(Squad&)) {
        Squad squad = SampleSquad();
        change(squad);
        Tcp::Session::Game::VexorLeagueLineUpSetAll request;
        return RankedSquad::Check_Lineup(squad, GroupOf, request) && RankedSquad::Check_Bench(squad, GroupOf, request);
    };
    EXPECT_TRUE(passes([](Squad& squad) { squad.Swap(12, 13); }));
    EXPECT_FALSE(passes([](Squad& squad) { squad.Swap(42, 1); })) << "an empty place";
    EXPECT_FALSE(passes([](Squad& squad) { squad.Swap(13, 35); })) << "a fielder in the rotation";
    EXPECT_FALSE(passes([](Squad& squad) { squad.batting[3] = 35; })) << "a batter who doesn't play";
    EXPECT_FALSE(passes([](Squad& squad) { squad.bench[3] = 13; })) << "on the bench and in the rotation";
}

TEST(RankedRanks, EqualPointsShareARankAndTheOwnEntryLeadsThem) {
    RankedRanks::Entries entries;
    for (const int points : {850, 900, 900, 900, 20}) {
        auto& entry = *entries.emplace_back(std::make_shared<PacketData::pd_VexorLeagueRankingData>());
        entry.account_idx = std::ssize(entries);
        entry.rp = points;
    }
    RankedRanks::UpdateRankingData(entries, 4);
    std::string listed;
    for (const auto& entry : entries) listed += Format("{0}:{1} ", entry->rank, entry->account_idx);
    EXPECT_EQ(listed, "1:4 1:2 1:3 4:1 5:5 ");
}

TEST(RankedRanks, TiersReadAsRangesAndLowRanksAsPercentages) {
    TestLobby lobby;
    const auto& tiers = Ranked::Table().Rewards();
    std::string ranges;
    for (size_t i = 0; i < 8; ++i) ranges += RankedRanks::RangeText(i > 0 ? &tiers[i - 1] : nullptr, tiers[i]) + " ";
    EXPECT_EQ(ranges, "1st 2nd 3rd 4th~10th 11th~50th 51st~100th 5% 6%~10% ");
    EXPECT_EQ(RankedRanks::ShownPercent(100, 1000), std::nullopt);
    EXPECT_EQ(RankedRanks::ShownPercent(101, 1000), 11);
    EXPECT_EQ(RankedRanks::ShownPercent(140, 2000), 7);  // 8 in floating point
    EXPECT_EQ(RankedRanks::ShownPercent(101, 100), std::nullopt);
}

TEST(RankedDoor, ItsStateFollowsLimitsSeasonAndNews) {
    using Button = VexorLeagueLobbyButton;
    using enum Button::E_STATE;
    const std::pair<Button::Situation, Button::E_STATE> cases[] = {
        {{.isOnSeason = true}, Vexor_Unlock},
        {{.isOnSeason = true, .isFirstEnter = true}, VexorOpen_Ready},
        {{.limits = Button::League, .isOnSeason = true, .hasReward = true, .isFirstEnter = true}, Vexor_Unlock},
        {{.isBeta = true, .hasReward = true}, Vexor_Reward},
        {{.isOnSeason = true, .isCalculating = true, .hasReward = true}, Vexor_Unlock},
        {{.isBeta = true, .isFirstEnter = true}, Vexor_Beta_Lock},
        {{.limits = Button::PichterCount, .isOnSeason = true, .isBeta = true}, Vexor_Beta_Lock},
        {{.isOnSeason = true, .isBeta = true}, Vexor_Unlock}};
    for (const auto& row : cases) EXPECT_EQ(Button::GetState(row.first), row.second) << &row - cases;
}

TEST(RankedCard, NamesItselfForSortingAndFitsOnlyItsPosition) {
    TestLobby lobby;
    auto& card = *Control_Base::Get<Control_VexorPlayerCard>(nullptr);
    const auto pitcher = Ranked::Cards().GetPlayerDataByPosition(Pitcher).front();
    card.Set(pitcher, {});
    card.SetEnableRepalce(Catcher);
    EXPECT_TRUE(card.IsDisable());
    card.SetEnableRepalce(None);
    EXPECT_FALSE(card.IsDisable());

    StaticData::sd_PlayerCard row = *pitcher->Table();
    row.CardGrade = eCardGrade::Rare;
    row.GroupPosition = OutFielder;
    for (const int unlockLeague : {1, 30}) {
        row.UnlockLeague = unlockLeague;
        card.Set(row, true, {});
        EXPECT_EQ(card.m_marks->m_Uncontracted->ActiveSelf(), unlockLeague == 1);
        EXPECT_EQ(card.Face().Shown(eCardMark::Lock) != nullptr, unlockLeague == 30);
    }
    for (const auto& [sort, start] : {std::pair(eCollectSort::a1_Rare_Descendingorder, "2_2_3_"),
                                      {eCollectSort::a5_Position_Descendingorder, "2_3_2_"},
                                      {eCollectSort::a3_Level_Descendingorder, "2_3_2_"}}) {
        card.Sort_Name(sort);
        EXPECT_EQ(card.Object().name, start + std::to_string(row.CardUID));
    }
    card.ReturnPool();
}

TEST(WidgetAnchors, EachFollowsTheLowerEdgeOfTheOneBefore) {
    TestLobby lobby;
    SceneObject& page = *Instantiate(Load<Template>("UI/Ranked/HelpPage"));
    const auto& anchors = page.Get<WidgetAnchorList>()->m_list;
    anchors[0]->m_widget->Place().SetLocalPosition({0, -40, 0});
    page.Get<WidgetAnchorList>()->Reposition();
    const int heights = anchors[0]->m_widget->Height() + anchors[1]->m_widget->Height();
    EXPECT_EQ(anchors[1]->Place().LocalPosition().y, -40 + 2 * anchors[0]->offset - static_cast<float>(heights));
}

}  // namespace
