/*
 * SetText empties the label and sets the time of the first letter; OnFrame then shows as many
 * letters as are due by the clock.
 */
#include "Script/UI/Widgets/Spare/KXLabelTypewriter.h"

#include "engine/ui/Label.h"

void KXLabelTypewriter::SetText(std::string_view text, int takenWidth, float delay) {
    constexpr int LineWidth = 875;
    if (!m_labelText) m_labelText = Object().Get<Label>();
    if (!m_labelText) return;
    m_szText = Decode(text);
    m_shownLetters = 0;
    m_firstLetterAt = Time().FrameNow() + delay;
    m_labelText->SetWidth(LineWidth - takenWidth);
    m_labelText->SetText("");
}

void KXLabelTypewriter::OnFrame() {
    const size_t before = m_shownLetters;
    // A long frame catches up: at 0.05 seconds a letter, three are due 0.12 seconds after the
    // first one's time.
    while (m_shownLetters < m_szText.size() &&
           Time().FrameNow() >= m_firstLetterAt + m_fSpeed * static_cast<double>(m_shownLetters))
        ++m_shownLetters;
    if (m_labelText && m_shownLetters != before) m_labelText->SetText(Encode(m_szText.substr(0, m_shownLetters)));
}

DESCRIBE(KXLabelTypewriter)
