#include "Script/Match/Presentation/Look/MatchPicture.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Stadium/KXStadiumController.h"
#include "Script/Match/Engine/Stadium/KXStadiumObject.h"
#include "Script/Match/Presentation/Camera/CameraController.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Platform/Ads/AD.h"
#include "Script/Platform/Ads/Billboard.h"
#include "engine/render/Display.h"

namespace {

eDayTime HourOf(PacketData::eStadiumTimeZone zone) {
    switch (zone) {
    case PacketData::eStadiumTimeZone::Evening: return eDayTime::Evening;
    case PacketData::eStadiumTimeZone::Night: return eDayTime::Night;
    default: return eDayTime::Day;
    }
}

}  // namespace

void MatchPicture::OnCreate() {
    m_view = Object().Add<StadiumView>();
    m_board.emplace(Object());
    TheDisplay().overWorld.Add(Call<&MatchPicture::DrawFade>(this));
}
void MatchPicture::OnDestroy() {
    TheDisplay().overWorld.RemoveOwner(this);
    TheDisplay().effects = {};
}

void MatchPicture::OnTick() {
    if (!KXGameEngineKXT::Living() || !Single::GameState()) return;
    m_figures.Note(Single::Camera()->CutCount());
    m_ball.Note();
}

void MatchPicture::OnLate() {
    if (!TheDisplay().Draws() || !KXGameEngineKXT::Living() || !Single::GameStep()) return;
    const float seconds = Time().Delta();
    const KXStadiumController& stadium = *Single::GameData()->Stadium();
    StadiumPicture& picture = m_view->picture;
    m_camera.Film();
    picture.eye = m_camera.Eye();
    picture.time = HourOf(stadium.m_eTimeZone);
    picture.park = NameOf(stadium.m_eStadiumID);
    picture.figures.clear();
    picture.marks.clear();
    picture.billboards.clear();
    for (const Platform::Billboard* billboard : Platform::AD::ShownBillboards())
        picture.billboards.push_back({billboard->Degrees(), billboard->text});
    m_figures.Move(seconds);
    m_figures.AddTo(picture.figures);
    m_ball.Show(*m_view, seconds);
    m_board->Show(picture, seconds);
    const KXStadiumObject* objects = stadium.m_pObjects;
    const float passed = objects ? seconds * objects->m_fAnimSpeed : seconds;  // for all that moves in the stadium
    ShowCrowd(passed);
    ShowSky(passed);
    TurnHead();
    ShowHomeRun();
    ShowEnd();
    m_replay.Film(picture);
    ShowFlight();
    ClearTheView();
    if (!m_shadows) m_shadows.emplace();
    m_shadows->Apply(picture);
    const KXGameEngineKXT& match = *Single::Engine();
    const bool behindMenu = match.IsPausedFor(ePauseReason::Option) || match.IsPausedFor(ePauseReason::ChangePlayer);
    TheDisplay().effects.blur = behindMenu || Single::Camera()->IsBlurred() ? 1 : 0;
}

void MatchPicture::DrawMiniView(Canvas& canvas, Rect place, float cornerRadius) {
    if (const auto pose = Single::Camera()->GetMiniPose(Time().TickPart()))
        m_view->DrawAside(canvas, m_camera.EyeOf(*pose), place, {{}, cornerRadius});
}
void MatchPicture::DrawFade(Canvas& canvas) {
    if (const auto* fade = Single::Camera()->RunningFade())
        m_view->DrawAside(canvas, m_camera.EyeOf(fade->pose), {0, 0, canvas.Width(), Canvas::Height},
                          {Color().WithAlpha(fade->left / fade->seconds)});
}

void MatchPicture::ShowCrowd(float seconds) {
    constexpr float RisesIn = 0.4f, SettlesIn = 1.5f;  // seconds
    const KXSpectatorController* spectators = Single::GameData()->Stadium()->m_pSpectatorController;
    if (!spectators) return;
    StadiumPicture::Crowd& crowd = m_view->picture.crowd;
    crowd.present = spectators->Object().ActiveSelf();
    crowd.cheer = Clamp01(crowd.cheer + seconds / (spectators->m_bIsPlay ? RisesIn : -SettlesIn));
    crowd.beat = std::fmod(crowd.beat + seconds / spectators->GetLoopSeconds(), 1.0f);
}

void MatchPicture::ShowSky(float seconds) {
    const KXStadiumObject* objects = Single::GameData()->Stadium()->m_pObjects;
    if (!objects || !objects->m_pSky) return;
    const Vec3 side = objects->m_pSky->Place().Rotation() * Axis::Right;
    m_view->picture.cloudTurn = Atan2(-side.z, side.x) * RadToDeg;
    m_view->picture.sway += seconds;
}

