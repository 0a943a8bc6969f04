/*
 * Measures each frame how many items lie between this one and the middle of the clipped view, and
 * derives scale, alpha and depth from it.
 */
#include "Script/UI/Widgets/Spare/KXUISpriteAutoController.h"

#include "Script/UI/Widgets/UIWrapContent.h"
#include "engine/ui/Sprite.h"

void KXUISpriteAutoController::OnLate() {
    const auto* list = Object().GetUp<UIWrapContent>();
    const auto* panel = Object().GetUp<Panel>();
    if (!list || !panel || list->itemSize <= 0) return;
    // With the default values, one item away gives scale 1.0, alpha 0.2 and depth 0.
    const float itemsAway = Abs(Place().LocalPosition().x - panel->ClipOffset().x) / static_cast<float>(list->itemSize);
    const float scale = m_fBaseScale - itemsAway * m_fDownScale;
    Place().SetLocalScale({scale, scale, scale});
    if (auto* sprite = Object().Get<Sprite>()) {
        sprite->SetAlpha(Clamp01(1 - itemsAway * m_fDownAlpha));
        sprite->depth = m_iBaseDepth - (itemsAway > 0.5f);
    }
}

DESCRIBE(KXUISpriteAutoController)
