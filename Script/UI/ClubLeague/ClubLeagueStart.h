#pragma once
// Announces that a new league takes entries.
#include "Script/UI/ClubLeague/ClubLeagueAnnouncement.h"

class ClubLeagueStart : public ClubLeagueAnnouncement {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/ClubLeague/ClubLeague_Start",
                                            .UIType = eUIType::Modeless};
    FIELDS_AFTER(ClubLeagueAnnouncement)

    void Focus(bool isNew) override;
};
