#include "Script/UI/InGame/Versus/TalkBubble.h"

#include "engine/base/Clock.h"
#include "engine/ui/DrawShift.h"

namespace {
constexpr float ShownSeconds = 2.4f, FadeSeconds = 0.3f;
}

void TalkBubble::Play() {
    Object().SetActive(true);
    m_secondsLeft = ShownSeconds;
    fade->Enter(0);
}

void TalkBubble::OnFrame() {
    m_secondsLeft -= Time().UnscaledDelta();
    fade->opacity = Clamp01(m_secondsLeft / FadeSeconds);
    if (m_secondsLeft <= 0) Object().SetActive(false);
}

DESCRIBE(TalkBubble)
