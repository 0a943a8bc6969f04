#include "Script/Match/Engine/KXGameEngineKXT.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/GameStop.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXFrameReplayKXT.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Simulation/KXSimulator.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Session/KXSceneManagerKXT.h"

KXGameEngineKXT* Single::Engine() { return KXGameEngineKXT::Instance(); }

KXGameEngineKXT::KXGameEngineKXT() = default;
KXGameEngineKXT::~KXGameEngineKXT() = default;

// ---- life

void KXGameEngineKXT::ReleaseMatch() {  // whoever calls may stand in one of them
    Runtime& game = Runtime::Current();
    game.Retire(std::move(m_KXActorCtrl));
    game.Retire(std::move(m_KXGameStep));
    game.Retire(std::move(m_KXSimulator));
    game.Retire(std::move(m_KXCoach));
    game.Retire(std::move(m_KXTeamOpponent));
    game.Retire(std::move(m_KXTeamUser));
    game.Retire(std::move(m_KXJudge));
    game.Retire(std::move(m_KXRecorder));
    game.Retire(std::move(m_KXGameState));
}
void KXGameEngineKXT::OnDestroy() {
    m_bIsStartEngin = false;
    ReleaseMatch();
    MonoSingleton::OnDestroy();
}
void KXGameEngineKXT::DoDestroy() {
    KXUtil::LogError("KXGameEngineKXT DoDestroy");
    MonoSingleton::DoDestroy();
}

std::string KXGameEngineKXT::StartEngine() {
    Single::Scene()->m_eCurrentScene = eSceneType::InGame;
    m_bIsStartEngin = false;
    m_lFixedUpdateCount = 0;
    ResumeAll();
    KXPvPMgr::Instance()->Facts = {};
    ReleaseMatch();
    m_KXGameState = std::make_unique<KXGameState>();
    m_KXJudge = std::make_unique<KXJudge>();
    m_KXJudge->Initialize();
    m_KXCoach = std::make_unique<KXCoach>();
    m_KXCoach->Initialize();
    m_KXRecorder = std::make_unique<KXRecorder>();
    m_KXSimulator = std::make_unique<KXSimulator>();

    auto* pTable = Single::TableData()->GetTable<TeamTable>();
    if (!pTable) return KFSLocalization::Get(eString::Common_Popup_type5_error01);
    std::string strFailure;
    auto Check = [&](bool bDone, eString eText) {
        if (!bDone) strFailure = KFSLocalization::Get(eText);
    };
    TeamData *pUser = pTable->GetUserTeamData(), *pOpponent = pTable->GetOpponentTeamData();
    m_KXTeamUser = std::make_unique<KXTeam>();
    Check(m_KXTeamUser->CreateExercisePlayer(pUser, true), eString::Common_Popup_type5_error02);
    m_KXTeamOpponent = std::make_unique<KXTeam>();
    Check(m_KXTeamOpponent->CreateExercisePlayer(pOpponent, false), eString::Common_Popup_type5_error03);
    Check(m_KXTeamUser->CreateTeam(pUser), eString::Common_Popup_type5_error02);
    Check(m_KXTeamOpponent->CreateTeam(pOpponent), eString::Common_Popup_type5_error03);
    Check(!CheckDuplicationPlayer(), eString::Common_Popup_type5_error04);
    ExtractionStandardMinMaxGap();

    m_KXActorCtrl = std::make_unique<KXActorCtrlManager>();
    m_KXActorCtrl->Initialize();
    m_KXGameStep = std::make_unique<KXGameStepManager>();
    PacketData::eGameMode eMode = Single::GameInfo()->m_eGameMode;
    m_KXGameStep->Initialize(eMode);
    m_KXGameStep->StartGameStep(eMode);

    Single::StrikeZone()->Initialize();
    Single::Camera()->Initialize();
    Single::Sound()->Initialize();
    Single::Sound()->SetWidgetToolsSoundVolume();
    Single::FrameReplay()->CreateSingleton();
    Single::Timer()->RealSetGameSpeed(1);
    return strFailure;
}

