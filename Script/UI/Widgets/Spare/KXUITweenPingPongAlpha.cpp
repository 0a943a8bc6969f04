#include "Script/UI/Widgets/Spare/KXUITweenPingPongAlpha.h"

void KXUITweenPingPongAlpha::StartTweenPingPongAlpha() {
    BeginTweenAlpha();
    After(m_fTime - m_fFadeTime, {this, "EndTweenAlpha", [this] { EndTweenAlpha(); }});
}

DESCRIBE(KXUITweenPingPongAlpha)
