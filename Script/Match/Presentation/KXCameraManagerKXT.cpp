#include "Script/Match/Presentation/KXCameraManagerKXT.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Platform/Ads/AD.h"

using enum eCameraStep;

KXCameraManagerKXT* Single::Camera() { return KXCameraManagerKXT::Instance(); }

void KXCameraManagerKXT::OnInitialize() { m_pShots = CameraShots::Get(); }
void KXCameraManagerKXT::Initialize() {
    PassCameraChange = false;
    m_CatchDefender = eDefensePosition::NONE;
    m_bResetCamera = true;
    m_cShake = {};
    CameraEventShake.Clear();
    CameraEventShake.Add(Call<&KXCameraManagerKXT::ShakeCurrentCamera>(this));
}

void KXCameraManagerKXT::SetCamera(eCameraStep eStep, SceneObject* pTarget, float, Vec3 vPos) {
    if (PassCameraChange || eStep <= None || eStep >= Max || (eStep == m_eCurrentCameraStep && !m_bResetCamera)) return;
    if (std::exchange(m_bResetCamera, false)) m_eFilmedStep = None;
    m_eOldCameraStep = std::exchange(m_eCurrentCameraStep, eStep);
    m_eChangeWaitStep = None;
    m_pTarget = pTarget;
    m_vPos = vPos;
    Platform::AD::SetGameAD(eStep);
}

// ---- filming

// A match that nobody plays is filmed from centre field. Off the bat the ball is soon out of that camera's sight.
eCameraStep KXCameraManagerKXT::GetStepToFilm() const {
    constexpr int ContactStays = 7;  // ticks of the pitch's shot after the ball is hit
    eCameraStep eStep = m_eCurrentCameraStep == None ? StartGame_LeftTeam : m_eCurrentCameraStep;
    eMatchShot eShot = m_pShots->Of(eStep).eShot;
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::HitSimul_AI &&
        (eShot == eMatchShot::Batting || eShot == eMatchShot::LookUp)) {
        eStep = Cam01_2_RightHandler;
        eShot = eMatchShot::Pitching;
    }
    const bool bPitchIsOn = Shot() == eMatchShot::Pitching || Shot() == eMatchShot::Batting;
    if (m_iHitTics > 0 && m_iHitTics < ContactStays && bPitchIsOn && eShot != eMatchShot::LookUp) return m_eFilmedStep;
    return eShot == eMatchShot::Pitching && m_iHitTics >= ContactStays ? HitsPlay : eStep;
}

void KXCameraManagerKXT::OnTick() {
    m_cBefore = m_cCameraController.Pose();
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->IsSafeEngine() || !Single::GameState()) return;
    const KXBall* pBall = pEngine->GetCurrentBall();
    m_iHitTics = pBall && pBall->IsState(eBallState::HitToFly) ? m_iHitTics + 1 : 0;
    const KXActionHitter* pHitter = pEngine->GetActionToNowHitter(false);
    const bool bLeft = pHitter ? pHitter->IsLeftHand() : m_cCameraController.IsLeftHanded();

    const eCameraStep eStep = GetStepToFilm();
    const CameraShot& shot = m_pShots->Of(eStep);
    const bool bOtherSide = shot.bMirrors && shot.fMetres == 0 && bLeft != m_cCameraController.IsLeftHanded();
    const bool bSameShot =
        m_eFilmedStep != None && shot.iRow == m_pShots->Of(m_eFilmedStep).iRow && !bOtherSide && m_vPos == Vec3{};
    m_eFilmedStep = eStep;
    if (bSameShot) {
        m_cCameraController.FrameMove();
        return;
    }
    const bool bGoesOn = shot.eShot == eMatchShot::LookUp && Shot() == eMatchShot::Batting;
    m_cCameraController.StartDirection(shot, bLeft, m_pTarget.Get());
    if (!(m_vPos == Vec3{})) m_cCameraController.SetPosition(std::exchange(m_vPos, {}));
    if (bGoesOn) return;
    m_cBefore = m_cCameraController.Pose();
    ++m_iCut;
}

KXCameraInfo KXCameraManagerKXT::GetPose(float fTickPart) const {
    const KXCameraInfo& cNow = m_cCameraController.Pose();
    return {Mix(m_cBefore.pos, cNow.pos, fTickPart) + m_cShake.vOffset, Slerp(m_cBefore.rotate, cNow.rotate, fTickPart),
            Mix(m_cBefore.FOV, cNow.FOV, fTickPart)};
}

void KXCameraManagerKXT::ShakeCurrentCamera(Tracked*, const KXEventArgs* pArgs) {
    m_cShake.shake = KXEventKXT::GetArgs<float>(pArgs);
}
void CameraShake::Update(float fSeconds) {
    vOffset = {};
    if (shake <= 0) return;
    ShowDice scope;
    do {
        vOffset = {Dice().Between(-1.0f, 1.0f), Dice().Between(-1.0f, 1.0f), Dice().Between(-1.0f, 1.0f)};
    } while (vOffset.LengthSquared() > 1);
    vOffset *= shakeAmount;
    shake -= fSeconds * decreaseFactor;
}

// ---- views

bool KXCameraManagerKXT::IsInplayReadyForHitter() const {
    switch (View()) {
    case InPlayReady_First_Hitter_Down:
    case InPlayReady_First_Hitter_Up:
    case InPlayReady_Hitter_Down:
    case InPlayReady_Hitter_Up:
    case InPlayReady_Pitcher_FromHitter:
    case Cam03_1_InPlayReady_Hitter_Down_LeftHitter:
    case Cam03_1_InPlayReady_Hitter_Down_RightHitter:
    case Cam03_2_InPlayReady_Hitter_Down_Left_Hitter:
    case Cam03_2_InPlayReady_Hitter_Down_RightHitter: return true;
    default: return false;
    }
}
bool KXCameraManagerKXT::IsHitterView() const {
    return IsInplayReadyForHitter() || IsStep(EnterHitter_LeftHander) || IsStep(EnterHitter_RightHander) ||
           IsStep(Pitcher_FromHitter);
}
bool KXCameraManagerKXT::IsInplayReadyForPitcher() const {
    switch (View()) {
    case InPlayReady_Pitcher_LeftHander:
    case InPlayReady_Pitcher_RightHander:
    case Cam01_1_RightHandler:
    case Cam01_2_RightHandler:
    case Cam02_1_LeftHandler:
    case Cam02_2_LeftHandler: return true;
    default: return false;
    }
}
bool KXCameraManagerKXT::IsPitcherView() const {
    return IsInplayReadyForPitcher() || IsStep(EnterPitcher_LeftHander) || IsStep(EnterPitcher_RightHander) ||
           IsStep(Pitcher_LeftHander) || IsStep(Pitcher_RightHander);
}
