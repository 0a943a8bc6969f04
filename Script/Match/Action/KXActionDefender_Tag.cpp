// Tags, and what the umpire says of a catch: a fly caught, a runner forced out or safe.
#include "Script/Framework/EventManager.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/Play.h"

using enum eStateToDefender;
using namespace FielderHelpers;

namespace {
// Throws to a base before the pitch are no tag plays as long as nobody steals.
bool IsPickOff() { return Single::GameStep()->IsCurrentStep(eGameStep::CheckPlay) && !Single::Judge()->m_bIsSteal; }
// Drops whatever waits under the id before adding, so a second call starts the delay afresh with
// the new handler instead of leaving two events behind.
void Schedule(const std::string& id, Callback<> handler, int tics) {
    Single::Timer()->DelTimeEvent(id);
    Single::Timer()->AddTimeEvent(id, TimeEvent(std::move(handler), tics));
}
}  // namespace

// ---- a runner who runs past

void KXActionDefender::StandTagCheck() {
    // Picks one of three touches by where the fielder stands to the runner's path. Near the path
    // he takes TagTouch_Stand_F at once. Off it, the sign of the angle decides: below zero the
    // left touch follows after LeftDelay tics, otherwise TagTouch_Stand_R starts at once.
    constexpr float InFront = 0.45f, Fade = 0.2f;
    constexpr int LeftDelay = 4;
    const KXActionHitter* runner = GetRunnerAction(m_eStandTagTargetPlayer);
    if (!runner) return;
    const Vec3 ownPos = Actor->GetPosition(true), runnerPos = runner->Actor->GetPosition(true),
               facing = runner->Actor->GetDirection().Flat().Normalized();
    // The fielder's offset is projected on the facing to find the point of the path closest to
    // him. With the runner at 0 and the fielder 3 ahead and 0.4 to the side, the point lies 3
    // ahead and the distance is 0.4, below InFront, so he tags to the front. At 0.6 to the side
    // the angle would decide.
    const Vec3 nearest = runnerPos + facing * Dot(ownPos - runnerPos, facing);  // of his path
    if (Distance(ownPos, nearest) < InFront) {
        ChangeToState(TagTouch_Stand_F, Fade);
    } else if (KXPhysicsKXT::GetAngleToPosition(facing, ownPos - runnerPos, true) < 0) {
        const std::string touch = Format("ThrowEvent_{0}", NameOf(GetDefensePos()));
        // Schedule restarts the delay, so calling it while the event still waits would put the
        // touch off on each tick and it would not come as long as the runner stayed near.
        if (!Single::Timer()->IsTimeEvent(touch))  // every tick decides anew while the runner is near
            Schedule(touch, Call<&KXActionDefender::OnTimeEventToTouch_L>(this), LeftDelay);
    } else {
        ChangeToState(TagTouch_Stand_R, Fade);
    }
}
void KXActionDefender::OnTimeEventToTouch_L() {
    // He may have thrown the ball during the delay, so possession is asked again when the event
    // fires.
    if (IsHaveBall()) ChangeToState(TagTouch_Stand_L, 0.2f);
}

