#pragma once
// The account's line-ups as the server keeps them, one for each line-up type. Screens edit the records in place.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Records/Cards.h"

namespace ClientGameData {

class LineUpInfo : public BaseData {
public:
    void SetData(ConnectAck& answer) override;  // repairs line-ups that could not take the field

    Records<PacketData::pd_Lineup>& List() const;
    // With autoCreate, a missing line-up is made as a copy of the first one and sent to the server.
    std::shared_ptr<PacketData::pd_Lineup> GetLineup(PacketData::eLineupType idn, bool autoCreate = false);
    PacketData::eLineupType SelectedLineup() const;

    bool IsContainLineupBySeq(PacketData::eLineupType type, int64_t playerSeq) const;
    bool IsContainLineupByIdn(PacketData::eLineupType type, int cardID) const;
};

}  // namespace ClientGameData
