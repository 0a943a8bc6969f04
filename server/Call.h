#pragma once
// One account inside a transaction: what a handler works on. Goods, cards, tokens and looks change only through Pay,
// Refund and Grant; quests, event missions and achievements move only through Count.
#include "server/Account.h"
#include "server/Economy/Loot.h"

namespace Server {

class Transaction;

using Result = std::shared_ptr<pd_GetItemResult>;
using Results = std::vector<Result>;

// The moment up to which everything counts as due. It lies a little ahead of `now`, as a client's clock does.
DateTime HorizonOf(DateTime now);

class Call {
public:
    Call(Transaction& owner, Account opened, DateTime time);

    // ---- time
    DateTime Horizon() const { return HorizonOf(now); }
    bool IsDue(DateTime time) const { return time <= Horizon(); }
    // For what can be claimed until it ends: a claim may be on its way when the time runs out.
    bool IsOver(DateTime end) const { return HorizonOf(end) < now; }
    bool IsRunning(DateTime start, DateTime end) const { return IsDue(start) && !IsDue(end); }
    int SecondsUntil(DateTime time) const;  // 0 when it is due
    // Moves a due time on by whole periods until it lies ahead, and returns their number.
    int64_t PassPeriods(DateTime& next, TimeSpan period) const;
    void Advance();  // does everything that has become due, once, however long the player was away

    // ---- goods
    void Pay(eGoodsType currency, int64_t price);      // refuses the request when the account has too little
    void PayCopies(OwnedCard& card, int copies);       // likewise
    void Refund(eGoodsType currency, int64_t amount);  // gives back what was paid; that is not an earning
    // One result for each chest, then one for all other items; each carries the totals up to itself.
    Results Grant(const Items& items);
    Result GrantMerged(const Items& items);  // everything in one result; without items, only the totals
    Result GrantLoot(const Loot& loot);

    // ---- progress
    void Count(eQuestCondition condition, int amount, int32_t card = 0);  // `card`: for Use_Player_Win
    // Adds the amount; for a condition that records a best value, such as WinningStreak, keeps the higher one.
    void Count(eAchievementCondition condition, int64_t amount = 1);

    int64_t NextSeq();
    bool IsBanned() const { return now < account.access.bannedUntil; }
    bool IsToBeErased() const { return account.access.deletedAt && IsDue(*account.access.deletedAt); }

    // ---- notices
    // What has happened to the account that no answer tells its client.
    struct News {
        bool packageOpened = false, piggyBankRenewed = false;
        std::vector<int32_t> movedMissions;
    };
    // Draws the consequences of what the handler did (achievements, earned offers) and queues the notices.
    void Settle();
    // For an answer that carries the whole state: settles now, and drops the notices that it would repeat.
    void SettleQuietly();

    Transaction& transaction;
    Account account;
    DateTime now;
    News news;

private:
    void AddGoods(eGoodsType type, int64_t amount, pd_GetItemResult& result);
    std::shared_ptr<pd_PlayerReward> AddCard(int32_t idn, int copies);
    void AddLook(const Loot::Look& look, pd_GetItemResult& result, OrderedMap<eGoodsType, int64_t>& refunds);
    void UpdateStanding();

    std::vector<int64_t> m_movedQuests;  // since the last result began
};

}  // namespace Server
