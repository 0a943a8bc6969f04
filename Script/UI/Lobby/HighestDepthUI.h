#pragma once
// Lifts an item that the player has gained above all screens: it grows into the middle, then flies off to the upper
// left, where his profile is. The back key does nothing meanwhile.
#include "Script/UI/Framework/BaseUI.h"

namespace StaticData {
struct sd_UniformInfo;
}
namespace engine {
class Sprite;
}

class HighestDepthUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/HighestDepthUI", .UIType = eUIType::Modeless, .HoldsBackKey = true};

    void Set(SceneObject& target);  // lifts it until the screen closes
    Sprite& Set(const StaticData::sd_UniformInfo& uniform);
    // Each of these closes the screen at its end.
    Routine<> Play_Coroutine(Ref<SceneObject> target);
    Routine<> PlayObject_Coroutine(Ref<SceneObject> target);
    Routine<> PlayNewUniform_Coroutine(const StaticData::sd_UniformInfo& uniform);

    void OutFocus(bool isHide) override;

    Ref<Sprite> m_SpriteApperance;
    FIELDS(m_SpriteApperance)

private:
    void PutBack();

    Ref<SceneObject> mTarget, mTrsOriginal;  // what is lifted, and its own parent
    Vec3 mPosOriginal, mScaleOriginal;
    int m_siblingOriginal = 0;
};
