#include "Script/Match/Presentation/KXCameraManagerKXT.h"

#include "Script/Framework/Single.h"

using enum eCameraStep;

KXCameraManagerKXT* Single::Camera() { return KXCameraManagerKXT::Instance(); }

void KXCameraManagerKXT::Initialize() {
    m_eOldCameraStep = m_eCurrentCameraStep = m_eChangeWaitStep = None;
    m_pTarget = nullptr;
    m_fZoomTime = 0;
    m_CatchDefender = eDefensePosition::NONE;
    PassCameraChange = false;
}
void KXCameraManagerKXT::SetCamera(eCameraStep eStep, SceneObject* pTarget, float, Vec3) {
    if (PassCameraChange) return;
    m_eChangeWaitStep = None;
    m_pTarget = pTarget;
    if (eStep == m_eCurrentCameraStep) return;
    m_eOldCameraStep = std::exchange(m_eCurrentCameraStep, eStep);
    ++m_iShot;
}

bool KXCameraManagerKXT::IsInplayReadyForHitter() const {
    return IsOneOf({InPlayReady_First_Hitter_Down, InPlayReady_First_Hitter_Up, InPlayReady_Hitter_Down, InPlayReady_Hitter_Up,
                    InPlayReady_Pitcher_FromHitter, Cam03_1_InPlayReady_Hitter_Down_LeftHitter,
                    Cam03_1_InPlayReady_Hitter_Down_RightHitter, Cam03_2_InPlayReady_Hitter_Down_Left_Hitter,
                    Cam03_2_InPlayReady_Hitter_Down_RightHitter});
}
bool KXCameraManagerKXT::IsHitterView() const {
    return IsInplayReadyForHitter() || IsOneOf({EnterHitter_LeftHander, EnterHitter_RightHander, Pitcher_FromHitter});
}
bool KXCameraManagerKXT::IsInplayReadyForPitcher() const {
    return IsOneOf({InPlayReady_Pitcher_LeftHander, InPlayReady_Pitcher_RightHander, Cam01_1_RightHandler, Cam01_2_RightHandler,
                    Cam02_1_LeftHandler, Cam02_2_LeftHandler});
}
bool KXCameraManagerKXT::IsPitcherView() const {
    return IsInplayReadyForPitcher() ||
           IsOneOf({EnterPitcher_LeftHander, EnterPitcher_RightHander, Pitcher_LeftHander, Pitcher_RightHander});
}