bool KXGameEngineKXT::BuildTeams() {  // both or none
    auto* pTable = Single::TableData()->GetTable<TeamTable>();
    auto pUser = std::make_unique<KXTeam>(), pOpponent = std::make_unique<KXTeam>();
    if (!pUser->CreateTeam(pTable->GetUserTeamData()) || !pOpponent->CreateTeam(pTable->GetOpponentTeamData())) {
        pUser->DestroyActor();
        pOpponent->DestroyActor();
        return false;
    }
    for (auto [pOld, pNew] : {std::pair(&m_KXTeamUser, &pUser), std::pair(&m_KXTeamOpponent, &pOpponent)}) {
        if (*pOld) (*pOld)->DestroyActor();
        Runtime::Current().Retire(std::exchange(*pOld, std::move(*pNew)));
    }
    return !CheckDuplicationPlayer();
}
bool KXGameEngineKXT::ReStartEngine(bool bReCreateTeam) {
    IsRestart = false;
    m_iStandstillTic = 0;
    Single::Timer()->ClearTimeAllEvent();
    ResumeAll();
    if (m_KXGameState) m_KXGameState->InitToStartGame();
    KXUtil::Assert(m_KXJudge != nullptr, "[KXGameEngineKXT::ReStartEngine] Single.Judge is Null");
    m_KXJudge->DestoryJudge();
    m_KXJudge->Initialize();
    if (m_KXCoach) m_KXCoach->Initialize();
    if (m_KXSimulator) Runtime::Current().Retire(std::exchange(m_KXSimulator, std::make_unique<KXSimulator>()));
    if (bReCreateTeam && !BuildTeams()) {
        KXUtil::LogError("The match can't begin again: a team could not be built");
        return m_bIsStartEngin = false;
    }
    for (KXTeam* pTeam : {GetTeamToHome(), GetTeamToAway()}) {
        if (!pTeam) continue;
        pTeam->SetHelth100ToAllPlayer();
        pTeam->Info()->Initialize();
    }
    ExtractionStandardMinMaxGap();
    if (m_KXActorCtrl) m_KXActorCtrl->Initialize();
    if (m_KXGameStep) {
        m_KXGameStep->Initialize(Single::GameInfo()->m_eGameMode);
        m_KXGameStep->StartGameStep(Single::GameInfo()->m_eGameMode);
    }
    Single::Camera()->Initialize();
    Single::Sound()->Initialize();
    Single::Sound()->SetWidgetToolsSoundVolume();
    return true;
}

// ---- the tick

bool KXGameEngineKXT::IsRelayLost() const {
    const KXPvPMgr& relay = *KXPvPMgr::Instance();
    return KXHardKXT::IsPvPMode() && !relay.IsConnected() && !relay.Facts.pEndGame;
}

void KXGameEngineKXT::OnTick() {
    if (!m_bIsStartEngin || GameStop::ShouldStop() || IsPause || IsPvPAttackDelay() || IsRelayLost()) return;
    if (m_iStandstillTic > 0) {
        --m_iStandstillTic;
        return;
    }
    try {
        FrameMove();
    } catch (...) {  // a match that has lost its way doesn't go on; the loop reports what happened
        m_bIsStartEngin = false;
        throw;
    }
}
void KXGameEngineKXT::FrameMove() {
    Single::Timer()->FrameMove();
    Single::StrikeZone()->FrameMove();
    m_KXGameState->FrameMove();
    m_KXTeamUser->FrameMove();
    m_KXTeamOpponent->FrameMove();
    m_KXGameStep->FrameMove();
    m_KXJudge->FrameMove();
    bool bRestart = IsRestart;
    m_lFixedUpdateCount = m_lFixedUpdateCount == INT64_MAX - 1 ? 0 : m_lFixedUpdateCount + 1;
    if (bRestart) ReStartEngine(false);
}
void KXGameEngineKXT::OnFrame() {
    if (m_bIsStartEngin && !GameStop::ShouldStop()) m_KXJudge->Update();
}

// ---- pause

namespace {
constexpr uint32_t BitOf(ePauseReason eReason) { return 1u << static_cast<int>(eReason); }
constexpr uint32_t MenuPauses = BitOf(ePauseReason::Option) | BitOf(ePauseReason::ChangePlayer);
}  // namespace

