#include "Script/UI/Quests/QuestCard.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Quests.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Quests/QuestRules.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;
using namespace PacketData;
using namespace Tcp::Session::Game;
using Platform::Analytics;

namespace {

const StaticData::sd_QuestReplace& ReplaceRule() { return *TableOf<QuestInfoTable>().Get_MoneyInfo(); }

// Gems; none in a league that sells no quests.
std::optional<int> CreateCost() {
    const int league = Model<SeasonInfo>().Get_MyLeagueTier();
    const StaticData::sd_QuestCreate* rule = TableOf<QuestInfoTable>().Get_CreateInfo(league);
    return rule ? std::optional(rule->Create_cost) : std::nullopt;
}

std::string RewardIconOf(const pd_QuestSlot& slot) {
    if (slot.reward_type == pe_ItemType::Chest) {
        const StaticData::sd_RewardChest& chest = TableOf<RewardBoxTable>().Get_RewardBoxInfo(slot.reward_idn);
        return KXUtil::Get_BoxSpriteName(KXUtil::StringToEnum<eChestType>(chest.ChestType));
    }
    if (slot.reward_type == pe_ItemType::Player) {
        const StaticData::sd_PlayerCard* card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(slot.reward_idn);
        return card ? KXUtil::Get_PlayerCardSpriteName(card->CardGrade) : "None";
    }
    return KXUtil::Get_GoodsSpriteBaseName(static_cast<eGoodsType>(slot.reward_idn));
}

void ApplyReload(const QuestInfoReloadAck& answer) {
    GameDataManager::StoredAnswer().questslot_add_at = answer.questslot_add_at;
    if (answer.quest_data) GameDataManager::StoredAnswer().quest_info = answer.quest_data;
}

void ApplyChange(int64_t oldSeq, const QuestSlotChangeAck& answer) {
    Model<Goods>().SetGoodsData(answer.result_goods, true);
    pd_QuestData& quests = QuestRules::Held();
    for (auto& slot : quests.slots)
        if (slot->quest_seq == oldSeq) slot = answer.change_quest_slot;
    quests.refresh_count = answer.refresh_count;

    const bool wasPaid = answer.refresh_count > ReplaceRule().DailyFreeReplaceCount;
    if (wasPaid) Analytics::CustomEvent("sinked_gems", "refresh_mission", ReplaceRule().ReplaceCost);
    Analytics::CustomEvent("missions", answer.change_quest_slot->quest_idn, wasPaid ? "skip_paid" : "skip");
}

void ApplyCreation(int cost, const QuestCreateAck& answer) {
    if (!answer.is_success) return;
    Goods& goods = Model<Goods>();
    goods.SetGoodsData(eGoodsType::GEM, goods.GetGoodsValue(eGoodsType::GEM) - cost, true);
    GameDataManager::StoredAnswer().quest_info = answer.quest_data;
    GameDataManager::StoredAnswer().questslot_add_at = answer.next_slot_add_at;
    Analytics::CustomEvent("sinked_gems", "force_mission", cost);
}

PopupBuySomething& PurchaseQuestion() { return *KXUIManager::Instance()->OpenUI<PopupBuySomething>(); }

}  // namespace

void QuestCard::Set(QuestSlot slot, Callback<> refresh, Callback<QuestCard&> complete) {
    StopRoutines();
    m_pd_QuestSlot = std::move(slot);
    act_Refresh = std::move(refresh);
    act_QuestComplete = std::move(complete);
    GettingReward = false;
    const pd_QuestInfo* quest = m_pd_QuestSlot ? QuestRules::InfoOf(*m_pd_QuestSlot) : nullptr;
    go_Progressing->SetActive(quest);
    go_NextQuest->SetActive(!m_pd_QuestSlot);
    if (quest) ShowQuest(*quest);
    if (!m_pd_QuestSlot) ShowEmpty();
}

void QuestCard::SetIsNextStep(bool isNextStep) {
    button_Get->SetStyle(isNextStep ? ButtonStyle::Sun : ButtonStyle::Leaf);
}

void QuestCard::ShowQuest(const pd_QuestInfo& quest) {
    const pd_QuestSlot& slot = *m_pd_QuestSlot;
    QuestRules::MarkSeen(slot);
    sprite_thumb->sprite = quest.Thumb;
    label_title->SetText(KFSLocalization::Get(quest.QuestID));
    label_desc->SetText(KFSLocalization::Get(quest.Description));
    label_slider->SetText(Format("{0}/{1}", slot.now_progress, quest.ConditionCount));
    slider_progress->SetValue(Ratio(slot.now_progress, quest.ConditionCount));
    sprite_rewardicon->sprite = RewardIconOf(slot);
    label_rewardquantity->SetText(Format("{0:n0}", slot.reward_value));
    label_rewardpoint->SetText(Format("{0:n0}", slot.quest_medal_reward ? slot.quest_medal_reward->goods_value : 0));
    label_ScorePoint->SetText(std::to_string(slot.score_point));

    const bool isComplete = QuestRules::IsComplete(slot), isEvent = quest.QuestType == eQuestType::Event;
    go_CanGetReward->SetActive(isComplete);
    go_btnChange->SetActive(quest.ReplaceQuest && !isComplete);
    go_EventTime->SetActive(isEvent);
    if (isEvent) Start(Update_Time(label_eventtime, quest.QuestAvailableEnd));
}

