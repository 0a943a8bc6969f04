#pragma once
// Binds the stadium's scene object to the match: base positions, crowd, shadows, time of day.
#include "Script/Game.h"
#include "Script/Records/Enums.h"

class KXSpectatorController;
class KXStadiumObject;

class KXStadiumController {
public:
    void SetStadium(eStadium eStadiumID);
    Vec3 GetPosToBase(eBASE eBaseID) const { return m_dicBasePos[static_cast<size_t>(eBaseID)]; }
    eDirection GetHomeDougOut() const;

    void NextTimeZone();
    void SetStadiumTimeZone(PacketData::eStadiumTimeZone eTimeZone);
    static std::string_view GetStrToTimeZoneID(PacketData::eStadiumTimeZone eTimeZone);

    void StartSpectatorAnimation();
    void StopSpectatorAnimation();
    void SetActiveToShadow(bool bIsActive);
    void SetStadiumAnimSpeed(float fSpeed);

    eStadium m_eStadiumID = eStadium::None;
    Ref<SceneObject> m_pStadium;
    std::array<Vec3, 6> m_dicBasePos{};  // by eBASE; the zero vector until a stadium is bound
    Ref<KXSpectatorController> m_pSpectatorController;
    Ref<KXStadiumObject> m_pObjects;
    PacketData::eStadiumTimeZone m_eTimeZone = PacketData::eStadiumTimeZone::DayTime;
};
