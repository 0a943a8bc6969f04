#pragma once
// The running re-sales of earlier player promotions.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Network/Messages/Login.h"

namespace ClientGameData {

class ResalePromotionBanner : public BaseData {
public:
    const Records<PacketData::pd_ResalePromotion>& List() const { return Login().resale_promotion; }
};

}  // namespace ClientGameData
