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

void KXGameState::RegeditToChangeHitter(eEnterOrder eChangePlayer) {
    if (eChangePlayer != eEnterOrder::NONE) m_pChangeHitter = Single::Engine()->GetActorToAttacker(eChangePlayer);
}
void KXGameState::RegeditToChangePitcher(eEnterOrder eChangePlayer) {
    if (eChangePlayer != eEnterOrder::NONE) m_pChangePitcher = Single::Engine()->GetActorToDefender(eChangePlayer);
}
void KXGameState::RegeditToChangeRunner(eBASE eBase, eEnterOrder eChangePlayer) {
    if (eBase == eBASE::BASE_NONE || eChangePlayer == eEnterOrder::NONE) return;
    m_eChangeBase = eBase;
    m_pChangeRunner = Single::Engine()->GetActorToAttacker(eChangePlayer);
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (pPitcher && m_pChangeRunner) m_pChangeRunner->RecordToHitter.eWhoHitsPitcher = pPitcher->Info()->PlayerSeq;
}
void KXGameState::RegeditToChangeExerciseHitter(KXActor* pHitter) { m_pChangeHitter = pHitter; }
void KXGameState::RegeditToChangeExercisePitcher(KXActor* pHitter) { m_pChangePitcher = pHitter; }
namespace {
KXActor* AnyExercisePlayer(const KXTeam* pTeam) {
    if (!pTeam || pTeam->m_dicChangeToExercise.Empty()) return nullptr;
    return pTeam->m_dicChangeToExercise
        .At(static_cast<size_t>(Dice().Below(static_cast<int>(pTeam->m_dicChangeToExercise.Size()))))
        .second;
}
}  // namespace
void KXGameState::RegeditToChangePlayer(eEnterOrder eChangePlayer, KXActor* pActor, bool bAttack) {
    if (eChangePlayer != eEnterOrder::NONE) Changes(bAttack).Set(eChangePlayer, pActor);
}
KXActor* KXGameState::GetChangePlayer(eEnterOrder eOrder, bool bAttack) const {
    const Ref<KXActor>* pActor = Changes(bAttack).Find(eOrder);
    return pActor ? pActor->Get() : nullptr;
}

// The coach registers his pinch hitter and reliever directly, the panels under the order of who leaves.
KXActor* KXGameState::GetActorToChangeHitter() const {
    if (!Single::GameStep() || Single::GameStep()->IsStepType(eGameStepType::ExerciseMode)) return m_pChangeHitter;
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    KXActor* pChange = pHitter ? GetChangePlayer(pHitter->Info()->eOrderID, true) : nullptr;
    return pChange ? pChange : m_pChangeHitter.Get();
}
KXActor* KXGameState::GetActorToChangePitcher() const {
    if (!Single::GameStep() || Single::GameStep()->IsStepType(eGameStepType::ExerciseMode)) return m_pChangePitcher;
    KXActor* pChange = GetChangePlayer(eEnterOrder::STARTTING_PITCHER_1, false);
    return pChange ? pChange : m_pChangePitcher.Get();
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
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    eEnterOrder eHitter = pHitter ? pHitter->Info()->eOrderID : eEnterOrder::NONE;
    return std::any_of(m_dicChangeAttackerPlayer.begin(), m_dicChangeAttackerPlayer.end(),
                       [&](const auto& entry) { return entry.second && entry.second->Info()->eOrderID != eHitter; });
}

// ---- what the server announces

static eActorType RoleOf(const KXActor& cPlayer) {
    if (!cPlayer.Team->m_bIsAttacker)
        return cPlayer.Info()->eDefensePos == eDefensePosition::PITCHER ? eActorType::Pitcher : eActorType::Defender;
    return &cPlayer == Single::Engine()->GetActorToNowHitter(false) ? eActorType::Hitter : eActorType::Runner;
}
void KXGameState::RegisterServerChanges() {
    for (const auto& [iTeamUID, listIn] : m_lstInPlayer) {
        KXGameEngineKXT* pEngine = Single::Engine();
        KXTeam* pTeam = nullptr;
        for (KXTeam* pSide : {pEngine->TeamUser(), pEngine->TeamOpponent()})
            if (pSide && pSide->Info() && pSide->Info()->TeamUID == iTeamUID) pTeam = pSide;
        const std::vector<int64_t>* pListOut = m_lstOutPlayer.Find(iTeamUID);
        if (!pTeam || !pListOut || pListOut->size() != listIn.size()) {
            if (!listIn.empty())
                KXUtil::LogError("The substitutions of team {0} name no team of the match or don't come in pairs",
                                 iTeamUID);
            continue;
        }
        for (size_t i = 0; i < listIn.size(); ++i) {
            KXActor *pIn = pTeam->GetAll_ActorToPlayerSeq(listIn[i]), *pOut = nullptr;
            if (pTeam->m_bIsAttacker) {
                pOut = pTeam->GetAll_ActorToPlayerSeq((*pListOut)[i]);
            } else {
                for (const auto& [ePosition, pActor] : pTeam->m_dicActorToDefPos)
                    if (pActor->Info()->PlayerSeq == (*pListOut)[i]) pOut = pActor;
            }
            if (!pIn || !pOut) {
                KXUtil::LogError("Player {0} can't replace {1}: the team lacks one of them", listIn[i], (*pListOut)[i]);
                continue;
            }
            KXUIDecisionEvent event;
            event.eUnit = eDecisionUnit::ChangePlayer;
            event.m_eChangePlayerType = RoleOf(*pOut);
            event.m_pChangePlayerTo = pOut;
            event.m_pChangePlayerFrom = pIn;
            EventManager::Instance().TriggerEvent(event);
            RegeditToChangePlayer(pOut->Info()->eOrderID, pIn, pTeam->m_bIsAttacker);
        }
    }
    m_lstInPlayer.Clear();
    m_lstOutPlayer.Clear();
}
void KXGameState::ChangePlayer() {
    RegisterServerChanges();
    auto Command = [](eActorType eType, auto eCommand, const KXActorCtrlArgs* pArgs = nullptr) {
        Single::ActorCtrl()->Execute(eType, static_cast<int>(eCommand), pArgs);
    };
    if (IsChangePlayer(eEnterOrder::STARTTING_PITCHER_1, false))
        Command(eActorType::Pitcher, eCtrlToPitcher::ChangePitcher);
    if (IsDefenderChange()) {
        const KXActorCtrlArgs args({eDefensePosition::PITCHER});
        Command(eActorType::Defender, eCtrlToDefender::ChangeDefender, &args);
    }
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    if (pHitter && IsChangePlayer(pHitter->Info()->eOrderID, true))
        Command(eActorType::Hitter, eCtrlToHitter::ChangeHitter);
    if (IsRunnerChange()) {
        Command(eActorType::Runner, eCtrlToRunner::StopAutoRunning);
        Command(eActorType::Runner, eCtrlToRunner::ChangeRunners);
    }
}

