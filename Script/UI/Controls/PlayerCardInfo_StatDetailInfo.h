#pragma once
// The bubble that explains one stat. A touch anywhere, or the back key, closes it.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
}

class PlayerCardInfo_StatDetailInfo : public ScreenPart {
public:
    Ref<SceneObject> m_bubble;
    Ref<Label> label_sub;
    FIELDS_AFTER(ScreenPart, m_bubble, label_sub)
    METHODS(OnClick_Back)

    void Set(std::string_view text, const SceneObject& row);  // above that row
    void OnClick_Back() { Object().SetActive(false); }

    void OnDisable() override;
};
