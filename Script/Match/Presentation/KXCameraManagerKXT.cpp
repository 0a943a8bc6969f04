#include "Script/Match/Presentation/KXCameraManagerKXT.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXStep_HitsPlay.h"
#include "Script/Match/Step/KXStep_Loose.h"
#include "Script/Platform/Ads/AD.h"
#include "engine/ui/Touches.h"

KXCameraManagerKXT* Single::Camera() { return KXCameraManagerKXT::Instance(); }

void KXCameraManagerKXT::OnInitialize() {
    SetDontDestroy();
    m_pShots = CameraShots::Get();
    TheTouches().onPress.Add(Call<&KXCameraManagerKXT::OnPress>(this));
}
// A tap right after another one, without a frame between them, is no drag from there.
void KXCameraManagerKXT::OnPress(SceneObject*, bool isPressed) {
    if (isPressed) m_cCameraController.Touch({});
}
void KXCameraManagerKXT::Initialize() {
    PassCameraChange = false;
    m_CatchDefender = eDefensePosition::NONE;
    m_bResetCamera = true;
    m_iSimulViewIndex = 1;
    m_bMiniVIewCamear = m_blurred = m_bWinningRun = false;
    AllCloseMiniViewCamera();
    ForceSkipFade();
    m_cShake = {};
    CameraEventShake.Clear();
    CameraEventShake.Add(Call<&KXCameraManagerKXT::ShakeCurrentCamera>(this));
}

void KXCameraManagerKXT::InActiveCurrentCamera() {
    if (std::exchange(m_carriesListener, false)) Single::Sound()->ShiftListener(nullptr);
    m_eOldCameraStep = m_eCurrentCameraStep = m_eFilmedStep = eCameraStep::None;
    m_start = {};
    Initialize();
}

void KXCameraManagerKXT::ShiftListenerToCurrentCamera() {
    Single::Sound()->ShiftListener(&Object());
    m_carriesListener = true;
}

void KXCameraManagerKXT::SetCamera(eCameraStep step, SceneObject* target, Vec3 pos) {
    if (PassCameraChange || step <= eCameraStep::None || step >= eCameraStep::Max ||
        (step == m_eCurrentCameraStep && !m_bResetCamera) ||
        (step == eCameraStep::SimulMiniViewHitsPlay && !m_bSimulHitPlay))
        return;
    if (std::exchange(m_bResetCamera, false)) m_eFilmedStep = eCameraStep::None;
    m_eOldCameraStep = std::exchange(m_eCurrentCameraStep, step);
    m_eChangeWaitStep = eCameraStep::None;
    m_blurred = false;
    m_start.target = target;
    m_start.position = pos == Vec3{} ? std::nullopt : std::optional(pos);
    Platform::AD::SetGameAD(step);
    ChangeCamera(m_iSimulViewIndex);
}

// ---- the view of a simulated match

namespace {
constexpr std::string_view SavedCamera = "UserCameraInfo";
}

void KXCameraManagerKXT::SetSimulationPose(const KXCameraInfo& pose) {
    if (m_eCurrentCameraStep != eCameraStep::SimulationView) return;
    if (std::exchange(m_eFilmedStep, eCameraStep::SimulationView) != eCameraStep::SimulationView)
        m_cCameraController.StartDirection(*m_pShots->Of(eCameraStep::SimulationView), m_start);
    m_cCameraController.SetPose(pose);
}
void KXCameraManagerKXT::ChangeCamera(int id) {
    m_iSimulViewIndex = id;
    if (m_eCurrentCameraStep != eCameraStep::SimulationView) return;
    if (const CameraViewData* view = (TableOf<CameraViewPointTable>())[id])
        SetSimulationPose({view->Point, Quat::Euler(view->Rotate.x, view->Rotate.y, view->Rotate.z), view->FOV});
}
void KXCameraManagerKXT::SaveCameraInfo() const {
    if (m_eCurrentCameraStep != eCameraStep::SimulationView) return;
    const auto [at, turn, degrees] = m_cCameraController.GetPose(1);
    EncryptedPlayerPrefs::SetString(SavedCamera, Format("{0}/{1}/{2}/{3}/{4}/{5}/{6}/{7}", at.x, at.y, at.z, turn.x,
                                                        turn.y, turn.z, turn.w, degrees));
}
void KXCameraManagerKXT::LoadCameraInfo() {
    const std::string stored = EncryptedPlayerPrefs::GetString(SavedCamera);
    std::vector<float> n;
    for (std::string_view item : Split(stored, '/')) {
        const std::optional<double> number = ReadFloat(item);
        if (!number) return;
        n.push_back(static_cast<float>(*number));
    }
    if (n.size() == 8) SetSimulationPose({{n[0], n[1], n[2]}, {n[3], n[4], n[5], n[6]}, n[7]});
}

