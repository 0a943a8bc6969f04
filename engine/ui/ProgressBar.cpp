#include "engine/ui/ProgressBar.h"

#include "engine/ui/StateLooks.h"
#include "engine/ui/Ui.h"

DESCRIBE(engine::ProgressBar)
DESCRIBE(engine::Slider)

namespace engine {

namespace {
bool FillsUpright(FillDirection d) { return d == FillDirection::ToTop || d == FillDirection::ToBottom; }
bool Backwards(FillDirection d) { return d == FillDirection::ToLeft || d == FillDirection::ToBottom; }
}  // namespace

void ProgressBar::SetValue(float value) {
    m_value = Clamp01(value);
    Show();
}
void ProgressBar::SetForeground(BasicSprite* sprite) {
    foreground = sprite;
    Show();
}

void ProgressBar::Show() {
    SetLookIfAny(Object(), m_value >= 1 ? "Full" : "Filling");
    if (!foreground) return;
    foreground->fillDirection = direction;
    foreground->fill = m_value;
    if (!thumb) return;
    const Rect r = foreground->LocalRect();
    const float part = Backwards(direction) ? 1 - m_value : m_value;
    Vec3 at{r.Center().x, r.Center().y, 0};
    (FillsUpright(direction) ? at.y : at.x) = FillsUpright(direction) ? r.y + r.height * part : r.x + r.width * part;
    const Vec3 world = foreground->Place().ToWorld(at);
    thumb->place.SetPosition({world.x, world.y, thumb->place.Position().z});
}

void Slider::TouchPress(bool begins) {
    if (begins) Follow();
}
void Slider::Follow() {
    const Touch* touch = TheTouches().Current();
    if (!touch || !foreground) return;
    const Vec3 at = foreground->Place().ToLocal(TheUi().ToWorld(touch->point));
    const Rect r = foreground->LocalRect();
    const float length = FillsUpright(direction) ? r.height : r.width;
    if (length <= 0) return;
    const float part = (FillsUpright(direction) ? at.y - r.y : at.x - r.x) / length, before = m_value;
    SetValue(Backwards(direction) ? 1 - part : part);
    if (m_value != before) onChange.Run();
}

}  // namespace engine