void KXGameEngineKXT::Pause(bool bPause, ePauseReason eReason) {
    SetPauseReasons(bPause ? m_iPauseReasons | BitOf(eReason) : m_iPauseReasons & ~BitOf(eReason));
}
void KXGameEngineKXT::ResumeFromPeer() {
    Pause(false, ePauseReason::PeerThrow);
    Pause(false, ePauseReason::PeerCatch);
}
bool KXGameEngineKXT::IsPausedFor(ePauseReason eReason) const { return (m_iPauseReasons & BitOf(eReason)) != 0; }
bool KXGameEngineKXT::IsPausedByMenu() const { return (m_iPauseReasons & MenuPauses) != 0; }
void KXGameEngineKXT::SetPauseReasons(uint32_t iReasons) {
    m_iPauseReasons = iReasons;
    const bool bPause = iReasons != 0;
    if (bPause == IsPause) return;
    KXUtil::Log("EnginePause : {0}/{1}", bPause ? "True" : "False", iReasons);
    IsPause = bPause;
    HoldPlayers();
    PauseToTimer(bPause);
}
void KXGameEngineKXT::ResumeAll() {
    m_bHoldsTeams = m_bHoldsJudge = false;
    SetPauseReasons(0);
    HoldPlayers();
}
void KXGameEngineKXT::PauseToTeam(bool bPause) {
    m_bHoldsTeams = bPause;
    HoldPlayers();
}
void KXGameEngineKXT::PauseToJudge(bool bPause) {
    m_bHoldsJudge = bPause;
    HoldPlayers();
}
void KXGameEngineKXT::HoldPlayers() {
    const bool bTeams = IsPause || m_bHoldsTeams, bJudge = IsPause || m_bHoldsJudge;
    for (KXTeam* pTeam : {TeamUser(), TeamOpponent()})
        if (pTeam && pTeam->m_bIsPause != bTeams) pTeam->Pause(bTeams);
    if (m_KXJudge && m_KXJudge->m_bIsPause != bJudge) m_KXJudge->Pause(bJudge);
}
void KXGameEngineKXT::PauseToTimer(bool bPause) {
    bPause ? Single::Timer()->PauseGame() : Single::Timer()->ResumeGame();
}

namespace {
constexpr int DelayPeriod = 15;  // ticks: of so many the attacking client leaves out one, until the other has caught up
}  // namespace
bool KXGameEngineKXT::IsPvPAttackDelay() {
    if (!KXHardKXT::IsRealPvPMode() || !IsAttackToUser() || !m_KXGameStep->IsCurrentStep(eGameStep::HitsPlay))
        return false;
    if (--m_iPvPDelayTic > 0) return false;
    m_iPvPDelayTic = DelayPeriod;
    return --m_iPvPDelayCount >= 0;
}
void KXGameEngineKXT::ReSetPvPDelay() {
    m_iPvPDelayCount = ToInt(KXPvPMgr::Instance()->GetPingTime() / Clock::TickLength * 1.5f);
    m_iPvPDelayTic = DelayPeriod;
}

// ---- turns and players

void KXGameEngineKXT::ChangeTurns() {
    m_KXGameState->ChangeTurns();
    SetActorAction();
}
void KXGameEngineKXT::SetActorAction() {
    GetTeamToDefense()->ChangeAction(false);
    GetTeamToAttack()->ChangeAction(true);
}
void KXGameEngineKXT::SetCtrlModes() {
    GetTeamToDefense()->SetSingPvPActionDefender();
    GetTeamToAttack()->SetSingPvPActionAttack();
}
void KXGameEngineKXT::ToggleOffToAllActor() {
    for (KXTeam* pTeam : {TeamUser(), TeamOpponent()})
        if (pTeam) pTeam->ToggleOffToAllActor();
}
void KXGameEngineKXT::SetFullHealth() {
    for (KXTeam* pTeam : {TeamUser(), TeamOpponent()})
        if (pTeam) pTeam->SetFullHealth();
}
void KXGameEngineKXT::SetIngameProductionSpeed(float fSpeed) {
    for (KXTeam* pTeam : {TeamUser(), TeamOpponent()})
        if (pTeam) pTeam->ChangeControlSpeed(fSpeed);
    Single::GameData()->Stadium()->SetStadiumAnimSpeed(fSpeed);
}

