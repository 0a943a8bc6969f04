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

    auto* table = Single::TableData()->GetTable<TeamTable>();
    if (!table) return KFSLocalization::Get(eString::Common_Popup_type5_error01);
    std::string failure;
    auto Check = [&](bool done, eString text) {
        if (!done) failure = KFSLocalization::Get(text);
    };
    TeamData *user = table->GetUserTeamData(), *opponent = table->GetOpponentTeamData();
    m_KXTeamUser = std::make_unique<KXTeam>();
    Check(m_KXTeamUser->CreateExercisePlayer(user, true), eString::Common_Popup_type5_error02);
    m_KXTeamOpponent = std::make_unique<KXTeam>();
    Check(m_KXTeamOpponent->CreateExercisePlayer(opponent, false), eString::Common_Popup_type5_error03);
    Check(m_KXTeamUser->CreateTeam(user), eString::Common_Popup_type5_error02);
    Check(m_KXTeamOpponent->CreateTeam(opponent), eString::Common_Popup_type5_error03);
    Check(!CheckDuplicationPlayer(), eString::Common_Popup_type5_error04);
    ExtractionStandardMinMaxGap();

    m_KXActorCtrl = std::make_unique<KXActorCtrlManager>();
    m_KXActorCtrl->Initialize();
    m_KXGameStep = std::make_unique<KXGameStepManager>();
    PacketData::eGameMode mode = Single::GameInfo()->m_eGameMode;
    m_KXGameStep->Initialize(mode);
    m_KXGameStep->StartGameStep(mode);

    Single::StrikeZone()->Initialize();
    Single::Camera()->Initialize();
    Single::Sound()->Initialize();
    Single::Sound()->SetWidgetToolsSoundVolume();
    Single::FrameReplay()->CreateSingleton();
    Single::Timer()->RealSetGameSpeed(1);
    return failure;
}

bool KXGameEngineKXT::BuildTeams() {  // both or none
    auto* table = Single::TableData()->GetTable<TeamTable>();
    auto user = std::make_unique<KXTeam>(), opponent = std::make_unique<KXTeam>();
    if (!user->CreateTeam(table->GetUserTeamData()) || !opponent->CreateTeam(table->GetOpponentTeamData())) {
        user->DestroyActor();
        opponent->DestroyActor();
        return false;
    }
    for (auto [oldTeam, newTeam] : {std::pair(&m_KXTeamUser, &user), std::pair(&m_KXTeamOpponent, &opponent)}) {
        if (*oldTeam) (*oldTeam)->DestroyActor();
        Runtime::Current().Retire(std::exchange(*oldTeam, std::move(*newTeam)));
    }
    return !CheckDuplicationPlayer();
}
bool KXGameEngineKXT::ReStartEngine(bool recreatesTeams) {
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
    if (recreatesTeams && !BuildTeams()) {
        KXUtil::LogError("The match can't begin again: a team could not be built");
        return m_bIsStartEngin = false;
    }
    for (KXTeam* team : {GetTeamToHome(), GetTeamToAway()}) {
        if (!team) continue;
        team->SetHelth100ToAllPlayer();
        team->Info()->Initialize();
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
    bool restarts = IsRestart;
    m_lFixedUpdateCount = m_lFixedUpdateCount == INT64_MAX - 1 ? 0 : m_lFixedUpdateCount + 1;
    if (restarts) ReStartEngine(false);
}
void KXGameEngineKXT::OnFrame() {
    if (m_bIsStartEngin && !GameStop::ShouldStop()) m_KXJudge->Update();
}

// ---- pause

namespace {
constexpr uint32_t BitOf(ePauseReason reason) { return 1u << static_cast<int>(reason); }
constexpr uint32_t MenuPauses = BitOf(ePauseReason::Option) | BitOf(ePauseReason::ChangePlayer);
}  // namespace

void KXGameEngineKXT::Pause(bool pause, ePauseReason reason) {
    SetPauseReasons(pause ? m_iPauseReasons | BitOf(reason) : m_iPauseReasons & ~BitOf(reason));
}
void KXGameEngineKXT::ResumeFromPeer() {
    Pause(false, ePauseReason::PeerThrow);
    Pause(false, ePauseReason::PeerCatch);
}
bool KXGameEngineKXT::IsPausedFor(ePauseReason reason) const { return (m_iPauseReasons & BitOf(reason)) != 0; }
bool KXGameEngineKXT::IsPausedByMenu() const { return (m_iPauseReasons & MenuPauses) != 0; }
void KXGameEngineKXT::SetPauseReasons(uint32_t reasons) {
    m_iPauseReasons = reasons;
    const bool pause = reasons != 0;
    if (pause == IsPause) return;
    KXUtil::Log("EnginePause : {0}/{1}", pause ? "True" : "False", reasons);
    IsPause = pause;
    HoldPlayers();
    PauseToTimer(pause);
}
void KXGameEngineKXT::ResumeAll() {
    m_bHoldsTeams = m_bHoldsJudge = false;
    SetPauseReasons(0);
    HoldPlayers();
}
void KXGameEngineKXT::PauseToTeam(bool pause) {
    m_bHoldsTeams = pause;
    HoldPlayers();
}
void KXGameEngineKXT::PauseToJudge(bool pause) {
    m_bHoldsJudge = pause;
    HoldPlayers();
}
void KXGameEngineKXT::HoldPlayers() {
    const bool pausesTeams = IsPause || m_bHoldsTeams, pausesJudge = IsPause || m_bHoldsJudge;
    for (KXTeam* team : {TeamUser(), TeamOpponent()})
        if (team && team->m_bIsPause != pausesTeams) team->Pause(pausesTeams);
    if (m_KXJudge && m_KXJudge->m_bIsPause != pausesJudge) m_KXJudge->Pause(pausesJudge);
}
void KXGameEngineKXT::PauseToTimer(bool pause) { pause ? Single::Timer()->PauseGame() : Single::Timer()->ResumeGame(); }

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
    for (KXTeam* team : {TeamUser(), TeamOpponent()})
        if (team) team->ToggleOffToAllActor();
}
void KXGameEngineKXT::SetFullHealth() {
    for (KXTeam* team : {TeamUser(), TeamOpponent()})
        if (team) team->SetFullHealth();
}
void KXGameEngineKXT::SetIngameProductionSpeed(float speed) {
    for (KXTeam* team : {TeamUser(), TeamOpponent()})
        if (team) team->ChangeControlSpeed(speed);
    Single::GameData()->Stadium()->SetStadiumAnimSpeed(speed);
}

