#include "Script/Data/Rules/HardValueTable.h"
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
    int commit = INT32_MAX, release = INT32_MAX;  // he can't hold back any more; the ball leaves the hand
};
// One turns to the base in front of him, the other has to turn round.
CheckFrames FramesOf(eBASE base, bool isLeftHanded) {
    if (base == BASE_2) return {15, 20};
    if (base != BASE_1 && base != BASE_3) return {};
    return (base == BASE_1) == isLeftHanded ? CheckFrames{24, 29} : CheckFrames{10, 14};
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
bool KXActionPitcher::RegeditToCheckBase(eBASE base) {
    if (base <= BASE_HOME || !Single::Coach()->CheckToCheckBaseOfRunner(base)) return false;
    m_eCheckBase = base;
    return true;
}
void KXActionPitcher::SetAnimToCheckBase(Callback<> callback) {
    if (IsStateToCheckBase()) return;
    if (!IsCheckBase()) return KXUtil::LogError("견제명령이 왔는데 견제베이스가 등록되지 않았다!!!");
    m_bCheckBase = true;
    ++m_iCheckCount;
    m_pActionCallToCheckBase = std::move(callback);
}
bool KXActionPitcher::CheckToChangeStateOfCheckBase() {
    const KXActionDefender* cover = IsStateToCheckBase() ? nullptr : GetDefenderToCheckBase(m_eCheckBase);
    if (!cover) return false;
    if (!IsHaveBall()) return true;  // the other client has reported the fielder's catch before the throw began here
    if (cover->GetInBase() != BASE_NONE) return true;
    if (!cover->IsStateToRun()) return false;
    // Ticks by which the fielder must be there before the ball.
    const int spareTics = KXTimerKXT::GetRevisionAbility(20);
    const int ballTics = Single::Timer()->GetFixedTicToAnimFrame(FramesOf(m_eCheckBase, IsLeftHand()).release) +
                         GetTicToMove(GetPosToBase(m_eCheckBase), Single::HardValue()->f_PC_PowerOfCheckBase);
    return cover->GetTicToMove() + spareTics < ballTics;
}
void KXActionPitcher::SetAnimToCheckBase(eBASE base) {
    if (IsStateToCheckBase()) return;
    switch (base) {
    case BASE_1: ChangeToState(eStateToPitcher::Holdrun1B, 0.2f); break;
    case BASE_2: ChangeToState(eStateToPitcher::Holdrun2B, 0.2f); break;
    case BASE_3: ChangeToState(eStateToPitcher::Holdrun3B, 0.2f); break;
    default: KXUtil::LogError("견제명령이 왔는데 견제 가능한 베이스가 아니다.!!!"); break;
    }
}
void KXActionPitcher::OnFrameUpdateToCheckBall(int, int frame) {
    if (m_eCheckBase == BASE_NONE) return;
    m_iCheckBallFrame = frame;
    const CheckFrames frames = FramesOf(m_eCheckBase, IsLeftHand());
    if (frame == frames.commit) std::exchange(m_pActionCallToCheckBase, {})();
    if (frame == frames.release && IsHaveBall()) SetCheckBall(std::exchange(m_eCheckBase, BASE_NONE));
}
void KXActionPitcher::OnEndAnimToCheckBall(int stateID, int) {
    for (int frame = m_iCheckBallFrame + 1; frame <= GetMaxFrame(); ++frame)
        OnFrameUpdateToCheckBall(stateID, frame);  // skipped ones
    m_eCheckBase = BASE_NONE;                      // also when he had no ball to throw
    m_bCheckBase = false;
    SetAnimIdle(eDefenderAimToWait::None);
}
KXActionDefender* KXActionPitcher::GetDefenderToCheckBase(eBASE base) const {
    KXGameEngineKXT* engine = Single::Engine();
    if (base == BASE_1) return engine->GetActionToDefender(eDefensePosition::BASE1);
    if (base == BASE_3) return engine->GetActionToDefender(eDefensePosition::BASE3);
    if (base != BASE_2) return nullptr;
    for (eDefensePosition position : {eDefensePosition::BASE2, eDefensePosition::SHORTSTOP}) {
        KXActionDefender* cover = engine->GetActionToDefender(position);
        if (cover && cover->IsStateToRun() && cover->m_pRunInfo.IsAimRun(eDefenderAimToRun::CoverToBase)) return cover;
    }
    return KXHardKXT::GetNearDefenderToBase(base);
}
void KXActionPitcher::SetCheckBall(eBASE base) {
    KXActionDefender* cover = GetDefenderToCheckBase(base);
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!cover || !ball) return KXUtil::Log("견제할 타이밍인데 베이스 커버 수비수가 없답니다!!");
    const eDefensePosition coverPosition = cover->GetDefensePos();
    Vec3 catchPos = ReadyToThrowCatcher(GetPosToBase(base), coverPosition);
    catchPos.y = KXHardKXT::GetHalfHeightToActor();
    KXUtil::ForEachToDefender([&](KXActionDefender* defender) {
        defender->m_pThrowInfo.m_vThrowCatchPos = catchPos;
        defender->m_pThrowInfo.m_eThrowCatchDefPos = coverPosition;
    });
    const float speed = Single::HardValue()->f_PC_PowerOfCheckBase;
    BaseFlyInfo order;
    order.SetInfo(speed, {}, HandBone ? HandBone->Position() : Actor->GetPosition(), catchPos);
    ball->SetThrow(order, ThrowChoice(*this).GetThrowHighToThrowDist2(catchPos), base, coverPosition,
                   m_pThrowInfo.m_SyncTic);
    ball->SetActive(true);
    ball->SetToggleRender(true);
    m_pThrowInfo.Initialize();
    DecreaseStamina(0);
}