namespace {
struct StatRange {
    float fBest, fWorst;
};
StatRange SpreadOf(const KXTeam* pHome, const KXTeam* pAway, float KXTeam::*pBest, float KXTeam::*pWorst) {
    return {std::max(pHome->*pBest, pAway->*pBest), std::min(pHome->*pWorst, pAway->*pWorst)};
}
void SetRunGaps(StatRange run) {
    KXGameData& data = *Single::GameData();
    data.m_vRunMinMaxGap = KXHardKXT::GetRunMinMaxGap(run.fBest, run.fWorst, false);
    data.m_vRunMinMaxGapOut = KXHardKXT::GetRunMinMaxGap(run.fBest, run.fWorst, true);
    data.m_vDefRunMinMaxGap = KXHardKXT::GetDEFRunMinMaxGap(run.fBest, run.fWorst, false);
    data.m_vDefRunMinMaxGapOut = KXHardKXT::GetDEFRunMinMaxGap(run.fBest, run.fWorst, true);
}
void SetThrowGaps(StatRange throwing) {
    KXGameData& data = *Single::GameData();
    data.m_vDefThrowMinMaxGap = KXHardKXT::GetThrowMinMaxGap(throwing.fBest, throwing.fWorst, false);
    data.m_vDefThrowMinMaxGapOut = KXHardKXT::GetThrowMinMaxGap(throwing.fBest, throwing.fWorst, true);
}
}  // namespace

void KXGameEngineKXT::ExtractionStandardMinMaxGap() {
    const KXTeam *pHome = GetTeamToHome(), *pAway = GetTeamToAway();
    if (!pHome || !pAway) return;
    auto Of = [&](float KXTeam::*pBest, float KXTeam::*pWorst) {
        StatRange spread = SpreadOf(pHome, pAway, pBest, pWorst);
        if (spread.fWorst == 0) spread.fWorst = 1;
        return spread;
    };
    SetRunGaps(Of(&KXTeam::m_fBestRunSpeed, &KXTeam::m_fWorstRunSpeed));
    SetThrowGaps(Of(&KXTeam::m_fBestThrowSpeed, &KXTeam::m_fWorstThrowSpeed));
    auto [fBest, fWorst] = Of(&KXTeam::m_fBestDefence, &KXTeam::m_fWorstDefence);
    KXGameData& data = *Single::GameData();
    data.m_vInfielderDefThrowErrorMinMaxGap = KXHardKXT::GetThrowErrorMinMaxGap(fBest, fWorst, false);
    data.m_vOutfielderDefThrowErrorMinMaxGap = KXHardKXT::GetThrowErrorMinMaxGap(fBest, fWorst, true);
    data.m_vInfieldDefErrorMinMaxGap = KXHardKXT::GetErrorMinMaxGap(fBest, fWorst, false);
    data.m_vOutfieldDefErrorMinMaxGap = KXHardKXT::GetErrorMinMaxGap(fBest, fWorst, true);
    data.m_vDefDelayCatchMinMaxGap = KXHardKXT::GetDelayCatchMinMaxGap(fBest, fWorst);
    data.m_vDefInfieldCatchSpeedMinMaxGap = KXHardKXT::GetInfieldCatchinMaxGap(fBest, fWorst);
    data.m_vDefOutfieldCatchSpeedMinMaxGap = KXHardKXT::GetOutfieldCatchinMaxGap(fBest, fWorst);
    data.m_vDefInfieldThrowSpeedMinMaxGap = KXHardKXT::GetInfieldThrowinMaxGap(fBest, fWorst);
    data.m_vDefOutfieldThrowSpeedMinMaxGap = KXHardKXT::GetOutfieldThrowinMaxGap(fBest, fWorst);
}
void KXGameEngineKXT::ReSetBalance() {  // the developer's overrides widen the spread
    const KXTeam *pHome = GetTeamToHome(), *pAway = GetTeamToAway();
    if (!pHome || !pAway) return;
    auto Widen = [](StatRange spread, Vec2 vForced) {
        spread.fBest = std::max({spread.fBest, vForced.x, vForced.y});
        float fLow = std::min(vForced.x, vForced.y);
        if (fLow > 0 && fLow < spread.fWorst) spread.fWorst = fLow;
        if (spread.fWorst == 0) spread.fWorst = 30;
        return spread;
    };
    const KXHardKXT* pHard = Single::Hard();
    SetRunGaps(Widen(SpreadOf(pHome, pAway, &KXTeam::m_fBestRunSpeed, &KXTeam::m_fWorstRunSpeed), pHard->m_vRunSpeed));
    SetThrowGaps(
        Widen(SpreadOf(pHome, pAway, &KXTeam::m_fBestThrowSpeed, &KXTeam::m_fWorstThrowSpeed), pHard->m_vThrowing));
}
bool KXGameEngineKXT::CheckDuplicationPlayer() const {
    const KXTeam *pHome = GetTeamToHome(), *pAway = GetTeamToAway();
    if (!pHome || !pAway) return false;
    for (const auto& [eOrder, pActor] : pHome->m_dicActorToEnter) {
        int64_t iPlayerSeq = pActor->Info()->PlayerSeq;
        if (!pAway->GetActorToPlayerSeq(iPlayerSeq, true)) continue;
        return KXUtil::ErrorReturn(true,
                                   "양팀에 중복된 선수가 있습니다.!!(HomeTeamUID:{0}, AwayTeamUID:{1}, "
                                   "HomeTeamPlayerID:{2}, AwayTeamPlayerID:{3})",
                                   pHome->Info()->TeamUID, pAway->Info()->TeamUID, iPlayerSeq, iPlayerSeq);
    }
    return false;
}

