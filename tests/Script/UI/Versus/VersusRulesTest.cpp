// The decisions of the result screen and of the ranked panels.
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/InGame/MatchEnd/MatchOutcome.h"
#include "Script/UI/InGame/Substitution/Spare/SubstitutionPlan.h"
#include "Script/UI/InGame/Versus/KXUIInGame_Betting.h"
#include "Script/UI/Rewards/ChestSlots.h"
#include "tests/Script/UI/Lobby.h"

using namespace Tcp::PVP;

TEST(MatchOutcome, EachModeShowsItsRewards) {
    using enum pe_GameResult;
    struct Case {
        eGameMode mode;
        pe_GameResult outcome;
        int runs, trophies;
        std::vector<std::string> texts;
        GameGiveupType ending = GameGiveupType::None;
    };
    const Case cases[] = {{eGameMode::PvP, Lose, 2, 80, {"-20"}, GameGiveupType::Giveup},
                          {eGameMode::PvP, Draw, 2, 100, {}, GameGiveupType::BothTimeout},
                          {eGameMode::PvP, Win, 2, 130, {"+2", "+30"}},
                          {eGameMode::PvP, Lose, 0, 80, {"-20"}},
                          {eGameMode::PvP, Draw, 1, 100, {"+1"}},
                          {eGameMode::ClubLeague, Win, 3, 0, {"+3", "+1"}},
                          {eGameMode::ClubLeague, Lose, 0, 0, {}},
                          {eGameMode::FullCount, Win, 4, 0, {}}};
    TestLobby lobby;
    lobby.errorsWanted = true;
    for (const Case& given : cases) {
        EndGameAck result;
        result.game_mode = given.mode;
        result.game_result = given.outcome;
        result.giveup_type = given.ending;
        result.elo_point = given.trophies;
        result.result_chest.push_back(std::make_shared<pd_RewardChest>());  // unknown to the table, so passed over
        std::vector<std::string> texts;
        for (const auto& reward : MatchOutcome::RewardsOf(result, given.runs, 100)) texts.push_back(reward.text);
        EXPECT_EQ(texts, given.texts) << NameOf(given.mode) << " " << NameOf(given.outcome);
    }
}

TEST(MatchOutcome, AWinWithoutAPlaceForItsChestSaysSo) {
    using enum pe_GameResult;
    TestLobby lobby;
    EndGameAck result;
    result.game_mode = eGameMode::PvP;
    auto& slots = Single::Login()->m_ConnectAck->reward_slot->slot_data;
    for (const auto& [chest, outcome, isTold] :
         {std::tuple(1, Win, true), {0, Win, false}, {1, Lose, false}, {1, Draw, false}}) {
        for (const auto& slot : slots) slot->chest_idn = slot->slot_idn < slot->PlatinumSlot ? chest : 0;
        result.game_result = outcome;
        const auto rewards = MatchOutcome::RewardsOf(result, 0, 100);
        EXPECT_EQ(!rewards.empty() && rewards.front().text == KFSLocalization::Get(eString::Common_ChestSlotFull),
                  isTold);
    }
}

TEST(BettingPanel, ShowsTheStateAndSaysWhoLacksGold) {
    using enum eBettingState;
    struct Case {
        eBettingState state;
        bool hasBet;
        std::string_view look;
        std::optional<int> nextStake;
        std::optional<eString> note;
    };
    const Case cases[] = {{BettingWait, false, "Open", {}, {}},
                          {Betting, true, "Waiting", 200, {}},
                          {Betting, false, "Challenged", 200, {}},
                          {BettingBoth, false, "Waiting", 400, {}},
                          {BettingNotEnoughWait, true, "Waiting", 200, eString::Vexor_Ingame_Betting_Noti_My_Lack},
                          {BettingNotEnough, false, "Waiting", {}, eString::Vexor_Ingame_Betting_Noti_Opponent_Lack},
                          {BettingMax, false, "Waiting", {}, eString::Vexor_Ingame_Betting_Noti_MaxBetting}};
    for (const Case& given : cases) {
        SCOPED_TRACE(NameOf(given.state));
        S2C_BettingPointNotify notice;
        notice.betting_state = given.state;
        pd_BettingData& own = *(notice.betting_info[7] = std::make_shared<pd_BettingData>());
        own.my_betting_value = 100;
        own.is_last_betting = given.hasBet;
        const auto display = KXUIInGame_Betting::DisplayOf(notice, 7);
        EXPECT_EQ(display.look, given.look);
        EXPECT_EQ(display.nextStake, given.nextStake);
        EXPECT_EQ(KXUIInGame_Betting::NoteOf(notice, 7, 300), given.note);
    }
}

TEST(SubstitutionPlan, ASpentPitcherAndAMisplacedFielderMustGo) {
    using enum eGroupPosition;
    using Need = SubstitutionPlan::Need;
    SubstitutionPlan plan;
    plan.lineUp = {{1, Pitcher}, {2, Catcher}, {3, OutFielder}, {4, InFielder}, {5, InFielder}};
    plan.bench = {{11, InFielder}, {12, Pitcher}, {13, OutFielder}};
    plan.isPitcherSpent = true;
    EXPECT_EQ(plan.NeedOf(0), Need::MustChange);
    EXPECT_EQ(plan.NeedOf(1), Need::CannotChange);
    EXPECT_EQ(plan.NeedOf(3), Need::Free);

    plan.Replace(0, 12);
    EXPECT_FALSE(plan.MayConfirm());
    plan.Replace(3, 5);
    EXPECT_EQ(plan.At(4).card, 4);
    plan.Replace(3, 4);
    EXPECT_EQ(plan.substitutes.size(), 1u);

    plan.AutoSet();
    EXPECT_EQ(plan.At(0).card, 12);
    EXPECT_EQ(plan.At(2).card, 11);
    EXPECT_TRUE(plan.MayConfirm());
    EXPECT_FALSE(plan.MayCancel());
}
