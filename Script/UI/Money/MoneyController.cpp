#include "Script/UI/Money/MoneyController.h"

#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Money/MoneyEffect.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace {

// A flock that spreads out and then flies to the middle of the screen.
auto SampleFlock(std::string picture) {
    return [picture](MoneyController& flock) {
        SO_MoveEffect flight;
        flight.m_szSpriteName = picture;
        flight.m_iCrateCount = 20;
        flight.m_fCrateGapTime = 0.05f;
        flight.m_bSpread = true;
        flight.v3_Position = {0, -0.4f, 0};
        flock.StartEffect(flight, *Create("Target"), 0);
    };
}

}  // namespace

void MoneyController::StartEffect(const SO_MoveEffect& settings, SceneObject& target, float addCount, EndAction onEnd,
                                  PieceAction onPiece) {
    m_flock = settings;
    m_flock.m_iCrateCount = Clamp(settings.m_iCrateCount, 0, mostPieces);
    m_flock.m_iOneCrateCount = std::min(settings.m_iOneCrateCount, mostPieces);
    Place().SetPosition({settings.v3_Position.x, settings.v3_Position.y, 0});
    Place().SetEuler(settings.v3_Rotate);
    Place().SetLocalScale(settings.v3_Scale);
    m_actionEndEffect_1 = std::move(onEnd);
    m_actionEndPointEffect_1 = std::move(onPiece);
    m_AddCount = addCount;
    m_iIndex = m_removeCount = 0;
    m_playing = true;
    if (m_flock.m_iOneCrateCount < 1) return Hide();  // no icon would ever fly

    while (std::ssize(m_arrEffect) < std::max(m_flock.m_iCrateCount, m_flock.m_iOneCrateCount))
        m_arrEffect.emplace_back(Instantiate(piece->Object(), &Object())->Get<MoneyEffect>());
    for (MoneyEffect* icon : m_arrEffect) icon->Reset(target, m_flock);
    LaunchBatch(m_flock.m_iOneCrateCount);  // the first batch is whole even in a smaller flock
}

void MoneyController::StopEffect() {
    m_playing = false;
    for (MoneyEffect* icon : m_arrEffect) icon->Stop();
    CallbackRelease();
    BaseUI::Hide();
}

void MoneyController::CallbackRelease() {
    m_actionEndEffect_1 = {};
    m_actionEndPointEffect_1 = {};
}

// The action runs last, since it may open this screen again for the next flock.
void MoneyController::Hide() {
    const EndAction onEnd = m_actionEndEffect_1;
    StopEffect();
    onEnd(*this);
}

void MoneyController::OnFrame() {
    if (!m_playing) return;
    if ((m_fAccumTime -= Time().Delta()) <= 0) LaunchBatch(m_flock.m_iCrateCount);
    int landings = 0;
    for (MoneyEffect* icon : m_arrEffect)
        if (icon->IsFlying() && icon->Fly(GetSpeedRatio(icon->FlightTime() + Time().Delta()))) ++landings;
    // The last landing ends the flock, and its action may have started the next one by the time it returns.
    landings = std::min(landings, std::max(m_flock.m_iCrateCount, 1) - m_removeCount);
    for (; landings > 0; --landings) OnEffectEnd();
}

void MoneyController::LaunchBatch(int limit) {
    const int end = std::min(m_iIndex + m_flock.m_iOneCrateCount, limit);
    for (; m_iIndex < end; ++m_iIndex) m_arrEffect[static_cast<size_t>(m_iIndex)]->EffectStart();
    m_fAccumTime = m_flock.m_fCrateGapTime;
}

void MoneyController::OnEffectEnd() {
    if (++m_removeCount >= m_flock.m_iCrateCount) return Hide();
    m_actionEndPointEffect_1(m_AddCount);
}

float MoneyController::GetSpeedRatio(float flightTime) const {
    return m_flock.m_animCurve.At(m_flock.m_fCurveTime > 0 ? Clamp01(flightTime / m_flock.m_fCurveTime) : 1);
}

DESCRIBE(MoneyController)
DESCRIBE(MoneyEffectController)
DESCRIBE(CardEffectController)
DESCRIBE(ScoreBallEffectController)
SCREEN(MoneyEffectController, SampleFlock("coin_spin_"))
SCREEN(CardEffectController, SampleFlock("card_back_03"))
SCREEN(ScoreBallEffectController, SampleFlock("icon_ball"))
