#include "Script/UI/Quests/QuestUI.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Money/MoneyController.h"
#include "Script/UI/Quests/QuestCard.h"
#include "Script/UI/Quests/QuestRules.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using namespace PacketData;
using namespace Tcp::Session::Game;
using Platform::Analytics;

namespace {

constexpr size_t MostQuests = 3;

int64_t HeldMedals() { return Model<Goods>().GetGoodsValue(eGoodsType::QUEST); }
void PlaySound(eSoundID sound) { Single::Sound()->PlayOneShotSoundEffect(sound, Vec3()); }

int64_t MedalsIn(const pd_GetItemResult& result) {
    const auto medals = FindRecord(result.add_goods, &pd_Goods::goods_idn, eGoodsType::QUEST);
    return medals ? medals->goods_value : 0;
}

void ReportGains(const pd_GetItemResult& result) {
    for (const auto& goods : result.add_goods) {
        if (goods->goods_idn == eGoodsType::GEM) Analytics::CustomEvent("source_gem", "mission", goods->goods_value);
        if (goods->goods_idn == eGoodsType::GOLD) Analytics::CustomEvent("source_gold", "mission", goods->goods_value);
    }
    for (const auto& card : result.add_players) {
        Analytics::CustomEvent("item_flow", "mission_complete", "player", std::to_string(card->player_idn),
                               card->player_exp, "source");
        const auto& surplus = card->over_reward;
        if (surplus && surplus->goods_idn == eGoodsType::GOLD)
            Analytics::CustomEvent("source_gold", "converted_prize", surplus->goods_value);
        if (surplus && surplus->goods_idn == eGoodsType::SHARD)
            Analytics::CustomEvent("currency_flow", "shard", "source", "converted_prize", surplus->goods_value);
    }
}

void AddPassPoints(int32_t points) {
    const SeasonInfo& season = Model<SeasonInfo>();
    if (points <= 0 || !season.SeasonPassData) return;
    Platform::SeasonPointFlow flow;
    flow.PointsEarned = points;
    flow.PointsTotal = season.SeasonPassData->score_point += points;
    flow.Rank = season.CurrentTier();
    flow.Context = "mission";
    flow.SeasonID = std::to_string(season.SeasonPassData->seasonpass_idn);
    flow.CompletedSeason = season.IsCompleteSeasonReward();
    Analytics::CustomEvent("season_point_flow", flow);
}

void ApplyClaim(const pd_QuestSlot& slot, const KXUtil::Result& result) {
    std::erase_if(QuestRules::Held().slots, [&](const auto& held) { return held->quest_seq == slot.quest_seq; });
    ReportGains(*result);
    AddPassPoints(slot.score_point);
    Analytics::CustomEvent("missions", slot.quest_idn, "claim", result, MedalsIn(*result), slot.score_point);
    KXUtil::Update_PurchaseItem(result, eUpdateItem::Default);
}

void ApplyChest(const QuestRewardChestCompleteAck& answer) {
    Analytics::CustomEvent_Result(&answer);
    KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::Default);
    GameDataManager::StoredAnswer().quest_info = answer.quest_info;
}

}  // namespace

// With fewer than three quests, an empty card follows them.
void QuestUI::Set() {
    const pd_QuestData& quests = QuestRules::Held();
    m_isLocked = false;
    label_boxleague->SetText(Extensions::Format(eString::Common_League, KXUtil::DisplayLeague(quests.chest_league)));
    label_boxname->SetText(KFSLocalization::GetChest(quests.reward_chest_type));
    sprite_rewardbox->sprite = KXUtil::Get_CloseBoxSpriteName(quests.reward_chest_type);
    ShowMedals(HeldMedals());
    m_CanGetAnim->Set(slider_point->Value() >= 1 ? "QuestBoxOpenIdle" : "QuestBox");

    const auto firstReady =
        std::ranges::find_if(quests.slots, [](const auto& slot) { return QuestRules::IsComplete(*slot); });
    shelf->Fill<QuestCard>(std::min(quests.slots.size() + 1, MostQuests), [&](QuestCard& card, size_t i) {
        card.Set(i < quests.slots.size() ? quests.slots[i] : nullptr, Call<&QuestUI::Refresh_Immediate>(this),
                 Call<&QuestUI::OnQuestComplete>(this));
        card.SetIsNextStep(firstReady - quests.slots.begin() == std::ptrdiff_t(i));
    });
}

void QuestUI::ShowMedals(int64_t medals) {
    const int32_t needed = QuestRules::Held().need_medal;
    label_slider->SetText(Format("{0:n0}/{1:n0}", medals, needed));
    slider_point->SetValue(Ratio(medals, needed));
}

void QuestUI::Refresh_Immediate() {
    if (const Ref<MoneyController> flight = std::exchange(m_MoneyController, {})) flight->StopEffect();
    if (IsOpen()) Set();
}

