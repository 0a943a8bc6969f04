#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerStat.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"

void KXUIInGameToPlayerStat::SetStat(float fStat, float fCompareStat, float fMaxStat) {
    m_fStat = fStat;
    m_fMaxStat = fMaxStat;
    m_fCurStat = fStat > 0 && !Object().ActiveInTree() ? 0 : fStat;
    SetLabel();
    SetSlider();
    SetCompare(fStat, fCompareStat);
}
void KXUIInGameToPlayerStat::SetStatToPitch(std::string_view strTitle, float fStat, float fCompareStat,
                                            float fMaxStat) {
    Write(m_pTitleLabel, strTitle);
    SetStat(fStat, fCompareStat, fMaxStat);
}
void KXUIInGameToPlayerStat::SetStatToControl(std::string_view strWord, float fStat, float fCompareStat) {
    Write(m_pStatLabel, strWord);
    SetCompare(fStat, fCompareStat);
}

// By frames, since the match stands still under the popup.
void KXUIInGameToPlayerStat::OnFrame() {
    if (m_fCurStat >= m_fStat) return;
    m_fCurStat = std::min(m_fCurStat + m_fStat * Time().UnscaledDelta() / m_fActionTime, m_fStat);
    SetLabel();
    SetSlider();
}

void KXUIInGameToPlayerStat::SetCompare(float fStat, float fCompareStat) const {
    const bool bCompares = fStat != NoStat && fCompareStat != NoStat;
    Show(m_pUp, bCompares && fStat > fCompareStat);
    Show(m_pDown, bCompares && fStat < fCompareStat);
    Show(m_pSame, bCompares && fStat == fCompareStat);
}
void KXUIInGameToPlayerStat::SetLabel() const {
    if (!m_pStatLabel) return;
    const bool bHigh = KXMath::Divide(m_fCurStat, m_fMaxStat) > Single::HardValue()->f_MinPlayerHealthGreen;
    m_pStatLabel->color = bHigh ? m_pLabelColorUp : m_pLabelColorDown;
    m_pStatLabel->SetText(m_iCipher == 0 ? Format("{0}", ToInt(m_fCurStat))
                                         : Format("{0:F" + std::to_string(m_iCipher) + "}", m_fCurStat));
}
void KXUIInGameToPlayerStat::SetSlider() const {
    if (!m_pStatSlider) return;
    const HardValueTable& values = *Single::HardValue();
    const float fShare = KXMath::Divide(m_fCurStat, m_fMaxStat);
    if (m_pSliderWidgetUp && m_pSliderWidgetMid && m_pSliderWidgetDown) {
        Sprite* pChosen = fShare >= values.f_MinPlayerHealthGreen    ? m_pSliderWidgetUp
                          : fShare >= values.f_MinPlayerHealthOrange ? m_pSliderWidgetMid
                                                                     : m_pSliderWidgetDown;
        for (Sprite* pBar : {m_pSliderWidgetUp.Get(), m_pSliderWidgetMid.Get(), m_pSliderWidgetDown.Get()})
            pBar->Object().SetActive(pBar == pChosen);
        m_pStatSlider->SetForeground(pChosen);
    }
    m_pStatSlider->SetValue(fShare);
}

DESCRIBE(KXUIInGameToPlayerStat)
