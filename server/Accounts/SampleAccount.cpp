#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "server/Accounts/NewAccount.h"
#include "server/Economy/ChestSlots.h"
#include "server/Economy/Gifts.h"
#include "server/Economy/PiggyBank.h"
#include "server/Economy/Seasons.h"
#include "server/Handlers.h"

namespace Server {
namespace {

constexpr uint64_t SampleSeed = 7;
constexpr int DaysPlayed = 26, MatchesADay = 4, WinsADay = 3;
constexpr int TrophiesForWin = 28, TrophiesForLoss = -20, GoldForWin = 400;
constexpr int TutorialDone = 19, AttendanceDaysTaken = 5, GoldKept = 6000;
constexpr int RewardsLeftToTake = 2;  // on the trophy road and on the season pass

template<class M> typename M::Ack Ask(Call& call, const M& request) { return Handlers().Ask(call, request); }

void CountBatting(pd_PlayerRecordData& record, Call& call) {
    const int hits = Dice().Chance(0.32f), homeRuns = hits && Dice().Chance(0.2f);
    ++record.PlateAppearances;
    record.BasesOnBalls += !hits && Dice().Chance(0.1f);
    record.Hits += hits - homeRuns;
    record.AtBats += homeRuns;  // runs batted in
    record.HomerunHits += homeRuns;
    call.Count(eQuestCondition::Hit, hits);
    call.Count(eAchievementCondition::Hits, hits);
    call.Count(eQuestCondition::Homerun, homeRuns);
    call.Count(eAchievementCondition::HomeRuns, homeRuns);
}

void CountPitching(pd_PlayerRecordData& record, Call& call, bool won) {
    const int strikeOuts = Dice().Between(0, 3), hits = Dice().Between(won ? 0 : 1, 2);
    record.pOutCount += 3;
    record.pBattersFaces += 3 + hits;
    record.pHits += hits;
    record.pStrikeOut += strikeOuts;
    record.pEarnedRuns += !won;
    ++(won ? record.pWins : record.pLoses);
    call.Count(eQuestCondition::StrikeOut, strikeOuts);
    call.Count(eAchievementCondition::StrikeOut, strikeOuts);
}

// The match's course is drawn, not played.
void PlayMatch(Call& call, bool won) {
    Account& account = call.account;
    for (int64_t seq : account.SelectedLineup().slot_player_seqs) {
        OwnedCard& card = *FindBy(account.cards, &OwnedCard::seq, seq);
        ++card.statistics.play_count;
        CountBatting(card.statistics, call);
        if (CardRow(card.idn).GroupPosition == eGroupPosition::Pitcher) CountPitching(card.statistics, call, won);
        if (won) call.Count(eQuestCondition::Use_Player_Win, 1, card.idn);
    }
    const int runs = won ? Dice().Between(1, 2) : 0;
    account.user.IsPlayStarted = true;
    ++account.user.TotalPlayCount;
    account.user.ScoreProgress += runs;
    account.pass.score_point += runs;
    account.match.winning = won ? account.match.winning + 1 : 0;
    account.match.elo_point = std::max(account.match.elo_point + (won ? TrophiesForWin : TrophiesForLoss), 0);
    call.Count(eQuestCondition::Score, runs);
    call.Count(eAchievementCondition::ScorePoint, runs);
    if (!won) return;
    ++account.user.TotalWinCount;
    account.user.TotalWinStreak = std::max(account.user.TotalWinStreak, account.match.winning);
    call.Count(eQuestCondition::Wins, 1);
    call.Count(eAchievementCondition::Wins);
    call.Count(eAchievementCondition::WinningStreak, account.match.winning);
    call.Grant({{eGoodsType::GOLD, GoldForWin},
                Item(Dice().Chance(0.2f) ? eChestType::Epic_Chest : eChestType::Common_Chest)});
}

void StartChest(Call& call, int slot) {
    RewardSlotStart start;
    start.slot_idn = slot;
    Ask(call, start);
}

void OpenTutorialChest(Call& call) {
    StartChest(call, 1);
    call.now = call.now + TimeSpan::Minutes(1);
    RewardSlotEnd end;
    end.slot_idn = 1;
    Ask(call, end);
    call.account.user.TutorialProgress = TutorialDone;
}

void TakeQuestRewards(Call& call) {
    for (const pd_QuestSlot& slot : std::vector(call.account.quests.slots)) {
        if (slot.now_progress < Table<QuestInfoTable>().Get_Questinfo(slot.quest_idn)->ConditionCount) continue;
        QuestSlotComplete complete;
        complete.quest_seq = slot.quest_seq;
        Ask(call, complete);
    }
    Ask(call, QuestRewardChestComplete());
}

void TakeAttendanceReward(Call& call, int day) {
    AttendanceRewardReceive receive;
    receive.attendance_type = eAttendanceRewardActiveType::NewUser;
    receive.receive_reward_day = static_cast<eAttendanceReward>(1 << day);
    Ask(call, receive);
}

void RaiseCard(Call& call, const OwnedCard& card) {
    const auto* step = Table<CardUpgradeTable>().Get_CardUpgradeInfo(CardRow(card.idn).CardGrade, card.level);
    if (step->ItemType != eGoodsType::GOLD || card.copies < step->UpgCondition) return;
    if (call.account.goods.Get(eGoodsType::GOLD) < step->UpgPrice + GoldKept) return;
    PlayerLevelUp levelUp;
    levelUp.player_seq = card.seq;
    levelUp.player_idn = card.idn;
    levelUp.player_now_level = static_cast<int16_t>(card.level);
    Ask(call, levelUp);
}

void TakeTrophyRewards(Call& call) {
    TrophyRewardTable::Rewards reached = Table<TrophyRewardTable>().GetRewardData();
    std::erase_if(reached, [&](const auto* reward) { return reward->SeasonLP > call.account.match.elo_point; });
    for (size_t i = 0; i + RewardsLeftToTake < reached.size(); ++i) {
        TrophyRewardGet get;
        get.reward_idn = reached[i]->RewardIDN;
        Ask(call, get);
    }
}

void TakePassRewards(Call& call) {
    auto reached = Table<NewSeasonPassTable>().Get_NewSeasonPassList(call.account.pass.seasonpass_idn);
    std::erase_if(reached, [&](const auto& step) {
        return step->SeasonLP > call.account.pass.score_point || step->IsNeedPlatinumPass || step->IsBonusReward;
    });
    for (size_t i = 0; i + RewardsLeftToTake < reached.size(); ++i) {
        SeasonpassNewRewardGet get;
        get.reward_type = reached[i]->RewardType();
        get.reward_slot = NewSeasonPassTable::GetRewardFlag(reached[i]->Sequence);
        Ask(call, get);
    }
}

void BeginDay(Call& call, DateTime time) {
    call.now = time;
    call.Advance();
    if (!HasSeasonEnded(call)) return;
    const Random dice = Dice();
    const auto change = ChangeSeason(call);
    Dice() = dice;  // so that what the old pass still owes him doesn't decide which cards he draws later
    OpenSeasonChest(call, *change);
}

void PlayDay(Call& call, int day) {
    Ask(call, PurchaseDailyFreeChest());
    if (day < AttendanceDaysTaken) TakeAttendanceReward(call, day);
    for (int match = 0; match < MatchesADay; ++match) PlayMatch(call, match < WinsADay);
    TakeQuestRewards(call);
    for (const OwnedCard& card : call.account.cards) RaiseCard(call, card);
    call.account.attendance.last_login_at = call.now;
}

// Leaves the slots with a chest that is ready, one that unlocks, one in the queue and one that waits.
void FillChestSlots(Call& call) {
    using enum eChestType;
    const DateTime now = call.now;
    for (eChestType type : {Common_Chest, Rare_Chest, Epic_Chest, Legendary_Chest})
        PutChestInSlot(call, Table<RewardBoxTable>().Get_RewardBoxInfo(type, call.account.League()).ChestIDN);
    call.now = now - TimeSpan::Hours(6);
    StartChest(call, 1);
    call.now = now - TimeSpan::Minutes(148);
    StartChest(call, 2);
    StartChest(call, 3);
    call.now = now;
}

void FinishFirstQuest(Call& call) {
    const pd_QuestInfo& quest = *Table<QuestInfoTable>().Get_Questinfo(call.account.quests.slots.at(0).quest_idn);
    call.Count(quest.Condition, quest.ConditionCount, static_cast<int32_t>(ReadInt(quest.ConditionParam1).value_or(0)));
}

void UseGift(Call& call, int64_t seq) {
    GiftUse use;
    use.gift_seq = seq;
    Ask(call, use);
}

}  // namespace

void FillSampleAccount(Call& call) {
    const Random serverDice = std::exchange(Dice(), Random(SampleSeed));
    const DateTime today = call.now;
    call.now = today - TimeSpan::Days(DaysPlayed);
    FillNewAccount(call);
    OpenTutorialChest(call);
    UserNicknameChange rename;
    rename.change_nickname = "Dandelions";
    Ask(call, rename);
    call.account.access.socialNoticeSeen = true;

    for (int day = 0; day < DaysPlayed; ++day) {
        if (day > 0) BeginDay(call, today - TimeSpan::Days(DaysPlayed - day));
        PlayDay(call, day);
    }

    BeginDay(call, today);
    UseGift(call, SendHostGift(call, Item(pe_ItemType::GoldPassTicket, 0)));
    SendHostGift(call, Item(eChestType::Rare_Chest));
    TakeTrophyRewards(call);
    TakePassRewards(call);
    for (int match = 0; match < WinsADay; ++match) {
        PlayMatch(call, true);
        FillPiggyBank(call);
    }
    call.account.boostedWins = 0;  // his wins since the season began have used them
    for (const int emoji : {7, 16}) call.Grant({{pe_ItemType::Emoji, emoji}});
    FinishFirstQuest(call);
    FillChestSlots(call);
    Dice() = serverDice;
}

}  // namespace Server
