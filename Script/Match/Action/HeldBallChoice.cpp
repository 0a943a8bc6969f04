#include "Script/Match/Action/HeldBallChoice.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/OverRunBases.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkillJustTimingBuff.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

using Decision = HeldBallChoice::Decision;
using Motion = ThrowChoice::Motion;
using enum eBASE;
using namespace FielderHelpers;

namespace {
bool IsCheckPlay() { return Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay); }
int TicsOfRunner(const KXActionHitter* pRunner, eBASE eBase, eEnterOrder eRunner) {
    return pRunner->GetTicToRunner(KXHardKXT::GetPosToBase(eBase), eRunnerTypeToRun::Normal,
                                   eRunnerTypeToStop::SlidingHead) +
           HeldBallChoice::GetTicToRunnerTurn(eBase, eRunner);
}
int AtGameSpeed(int iTics) { return ToInt(Single::Timer()->GetFixedTicToGameSpeed(iTics)); }
int Tuned(int iTics) { return AtGameSpeed(KXTimerKXT::GetRevisionAbility(static_cast<float>(iTics))); }
bool IsThrowSkillReady(KXPlayerInfo* pInfo) {
    auto* pSkill = pInfo->GetSkill<KXSkillJustTimingBuff>();
    return pSkill && pSkill->IsAvailableToActiveThrow(pInfo);
}
}  // namespace

// ---- may he act

bool HeldBallChoice::GetAutoCatchedAction() {
    if (m_bGuides) return true;
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::HitSimul && m_fielder.Info()->IsUser()) return false;
    if (KXHardKXT::IsRealPvPMode()) return false;
    if (KXHardKXT::IsSinglePvPMode() && !Single::GameState()->m_bIsUserAttacker) return false;
    return --m_fielder.m_iThrowDelayTic < 0;
}
bool HeldBallChoice::GetAutoCatchedActionToCheckPlay() {
    return !(Single::GameState()->m_bIsUserAttacker && KXHardKXT::IsPvPMode()) && --m_fielder.m_iThrowDelayTic < 0;
}
bool HeldBallChoice::CheckExceptionToCatchedAction() const {
    return !Single::GameState()->Is3Out() && m_fielder.IsHaveBall();
}
bool HeldBallChoice::CheckExceptionToFoulCatchedAction() { return !Single::Judge()->m_bIsFoul; }

// ---- runners

eEnterOrder HeldBallChoice::GetRunnerToForceOut(eBASE eBase) {
    return Single::Judge()->m_bIsFlyOut ? GetRunnerToForceOutOfFlyOut(eBase) : GetRunnerToForceOutOfNoFly(eBase);
}
eEnterOrder HeldBallChoice::GetRunnerToForceOutOfFlyOut(eBASE eBase) {
    const eEnterOrder eMain = MainSafePlayer(eBase);
    return eMain == SafePlayer(eBase) ? eEnterOrder::NONE : eMain;
}
eEnterOrder HeldBallChoice::GetRunnerToForceOutOfNoFly(eBASE eBase) {
    if (!Single::GameState()->IsForceBase(eBase)) return eEnterOrder::NONE;
    const eBASE ePrevious = KXHardKXT::GetPreviousBase(eBase);
    return IsLineRunner(ePrevious) ? LinePlayer(ePrevious) : SafePlayer(ePrevious);
}
KXActionHitter* HeldBallChoice::RunnerToForce(eBASE eBase, eEnterOrder& eRunner) {
    eRunner = GetRunnerToForceOut(eBase);
    KXActionHitter* pRunner = GetRunnerAction(eRunner);
    return pRunner && !pRunner->IsPossibleTagUp() && !pRunner->IsSafeAdvance() ? pRunner : nullptr;
}
bool HeldBallChoice::IsTagBase(eBASE eBase) {
    return eBase != BASE_NONE && !Single::GameState()->IsFullRunnerToPreviousBase(eBase, BASE_HOME);
}
KXActionHitter* HeldBallChoice::GetRunnerToTagLeft(eBASE eBase) {
    KXActionHitter* pRunner = Single::GameState()->GetActionToLineBase(KXHardKXT::GetPreviousBase(eBase));
    if (!pRunner || !(pRunner->IsFrontRun() || pRunner->IsStopRun()) || pRunner->IsSafeAdvance()) return nullptr;
    return Single::Judge()->m_bIsFlyOut && !pRunner->IsPossibleTagUp() ? nullptr : pRunner;
}
KXActionHitter* HeldBallChoice::GetRunnerToTagRight(eBASE eBase) {
    KXActionHitter* pRunner = Single::GameState()->GetActionToLineBase(eBase);
    if (!pRunner || !(pRunner->IsBackRun() || pRunner->IsStopRun()) || pRunner->IsSafeAdvance()) return nullptr;
    return Single::Judge()->m_bIsFlyOut && !pRunner->IsPossibleTagUp() ? nullptr : pRunner;
}
KXActionHitter* HeldBallChoice::GetRunnerToTag(eBASE eBase, int& iTicRunner, bool bStopCheck) {
    iTicRunner = 0;
    if (!IsTagBase(eBase)) return nullptr;
    auto Tics = [&](const KXActionHitter* pRunner) {
        if (!pRunner || (bStopCheck && pRunner->IsStateToStop())) return INT32_MAX;
        return KXPhysicsKXT::GetTicToMove(pRunner->Actor->GetPosition(), KXHardKXT::GetPosToBase(eBase),
                                          pRunner->m_fSpeed());
    };
    KXActionHitter *pLeft = GetRunnerToTagLeft(eBase), *pRight = GetRunnerToTagRight(eBase);
    const int iLeft = Tics(pLeft), iRight = Tics(pRight);
    if (iLeft == INT32_MAX && iRight == INT32_MAX) return nullptr;
    iTicRunner = std::min(iLeft, iRight);
    return iLeft < iRight ? pLeft : pRight;
}
int HeldBallChoice::GetTicToRunnerTurn(eBASE eBase, eEnterOrder eRunner) {
    const KXActionHitter* pRunner = GetRunnerAction(eRunner);
    if (!pRunner || eBase == BASE_NONE || pRunner->m_eBaseOfNext() == BASE_NONE) return 0;
    if (KXHardKXT::GetFirstBaseToCompare(eBase, pRunner->m_eBaseOfNext()) == eBase) return 0;
    return Single::Timer()->GetFixedTicToAnimFrame(KXActionHitter::GetFrameToUTurn());
}

