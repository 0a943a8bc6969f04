#include "Script/UI/Widgets/Spare/KXUITweenPingPongAlpha.h"

DESCRIBE(KXUITweenPingPongAlpha)

void KXUITweenPingPongAlpha::StartTweenPingPongAlpha() {
    BeginTweenAlpha();
    After(m_fTime - m_fFadeTime, {this, "EndTweenAlpha", [this] { EndTweenAlpha(); }});
}
