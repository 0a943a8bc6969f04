#pragma once
// Reveals a text on a label one letter at a time.
#include "engine/ui/Control.h"

namespace engine {
class Label;
}  // namespace engine

class KXLabelTypewriter : public Control {
public:
    float m_fSpeed = 0.05f;  // seconds between letters
    Ref<Label> m_labelText;  // none: the one on its object
    FIELDS_AFTER(Control, m_fSpeed, m_labelText)

    void SetText(std::string_view text, int takenWidth,
                 float delay);  // takenWidth: what the label gives up of its line
    void OnFrame() override;

private:
    std::u32string m_szText;
    size_t m_shownLetters = 0;
    double m_firstLetterAt = 0;
};