// ---- fielders

KXActionDefender* HeldBallChoice::GetDefenderToBaseCover(eBASE eBase) {
    for (eDefensePosition ePosition : ValuesOf<eDefensePosition>()) {
        KXActionDefender* pDefender =
            KXHardKXT::IsFielderID(ePosition) ? Single::Engine()->GetActionToDefender(ePosition) : nullptr;
        if (pDefender && !pDefender->IsStateToRun() && pDefender->IsInBase(eBase)) return pDefender;
    }
    return nullptr;
}
KXActionDefender* HeldBallChoice::GetDefenderToCatcherOfTagRunThrow(Vec3 vRunnerPos, Vec3 vRunnerTarget) {
    KXActionDefender* pBest = nullptr;
    float fBest = 0;
    KXUtil::ForEachToDefender([&](KXActionDefender* pDefender) {
        const float fWay = pDefender->GetDistToTarget(vRunnerPos) + pDefender->GetDistToTarget(vRunnerTarget);
        if (pBest && fWay >= fBest) return;
        pBest = pDefender;
        fBest = fWay;
    });
    return pBest;
}
KXActionDefender* HeldBallChoice::GetBroadCaster() {
    const eBASE eBooked = Single::GameState()->m_eBookingThrowBase;
    const bool bBooked = eBooked > BASE_RELAY;
    const Vec3 vBase = bBooked ? KXHardKXT::GetPosToBase(eBooked) : Vec3{}, vMine = m_fielder.Actor->GetPosition(true);
    KXActionDefender* pRelay = nullptr;
    float fBest = 0;
    for (eDefensePosition ePosition : ValuesOf<eDefensePosition>()) {
        if (!KXHardKXT::IsFielderID(ePosition) || ePosition == m_fielder.GetDefensePos()) continue;
        KXActionDefender* pDefender = Single::Engine()->GetActionToDefender(ePosition);
        if (!pDefender) continue;
        if (pDefender->m_pRelayInfo.m_pTarget) {
            pRelay = pDefender;
            break;
        }
        const float fToHim = pDefender->GetDistToTarget(vMine);
        float fWay = fToHim;
        if (bBooked) {
            const float fOnwards = pDefender->GetDistToTarget(vBase);
            if (fToHim > m_fielder.GetDistToTarget(vBase) || fOnwards < 0.5f) continue;
            fWay += fOnwards;
        } else if (KXHardKXT::IsOutFieldDefender(ePosition)) {
            continue;
        }
        if (pRelay && fWay >= fBest) continue;
        pRelay = pDefender;
        fBest = fWay;
    }
    using enum eDefensePosition;
    if (pRelay && pRelay->GetDefensePos() != BASE2 && pRelay->GetDefensePos() != SHORTSTOP) {
        for (eDefensePosition ePosition : {BASE2, SHORTSTOP})
            if (KXActionDefender* pDefender = Single::Engine()->GetActionToDefender(ePosition))
                pDefender->ChangeToState(eStateToDefender::Idle_Stand1, 0.2f);
    }
    return pRelay;
}
bool HeldBallChoice::MustRelay(eBASE eBase) const {
    if (eBase <= BASE_RELAY) return false;
    KXBall* pBall = Ball();
    const bool bDeep = Single::GameState()->GetCatchPosOfFirster().z >= m_fielder.Actor->GetBeforePosition().z &&
                       !(pBall && pBall->HitFlyInfo().IsColliderToFence());
    const auto& rows = Single::HardValue()->l_DEF_ForceRelayRatio;
    const Vec2 vColumn = m_fielder.Info()->Card().RelayRatioType;
    const size_t iRow = bDeep ? 1 : 0,
                 iColumn = static_cast<size_t>(std::max(ToInt(bDeep ? vColumn.y : vColumn.x), 1)) - 1;
    if (iRow >= rows.size() || iColumn >= rows[iRow].size()) return false;
    const float fSpeed = m_fielder.Info()->GetStatToThrowSpeed(1 + m_fielder.Info()->GetStatToAddThrow(false, false) +
                                                               m_fielder.Info()->GetStatToAddThrowBySkill());
    return rows[iRow][iColumn] <= KXMath::Divide(m_fielder.GetDistToTarget(KXHardKXT::GetPosToBase(eBase)), fSpeed) &&
           m_fielder.Info()->GetStatToAddThrow(false, true) == 0;
}
Motion HeldBallChoice::MotionTo(Vec3 vThrowPos) {
    Motion eMotion = ThrowChoice(m_fielder).GetStateToThrow(vThrowPos);
    if (!eMotion) KXUtil::LogError("코드체크필요!! 송구처리하는데 모션이 없어서 송구못한다고한다~!!??");
    return eMotion;
}
bool HeldBallChoice::AimAt(Decision& decision, eBASE eBase, eThrowAim eAim, const KXActionDefender* pReceiver) {
    const Motion eMotion = MotionTo(KXHardKXT::GetPosToBase(eBase));
    if (eMotion) AimAt(decision, eBase, eAim, pReceiver, *eMotion);
    return eMotion.has_value();
}
void HeldBallChoice::AimAt(Decision& decision, eBASE eBase, eThrowAim eAim, const KXActionDefender* pReceiver,
                           eStateToDefender eMotion) {
    decision.eBaseToThrow = eBase;
    decision.eAimToThrow = eAim;
    decision.eCatcherOfThrow = pReceiver->GetDefensePos();
    decision.eThrowMotion = eMotion;
    decision.bCheckOK = true;
}

