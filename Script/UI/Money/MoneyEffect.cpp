#include "Script/UI/Money/MoneyEffect.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "engine/ui/Sprite.h"

namespace {

constexpr float LandingDistance = 0.05f, SharpTurnDistance = 1;  // world units
constexpr float SpreadSeconds = 1, SpreadHoming = 0.001f, LeastSpreadSpeed = 0.2f;
constexpr float LongestFlightSeconds = 4;  // an icon lands by then, whatever its settings, so that every flock ends
constexpr float PulseSeconds = 0.1f;
constexpr int FramesPerTurn = 24;

Vec3 OnScreen(Vec3 position) { return {position.x, position.y, 0}; }

Routine<> Pulse(Ref<SceneObject> target, float scale) {
    target->place.SetLocalScale({scale, scale, scale});
    co_await Seconds(PulseSeconds);
    if (target) target->place.SetLocalScale({1, 1, 1});
}

}  // namespace

void MoneyEffect::Reset(SceneObject& target, const SO_MoveEffect& settings) {
    Stop();
    m_goTarget = &target;
    if (settings.m_bCopyValue) {
        const ShowDice onlyShown;
        const Vec4 area = settings.m_vRandomArea;
        m_bSpread = settings.m_bSpread;
        m_fRandomSpeed = Dice().Between(LeastSpreadSpeed, 1.0f);
        m_vDirection = settings.m_vDirection.Normalized();
        m_bRandomDirection = settings.m_bRandomDirection;
        m_vStartPos = settings.m_bRandomStartPoint
                          ? Vec3{Dice().Between(area.x, area.y), Dice().Between(area.z, area.w), 0}
                          : settings.m_vStartPos;
        m_fAlphaLen = settings.m_fAlphaLen;
        m_targetScale = settings.m_targetScale;
    }
    m_fSpeed = settings.m_fSpeed;
    m_fHomming = settings.m_fHomming;
    m_fRotateTime = std::trunc(settings.m_fRotateTime);
    Sprite& icon = *Object().Get<Sprite>();
    icon.atlas = settings.m_Atlras;
    icon.sprite = settings.m_szSpriteName;
}

void MoneyEffect::EffectStart() {
    const ShowDice onlyShown;
    m_fAccumTime = 0;
    m_bStart = true;
    if (m_bRandomDirection) m_vDirection = {Dice().Between(-1.0f, 1.0f), Dice().Between(-1.0f, 1.0f), 0};
    Place().SetLocalPosition(m_vStartPos);
    Object().Get<Sprite>()->SetAlpha(1);
    Object().SetActive(true);
    Spin();
}

void MoneyEffect::Stop() {
    m_bStart = false;
    Object().SetActive(false);
}

bool MoneyEffect::Fly(float speedRatio) {
    m_fAccumTime += Time().Delta();
    const float distance = m_goTarget && m_fAccumTime < LongestFlightSeconds ? Steer(speedRatio) : 0;
    if (distance < LandingDistance) {
        Stop();
        if (m_goTarget) Run(Pulse(m_goTarget, m_targetScale));
        return true;
    }
    if (distance <= m_fAlphaLen) Object().Get<Sprite>()->SetAlpha((distance - LandingDistance) / m_fAlphaLen);
    Spin();
    return false;
}

float MoneyEffect::Steer(float speedRatio) {
    const Vec3 target = OnScreen(m_goTarget->place.Position());
    Vec3 position = OnScreen(Place().Position());
    // GuidedMissile moves by a tick, so speed and turn are scaled to the length of this frame.
    const float ticks = Time().Delta() / Single::Timer()->fixedDeltaTime();
    if (const float distance = (target - position).Length(); distance < SharpTurnDistance)
        m_fHomming += (SharpTurnDistance - distance) * ticks;
    const bool drifts = m_bSpread && m_fAccumTime <= SpreadSeconds;
    KXPhysicsKXT::GuidedMissile(position, m_vDirection, target, (drifts ? SpreadHoming : m_fHomming) * ticks,
                                m_fSpeed * speedRatio * (drifts ? m_fRandomSpeed : 1) * ticks);
    Place().SetPosition(OnScreen(position));
    return (target - OnScreen(position)).Length();
}

// The icon tumbles, frame by frame like a flip book.
void MoneyEffect::Spin() const {
    Place().SetLocalEuler({0, 0, -360 * std::floor(m_fAccumTime * m_fRotateTime) / FramesPerTurn});
}

DESCRIBE(MoneyEffect)
