// Substitutions that wait to be carried out, the home-run challenge, league points, the peer's umpire decisions,
// snapshots.
#include "Script/Framework/EventManager.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/Commands.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/StepEvents.h"
#include "Script/Records/Play.h"

// ---- registrations

void KXGameState::RegeditToChangeHitter(eEnterOrder newID) {
    if (newID != eEnterOrder::NONE) m_pChangeHitter = Single::Engine()->GetActorToAttacker(newID);
}
void KXGameState::RegeditToChangePitcher(eEnterOrder newID) {
    if (newID != eEnterOrder::NONE) m_pChangePitcher = Single::Engine()->GetActorToDefender(newID);
}
void KXGameState::RegeditToChangeRunner(eBASE base, eEnterOrder newID) {
    if (base == eBASE::BASE_NONE || newID == eEnterOrder::NONE) return;
    m_eChangeBase = base;
    m_pChangeRunner = Single::Engine()->GetActorToAttacker(newID);
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (pitcher && m_pChangeRunner) m_pChangeRunner->RecordToHitter.eWhoHitsPitcher = pitcher->Info()->PlayerSeq;
}
void KXGameState::RegeditToChangeExerciseHitter(KXActor* hitter) { m_pChangeHitter = hitter; }
void KXGameState::RegeditToChangeExercisePitcher(KXActor* pitcher) { m_pChangePitcher = pitcher; }
namespace {
KXActor* AnyExercisePlayer(const KXTeam* team) {
    if (!team || team->m_dicChangeToExercise.Empty()) return nullptr;
    return team->m_dicChangeToExercise
        .At(static_cast<size_t>(Dice().Below(static_cast<int>(team->m_dicChangeToExercise.Size()))))
        .second;
}
}  // namespace
void KXGameState::RegeditToChangePlayer(eEnterOrder outgoingID, KXActor* incoming, bool isAttacking) {
    if (outgoingID != eEnterOrder::NONE) Changes(isAttacking).Set(outgoingID, incoming);
}
KXActor* KXGameState::GetChangePlayer(eEnterOrder orderID, bool isAttacking) const {
    const Ref<KXActor>* actor = Changes(isAttacking).Find(orderID);
    return actor ? actor->Get() : nullptr;
}

// The coach registers his pinch hitter and reliever directly, the panels under the orderID of who leaves.
KXActor* KXGameState::GetActorToChangeHitter() const {
    if (!Single::GameStep() || Single::GameStep()->IsStepType(eGameStepType::ExerciseMode)) return m_pChangeHitter;
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    KXActor* substitute = hitter ? GetChangePlayer(hitter->Info()->eOrderID, true) : nullptr;
    return substitute ? substitute : m_pChangeHitter.Get();
}
KXActor* KXGameState::GetActorToChangePitcher() const {
    if (!Single::GameStep() || Single::GameStep()->IsStepType(eGameStepType::ExerciseMode)) return m_pChangePitcher;
    KXActor* substitute = GetChangePlayer(eEnterOrder::STARTTING_PITCHER_1, false);
    return substitute ? substitute : m_pChangePitcher.Get();
}
KXActor* KXGameState::GetActorToChangeOriRunner() const {
    return Single::Engine()->GetActorToAttacker(GetPlayerToMainSafeBase(m_eChangeBase));
}
bool KXGameState::IsDefenderChange() const {
    return std::any_of(m_dicChangeDefenderPlayer.begin(), m_dicChangeDefenderPlayer.end(), [](const auto& entry) {
        return entry.second && entry.second->Info()->eDefensePos != eDefensePosition::PITCHER;
    });
}
bool KXGameState::IsRunnerChange() const {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    eEnterOrder hitterID = hitter ? hitter->Info()->eOrderID : eEnterOrder::NONE;
    return std::any_of(m_dicChangeAttackerPlayer.begin(), m_dicChangeAttackerPlayer.end(),
                       [&](const auto& entry) { return entry.second && entry.second->Info()->eOrderID != hitterID; });
}

// ---- what the server announces