// ---- the checks

Decision HeldBallChoice::CheckAIToRunningTag() {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction()) return decision;
    for (eEnterOrder eRunner : Single::GameState()->GetRunnerInfo()) {
        const KXActionHitter* pRunner = GetRunnerAction(eRunner);
        if (!pRunner || Single::GameState()->IsSafeRunner(eRunner)) continue;
        if (m_fielder.GetDistToTarget(pRunner->Actor->GetPosition(true)) >= KXHardKXT::GetDistToDefenderInTarget())
            continue;
        decision.eRunnerOfTag = eRunner;
        decision.bCheckOK = true;
        break;
    }
    return decision;
}
Decision HeldBallChoice::CheckAIToBaseTag(eBASE eBase) {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction()) return decision;
    int iTics = 0;
    const KXActionHitter* pRunner = GetRunnerToTag(eBase, iTics, true);
    if (!pRunner || pRunner->IsStateToTurn()) return decision;
    const int iReach = Single::Timer()->GetFixedTicToAnimFrame(GetMaxFrameToTaggin()),
              iLead = Single::Timer()->GetFixedTicToAnimFrame(GetMinFrameToTaggin());
    if (iTics > 2 * iReach) return decision;
    // Started as if the motion played at its own speed, it would be over before the runner is in reach.
    decision.iWaitTagTic = std::max(0, iTics - ToInt(static_cast<float>(iReach) / KXActionDefender::TagSpeed) - iLead);
    decision.eBaseToTag = eBase;
    const bool bLeft =
        KXPhysicsKXT::GetAngleToPosition(m_fielder.Actor->GetDirection(), pRunner->Actor->GetDirection()) > 0;
    decision.eDirectionToBaseTag = bLeft ? eDirection::Left : eDirection::Right;
    decision.eRunnerOfBaseTag = pRunner->Info()->eOrderID;
    decision.bCheckOK = true;
    return decision;
}
Decision HeldBallChoice::CheckAIToBookingThrow(eBASE eBase) {
    Decision decision;
    if (eBase == BASE_NONE || !CheckExceptionToCatchedAction()) return decision;
    const bool bForced = MustRelay(eBase);
    if (eBase == BASE_RELAY || bForced) {
        Decision relay = CheckAIToOverRunOfOutField(bForced);
        if (relay.bCheckOK || eBase == BASE_RELAY) return relay;
    }
    const KXActionDefender* pReceiver = KXHardKXT::GetFastDefenderToBase(eBase);
    if (!pReceiver) return decision;
    if (pReceiver != &m_fielder) {
        decision.bIsBookingThrow = AimAt(decision, eBase, eThrowAim::Control, pReceiver);
    } else if (!m_fielder.IsInBase(eBase)) {
        decision.eBaseToDefense = eBase;
        decision.bCheckOK = true;
    }
    return decision;
}
bool HeldBallChoice::CheckAIToBookingThrow() {
    return CheckAIToBookingThrow(Single::GameState()->m_eBookingThrowBase).eBaseToDefense != BASE_NONE;
}
bool HeldBallChoice::DecideBooking(Decision& decision) {
    decision = CheckAIToBookingThrow(Single::GameState()->m_eBookingThrowBase);
    if (decision.bCheckOK && !decision.bForceRelay) Single::GameState()->m_eBookingThrowBase = BASE_NONE;
    return decision.bCheckOK;
}
bool HeldBallChoice::ForceByHimself(Decision& decision, eBASE eBase, eEnterOrder eRunner) const {
    if (m_fielder.IsInPoint(KXHardKXT::GetPosToBase(eBase))) {
        decision.bIsDirectForceOut = true;
        decision.eForceOutBase = eBase;
        decision.eRunnerOfForceOut = eRunner;
    } else {
        decision.eBaseToDefense = eBase;
        decision.eRunnerOfBaseDefense = eRunner;
    }
    return decision.bCheckOK = true;
}
Decision HeldBallChoice::CheckAIToForceOutOfNear() {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || Single::GameState()->GetRunnerCount() < 2) return decision;
    const float fNear = Single::GameState()->Is2Out() ? 20 : Single::HardValue()->f_DEF_DistToNearForceOut;
    for (eBASE eBase : {BASE_HOME, BASE_1, BASE_2, BASE_3}) {
        if (!m_fielder.IsInPoint(KXHardKXT::GetPosToBase(eBase), fNear)) continue;
        eEnterOrder eRunner;
        const KXActionHitter* pRunner = RunnerToForce(eBase, eRunner);
        KXActionDefender* pFast = KXHardKXT::GetFastDefenderToBase(eBase);
        if (!pRunner || !pFast) break;
        const int iRunner = TicsOfRunner(pRunner, eBase, eRunner);
        if (iRunner < pFast->GetTicToMove(eBase)) break;
        if (pFast == &m_fielder) {
            ForceByHimself(decision, eBase, eRunner);
        } else if (GetAutoCatchedAction()) {
            const Motion eMotion = MotionTo(KXHardKXT::GetPosToBase(eBase));
            if (eMotion && iRunner >= ThrowChoice(m_fielder).GetTicToThrow(eBase, *eMotion)) {
                AimAt(decision, eBase, eThrowAim::Force, pFast, *eMotion);
                decision.iCheckOut = -1;
            }
        }
        break;  // the first base near him decides
    }
    return decision;
}
Decision HeldBallChoice::CheckAIToForceOut(eBASE eBase) {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || MustRelay(eBase)) return decision;
    eEnterOrder eRunner;
    const KXActionHitter* pRunner = RunnerToForce(eBase, eRunner);
    KXActionDefender* pFast = KXHardKXT::GetFastDefenderToBase(eBase);
    if (!pRunner || !pFast) return decision;
    int iRunner = TicsOfRunner(pRunner, eBase, eRunner);
    if (pRunner->IsStateToStop()) {
        iRunner += Tuned(100);
    } else if (pRunner->IsBackRun()) {
        iRunner += AtGameSpeed(pRunner->GetMaxTic(static_cast<int>(eStateToRunner::Run_Uturn))) + Tuned(20);
    }
    if (iRunner < pFast->GetTicToMove(eBase)) return decision;
    if (pFast == &m_fielder) {
        ForceByHimself(decision, eBase, eRunner);
        return decision;
    }
    const Motion eMotion = MotionTo(KXHardKXT::GetPosToBase(eBase));
    if (!eMotion) return decision;
    const int iThrow = ThrowChoice(m_fielder).GetTicToThrow(eBase, *eMotion);
    const int iAllowance =
        Single::GameState()->GetRunnerCount() == 1 ? Tuned(Single::HardValue()->i_DEF_ForceOutRevisionTic) : 0;
    if (iRunner >= iThrow - iAllowance) {
        AimAt(decision, eBase, eThrowAim::Force, pFast, *eMotion);
        decision.iCheckOut = iThrow - iRunner;
    }
    return decision;
}
Decision HeldBallChoice::CheckAIToTagOut(eBASE eBase) {
    constexpr float TooFar = 25, Beside = 15;                     // metres
    const int PlentyOfTime = KXTimerKXT::GetRevisionAbility(31);  // ticks
    Decision decision;
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction()) return decision;
    KXGameState& cState = *Single::GameState();
    int iAtPresentSpeed = 0;
    KXActionHitter* pRunner = GetRunnerToTag(eBase, iAtPresentSpeed, false);
    if (!pRunner) return decision;
    const Vec3 vRunner = pRunner->Actor->GetPosition(true), vBase = KXHardKXT::GetPosToBase(eBase);
    if (!m_fielder.IsInAllBase() && KXHardKXT::IsInFieldDefender(cState.GetCatchBallOfFirster()) &&
        Distance(vRunner, vBase) > TooFar)
        return decision;

    const bool bStands = pRunner->IsStateToStop() || pRunner->IsStateToStopping();
    KXActionDefender* pTagger = &m_fielder;
    if (!m_fielder.IsInBase(pRunner->m_eBaseOfTurn()) && !(bStands && m_fielder.GetDistToTarget(vRunner) <= Beside)) {
        pTagger = GetDefenderToBaseCover(eBase);
        if (!pTagger) pTagger = KXHardKXT::GetNearDefenderToBase(eBase);
        if (!pTagger) return decision;
    }
    const eEnterOrder eRunner = pRunner->Info()->eOrderID, eOnBase = cState.GetPlayerToSafeBase(eBase);
    const bool bOverlap = eOnBase != eEnterOrder::NONE && eOnBase != eRunner &&
                          !GetRunnerAction(GetRunnerToForceOut(KXHardKXT::GetNextBase(eBase)));
    if (bOverlap) KXUtil::LogWarning("겹쳤으니깐 태그아웃 시키자");
    const int iRunner = TicsOfRunner(pRunner, eBase, eRunner);
    if (iRunner < pTagger->GetTicToMove(eBase) && !pRunner->IsStateToStandIdle()) return decision;

    if (pTagger == &m_fielder) {
        if (IsCheckPlay() && !Single::Judge()->m_bIsSteal) return decision;
        const eBASE eSafe = pRunner->m_eBaseOfSafe();
        decision.eStartBase = eBase;
        decision.eDestBase = eSafe == eBase ? KXHardKXT::GetNextBase(eSafe) : eSafe;
        decision.eTagRunTarget = eRunner;
        decision.bCheckOK = true;
    } else if (GetAutoCatchedAction()) {
        const Motion eMotion = MotionTo(vBase);
        if (!eMotion) return decision;
        const int iThrow = ThrowChoice(m_fielder).GetTicToThrow(eBase, *eMotion);
        decision.bThrowWait = cState.GetLineBaseCount() == 1 && iRunner - iThrow > PlentyOfTime;
        if ((iRunner < iThrow || decision.bThrowWait) && !bOverlap) return decision;
        decision.bThrowWait = false;
        AimAt(decision, eBase, eThrowAim::Tag, pTagger, *eMotion);
    }
    return decision;
}
Decision HeldBallChoice::CheckAIToEngGameHomeThrow(bool bOutCheckPass) {
    Decision decision;
    const KXGameState& cState = *Single::GameState();
    if (!cState.IsLastInning() || !cState.IsBottomInning() || !cState.IsSameScore() || !IsLineRunner(BASE_3) ||
        !(bOutCheckPass || cState.m_iOutCount < 2))
        return decision;
    const KXActionDefender* pFast = KXHardKXT::GetFastDefenderToBase(BASE_HOME);
    if (pFast && pFast != &m_fielder && AimAt(decision, BASE_HOME, eThrowAim::Force, pFast)) decision.iCheckOut = 0;
    return decision;
}