// ---- sides

bool KXGameEngineKXT::IsAttackToUser() const { return m_KXGameState && m_KXGameState->m_bIsUserAttacker; }
KXTeam* KXGameEngineKXT::GetTeamToHome() const {
    return Single::GameInfo()->m_bIsHomeToUser ? TeamUser() : TeamOpponent();
}
KXTeam* KXGameEngineKXT::GetTeamToAway() const {
    return Single::GameInfo()->m_bIsHomeToUser ? TeamOpponent() : TeamUser();
}
bool KXGameEngineKXT::IsAttackToHome() const { return GetTeamToHome() && GetTeamToHome()->m_bIsAttacker; }
bool KXGameEngineKXT::IsAttackToTeam(int64_t iTeamUID) const {
    const KXTeam* pAttack = GetTeamToAttack();
    return pAttack && pAttack->Info() && pAttack->Info()->TeamUID == iTeamUID;
}
KXTeam* KXGameEngineKXT::GetTeamToWin() const {
    return m_KXGameState->IsWinToAttacker()    ? GetTeamToAttack()
           : m_KXGameState->IsLoseToAttacker() ? GetTeamToDefense()
                                               : nullptr;
}
KXTeam* KXGameEngineKXT::GetTeamToLose() const {
    return m_KXGameState->IsWinToAttacker()    ? GetTeamToDefense()
           : m_KXGameState->IsLoseToAttacker() ? GetTeamToAttack()
                                               : nullptr;
}

// ---- players