static eActorType RoleOf(const KXActor& player) {
    if (!player.Team->m_bIsAttacker)
        return player.Info()->eDefensePos == eDefensePosition::PITCHER ? eActorType::Pitcher : eActorType::Defender;
    return &player == Single::Engine()->GetActorToNowHitter(false) ? eActorType::Hitter : eActorType::Runner;
}
void KXGameState::RegisterServerChanges() {
    for (const auto& [teamUID, incomingSeqs] : m_lstInPlayer) {
        KXGameEngineKXT* engine = Single::Engine();
        KXTeam* team = nullptr;
        for (KXTeam* side : {engine->TeamUser(), engine->TeamOpponent()})
            if (side && side->Info() && side->Info()->TeamUID == teamUID) team = side;
        const std::vector<int64_t>* outgoingSeqs = m_lstOutPlayer.Find(teamUID);
        if (!team || !outgoingSeqs || outgoingSeqs->size() != incomingSeqs.size()) {
            if (!incomingSeqs.empty())
                KXUtil::LogError("The substitutions of team {0} name no team of the match or don't come in pairs",
                                 teamUID);
            continue;
        }
        for (size_t i = 0; i < incomingSeqs.size(); ++i) {
            KXActor *incoming = team->GetAll_ActorToPlayerSeq(incomingSeqs[i]), *outgoing = nullptr;
            if (team->m_bIsAttacker) {
                outgoing = team->GetAll_ActorToPlayerSeq((*outgoingSeqs)[i]);
            } else {
                for (const auto& [position, actor] : team->m_dicActorToDefPos)
                    if (actor->Info()->PlayerSeq == (*outgoingSeqs)[i]) outgoing = actor;
            }
            if (!incoming || !outgoing) {
                KXUtil::LogError("Player {0} can't replace {1}: the team lacks one of them", incomingSeqs[i],
                                 (*outgoingSeqs)[i]);
                continue;
            }
            KXUIDecisionEvent event;
            event.eUnit = eDecisionUnit::ChangePlayer;
            event.m_eChangePlayerType = RoleOf(*outgoing);
            event.m_pChangePlayerTo = outgoing;
            event.m_pChangePlayerFrom = incoming;
            EventManager::Instance().TriggerEvent(event);
            RegeditToChangePlayer(outgoing->Info()->eOrderID, incoming, team->m_bIsAttacker);
        }
    }
    m_lstInPlayer.Clear();
    m_lstOutPlayer.Clear();
}
void KXGameState::ChangePlayer() {
    RegisterServerChanges();
    auto Command = [](eActorType type, auto command, const KXActorCtrlArgs* arguments = nullptr) {
        Single::ActorCtrl()->Execute(type, static_cast<int>(command), arguments);
    };
    if (IsChangePlayer(eEnterOrder::STARTTING_PITCHER_1, false))
        Command(eActorType::Pitcher, eCtrlToPitcher::ChangePitcher);
    if (IsDefenderChange()) {
        const KXActorCtrlArgs args({eDefensePosition::PITCHER});
        Command(eActorType::Defender, eCtrlToDefender::ChangeDefender, &args);
    }
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    if (hitter && IsChangePlayer(hitter->Info()->eOrderID, true))
        Command(eActorType::Hitter, eCtrlToHitter::ChangeHitter);
    if (IsRunnerChange()) {
        Command(eActorType::Runner, eCtrlToRunner::StopAutoRunning);
        Command(eActorType::Runner, eCtrlToRunner::ChangeRunners);
    }
}

// ---- the home-run challenge

namespace {
bool Raise(int& best, int value) {
    if (value <= best) return false;
    best = value;
    return true;
}
}  // namespace

bool KXGameState::SelectBonus() {
    if (std::find(m_pBonusTimming.begin(), m_pBonusTimming.end(), m_iCHPitchCount) == m_pBonusTimming.end())
        return false;
    m_eBonus = static_cast<eChallengeHitBonus>(1 + Dice().Below(3));
    return true;
}
bool KXGameState::SetFlyScore(float distance) {
    m_iCHCurFlyScore = ToInt(distance);
    Raise(m_iCHMaxToFly, m_iCHCurFlyScore);
    return Raise(m_iBestFly, m_iCHCurFlyScore);
}
bool KXGameState::SetHumerun() { return Raise(m_iBestHomerun, ++m_iCHMaxHomerun); }
bool KXGameState::SetComboHumerun() {
    Raise(m_iCHMaxComboHomerun, ++m_iCHCurComboHomerun);
    return Raise(m_iBestComboHomerun, m_iCHMaxComboHomerun);
}
bool KXGameState::SetScoreToTotal() {
    if (m_iCHCurFlyScore == 0) return false;
    m_iCHTotalScore += m_iCHCurFlyScore + GetBonusToScore() + GetComboHomerunScore();
    return Raise(m_iBestScore, m_iCHTotalScore);
}

// ---- league points