void MatchPicture::ShowFlight() {
    StadiumPicture& picture = m_view->picture;
    StadiumPicture::Ball& ball = picture.ball;
    const eMatchShot shot = m_camera.Shot();
    const bool isPitch = ball.trail == eBallTrail::Pitch;
    ball.radius = isPitch ? 0 : m_camera.BallRadius(ball.at);
    if (shot == eMatchShot::Pitching && !isPitch) ball.trail = eBallTrail::None;  // it comes straight at the lens
    if (ball.trail == eBallTrail::HomeRun && !ball.shown && shot != eMatchShot::HomeRun) ball.trail = eBallTrail::None;
    const KXBall* flying = Single::Engine()->GetCurrentBall();
    ball.plumbLine = (shot == eMatchShot::Field || shot == eMatchShot::Outfield) && flying && flying->IsFlyBall();
    const auto fly = CameraController::GetFlyCatch();
    const bool bounces = shot == eMatchShot::Outfield && flying && flying->IsState(eBallState::HitToFly);
    if ((fly && ball.plumbLine) || bounces) {  // where a fielder meets it
        const Vec3 at = fly ? fly->at : Single::GameState()->GetCatchPosOfFirster().Flat();
        picture.marks.push_back({at, 0, 0.45f, "Sun", 1});
        picture.marks.push_back({at, 1.18f, 1.32f, "Sun", 1});
    }
}

// The match sends the batter off at once. In the shot from behind the plate he stays, since the trot begins with a cut.
void MatchPicture::ShowHomeRun() {
    constexpr float SunAbove = 0.24f;  // of its distance
    StadiumPicture& picture = m_view->picture;
    const int32_t id = MatchFigures::IdOf(Single::Engine()->GetActorToNowHitter(false));
    const auto batter = std::ranges::find(picture.figures, id, &StadiumPicture::Figure::id);
    const bool isBatting = batter != picture.figures.end() && batter->look.role == eFigureRole::Batter;
    if (isBatting) m_batter = *batter;
    if (m_camera.Shot() != eMatchShot::HomeRun) return picture.greatSun.reset();
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!picture.greatSun && ball && ball->IsState(eBallState::HitToFly))
        picture.greatSun = ball->HitFlyInfo().DecisionBoundPos().Flat().Normalized() + Axis::Up * SunAbove;
    if (!m_batter || m_batter->id != id || (isBatting && batter->pose.kind == ePoseKind::Swing)) return;
    m_batter->pose = {.kind = ePoseKind::Watch};
    if (batter != picture.figures.end()) picture.figures.erase(batter);
    picture.figures.push_back(*m_batter);
}

void MatchPicture::TurnHead() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || ball->GetBoundCount() > 0 ||
        !ball->IsStates({eBallState::HitToFly, eBallState::ErrorCatch, eBallState::PitchFly}))
        return;
    const KXActor* fielder = Single::Engine()->GetActorToDefender(Single::GameState()->GetCatchBallOfFirster());
    const auto* action = fielder ? fielder->GetAction<KXActionDefender>() : nullptr;
    if (!action || action->m_pRunInfo.m_eAimRun != eDefenderAimToRun::TrackingBall) return;
    const ActionState* state = action->GetStateInfo();
    if (!state || state->m_vHeadRotate == Vec4{} || !Single::Hard()->HeadRotate()) return;  // this movement forbids it
    const int32_t id = MatchFigures::IdOf(fielder);
    for (StadiumPicture::Figure& figure : m_view->picture.figures)
        if (figure.id == id) figure.pose.lookAt = m_ball.Place();
}

void MatchPicture::ShowEnd() {
    const KXGameState& state = *Single::GameState();
    if (Single::GameStep()->GetCurrentStep() < eGameStep::EndGame || state.IsSameScore() ||
        m_camera.Shot() == eMatchShot::WinningRun)  // there they cheer already
        return;
    // The last play may have left umpires and losers between the camera and the winner whom it shows.
    std::erase_if(m_view->picture.figures, [&](const StadiumPicture::Figure& figure) {
        return figure.look.role == eFigureRole::Umpire || figure.look.home != state.IsWinToHome();
    });
    for (StadiumPicture::Figure& figure : m_view->picture.figures) {
        const float beat = static_cast<float>(Time().Now()) * 1.6f + static_cast<float>(figure.id % 7) * 0.3f;
        figure.pose = {.kind = ePoseKind::Cheer, .phase = beat};
        figure.look.equipment = eEquipment::Cap;
        MatchFigures::Rejoice(figure);
    }
}

void MatchPicture::ClearTheView() {
    std::vector<StadiumPicture::Figure>& figures = m_view->picture.figures;
    std::erase_if(figures, [&](const StadiumPicture::Figure& figure) { return m_camera.IsInTheWay(figure); });
    for (StadiumPicture::Figure& figure : figures) {
        if (m_camera.IsCloseUp(figure)) {
            figure.look.mouth = figure.mood.value_or(figure.look.mouth);
            continue;
        }
        figure.look.eyesShut = false;  // each change of a look costs a mesh
        figure.look.name.clear();
    }
}

DESCRIBE(MatchPicture)
