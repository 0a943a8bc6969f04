#include "engine/ui/TextList.h"

#include "engine/base/Text.h"

DESCRIBE(engine::TextList)

namespace engine {

void TextList::Add(std::string_view line) {
    m_lines.emplace_back(line);
    Show();
}
void TextList::Clear() {
    m_lines.clear();
    Show();
}
void TextList::Show() {
    auto* label = Object().Get<Label>();
    if (!label) return;
    label->overflow = Overflow::Clip;
    for (;; m_lines.pop_front()) {
        label->SetText(Join({m_lines.begin(), m_lines.end()}, "\n"));
        if (m_lines.size() < 2 || label->TextSize().y <= static_cast<float>(label->Height())) return;
    }
}

}  // namespace engine
