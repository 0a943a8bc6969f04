#pragma once
// The grounds of a club league: the place for its stadium model, the ring road, and the buses of the club's group.
#include "Script/UI/ClubLeague/ClubLeagueRules.h"
#include "engine/ui/Screen.h"

class ClubLeagueBus;
namespace engine {
class Tween;
}

class ClubLeagueStadium : public ScreenPart {
public:
    Ref<SceneObject> m_ParentStadium;
    Ref<Tween> m_GoStadiumOut;  // the ring road's fade-in
    Ref<ClubLeagueBus> m_MyBus;
    std::vector<Ref<ClubLeagueBus>> m_ListOtherBus;
    float DelayTweenAlph = 0;  // seconds
    FIELDS_AFTER(ScreenPart, m_ParentStadium, m_GoStadiumOut, m_MyBus, m_ListOtherBus, DelayTweenAlph)

    void Init();                                                     // takes all buses off the road
    Routine<> CoChangeBusState(ClubLeagueRules::eLobbyState state);  // ends when all stand

private:
    std::vector<ClubLeagueRules::Arrival> Create_EnterBuses();  // draws the other clubs' slots and fills their signs

public:
    // Not called by the game itself.
    void PlayTweenAlpah();  // fades the ring road in, for a stadium model that glides to its place
};
