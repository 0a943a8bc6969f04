#include "Script/Match/Presentation/Look/MatchCamera.h"

namespace {

constexpr Vec3 Mound{0, 0, 18};
constexpr Vec3 HighHome{0, 7.6f, -15.5f};
constexpr float ContactStays = 0.22f;  // seconds of the pitch's shot after the ball is hit
constexpr float FieldTall = 10;         // metres of the field that the height of the picture shows
constexpr float HomeRunRoom = 9;        // degrees that the ball may climb over the middle
constexpr float CatchStays = 0.8f, FlyLead = 2.1f, LeastShot = 0.7f;

Vec3 Sided(Vec3 v, bool left) { return {left ? -v.x : v.x, v.y, v.z}; }

}  // namespace

eMatchShot MatchCamera::Wanted(const MatchSight& s) const {
    using enum eGameStep;
    switch (s.step) {
    case eGameStep::None: case InitUI: case CheckSnapShot: case StartGame: case StartSituation: case StartGameClubInfo:
    case StartGameLineUpToHome: case StartGameLineUpToAway: case ChangeTurns: case EndInning: case ChangeInning: return eMatchShot::Wide;
    case EndGame: case EndGameScore: case EndGameReward: return eMatchShot::End;
    case StartGameEnterPitcher: case EnterPitcher: case ChangePitcher: return eMatchShot::Pitcher;
    case StartGameEnterHitter: case EnterHitter: case ChangeHitter: return eMatchShot::Batter;
    case HomeRunNormal: case HomeRunNodoubt1: case HomeRunNodoubt2: case HomeRunNodoubt3:
        return m_hitSince < ContactStays ? m_shot : eMatchShot::HomeRun;
    case HomeRunAction: return eMatchShot::Trot;
    case StealPlay: case CheckPlay: return eMatchShot::Field;
    case HitsPlay: case FoulPlay: case ErrorPlay: case GroundRuleDoublePlay:
        if (m_hitSince < ContactStays) return m_shot;
        if (s.homeRun) return eMatchShot::HomeRun;
        if (m_shot == eMatchShot::Fly) return m_heldSince > CatchStays || (m_caught && !s.ballHeld) ? eMatchShot::Field : m_shot;
        if (s.fly && s.catchIn < FlyLead && s.catchIn > LeastShot && m_since > LeastShot) return eMatchShot::Fly;
        return eMatchShot::Field;
    case CheckChangeMode: case PvPCheckChangeMode: case InPlayEnd: return m_shot;
    default: return eMatchShot::Pitching;
    }
}

void MatchCamera::Film(const MatchSight& s, float seconds) {
    m_since += seconds;
    m_hitSince = s.ballHit ? m_hitSince + seconds : 0;
    m_heldSince = s.ballHeld ? m_heldSince + seconds : 0;
    m_caught |= s.ballHeld;
    const eMatchShot wanted = Wanted(s);
    if (m_fresh || wanted != m_shot || (m_shot == eMatchShot::Pitching && m_left != s.leftHanded)) Cut(s, wanted);
    Aim(s, seconds);
}

void MatchCamera::Cut(const MatchSight& s, eMatchShot shot) {
    m_fresh = false;
    m_shot = shot;
    m_since = 0;
    m_left = s.leftHanded;
    m_speed = {};
    m_tall = 0;
    m_caught = false;
    ++m_eye.shot;
    Aim(s, 0);
}

void MatchCamera::Aim(const MatchSight& s, float seconds) {
    switch (m_shot) {
    case eMatchShot::Wide:
        m_eye.at = {-9 + std::min(m_since, 20.0f) * 0.25f, 8.5f, -15.5f};
        Follow(Mix(s.side, {0, 0, 28}, 0.35f) + Axis::Up * 2, 17, seconds, 0.8f);
        break;
    case eMatchShot::Pitching: {
        const StadiumPicture::Eye eye = EyeOf("Pitching");
        m_eye.at = Sided(eye.at, m_left);
        m_eye.rotation = Quat::Look(Sided({0.30f, 1.13f, 0}, m_left) - m_eye.at);
        m_eye.fov = eye.fov;
        break;
    }
    case eMatchShot::Pitcher:
        m_eye.at = {2.6f, 1.5f, 6.5f};
        Follow(s.pitcher + Axis::Up * 1.05f, 2.9f, seconds);
        break;
    case eMatchShot::Batter:
        m_eye.at = Sided({3.2f, 1.3f, 9}, m_left);
        Follow(s.batter + Axis::Up * 0.95f, 2.7f, seconds);
        break;
    case eMatchShot::Field:
        m_eye.at = HighHome;
        Follow({s.ball.x, s.ball.y * 0.5f + 0.6f, s.ball.z}, std::max(FieldTall, s.ball.y * 1.2f + 5), seconds);
        break;
    case eMatchShot::Fly: {
        if (m_since == 0) {
            const Vec3 back = (Mound - s.catchAt.Flat()).Normalized();
            m_eye.at = s.catchAt.Flat() + back * 22 + Axis::Up * 2.5f;
        }
        if (!m_caught) m_catchAt = s.fly ? s.catchAt.Flat() : m_catchAt;
        Follow((s.ballHeld ? s.ball.Flat() : m_catchAt) + Axis::Up * 3.35f, 7.8f, seconds);
        break;
    }
    case eMatchShot::HomeRun: {  // the batter, and the ball as it climbs
        const StadiumPicture::Eye eye = EyeOf("HomeRun");
        m_eye.at = Sided(eye.at, m_left);
        const Vec3 rest = Sided({0.70f, 3.0f, 18}, m_left), ball = s.ball - m_eye.at;
        const Vec3 ahead = (rest - m_eye.at).Normalized() * 60;
        Vec3 target = m_eye.at + ahead;
        if (s.ballFlies && ball.z > 4) {
            const Vec3 there = ball * (60 / ball.Length());
            const float up = std::max(there.y - 60 * Sin(HomeRunRoom * DegToRad), ahead.y);
            target = m_eye.at + Vec3{Mix(ahead.x, there.x, 0.72f), std::min(up, 26.0f), ahead.z};
        } else if (m_since > 0) {
            target = m_target;
        }
        Follow(target, 2 * 60 * Tan(eye.fov / 2 * DegToRad), seconds, 0.45f);
        break;
    }
    case eMatchShot::Trot:
        m_eye.at = {0, 2.4f, 12};
        Follow(s.batter + Axis::Up * 1.1f, 4.2f, seconds);
        break;
    case eMatchShot::End:  // the winners
        m_eye.at = {-3.5f + std::min(m_since, 20.0f) * 0.2f, 1.9f, 2};
        Follow(s.pitcher + Vec3{0, 0.75f, 0}, 4.6f, seconds);
        break;
    }
}

// Softly, and no slower than what it follows.
void MatchCamera::Follow(Vec3 target, float tall, float seconds, float ease) {
    if (m_tall == 0) {
        m_target = target;
        m_tall = tall;
    } else if (seconds > 0) {
        const float pull = 2 / ease, x = pull * seconds, fade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        const Vec3 off = m_target - target, push = (m_speed + off * pull) * seconds;
        m_speed = (m_speed - push * pull) * fade;
        m_target = target + (off + push) * fade;
        m_tall = Mix(m_tall, tall, std::min(1.0f, 4 * seconds));
    }
    const Vec3 way = m_target - m_eye.at;
    m_eye.rotation = Quat::Look(way);
    m_eye.fov = Clamp(2 * Atan(m_tall / 2 / std::max(way.Length(), 1.0f)) * RadToDeg, 5.0f, 42.0f);
}
