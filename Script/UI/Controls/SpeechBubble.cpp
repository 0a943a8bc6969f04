#include "Script/UI/Controls/SpeechBubble.h"

#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/ui/Label.h"

void Mono_SpeechBubble::Set(std::string_view text, std::optional<Color> color) {
    Object().SetActive(true);
    m_shownInFrame = Time().Frame();
    if (!m_text) return;
    m_text->SetText(text);
    if (!m_ownColor) m_ownColor = m_text->color;
    m_text->color = color.value_or(*m_ownColor);
}

void Mono_SpeechBubble::OnEnable() {
    const Touch* touch = TheTouches().Current();
    m_opener = touch ? touch->pressed : nullptr;
    m_shownInFrame = Time().Frame();
    TheTouches().onPress.Add(Call<&Mono_SpeechBubble::OnPress>(this));
    TheTouches().onKey.Add(Call<&Mono_SpeechBubble::OnInput>(this));
    // Without this the back key would leave the screen behind the bubble too.
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&Mono_SpeechBubble::OnInput>(this));
}
void Mono_SpeechBubble::OnDisable() {
    TheTouches().onPress.RemoveOwner(this);
    TheTouches().onKey.RemoveOwner(this);
    BackKeyManager::Del_BackKeyActionOf(this);
}

void Mono_SpeechBubble::OnPress(SceneObject* pressed, bool begins) {
    if (!begins) return;
    if (pressed && m_opener == pressed) TheTouches().DropClick();  // it would open again
    OnInput();
}
void Mono_SpeechBubble::OnInput() {
    if (Time().Frame() > m_shownInFrame) Close();
}

// It hides itself first: a screen may keep its bubble and show it again without taking it from the pool.
void Control_SpeechBubble::Close() {
    Mono_SpeechBubble::Close();
    ReturnPool();
}

DESCRIBE(Mono_SpeechBubble)
DESCRIBE(Control_SpeechBubble)