// ---- filming

// What the step of play asks for a moment later, so that there is one cut.
static eCameraStep GetStepToBattedBall() {
    switch (Single::GameStep()->GetCurrentStep()) {
    case eGameStep::FoulPlay: return KXStep_FoulPlay::GetFoulCamera();
    case eGameStep::HomeRunNormal: return eCameraStep::HomeRunPlay;
    default: return KXStep_HitsPlay::GetHitsPlayCamera();
    }
}

// A match that nobody plays is filmed from centre field. Off the bat the ball is soon out of that camera's sight.
eCameraStep KXCameraManagerKXT::GetStepToFilm() const {
    constexpr int ContactStays = 7;  // ticks of the pitch's shot after the ball is hit
    // The reliever walks up at once: a look at the plate would only flash up before him.
    if (Single::GameState()->GetActorToChangePitcher() && m_eFilmedStep != eCameraStep::None &&
        Single::GameStep()->IsCurrentStep({eGameStep::InPlayReady, eGameStep::ChangePitcher}))
        return m_eFilmedStep;
    eCameraStep step =
        m_eCurrentCameraStep == eCameraStep::None ? eCameraStep::StartGame_LeftTeam : m_eCurrentCameraStep;
    // In a home run this step is the beaten pitcher; in a steal it is the whole field.
    if (step == eCameraStep::StealPlay && Single::GameStep()->IsCurrentStep(eGameStep::StealPlay))
        return eCameraStep::HitsPlay;
    eMatchShot shot = m_pShots->Of(step)->kind;
    if (Single::GameInfo()->IsWatched() && (shot == eMatchShot::Batting || shot == eMatchShot::LookUp)) {
        step = eCameraStep::Cam01_2_RightHandler;
        shot = eMatchShot::Pitching;
    }
    const bool pitchIsOn = Shot() == eMatchShot::Pitching || Shot() == eMatchShot::Batting;
    const bool waits = shot != eMatchShot::LookUp && shot != eMatchShot::Path;  // a home run may stand still on the bat
    if (m_iHitTics > 0 && m_iHitTics < ContactStays && pitchIsOn && waits) return m_eFilmedStep;
    return shot == eMatchShot::Pitching && m_iHitTics >= ContactStays ? GetStepToBattedBall() : step;
}

void KXCameraManagerKXT::OnTick() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->IsSafeEngine() || !Single::GameState()) return;
    const KXBall* ball = engine->GetCurrentBall();
    // A liner may be caught before the step of play asks for its camera.
    const bool playIsOn = m_iHitTics > 0 && Single::GameStep()->IsCurrentStep(GameSteps::BallInPlay);
    m_iHitTics = playIsOn || (ball && ball->IsState(eBallState::HitToFly)) ? m_iHitTics + 1 : 0;
    if (const KXActionHitter* hitter = engine->GetActionToNowHitter(false)) m_start.leftHanded = hitter->IsLeftHand();
    FilmStep();
    const eCameraStep next = m_cCameraController.TakeRequest();
    // Who threw to the base is shown beside it, until the ball has left it.
    if (next != eCameraStep::None && Shot() == eMatchShot::Steal) AllCloseMiniViewCamera();
    SetCamera(next, m_start.target.Get());
    if (m_miniStep) m_miniController.FrameMove();
}