namespace {
struct StatRange {
    float best, worst;
};
StatRange SpreadOf(const KXTeam* home, const KXTeam* away, float KXTeam::*best, float KXTeam::*worst) {
    return {std::max(home->*best, away->*best), std::min(home->*worst, away->*worst)};
}
void SetRunGaps(StatRange run) {
    KXGameData& data = *Single::GameData();
    data.m_vRunMinMaxGap = KXHardKXT::GetRunMinMaxGap(run.best, run.worst, false);
    data.m_vRunMinMaxGapOut = KXHardKXT::GetRunMinMaxGap(run.best, run.worst, true);
    data.m_vDefRunMinMaxGap = KXHardKXT::GetDEFRunMinMaxGap(run.best, run.worst, false);
    data.m_vDefRunMinMaxGapOut = KXHardKXT::GetDEFRunMinMaxGap(run.best, run.worst, true);
}
void SetThrowGaps(StatRange throwing) {
    KXGameData& data = *Single::GameData();
    data.m_vDefThrowMinMaxGap = KXHardKXT::GetThrowMinMaxGap(throwing.best, throwing.worst, false);
    data.m_vDefThrowMinMaxGapOut = KXHardKXT::GetThrowMinMaxGap(throwing.best, throwing.worst, true);
}
}  // namespace

