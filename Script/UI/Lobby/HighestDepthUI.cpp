#include "Script/UI/Lobby/HighestDepthUI.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/ui/Sprite.h"

namespace {

constexpr float Speed = 1.5f;  // of each of the two movements, in wholes a second
constexpr float StaySeconds = 0.5f;
constexpr Vec3 Large{2, 2, 2};
constexpr Vec3 Exit = Vec3(-1.4f, 0.9f, 0) * 360;  // in half screen heights from the middle

}  // namespace

void HighestDepthUI::OutFocus(bool isHide) {
    m_SpriteApperance->Object().SetActive(false);
    PutBack();
    BaseUI::OutFocus(isHide);
}

void HighestDepthUI::Set(SceneObject& target) {
    PutBack();
    mTarget = &target;
    mTrsOriginal = target.Parent();
    mPosOriginal = target.place.LocalPosition();
    mScaleOriginal = target.place.LocalScale();
    m_siblingOriginal = target.Sibling();
    target.SetParent(&Object());
}

Sprite& HighestDepthUI::Set(const StaticData::sd_UniformInfo& uniform) {
    SceneObject& picture = m_SpriteApperance->Object();
    picture.SetActive(true);
    Extensions::Init(&picture);
    m_SpriteApperance->sprite = uniform.spriteName;
    Set(picture);
    return *m_SpriteApperance;
}

void HighestDepthUI::PutBack() {
    const Ref<SceneObject> lifted = std::exchange(mTarget, {});
    if (!lifted) return;
    if (!mTrsOriginal) return Destroy(lifted.Get());  // its own screen has ended meanwhile
    lifted->SetParent(mTrsOriginal);
    lifted->SetSibling(m_siblingOriginal);
    lifted->place.SetLocalPosition(mPosOriginal);
    lifted->place.SetLocalScale(mScaleOriginal);
}

Routine<> HighestDepthUI::Play_Coroutine(Ref<SceneObject> target) {
    const Ref<HighestDepthUI> overlay = this;  // the routine's host is the caller's, and may outlast the screen
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_get_item_01, Vec3());
    for (float part = 0; target && part < 1; co_await NextFrame()) {  // each step starts anew, so it eases out
        part = Clamp01(part + Time().Delta() * Speed);
        target->place.SetLocalPosition(Mix(target->place.LocalPosition(), Vec3(), part));
        target->place.SetLocalScale(Mix(target->place.LocalScale(), Large, part));
    }
    co_await Seconds(StaySeconds);
    for (float part = 0; target && part < 1; co_await NextFrame()) {
        part = Clamp01(part + Time().Delta() * Speed);
        target->place.SetLocalPosition(Exit * part);
        target->place.SetLocalScale(Large * (1 - part));
    }
    if (overlay) overlay->Hide();
}

Routine<> HighestDepthUI::PlayObject_Coroutine(Ref<SceneObject> target) {
    if (target) Set(*target);
    return Play_Coroutine(target);
}

Routine<> HighestDepthUI::PlayNewUniform_Coroutine(const StaticData::sd_UniformInfo& uniform) {
    return Play_Coroutine(&Set(uniform).Object());
}

DESCRIBE(HighestDepthUI)
SCREEN(HighestDepthUI, [](HighestDepthUI& overlay) {
    overlay.Start(overlay.PlayNewUniform_Coroutine(*TableOf<UniformTable>().Get_UniformInfo(2)));
})
