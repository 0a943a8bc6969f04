#pragma once
// The player cards whose release has been announced.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Network/Messages/Login.h"

namespace ClientGameData {

class NewPlayerCardSchedule : public BaseData {
public:
    const Records<PacketData::pd_NewPlayerCard>& List() const { return Login().new_player_card_schedule; }
};

}  // namespace ClientGameData
