#pragma once
// Binds the stadium's scene object to the match: base positions, crowd, shadows, time of day.
#include "Script/Game.h"
#include "Script/Records/Enums.h"

class KXSpectatorController;
class KXStadiumObject;

class KXStadiumController {
public:
    void SetStadium(eStadium stadiumID);
    Vec3 GetPosToBase(eBASE baseID) const { return m_dicBasePos[static_cast<size_t>(baseID)]; }
    eDirection GetHomeDougOut() const;

    void NextTimeZone();
    void SetStadiumTimeZone(PacketData::eStadiumTimeZone timeZone);
    static std::string_view GetStrToTimeZoneID(PacketData::eStadiumTimeZone timeZone);

    void StartSpectatorAnimation();
    void StopSpectatorAnimation();
    void SetActiveToShadow(bool isActive);
    void SetStadiumAnimSpeed(float speed);

    eStadium m_eStadiumID = eStadium::None;
    Ref<SceneObject> m_pStadium;
    std::array<Vec3, 6> m_dicBasePos{};  // by eBASE; the zero vector until a stadium is bound
    Ref<KXSpectatorController> m_pSpectatorController;
    Ref<KXStadiumObject> m_pObjects;
    PacketData::eStadiumTimeZone m_eTimeZone = PacketData::eStadiumTimeZone::DayTime;
};