void KXGameEngineKXT::ExtractionStandardMinMaxGap() {
    const KXTeam *home = GetTeamToHome(), *away = GetTeamToAway();
    if (!home || !away) return;
    auto Of = [&](float KXTeam::*bestStat, float KXTeam::*worstStat) {
        StatRange spread = SpreadOf(home, away, bestStat, worstStat);
        if (spread.worst == 0) spread.worst = 1;
        return spread;
    };
    SetRunGaps(Of(&KXTeam::m_fBestRunSpeed, &KXTeam::m_fWorstRunSpeed));
    SetThrowGaps(Of(&KXTeam::m_fBestThrowSpeed, &KXTeam::m_fWorstThrowSpeed));
    auto [best, worst] = Of(&KXTeam::m_fBestDefence, &KXTeam::m_fWorstDefence);
    KXGameData& data = *Single::GameData();
    data.m_vInfielderDefThrowErrorMinMaxGap = KXHardKXT::GetThrowErrorMinMaxGap(best, worst, false);
    data.m_vOutfielderDefThrowErrorMinMaxGap = KXHardKXT::GetThrowErrorMinMaxGap(best, worst, true);
    data.m_vInfieldDefErrorMinMaxGap = KXHardKXT::GetErrorMinMaxGap(best, worst, false);
    data.m_vOutfieldDefErrorMinMaxGap = KXHardKXT::GetErrorMinMaxGap(best, worst, true);
    data.m_vDefDelayCatchMinMaxGap = KXHardKXT::GetDelayCatchMinMaxGap(best, worst);
    data.m_vDefInfieldCatchSpeedMinMaxGap = KXHardKXT::GetInfieldCatchinMaxGap(best, worst);
    data.m_vDefOutfieldCatchSpeedMinMaxGap = KXHardKXT::GetOutfieldCatchinMaxGap(best, worst);
    data.m_vDefInfieldThrowSpeedMinMaxGap = KXHardKXT::GetInfieldThrowinMaxGap(best, worst);
    data.m_vDefOutfieldThrowSpeedMinMaxGap = KXHardKXT::GetOutfieldThrowinMaxGap(best, worst);
}
void KXGameEngineKXT::ReSetBalance() {  // the developer's overrides widen the spread
    const KXTeam *home = GetTeamToHome(), *away = GetTeamToAway();
    if (!home || !away) return;
    auto Widen = [](StatRange spread, Vec2 forced) {
        spread.best = std::max({spread.best, forced.x, forced.y});
        float low = std::min(forced.x, forced.y);
        if (low > 0 && low < spread.worst) spread.worst = low;
        if (spread.worst == 0) spread.worst = 30;
        return spread;
    };
    const KXHardKXT* hard = Single::Hard();
    SetRunGaps(Widen(SpreadOf(home, away, &KXTeam::m_fBestRunSpeed, &KXTeam::m_fWorstRunSpeed), hard->m_vRunSpeed));
    SetThrowGaps(
        Widen(SpreadOf(home, away, &KXTeam::m_fBestThrowSpeed, &KXTeam::m_fWorstThrowSpeed), hard->m_vThrowing));
}
bool KXGameEngineKXT::CheckDuplicationPlayer() const {
    const KXTeam *home = GetTeamToHome(), *away = GetTeamToAway();
    if (!home || !away) return false;
    for (const auto& [orderID, actor] : home->m_dicActorToEnter) {
        int64_t playerSeq = actor->Info()->PlayerSeq;
        if (!away->GetActorToPlayerSeq(playerSeq, true)) continue;
        return KXUtil::ErrorReturn(true,
                                   "양팀에 중복된 선수가 있습니다.!!(HomeTeamUID:{0}, AwayTeamUID:{1}, "
                                   "HomeTeamPlayerID:{2}, AwayTeamPlayerID:{3})",
                                   home->Info()->TeamUID, away->Info()->TeamUID, playerSeq, playerSeq);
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
bool KXGameEngineKXT::IsAttackToTeam(int64_t teamUID) const {
    const KXTeam* attack = GetTeamToAttack();
    return attack && attack->Info() && attack->Info()->TeamUID == teamUID;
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

KXActor* KXGameEngineKXT::GetActorToAttacker(eEnterOrder orderID) const {
    const KXTeam* team = GetTeamToAttack();
    return team ? team->GetActorToOrderID(orderID) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToAttacker(int64_t playerSeq) const {
    const KXTeam* team = GetTeamToAttack();
    return team ? team->GetActorToPlayerSeq(playerSeq, true) : nullptr;
}
KXActionHitter* KXGameEngineKXT::GetActionToAttacker(eEnterOrder orderID) const {
    const KXTeam* team = m_KXGameState ? GetTeamToAttack() : nullptr;
    return team ? team->GetActionToHitter(orderID) : nullptr;
}
KXActionHitter* KXGameEngineKXT::GetActionToAttacker(eOrderHitters order) const {
    const KXTeam* team = GetTeamToAttack();
    return team ? team->GetActionToHitterOrder(order) : nullptr;
}
KXAction* KXGameEngineKXT::GetActionToMyPlayer(eOrderHitters order) const {
    return m_KXTeamUser ? m_KXTeamUser->GetAction(m_KXTeamUser->GetEnterOrderToHitterOrder(order)) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToEnterPlayer(eEnterOrder orderID, bool isUser) const {
    const KXTeam* team = isUser ? TeamUser() : TeamOpponent();
    return team ? team->GetActorToOrderID(orderID) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToPlayerSeq(int64_t playerSeq) const {
    if (!m_KXTeamUser || !m_KXTeamOpponent) return nullptr;
    KXActor* actor = m_KXTeamUser->GetActorToPlayerSeq(playerSeq, true);
    return actor ? actor : m_KXTeamOpponent->GetActorToPlayerSeq(playerSeq, true);
}
KXActor* KXGameEngineKXT::GetActorToDefender(eEnterOrder orderID) const {
    const KXTeam* team = GetTeamToDefense();
    return team ? team->GetActorToOrderID(orderID) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToDefender(eDefensePosition position) const {
    const KXTeam* team = GetTeamToDefense();
    return team ? team->GetActorToDefenseID(position) : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToDefender(int64_t playerSeq, bool needsAction) const {
    const KXTeam* team = GetTeamToDefense();
    return team ? team->GetDefenderActorToPlayerSeq(playerSeq, needsAction) : nullptr;
}
KXActionDefender* KXGameEngineKXT::GetActionToDefender(eDefensePosition position) const {
    const KXTeam* team = GetTeamToDefense();
    return team ? team->GetActionToDefender(position) : nullptr;
}
KXActionDefender* KXGameEngineKXT::GetActionOutToDefender(eDefensePosition position) const {
    for (eDefensePosition middle : {eDefensePosition::BASE2, eDefensePosition::SHORTSTOP}) {
        KXActionDefender* relay = GetActionToDefender(middle);
        if (relay && relay->m_pRelayInfo.m_eDefPos == position) return relay;
    }
    return nullptr;
}
KXActionPitcher* KXGameEngineKXT::GetActionToPitcher() const {
    const KXActor* actor = GetActorToPitcher();
    return actor ? actor->GetAction<KXActionPitcher>() : nullptr;
}
KXActionCatcher* KXGameEngineKXT::GetActionToCatcher() const {
    const KXActor* actor = GetActorToDefender(eDefensePosition::CATCHER);
    return actor ? actor->GetAction<KXActionCatcher>() : nullptr;
}
KXActor* KXGameEngineKXT::GetActorToNowHitter(bool logsError) const {
    if (logsError && !m_KXTeamUser) KXUtil::LogError("GetActorToNowHitter m_KXTeamUser Null");
    if (logsError && !m_KXTeamOpponent) KXUtil::LogError("GetActorToNowHitter m_KXTeamOpponent Null");
    const KXTeam* team = GetTeamToAttack();
    return team ? team->NowHitter(logsError) : nullptr;
}
KXActionHitter* KXGameEngineKXT::GetActionToNowHitter(bool logsError) const {
    const KXActor* actor = GetActorToNowHitter(logsError);
    return actor ? actor->GetAction<KXActionHitter>() : nullptr;
}
bool KXGameEngineKXT::IsNowHitter() const { return GetTeamToAttack() && GetTeamToAttack()->IsNowHitter(); }

// ---- balls

KXBall* KXGameEngineKXT::GetCurrentBall() const { return m_KXJudge ? m_KXJudge->GetCurrentBall() : nullptr; }
KXBall* KXGameEngineKXT::CreateBall() { return m_KXJudge ? m_KXJudge->CreateBall() : nullptr; }
KXBall* KXGameEngineKXT::GetSimulBall(const KXBall* ball) {
    KXBall* simulation = m_KXJudge->GetSimulBall();
    simulation->Initialize();
    if (ball) simulation->CopyTo(ball);
    return simulation;
}
KXBall* KXGameEngineKXT::GetSaveSimulBall(const KXBall*) const { return m_KXJudge->GetSimulBall(); }

// ---- not called by the game itself

void KXGameEngineKXT::SetPauseToGameStep(bool pause) {
    if (m_KXGameStep) m_KXGameStep->SetPause(pause);
}
std::string KXGameEngineKXT::GetGameMode_TeamUID() const {
    std::string all;
    for (int64_t teamUID : TableOf<TeamTable>().GameMode_TeamUID()) all += std::to_string(teamUID) + " // ";
    return all;
}
bool KXGameEngineKXT::IsAttackToAway() const { return GetTeamToAway() && GetTeamToAway()->m_bIsAttacker; }

template class MonoSingleton<KXGameEngineKXT>;