void KXGameState::KXSuperLeaguePoint::Reset() {
    using enum eWriteRecordToBatter;
    dicSuperPoint.Clear();
    for (eWriteRecordToBatter record : {Hits, DoubleHits, TripleHits, HomerunHits, BasesOnBalls, RunsScored, Steal2Base,
                                        Steal3Base, Out, StrikeOut, Ball3StrikeOut, DoubleOutPlay, TripleOutPlay})
        dicSuperPoint.Set(record, 0);
}
void KXGameState::WriteSuperLeguePoint(eWriteRecordToBatter record, const KXActor* runner) {
    using enum eWriteRecordToBatter;
    eWriteRecordToBatter counter = None;
    bool ofBatting = true;
    switch (record) {
    case Hits:
    case DoubleHits:
    case TripleHits:
    case HomerunHits:
    case BasesOnBalls:
    case Steal2Base:
    case Steal3Base: counter = record; break;
    case StealBases: {
        eBASE base = runner && runner->Action ? runner->Action->GetInBase() : eBASE::BASE_NONE;
        counter = base == eBASE::BASE_2 ? Steal2Base : base == eBASE::BASE_3 ? Steal3Base : None;
        break;
    }
    case StrikeOut:
        counter = Is3BallThrowOut() ? Ball3StrikeOut : StrikeOut;
        ofBatting = false;
        break;
    case Ball3StrikeOut:
    case TripleOutPlay:
        counter = record;
        ofBatting = false;
        break;
    case Out: {
        int outs = Single::Judge()->m_iRunnerOutToAllCount;
        counter = outs == 3 ? TripleOutPlay : outs == 2 ? DoubleOutPlay : outs == 1 ? Out : None;
        ofBatting = false;
        break;
    }
    default: return;
    }
    if (ofBatting != m_bIsUserAttacker) return;
    if (int* count = m_cSuperLeaguePoint.dicSuperPoint.Find(counter)) ++*count;
}

// ---- the deadline of the peer's umpire decisions

void KXGameState::FrameMove_Defender() {
    if (PvPDicJudgeDecision.Empty()) return;
    auto decisions = PvPDicJudgeDecision;  // a fielder who applies one may change the list
    for (auto& [runnerID, decision] : decisions) {
        if (!decision || decision->bCheck || --decision->iForceDecisionTic > 0) continue;
        KXActionDefender* defender = Single::Engine()->GetActionToDefender(decision->eDefender);
        if (!defender) continue;
        decision->bCheck = true;
        defender->PvPJudgeDecisionOfCatchBall(decision.get());
    }
}

// ---- snapshots

std::unique_ptr<KXGameState> KXGameState::DeepCopy() const {
    auto copy = std::make_unique<KXGameState>();
    copy->CopyTo(this);
    return copy;
}
void KXGameState::CopyTo(const KXGameState* source) {
    if (!source) return;
    auto Take = [&](auto... field) { ((this->*field = source->*field), ...); };
    using S = KXGameState;
    Take(&S::m_eInning, &S::m_iInningCount, &S::m_iInningBegin, &S::m_bIsFirstInning, &S::m_bIsUserAttacker);
    Take(&S::m_eSimulPitchMode, &S::m_eSimulHitMode, &S::m_eSimulChangeMode, &S::m_eSimulCtrlShiftMode,
         &S::m_eAISimulCtrlShiftMode, &S::m_eSimulCtrlDefnederMode, &S::m_eSimulCtrlRunnerMode);
    Take(&S::m_iCHMaxPitchCount, &S::m_iCHPitchCount, &S::m_eBonus, &S::m_pBonusTimming, &S::m_iCHCurFlyScore,
         &S::m_iCHCurComboHomerun, &S::m_iCHTotalScore, &S::m_iCHMaxHomerun, &S::m_iCHMaxComboHomerun,
         &S::m_iCHMaxToFly, &S::m_iBestScore, &S::m_iBestHomerun, &S::m_iBestFly, &S::m_iBestComboHomerun);
    Take(&S::m_iShiftIndex, &S::m_iHitterCntOfInning, &S::m_eAutoState, &S::m_ePowerState, &S::m_eBuntState,
         &S::m_eKeepAutoState, &S::m_eKeepPowerState);
    Take(&S::m_dicMainSafeInfo, &S::m_dicSafeInfo, &S::m_dicLineInfo, &S::m_dicLastBaseInfo, &S::m_pRunners);
    Take(&S::m_iPitchCntPerOneHitter, &S::m_iOutCount, &S::m_iStrikeCount, &S::m_iBallCount, &S::m_iOutCountToOneHitter,
         &S::m_iScoreCountToOneHitter);
}

// ---- not called by the game itself

void KXGameState::RegeditToChangeExerciseHitter() { m_pChangeHitter = AnyExercisePlayer(Single::TeamUser()); }
void KXGameState::RegeditToChangeExercisePitcher() { m_pChangePitcher = AnyExercisePlayer(Single::TeamOpponent()); }
eEnterOrder KXGameState::GetEnterOrderFromChangePlayers(const KXActor* actor, bool isAttacking) const {
    for (const auto& [orderID, entry] : Changes(isAttacking))
        if (entry.Get() == actor) return orderID;
    return eEnterOrder::NONE;
}
