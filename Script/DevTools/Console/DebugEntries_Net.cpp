#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/DevTools/Console/DebugEntries.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "engine/data/Json.h"

using namespace Tcp::Session::Game;
using Network::TcpNetworkClient;

namespace {

constexpr int TestChain = 1;           // the linked promotion that the test requests name
constexpr int TestChainRewards = 100;  // the ids of its rewards count on from here
constexpr std::string_view TestChainProduct = "linked_washingline_{0}";

// ---- disturbing the connections

TcpNetworkClient* Relay() { return KXPvPMgr::Instance()->RelayClient(); }

DevEntry DelayOf(std::string name, TcpNetworkClient* (*client)()) {
    return DevEntry::Value(
        name, [client] { return client() && client()->SimulateDelay; },
        [name, client](bool on) {
            if (!client()) return;
            client()->SimulateDelay = on;
            DebugOptions::Current().OnValueChanged(name, on);
        });
}

DevEntry PingOf(std::string name, TcpNetworkClient* (*client)()) {
    return DevEntry::Value(std::move(name),
                           [client] { return client() && client()->CanSend() ? ToInt(client()->Ping() * 1000) : 0; });
}

DevEntry Disturb(std::string name, TcpNetworkClient* (*client)(), void (*disturb)(TcpNetworkClient&)) {
    return DevEntry::Command(name, [=] {
        Log(Format("[Debug] {0}() invoked", name));
        if (client()) disturb(*client());
    });
}

void Drop(TcpNetworkClient& client) { client.SimulateLoss("Debug"); }
void DropRelay(TcpNetworkClient& client) { client.SimulateLoss("Debug ReconnectPVP"); }

void DropRelayForGood(TcpNetworkClient& client) {
    client.DisableReconnecting();
    client.SimulateLoss("Debug DisconnectPVP");
}

void RaiseSyncError(TcpNetworkClient&) {
    LogException(Network::PacketHandleException("Sync Error : Test", "Test", Network::PacketErrorType::SyncError));
}

// ---- test requests. A refusal is a fair result.

template<class Request> void Send(std::string_view json = "{}") {
    if (ServerInfo::CanSend()) ServerInfo::C2S_Send(FromJson<Request>(json).value());
}

template<class Request> DevEntry Sends(std::string name, std::string json = "{}") {
    return DevEntry::Command(std::move(name), [json] { Send<Request>(json); });
}

void AskForError(Network::PacketErrorCode code) {
    GameConfig::Instance().TestErrorCode = code;
    DebugOptions::Current().OnValueChanged("TestErrorCode", code);
    AlertErrorException request;
    request.error_code = code;
    if (ServerInfo::CanSend()) ServerInfo::C2S_Send(request);
}

PurchaseIAPPackageDev TestPurchase(std::string product, int promotion) {
    PurchaseIAPPackageDev request;
    request.item_id = std::move(product);
    request.promotion_idn = promotion;
    return request;
}

const auto* ActiveBundle() {
    const auto& bundles = ClientGameData::Model<BundlePackage>();
    const bool isActive = ServerInfo::CanSend() && bundles.IsActive();
    if (!isActive) PopupManager::Instance()->Open_Popup_Toast("Is Not Active BundlePackage");
    return isActive ? TableOf<BundlePackageTable>().GetBundlePackage(bundles.bp_data().front()->bp_idn) : nullptr;
}

void BuyTheBundle() {
    const auto* bundle = ActiveBundle();
    if (!bundle) return;
    for (const char* part : {"1", "2", "3"})
        ServerInfo::C2S_Send(
            TestPurchase(Format("bundle_{0}_{1}", Lower(bundle->BundlePackageID), part), bundle->BundlePackageIDN));
}

void ClaimTheBundlesReward() {
    const auto* bundle = ActiveBundle();
    if (!bundle) return;
    BundlePackageCompleteRewardRequest request;
    request.bundle_package_idn = bundle->BundlePackageIDN;
    request.reward_package_idn = bundle->CompleteRewardIDN;
    ServerInfo::C2S_Send(request);
}

// The second step of the chain is a paid one, and every third after it.
void TakeTheChainsNextStep() {
    constexpr int FirstPaid = 2, PaidEvery = 3;
    if (!ServerInfo::CanSend()) return;
    const int step = DebugOptions::Current().linked_promotion_idn;
    const auto count = [](const auto&) { ++DebugOptions::Current().linked_promotion_idn; };
    if (step % PaidEvery == FirstPaid)
        return ServerInfo::C2S_Send(TestPurchase(Format(TestChainProduct, step / PaidEvery + 1), TestChain),
                                    {.apply = count});
    LinkedPromotionFreeRewardGet request;
    request.linkedpromotion_idn = TestChain;
    request.reward_idn = TestChainRewards + step;
    ServerInfo::C2S_Send(request, {.apply = count});
}

void Crash() {
    KXUtil::Log("[Debug] Crash() invoked");
    LogException(std::runtime_error("Debug Crash"));
}

}  // namespace

DevEntries DebugEntries::NetGame() {
    return {
        DelayOf("DelayGame", ServerInfo::ServerGame),
        PingOf("Ping", ServerInfo::ServerGame),
        DevEntry::Value(
            "AlertTypeErrorTest", [] { return GameConfig::Instance().TestErrorCode; }, AskForError),
        Disturb("Disconnect", ServerInfo::ServerGame, Drop),
    };
}

DevEntries DebugEntries::NetPVP() {
    return {
        PingOf("PingPVP", Relay),
        DelayOf("DelayPVP", Relay),
        Disturb("ReconnectPVP", Relay, DropRelay),
        Disturb("DisconnectPVP", Relay, DropRelayForGood),
        Disturb("SyncError", Relay, RaiseSyncError),
    };
}

DevEntries DebugEntries::Net() {
    return {
        DevEntry::Command("Crash", Crash),
        Sends<SeasonpassSkip>("TestSeasonpassTierSkip"),
        Sends<RewardSlotStart>("TestRewardSlotStart", R"({"slot_idn": 4})"),
        Sends<ClubLeagueReserve>("TestClubLeagueReserve"),
        Sends<GiftListGet>("TestGiftListGet"),
        DevEntry::Command("TestBPPurchaseTest", BuyTheBundle),
        DevEntry::Command("TestBPRewardTest", ClaimTheBundlesReward),
        Sends<PurchaseSeasonPassIAPDev>("TestPlatinumPassPurchase", R"({"item_id": "pass_platinum"})"),
        Sends<RewardSlotStartPlatinumOnly>("TestPlatinumSlotAdd", R"({"slot_idn": 2})"),
        Sends<RewardSlotReserveSwap>("TestGoldpassSlotSwap"),
        Sends<C2S_ReportNotice>("TestReportTest", R"({"report_type": 58, "idx_value": 3})"),
        Sends<ClubLeagueRanking>("TestClubLeagueRank"),
        Sends<PurchaseIAPPackageDev>("SendPackageTest", R"({"item_id": "linked_washingline_1", "promotion_idn": 1})"),
        Sends<ShopInfoRequest>("SendShopInfo", R"({"bInit": true, "character_promotion_request": true})"),
        DevEntry::Command("SendLinkedPromotionReward", TakeTheChainsNextStep),
        Sends<WorldClassRankingGet>("SendWorldClassCurrentRanking", R"({"start_rank": 3, "rank_count": 1000})"),
        Sends<WorldClassRankingHistoryGet>("SendWorldClassHistoryRanking",
                                           R"({"season_idn": 202411, "start_rank": 1, "rank_count": 1000})"),
    };
}
