#include "Script/ClientGameData/CustomPackage.h"

#include "Script/ClientGameData/ModelEvents.h"
#include "Script/ClientGameData/PlayerInfo.h"
#include "Script/ClientGameData/Requests.h"
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Records/ServerTime.h"

namespace ClientGameData {

using namespace Tcp::Session::Game;
using Package = CustomPackage::Package;

namespace {

Package First(const std::vector<Package>& list) { return list.empty() ? nullptr : list.front(); }
Package Last(const std::vector<Package>& list) { return list.empty() ? nullptr : list.back(); }
bool IsExpired(const Package& package) { return package->expired_at <= ServerTime(); }

void ShortenForTesting(const std::vector<Package>& packages) {
    DateTime expiry = ServerTime();
    for (const Package& package : packages) {
        package->expired_at = expiry = expiry + TimeSpan::Minutes(1);
        Log(Format("Custom package {0} expires at {1}", package->custom_seq, DateText(expiry)));
    }
}

void ReportOffer(const pd_CustomPackageData& package) {
    OnPromoTrigger report;
    report.promotionType = "custom_package";
    report.triggerNumber = package.Table->ConditionValue;
    report.disabledAt = package.expired_at;
    report.offerID = package.custom_idn;
    EventManager::Instance().TriggerEvent(report);
}

}  // namespace

void CustomPackage::SetData(ConnectAck& answer) { TakeOver(answer.custom_package_data); }

void CustomPackage::TakeOver(std::vector<Package> packages) {
    std::vector<Package>& held = Login().custom_package_data;
    held.clear();
    for (const Package& package : packages) {
        const auto* row = TableOf<CustomPackageTable>().GetInfo(package->custom_idn);
        if (!row) {
            LogError(Format("The custom package {0} is not in the table", package->custom_idn));
            continue;
        }
        package->Table = std::make_shared<StaticData::sd_CustomPackageInfo>(*row);
        package->SetListRewardedIndex(true);
        held.push_back(package);
    }
    std::ranges::stable_sort(held, {}, &pd_CustomPackageData::expired_at);
    if (DebugOptions::Time_CustomPackage()) ShortenForTesting(held);
    WaitForNextExpiry();
    Notify();
}

const std::vector<Package>& CustomPackage::list_CustomPackage() const { return Login().custom_package_data; }

Package CustomPackage::Get(int64_t customSeq) const {
    return FindRecord(list_CustomPackage(), &pd_CustomPackageData::custom_seq, customSeq);
}

std::vector<Package> CustomPackage::Live(bool isUnlock) const {
    std::vector<Package> live;
    for (const Package& package : list_CustomPackage())
        if (package->Table->isUnlock() == isUnlock && !package->is_allpurchased && !IsExpired(package))
            live.push_back(package);
    return live;
}

Package CustomPackage::GetFirstUnlock() const { return First(GetUnlock()); }
Package CustomPackage::GetFirstLevel() const { return First(GetLevel()); }
Package CustomPackage::GetLastUnlock() const { return Last(GetUnlock()); }
Package CustomPackage::GetLastLevel() const { return Last(GetLevel()); }

void CustomPackage::AddRewardIndex(int64_t customSeq, int32_t rewardIDN) {
    const Package package = Get(customSeq);
    if (!package || IsExpired(package)) return;
    for (int32_t step : package->Table->ListRewardInfo) {
        if (Contains(package->ListRewardedIndex, step) || (rewardIDN != NextReward && rewardIDN != step)) continue;
        package->AddRewardIndex(step);
        return;
    }
}

void CustomPackage::UpdatePackage(const PlayerInfo& card, bool isUnlock) {
    Start(Reload(card.m_pd_PlayerData->player_idn, isUnlock));
}

Routine<> CustomPackage::Reload(int cardID, bool isUnlock) {
    const auto answer = co_await AskQuietly(CustomPackageAllDataGet());
    if (!answer) co_return;
    const std::vector<Package> before = list_CustomPackage();
    TakeOver(answer->custom_package_data);
    for (const Package& package : Live(isUnlock)) {
        if (package->target_idn != cardID) continue;
        if (FindRecord(before, &pd_CustomPackageData::custom_seq, package->custom_seq)) continue;
        Note(isUnlock) = package->custom_seq;
        ReportOffer(*package);
    }
}

void CustomPackage::ShowLobbyPackage(bool isUnlock) {
    OnShowCustomPackage request;
    request.isUnlock = isUnlock;
    request.custom_seq = std::exchange(Note(isUnlock), NoPackage);
    if (Get(request.custom_seq)) EventManager::Instance().TriggerEvent(request);
}

void CustomPackage::WaitForNextExpiry() {
    m_nextExpiry.Cancel();
    if (const Package next = First(list_CustomPackage()))
        m_nextExpiry.Set(next->expired_at, Call<&CustomPackage::OnExpired>(this));
}

void CustomPackage::OnExpired() {
    for (const Package& package : std::vector(list_CustomPackage())) {
        if (!IsExpired(package)) break;
        m_timeOver.RaiseEach(LogException, package->custom_seq);
        std::erase(Login().custom_package_data, package);
    }
    WaitForNextExpiry();
}

}  // namespace ClientGameData
