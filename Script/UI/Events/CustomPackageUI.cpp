#include "Script/UI/Events/CustomPackageUI.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/ModelEvents.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Events/CustomPackageFrame.h"
#include "Script/UI/Events/CustomPackageSlot.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Shop/PromotionOrder.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;
using PacketData::pd_CustomPackageData;

namespace {

void ConnectCustomPackages(ServerInfo& /*session*/) {
    const auto open = [](const OnShowCustomPackage& event) {
        CustomPackageUI_Base::Open(event.isUnlock, event.custom_seq);
    };
    EventManager::Instance().AddHandler<OnShowCustomPackage>({nullptr, "ShowCustomPackage", open});
}
SESSION_SETUP(ConnectCustomPackages)

}  // namespace

void CustomPackageUI_Unlock::SetPackageList() { PackageList = Model<CustomPackage>().GetUnlock(); }
void CustomPackageUI_Level::SetPackageList() { PackageList = Model<CustomPackage>().GetLevel(); }

// ---- opening

void CustomPackageUI_Base::Open(bool isUnlock, int64_t seq) {
    KXUIManager& screens = *KXUIManager::Instance();
    isUnlock ? screens.OpenUI<CustomPackageUI_Unlock>()->Set(seq) : screens.OpenUI<CustomPackageUI_Level>()->Set(seq);
}

void CustomPackageUI_Base::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Model<CustomPackage>().AddHandler_TimeOver(Call<&CustomPackageUI_Base::OnTimeOver>(this));
    GameDataManager::AddHandle<CustomPackage>(Call<&CustomPackageUI_Base::OnPackagesLoaded>(this));
    isNew ? SetPackageList() : OnPackagesLoaded();
}

void CustomPackageUI_Base::OutFocus(bool isHide) {
    GameDataManager::RemoveOwner(this);
    for (const auto& slot : slots)
        if (slot) slot->Relase();
    BaseUI::OutFocus(isHide);
}

void CustomPackageUI_Base::Set(int64_t seq) {
    if (PackageList.empty()) return Hide();
    selectData = FindRecord(PackageList, &pd_CustomPackageData::custom_seq, seq);
    if (!selectData) selectData = PackageList.front();
    m_player->sprite = EventFacts::ToyOf(selectData->target_idn);
    m_playerName->SetText(EventFacts::NameOfPlayer(selectData->target_idn));
    m_ends->Play(selectData->expired_at);
    SetRewardList();
    m_shelf->ScrollTo(NextSlot().Object());
    SetFrameList();
}

// ---- the two lists

void CustomPackageUI_Base::SetRewardList() {
    const std::vector<int32_t>& steps = selectData->Table->ListRewardInfo;
    const auto isTaken = [&](size_t step) { return Contains(selectData->ListRewardedIndex, steps[step]); };
    slots.clear();
    m_shelf->Fill<CustomPackageSlot>(steps.size(), [&](CustomPackageSlot& slot, size_t i) {
        const TrackStep step{.isTaken = isTaken(i), .isLocked = i > 0 && !isTaken(i - 1)};
        slot.Set(*TableOf<CustomPackageTable>().GetReward(steps[i]), selectData->target_idn, step.State(),
                 static_cast<int>(i) + 1);
        slot.OnBuy = Call<&CustomPackageUI_Base::OnBuy>(this);
        slots.emplace_back(&slot);
    });
}

void CustomPackageUI_Base::SetFrameList() {
    const SceneObject* chosen = nullptr;
    m_frames->Fill<CustomPackageFrame>(PackageList.size(), [&](CustomPackageFrame& frame, size_t i) {
        frame.Set(*PackageList[i], Call<&CustomPackageUI_Base::Set>(this), PackageList[i] == selectData);
        if (PackageList[i] == selectData) chosen = &frame.Object();
    });
    if (chosen) m_frames->ScrollTo(*chosen);
}

CustomPackageSlot& CustomPackageUI_Base::NextSlot() const {
    return *slots[std::min(selectData->ListRewardedIndex.size(), slots.size() - 1)];
}

// ---- taking a step

void CustomPackageUI_Base::OnBuy(CustomPackageSlot& slot) {
    const int turn = selectData->IsEnableBuy(slot.Reward().RewardIDN);  // 1: taken already, -1: not yet
    if (turn == 0) return Take(slot);
    PopupManager::Instance()->Open_Popup_Toast(
        Extensions::Get(turn > 0 ? eString::Package_CM_Alert_Already : eString::Package_CM_Alert_Unlock));
}

void CustomPackageUI_Base::Take(const CustomPackageSlot& slot) {
    Tcp::Session::Game::CustomPackageFreeRewardGet claim;
    claim.custom_seq = selectData->custom_seq;
    claim.reward_idn = slot.Reward().RewardIDN;
    PromotionOrder{.price = PromotionOrder::PriceOf(slot.Reward()),
                   .promotionIDN = static_cast<int>(claim.custom_seq),
                   .endsAt = selectData->expired_at,
                   .from = slot.Place().Position(),
                   .onTaken =
                       [claim](const Record& /*answer*/) {
                           Model<CustomPackage>().AddRewardIndex(claim.custom_seq, claim.reward_idn);
                       },
                   .onPresented = {this, "ShowTaken", [this, claim] { ShowTaken(claim.custom_seq); }}}
        .Take(claim);
}

void CustomPackageUI_Base::ShowTaken(int64_t seq) {
    if (!Active() || selectData->custom_seq != seq) return;
    SetRewardList();
    if (!selectData->is_allpurchased) NextSlot().PlayUnlock();
    m_shelf->SpringTo(NextSlot().Object());
}

// ---- the model's notices

void CustomPackageUI_Base::OnTimeOver(int64_t seq) {
    KXUtil::Log("CustomPackage On Time Over : {0}", seq);
    std::erase_if(PackageList, [seq](const Package& package) { return package->custom_seq == seq; });
    if (!selectData || selectData->custom_seq != seq) return SetFrameList();
    Purchases::EndOffer({this, "ShowNext", [this] { Set(CustomPackage::NoPackage); }});
}

// Loading replaces the model's packages by new records.
void CustomPackageUI_Base::OnPackagesLoaded() {
    SetPackageList();
    Set(selectData ? selectData->custom_seq : CustomPackage::NoPackage);
}

DESCRIBE(CustomPackageUI_Base)
DESCRIBE(CustomPackageUI_Unlock)
DESCRIBE(CustomPackageUI_Level)