void QuestCard::ShowEmpty() {
    const int limit = GameConfig::QuestCreateLimit();  // 0: none
    const bool isAtLimit = limit > 0 && QuestRules::Held().today_refresh_count >= limit;
    limitedGet->Object().SetActive(isAtLimit);
    limitedGet->SetText(Format(KFSLocalization::Get("Get_a_new_Mission_LimitDesc"), limit));
    go_GetMission->SetActive(!isAtLimit && CreateCost());
    missionPrice->SetText(std::to_string(CreateCost().value_or(0)));
    Start(Update_Time(label_nextquesttime, GameDataManager::StoredAnswer().questslot_add_at));
}

// It waits at least a second, so that a server whose clock is behind is not asked without a pause.
Routine<> QuestCard::Update_Time(Ref<Label> label, DateTime end) {
    do {
        WriteTimeLeft(*label, KXUtil::GetTimeSpanThree(end - ServerInfo::ServerTime()));
        co_await RealSeconds(1);
    } while (ServerInfo::ServerTime() < end || GettingReward);
    label->SetText("00:00:00");
    ServerInfo::C2S_Send(QuestInfoReload(),
                         {.apply = ApplyReload, .owner = this, .show = [this](const auto&) { act_Refresh(); }});
}

void QuestCard::OnClick_Get() {
    if (!std::exchange(GettingReward, true)) act_QuestComplete(*this);
}

// When too little is held and the player chooses to go to the shop, the quest screen makes way for it.
bool QuestCard::CanPay(eGoodsType goods, int price) {
    return ServerInfo::Instance()->Check_EnoughMoney(goods, price, ServerInfo::OnLack::OfferShop,
                                                     Call<&BaseUI::Hide>(Object().GetUp<BaseUI>()));
}

// ---- replacing a quest

void QuestCard::OnClick_Change() {
    if (GettingReward) return;
    const std::string title = Extensions::Get(eString::Mission_Replace);
    if (QuestRules::Held().refresh_count == 0) {
        PopupManager::Instance()->Open_Popup(PopupType::Type2_TwoBtn, title,
                                             Extensions::Format(eString::Mission_Change_Once, label_title->Text()),
                                             Call<&QuestCard::Send_ChangeQuest>(this));
        return;
    }
    const bool keepsReward = static_cast<int>(GameConfig::Instance().DynamicParameters) &
                             static_cast<int>(eDynamicParameters::MissionRewardFix);
    PurchaseQuestion().Open_Popup_Buy_OnlyMessage(
        ReplaceRule().ReplaceCurrent, ReplaceRule().ReplaceCost, title,
        Extensions::Get(keepsReward ? eString::Quest_Change_byMoney_Pre : eString::Mission_Change_byMoney),
        Call<&QuestCard::PayForChange>(this));
}

void QuestCard::PayForChange() {
    if (CanPay(ReplaceRule().ReplaceCurrent, ReplaceRule().ReplaceCost)) Send_ChangeQuest();
}

void QuestCard::Send_ChangeQuest() {
    if (!m_pd_QuestSlot) return;  // an event quest has run out while the player was being asked
    QuestSlotChange request;
    request.quest_seq = m_pd_QuestSlot->quest_seq;
    ServerInfo::C2S_SendSession(request,
                                {.apply = [seq = request.quest_seq](const auto& answer) { ApplyChange(seq, answer); },
                                 .owner = this,
                                 .show = [this](const auto&) { act_Refresh(); }});
}

// ---- buying the next quest

void QuestCard::OnClick_BuyQuest() {
    if (GettingReward) return;
    const TimeSpan wait = GameDataManager::StoredAnswer().questslot_add_at - ServerInfo::ServerTime();
    const auto minutes = std::max<int64_t>(0, static_cast<int64_t>(wait.TotalMinutes()));
    PurchaseQuestion().Open_Popup_Buy_OnlyMessage(
        eGoodsType::GEM, *CreateCost(), Extensions::Get(eString::Missions_Popup_GetNext_Title),
        Extensions::Format(eString::Missions_Popup_GetNext_Desc, minutes / 60, minutes % 60),
        Call<&QuestCard::Send_CreateQuest>(this));
}

void QuestCard::Send_CreateQuest() {
    const int cost = *CreateCost();
    if (m_pd_QuestSlot || !CanPay(eGoodsType::GEM, cost)) return;  // the free quest may have come meanwhile
    ServerInfo::C2S_SendSession(QuestCreate(), {.apply = [cost](const auto& answer) { ApplyCreation(cost, answer); },
                                                .owner = this,
                                                .show = [this](const auto&) { act_Refresh(); }});
}

DESCRIBE(QuestCard)