// Runs while the touch is played and does two separate things: it rules the tag if the runner is
// within reach, then looks at a booked throw whether or not there was a tag.
void KXActionDefender::OnFixedUpdateToStandTagTouch(int) {
    const eEnterOrder runnerID = m_eStandTagTargetPlayer;
    KXGameState& state = *Single::GameState();
    const KXActionHitter* runner = GetRunnerAction(runnerID);
    const bool inReach = runner && Distance(runner->Actor->GetPosition(true), Actor->GetPosition(true)) <
                                       KXHardKXT::GetDistToTagTouchInTarget();
    // Being in reach is not enough: a runner already home, one who is safe, one no longer on the
    // bases, or a pick-off without a steal gives no out.
    if (inReach && !Single::Judge()->IsHomeInPlayer(runnerID) && !IsPickOff() && state.IsRunner(runnerID) &&
        !state.IsSafeRunner(runnerID)) {
        // This touch happens away from a base, so no base is named. SetDecision then still shows
        // and voices the out, but no umpire at a base signals it.
        RuleTagOut(runnerID, eBASE::BASE_NONE);
        // Forgetting the target keeps the following ticks of the same touch from ruling on this
        // runner again.
        m_eStandTagTargetPlayer = eEnterOrder::NONE;
    }
    const Decision booked = HeldBallChoice(*this).CheckAIToBookingThrow(state.m_eBookingThrowBase);
    // An accepted throw uses up the booking. If the choice is a forced relay, the booked base is
    // kept.
    if (booked.bCheckOK && !booked.bForceRelay) state.m_eBookingThrowBase = eBASE::BASE_NONE;
    SetAnimToCatchedAction(booked, WhileBusy);
}
// Both ways end in Apply, but not at the same time. If NowDecision holds, the out counts
// immediately. Otherwise MeetRuling applies the stored ruling for this runner, not the one built
// here, or keeps this one as early if none is stored.
void KXActionDefender::RuleTagOut(eEnterOrder runnerID, eBASE base) {
    PacketData::pd_JudgeDecision decision;
    decision.eDecision = ePvPJudgeDecision::TagOut;
    decision.eOrder = runnerID;
    decision.eDefender = GetDefensePos();
    decision.eBase = base;
    if (NowDecision()) {
        Apply(decision);
    } else {
        PvPJudgeDecision(decision);
    }
}
// A touch that reached nobody still has its target set, so it is cleared here too.
void KXActionDefender::OnEndTagTouch(int, int) {
    m_eStandTagTargetPlayer = eEnterOrder::NONE;
    SetAnimIdleToStand();
}
void KXActionDefender::OnFixedUpdateToTagTouch(int) {
    // Nothing is done until RunningToTarget reports true; then the run is stopped and its data
    // reset.
    if (!RunningToTarget()) return;
    SetActionDataToTargetRunStop();
    m_pRunInfo.Initialize();
}

// ---- a runner who comes to the base

