#include "Script/UI/Widgets/Spare/AnimationPlayManager.h"

#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "engine/anim/ClipPlayer.h"

void AnimationPlayManager::OnInitialize() {
    SetDontDestroy();
    Single::Scene()->RegeditToChangeCallback(Call<&AnimationPlayManager::OnChangeScene>(this));
}

void AnimationPlayManager::OnChangeScene(eSceneType, eSceneType) { StopRoutines(); }

void AnimationPlayManager::Play_Animation(ClipPlayer* anim, std::string animName, Callback<> animEnd) {
    Start(Co_Play(anim, std::move(animName), std::move(animEnd), nullptr));
}

void AnimationPlayManager::Play_Animation_Scorebox(ClipPlayer* anim, std::string animName, SceneObject* scoreBox) {
    Start(Co_Play(anim, std::move(animName), {}, scoreBox));
}

float AnimationPlayManager::Play_Anim(ClipPlayer* anim, std::string_view animName, float time) {
    ClipState* state = anim && anim->Play(animName) ? anim->State(animName) : nullptr;
    if (!state) return 0;
    state->time = time;
    return state->Length();
}

Routine<> AnimationPlayManager::Co_Play(Ref<ClipPlayer> anim, std::string animName, Callback<> animEnd,
                                        Ref<SceneObject> scoreBox) {
    constexpr float ScoreBoxAfter = 1;  // seconds
    float elapsed = 0, length = Play_Anim(anim, animName, 0);
    bool wasShown = anim && anim->Object().ActiveInTree();
    do {
        co_await NextFrame();
        if (!anim) co_return;
        const bool isShown = anim->Object().ActiveInTree();
        if (isShown) elapsed += Time().Delta();
        if (isShown && !wasShown) length = Play_Anim(anim, animName, elapsed);  // hiding has stopped the clip
        wasShown = isShown;
        if (scoreBox && elapsed > ScoreBoxAfter) scoreBox->SetActive(true);
    } while (elapsed < length);
    animEnd();
}

template class MonoSingleton<AnimationPlayManager>;