// ---- runners who go too far

eBASE HeldBallChoice::GetOverRunThrowBaseToRunner() const { return FindOverRun(OverRunBases::Runner); }
eBASE HeldBallChoice::GetOverRunThrowBaseToRunner12() const { return FindOverRun(OverRunBases::Runner12); }
eBASE HeldBallChoice::GetOverRunThrowBaseToRunner13() const { return FindOverRun(OverRunBases::Runner13); }
eBASE HeldBallChoice::GetOverRunThrowBaseToRunner23() const { return FindOverRun(OverRunBases::Runner23); }
eBASE HeldBallChoice::FindOverRun(std::span<const OverRunRow> rows) const {
    for (const OverRunRow& row : rows) {
        if (row.line != BASE_NONE && !IsLineRunner(row.line)) continue;
        if (row.line2 != BASE_NONE && !IsLineRunner(row.line2)) continue;
        if (row.safe != BASE_NONE && !IsSafeRunner(row.safe)) continue;
        return KXHardKXT::IsInFieldDefender(m_fielder.GetDefensePos()) ? row.infielder : row.outfielder;
    }
    return BASE_NONE;
}
Decision HeldBallChoice::CheckAIToOverRun() {
    KXGameState& cState = *Single::GameState();
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction() || !cState.IsRunningRunner())
        return {};
    if (cState.GetRunnerCount() == 1) {
        const eBASE eBase = GetOverRunThrowBaseToRunner();
        return eBase == BASE_NONE ? Decision{} : CheckAIToOverRun(eBase);
    }
    if (cState.GetRunnerCount() > 2) return Single::Judge()->m_bIsFlyOut ? Decision{} : CheckAIToOverRunAdd(BASE_HOME);
    eBASE eBase = GetOverRunThrowBaseToRunner12();
    if (eBase == BASE_NONE) eBase = GetOverRunThrowBaseToRunner13();
    if (eBase == BASE_NONE) eBase = GetOverRunThrowBaseToRunner23();
    return eBase == BASE_NONE ? Decision{} : CheckAIToOverRunAdd(eBase);
}
Decision HeldBallChoice::OverRunOrRelay() {
    const Decision decision = CheckAIToOverRun();
    if (!MustRelay(decision.eBaseToThrow)) return decision;
    KXUtil::LogWarning("오버런 방지 중계타자 ");
    Single::GameState()->m_eBookingThrowBase = decision.eBaseToThrow;
    const Decision relay = CheckAIToOverRunOfOutField(true);
    return relay.bCheckOK ? relay : decision;
}
Decision HeldBallChoice::CheckAIToOverRun(eBASE eBase) {
    const KXActionHitter* pRunner = Single::GameState()->GetActionToLineBase(KXHardKXT::GetPreviousBase(eBase));
    return pRunner && pRunner->IsFrontRun() && !pRunner->IsStateToTurn() ? CheckAIToOverRunAdd(eBase) : Decision{};
}
Decision HeldBallChoice::CheckAIToOverRunAdd(eBASE eBase) {
    Decision decision;
    const KXActionDefender* pReceiver = KXHardKXT::GetFastDefenderToBase(eBase);
    if (!CheckExceptionToCatchedAction() || !pReceiver) return decision;
    if (pReceiver != &m_fielder) {
        AimAt(decision, eBase, eThrowAim::Overrun, pReceiver);
        return decision;
    }
    if (m_fielder.IsInBase(eBase)) {
        decision.bCatchIdleToStand = true;
    } else {
        decision.eBaseToDefense = eBase;
    }
    decision.bCheckOK = true;
    return decision;
}
Decision HeldBallChoice::CheckAIToCheckPlay() {
    const eBASE eCover = m_fielder.GetCoverBase();
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction() ||
        !Single::GameState()->IsRunningRunner() || eCover <= BASE_RELAY)
        return {};
    return CheckAIToCheckPlay(KXHardKXT::GetNextBase(eCover));
}

