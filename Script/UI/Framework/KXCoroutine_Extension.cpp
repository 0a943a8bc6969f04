#include "Script/UI/Framework/KXCoroutine_Extension.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/Single.h"
#include "Script/Framework/TimeLimit.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"

Routine<> KXCoroutine_Extension::ICounting(Show label, int64_t start, int64_t end, float duration) {
    for (float t = 0; t < duration && label; t += Time().Delta()) {
        const double gained = static_cast<double>(Clamp01(t / duration)) * static_cast<double>(end - start);
        label(KXUtil::GetThousandCommaText(start + static_cast<int64_t>(std::ceil(gained))));
        co_await NextFrame();
    }
    label(KXUtil::GetThousandCommaText(end));
}
void KXCoroutine_Extension::Counting(Component* host, Show label, int64_t start, int64_t end, float duration) {
    host->Start(ICounting(std::move(label), start, end, duration));
}

// ---- shards

namespace {

using Caching = PlayerPrefsInfo::AccountCaching;

bool MustWait() {  // while cards are bought or chests opened
    if (KXUIManager::IsNull()) return true;
    const KXUIManager& screens = *KXUIManager::Instance();
    return screens.GetUI<Shop_BuyPopup>() || screens.GetUI<Reward_Boxes_Temp>();
}
bool IsDue() {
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
    if (MustWait()) co_return;
    Log("[Shard]CheckOverShard Coroutine");
    if (!IsDue()) co_return;
    const Answer<bool> closed = PopupManager::Instance()->Open_PopupAsync(
        PopupType::Type1_OneBtn, Extensions::Get(eString::Lobby_Shard_Alert_Popup_Title),
        Extensions::Get(eString::Lobby_Shard_Alert_Popup_Desc), true);
    if (closed.Done()) co_return;  // another popup is open: a later check shows it
    co_await closed;
    Told();
}
void KXCoroutine_Extension::CheckOverShard() {
    if (MustWait() || !IsDue()) return;
    const Callback<> told(nullptr, "Told", Told);
    PopupManager::Instance()->Open_Popup(PopupType::Type1_OneBtn,
                                         Extensions::Get(eString::Lobby_Shard_Alert_Popup_Title),
                                         Extensions::Get(eString::Lobby_Shard_Alert_Popup_Desc), told, told, true);
}

// ---- adverts

Routine<bool> KXCoroutine_Extension::IShowAD(bool skipAD, Callback<bool> onFinish) {
    using namespace Platform;
    const Ref<IronSourcePlatform> video = PlatformManager::Find<IronSourcePlatform>();
    bool isRewarded = skipAD;
    if (skipAD) {
        co_await Within(ServerInfo::ConnectionLimitSeconds, ServerInfo::CanSend);
    } else {
        co_await ServerInfo::IC2S_Send(Tcp::Session::Game::ClientTimeOutUpdate());
        const ServerInfo::WaitHold overlay;
        Single::Sound()->PauseMainBGM(false);
        isRewarded = video && co_await video->IShowAd();
        Single::Sound()->UnPauseMainBGM();
        co_await Within(ServerInfo::ConnectionLimitSeconds, ServerInfo::CanSend);
        Log(Format("Reward : {0}", isRewarded));
    }
    co_await ServerInfo::IC2S_Send(Tcp::Session::Game::ClientTimeOutReset());
    if (isRewarded && video) video->ClearCondition();
    onFinish(isRewarded);
    co_return isRewarded;
}
