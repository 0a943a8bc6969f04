#include "Script/Match/Presentation/Look/MatchBall.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/HitterRecords.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Presentation/Effects/BallEffects.h"
#include "Script/Match/Presentation/Look/MatchFigures.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

constexpr float HandReach = 1.1f;
constexpr int JustHit = 10;                   // ticks
constexpr int LateContact = 2;                // ticks past the plate: so long a late swing may still meet the pitch
constexpr float LoadFrom = 16, LoadedAt = 4;  // metres of the pitch from the plate
constexpr float HolderRingInner = 0.7f, HolderRingOuter = 0.85f;  // metres
constexpr float SpinPerMetre = 60;                                // degrees

bool IsKnuckleball(KXBall& ball) {
    return ball.IsState(eBallState::Pitch) && ball.PitchInfo().PitchType() == ePitchType::Knuckle;
}
bool IsPitch(eBallState state) { return state == eBallState::Pitch || state == eBallState::PitchFly; }

eBallTrail TrailOf(KXBall& ball) {
    if (!Single::HardValue()->b_IsTrailEffect) return eBallTrail::None;
    if (IsPitch(ball.GetState())) return eBallTrail::Pitch;
    if (!ball.IsTrailEnable()) return eBallTrail::None;  // a skill draws its own
    if (!ball.IsState(eBallState::HitToFly)) return eBallTrail::Throw;
    return ball.HitFlyInfo().IsDecisionToHomerun() ? eBallTrail::HomeRun : eBallTrail::Hit;
}

}  // namespace

MatchBall::MatchBall() { EventManager::Instance().AddHandler<OnBallMomentEvent>(Call<&MatchBall::OnBall>(this)); }

void MatchBall::OnBall(const OnBallMomentEvent& event) {
    if (event.eMoment == eBallMoment::Hit) {
        m_contact = BallEffects::GetContactPos(*event.pBall);
        m_sinceContact = m_flew = 0;
    }
    if (event.eMoment == eBallMoment::Bound && event.eCollider == eStadiumCollider::People) m_inStands = true;
}

void MatchBall::Note() {
    m_before = std::exchange(m_now, {});
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || !ball->IsState(eBallState::HitToFly)) {
        m_contact.reset();
        m_inStands = false;
    }
    if (!ball) return;
    if (m_contact) {
        ++m_sinceContact;
        m_flew += ball->IsActive() ? 1 : 0;
        m_now.frozen = !ball->IsActive() && m_flew <= JustHit &&  // later it has landed
                       Single::GameStep()->IsCurrentStep(GameSteps::HomeRunFlight);
    }
    if (m_contact && m_before.trail == eBallTrail::HomeRun && (m_inStands || (!ball->IsActive() && !m_now.frozen))) {
        m_now = {.at = m_before.at, .trail = eBallTrail::HomeRun};  // only its arc is left
        return;
    }
    if (!ball->IsActive() && !m_now.frozen) return;
    m_now.state = ball->GetState();
    m_now.trail = m_now.frozen ? eBallTrail::None : TrailOf(*ball);
    m_pastPlate = m_now.state == eBallState::PitchFly ? m_pastPlate + 1 : 0;
    const bool mayBeHit = m_pastPlate > 0 && m_pastPlate <= LateContact;
    m_now.shown = m_now.state != eBallState::None && !ball->IsAttach() && (ball->IsRender() || mayBeHit) && !m_inStands;
    const KXActor* holder = ball->IsAttach() ? ball->GetAttachActor() : nullptr;
    m_now.holder = MatchFigures::IdOf(holder);
    m_holderRinged = holder && holder->Model() && holder->Model()->IsBallCatchEffectOn() &&
                     Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay);
    m_now.at = ball->GetPositionToWorld();
    m_now.pitchFrame = ball->PitchInfo().m_iFrame;
    if (m_now.state == eBallState::Pitch && m_before.state == m_now.state && m_before.pitchFrame == m_now.pitchFrame) {
        // It is over, but the other client has yet to tell how: the ball waits at the plate.
        const PitchPastInfo* next = ball->PitchInfo().GetPastInfo(m_now.pitchFrame);
        if (next && next->m_vPosition.z <= 0) m_now.at = next->m_vPosition;
    }
    m_now.spin = m_now.frozen || IsKnuckleball(*ball) ? 0 : ball->GetSpeed() * SpinPerMetre;
    if (m_before.state != m_now.state && !m_before.shown) m_before.at = ball->GetBeforePosition();
    if (m_contact && m_sinceContact == 1) m_before.at = m_now.at = *m_contact;  // it rests on the bat for a tick
    if (m_contact && m_before.frozen && !m_now.frozen) m_before.at = *m_contact;
}

void MatchBall::Show(StadiumView& view, float seconds) {
    constexpr float Lowest = 0.07f, Rejoins = 9;  // metres; of its way from the match's ball, a second
    const Vec3 flies = Mix(m_before.at, m_now.at, Time().TickPart());
    const Vec3 at = PlaceInHand(view, m_now.frozen && m_contact ? *m_contact : flies);
    m_off *= Exp(-Rejoins * seconds);
    m_shownAt = at + m_off;

    StadiumPicture::Ball& ball = view.picture.ball;
    ball.shown = m_now.shown;
    ball.at = {m_shownAt.x, std::max(m_shownAt.y, Lowest), m_shownAt.z};
    ball.turn = std::fmod(ball.turn + m_now.spin * seconds, 360.0f);
    ball.trail = m_now.trail;
    for (StadiumPicture::Figure& figure : view.picture.figures) {
        if (ball.shown) MeetIt(figure);
        if (m_holderRinged && m_now.holder && figure.id == m_now.holder)
            view.picture.marks.push_back({figure.at, HolderRingInner, HolderRingOuter, "Cream", 1});
        if (figure.look.role != eFigureRole::Batter) continue;
        SwingAtIt(figure);
        BuntAtIt(figure);
    }
    ShowTrailLine(view.picture);
}

