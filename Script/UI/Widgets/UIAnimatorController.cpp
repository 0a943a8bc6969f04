#include "Script/UI/Widgets/UIAnimatorController.h"

#include "engine/anim/StateAnimator.h"

Answer<bool> UIAnimatorController::PlayAsync(const std::string& animStateName) {
    EndAwaited(false);
    const Answer<bool> done = completionSource.emplace();
    auto* animator = Object().Get<StateAnimator>();
    if (!animator || !animator->Play(animStateName)) EndAwaited(false);
    return done;
}

void UIAnimatorController::Play(const std::string& animStateName) {
    if (auto* animator = Object().Get<StateAnimator>(); animator && !completionSource) animator->Play(animStateName);
}

void UIAnimatorController::OnFrame() {
    if (completionSource && Object().Get<StateAnimator>()->NormalizedTime() >= 1) EndAwaited(true);
}

void UIAnimatorController::EndAwaited(bool finished) {
    if (const auto done = std::exchange(completionSource, std::nullopt)) done->Set(finished);
}

namespace {
Routine<> Watch(Ref<StateAnimator> animator, std::string stateName, Answer<bool> done) {
    co_await EndOfFrame();
    const bool plays = animator && !stateName.empty() && animator->Current() == stateName;
    while (plays && animator && animator->Active() && animator->NormalizedTime() < 1) co_await NextFrame();
    done.Set(plays && animator && animator->NormalizedTime() >= 1);
}
}  // namespace

Answer<bool> UIAnimatorController::WaitPlayDone(std::string stateName) {
    const Answer<bool> done;
    Run(Watch(Object().Get<StateAnimator>(), std::move(stateName), done));
    return done;
}

DESCRIBE(UIAnimatorController)
