#include "Script/UI/Kit/CountUp.h"

#include "engine/anim/Curve.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"

DESCRIBE(CountUp)

int64_t CountUp::Shown() const {
    return Counting() ? m_from + std::llround(static_cast<double>(m_to - m_from) * Ease(EaseKind::EaseOut, m_part))
                      : m_to;
}
void CountUp::Write() const {
    if (auto* label = Object().Get<Label>()) label->SetText(Format(format, Shown()));
}

void CountUp::Set(int64_t value) {
    m_to = value;
    m_part = 1;
    Write();
}
void CountUp::CountTo(int64_t value) {
    if (!Active()) return Set(value);
    m_from = Shown();
    m_to = value;
    m_part = 0;
    Write();
}
void CountUp::OnFrame() {
    if (!Counting()) return;
    m_part = Clamp01(m_part + Time().UnscaledDelta() / TimeOf("CountUp"));
    Write();
}
void CountUp::OnDisable() {
    if (Counting()) Finish();
}
