#include "engine/anim/StateAnimator.h"

#include "engine/scene/Component.h"

DESCRIBE(engine::AnimatorRule)
DESCRIBE(engine::StateAnimator)

namespace engine {

ClipPlayer& StateAnimator::Player() const {
    ClipPlayer* player = Object().Get<ClipPlayer>();
    return player ? *player : *Object().Add<ClipPlayer>();
}

bool StateAnimator::Play(std::string_view state) {
    ClipPlayer& player = Player();
    if (state.empty() || !player.Play(state)) return false;
    if (ClipState* clip = player.State(state); clip->wrap == Wrap::Default || clip->wrap == Wrap::Once)
        clip->wrap = Wrap::ClampForever;  // a state stays until another comes
    m_current = state;
    return true;
}

void StateAnimator::Set(std::string_view parameter, int value) {
    m_values.Set(std::string(parameter), value);
    for (const AnimatorRule& rule : rules)
        if (rule.parameter == parameter && rule.value == value && rule.state != m_current) {
            Play(rule.state);
            return;
        }
}

float StateAnimator::NormalizedTime() const {
    const ClipState* clip = m_current.empty() ? nullptr : Player().State(m_current);
    return clip ? clip->NormalizedTime() : 0;
}
float StateAnimator::Length() const { return Clips().Length(m_current); }

void StateAnimator::OnEnable() {
    m_current.clear();
    for (const auto& [parameter, value] : m_values)
        for (const AnimatorRule& rule : rules)
            if (rule.parameter == parameter && rule.value == value && Play(rule.state)) return;
    Play(first);
}

}  // namespace engine
