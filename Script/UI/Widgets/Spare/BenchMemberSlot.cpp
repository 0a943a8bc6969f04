#include "Script/UI/Widgets/Spare/BenchMemberSlot.h"

#include "engine/ui/Label.h"

void BenchMemberSlot::Set(eGroupPosition position) {
    using enum eGroupPosition;
    constexpr std::pair<eGroupPosition, std::string_view> Letters[] = {
        {Pitcher, "P"}, {Catcher, "C"}, {OutFielder, "OF"}, {InFielder, "IF"}};
    SetSelect(false);
    Object().Get<TouchBox>()->SetEnabled(false);
    m_GroupPosition = position;
    for (const auto& [group, letters] : Letters)
        if (group == position) m_label_position->SetText(letters);
}

void BenchMemberSlot::OnClick_ChangeMemberSlot() {
    OnClickBenchMember event;
    event.groupPos = m_GroupPosition;
    EventManager::Instance().TriggerEvent(event);
}

DESCRIBE(BenchMemberSlot)