KXActor* KXGameEngineKXT::GetActorToAttacker(eEnterOrder eOrder) const {
    const KXTeam* pTeam = GetTeamToAttack();
    return pTeam ? pTeam->GetActorToOrderID(eOrder) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToAttacker(int64_t iPlayerSeq) const {
    const KXTeam* pTeam = GetTeamToAttack();
    return pTeam ? pTeam->GetActorToPlayerSeq(iPlayerSeq, true) : nullptr;
}
KXActionHitter* KXGameEngineKXT::GetActionToAttacker(eEnterOrder eOrder) const {
    const KXTeam* pTeam = m_KXGameState ? GetTeamToAttack() : nullptr;
    return pTeam ? pTeam->GetActionToHitter(eOrder) : nullptr;
}
KXActionHitter* KXGameEngineKXT::GetActionToAttacker(eOrderHitters eOrder) const {
    const KXTeam* pTeam = GetTeamToAttack();
    return pTeam ? pTeam->GetActionToHitterOrder(eOrder) : nullptr;
}
KXAction* KXGameEngineKXT::GetActionToMyPlayer(eOrderHitters eOrder) const {
    return m_KXTeamUser ? m_KXTeamUser->GetAction(m_KXTeamUser->GetEnterOrderToHitterOrder(eOrder)) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToEnterPlayer(eEnterOrder eOrder, bool bIsUser) const {
    const KXTeam* pTeam = bIsUser ? TeamUser() : TeamOpponent();
    return pTeam ? pTeam->GetActorToOrderID(eOrder) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToPlayerSeq(int64_t iPlayerSeq) const {
    if (!m_KXTeamUser || !m_KXTeamOpponent) return nullptr;
    KXActor* pActor = m_KXTeamUser->GetActorToPlayerSeq(iPlayerSeq, true);
    return pActor ? pActor : m_KXTeamOpponent->GetActorToPlayerSeq(iPlayerSeq, true);
}
KXActor* KXGameEngineKXT::GetActorToDefender(eEnterOrder eOrder) const {
    const KXTeam* pTeam = GetTeamToDefense();
    return pTeam ? pTeam->GetActorToOrderID(eOrder) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToDefender(eDefensePosition ePosition) const {
    const KXTeam* pTeam = GetTeamToDefense();
    return pTeam ? pTeam->GetActorToDefenseID(ePosition) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToDefender(int64_t iPlayerSeq, bool bCheckAction) const {
    const KXTeam* pTeam = GetTeamToDefense();
    return pTeam ? pTeam->GetDefenderActorToPlayerSeq(iPlayerSeq, bCheckAction) : nullptr;
}
KXActionDefender* KXGameEngineKXT::GetActionToDefender(eDefensePosition ePosition) const {
    const KXTeam* pTeam = GetTeamToDefense();
    return pTeam ? pTeam->GetActionToDefender(ePosition) : nullptr;
}
KXActionDefender* KXGameEngineKXT::GetActionOutToDefender(eDefensePosition ePosition) const {
    for (eDefensePosition eMiddle : {eDefensePosition::BASE2, eDefensePosition::SHORTSTOP}) {
        KXActionDefender* pRelay = GetActionToDefender(eMiddle);
        if (pRelay && pRelay->m_pRelayInfo.m_eDefPos == ePosition) return pRelay;
    }
    return nullptr;
}
KXActionPitcher* KXGameEngineKXT::GetActionToPitcher() const {
    const KXActor* pActor = GetActorToPitcher();
    return pActor ? pActor->GetAction<KXActionPitcher>() : nullptr;
}
KXActionCatcher* KXGameEngineKXT::GetActionToCatcher() const {
    const KXActor* pActor = GetActorToDefender(eDefensePosition::CATCHER);
    return pActor ? pActor->GetAction<KXActionCatcher>() : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToNowHitter(bool bErroLog) const {
    if (bErroLog && !m_KXTeamUser) KXUtil::LogError("GetActorToNowHitter m_KXTeamUser Null");
    if (bErroLog && !m_KXTeamOpponent) KXUtil::LogError("GetActorToNowHitter m_KXTeamOpponent Null");
    const KXTeam* pTeam = GetTeamToAttack();
    return pTeam ? pTeam->NowHitter(bErroLog) : nullptr;
}
KXActionHitter* KXGameEngineKXT::GetActionToNowHitter(bool bErroLog) const {
    const KXActor* pActor = GetActorToNowHitter(bErroLog);
    return pActor ? pActor->GetAction<KXActionHitter>() : nullptr;
}
bool KXGameEngineKXT::IsNowHitter() const { return GetTeamToAttack() && GetTeamToAttack()->IsNowHitter(); }

// ---- balls

KXBall* KXGameEngineKXT::GetCurrentBall() const { return m_KXJudge ? m_KXJudge->GetCurrentBall() : nullptr; }
KXBall* KXGameEngineKXT::CreateBall() { return m_KXJudge ? m_KXJudge->CreateBall() : nullptr; }
KXBall* KXGameEngineKXT::GetSimulBall(const KXBall* pBall) {
    KXBall* pSimul = m_KXJudge->GetSimulBall();
    pSimul->Initialize();
    if (pBall) pSimul->CopyTo(pBall);
    return pSimul;
}
KXBall* KXGameEngineKXT::GetSaveSimulBall(const KXBall*) const { return m_KXJudge->GetSimulBall(); }

// ---- not called by the game itself

void KXGameEngineKXT::SetPauseToGameStep(bool bPause) {
    if (m_KXGameStep) m_KXGameStep->SetPause(bPause);
}
std::string KXGameEngineKXT::GetGameMode_TeamUID() const {
    std::string strAll;
    for (int64_t iTeamUID : TableOf<TeamTable>().GameMode_TeamUID()) strAll += std::to_string(iTeamUID) + " // ";
    return strAll;
}
bool KXGameEngineKXT::IsAttackToAway() const { return GetTeamToAway() && GetTeamToAway()->m_bIsAttacker; }

template class MonoSingleton<KXGameEngineKXT>;