// ---- outfielders

Decision HeldBallChoice::CheckAIToOverRunOfOutField(bool bForceRelay) {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction() ||
        !KXHardKXT::IsOutFieldDefender(m_fielder.GetDefensePos()))
        return decision;
    if (IsThrowSkillReady(m_fielder.Info()))
        m_fielder.m_lstActivatedSkill.push_back(m_fielder.Info()->GetSkillData()->SkillID);
    const KXActionDefender* pRelay = GetBroadCaster();
    if (!pRelay || m_fielder.Info()->IsFlyoutThrowUp() || m_fielder.IsActiveSkill(eSkillCondition::JustTimingBuff))
        return decision;
    const Vec3 vRelay = pRelay->Actor->GetPosition(true);
    if (m_fielder.GetDistToTarget(vRelay) < Single::HardValue()->f_DEF_OUT_ThrowDist_NotTakenRelay) return decision;
    const Motion eMotion = ThrowChoice(m_fielder).GetStateToThrow(vRelay);
    if (!eMotion) return decision;
    decision.eCatcherOfThrow = pRelay->GetDefensePos();
    decision.eThrowMotion = *eMotion;
    decision.vRelayToThrow = vRelay;
    decision.eAimToThrow = eThrowAim::Relay;
    decision.bForceRelay = bForceRelay;
    decision.bCheckOK = true;
    return decision;
}
Decision HeldBallChoice::CheckAIToOutFieldRunOfIn() {
    Decision decision;
    const Vec3 vHome = KXHardKXT::GetPosToBase(BASE_HOME);
    const float fInGround = Single::HardValue()->f_DEF_DistInGround;
    if (!m_fielder.IsHaveBall() || !CheckExceptionToFoulCatchedAction() ||
        !KXHardKXT::IsOutFieldDefender(m_fielder.GetDefensePos()) || !Single::GameState()->IsRunner() ||
        m_fielder.GetDistToTarget(vHome) < fInGround)
        return decision;
    decision.vOutFielderInGroundPos =
        vHome + KXMath::GetDirection(vHome, m_fielder.Actor->GetPosition(true)) * fInGround;
    decision.bCheckOK = true;
    return decision;
}
void HeldBallChoice::ActivateThrowSkills(bool bAcrobaticAsks) {
    const SkillData* pSkill = m_fielder.Info()->GetSkillData();
    if (!pSkill) return;
    if (pSkill->Condition == eSkillCondition::AcrobaticCatch && Ball() && Ball()->StateInfo().IsBeforeHitFly() &&
        (!bAcrobaticAsks || (GetAutoCatchedAction() && !m_fielder.IsActivatedSkill(pSkill->SkillID))))
        m_fielder.m_lstActivatedSkill.push_back(pSkill->SkillID);
    if (IsThrowSkillReady(m_fielder.Info())) m_fielder.m_lstActivatedSkill.push_back(pSkill->SkillID);
}