void KXActionDefender::WaitAnimToTag(eDirection tagDirection, eBASE base, eEnterOrder runnerID, int waitTics) {
    // The details wait here until the timer fires, since the handler takes no arguments. Each
    // defence position has one event id, so a later call replaces both the details and the waiting
    // event.
    m_pNextBaseTag = {false, base, runnerID, tagDirection};
    Schedule(Format("TagEvent_{0}", NameOf(GetDefensePos())), Call<&KXActionDefender::OnTimeEventToTag>(this),
             waitTics);
}
void KXActionDefender::OnTimeEventToTag() {
    SetAnimTag(m_pNextBaseTag.eTagDir, m_pNextBaseTag.m_eTagBase, m_pNextBaseTag.m_eTagRunner);
}
void KXActionDefender::SetAnimTag(eDirection tagDirection, eBASE base, eEnterOrder runnerID) {
    TimeScale = TagSpeed;
    if (tagDirection != eDirection::Left && tagDirection != eDirection::Right) {
        KXUtil::LogError("코드체크필수!! 베이스 태그명령인데 태그방향이 설정되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return;
    }
    ChangeToState(tagDirection == eDirection::Left ? TagOut_Left : TagOut_Right, 0.4f);
    // The touch begins closed. OnFixedUpdateToBaseTagging rules nothing until OnFrameUpdateBaseTag
    // opens it at frame 8.
    m_pBaseTagInfo = {false, base, runnerID, eDirection::None};
}
// With TimeScale 1 the limit is 12, so frame 11 is the last that counts. With 1.5 the limit is
// 12.5 and frame 12 counts as well.
void KXActionDefender::OnFrameUpdateBaseTag(int, int frame) {
    // He touches from frame 8 to 11. A quick tag passes the next frame in the same tick, before the runner is looked
    // for.
    m_pBaseTagInfo.m_bOnTaggin = frame >= 8 && static_cast<float>(frame) < 11 + TimeScale;
}
void KXActionDefender::OnEndAnimToBaseTag(int, int) {
    // SetAnimTag changed the speed for the tag; it goes back to normal before the idle animation
    // starts.
    TimeScale = 1;
    SetAnimIdle(eDefenderAimToWait::None);
}
void KXActionDefender::OnFixedUpdateToBaseTagging(int) {
    if (!CheckExcetionBaseTagging()) return;
    TaggingDecision();
    // Cleared after the first ruling, so that the remaining touch frames do not judge the same
    // runner again.
    m_pBaseTagInfo.Initialize();
}
// Returns true when the touch may be ruled on this tick: the runner still heads for the tagged
// base, the touch is open, and he is close enough. A false from the last two only means waiting
// for a later tick, while a changed base ends the tag.
bool KXActionDefender::CheckExcetionBaseTagging() {
    const KXActionHitter* runner = GetRunnerAction(m_pBaseTagInfo.m_eTagRunner);
    if (!runner) return false;
    if (runner->m_eBaseOfNext() != m_pBaseTagInfo.m_eTagBase) {  // he has turned round
        SetAnimIdle(eDefenderAimToWait::None);
        return false;
    }
    return CheckExceptionToBaseTag() && IsInDistanceToBaseTag(runner->Actor->GetPosition(true));
}
bool KXActionDefender::CheckExceptionToBaseTag() const {
    if (Single::GameStep()->IsCurrentStep(eGameStep::EndInning)) return false;  // the winning run was faster
    return m_pBaseTagInfo.m_bOnTaggin && m_pBaseTagInfo.m_eTagBase != eBASE::BASE_NONE &&
           m_pBaseTagInfo.m_eTagRunner != eEnterOrder::NONE;
}
bool KXActionDefender::IsInDistanceToBaseTag(Vec3 pos) const {
    // The reach is the actor height, and a runner exactly that far away is still touched.
    return Distance(Actor->GetPosition(true), pos) <= KXHardKXT::GetHeightToActor();
}
// Whoever SafePlayer finds at the base decides the call. If there is somebody, he is called safe
// and the tagged runner is not put out, even when the two differ. With nobody safe the tagged
// runner is out, except on a pick-off, where he himself is called safe.
ePvPJudgeDecision KXActionDefender::TaggingDecision() {
    const eBASE base = m_pBaseTagInfo.m_eTagBase;
    eEnterOrder safeID = SafePlayer(base);
    if (safeID == eEnterOrder::NONE && !IsPickOff()) {
        Single::Judge()->SetTagOut(m_pBaseTagInfo.m_eTagRunner, GetDefensePos(), base);
        SetDecision(eDecisionUnit::Out, m_pBaseTagInfo.m_eTagRunner, base);
        return ePvPJudgeDecision::TagOut;
    }
    if (safeID == eEnterOrder::NONE) safeID = m_pBaseTagInfo.m_eTagRunner;  // nobody is picked off
    Single::Judge()->SetSafeToTag(safeID, base);
    SetDecision(eDecisionUnit::Safe, safeID, base);
    return ePvPJudgeDecision::TagSafe;
}

// ---- the catch

void KXActionDefender::JudgeDecisionOfCatchBall(KXBall* ball, Vec3 actorPos, bool isOut, bool byStateBefore) {
    PacketData::pd_JudgeDecision decision;
    decision.eDefender = GetDefensePos();
    // The fly comes first because the ruling at the base branches on the judge's m_bIsFlyOut:
    // after a caught fly, runners must have gone back, otherwise they may be forced on.
    CheckFlyOut(ball, isOut, byStateBefore, decision);
    OtherJudgeDecisionOfCatchBall(actorPos, decision);
}
bool KXActionDefender::CheckFlyOut(KXBall* ball, bool isOut, bool byStateBefore,
                                   PacketData::pd_JudgeDecision& decision) {
    // byStateBefore chooses between the ball's earlier and present state. isOut makes the catch an
    // out regardless of that answer, and even without a ball.
    const bool isFly = ball && (byStateBefore ? ball->IsBeforeFlyBall() : ball->IsFlyBall());
    if (!isFly && !isOut) return false;
    if (Single::Judge()->m_bIsFoul) return false;  // a fumble in foul ground is called at once, and the ball is dead
    // The out belongs to the batter, looked up as the runner whose main base is home. If that
    // finds nobody, the engine's present hitter is taken.
    eEnterOrder runnerID = MainSafePlayer(eBASE::BASE_HOME);
    if (runnerID == eEnterOrder::NONE)
        if (const KXActor* hitter = Single::Engine()->GetActorToNowHitter()) runnerID = hitter->Info()->eOrderID;
    decision.eDecision = ePvPJudgeDecision::FlyOut;
    decision.eOrder = runnerID;
    if (NowDecision()) {
        Single::Judge()->SetFlyOut(runnerID, GetDefensePos());
        // First base serves here to pick the umpire who signals; SetFlyOut itself is given no
        // base.
        SetDecision(eDecisionUnit::Out, runnerID, eBASE::BASE_1);
        ExcuteSoundEffect_Catch();
        SetVibrate();
    }
    return true;
}
// Rules on the base the fielder stands in when he has the ball. False means he is in no base; true
// can also mean that there was nothing to call.
bool KXActionDefender::OtherJudgeDecisionOfCatchBall(Vec3 actorPos, PacketData::pd_JudgeDecision& decision) {
    using enum ePvPJudgeDecision;
    constexpr eEnterOrder Nobody = eEnterOrder::NONE;
    const eBASE base = GetInBase(actorPos);
    if (base == eBASE::BASE_NONE) return false;
    const eEnterOrder safeID = SafePlayer(base);
    ePvPJudgeDecision call = None;
    eEnterOrder runnerID = safeID;
    if (Single::Judge()->m_bIsFlyOut) {
        const eEnterOrder mainID = MainSafePlayer(base);
        // After a caught fly the base belongs to the runner who started from it. If he is the one
        // safe there, he is called safe; if the base has neither a safe runner nor an owner, both
        // are Nobody and no call is made.
        if (safeID == mainID) {
            call = safeID == Nobody ? None : ForceSafe;
        } else {
            const KXActionHitter* mainRunner = GetRunnerAction(mainID);
            // The owner is off his base. He is out by force unless he may already tag up, in which
            // case leaving was allowed. A runner from second who has not returned is thus out when
            // the ball is held at second.
            call = mainRunner && !mainRunner->IsPossibleTagUp() ? ForceOut : None;
            runnerID = mainID;
        }
    } else if (Single::GameState()->IsFullRunnerToPreviousBase(base, eBASE::BASE_HOME)) {
        // On a force play the base alone decides: a runner already safe keeps it, otherwise the
        // one forced towards it is out. If nobody is left to force, no call is made.
        if (safeID != Nobody) {
            call = ForceSafe;
        } else {
            runnerID = HeldBallChoice::GetRunnerToForceOutOfNoFly(base);
            call = runnerID == Nobody ? None : ForceOut;
        }
    } else if (safeID != Nobody) {
        // Without a force, holding the ball at the base puts nobody out; that takes a touch, which
        // is ruled elsewhere. Only the safe call can follow here.
        call = TagSafe;
    } else if (base == eBASE::BASE_HOME) {
        // At home with nobody safe, the runner who has come in is taken from the game state, and
        // he is called safe only while his actor is still active.
        runnerID = Single::GameState()->m_eHomeInRunner;
        const KXActor* actor = Single::Engine()->GetActorToAttacker(runnerID);
        call = actor && actor->IsActiveActor() ? TagSafe : None;
    }
    if (call == None) return true;
    decision.eDecision = call;
    decision.eOrder = runnerID;
    decision.eBase = base;
    if (NowDecision()) Apply(decision);
    return true;
}

// ---- what is seen and heard of a ruling

void KXActionDefender::Apply(const PacketData::pd_JudgeDecision& decision) {
    // Enters the ruling with the judge, then lets it be seen and heard. A decision outside the
    // five cases leaves before SetDecision, so nothing is shown for it.
    KXJudge& judge = *Single::Judge();
    const eEnterOrder runnerID = decision.eOrder;
    const eBASE base = decision.eBase;
    switch (decision.eDecision) {
    case ePvPJudgeDecision::FlyOut: judge.SetFlyOut(runnerID, GetDefensePos()); break;
    case ePvPJudgeDecision::TagOut: judge.SetTagOut(runnerID, GetDefensePos(), base); break;
    case ePvPJudgeDecision::ForceOut: judge.SetForceOut(runnerID, GetDefensePos(), base); break;
    case ePvPJudgeDecision::ForceSafe: judge.SetSafeToForce(runnerID, base); break;
    case ePvPJudgeDecision::TagSafe: judge.SetSafeToTag(runnerID, base); break;
    default: return;
    }
    const bool isSafe =
        decision.eDecision == ePvPJudgeDecision::ForceSafe || decision.eDecision == ePvPJudgeDecision::TagSafe;
    SetDecision(isSafe ? eDecisionUnit::Safe : eDecisionUnit::Out, runnerID, base);
}
void KXActionDefender::SetDecision(eDecisionUnit decision, eEnterOrder runnerID, eBASE base) {
    // A runner already noted as safe at this base is not announced again. Outs are not held back
    // this way.
    if (decision == eDecisionUnit::Safe && Single::Judge()->IsSafeInfo(runnerID, base)) return;
    KXUIDecisionEvent event;
    event.eUnit = decision;
    event.m_fShowTime = 1;
    event.m_pActor = Single::Engine()->GetActorToAttacker(runnerID);
    EventManager::Instance().TriggerEvent(event);
    ExcuteSoundReferee(decision);
    if (base == eBASE::BASE_NONE) return;
    if (decision == eDecisionUnit::Out) Single::Judge()->JudgeActionControl(GetJudgeType(base), eCtrlToJudge::BaseOut);
    if (decision == eDecisionUnit::Safe)
        Single::Judge()->JudgeActionControl(GetJudgeType(base), eCtrlToJudge::BaseSafe);
}
void KXActionDefender::ExcuteSoundReferee(eDecisionUnit decision) {
    ShowDice scope;
    const bool isFirst = KXUtil::RandomRange(1, 2) == 1;
    // An infield fly is an out for the batter, so it shares the two out voices.
    if (decision == eDecisionUnit::Out || decision == eDecisionUnit::InfieldFly)
        Single::Sound()->PlayOneShotSoundReferee(isFirst ? eSoundID::SoundReferee_Voice_Out_1
                                                         : eSoundID::SoundReferee_Voice_Out_2);
    if (decision == eDecisionUnit::Safe)
        Single::Sound()->PlayOneShotSoundReferee(isFirst ? eSoundID::SoundReferee_Voice_Safe_1
                                                         : eSoundID::SoundReferee_Voice_Safe_2);
}
eJudge KXActionDefender::GetJudgeType(eBASE base) {
    switch (base) {
    case eBASE::BASE_1: return eJudge::Base1;
    case eBASE::BASE_2: return eJudge::Base2;
    case eBASE::BASE_3: return eJudge::Base3;
    // Home belongs to the chief umpire. SetDecision returns before this call when there is no
    // base.
    default: return eJudge::Chief;
    }
}

// ---- rulings of the other client: applied once, when this client's play comes to the same moment

namespace {
// Runners may have touched a base here while the ruling was under way. What counts is how far the fielding client had
// seen them come: whoever is out, and at the last out of a half also the batter.
void TakeBasesGained(const PacketData::pd_JudgeDecision& ruling) {
    KXActionHitter *outRunner = Single::Engine()->GetActionToAttacker(ruling.eOrder),
                   *batter = Single::Engine()->GetActionToNowHitter();
    const bool forced = ruling.eDecision == ePvPJudgeDecision::ForceOut;
    // Other rulings, and those whose runner or batter cannot be found, leave the bases as this
    // client has them.
    if (!outRunner || !batter || (!forced && ruling.eDecision != ePvPJudgeDecision::TagOut)) return;
    if (ruling.eRunnerGained) outRunner->m_eBaseOfSafe(*ruling.eRunnerGained);
    // A reference, so the assignments below write straight into the batter's record.
    eBASE& batterBase = batter->Actor->RecordToHitter.eSafeBase;
    // A batter forced out has gained no base. If he was tagged out, or anyone is out with two outs
    // already, he gets the base sent with the ruling, or keeps his own if none was sent. With
    // fewer outs, another runner's out leaves him untouched.
    if (outRunner == batter && forced) batterBase = eBASE::BASE_NONE;
    else if (outRunner == batter || Single::GameState()->Is2Out())
        batterBase = ruling.eBatterGained.value_or(batterBase);
}
}  // namespace

void KXActionDefender::PvPJudgeDecision(const PacketData::pd_JudgeDecision& decision) {
    MeetRuling(decision.eOrder, &decision);
}
void KXActionDefender::PvPJudgeDecision(eEnterOrder runnerID) { MeetRuling(runnerID, nullptr); }
// Brings together a stored ruling and the moment this client's play reaches it. A stored one is
// applied and then marked with bCheck, so later calls for the runner do nothing. If none is
// stored, the moment is kept in PvPEarlyJudgeDecision.
void KXActionDefender::MeetRuling(eEnterOrder runnerID, const PacketData::pd_JudgeDecision* local) {
    if (runnerID == eEnterOrder::NONE) return;
    KXGameState& state = *Single::GameState();
    if (const auto* stored = state.PvPDicJudgeDecision.Find(runnerID)) {
        if (!*stored || (*stored)->bCheck) return;
        PvPJudgeDecisionOfCatchBall(stored->get());
        (*stored)->bCheck = true;
    } else {
        // The ruling is copied because local may point to a variable of the caller, as in
        // RuleTagOut. A null entry records that the moment came without a ruling of this client's
        // own.
        state.PvPEarlyJudgeDecision.Set(runnerID,
                                        local ? std::make_shared<PacketData::pd_JudgeDecision>(*local) : nullptr);
    }
}
void KXActionDefender::PvPJudgeDecisionOfCatchBall(const PacketData::pd_JudgeDecision* decision) {
    if (!decision) return;
    if (decision->eDecision ==
        ePvPJudgeDecision::TagOut) {  // a runner who is farther away here is drawn to the fielder
        if (KXActor* runner = Single::Engine()->GetActorToAttacker(decision->eOrder)) {
            const Vec3 way = (Actor->GetPosition() - runner->GetPosition()).Flat();
            // Gaps up to 1 are left alone. A fielder 3 away along one ground axis and 4 along the
            // other gives a distance of 5 and a direction of 0.6 and 0.8.
            if (way.Length() > 1) {
                runner->m_fRunnerRevision = way.Length();
                runner->m_vRunnerRevision = way.Normalized();
            }
        }
    }
    // Comes before Apply because it asks whether there are two outs, which must be the count
    // before this out is entered.
    TakeBasesGained(*decision);
    Apply(*decision);
    // What follows belongs to a caught fly: the catch effects, which Apply does not give, and the
    // runners' right to tag up.
    if (decision->eDecision != ePvPJudgeDecision::FlyOut) return;
    ExcuteSoundEffect_Catch();
    SetVibrate();
    for (eEnterOrder runnerID : Single::GameState()->GetRunnerInfo()) {
        KXActionHitter* runner = GetRunnerAction(runnerID);
        if (!runner || runner->IsPossibleTagUp()) continue;
        const bool stands = runner->IsState(eStateToRunner::Stand_Idle1) ||
                            runner->IsState(eStateToRunner::Stand_Idle2) ||
                            runner->IsState(eStateToRunner::Skill_Mirek_Ready);
        // Readies just those who stand still on their own main base. A runner on the move or away
        // from it gets no right to tag up here.
        if (stands && runner->IsInBase(runner->m_eBaseOfMainSafe())) runner->ReadyPossibleTagUp();
    }
}
