#pragma once
// The mark on a card of a chest that may be exchanged for another.
#include "Script/UI/Controls/Control_Base.h"

namespace engine {
class Widget;
}

class Control_ReplaceCard : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Control_ReplaceCard", Path = "UI/Prefab/Control/Control_ReplaceCard";
    Ref<Widget> m_select, m_replace;  // a ring, and a cover that hides the card while it changes
    Ref<SceneObject> m_arrows;
    FIELDS_AFTER(Control_Base, m_select, m_replace, m_arrows)

    // onReplace runs while the card is covered. Both still run when the mark is hidden before its end.
    void PlayAnim(Callback<> onReplace, Callback<> onFinish);

    void OnFrame() override;
    void OnDisable() override { Finish(); }

private:
    void Finish();

    Callback<> m_onReplace, m_onFinish;
    std::optional<float> m_played;  // seconds; none while it rests
};
