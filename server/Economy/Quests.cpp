#include "server/Economy/Quests.h"

#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/GameConfig.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

const pd_QuestInfo& RowOf(const pd_QuestSlot& slot) { return *Table<QuestInfoTable>().Get_Questinfo(slot.quest_idn); }

bool HasRoom(const Account& account) { return std::ssize(account.quests.slots) < Rules().QuestSlots; }

eChestType NextChestType(const QuestState& quests) {
    return Rules().QuestChests[static_cast<size_t>(quests.chestsOpened) % Rules().QuestChests.size()];
}

bool Suits(const Call& call, const pd_QuestInfo& quest, int league) {
    if (league < quest.LeagueConMin || league > quest.LeagueConMax) return false;
    if (!call.IsRunning(quest.QuestAvailableStart, quest.QuestAvailableEnd)) return false;
    return quest.Condition != eQuestCondition::Use_Player_Win ||
           call.account.Card(static_cast<int32_t>(ReadInt(quest.ConditionParam1).value_or(0)));
}

// The tutorial's quests in their order, then a running event quest, else a random ordinary one that no slot holds.
const pd_QuestInfo& ChooseQuest(const Call& call) {
    const QuestState& quests = call.account.quests;
    const int league = call.account.League();
    const pd_QuestInfo *tutorial = nullptr, *event = nullptr;
    std::vector<const pd_QuestInfo*> ordinary;
    for (const pd_QuestInfo& quest : Table<QuestInfoTable>().m_QuestList) {
        if (!quest.QuestEnable || Contains(quests.given, quest.QuestIDN) ||
            FindBy(quests.slots, &pd_QuestSlot::quest_idn, quest.QuestIDN))
            continue;
        if (quest.QuestType == eQuestType::Tutorial) {
            if (!tutorial || quest.TutorialQuestOrder < tutorial->TutorialQuestOrder) tutorial = &quest;
        } else if (Suits(call, quest, league)) {
            if (quest.QuestType == eQuestType::Event) event = &quest;
            else ordinary.push_back(&quest);
        }
    }
    if (tutorial || event) return tutorial ? *tutorial : *event;
    return *TakeRandom(ordinary);
}

pd_QuestSlot NewQuest(Call& call) {
    const pd_QuestInfo& quest = ChooseQuest(call);
    if (quest.QuestType != eQuestType::Normal) call.account.quests.given.push_back(quest.QuestIDN);
    pd_QuestSlot slot;
    slot.quest_seq = call.NextSeq();
    slot.quest_idn = quest.QuestIDN;
    slot.reward_type = quest.FixRewardType;
    slot.reward_idn = quest.RewardIDN;
    slot.reward_value = quest.RewardValue;
    slot.quest_medal_reward = Shared(Goods(eGoodsType::QUEST, quest.RewardMedal));
    slot.score_point = quest.RewardMedal * Rules().PassPointsPerMedal;
    return slot;
}

void AddQuests(Call& call, int64_t count) {
    for (; count > 0 && HasRoom(call.account); --count) call.account.quests.slots.push_back(NewQuest(call));
}

pd_QuestSlot& HeldQuest(Call& call, int64_t seq) {
    pd_QuestSlot* slot = FindBy(call.account.quests.slots, &pd_QuestSlot::quest_seq, seq);
    if (!slot) throw Stale();
    return *slot;
}

QuestInfoReloadAck Handle(Call& call, const QuestInfoReload&) {
    QuestInfoReloadAck ack;
    ack.quest_data = QuestInfo(call.account);
    ack.questslot_add_at = call.account.quests.nextFreeAt;
    return ack;
}

QuestCreateAck Handle(Call& call, const QuestCreate&) {
    QuestState& quests = call.account.quests;
    QuestCreateAck ack;
    const int limit = GameConfig::QuestCreateLimit();  // 0: none
    ack.is_success = HasRoom(call.account) && (limit <= 0 || quests.boughtToday < limit);
    if (ack.is_success) {
        call.Pay(eGoodsType::GEM, Table<QuestInfoTable>().Get_CreateInfo(call.account.League())->Create_cost);
        ++quests.boughtToday;
        AddQuests(call, 1);
    }
    ack.quest_data = QuestInfo(call.account);
    ack.next_slot_add_at = quests.nextFreeAt;
    return ack;
}