void QuestUI::Hide() {
    Refresh_Immediate();
    if (LobbyUISet* lobby = LobbyUISet::InFront()) lobby->Set_QuestUI();
    BaseUI::Hide();
}

// ---- claiming

void QuestUI::Lock() {
    m_isLocked = true;
    for (QuestCard* card : shelf->Object().AllDown<QuestCard>()) card->GettingReward = true;
}

void QuestUI::OnQuestComplete(QuestCard& card) {
    Lock();
    const pd_QuestSlot slot = *card.Slot();
    QuestSlotComplete request;
    request.quest_seq = slot.quest_seq;
    const auto present = [this, slot, from = card.tf_MedalStart->place.Position()](const QuestSlotCompleteAck& answer) {
        m_CanGetAnim->Set("QuestBox");
        const Gain gain{from, MedalsIn(*answer.result), slot.score_point};
        KXUtil::Play_PurchaseItem({answer.result}, {}, eTicker::OnlyShow,
                                  {this, "PresentGain", [this, gain] { PresentGain(gain); }});
    };
    const auto unlockIfFailed = [this, slot] {
        if (FindRecord(QuestRules::Held().slots, &pd_QuestSlot::quest_seq, slot.quest_seq)) Refresh_Immediate();
    };
    ServerInfo::C2S_SendSession(request, {.apply = [slot](const auto& answer) { ApplyClaim(slot, answer.result); },
                                          .owner = this,
                                          .show = present,
                                          .end = unlockIfFailed});
}

void QuestUI::OnClick_Get() {
    if (m_isLocked) return;
    Refresh_Immediate();
    Lock();
    const auto present = [this](const QuestRewardChestCompleteAck& answer) {
        KXUtil::Play_PurchaseItem({answer.result}, {}, eTicker::OnlyShow, Call<&QuestUI::Refresh_Immediate>(this));
    };
    ServerInfo::C2S_SendSession(
        QuestRewardChestComplete(),
        {.apply = ApplyChest, .owner = this, .show = present, .end = [this] { Refresh_Immediate(); }});
}

// ---- the flights after a claim

void QuestUI::PresentGain(Gain gain) {
    if (gain.passPoints > 0) EventManager::Instance().TriggerEvent(OnUpdateScoreBall());
    if (!IsOpen()) return;
    if (gain.passPoints > 0) Set_ScoreBallEffect(gain.from, gain.passPoints);
    if (gain.medals <= 0) return Set();
    Set_MedalEffect(gain.from, HeldMedals() - gain.medals, HeldMedals());
}

void QuestUI::Set_MedalEffect(Vec3 start, int64_t current, int64_t next) {
    m_landedMedals = static_cast<float>(current);
    m_landings = 0;
    SO_MoveEffect flight = medalFlight;
    flight.v3_Position = start;
    PlaySound(eSoundID::Soundeffect_common_particle_01);
    m_MoneyController = KXUIManager::Instance()->OpenUI<MoneyEffectController>();
    m_MoneyController->StartEffect(flight, *go_MedalPosition, Ratio(next - current, flight.m_iCrateCount),
                                   Call<&QuestUI::OnMedalsLanded>(this), Call<&QuestUI::OnMedalLanded>(this));
}

void QuestUI::OnMedalLanded(float medals) {
    m_landedMedals += medals;
    ShowMedals(std::lround(m_landedMedals));
    if (m_landings++ % MoneyController::LandingsPerSound == 0) PlaySound(eSoundID::Soundeffect_mission_count_01);
}

void QuestUI::OnMedalsLanded(MoneyController& /*flight*/) {
    PlaySound(eSoundID::Soundeffect_mission_count_01);
    m_MoneyController = {};
    Refresh_Immediate();
}

void QuestUI::Set_ScoreBallEffect(Vec3 start, int points) {
    constexpr int MostBalls = 99;
    SO_MoveEffectByCount flight = MoveEffectByCount_AddScorePoint;
    flight.v3_Position = start;
    flight.m_iCrateCount = std::min(points, MostBalls);
    KXUIManager::Instance()->OpenUI<ScoreBallEffectController>()->StartEffect(flight, *go_ScorePosition,
                                                                              static_cast<float>(points));
}

DESCRIBE(QuestUI)
SCREEN(QuestUI, [](QuestUI& screen) { screen.Set(); })
SCREEN_STATE(QuestUI, waiting, [](QuestUI& screen) {
    QuestRules::Held().slots.erase(QuestRules::Held().slots.begin());
    Model<Goods>().SetGoodsData(eGoodsType::QUEST, QuestRules::Held().need_medal, false);
    GameDataManager::StoredAnswer().questslot_add_at = ServerInfo::ServerTime() + TimeSpan::Minutes(221);
    screen.Set();
})
