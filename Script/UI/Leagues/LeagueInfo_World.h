#pragma once
// The entry of the world league. Before the ranking's first season it counts down to the season's end.
#include "Script/UI/Leagues/LeagueInfo_Base.h"

class TimerUI;

class LeagueInfo_World : public LeagueInfo_Base {
public:
    void Set(const StaticData::sd_LeagueInfo& info, const Cards& cards, Actions actions) override;
    Vec3 ScrollPos() const override;  // its right edge, where the ranking begins

    Ref<TimerUI> Go_UnlockTimer;
    FIELDS_AFTER(LeagueInfo_Base, Go_UnlockTimer)
    METHODS(OnInfoClick)
};
