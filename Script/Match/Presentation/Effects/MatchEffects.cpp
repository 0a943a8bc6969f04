#include "Script/Match/Presentation/Effects/MatchEffects.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/Effects/BallEffects.h"
#include "Script/Match/Presentation/Effects/EffectPainter.h"
#include "Script/Match/Presentation/Look/MatchFigures.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/StepEvents.h"
#include "engine/render/Display.h"

namespace {

constexpr float TrailGap = 0.9f, SparkleGap = 2.5f;  // metres between what the ball leaves behind
constexpr float LeastBounce = 3;                     // metres a second: a ball that only rolls raises no dust
constexpr float MarkFrom = 0.4f, MarkSize = 0.3f;    // metres
constexpr float Party = 9, Pause = 0.45f;            // seconds: of a home run's fireworks, between two of them
constexpr float RunsInto = 6.5f;                     // metres before a runner: paper takes its time to fall
constexpr float FireworksAway = 170;                 // metres
constexpr float GlowFades = 0.7f;                    // seconds

// Nothing is celebrated against the player. A match that is only watched has no side.
bool IsWelcomeHomeRun() { return Single::GameInfo()->IsWatched() || Single::Engine()->IsAttackToUser(); }

}  // namespace

void MatchEffects::OnCreate() {
    Object().Add<EffectPainter>();
    EventManager::Instance().AddHandler<OnBallMomentEvent>(Call<&MatchEffects::OnBall>(this));
    EventManager::Instance().AddHandler<OnMatchMomentEvent>(Call<&MatchEffects::OnMoment>(this));
}
void MatchEffects::OnDisable() { TheDisplay().effects = {}; }

void MatchEffects::OnTick() {
    if (!TheDisplay().Draws() || !KXGameEngineKXT::Living() || !Single::GameState()) return;
    ShowDice scope;
    if (KXBall* ball = Single::Engine()->GetCurrentBall()) {
        m_skills.Follow(*ball);
        m_trail = ball->IsActive() && ball->IsRender() ? BallEffects::GetTrail(*ball) : std::string_view();
    }
    const eGameStep step = Single::GameStep()->GetCurrentStep(), before = std::exchange(m_step, step);
    if (step == before) return;
    if (step == eGameStep::HomeRunAction && IsWelcomeHomeRun()) m_party = Party;
    if (step == eGameStep::EndGame) m_party = Single::GameState()->IsWelcomeEnd() ? Party : 0;
    if (!GameSteps::HomeRun.Has(step) && step < eGameStep::EndGame) m_party = 0;
    if (step == eGameStep::EnterHitter) EffectShow::End("Fx_Shower");  // the next pitch is seen without paper before it
}

void MatchEffects::OnMoment(const OnMatchMomentEvent& event) {
    constexpr eCommonEffect Frozen = eCommonEffect::Fx_HomeRun_Nodoubt_1;
    constexpr Vec3 FrozenAt{0, 0.797f, -0.444f};
    ShowDice scope;
    if (event.eMoment == eMatchMoment::HomeRunFrozen)
        Single::Effect()->PlayEffectCommon(Frozen, FrozenAt, Quat{}, NameOf(Frozen));
    if (event.eMoment != eMatchMoment::HomeRunFlies) return;
    Single::Effect()->StopCommonEffect(Frozen);
    m_glow = 1;
}

void MatchEffects::OnBall(const OnBallMomentEvent& event) {
    if (!TheDisplay().Draws()) return;
    ShowDice scope;
    KXBall& ball = *event.pBall;
    switch (event.eMoment) {
    case eBallMoment::Hit: return BallEffects::ExcuteEffects(ball);
    case eBallMoment::Bound:
        SkillBallEffects::OnBound(event);
        if (!ball.IsState(eBallState::HitToFly) || ball.GetSpeed() <= LeastBounce) return;
        if (ball.HitFlyInfo().IsDecisionToHomerun() && ball.HitFlyInfo().IsFirstBound() && IsWelcomeHomeRun())
            m_party = Party;
        return BallEffects::ExecuteEffect_BallBound_FenceBound(event.eCollider, event.vPos);
    case eBallMoment::Catch:
        BallEffects::ToggleBallFocusEffect();
        if (m_view) EffectShow::Play("Fx_Catch", m_view->GloveOf(MatchFigures::IdOf(ball.GetAttachActor())));
        return;
    case eBallMoment::Throw: return BallEffects::ToggleBallFocusEffect();
    }
}

void MatchEffects::OnLate() {
    if (!TheDisplay().Draws()) return;
    if (!m_view) m_view = First<StadiumView>();
    if (!m_view) return;
    const StadiumPicture::Ball& ball = m_view->picture.ball;
    if (ball.shown && !m_trail.empty() &&
        Distance(ball.at, m_left) > (m_trail == "Fx_Sparkle" ? SparkleGap : TrailGap)) {
        EffectShow::Play(m_trail, ball.at);
        m_left = ball.at;
    }
    if (ball.shown && ball.trail == eBallTrail::Hit && ball.at.y > MarkFrom)  // where it is over the ground
        m_view->picture.marks.push_back({ball.at.Flat(), 0, MarkSize * Clamp(ball.at.y - 1, 0.6f, 2.0f), "Ink", 0.35f});
    m_glow = std::max(m_glow - Time().Delta() / GlowFades, 0.0f);
    TheDisplay().effects.bloom = m_glow;
    if (m_party > 0) Celebrate(Time().Delta());
}

// Fireworks behind the stands, and paper that comes down on whoever is looked at.
void MatchEffects::Celebrate(float seconds) {
    m_party -= seconds;
    if ((m_next -= seconds) > 0) return;
    m_next = Pause * m_dice.Between(0.6f, 1.5f);
    const StadiumPicture::Eye& eye = m_view->picture.eye;
    const Vec3 ahead = eye.rotation * Axis::Forward, aside = eye.rotation * Axis::Right;
    const Vec3 sky =
        eye.at.Flat() + ahead.Flat().Normalized() * FireworksAway + Axis::Up * m_dice.Between(34.0f, 62.0f);
    EffectShow::Play("Fx_Firework", sky + aside * m_dice.Between(-50.0f, 50.0f));
    const StadiumPicture::Figure* star = nullptr;
    float most = 0.97f;  // how well he stands in the middle of the picture
    for (const StadiumPicture::Figure& figure : m_view->picture.figures) {
        const float middle = Dot((figure.at + Axis::Up - eye.at).Normalized(), ahead);
        if (figure.look.role == eFigureRole::Umpire || middle < most) continue;
        most = middle;
        star = &figure;
    }
    if (!star) return;
    const Vec3 way = Quat::Euler(0, star->turn, 0) * Axis::Forward;
    EffectShow::Play("Fx_Shower", star->at + way * (star->pose.kind == ePoseKind::Run ? RunsInto : 0));
}

DESCRIBE(MatchEffects)
