#include "Script/UI/Framework/KXCoroutine_Extension.h"

#include "Script/Data/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/WaitingNetwork.h"

Routine<> KXCoroutine_Extension::ICounting(Show label, int start, int end, float duration) {
    for (float t = 0; t < duration && label; t += Time().Delta()) {
        const float fNow = Clamp01(t / duration) * static_cast<float>(end - start) + static_cast<float>(start);
        label(KXUtil::GetThousandCommaText(ToInt(std::ceil(fNow))));
        co_await NextFrame();
    }
    label(KXUtil::GetThousandCommaText(end));
}
void KXCoroutine_Extension::Counting(Component* pHost, Show label, int start, int end, float duration) {
    pHost->Start(ICounting(std::move(label), start, end, duration));
}

// ---- shards

namespace {

using Caching = PlayerPrefsInfo::AccountCaching;

bool IsDue() {  // it waits while cards are bought or chests opened
    if (KXUIManager::IsNull()) return false;
    for (const BaseUI* pScreen : KXUIManager::Instance()->GetModelessUI())
        if (std::string strClass = FullName(typeid(*pScreen));
            strClass == "Shop_BuyPopup" || strClass == "Reward_Boxes_Temp")
            return false;
    const auto record = PlayerPrefsInfo::GetInfoByAccount<Caching>();
    return record && record->SHOW_OVER_SHARD;
}
void Told() {
    Caching record = PlayerPrefsInfo::GetInfoByAccount<Caching>().value_or(Caching());
    record.SHOW_OVER_SHARD = false;
    PlayerPrefsInfo::SetInfoByAccout(record);
}

}  // namespace

Routine<> KXCoroutine_Extension::CheckOverShard_Coroutine() {
    if (!IsDue()) co_return;
    Log("[Shard]CheckOverShard Coroutine");
    co_await PopupManager::Open_PopupCoroutine(PopupType::Type1_OneBtn,
                                               Extensions::Get(eString::Lobby_Shard_Alert_Popup_Title),
                                               Extensions::Get(eString::Lobby_Shard_Alert_Popup_Desc), true);
    Told();
}
void KXCoroutine_Extension::CheckOverShard() {
    if (!IsDue()) return;
    const Callback<> pTold(nullptr, "Told", Told);
    PopupManager::Instance()->Open_Popup(PopupType::Type1_OneBtn,
                                         Extensions::Get(eString::Lobby_Shard_Alert_Popup_Title),
                                         Extensions::Get(eString::Lobby_Shard_Alert_Popup_Desc), pTold, pTold, true);
}

// ---- adverts

Routine<bool> KXCoroutine_Extension::IShowAD(std::shared_ptr<KXRewardedAdvert> pAdvert, bool skipAD,
                                             Callback<bool> onFinish) {
    bool bReward = false;
    if (skipAD) {
        co_await pAdvert->Connected();
        bReward = true;
    } else {
        co_await pAdvert->ClientTimeOutUpdate();
        {
            struct Cover {  // the screens wait under it
                Cover() { WaitingNetwork::Active(true); }
                ~Cover() { WaitingNetwork::Active(false); }
            } cover;
            pAdvert->PauseMainBGM();
            bReward = co_await pAdvert->IShowAd();
            co_await pAdvert->Connected();
        }
        Log(Format("Reward : {0}", bReward));
    }
    co_await pAdvert->ClientTimeOutReset();
    if (bReward) pAdvert->ClearCondition();
    onFinish(bReward);
    co_return bReward;
}
