#include "engine/ui/DrawShift.h"

#include "engine/anim/Curve.h"
#include "engine/render/Theme.h"
#include "engine/ui/Ui.h"

DESCRIBE(engine::DrawShift)

namespace engine {

void DrawShift::Enter(float delay) { m_entersAt = TheUi().seconds + delay; }

float DrawShift::Entered() const {
    return m_entersAt ? Ease(EaseKind::EaseOut, static_cast<float>(TheUi().seconds - *m_entersAt) / TimeOf("RowIn"))
                      : 1;
}
float DrawShift::Opacity() const { return opacity * Entered(); }
float DrawShift::Rise() const {
    float now = rise;
    if (m_entersAt) now -= SizeOf("Row.Rise") * (1 - Entered());
    if (!hops) return now;
    const float part = static_cast<float>(std::fmod(TheUi().seconds, TimeOf("HopEvery"))) / TimeOf("Hop");
    return part < 1 ? now + SizeOf("Hop") * 4 * part * (1 - part) : now;
}

}  // namespace engine
