#include "Script/UI/Rewards/LobbyRewardBox.h"

#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/RewardSlotBoost.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Common.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Rewards/ChestLook.h"
#include "Script/UI/Rewards/Popup_RewardBox.h"
#include "Script/UI/Tutorial/LobbyTutorial.h"
#include "Script/UI/Widgets/CalTimeText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace Tcp::Session::Game;
using ClientGameData::GameDataManager;
using ClientGameData::Model;
using ClientGameData::RewardSlotBoost;

namespace {

// The analytics of a chest that was won in a match. Made before the answer changes the slots.
class ChestReport {
public:
    ChestReport(const PacketData::pd_RewardSlotData& slot, eChestType type) {
        const int tier = Model<ClientGameData::SeasonInfo>().Get_MyRewardTier(false);
        m_chestName = Format("{0}_{1}", Lower(Replace(NameOf(type), "_Chest", "")), tier);
        for (const auto& other : GameDataManager::StoredAnswer().reward_slot->slot_data)
            freeSlots += other->chest_idn < 1;
        if (const auto origin = Split(slot.origin, '_'); origin.size() == 2) {
            matchID = PacketData::pd_Common::CreatePvPGuid(origin[0]).Text();
            m_detail = origin[1];
        }
    }
    template<class... More> void Send(std::string action, const More&... more) const {
        if (!matchID.empty())
            Platform::Analytics::CustomEvent("victory_chest_interaction", action, m_chestName, freeSlots, matchID,
                                             m_detail, more...);
    }

    int freeSlots = 0;
    std::string matchID;  // empty for a chest from elsewhere

private:
    std::string m_chestName, m_detail;
};

void ShowUnlockedPackage() { Model<ClientGameData::CustomPackage>().ShowLobbyPackage(true); }

}  // namespace

// ---- the look

void LobbyRewardBox::OnEnable() {
    GameDataManager::AddHandle<RewardSlotBoost>(Call<&LobbyRewardBox::Set_BoxState>(this));
}
void LobbyRewardBox::OnDisable() { GameDataManager::RemoveOwner(this); }

eSlotState LobbyRewardBox::State() const { return m_slot ? ChestSlotFacts::Of(*m_slot).State() : eSlotState::Empty; }

void LobbyRewardBox::Set(std::shared_ptr<PacketData::pd_RewardSlotData> slot, Callback<> refreshRow) {
    m_slot = std::move(slot);
    m_ActionAllSlotReset = std::move(refreshRow);
    m_sd_RewardBox = m_slot->chest_idn != 0 ? &TableOf<RewardBoxTable>().Get_RewardBoxInfo(m_slot->chest_idn) : nullptr;
    m_BoxType = m_sd_RewardBox ? Extensions::GetChestType(m_sd_RewardBox->ChestType) : eChestType::None;
    if (m_sd_RewardBox) {
        sprite_box->sprite = KXUtil::Get_BoxSpriteName(m_BoxType);
        label_league->SetText(std::to_string(KXUtil::DisplayLeague(m_sd_RewardBox->ConditionLeague)));
    }
    Set_BoxState();
}

void LobbyRewardBox::Set_BoxState() {
    if (!m_slot) return;
    const ChestSlotFacts facts = ChestSlotFacts::Of(*m_slot);
    const eSlotState state = facts.State();
    SetLookIfAny(Object(), NameOf(state));

    const bool isBoosted = state == eSlotState::Unlocking ? m_slot->is_boost : Model<RewardSlotBoost>().isBoost();
    go_TimeBoost->SetActive(isBoosted && m_BoxType != eChestType::Tutorial_Chest && state != eSlotState::Ready &&
                            state != eSlotState::Locked);
    go_GoldBox_effect->SetActive(state == eSlotState::Unlocking && m_BoxType == eChestType::Legendary_Chest);
    if (anim_box->LastClip() != "testboxget" || !anim_box->Playing())
        anim_box->Play(state == eSlotState::Ready ? "testobjshakeit" : "Rest");

    if (state == eSlotState::Queued) label_queue->SetText(facts.QueueText());
    if (state != eSlotState::Unlocking) return;
    m_CalTimeText->Set(m_slot->complete_at, m_ActionAllSlotReset, Call<&LobbyRewardBox::ShowPrice>(this));
}

void LobbyRewardBox::ShowPrice(int32_t gems, double /*secondsLeft*/) { label_money->SetText(std::to_string(gems)); }

float LobbyRewardBox::PlayArrival() {
    constexpr float MarksLeadSeconds = 1;  // the marks come back this long before the end
    const float length = anim_box->Length("testboxget");
    anim_box->Play("testboxget");
    go_marks->SetActive(false);
    After(length - MarksLeadSeconds, Call<&LobbyRewardBox::BoxGetAnimEnd>(this));
    return length;
}

void LobbyRewardBox::BoxGetAnimEnd() {
    go_marks->SetActive(true);
    Set_BoxState();
}

// ---- taps

void LobbyRewardBox::OnClick_Box() {
    const eSlotState state = State();
    if (state == eSlotState::Locked) return OpenPassOffer(m_ActionAllSlotReset);
    if (state == eSlotState::Ready) return Send_GetBox(ePayment::None);
    if (state == eSlotState::Empty) {
        PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(eString::Common_Popup_Type4_LobbyEmptySlot));
        return;
    }
    if (!KXUIManager::Instance()->IsActive<LobbyTutorial>()) return OpenPopup();
    if (state == eSlotState::Startable) BoxOpen_SendtoServer();
}

