#include "Script/Match/Action/HeldBallChoice.h"

#include "Script/Data/Rules/HardValueTable.h"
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
int TicsOfRunner(const KXActionHitter* runner, eBASE base, eEnterOrder runnerID) {
    return runner->GetTicToRunner(KXHardKXT::GetPosToBase(base), eRunnerTypeToRun::Normal,
                                  eRunnerTypeToStop::SlidingHead) +
           HeldBallChoice::GetTicToRunnerTurn(base, runnerID);
}
int AtGameSpeed(int tics) { return ToInt(Single::Timer()->GetFixedTicToGameSpeed(tics)); }
int Tuned(int tics) { return AtGameSpeed(KXTimerKXT::GetRevisionAbility(static_cast<float>(tics))); }
bool IsThrowSkillReady(KXPlayerInfo* info) {
    auto* skill = info->GetSkill<KXSkillJustTimingBuff>();
    return skill && skill->IsAvailableToActiveThrow(info);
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

eEnterOrder HeldBallChoice::GetRunnerToForceOut(eBASE base) {
    return Single::Judge()->m_bIsFlyOut ? GetRunnerToForceOutOfFlyOut(base) : GetRunnerToForceOutOfNoFly(base);
}
eEnterOrder HeldBallChoice::GetRunnerToForceOutOfFlyOut(eBASE base) {
    const eEnterOrder mainID = MainSafePlayer(base);
    return mainID == SafePlayer(base) ? eEnterOrder::NONE : mainID;
}
eEnterOrder HeldBallChoice::GetRunnerToForceOutOfNoFly(eBASE base) {
    if (!Single::GameState()->IsForceBase(base)) return eEnterOrder::NONE;
    const eBASE previous = KXHardKXT::GetPreviousBase(base);
    return IsLineRunner(previous) ? LinePlayer(previous) : SafePlayer(previous);
}
KXActionHitter* HeldBallChoice::RunnerToForce(eBASE base, eEnterOrder& runnerID) {
    runnerID = GetRunnerToForceOut(base);
    KXActionHitter* runner = GetRunnerAction(runnerID);
    return runner && !runner->IsPossibleTagUp() && !runner->IsSafeAdvance() ? runner : nullptr;
}
bool HeldBallChoice::IsTagBase(eBASE base) {
    return base != BASE_NONE && !Single::GameState()->IsFullRunnerToPreviousBase(base, BASE_HOME);
}
KXActionHitter* HeldBallChoice::GetRunnerToTagLeft(eBASE base) {
    KXActionHitter* runner = Single::GameState()->GetActionToLineBase(KXHardKXT::GetPreviousBase(base));
    if (!runner || !(runner->IsFrontRun() || runner->IsStopRun()) || runner->IsSafeAdvance()) return nullptr;
    return Single::Judge()->m_bIsFlyOut && !runner->IsPossibleTagUp() ? nullptr : runner;
}
KXActionHitter* HeldBallChoice::GetRunnerToTagRight(eBASE base) {
    KXActionHitter* runner = Single::GameState()->GetActionToLineBase(base);
    if (!runner || !(runner->IsBackRun() || runner->IsStopRun()) || runner->IsSafeAdvance()) return nullptr;
    return Single::Judge()->m_bIsFlyOut && !runner->IsPossibleTagUp() ? nullptr : runner;
}
KXActionHitter* HeldBallChoice::GetRunnerToTag(eBASE base, int& runnerTics, bool onlyRunning) {
    runnerTics = 0;
    if (!IsTagBase(base)) return nullptr;
    auto Tics = [&](const KXActionHitter* runner) {
        if (!runner || (onlyRunning && runner->IsStateToStop())) return INT32_MAX;
        return KXPhysicsKXT::GetTicToMove(runner->Actor->GetPosition(), KXHardKXT::GetPosToBase(base),
                                          runner->m_fSpeed());
    };
    KXActionHitter *left = GetRunnerToTagLeft(base), *right = GetRunnerToTagRight(base);
    const int leftTics = Tics(left), rightTics = Tics(right);
    if (leftTics == INT32_MAX && rightTics == INT32_MAX) return nullptr;
    runnerTics = std::min(leftTics, rightTics);
    return leftTics < rightTics ? left : right;
}
int HeldBallChoice::GetTicToRunnerTurn(eBASE base, eEnterOrder runnerID) {
    const KXActionHitter* runner = GetRunnerAction(runnerID);
    if (!runner || base == BASE_NONE || runner->m_eBaseOfNext() == BASE_NONE) return 0;
    if (KXHardKXT::GetFirstBaseToCompare(base, runner->m_eBaseOfNext()) == base) return 0;
    return Single::Timer()->GetFixedTicToAnimFrame(KXActionHitter::GetFrameToUTurn());
}

// ---- fielders

KXActionDefender* HeldBallChoice::GetDefenderToBaseCover(eBASE base) {
    for (eDefensePosition position : ValuesOf<eDefensePosition>()) {
        KXActionDefender* defender =
            KXHardKXT::IsFielderID(position) ? Single::Engine()->GetActionToDefender(position) : nullptr;
        if (defender && !defender->IsStateToRun() && defender->IsInBase(base)) return defender;
    }
    return nullptr;
}
KXActionDefender* HeldBallChoice::GetDefenderToCatcherOfTagRunThrow(Vec3 runnerPos, Vec3 runnerTarget) {
    KXActionDefender* best = nullptr;
    float shortest = 0;
    KXUtil::ForEachToDefender([&](KXActionDefender* defender) {
        const float way = defender->GetDistToTarget(runnerPos) + defender->GetDistToTarget(runnerTarget);
        if (best && way >= shortest) return;
        best = defender;
        shortest = way;
    });
    return best;
}
KXActionDefender* HeldBallChoice::GetBroadCaster() {
    const eBASE bookedBase = Single::GameState()->m_eBookingThrowBase;
    const bool booked = bookedBase > BASE_RELAY;
    const Vec3 basePos = booked ? KXHardKXT::GetPosToBase(bookedBase) : Vec3{},
               ownPos = m_fielder.Actor->GetPosition(true);
    KXActionDefender* relay = nullptr;
    float shortest = 0;
    for (eDefensePosition position : ValuesOf<eDefensePosition>()) {
        if (!KXHardKXT::IsFielderID(position) || position == m_fielder.GetDefensePos()) continue;
        KXActionDefender* defender = Single::Engine()->GetActionToDefender(position);
        if (!defender) continue;
        if (defender->m_pRelayInfo.m_pTarget) {
            relay = defender;
            break;
        }
        const float toHim = defender->GetDistToTarget(ownPos);
        float way = toHim;
        if (booked) {
            const float onwards = defender->GetDistToTarget(basePos);
            if (toHim > m_fielder.GetDistToTarget(basePos) || onwards < 0.5f) continue;
            way += onwards;
        } else if (KXHardKXT::IsOutFieldDefender(position)) {
            continue;
        }
        if (relay && way >= shortest) continue;
        relay = defender;
        shortest = way;
    }
    using enum eDefensePosition;
    if (relay && relay->GetDefensePos() != BASE2 && relay->GetDefensePos() != SHORTSTOP) {
        for (eDefensePosition position : {BASE2, SHORTSTOP})
            if (KXActionDefender* defender = Single::Engine()->GetActionToDefender(position))
                defender->ChangeToState(eStateToDefender::Idle_Stand1, 0.2f);
    }
    return relay;
}
bool HeldBallChoice::MustRelay(eBASE base) const {
    if (base <= BASE_RELAY) return false;
    KXBall* ball = Ball();
    const bool deep = Single::GameState()->GetCatchPosOfFirster().z >= m_fielder.Actor->GetBeforePosition().z &&
                      !(ball && ball->HitFlyInfo().IsColliderToFence());
    const auto& rows = Single::HardValue()->l_DEF_ForceRelayRatio;
    const Vec2 columns = m_fielder.Info()->Card().RelayRatioType;
    const size_t row = deep ? 1 : 0, column = static_cast<size_t>(std::max(ToInt(deep ? columns.y : columns.x), 1)) - 1;
    if (row >= rows.size() || column >= rows[row].size()) return false;
    const float speed = m_fielder.Info()->GetStatToThrowSpeed(1 + m_fielder.Info()->GetStatToAddThrow(false, false) +
                                                              m_fielder.Info()->GetStatToAddThrowBySkill());
    return rows[row][column] <= KXMath::Divide(m_fielder.GetDistToTarget(KXHardKXT::GetPosToBase(base)), speed) &&
           m_fielder.Info()->GetStatToAddThrow(false, true) == 0;
}
Motion HeldBallChoice::MotionTo(Vec3 throwPos) {
    Motion motion = ThrowChoice(m_fielder).GetStateToThrow(throwPos);
    if (!motion) KXUtil::LogError("코드체크필요!! 송구처리하는데 모션이 없어서 송구못한다고한다~!!??");
    return motion;
}
bool HeldBallChoice::AimAt(Decision& decision, eBASE base, eThrowAim aim, const KXActionDefender* receiver) {
    const Motion motion = MotionTo(KXHardKXT::GetPosToBase(base));
    if (motion) AimAt(decision, base, aim, receiver, *motion);
    return motion.has_value();
}
void HeldBallChoice::AimAt(Decision& decision, eBASE base, eThrowAim aim, const KXActionDefender* receiver,
                           eStateToDefender motion) {
    decision.eBaseToThrow = base;
    decision.eAimToThrow = aim;
    decision.eCatcherOfThrow = receiver->GetDefensePos();
    decision.eThrowMotion = motion;
    decision.bCheckOK = true;
}

// ---- the checks

Decision HeldBallChoice::CheckAIToRunningTag() {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction()) return decision;
    for (eEnterOrder runnerID : Single::GameState()->GetRunnerInfo()) {
        const KXActionHitter* runner = GetRunnerAction(runnerID);
        if (!runner || Single::GameState()->IsSafeRunner(runnerID)) continue;
        if (m_fielder.GetDistToTarget(runner->Actor->GetPosition(true)) >= KXHardKXT::GetDistToDefenderInTarget())
            continue;
        decision.eRunnerOfTag = runnerID;
        decision.bCheckOK = true;
        break;
    }
    return decision;
}
Decision HeldBallChoice::CheckAIToBaseTag(eBASE base) {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction()) return decision;
    int tics = 0;
    const KXActionHitter* runner = GetRunnerToTag(base, tics, true);
    if (!runner || runner->IsStateToTurn()) return decision;
    const int reach = Single::Timer()->GetFixedTicToAnimFrame(GetMaxFrameToTaggin()),
              lead = Single::Timer()->GetFixedTicToAnimFrame(GetMinFrameToTaggin());
    if (tics > 2 * reach) return decision;
    // Started as if the motion played at its own speed, it would be over before the runner is in reach.
    decision.iWaitTagTic = std::max(0, tics - ToInt(static_cast<float>(reach) / KXActionDefender::TagSpeed) - lead);
    decision.eBaseToTag = base;
    const bool isLeft =
        KXPhysicsKXT::GetAngleToPosition(m_fielder.Actor->GetDirection(), runner->Actor->GetDirection()) > 0;
    decision.eDirectionToBaseTag = isLeft ? eDirection::Left : eDirection::Right;
    decision.eRunnerOfBaseTag = runner->Info()->eOrderID;
    decision.bCheckOK = true;
    return decision;
}
Decision HeldBallChoice::CheckAIToBookingThrow(eBASE base) {
    Decision decision;
    if (base == BASE_NONE || !CheckExceptionToCatchedAction()) return decision;
    const bool forced = MustRelay(base);
    if (base == BASE_RELAY || forced) {
        Decision relay = CheckAIToOverRunOfOutField(forced);
        if (relay.bCheckOK || base == BASE_RELAY) return relay;
    }
    const KXActionDefender* receiver = KXHardKXT::GetFastDefenderToBase(base);
    if (!receiver) return decision;
    if (receiver != &m_fielder) {
        decision.bIsBookingThrow = AimAt(decision, base, eThrowAim::Control, receiver);
    } else if (!m_fielder.IsInBase(base)) {
        decision.eBaseToDefense = base;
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
bool HeldBallChoice::ForceByHimself(Decision& decision, eBASE base, eEnterOrder runnerID) const {
    if (m_fielder.IsInPoint(KXHardKXT::GetPosToBase(base))) {
        decision.bIsDirectForceOut = true;
        decision.eForceOutBase = base;
        decision.eRunnerOfForceOut = runnerID;
    } else {
        decision.eBaseToDefense = base;
        decision.eRunnerOfBaseDefense = runnerID;
    }
    return decision.bCheckOK = true;
}
Decision HeldBallChoice::CheckAIToForceOutOfNear() {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || Single::GameState()->GetRunnerCount() < 2) return decision;
    const float nearDistance = Single::GameState()->Is2Out() ? 20 : Single::HardValue()->f_DEF_DistToNearForceOut;
    for (eBASE base : {BASE_HOME, BASE_1, BASE_2, BASE_3}) {
        if (!m_fielder.IsInPoint(KXHardKXT::GetPosToBase(base), nearDistance)) continue;
        eEnterOrder runnerID;
        const KXActionHitter* runner = RunnerToForce(base, runnerID);
        KXActionDefender* fastest = KXHardKXT::GetFastDefenderToBase(base);
        if (!runner || !fastest) break;
        const int runnerTics = TicsOfRunner(runner, base, runnerID);
        if (runnerTics < fastest->GetTicToMove(base)) break;
        if (fastest == &m_fielder) {
            ForceByHimself(decision, base, runnerID);
        } else if (GetAutoCatchedAction()) {
            const Motion motion = MotionTo(KXHardKXT::GetPosToBase(base));
            if (motion && runnerTics >= ThrowChoice(m_fielder).GetTicToThrow(base, *motion)) {
                AimAt(decision, base, eThrowAim::Force, fastest, *motion);
                decision.iCheckOut = -1;
            }
        }
        break;  // the first base near him decides
    }
    return decision;
}
Decision HeldBallChoice::CheckAIToForceOut(eBASE base) {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || MustRelay(base)) return decision;
    eEnterOrder runnerID;
    const KXActionHitter* runner = RunnerToForce(base, runnerID);
    KXActionDefender* fastest = KXHardKXT::GetFastDefenderToBase(base);
    if (!runner || !fastest) return decision;
    int runnerTics = TicsOfRunner(runner, base, runnerID);
    if (runner->IsStateToStop()) {
        runnerTics += Tuned(100);
    } else if (runner->IsBackRun()) {
        runnerTics += AtGameSpeed(runner->GetMaxTic(static_cast<int>(eStateToRunner::Run_Uturn))) + Tuned(20);
    }
    if (runnerTics < fastest->GetTicToMove(base)) return decision;
    if (fastest == &m_fielder) {
        ForceByHimself(decision, base, runnerID);
        return decision;
    }
    const Motion motion = MotionTo(KXHardKXT::GetPosToBase(base));
    if (!motion) return decision;
    const int throwTics = ThrowChoice(m_fielder).GetTicToThrow(base, *motion);
    const int allowance =
        Single::GameState()->GetRunnerCount() == 1 ? Tuned(Single::HardValue()->i_DEF_ForceOutRevisionTic) : 0;
    if (runnerTics >= throwTics - allowance) {
        AimAt(decision, base, eThrowAim::Force, fastest, *motion);
        decision.iCheckOut = throwTics - runnerTics;
    }
    return decision;
}
Decision HeldBallChoice::CheckAIToTagOut(eBASE base) {
    constexpr float TooFar = 25, Beside = 15;                     // metres
    const int PlentyOfTime = KXTimerKXT::GetRevisionAbility(31);  // ticks
    Decision decision;
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction()) return decision;
    KXGameState& state = *Single::GameState();
    int ticsAtPresentSpeed = 0;
    KXActionHitter* runner = GetRunnerToTag(base, ticsAtPresentSpeed, false);
    if (!runner) return decision;
    const Vec3 runnerPos = runner->Actor->GetPosition(true), basePos = KXHardKXT::GetPosToBase(base);
    if (!m_fielder.IsInAllBase() && KXHardKXT::IsInFieldDefender(state.GetCatchBallOfFirster()) &&
        Distance(runnerPos, basePos) > TooFar)
        return decision;

    const bool stands = runner->IsStateToStop() || runner->IsStateToStopping();
    KXActionDefender* tagger = &m_fielder;
    if (!m_fielder.IsInBase(runner->m_eBaseOfTurn()) && !(stands && m_fielder.GetDistToTarget(runnerPos) <= Beside)) {
        tagger = GetDefenderToBaseCover(base);
        if (!tagger) tagger = KXHardKXT::GetNearDefenderToBase(base);
        if (!tagger) return decision;
    }
    const eEnterOrder runnerID = runner->Info()->eOrderID, onBaseID = state.GetPlayerToSafeBase(base);
    const bool overlaps = onBaseID != eEnterOrder::NONE && onBaseID != runnerID &&
                          !GetRunnerAction(GetRunnerToForceOut(KXHardKXT::GetNextBase(base)));
    if (overlaps) KXUtil::LogWarning("겹쳤으니깐 태그아웃 시키자");
    const int runnerTics = TicsOfRunner(runner, base, runnerID);
    if (runnerTics < tagger->GetTicToMove(base) && !runner->IsStateToStandIdle()) return decision;

    if (tagger == &m_fielder) {
        if (IsCheckPlay() && !Single::Judge()->m_bIsSteal) return decision;
        const eBASE safeBase = runner->m_eBaseOfSafe();
        decision.eStartBase = base;
        decision.eDestBase = safeBase == base ? KXHardKXT::GetNextBase(safeBase) : safeBase;
        decision.eTagRunTarget = runnerID;
        decision.bCheckOK = true;
    } else if (GetAutoCatchedAction()) {
        const Motion motion = MotionTo(basePos);
        if (!motion) return decision;
        const int throwTics = ThrowChoice(m_fielder).GetTicToThrow(base, *motion);
        decision.bThrowWait = state.GetLineBaseCount() == 1 && runnerTics - throwTics > PlentyOfTime;
        if ((runnerTics < throwTics || decision.bThrowWait) && !overlaps) return decision;
        decision.bThrowWait = false;
        AimAt(decision, base, eThrowAim::Tag, tagger, *motion);
    }
    return decision;
}
Decision HeldBallChoice::CheckAIToEngGameHomeThrow(bool ignoresOuts) {
    Decision decision;
    const KXGameState& state = *Single::GameState();
    if (!state.IsLastInning() || !state.IsBottomInning() || !state.IsSameScore() || !IsLineRunner(BASE_3) ||
        !(ignoresOuts || state.m_iOutCount < 2))
        return decision;
    const KXActionDefender* fastest = KXHardKXT::GetFastDefenderToBase(BASE_HOME);
    if (fastest && fastest != &m_fielder && AimAt(decision, BASE_HOME, eThrowAim::Force, fastest))
        decision.iCheckOut = 0;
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
    KXGameState& state = *Single::GameState();
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction() || !state.IsRunningRunner()) return {};
    if (state.GetRunnerCount() == 1) {
        const eBASE base = GetOverRunThrowBaseToRunner();
        return base == BASE_NONE ? Decision{} : CheckAIToOverRun(base);
    }
    if (state.GetRunnerCount() > 2) return Single::Judge()->m_bIsFlyOut ? Decision{} : CheckAIToOverRunAdd(BASE_HOME);
    eBASE base = GetOverRunThrowBaseToRunner12();
    if (base == BASE_NONE) base = GetOverRunThrowBaseToRunner13();
    if (base == BASE_NONE) base = GetOverRunThrowBaseToRunner23();
    return base == BASE_NONE ? Decision{} : CheckAIToOverRunAdd(base);
}
Decision HeldBallChoice::OverRunOrRelay() {
    const Decision decision = CheckAIToOverRun();
    if (!MustRelay(decision.eBaseToThrow)) return decision;
    KXUtil::LogWarning("오버런 방지 중계타자 ");
    Single::GameState()->m_eBookingThrowBase = decision.eBaseToThrow;
    const Decision relay = CheckAIToOverRunOfOutField(true);
    return relay.bCheckOK ? relay : decision;
}
Decision HeldBallChoice::CheckAIToOverRun(eBASE base) {
    const KXActionHitter* runner = Single::GameState()->GetActionToLineBase(KXHardKXT::GetPreviousBase(base));
    return runner && runner->IsFrontRun() && !runner->IsStateToTurn() ? CheckAIToOverRunAdd(base) : Decision{};
}
Decision HeldBallChoice::CheckAIToOverRunAdd(eBASE base) {
    Decision decision;
    const KXActionDefender* receiver = KXHardKXT::GetFastDefenderToBase(base);
    if (!CheckExceptionToCatchedAction() || !receiver) return decision;
    if (receiver != &m_fielder) {
        AimAt(decision, base, eThrowAim::Overrun, receiver);
        return decision;
    }
    if (m_fielder.IsInBase(base)) {
        decision.bCatchIdleToStand = true;
    } else {
        decision.eBaseToDefense = base;
    }
    decision.bCheckOK = true;
    return decision;
}
Decision HeldBallChoice::CheckAIToCheckPlay() {
    const eBASE coverBase = m_fielder.GetCoverBase();
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction() ||
        !Single::GameState()->IsRunningRunner() || coverBase <= BASE_RELAY)
        return {};
    return CheckAIToCheckPlay(KXHardKXT::GetNextBase(coverBase));
}

