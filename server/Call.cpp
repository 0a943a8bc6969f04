#include "server/Call.h"

#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "server/Economy/Achievements.h"
#include "server/Economy/Adverts.h"
#include "server/Economy/Attendance.h"
#include "server/Economy/DailyShop.h"
#include "server/Economy/Events.h"
#include "server/Economy/Gifts.h"
#include "server/Economy/Offers.h"
#include "server/Economy/PiggyBank.h"
#include "server/Economy/Quests.h"
#include "server/Leagues/RankedLeague.h"
#include "server/Matches/Settlement.h"
#include "server/ServerRules.h"
#include "server/Transaction.h"
#include "server/World/ComputerAccounts.h"

namespace Server {

Call::Call(Transaction& owner, Account opened, DateTime time)
    : transaction(owner), account(std::move(opened)), now(time) {}

int64_t Call::NextSeq() { return transaction.Store().NextSeq(); }

DateTime HorizonOf(DateTime now) { return now + TimeSpan::Seconds(Rules().DueSlackSeconds); }

int Call::SecondsUntil(DateTime time) const { return IsDue(time) ? 0 : static_cast<int>((time - now).TotalSeconds()); }

int64_t Call::PassPeriods(DateTime& next, TimeSpan period) const {
    if (!IsDue(next)) return 0;
    const int64_t periods = (Horizon() - next).ticks / period.ticks + 1;
    next = next + TimeSpan{period.ticks * periods};
    return periods;
}

void Call::Advance() {
    if (account.computer) return AdvanceComputerAccount(*this);
    if (PassPeriods(account.nextDayAt, TimeSpan::Days(1)) > 0) {
        account.quests.changedToday = account.quests.boughtToday = 0;
        account.shop.boughtToday.Clear();
        account.ranked.matchesToday = 0;
        account.ranked.quittersToday.clear();
        account.club.donatedToday.Init();
        RenewAdvertLadder(*this);
    }
    if (PassPeriods(account.user.WeeklyShopExpiredAt, TimeSpan::Days(7)) > 0) account.shop.boughtThisWeek.Clear();
    AdvanceAttendance(*this);
    AdvanceFreeChests(*this);
    AdvanceQuests(*this);
    AdvanceGifts(*this);
    AdvancePiggyBank(*this);
    AdvanceRankedSeason(*this);
    ForgetLostMatch(*this);
    UpdateStanding();
}

void Call::Count(eQuestCondition condition, int amount, int32_t card) {
    for (pd_QuestSlot& slot : account.quests.slots) {
        const pd_QuestInfo* quest = Table<QuestInfoTable>().Get_Questinfo(slot.quest_idn);
        if (quest->Condition != condition || slot.now_progress >= quest->ConditionCount || amount <= 0) continue;
        if (condition == eQuestCondition::Use_Player_Win && ReadInt(quest->ConditionParam1) != card) continue;
        slot.now_progress = std::min(slot.now_progress + amount, quest->ConditionCount);
        if (!Contains(m_movedQuests, slot.quest_seq)) m_movedQuests.push_back(slot.quest_seq);
    }
    MoveMissions(*this, condition, amount, card);
}

void Call::Count(eAchievementCondition condition, int64_t amount) {
    using enum eAchievementCondition;
    constexpr eAchievementCondition BestValues[] = {
        League, UserLevel, WinningStreak, CardUnlock, SeasonpassYearComplete, SeasonpassYearPurchased};
    if (amount <= 0) return;
    int64_t& count = account.achievements.counts[condition];
    count = Contains(BestValues, condition) ? std::max(count, amount) : count + amount;
}

// Brings up to date what follows from the account's league, level, cards and matches.
void Call::UpdateStanding() {
    account.match.highest_elo_point = std::max(account.match.highest_elo_point, account.match.elo_point);
    account.pass.season_best_elo = std::max(account.pass.season_best_elo, account.match.elo_point);
    Count(eAchievementCondition::League, account.HighestLeague());
    Count(eAchievementCondition::UserLevel, account.user.UserLevel);
    Count(eAchievementCondition::CardUnlock, std::ssize(account.cards));
    AdvanceEvent(*this);
    AdvanceOffers(*this);
}

void Call::SettleQuietly() {
    UpdateStanding();
    account.achievements.announced = CanTakeAchievement(account);
    news = {};
}

void Call::Settle() {
    if (account.computer) return;
    UpdateStanding();
    if (news.packageOpened) {
        S2C_Notify notice;
        notice.activate_package = PackagesOnOffer(*this);
        transaction.Notify(account.idx, Shared(notice));
    }
    if (const bool waiting = CanTakeAchievement(account); waiting != account.achievements.announced) {
        S2C_AchievementNotify notice;
        notice.is_notify = account.achievements.announced = waiting;
        transaction.Notify(account.idx, Shared(notice));
    }
    if (!news.movedMissions.empty()) {
        S2C_EventPromotionQuest notice;
        for (const pd_EventPromotionQuestData& mission : account.events.missions)
            if (Contains(news.movedMissions, mission.quest_idn)) notice.progress_list.push_back(Shared(mission));
        transaction.Notify(account.idx, Shared(notice));
    }
    if (news.piggyBankRenewed) {
        S2C_PiggyBankUpdate notice;
        notice.piggybank_info = PiggyBankInfo(account);
        transaction.Notify(account.idx, Shared(notice));
    }
    news = {};
}

}  // namespace Server
