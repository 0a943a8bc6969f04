#include "engine/ui/Spring.h"

#include "engine/ui/Panel.h"

DESCRIBE(engine::Spring)

namespace engine {

Spring& Spring::Start(SceneObject& object, Vec3 target, float strength, Callback<> finished) {
    Spring* spring = object.Get<Spring>();
    if (!spring) spring = object.Add<Spring>();
    spring->target = {RoundEven(target.x), RoundEven(target.y), RoundEven(target.z)};
    spring->strength = strength;
    spring->onFinished = std::move(finished);
    spring->m_slides = false;
    spring->SetEnabled(true);
    return *spring;
}
Spring& Spring::StartPanel(SceneObject& panel, Vec3 target, float strength, Callback<> finished) {
    Spring& spring = Start(panel, target, strength, std::move(finished));
    spring.m_slides = true;
    return spring;
}
bool Spring::Stop(const SceneObject& object) {
    auto* spring = object.Get<Spring>();
    if (!spring || !spring->Enabled()) return false;
    spring->SetEnabled(false);
    return true;
}

void Spring::Move(Vec3 to) {
    auto* panel = m_slides ? Object().Get<Panel>() : nullptr;
    const Vec3 way = to - Place().LocalPosition();
    if (panel) panel->Slide({way.x, way.y});
    Place().SetLocalPosition(to);
}

void Spring::OnFrame() {
    const Vec3 left = (target - Place().LocalPosition()) * Exp(-strength * Time().UnscaledDelta());
    if (left.LengthSquared() >= 0.25f) return Move(target - left);
    SetEnabled(false);
    Move(target);
    const auto finished = std::exchange(onFinished, {});
    finished();
}

}  // namespace engine