// ---- outfielders

Decision HeldBallChoice::CheckAIToOverRunOfOutField(bool mustRelay) {
    Decision decision;
    if (!CheckExceptionToCatchedAction() || !CheckExceptionToFoulCatchedAction() ||
        !KXHardKXT::IsOutFieldDefender(m_fielder.GetDefensePos()))
        return decision;
    if (IsThrowSkillReady(m_fielder.Info()))
        m_fielder.m_lstActivatedSkill.push_back(m_fielder.Info()->GetSkillData()->SkillID);
    const KXActionDefender* relay = GetBroadCaster();
    if (!relay || m_fielder.Info()->IsFlyoutThrowUp() || m_fielder.IsActiveSkill(eSkillCondition::JustTimingBuff))
        return decision;
    const Vec3 relayPos = relay->Actor->GetPosition(true);
    if (m_fielder.GetDistToTarget(relayPos) < Single::HardValue()->f_DEF_OUT_ThrowDist_NotTakenRelay) return decision;
    const Motion motion = ThrowChoice(m_fielder).GetStateToThrow(relayPos);
    if (!motion) return decision;
    decision.eCatcherOfThrow = relay->GetDefensePos();
    decision.eThrowMotion = *motion;
    decision.vRelayToThrow = relayPos;
    decision.eAimToThrow = eThrowAim::Relay;
    decision.bForceRelay = mustRelay;
    decision.bCheckOK = true;
    return decision;
}
Decision HeldBallChoice::CheckAIToOutFieldRunOfIn() {
    Decision decision;
    const Vec3 homePos = KXHardKXT::GetPosToBase(BASE_HOME);
    const float inGroundDistance = Single::HardValue()->f_DEF_DistInGround;
    if (!m_fielder.IsHaveBall() || !CheckExceptionToFoulCatchedAction() ||
        !KXHardKXT::IsOutFieldDefender(m_fielder.GetDefensePos()) || !Single::GameState()->IsRunner() ||
        m_fielder.GetDistToTarget(homePos) < inGroundDistance)
        return decision;
    decision.vOutFielderInGroundPos =
        homePos + KXMath::GetDirection(homePos, m_fielder.Actor->GetPosition(true)) * inGroundDistance;
    decision.bCheckOK = true;
    return decision;
}
void HeldBallChoice::ActivateThrowSkills(bool acrobaticWaits) {
    const SkillData* skill = m_fielder.Info()->GetSkillData();
    if (!skill) return;
    if (skill->Condition == eSkillCondition::AcrobaticCatch && Ball() && Ball()->StateInfo().IsBeforeHitFly() &&
        (!acrobaticWaits || (GetAutoCatchedAction() && !m_fielder.IsActivatedSkill(skill->SkillID))))
        m_fielder.m_lstActivatedSkill.push_back(skill->SkillID);
    if (IsThrowSkillReady(m_fielder.Info())) m_fielder.m_lstActivatedSkill.push_back(skill->SkillID);
}

