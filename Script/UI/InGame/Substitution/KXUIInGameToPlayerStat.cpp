#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerStat.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"

void KXUIInGameToPlayerStat::SetStat(float stat, float compareStat, float maxStat) {
    m_fStat = stat;
    m_fMaxStat = maxStat;
    m_fCurStat = stat > 0 && !Object().ActiveInTree() ? 0 : stat;
    SetLabel();
    SetSlider();
    SetCompare(stat, compareStat);
}
void KXUIInGameToPlayerStat::SetStatToPitch(std::string_view title, float stat, float compareStat, float maxStat) {
    Write(m_pTitleLabel, title);
    SetStat(stat, compareStat, maxStat);
}
void KXUIInGameToPlayerStat::SetStatToControl(std::string_view word, float stat, float compareStat) {
    Write(m_pStatLabel, word);
    SetCompare(stat, compareStat);
}

// By frames, since the match stands still under the popup.
void KXUIInGameToPlayerStat::OnFrame() {
    if (m_fCurStat >= m_fStat) return;
    m_fCurStat = std::min(m_fCurStat + m_fStat * Time().UnscaledDelta() / m_fActionTime, m_fStat);
    SetLabel();
    SetSlider();
}

void KXUIInGameToPlayerStat::SetCompare(float stat, float compareStat) const {
    const bool compares = stat != NoStat && compareStat != NoStat;
    Show(m_pUp, compares && stat > compareStat);
    Show(m_pDown, compares && stat < compareStat);
    Show(m_pSame, compares && stat == compareStat);
}
void KXUIInGameToPlayerStat::SetLabel() const {
    if (!m_pStatLabel) return;
    const bool isHigh = KXMath::Divide(m_fCurStat, m_fMaxStat) > Single::HardValue()->f_MinPlayerHealthGreen;
    m_pStatLabel->color = isHigh ? m_pLabelColorUp : m_pLabelColorDown;
    m_pStatLabel->SetText(m_iCipher == 0 ? Format("{0}", ToInt(m_fCurStat))
                                         : Format("{0:F" + std::to_string(m_iCipher) + "}", m_fCurStat));
}
void KXUIInGameToPlayerStat::SetSlider() const {
    if (!m_pStatSlider) return;
    const HardValueTable& values = *Single::HardValue();
    const float share = KXMath::Divide(m_fCurStat, m_fMaxStat);
    if (m_pSliderWidgetUp && m_pSliderWidgetMid && m_pSliderWidgetDown) {
        Sprite* chosen = share >= values.f_MinPlayerHealthGreen    ? m_pSliderWidgetUp
                         : share >= values.f_MinPlayerHealthOrange ? m_pSliderWidgetMid
                                                                   : m_pSliderWidgetDown;
        for (Sprite* bar : {m_pSliderWidgetUp.Get(), m_pSliderWidgetMid.Get(), m_pSliderWidgetDown.Get()})
            bar->Object().SetActive(bar == chosen);
        m_pStatSlider->SetForeground(chosen);
    }
    m_pStatSlider->SetValue(share);
}

DESCRIBE(KXUIInGameToPlayerStat)
