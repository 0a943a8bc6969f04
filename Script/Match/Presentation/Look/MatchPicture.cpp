#include "Script/Match/Presentation/Look/MatchPicture.h"

#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXStadiumController.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/CameraController.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Platform/Ads/AD.h"
#include "Script/Platform/Ads/Billboard.h"
#include "engine/render/Display.h"

namespace {

constexpr float HandReach = 1.1f;
constexpr float HeldFor = 0.8f;               // seconds that the match holds a ball in the air before a home run flies
constexpr int JustHit = 10;                   // ticks
constexpr float LoadFrom = 16, LoadedAt = 4;  // metres of the pitch from the plate

eDayTime HourOf(PacketData::eStadiumTimeZone zone) {
    switch (zone) {
    case PacketData::eStadiumTimeZone::Evening: return eDayTime::Evening;
    case PacketData::eStadiumTimeZone::Night: return eDayTime::Night;
    default: return eDayTime::Day;
    }
}
StadiumPicture::Score LineScore(const KXTeam& team) {
    const KXGameState& state = *Single::GameState();
    StadiumPicture::Score score{Upper(LookOfTeam(team).name), {}};
    const int first = Single::HardValue()->i_MaxInning - static_cast<int>(Single::GameInfo()->m_eMaxInning);
    const int played = state.m_iInningCount + (!team.IsHome() || state.IsBottomInning() ? 1 : 0);
    for (int i = first; i < played; ++i) {
        const TeamRecordInfo* inning = team.Info()->dicRecordInfo.Find(i);
        score.innings.push_back(Format("{0}", inning ? inning->iScore : 0));
    }
    return score;
}
bool Flies(eBallState state) { return state != eBallState::None && state != eBallState::Attach; }

}  // namespace

void MatchPicture::OnCreate() { m_view = Object().Add<StadiumView>(); }

void MatchPicture::OnTick() {
    if (!KXGameEngineKXT::Living() || !Single::GameState()) return;
    m_figures.Note(Single::Camera()->CutCount());
    NoteBall();
}

void MatchPicture::NoteBall() {
    m_ballBefore = m_ballNow;
    KXBall* ball = Single::Engine()->GetCurrentBall();
    m_ballNow = {};
    const eGameStep step = Single::GameStep()->GetCurrentStep();
    const bool hit = ball && ball->IsState(eBallState::HitToFly);
    m_flew = !hit ? 0 : ball->IsActive() ? m_flew + 1 : m_flew;
    m_ballNow.held = hit && !ball->IsActive() && m_flew <= JustHit &&  // later it has landed
                     step >= eGameStep::HomeRunNormal && step <= eGameStep::HomeRunNodoubt3;
    if (!ball || !(ball->IsActive() || m_ballNow.held)) return;
    m_ballNow.state = ball->GetState();
    m_ballNow.trails = ball->IsTrailEnable();
    m_ballNow.shown = Flies(m_ballNow.state) && ball->IsRender();
    m_ballNow.holder = ball->IsAttach() ? MatchFigures::IdOf(ball->GetAttachActor()) : 0;
    m_ballNow.at = ball->GetPositionToWorld();
    if (m_ballBefore.state != m_ballNow.state && !m_ballBefore.shown) m_ballBefore.at = ball->GetBeforePosition();
}

void MatchPicture::OnLate() {
    if (!TheDisplay().Draws() || !KXGameEngineKXT::Living() || !Single::GameStep()) return;
    const float seconds = Time().Delta();
    StadiumPicture& picture = m_view->picture;
    m_figures.Move(seconds);
    picture.figures.clear();
    m_figures.AddTo(picture.figures);
    ShowBall(seconds);
    TurnHead();
    ShowScores();
    picture.billboards.clear();
    for (const Platform::Billboard* billboard : Platform::AD::ShownBillboards())
        picture.billboards.push_back({billboard->Degrees(), billboard->text});
    ShowEnd();
    m_replay.Film(picture);
    m_camera.Film();
    picture.eye = m_camera.Eye();
    picture.time = HourOf(Single::GameData()->Stadium()->m_eTimeZone);
    picture.ball.radius = picture.ball.trail != eBallTrail::Pitch ? m_camera.BallRadius() : 0;
    const bool fromPitch = m_camera.Shot() == eMatchShot::Pitching || m_camera.Shot() == eMatchShot::Batting;
    if (fromPitch && m_ballNow.state == eBallState::HitToFly) picture.ball.trail = eBallTrail::None;
    picture.marks.clear();
    if (const auto fly = CameraController::GetFlyCatch();
        fly && m_camera.Shot() == eMatchShot::Fly) {  // where it comes down
        picture.marks.push_back({fly->vPos, 0, 0.45f, "Sun", 1});
        picture.marks.push_back({fly->vPos, 1.18f, 1.32f, "Sun", 1});
    }
    ClearTheView();
}