// ---- the chains

bool HeldBallChoice::TagPass(const std::vector<eBASE>& listBase, Decision& last, bool bStopAtWait) {
    for (eBASE eBase : listBase) {
        last = CheckAIToTagOut(eBase);
        if (last.bCheckOK || (bStopAtWait && last.bThrowWait)) return true;
    }
    return false;
}
bool HeldBallChoice::ForcePass(const std::vector<eBASE>& listBase, Decision& best, bool bLaterWins) {
    for (eBASE eBase : listBase) {
        Decision force = CheckAIToForceOut(eBase);
        const bool bCertain = force.iCheckOut < 0;
        if (bCertain ||
            (force.bCheckOK && (force.iCheckOut < best.iCheckOut || (bLaterWins && force.iCheckOut == best.iCheckOut))))
            best = force;
        if (bCertain) return true;
    }
    return false;
}
Decision HeldBallChoice::OutByOutCount() {
    Decision best, last;
    const int iOuts = Single::GameState()->m_iOutCount;
    if (iOuts == 0) {
        const auto& listBase = KXHardKXT::GetBaseToInverseOrder();
        if (TagPass(listBase, best, true)) return best;
        if (GetAutoCatchedAction()) ForcePass(listBase, best, true);
        return best;
    }
    if (iOuts > 2) return best;
    if (GetAutoCatchedAction() &&
        ForcePass(iOuts == 1 ? KXHardKXT::GetBaseTo1OUTOrder() : KXHardKXT::GetBaseTo2OUTOrder(), best, true))
        return best;
    if (TagPass(iOuts == 1 ? KXHardKXT::GetBaseTo1OUTOrder() : KXHardKXT::GetBaseToInverseOrder(), last, false))
        return last;
    return best.bCheckOK ? best : last;
}
Decision HeldBallChoice::CheckAIToOutThrow() {
    Decision decision = CheckAIToForceOutOfNear();
    if (decision.bCheckOK) return decision;
    if (GetAutoCatchedAction() && (decision = CheckAIToEngGameHomeThrow(false)).bCheckOK) return decision;
    return OutByOutCount();
}
Decision HeldBallChoice::GuideCheckAIToOutThrow() {
    m_bGuides = true;
    const Decision decision = CheckAIToForceOutOfNear();
    return decision.bCheckOK ? decision : OutByOutCount();
}
// An outfielder whom no throw tempts carries the ball in.
Decision HeldBallChoice::KeepBall(Decision decision) {
    if (!IsOpen(decision)) return decision;
    if (GetAutoCatchedAction())
        if (const Decision runIn = CheckAIToOutFieldRunOfIn(); runIn.bCheckOK) return runIn;
    decision.bCheckOK = decision.bThrowToHold = true;
    return decision;
}

