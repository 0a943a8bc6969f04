#pragma once
// The chains of rewards that are active for the account, each with the rewards that it has left.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/LinkedPromotion.h"

class LinkedPromotionData : public ClientGameData::BaseData {
public:
    void SetData(ClientGameData::ConnectAck& answer) override;

    int GetFirstActivePrmotionIDN() const;  // 0 without one
    // None for a chain that isn't loaded. Loading a chain again replaces the object.
    std::shared_ptr<LinkedPromotion> GetLinkedPromotion(int key) const { return ActiveLinkedPromotions.Get(key); }
    bool IsActive() const;  // the first chain runs and has rewards left

    // Loads every active chain; false before the login. Throws when a request fails.
    Routine<bool> RequestAllLinkedPromotionData();
    // Loads a chain again. onSuccess isn't called for a chain that isn't loaded, nor when the request fails.
    void RequestLinkedPromotionData(int key, Callback<> onSuccess);

    std::optional<std::vector<int>> m_Linkedpromotion_active_list;  // none before the login
    OrderedMap<int, std::shared_ptr<LinkedPromotion>> ActiveLinkedPromotions;

private:
    Routine<> Reload(int key, Callback<> onSuccess);
    void Store(int key, const std::vector<int32_t>& taken);
};