// ---- the chains

bool HeldBallChoice::TagPass(const std::vector<eBASE>& bases, Decision& last, bool stopAtWait) {
    for (eBASE base : bases) {
        last = CheckAIToTagOut(base);
        if (last.bCheckOK || (stopAtWait && last.bThrowWait)) return true;
    }
    return false;
}
bool HeldBallChoice::ForcePass(const std::vector<eBASE>& bases, Decision& best, bool laterWins) {
    for (eBASE base : bases) {
        Decision force = CheckAIToForceOut(base);
        const bool certain = force.iCheckOut < 0;
        if (certain ||
            (force.bCheckOK && (force.iCheckOut < best.iCheckOut || (laterWins && force.iCheckOut == best.iCheckOut))))
            best = force;
        if (certain) return true;
    }
    return false;
}
Decision HeldBallChoice::OutByOutCount() {
    Decision best, last;
    const int outs = Single::GameState()->m_iOutCount;
    if (outs == 0) {
        const auto& bases = KXHardKXT::GetBaseToInverseOrder();
        if (TagPass(bases, best, true)) return best;
        if (GetAutoCatchedAction()) ForcePass(bases, best, true);
        return best;
    }
    if (outs > 2) return best;
    if (GetAutoCatchedAction() &&
        ForcePass(outs == 1 ? KXHardKXT::GetBaseTo1OUTOrder() : KXHardKXT::GetBaseTo2OUTOrder(), best, true))
        return best;
    if (TagPass(outs == 1 ? KXHardKXT::GetBaseTo1OUTOrder() : KXHardKXT::GetBaseToInverseOrder(), last, false))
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
    for (eEnterOrder runnerID : Single::GameState()->GetRunnerInfo()) {
        const KXActionHitter* runner = GetRunnerAction(runnerID);
        if (!runner || Single::GameState()->IsSafeRunner(runnerID) || runner->IsStateToSliding()) continue;
        const Vec3 way = runner->Actor->GetPosition(true) - m_fielder.Actor->GetPosition(true);
        if (way.Length() >= WayOfTic(runner->Info()->GetStatToRunSpeedOfRunner()) * ReachTics) continue;
        if (std::abs(KXPhysicsKXT::GetAngleToPosition(m_fielder.Actor->GetDirection(), way, true)) > WidestAngle)
            continue;
        Decision decision;
        decision.eRunnerOfStandTag = runnerID;
        decision.bCheckOK = true;
        return decision;
    }
    return CheckAIToCatchedAction();
}
Decision HeldBallChoice::CheckAIToNotTagRunCatchedAction() {
    Decision decision = CheckAIToBaseTag(m_fielder.GetInBase());
    if (decision.bCheckOK || DecideBooking(decision)) return decision;
    const int catches = Ball() ? Ball()->AttachInfo().m_iCatchCount : 0;
    if (!(IsCheckPlay() && catches <= 1) && (decision = CheckAIToOutThrow()).bCheckOK) return decision;
    if (GetAutoCatchedAction()) {
        if (Decision home = CheckAIToEngGameHomeThrow(true); home.bCheckOK) return home;
    }
    if (GetAutoCatchedAction() && !KXHardKXT::IsPvPMode() && IsOpen(decision)) {
        ActivateThrowSkills(false);
        decision = CheckAIToOverRunOfOutField(false);
    }
    if (IsCheckPlay() && GetAutoCatchedActionToCheckPlay() && catches == 1) {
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
    const eEnterOrder runnerID = m_fielder.m_pTagRunInfo.m_eTagRunTarget;
    return runnerID != eEnterOrder::NONE &&
           (!Single::GameState()->IsRunner(runnerID) || Single::GameState()->IsSafeRunner(runnerID));
}
bool HeldBallChoice::IsOppositeDirection(const KXActionHitter* runner) const {
    const Vec3 runnerPos = runner->Actor->GetPosition(true);
    return Dot(runner->m_vTarget().Flat() - runnerPos, runnerPos - m_fielder.Actor->GetPosition(true)) < 0;
}
Decision HeldBallChoice::CheckToTagRunOfThrow() {
    Decision decision;
    if (!GetAutoCatchedAction() && DecideBooking(decision)) return decision;
    if (!CheckExceptionToTagRun()) return decision;
    const KXActionHitter* runner = GetRunnerAction(m_fielder.m_pTagRunInfo.m_eTagRunTarget);
    if (!runner || !runner->IsStateToRunning() || runner->IsStateToTurn() || IsOppositeDirection(runner) ||
        !GetAutoCatchedAction())
        return decision;
    const float leastRatio =
        m_fielder.Info()->GetStatToRunSpeedOfDefender() > runner->Info()->GetStatToRunSpeedOfRunner() ? 0.5f : 0.2f;
    if (runner->GetDistRatioToRunner() < leastRatio) return decision;
    const KXActionDefender* receiver =
        GetDefenderToCatcherOfTagRunThrow(runner->Actor->GetPosition(true), runner->m_vTarget());
    if (!receiver || receiver == &m_fielder) return decision;
    decision.eThrowMotion = eStateToDefender::Ins_RunnigThrow_Front_Mid_12h_Short;
    decision.eAimToThrow = eThrowAim::Tag;
    decision.eCatcherOfThrow = receiver->GetDefensePos();
    decision.vRelayToThrow = receiver->Actor->GetPosition(true);
    decision.bCheckOK = true;
    return decision;
}

// ---- not called by the game itself

bool HeldBallChoice::IsSameOrder(const KXAction* action) const { return action && IsSameOrder(action->Actor); }
bool HeldBallChoice::IsSameOrder(const KXActor* actor) const {
    return actor && actor->Info()->eDefensePos == m_fielder.GetDefensePos();
}
KXActionDefender* HeldBallChoice::GetDefenderToActor(const KXActor* actor) {
    return actor ? actor->GetAction<KXActionDefender>() : nullptr;
}
eBASE HeldBallChoice::GetBaseToOverRun() {
    const KXGameState& state = *Single::GameState();
    if (!Single::Judge()->m_bIsFlyOut) return state.GetGoalBaseOfFirster();
    const eBASE mainBase = state.GetBaseOfFirstMainSafe();
    if (mainBase != BASE_NONE && mainBase != BASE_HOME) return mainBase;
    return KXUtil::ErrorReturn(BASE_NONE, "코드체크필수!! 선두주자의 MainSafeBase가 없다는건 문제이다!!");
}
eBASE HeldBallChoice::GetBaseToFirstRuningRunner() {
    return KXHardKXT::GetNextBase(Single::GameState()->GetBaseOfFirstLine());
}
