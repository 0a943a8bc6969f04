#include "Script/Match/Engine/Stadium/KXStadiumController.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Stadium/KXStadiumObject.h"

using PacketData::eStadiumTimeZone;

void KXStadiumController::SetStadium(eStadium stadiumID) {
    if (stadiumID == eStadium::None) {
        KXUtil::LogError("큰일입니다!! 구장ID가 None입니다.!!");
        return;
    }
    std::string name = NameOf(stadiumID);
    m_pStadium = Find(name);
    if (!m_pStadium) {
        KXUtil::LogError("큰일입니다!! 구장 오브젝트를 찾지 못했습니다!!(구장ID:{0}, 오브젝트이름:{1})", name, name);
        return;
    }
    KXStadiumObject* objects = m_pStadium->Get<KXStadiumObject>();
    if (!objects) {
        KXUtil::LogError("큰일입니다!! KXStadiumObject 컴포넌트를 찾지 못했습니다!!(구장ID:{0}, 오브젝트이름:{1})",
                         name, name);
        return;
    }
    m_pObjects = objects;
    m_eStadiumID = stadiumID;
    m_pSpectatorController = objects->m_pSpectatorCtrl;
    if (m_pSpectatorController)
        m_pSpectatorController->Object().SetActive(Single::GameInfo()->m_eGameMode !=
                                                   PacketData::eGameMode::ExerciseMode);
    for (eBASE base : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3, eBASE::BASE_HOME})
        m_dicBasePos[static_cast<size_t>(base)] = objects->GetBasePos(base);
}
eDirection KXStadiumController::GetHomeDougOut() const {
    return m_eStadiumID == eStadium::None ? eDirection::None : KXHardKXT::GetDirectionToHomeDougOut(m_eStadiumID);
}

// ---- the time of day: whoever draws the stadium reads it

void KXStadiumController::NextTimeZone() {
    switch (m_eTimeZone) {
    case eStadiumTimeZone::DayTime: return SetStadiumTimeZone(eStadiumTimeZone::Evening);
    case eStadiumTimeZone::Evening: return SetStadiumTimeZone(eStadiumTimeZone::Night);
    case eStadiumTimeZone::Night: return SetStadiumTimeZone(eStadiumTimeZone::DayTime);
    }
    SetStadiumTimeZone(m_eTimeZone);
}
void KXStadiumController::SetStadiumTimeZone(eStadiumTimeZone timeZone) {
    EncryptedPlayerPrefs::SetString("eStadiumTimeZone", NameOf(timeZone));
    if (m_pStadium && !GetStrToTimeZoneID(timeZone).empty()) m_eTimeZone = timeZone;
}
std::string_view KXStadiumController::GetStrToTimeZoneID(eStadiumTimeZone timeZone) {
    switch (timeZone) {
    case eStadiumTimeZone::DayTime: return "Day";
    case eStadiumTimeZone::Evening: return "Sunset";
    case eStadiumTimeZone::Night: return "Night";
    }
    return {};
}

// ---- dressing

void KXStadiumController::StartSpectatorAnimation() {
    if (m_pSpectatorController) m_pSpectatorController->StartAnimation();
}
void KXStadiumController::StopSpectatorAnimation() {
    if (m_pSpectatorController) m_pSpectatorController->StopAnimation();
}
void KXStadiumController::SetActiveToShadow(bool isActive) {
    if (m_pObjects) m_pObjects->SetActiveToShadow(isActive);
}
void KXStadiumController::SetStadiumAnimSpeed(float speed) {
    if (m_pObjects) m_pObjects->SetAnimSpeed(speed);
}