// ---- the home-run challenge

namespace {
bool Raise(int& iBest, int iValue) {
    if (iValue <= iBest) return false;
    iBest = iValue;
    return true;
}
}  // namespace

bool KXGameState::SelectBonus() {
    if (std::find(m_pBonusTimming.begin(), m_pBonusTimming.end(), m_iCHPitchCount) == m_pBonusTimming.end())
        return false;
    m_eBonus = static_cast<eChallengeHitBonus>(1 + Dice().Below(3));
    return true;
}
bool KXGameState::SetFlyScore(float fDistance) {
    m_iCHCurFlyScore = ToInt(fDistance);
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
    for (eWriteRecordToBatter eRecord :
         {Hits, DoubleHits, TripleHits, HomerunHits, BasesOnBalls, RunsScored, Steal2Base, Steal3Base, Out, StrikeOut,
          Ball3StrikeOut, DoubleOutPlay, TripleOutPlay})
        dicSuperPoint.Set(eRecord, 0);
}
void KXGameState::WriteSuperLeguePoint(eWriteRecordToBatter eRecord, const KXActor* pRunner) {
    using enum eWriteRecordToBatter;
    eWriteRecordToBatter eCounter = None;
    bool bOfBatting = true;
    switch (eRecord) {
    case Hits:
    case DoubleHits:
    case TripleHits:
    case HomerunHits:
    case BasesOnBalls:
    case Steal2Base:
    case Steal3Base: eCounter = eRecord; break;
    case StealBases: {
        eBASE eBase = pRunner && pRunner->Action ? pRunner->Action->GetInBase() : eBASE::BASE_NONE;
        eCounter = eBase == eBASE::BASE_2 ? Steal2Base : eBase == eBASE::BASE_3 ? Steal3Base : None;
        break;
    }
    case StrikeOut:
        eCounter = Is3BallThrowOut() ? Ball3StrikeOut : StrikeOut;
        bOfBatting = false;
        break;
    case Ball3StrikeOut:
    case TripleOutPlay:
        eCounter = eRecord;
        bOfBatting = false;
        break;
    case Out: {
        int iOuts = Single::Judge()->m_iRunnerOutToAllCount;
        eCounter = iOuts == 3 ? TripleOutPlay : iOuts == 2 ? DoubleOutPlay : iOuts == 1 ? Out : None;
        bOfBatting = false;
        break;
    }
    default: return;
    }
    if (bOfBatting != m_bIsUserAttacker) return;
    if (int* pCount = m_cSuperLeaguePoint.dicSuperPoint.Find(eCounter)) ++*pCount;
}

// ---- the deadline of the peer's umpire decisions

void KXGameState::FrameMove_Defender() {
    if (PvPDicJudgeDecision.Empty()) return;
    auto dicDecision = PvPDicJudgeDecision;  // a fielder who applies one may change the list
    for (auto& [eRunner, pDecision] : dicDecision) {
        if (!pDecision || pDecision->bCheck || --pDecision->iForceDecisionTic > 0) continue;
        KXActionDefender* pDefender = Single::Engine()->GetActionToDefender(pDecision->eDefender);
        if (!pDefender) continue;
        pDecision->bCheck = true;
        pDefender->PvPJudgeDecisionOfCatchBall(pDecision.get());
    }
}

// ---- snapshots

std::unique_ptr<KXGameState> KXGameState::DeepCopy() const {
    auto pCopy = std::make_unique<KXGameState>();
    pCopy->CopyTo(this);
    return pCopy;
}
void KXGameState::CopyTo(const KXGameState* pCopy) {
    if (!pCopy) return;
    auto Take = [&](auto... pField) { ((this->*pField = pCopy->*pField), ...); };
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
eEnterOrder KXGameState::GetEnterOrderFromChangePlayers(const KXActor* pActor, bool bAttack) const {
    for (const auto& [eOrder, pEntry] : Changes(bAttack))
        if (pEntry.Get() == pActor) return eOrder;
    return eEnterOrder::NONE;
}
