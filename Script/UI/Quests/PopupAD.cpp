#include "Script/UI/Quests/PopupAD.h"

#include "Script/ClientGameData/AD.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Quests/PopupAD_Item.h"
#include "Script/UI/Widgets/TimerUI.h"

using namespace ClientGameData;
using Platform::IronSourcePlatform;

namespace {

IronSourcePlatform* Videos() { return Platform::PlatformManager::Find<IronSourcePlatform>(); }

}  // namespace

void PopupAD::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    GameDataManager::AddHandle<AD>(Call<&PopupAD::OnRefresh>(this));
    Model<AD>().AddHandler_OnTimeout(Call<&PopupAD::OnTimeOut>(this));
    Videos()->AddHandler_ReloadAD(Call<&PopupAD::OnRefresh>(this));
    Videos()->ClearCondition();
    OnRefresh();
}

void PopupAD::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    GameDataManager::RemoveOwner(this);
    if (Videos()) Videos()->RemoveHandler_ReloadAD(Call<&PopupAD::OnRefresh>(this));
}

void PopupAD::OnRefresh() {
    KXUtil::Log("PopupAD Refresh");
    const PacketData::pd_OutGameAdsInfo& ladder = Require(Model<AD>().Data);
    const bool isDone = ladder.progress_state == PacketData::eOutGameAdsStatusType::Ads_Received;
    Go_AD_Done->SetActive(isDone);
    Go_AD_Possbile->SetActive(!isDone && Videos()->IsReadyAD);
    Go_AD_Impossbile->SetActive(!isDone && !Videos()->IsReadyAD);
    const bool hidesRewards = Videos()->State() == IronSourcePlatform::eState::Enable_HideReward;
    shelf->Fill<PopupAD_Item>(ladder.rewards.size(),
                              [&](PopupAD_Item& item, size_t i) { item.Set(*ladder.rewards[i], hidesRewards); });
    remainTime->Play(ladder.expired_at);
}

void PopupAD::OnTimeOut() { Model<AD>().UpdatInfo(Call<&PopupAD::OnRefresh>(this)); }

DESCRIBE(PopupAD)
SCREEN(PopupAD)
