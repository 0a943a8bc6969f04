#pragma once
// Announces that play has opened in a league that the club has entered.
#include "Script/UI/ClubLeague/ClubLeagueAnnouncement.h"

class ClubLeagueGameStart : public ClubLeagueAnnouncement {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/ClubLeague/ClubLeague_GameStart",
                                            .UIType = eUIType::Modeless};
    FIELDS_AFTER(ClubLeagueAnnouncement)

    void Focus(bool isNew) override;

protected:
    std::string SeasonText() const override;
};
