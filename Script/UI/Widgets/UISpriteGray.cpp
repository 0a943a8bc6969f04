#include "Script/UI/Widgets/UISpriteGray.h"

#include "engine/ui/Sprite.h"

void UISpriteGray::Apply(const SceneObject& top, float effectAmount, float intensity) {
    for (BasicSprite* sprite : top.AllDown<BasicSprite>(true)) {
        sprite->grey = effectAmount;
        sprite->brightness = intensity;
    }
}

void UISpriteGray::Set(bool grey) {
    mGrayScale = grey;
    UpdateGrayScale();
}

void UISpriteGray::OnLate() {
    if (std::exchange(mUpdate, false)) Apply(Object(), mGrayScale ? m_effectAmount : 0, mGrayScale ? m_intensity : 1);
}

DESCRIBE(UISpriteGray)