void LobbyRewardBox::OpenPopup() {
    using eState = Popup_RewardBox::eState;
    const eSlotState state = State();
    const bool starts = state == eSlotState::Startable;
    KXUIManager::Instance()->OpenUI<Popup_RewardBox>()->Set(
        starts                           ? eState::FirstOpen
        : state == eSlotState::Unlocking ? eState::Progress
                                         : eState::ProgressOther,
        m_slot, *m_sd_RewardBox, starts ? Call<&LobbyRewardBox::BoxOpen_SendtoServer>(this) : m_ActionAllSlotReset,
        Call<&LobbyRewardBox::OpenBox_byMoney>(this));
}

void LobbyRewardBox::Update_Box() {
    auto* popup = KXUIManager::Instance()->GetUI<Popup_RewardBox>();
    if (!popup || popup->SlotNumber() != m_slot->slot_idn) return;
    if (!m_sd_RewardBox || State() == eSlotState::Ready) return popup->Hide();
    OpenPopup();
}

// ---- requests

void LobbyRewardBox::BoxOpen_SendtoServer() {
    if (std::exchange(sendPacket, true)) return;
    PlayRewardSound(eSoundID::Soundeffect_tap_locked_chest_01, *this);
    RewardSlotStart request;
    request.slot_idn = m_slot->slot_idn;
    const auto apply = [report = ChestReport(*m_slot, m_BoxType), type = m_BoxType](const RewardSlotStartAck& answer) {
        Log(Format("Freeslot {0}", report.freeSlots));
        report.Send("start_timer");
        if (type == eChestType::Tutorial_Chest) Platform::Analytics::SendEvent("Play_01_boxstart");
        StoreChestSlots(answer.slot_data);
    };
    ServerInfo::C2S_SendSession(request, {.apply = apply,
                                          .owner = this,
                                          .show = [this](const RewardSlotStartAck&) { OnUnlockStarted(); },
                                          .end = [this] { sendPacket = false; }});
}

// The row's refresh also turns the open popup into that of the unlocking chest.
void LobbyRewardBox::OnUnlockStarted() {
    PlayRewardSound(eSoundID::Soundeffect_unlock_chest_start_01, *this);
    Callback<>{m_ActionAllSlotReset}();
}

int32_t LobbyRewardBox::GemPrice() const { return GetChestCostByTime(UnlockTimeLeft(*m_slot, *m_sd_RewardBox)); }

void LobbyRewardBox::OpenBox_byMoney() {
    if (!m_sd_RewardBox) return;
    if (State() == eSlotState::Ready) return Send_GetBox(ePayment::None);
    if (ServerInfo::Instance()->Check_EnoughMoney(eGoodsType::GEM, GemPrice(), ServerInfo::OnLack::OfferShop))
        Send_GetBox(ePayment::Gems);
}

void LobbyRewardBox::Send_GetBox(ePayment payment) {
    if (std::exchange(sendPacket, true)) return;
    RewardSlotEnd request;
    request.slot_idn = m_slot->slot_idn;
    request.use_goods = payment == ePayment::Gems;
    const int32_t price = request.use_goods ? GemPrice() : 0;
    const auto apply = [report = ChestReport(*m_slot, m_BoxType), price](const RewardSlotEndAck& answer) {
        if (price > 0 && !report.matchID.empty()) {
            report.Send("skip_timer");
            Platform::Analytics::CustomEvent("sinked_gems", "skip_timer", price);
        }
        report.Send("open", answer.result);
        Platform::Analytics::CustomEvent_Result(&answer, report.matchID);
        KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::Default);
        StoreChestSlots(answer.slot_data);
    };
    const auto show = [this](const RewardSlotEndAck& answer) {
        KXUtil::Play_PurchaseItem(answer.result, {nullptr, "ShowUnlockedPackage", ShowUnlockedPackage});
        Callback<>{m_ActionAllSlotReset}();
    };
    ServerInfo::C2S_SendSession(request,
                                {.apply = apply, .owner = this, .show = show, .end = [this] { sendPacket = false; }});
}

// ---- what a pass opens

Routine<> LobbyRewardBox::UnLock_PlatinumSlot_Coroutine() {
    constexpr float ShowSeconds = 3;
    PlayRewardSound(eSoundID::Soundeffect_unlock_chest_start_01, *this);
    co_await Announce("AddSlot", ShowSeconds);
}

Routine<> LobbyRewardBox::UnLock_GoldenSlot_Coroutine() {
    constexpr float ShowSeconds = 2;
    co_await Announce("AddQueue", ShowSeconds);
}

Routine<> LobbyRewardBox::Announce(std::string_view clip, float seconds) {
    const std::string out = Format("{0}_out", clip);
    PlayRewardSound(eSoundID::Soundeffect_unlock_01, *this);
    Set_BoxState();
    anim_news->Object().SetActive(true);
    anim_news->Play(clip);
    struct HideAtEnd {  // also when the lobby is covered meanwhile
        Ref<SceneObject> news;
        ~HideAtEnd() { KXUtil::Activate(news, false); }
    } hide{&anim_news->Object()};
    co_await Seconds(seconds);
    anim_news->Play(out);
    co_await Seconds(anim_news->Length(out));
}

DESCRIBE(LobbyRewardBox)