void MatchPicture::ShowBall(float seconds) {
    StadiumPicture::Ball& ball = m_view->picture.ball;
    Vec3 at = Mix(m_ballBefore.at, m_ballNow.at, Time().TickPart());
    if (m_ballNow.state == eBallState::Pitch) m_hitFrom = at;
    m_heldFor = m_ballNow.held ? m_heldFor + seconds : 0;
    if (m_ballNow.held) at = Mix(m_hitFrom, at, Clamp01(m_heldFor / HeldFor));  // slowly off the bat
    if (m_ballNow.holder) {
        m_holder = m_ballNow.holder;
        for (StadiumPicture::Figure& figure : m_view->picture.figures) {
            if (figure.id != m_holder) continue;
            const ePoseKind kind = figure.pose.kind;
            figure.ballInHand =
                (kind == ePoseKind::Windup && figure.pose.phase > 0.4f) ||
                ((kind == ePoseKind::Throw || kind == ePoseKind::ThrowSide) && figure.pose.phase > 0.04f);
            at = figure.ballInHand ? m_view->HandOf(m_holder) : m_view->GloveOf(m_holder);
        }
        m_off = {};
    } else if (std::exchange(m_holder, 0)) {
        m_off = m_ball - at;  // it leaves the hand that is seen
        if (m_off.Length() > HandReach * 2) m_off = {};
    }
    m_off *= Exp(-9 * seconds);
    m_ball = at + m_off;
    ball.shown = m_ballNow.shown;
    ball.at = m_ball;
    ball.at.y = std::max(ball.at.y, 0.07f);
    ball.turn += seconds * 500;
    const bool pitch = m_ballNow.state == eBallState::Pitch || m_ballNow.state == eBallState::PitchFly;
    ball.trail = pitch                                                         ? eBallTrail::Pitch
                 : m_ballNow.state == eBallState::HitToFly && m_ballNow.trails ? eBallTrail::Hit
                                                                               : eBallTrail::None;

    // Batters load as the pitch comes; gloves reach for a ball that is near.
    if (!ball.shown) return;
    for (StadiumPicture::Figure& figure : m_view->picture.figures) {
        const ePoseKind kind = figure.pose.kind;
        if (pitch && kind == ePoseKind::BatWait && ball.at.z < LoadFrom) {
            figure.pose.kind = ePoseKind::BatLoad;
            figure.pose.phase = Clamp01((LoadFrom - ball.at.z) / (LoadFrom - LoadedAt));
        }
        if (pitch && figure.look.role == eFigureRole::Catcher && kind == ePoseKind::Crouch && ball.at.z < 3)
            figure.pose.kind = ePoseKind::CrouchCatch;
        const bool catches = (kind >= ePoseKind::CatchHigh && kind <= ePoseKind::Stretch) ||
                             kind == ePoseKind::CrouchCatch || kind == ePoseKind::Block;
        if (catches && Distance(figure.at + Axis::Up * 0.9f, ball.at) < HandReach * 1.6f) figure.pose.hand = ball.at;
    }
}

void MatchPicture::TurnHead() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || ball->GetBoundCount() > 0 ||
        !ball->IsStates({eBallState::HitToFly, eBallState::ErrorCatch, eBallState::PitchFly}))
        return;
    const KXActor* fielder = Single::Engine()->GetActorToDefender(Single::GameState()->GetCatchBallOfFirster());
    const auto* action = fielder ? fielder->GetAction<KXActionDefender>() : nullptr;
    if (!action || action->m_pRunInfo.m_eAimRun != eDefenderAimToRun::TrackingBall) return;
    const int32_t id = MatchFigures::IdOf(fielder);
    for (StadiumPicture::Figure& figure : m_view->picture.figures)
        if (figure.id == id) figure.pose.lookAt = m_ball;
}

void MatchPicture::ShowScores() {
    const KXGameState& state = *Single::GameState();
    const int now = (state.m_iInningCount * 2 + state.IsBottomInning()) * 10000 + state.GetTotalScoreToAway() * 100 +
                    state.GetTotalScoreToHome();
    if (now == std::exchange(m_scoresOf, now)) return;
    m_view->picture.scores = {LineScore(*Single::Engine()->GetTeamToAway()),
                              LineScore(*Single::Engine()->GetTeamToHome())};
}

void MatchPicture::ShowEnd() {
    const KXGameState& state = *Single::GameState();
    if (Single::GameStep()->GetCurrentStep() < eGameStep::EndGame || state.IsSameScore()) return;
    for (StadiumPicture::Figure& figure : m_view->picture.figures) {
        if (figure.look.role == eFigureRole::Umpire || figure.look.home != state.IsWinToHome()) continue;
        const float beat = static_cast<float>(Time().Now()) * 1.6f + static_cast<float>(figure.id % 7) * 0.3f;
        figure.pose = {ePoseKind::Cheer, beat, {}, {}, {}};
        figure.look.equipment = eEquipment::Cap;
    }
}

void MatchPicture::ClearTheView() {
    StadiumPicture& picture = m_view->picture;
    const Vec3 ahead = picture.eye.rotation * Axis::Forward;
    const float least = m_camera.Clear();
    std::erase_if(picture.figures, [&](const StadiumPicture::Figure& figure) {
        const float away = Dot(figure.at + Axis::Up - picture.eye.at, ahead);
        const bool umpire = figure.look.role == eFigureRole::Umpire;
        const bool inTheWay = (m_camera.LooksPastCatcher() &&
                               (figure.look.role == eFigureRole::Catcher || (umpire && figure.at.z < 0))) ||
                              (m_camera.Shot() == eMatchShot::Fly && umpire);
        return (away > -2 && away < least) || inTheWay;
    });
}

DESCRIBE(MatchPicture)