Vec3 MatchBall::PlaceInHand(StadiumView& view, Vec3 otherwise) {
    if (!m_now.holder) {
        if (std::exchange(m_holder, 0)) m_off = m_shownAt - otherwise;  // it leaves the hand that is seen
        if (m_off.Length() > HandReach * 2) m_off = {};
        return otherwise;
    }
    m_holder = m_now.holder;
    m_off = {};
    for (StadiumPicture::Figure& figure : view.picture.figures) {
        if (figure.id != m_holder) continue;
        const ePoseKind kind = figure.pose.kind;
        const float phase = figure.pose.phase;
        figure.ballInHand = (kind == ePoseKind::Windup && phase > 0.4f) ||
                            ((kind == ePoseKind::Throw || kind == ePoseKind::ThrowSide) && phase > 0.04f) ||
                            (kind == ePoseKind::KeepBall && phase > 0.06f && phase < 0.75f);
        return figure.ballInHand ? view.HandOf(m_holder) : view.GloveOf(m_holder);
    }
    return otherwise;
}

// Batters load as the pitch comes; gloves reach for a ball that is near.
void MatchBall::MeetIt(StadiumPicture::Figure& figure) const {
    const ePoseKind kind = figure.pose.kind;
    const bool isPitch = IsPitch(m_now.state);
    if (isPitch && kind == ePoseKind::BatWait && m_shownAt.z < LoadFrom) {
        figure.pose.kind = ePoseKind::BatLoad;
        figure.pose.phase = Clamp01((LoadFrom - m_shownAt.z) / (LoadFrom - LoadedAt));
    }
    if (isPitch && figure.look.role == eFigureRole::Catcher && kind == ePoseKind::Crouch && m_shownAt.z < 3)
        figure.pose.kind = ePoseKind::CrouchCatch;
    const bool catches = (kind >= ePoseKind::CatchHigh && kind <= ePoseKind::Stretch) ||
                         kind == ePoseKind::CrouchCatch || kind == ePoseKind::Block;
    if (catches && Distance(figure.at + Axis::Up * 0.9f, m_shownAt) < HandReach * 1.6f) figure.pose.hand = m_shownAt;
}

// A bat that is held out follows the cursor, and then the pitch.
void MatchBall::BuntAtIt(StadiumPicture::Figure& batter) const {
    constexpr float Ahead = 0.7f;  // metres before the plate: there he meets it
    if (batter.pose.kind != ePoseKind::Bunt && batter.pose.kind != ePoseKind::BuntWait) return;
    const Vec3 aim = IsPitch(m_now.state) ? Single::Engine()->GetCurrentBall()->GetArrivePosToPitch()
                                          : Single::StrikeZone()->GetPosition(eZoneObject::Bat_Normal);
    batter.pose.barrel = m_contact.value_or(aim + Axis::Forward * Ahead);
}

// The barrel is on the ball in the tick of contact. A swing that misses passes just over the pitch.
void MatchBall::SwingAtIt(StadiumPicture::Figure& batter) const {
    constexpr float PhasePerTick = 0.022f, Miss = 0.16f;  // Miss: metres
    constexpr int FollowsThrough = 8;                     // ticks
    FigurePose& pose = batter.pose;
    if (pose.kind != ePoseKind::Swing && pose.kind != ePoseKind::BatLoad) return;
    if (!m_contact) {
        if (IsPitch(m_now.state))
            pose.barrel = Single::Engine()->GetCurrentBall()->GetArrivePosToPitch() + Axis::Up * Miss;
        return;
    }
    if (m_flew > FollowsThrough) return;
    const float ticks = m_now.frozen ? 0 : std::max(static_cast<float>(m_flew - 2) + Time().TickPart(), 0.0f);
    pose.kind = ePoseKind::Swing;
    pose.phase = FigurePose::Contact + ticks * PhasePerTick;
    pose.barrel = m_contact;
    pose.sudden = true;
}

// In a match that is only watched, a fly leaves a line on the ground that is wider where the ball was higher.
void MatchBall::ShowTrailLine(StadiumPicture& picture) {
    constexpr float Gap = 2.5f, MinWidth = 0.1f, MaxWidth = 0.25f, High = 20, OffsetY = 0.01f;  // metres
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || !ball->IsFlyBall() || m_now.trail != eBallTrail::Hit || !Single::GameInfo()->IsWatched())
        return m_trailLine.clear();
    const Vec3 below = m_shownAt.Flat() + Axis::Up * OffsetY;
    if (m_trailLine.empty() || Distance(m_trailLine.back().at, below) > Gap)
        m_trailLine.push_back({below, 0, MinWidth + m_shownAt.y / High * MaxWidth, "Cream", 0.6f});
    picture.marks.insert(picture.marks.end(), m_trailLine.begin(), m_trailLine.end());
}
