#pragma once
// Speech bubbles and other notes, which go away at the next touch or key. A tap on what opened one only closes it.
#include "Script/UI/Controls/Control_Base.h"

namespace engine {
class Label;
}

// A bubble that is part of a screen's template.
class Mono_SpeechBubble : public Control_Base {
public:
    Ref<Label> m_text;  // may be none
    FIELDS_AFTER(Control_Base, m_text)

    void Set(std::string_view text, std::optional<Color> color = {});

    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual void Close() { Object().SetActive(false); }

private:
    void OnPress(SceneObject* pressed, bool begins);
    void OnInput();

    Ref<SceneObject> m_opener;        // whose tap opened it, if any
    int64_t m_shownInFrame = 0;       // the press that opened it doesn't close it
    std::optional<Color> m_ownColor;  // of the label, while it has the caller's
};

// The pooled one.
class Control_SpeechBubble : public Mono_SpeechBubble {
public:
    static constexpr std::string_view PoolKey = "Control_SpeechBubble", Path = "UI/Prefab/Control/Control_SpeechBubble";
    FIELDS_AFTER(Mono_SpeechBubble)

protected:
    void Close() override;
};
