#pragma once
// Celebrates the first arrival in the world league in a season. A fanfare replaces the music while it shows.
#include "Script/UI/Ranked/VexorLeague_EventOpen.h"

class WorldClass_LeagueOpen : public VexorLeague_EventOpen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Pvp/WorldClass_LeagueOpen_EFFECT",
                                            .UIType = eUIType::Modeless};
    FIELDS_AFTER(VexorLeague_EventOpen)

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
};
