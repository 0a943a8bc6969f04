#include "Script/Match/Engine/Stadium/KXStadiumController.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Stadium/KXStadiumObject.h"

using PacketData::eStadiumTimeZone;

void KXStadiumController::SetStadium(eStadium eStadiumID) {
    if (eStadiumID == eStadium::None) {
        KXUtil::LogError("큰일입니다!! 구장ID가 None입니다.!!");
        return;
    }
    std::string strName = NameOf(eStadiumID);
    m_pStadium = Find(strName);
    if (!m_pStadium) {
        KXUtil::LogError("큰일입니다!! 구장 오브젝트를 찾지 못했습니다!!(구장ID:{0}, 오브젝트이름:{1})", strName,
                         strName);
        return;
    }
    KXStadiumObject* pObjects = m_pStadium->Get<KXStadiumObject>();
    if (!pObjects) {
        KXUtil::LogError("큰일입니다!! KXStadiumObject 컴포넌트를 찾지 못했습니다!!(구장ID:{0}, 오브젝트이름:{1})",
                         strName, strName);
        return;
    }
    m_pObjects = pObjects;
    m_eStadiumID = eStadiumID;
    m_pSpectatorController = pObjects->m_pSpectatorCtrl;
    if (m_pSpectatorController)
        m_pSpectatorController->Object().SetActive(Single::GameInfo()->m_eGameMode !=
                                                   PacketData::eGameMode::ExerciseMode);
    for (eBASE eBase : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3, eBASE::BASE_HOME})
        m_dicBasePos[static_cast<size_t>(eBase)] = pObjects->GetBasePos(eBase);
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
void KXStadiumController::SetStadiumTimeZone(eStadiumTimeZone eTimeZone) {
    EncryptedPlayerPrefs::SetString("eStadiumTimeZone", NameOf(eTimeZone));
    if (m_pStadium && !GetStrToTimeZoneID(eTimeZone).empty()) m_eTimeZone = eTimeZone;
}
std::string_view KXStadiumController::GetStrToTimeZoneID(eStadiumTimeZone eTimeZone) {
    switch (eTimeZone) {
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
void KXStadiumController::SetActiveToShadow(bool bIsActive) {
    if (m_pObjects) m_pObjects->SetActiveToShadow(bIsActive);
}
void KXStadiumController::SetStadiumAnimSpeed(float fSpeed) {
    if (m_pObjects) m_pObjects->SetAnimSpeed(fSpeed);
}
