#include "Script/Match/Presentation/EffectManagerKXT.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

EffectManagerKXT* Single::Effect() { return EffectManagerKXT::Instance(); }
SoundManagerKXT* Single::Sound() { return SoundManagerKXT::Instance(); }

void EffectManagerKXT::Start(Play play) {
    if (play.eEffect == eCommonEffect::None) return;
    EventToPlay.Raise(play);
    if (play.fSeconds > 0) return;
    StopCommonEffect(play.eEffect, play.pAt.Get());
    m_listPlay.push_back(std::move(play));
}
void EffectManagerKXT::PlayEffectCommon(eCommonEffect eEffect, SceneObject* pAt, std::string_view, float fSeconds, float, bool) {
    Start({eEffect, pAt, pAt ? pAt->place.Position() : Vec3{}, {}, fSeconds});
}
void EffectManagerKXT::PlayEffectCommon(eCommonEffect eEffect, Vec3 vPos, Quat qRotation, std::string_view, float fSeconds, float) {
    Start({eEffect, nullptr, vPos, qRotation, fSeconds});
}
void EffectManagerKXT::StopCommonEffect(eCommonEffect eEffect, const SceneObject* pAt) {
    auto bPlays = [&](const Play& play) { return play.eEffect == eEffect && (!pAt || play.pAt.Get() == pAt); };
    if (std::erase_if(m_listPlay, bPlays) > 0) EventToStop.Raise(eEffect);
}
bool EffectManagerKXT::IsPlayEffect(eCommonEffect eEffect) const {
    return std::any_of(m_listPlay.begin(), m_listPlay.end(), [&](const Play& play) { return play.eEffect == eEffect; });
}
void EffectManagerKXT::StopAll() {
    for (const Play& play : std::exchange(m_listPlay, {})) EventToStop.Raise(play.eEffect);
}
