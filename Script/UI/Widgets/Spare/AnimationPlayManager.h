#pragma once
// Plays a clip and calls back at its end, counting only the time in which the clip's object is shown. A change of
// scene cancels every play.
#include "Script/Framework/MonoSingleton.h"

namespace engine {
class ClipPlayer;
}  // namespace engine

enum class eSceneType : int32_t;

class AnimationPlayManager : public MonoSingleton<AnimationPlayManager> {
public:
    void Play_Animation(ClipPlayer* anim, std::string animName, Callback<> animEnd);
    void Play_Animation_Scorebox(ClipPlayer* anim, std::string animName, SceneObject* scoreBox);  // shown after 1 s
    static float Play_Anim(ClipPlayer* anim, std::string_view animName, float time);  // its length; 0 when missing

    void OnInitialize() override;

private:
    void OnChangeScene(eSceneType left, eSceneType entered);
    static Routine<> Co_Play(Ref<ClipPlayer> anim, std::string animName, Callback<> animEnd, Ref<SceneObject> scoreBox);
};

extern template class MonoSingleton<AnimationPlayManager>;
