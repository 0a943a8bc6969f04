#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eBASE;

namespace {
struct CheckFrames {
    int iCommit = INT32_MAX, iThrow = INT32_MAX;  // he can't hold back any more; the ball leaves the hand
};
CheckFrames FramesOf(eBASE eBase, bool bLeft) {  // one turns to the base in front of him, the other has to turn round
    if (eBase == BASE_2) return {15, 20};
    if (eBase != BASE_1 && eBase != BASE_3) return {};
    return (eBase == BASE_1) == bLeft ? CheckFrames{24, 29} : CheckFrames{10, 14};
}
}  // namespace

void KXActionPitcher::InitCheckBase() {
    m_iCheckCount = 0;
    m_iPitchingPower = Power::Kept;
    m_bCheckBase = false;
    m_eCheckBase = BASE_NONE;
    m_pActionCallToCheckBase = m_pSkillActiveCallBack = {};
    m_bPowerBall = eBallPower::None;
    if (Model()) Model()->OpenEye();
}
bool KXActionPitcher::RegeditToCheckBase(eBASE eBase) {
    if (eBase <= BASE_HOME || !Single::Coach()->CheckToCheckBaseOfRunner(eBase)) return false;
    m_eCheckBase = eBase;
    return true;
}
void KXActionPitcher::SetAnimToCheckBase(Callback<> pActionCallBack) {
    if (IsStateToCheckBase()) return;
    if (!IsCheckBase()) return KXUtil::LogError("견제명령이 왔는데 견제베이스가 등록되지 않았다!!!");
    m_bCheckBase = true;
    ++m_iCheckCount;
    m_pActionCallToCheckBase = std::move(pActionCallBack);
}
bool KXActionPitcher::CheckToChangeStateOfCheckBase() {
    const KXActionDefender* pCover = IsStateToCheckBase() ? nullptr : GetDefenderToCheckBase(m_eCheckBase);
    if (!pCover) return false;
    if (!IsHaveBall()) return true;  // the other client has reported the fielder's catch before the throw began here
    if (pCover->GetInBase() != BASE_NONE) return true;
    if (!pCover->IsStateToRun()) return false;
    const int iInHand = KXTimerKXT::GetRevisionAbility(20);  // ticks by which the fielder must be there before the ball
    const int iBall = Single::Timer()->GetFixedTicToAnimFrame(FramesOf(m_eCheckBase, IsLeftHand()).iThrow) +
                      GetTicToMove(GetPosToBase(m_eCheckBase), Single::HardValue()->f_PC_PowerOfCheckBase);
    return pCover->GetTicToMove() + iInHand < iBall;
}
void KXActionPitcher::SetAnimToCheckBase(eBASE eBase) {
    if (IsStateToCheckBase()) return;
    switch (eBase) {
    case BASE_1: ChangeToState(eStateToPitcher::Holdrun1B, 0.2f); break;
    case BASE_2: ChangeToState(eStateToPitcher::Holdrun2B, 0.2f); break;
    case BASE_3: ChangeToState(eStateToPitcher::Holdrun3B, 0.2f); break;
    default: KXUtil::LogError("견제명령이 왔는데 견제 가능한 베이스가 아니다.!!!"); break;
    }
}
void KXActionPitcher::OnFrameUpdateToCheckBall(int, int iFrame) {
    if (m_eCheckBase == BASE_NONE) return;
    m_iCheckBallFrame = iFrame;
    const CheckFrames frames = FramesOf(m_eCheckBase, IsLeftHand());
    if (iFrame == frames.iCommit) std::exchange(m_pActionCallToCheckBase, {})();
    if (iFrame == frames.iThrow && IsHaveBall()) SetCheckBall(std::exchange(m_eCheckBase, BASE_NONE));
}
void KXActionPitcher::OnEndAnimToCheckBall(int iStateID, int) {
    for (int iFrame = m_iCheckBallFrame + 1; iFrame <= GetMaxFrame(); ++iFrame)
        OnFrameUpdateToCheckBall(iStateID, iFrame);  // skipped ones
    m_eCheckBase = BASE_NONE;                        // also when he had no ball to throw
    m_bCheckBase = false;
    SetAnimIdle(eDefenderAimToWait::None);
}
KXActionDefender* KXActionPitcher::GetDefenderToCheckBase(eBASE eBase) const {
    KXGameEngineKXT* pEngine = Single::Engine();
    if (eBase == BASE_1) return pEngine->GetActionToDefender(eDefensePosition::BASE1);
    if (eBase == BASE_3) return pEngine->GetActionToDefender(eDefensePosition::BASE3);
    if (eBase != BASE_2) return nullptr;
    for (eDefensePosition ePosition : {eDefensePosition::BASE2, eDefensePosition::SHORTSTOP}) {
        KXActionDefender* pCover = pEngine->GetActionToDefender(ePosition);
        if (pCover && pCover->IsStateToRun() && pCover->m_pRunInfo.IsAimRun(eDefenderAimToRun::CoverToBase))
            return pCover;
    }
    return KXHardKXT::GetNearDefenderToBase(eBase);
}
void KXActionPitcher::SetCheckBall(eBASE eBase) {
    KXActionDefender* pCover = GetDefenderToCheckBase(eBase);
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!pCover || !pBall) return KXUtil::Log("견제할 타이밍인데 베이스 커버 수비수가 없답니다!!");
    const eDefensePosition eCover = pCover->GetDefensePos();
    Vec3 vCatch = ReadyToThrowCatcher(GetPosToBase(eBase), eCover);
    vCatch.y = KXHardKXT::GetHalfHeightToActor();
    KXUtil::ForEachToDefender([&](KXActionDefender* pDefender) {
        pDefender->m_pThrowInfo.m_vThrowCatchPos = vCatch;
        pDefender->m_pThrowInfo.m_eThrowCatchDefPos = eCover;
    });
    const float fSpeed = Single::HardValue()->f_PC_PowerOfCheckBase;
    BaseFlyInfo order;
    order.SetInfo(fSpeed, {}, HandBone ? HandBone->Position() : Actor->GetPosition(), vCatch);
    pBall->SetThrow(order, ThrowChoice(*this).GetThrowHighToThrowDist2(vCatch), eBase, eCover, m_pThrowInfo.m_SyncTic);
    pBall->SetActive(true);
    pBall->SetToggleRender(true);
    m_pThrowInfo.Initialize();
    DecreaseStamina(0);
}
