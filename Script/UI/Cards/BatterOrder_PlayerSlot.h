#pragma once
// One place of the batting order: the batter's card with his contact, power and run speed.
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Records/Enums.h"
#include "engine/ui/Screen.h"

class Control_PlayerCard;
namespace engine {
class Label;
}

class BatterOrder_PlayerSlot : public ScreenPart {
public:
    using Stats = std::array<float, 3>;  // contact, power, run speed

    Ref<SceneObject> tf_PlayerCardPos;
    std::vector<Ref<Label>> labels_Stat;
    FIELDS_AFTER(ScreenPart, tf_PlayerCardPos, labels_Stat)

    // Answers the stats that it shows.
    Stats Set(PacketData::eLineupType lineUp, const ClientGameData::PlayersBaseInfo::Card& player);
    void Set_SelectOrNot(bool selected);
    void ReturnPool();

private:
    Ref<Control_PlayerCard> mControl_PlayerCard;
};
