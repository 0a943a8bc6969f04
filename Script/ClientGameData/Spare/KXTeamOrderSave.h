#pragma once
// Five line-ups that are kept on this device, each in a file of its own.
#include "Script/Records/Cards.h"

struct KXTeamOrderSave {
    enum class eSlot { Slot1 = 1, Slot2, Slot3, Slot4, Slot5 };

    struct SavedLineup : Record {
        std::string Name;
        std::shared_ptr<PacketData::pd_Lineup> Lineup;
        int32_t Power{};
        FIELDS(Name, Lineup, Power)
    };

    static bool Save(eSlot slot, const SavedLineup& lineup);
    static std::optional<SavedLineup> Load(eSlot slot);  // none for an empty slot or a damaged file
    static bool Exists(eSlot slot);
    static bool Delete(eSlot slot);
};