Decision HeldBallChoice::CheckAIToCatchedAction() {
    Decision decision = CheckAIToRunningTag();
    if (decision.bCheckOK || (decision = CheckAIToBaseTag(m_fielder.GetInBase())).bCheckOK || DecideBooking(decision))
        return decision;
    if ((decision = CheckAIToOutThrow()).bCheckOK) return decision;
    if (GetAutoCatchedAction()) {
        if (Decision home = CheckAIToEngGameHomeThrow(true); home.bCheckOK) return home;
    }
    if (GetAutoCatchedAction() && !KXHardKXT::IsPvPMode() && IsOpen(decision))
        decision = CheckAIToOverRunOfOutField(false);
    if (GetAutoCatchedAction() && IsOpen(decision)) decision = OverRunOrRelay();
    return KeepBall(decision);
}
Decision HeldBallChoice::CheckAIIdleOfWithBallToCatchedAction() {
    constexpr float WidestAngle = 75, ReachTics = 8;
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction()) return {};
    ActivateThrowSkills(true);
    if (Single::GameState()->m_eBookingThrowBase != BASE_NONE) return CheckAIToCatchedAction();
    for (eEnterOrder eRunner : Single::GameState()->GetRunnerInfo()) {
        const KXActionHitter* pRunner = GetRunnerAction(eRunner);
        if (!pRunner || Single::GameState()->IsSafeRunner(eRunner) || pRunner->IsStateToSliding()) continue;
        const Vec3 vWay = pRunner->Actor->GetPosition(true) - m_fielder.Actor->GetPosition(true);
        if (vWay.Length() >= WayOfTic(pRunner->Info()->GetStatToRunSpeedOfRunner()) * ReachTics) continue;
        if (std::abs(KXPhysicsKXT::GetAngleToPosition(m_fielder.Actor->GetDirection(), vWay, true)) > WidestAngle)
            continue;
        Decision decision;
        decision.eRunnerOfStandTag = eRunner;
        decision.bCheckOK = true;
        return decision;
    }
    return CheckAIToCatchedAction();
}
Decision HeldBallChoice::CheckAIToNotTagRunCatchedAction() {
    Decision decision = CheckAIToBaseTag(m_fielder.GetInBase());
    if (decision.bCheckOK || DecideBooking(decision)) return decision;
    const int iCatches = Ball() ? Ball()->AttachInfo().m_iCatchCount : 0;
    if (!(IsCheckPlay() && iCatches <= 1) && (decision = CheckAIToOutThrow()).bCheckOK) return decision;
    if (GetAutoCatchedAction()) {
        if (Decision home = CheckAIToEngGameHomeThrow(true); home.bCheckOK) return home;
    }
    if (GetAutoCatchedAction() && !KXHardKXT::IsPvPMode() && IsOpen(decision)) {
        ActivateThrowSkills(false);
        decision = CheckAIToOverRunOfOutField(false);
    }
    if (IsCheckPlay() && GetAutoCatchedActionToCheckPlay() && iCatches == 1) {
        if (IsOpen(decision)) decision = CheckAIToCheckPlay();
    } else if (GetAutoCatchedAction() && IsOpen(decision)) {
        decision = OverRunOrRelay();
    }
    return KeepBall(decision);
}
std::optional<Decision> HeldBallChoice::CheckAIToTuzlamaAction() {
    if (!CheckExceptionToCatchedAction()) return {};
    Decision decision = CheckAIToRunningTag();
    if (decision.bCheckOK || (decision = CheckAIToBaseTag(m_fielder.GetInBase())).bCheckOK || DecideBooking(decision))
        return decision;
    Decision last;
    if (Single::GameState()->Is2Out()) {
        if (ForcePass(KXHardKXT::GetBaseTo2OUTOrder(), decision, false)) return decision;
        if (TagPass(KXHardKXT::GetBaseToInverseOrder(), last, false)) return last;
        return decision.bCheckOK ? decision : last;
    }
    if (!TagPass(KXHardKXT::GetBaseToInverseOrder(), last, false))
        ForcePass(KXHardKXT::GetBaseToInverseOrder(), last, false);
    return last;
}

