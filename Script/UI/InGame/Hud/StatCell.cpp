#include "Script/UI/InGame/Hud/StatCell.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Theme.h"

namespace {
constexpr float BeforeCount = 1.8f, Count = 0.8333333f, ArrowStays = 3;  // seconds
}  // namespace

void StatCell::Set(std::string_view name, int stat, bool coloured) {
    Write(title, name);
    m_coloured = coloured;
    SetValue(stat);
}
void StatCell::SetValue(int stat) {
    m_stat = stat;
    Put();
}
void StatCell::ShowArrow() {
    m_arrowLeft = ArrowStays;
    Put();
}
void StatCell::CountUp(int rise) {
    m_rise = rise;
    m_counted = 0;
    ShowArrow();
}
void StatCell::Finish() {
    m_rise = 0;
    m_arrowLeft = 0;
    Put();
}

void StatCell::OnFrame() {
    if (m_arrowLeft <= 0) return;
    m_arrowLeft -= Time().Delta();
    m_counted += Time().Delta();
    if (m_counted >= BeforeCount + Count) m_rise = 0;
    Put();
}
void StatCell::Put() const {
    const float left = 1 - Clamp01((m_counted - BeforeCount) / Count);
    const int shown = ToInt(static_cast<float>(m_stat) - left * static_cast<float>(m_rise));
    Write(value, shown);
    value->color = m_coloured ? MatchFacts::OnInk(KXUtil::GetStatColor(static_cast<float>(shown))) : ColorOf("Cream");
    Show(arrow, m_arrowLeft > 0);
}

DESCRIBE(StatCell)