// A fly that is caught sends the runner back, and a third out on a forced runner voids the run. Until the runner is
// home, so does a tag at the plate, and a third out on anybody.
static bool CanPlayVoidRun(bool isRunnerHome) {
    constexpr float Reach = 18;  // metres from home: a throw from there is faster than the runner's last steps
    constexpr eBASE Bases[] = {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3};
    const KXGameState& state = *Single::GameState();
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!Single::GameStep()->IsCurrentStep(GameSteps::BallInPlay) || !ball) return false;
    const auto forced = std::ranges::count_if(Bases, [&](eBASE base) { return state.IsForceBase(base); });
    if (ball->IsFlyBall() || (!Single::Judge()->m_bIsFlyOut && state.m_iOutCount + forced >= 3)) return true;
    return !isRunnerHome &&
           ((state.Is2Out() && state.GetLineBaseCount() > 1) || ball->GetPositionToWorld().Flat().Length() < Reach);
}

// Who has hit the home run comes home, and his run wins. What some players perform there has its own shot.
static bool IsWinningHomeRun() {
    constexpr float Arrives = 8;  // metres from home
    const KXGameState& state = *Single::GameState();
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    if (!Single::GameStep()->IsCurrentStep(eGameStep::HomeRunAction) || !batter) return false;
    const bool isRunDue = state.IsSameScore() && !Single::Judge()->IsHomeInPlayer(batter->Info()->eOrderID);
    return (state.IsWinToAttacker() || isRunDue) && !batter->Info()->IsHomerunCelemony() &&
           batter->GetPosition(true).Flat().Length() < Arrives;
}

// From the last steps of the runner who brings the home team its victory until the match is over; when the play could
// still void his run, from when it can't.
bool KXCameraManagerKXT::IsWinningRunOn() const {
    const KXGameState& state = *Single::GameState();
    const KXGameStepManager& steps = *Single::GameStep();
    if (!state.IsLastInning() || !state.IsBottomInning() || steps.GetCurrentStep() > eGameStep::EndGame) return false;
    if (steps.IsCurrentStep(eGameStep::EndGame)) return m_bWinningRun;
    if (steps.IsCurrentStep(GameSteps::HomeRun)) return m_bWinningRun || IsWinningHomeRun();
    if (state.IsWinToAttacker())
        return m_bWinningRun || steps.IsCurrentStep(GameSteps::BallInPlay | StepSet{eGameStep::EndInning});
    // Once the half is over, a run that still waits is void, or counts within a tick.
    if (!state.IsSameScore() || (state.Is3Out() && !m_bWinningRun)) return false;
    // The umpire may count the run a little later.
    const bool isRunnerHome = !Single::Judge()->m_pScoreKeepInfo.empty();
    const KXActionHitter* runner = state.GetActionToLineBase(eBASE::BASE_3);
    const bool arrives = runner && runner->Actor->GetPosition(true).Flat().Length() < LastSteps;
    return (isRunnerHome || arrives) && (m_bWinningRun || !CanPlayVoidRun(isRunnerHome));
}

// A hit is played out. Where a fielder throws the ball now changes nothing until a runner sets off again.
bool KXCameraManagerKXT::IsPlayAtRest() const {
    const KXGameState& state = *Single::GameState();
    return Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay) &&
           (state.CheckToEndHitsPlay() || (m_iRestTics > 0 && !state.IsRunningRunner()));
}
bool KXCameraManagerKXT::IsBatterOnBase() const {
    const KXGameState& state = *Single::GameState();
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    return batter && state.IsSafeRunner(batter->Info()->eOrderID) && state.m_iOutCountToOneHitter == 0;
}

// Steps that share a row are one shot, without a cut between them.
void KXCameraManagerKXT::FilmStep() {
    constexpr int Lingers = 20;  // ticks on who holds the ball after the play has come to rest, unless he throws it
    const bool wonBefore = std::exchange(m_bWinningRun, IsWinningRunOn());
    if (m_bWinningRun) {
        if (!wonBefore) m_cCameraController.StartDirection(*m_pShots->Named("WinningRun"), {});
        m_eFilmedStep = eCameraStep::None;
        return m_cCameraController.FrameMove();
    }
    m_iRestTics = IsPlayAtRest() ? m_iRestTics + 1 : 0;
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    const bool throws = ball && ball->IsState(eBallState::Throw);
    const bool isCutDue = (throws || m_iRestTics > Lingers) && m_cCameraController.HasLasted();
    if (m_iRestTics > 0 && Shot() != eMatchShot::User && IsBatterOnBase() &&
        (isCutDue || Shot() == eMatchShot::OnBase)) {
        if (Shot() != eMatchShot::OnBase) {
            SetCamera(KXStep_HitsPlay::GetHitsPlayCamera(), m_start.target.Get());  // for a runner who goes on
            m_cCameraController.StartDirection(*m_pShots->Named("OnBase"), {});
        }
        m_eFilmedStep = eCameraStep::None;
        return m_cCameraController.FrameMove();
    }
    const eCameraStep step = GetStepToFilm(), before = std::exchange(m_eFilmedStep, step);
    const CameraShot& shot = *m_pShots->Of(step);
    const bool atBat = shot.kind == eMatchShot::Pitching || shot.kind == eMatchShot::Batting;
    const bool otherSide = atBat && shot.mirrors && m_start.leftHanded != m_cCameraController.IsLeftHanded();
    if (&shot == m_pShots->Of(before) && !otherSide && !m_start.position) return m_cCameraController.FrameMove();
    m_cCameraController.StartDirection(shot, m_start);
    m_start.position.reset();
}