QuestSlotChangeAck Handle(Call& call, const QuestSlotChange& request) {
    QuestState& quests = call.account.quests;
    pd_QuestSlot& slot = HeldQuest(call, request.quest_seq);
    if (!RowOf(slot).ReplaceQuest) throw Stale();
    const StaticData::sd_QuestReplace& price = *Table<QuestInfoTable>().Get_MoneyInfo();
    if (quests.changedToday++ >= price.DailyFreeReplaceCount) call.Pay(price.ReplaceCurrent, price.ReplaceCost);
    quests.changedAt = call.now;
    slot = NewQuest(call);

    QuestSlotChangeAck ack;
    ack.change_quest_slot = Shared(slot);
    ack.refresh_count = quests.changedToday;
    ack.last_changed_at = quests.changedAt;
    ack.result_goods = call.account.GoodsTotals();
    return ack;
}

QuestSlotCompleteAck Handle(Call& call, const QuestSlotComplete& request) {
    const pd_QuestSlot slot = HeldQuest(call, request.quest_seq);
    if (slot.now_progress < RowOf(slot).ConditionCount) throw Stale();
    std::erase_if(call.account.quests.slots,
                  [&](const pd_QuestSlot& held) { return held.quest_seq == slot.quest_seq; });
    call.account.pass.score_point += slot.score_point;
    call.Count(eAchievementCondition::QuestComplete);
    QuestSlotCompleteAck ack;
    ack.result = call.GrantMerged({{slot.reward_type, slot.reward_idn, slot.reward_value},
                                   {eGoodsType::QUEST, slot.quest_medal_reward->goods_value}});
    return ack;
}

QuestRewardChestCompleteAck Handle(Call& call, const QuestRewardChestComplete&) {
    QuestState& quests = call.account.quests;
    Items reward;
    if (call.account.goods.Get(eGoodsType::QUEST) >= Rules().QuestChestMedals) {
        call.Pay(eGoodsType::QUEST, Rules().QuestChestMedals);
        reward.emplace_back(
            pe_ItemType::Chest,
            Table<RewardBoxTable>().Get_RewardBoxInfo(NextChestType(quests), quests.chestLeague).ChestIDN);
        ++quests.chestsOpened;
        quests.chestLeague = call.account.League();
    }
    QuestRewardChestCompleteAck ack;
    ack.result = call.GrantMerged(reward);
    ack.quest_info = QuestInfo(call.account);
    return ack;
}

}  // namespace

void StartQuests(Call& call) {
    call.account.quests.chestLeague = call.account.League();
    call.account.quests.nextFreeAt = call.now + TimeSpan::Hours(Rules().FreeQuestHours);
    AddQuests(call, Rules().QuestSlots);
}

void AdvanceQuests(Call& call) {
    std::erase_if(call.account.quests.slots, [&](const pd_QuestSlot& slot) {
        const pd_QuestInfo* quest = Table<QuestInfoTable>().Get_Questinfo(slot.quest_idn);
        return !quest || (quest->QuestType == eQuestType::Event && call.IsDue(quest->QuestAvailableEnd));
    });
    AddQuests(call, call.PassPeriods(call.account.quests.nextFreeAt, TimeSpan::Hours(Rules().FreeQuestHours)));
}

std::shared_ptr<pd_QuestData> QuestInfo(const Account& account) {
    const QuestState& quests = account.quests;
    auto info = std::make_shared<pd_QuestData>();
    info->slots = SharedList(quests.slots);
    info->reward_chest_type = NextChestType(quests);
    info->chest_league = quests.chestLeague;
    info->need_medal = Rules().QuestChestMedals;
    info->refresh_count = quests.changedToday;
    info->today_refresh_count = quests.boughtToday;
    info->last_changed_at = quests.changedAt;
    return info;
}

void AddQuestHandlers(HandlerTable& table) {
    table.Add<QuestInfoReload>(Handle);
    table.Add<QuestCreate>(Handle);
    table.Add<QuestSlotChange>(Handle);
    table.Add<QuestSlotComplete>(Handle);
    table.Add<QuestRewardChestComplete>(Handle);
}

}  // namespace Server