// ---- running at a runner

bool HeldBallChoice::CheckExceptionToTagRun() const {
    return m_fielder.m_pRunInfo.IsAimRun(eDefenderAimToRun::TagRun) &&
           m_fielder.m_pTagRunInfo.m_eTagRunTarget != eEnterOrder::NONE;
}
bool HeldBallChoice::CheckToEndRunAnimOfTagRun() const {
    const eEnterOrder eTarget = m_fielder.m_pTagRunInfo.m_eTagRunTarget;
    return eTarget != eEnterOrder::NONE &&
           (!Single::GameState()->IsRunner(eTarget) || Single::GameState()->IsSafeRunner(eTarget));
}
bool HeldBallChoice::IsOppositeDirection(const KXActionHitter* pRunner) const {
    const Vec3 vRunner = pRunner->Actor->GetPosition(true);
    return Dot(pRunner->m_vTarget().Flat() - vRunner, vRunner - m_fielder.Actor->GetPosition(true)) < 0;
}
Decision HeldBallChoice::CheckToTagRunOfThrow() {
    Decision decision;
    if (!GetAutoCatchedAction() && DecideBooking(decision)) return decision;
    if (!CheckExceptionToTagRun()) return decision;
    const KXActionHitter* pRunner = GetRunnerAction(m_fielder.m_pTagRunInfo.m_eTagRunTarget);
    if (!pRunner || !pRunner->IsStateToRunning() || pRunner->IsStateToTurn() || IsOppositeDirection(pRunner) ||
        !GetAutoCatchedAction())
        return decision;
    const float fLeast =
        m_fielder.Info()->GetStatToRunSpeedOfDefender() > pRunner->Info()->GetStatToRunSpeedOfRunner() ? 0.5f : 0.2f;
    if (pRunner->GetDistRatioToRunner() < fLeast) return decision;
    const KXActionDefender* pReceiver =
        GetDefenderToCatcherOfTagRunThrow(pRunner->Actor->GetPosition(true), pRunner->m_vTarget());
    if (!pReceiver || pReceiver == &m_fielder) return decision;
    decision.eThrowMotion = eStateToDefender::Ins_RunnigThrow_Front_Mid_12h_Short;
    decision.eAimToThrow = eThrowAim::Tag;
    decision.eCatcherOfThrow = pReceiver->GetDefensePos();
    decision.vRelayToThrow = pReceiver->Actor->GetPosition(true);
    decision.bCheckOK = true;
    return decision;
}

// ---- not called by the game itself

bool HeldBallChoice::IsSameOrder(const KXAction* pAction) const { return pAction && IsSameOrder(pAction->Actor); }
bool HeldBallChoice::IsSameOrder(const KXActor* pActor) const {
    return pActor && pActor->Info()->eDefensePos == m_fielder.GetDefensePos();
}
KXActionDefender* HeldBallChoice::GetDefenderToActor(const KXActor* pActor) {
    return pActor ? pActor->GetAction<KXActionDefender>() : nullptr;
}
eBASE HeldBallChoice::GetBaseToOverRun() {
    const KXGameState& cState = *Single::GameState();
    if (!Single::Judge()->m_bIsFlyOut) return cState.GetGoalBaseOfFirster();
    const eBASE eMain = cState.GetBaseOfFirstMainSafe();
    if (eMain != BASE_NONE && eMain != BASE_HOME) return eMain;
    return KXUtil::ErrorReturn(BASE_NONE, "코드체크필수!! 선두주자의 MainSafeBase가 없다는건 문제이다!!");
}
eBASE HeldBallChoice::GetBaseToFirstRuningRunner() {
    return KXHardKXT::GetNextBase(Single::GameState()->GetBaseOfFirstLine());
}