void KXCameraManagerKXT::OnFrame() {
    m_cShake.Update(Time().Delta());
    m_fade.left = std::max(m_fade.left - Time().Delta(), 0.0f);
    if (Shot() == eMatchShot::User) m_cCameraController.Touch(TheTouches().FreeFingers());
    if (!m_carriesListener) return;
    const KXCameraInfo pose = m_cCameraController.GetPose(1);
    Place().SetPosition(pose.pos);
    Place().SetRotation(pose.rotate);
}

KXCameraInfo KXCameraManagerKXT::GetPose(float tickPart) const {
    KXCameraInfo pose = m_cCameraController.GetPose(tickPart);
    pose.pos += m_cShake.vOffset;
    return pose;
}

void KXCameraManagerKXT::FadeCamera(const KXCameraInfo& before, float seconds) {
    if (seconds > 0 && !RunningFade()) m_fade = {before, seconds, seconds};
}

// ---- mini views

void KXCameraManagerKXT::SetOnOffMiniCamera(bool on, eSmallCameraStep step) {
    m_bMiniVIewCamear = true;
    ChangeMiniCamera(step, on);
    m_bMiniVIewCamear = on;
}
void KXCameraManagerKXT::ChangeMiniCamera(eSmallCameraStep step, bool on) {
    if (!m_bMiniVIewCamear || (step == eSmallCameraStep::MiniViewHitsPlay && m_bSimulHitPlay)) return;
    if (!on) return AllCloseMiniViewCamera();
    if (std::exchange(m_miniStep, step) != step) ResetCamera(step);
}
void KXCameraManagerKXT::ResetCamera(eSmallCameraStep step) {
    if (m_miniStep == step) m_miniController.StartDirection(*m_pShots->Of(step), {});
}
std::optional<KXCameraInfo> KXCameraManagerKXT::GetMiniPose(float tickPart) const {
    return m_miniStep ? std::optional(m_miniController.GetPose(tickPart)) : std::nullopt;
}

// ---- shake

void KXCameraManagerKXT::ShakeCurrentCamera(float seconds) { m_cShake.shake = seconds; }
void CameraShake::Update(float seconds) {
    vOffset = {};
    if (shake <= 0) return;
    ShowDice scope;
    do {
        vOffset = {Dice().Between(-1.0f, 1.0f), Dice().Between(-1.0f, 1.0f), Dice().Between(-1.0f, 1.0f)};
    } while (vOffset.LengthSquared() > 1);
    vOffset *= shakeAmount;
    shake -= seconds * decreaseFactor;
}

// ---- views

bool KXCameraManagerKXT::IsInplayReadyForHitter() const {
    using enum eCameraStep;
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
    using enum eCameraStep;
    return IsInplayReadyForHitter() || IsStep(EnterHitter_LeftHander) || IsStep(EnterHitter_RightHander) ||
           IsStep(Pitcher_FromHitter);
}
bool KXCameraManagerKXT::IsInplayReadyForPitcher() const {
    using enum eCameraStep;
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
    using enum eCameraStep;
    return IsInplayReadyForPitcher() || IsStep(EnterPitcher_LeftHander) || IsStep(EnterPitcher_RightHander) ||
           IsStep(Pitcher_LeftHander) || IsStep(Pitcher_RightHander);
}

template class MonoSingleton<KXCameraManagerKXT>;
