#include "Script/ClientGameData/LinkedPromotionData.h"

#include "Script/Data/Tables/OfferTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"

using namespace ClientGameData;

namespace {

Tcp::Session::Game::LinkedPromotionDataRequest RequestFor(int key) {
    Tcp::Session::Game::LinkedPromotionDataRequest request;
    request.linkedpromotion_idn = key;
    return request;
}

}  // namespace

void LinkedPromotionData::SetData(ConnectAck& answer) {
    std::vector<int>& active = m_Linkedpromotion_active_list.emplace();
    for (int key : answer.linkedpromotion_active_list)
        if (KXUtil::Verify(TableOf<LinkedPromotionTable>().IsContain(key), "No linked promotion {0} in the table", key))
            active.push_back(key);
}

int LinkedPromotionData::GetFirstActivePrmotionIDN() const {
    const auto& active = m_Linkedpromotion_active_list;
    return active && !active->empty() ? active->front() : 0;
}

bool LinkedPromotionData::IsActive() const {
    const int key = GetFirstActivePrmotionIDN();
    KXUtil::Log("{0} CurActvieLinkedPromotionIDN {1}", eLOG_TITLE::LINKEDPROMOTION, key);
    if (key == 0) return false;
    const auto chain = GetLinkedPromotion(key);
    if (!chain) KXUtil::Log("{0} Not Founded. {1}", eLOG_TITLE::LINKEDPROMOTION, key);
    return chain && !chain->RewardList().empty() && ServerTime() < chain->PromotionEndAt;
}

Routine<bool> LinkedPromotionData::RequestAllLinkedPromotionData() {
    if (!m_Linkedpromotion_active_list) co_return false;
    const std::vector<int> active = *m_Linkedpromotion_active_list;  // a reconnection may replace it meanwhile
    std::vector<int> ended;  // the others stay meanwhile, since the shop may be drawn anew
    for (const auto& [key, chain] : ActiveLinkedPromotions)
        if (!std::ranges::count(active, key)) ended.push_back(key);
    for (int key : ended) ActiveLinkedPromotions.Remove(key);
    for (int key : active) {
        if (!ServerInfo::ServerGame()) throw Network::TcpNetworkClientNotInitedException();
        const auto answer = co_await ServerInfo::ServerGame()->InvokeAsync(RequestFor(key));
        Store(key, answer->completed_reward);
        Notify();
    }
    co_return true;
}

void LinkedPromotionData::RequestLinkedPromotionData(int key, Callback<> onSuccess) {
    if (ActiveLinkedPromotions.Has(key)) Start(Reload(key, std::move(onSuccess)));
}

Routine<> LinkedPromotionData::Reload(int key, Callback<> onSuccess) {
    const auto answer = co_await ServerInfo::IC2S_Send(RequestFor(key));
    if (!answer) co_return;
    Store(key, answer->completed_reward);
    onSuccess();
}

void LinkedPromotionData::Store(int key, const std::vector<int32_t>& taken) {
    std::vector<int> left = TableOf<LinkedPromotionTable>().Get_Promotion(key)->m_RewardList;
    std::erase_if(left, [&](int rewardIDN) { return Contains(taken, rewardIDN); });
    auto chain = std::make_shared<LinkedPromotion>();
    chain->Set(key, std::move(left));
    ActiveLinkedPromotions.Set(key, chain);
}
