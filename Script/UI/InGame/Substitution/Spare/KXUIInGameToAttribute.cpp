#include "Script/UI/InGame/Substitution/Spare/KXUIInGameToAttribute.h"

void KXUIInGameToAttribute::SetAbility(int id) {
    m_iAttributeID = id;
    if (!m_pIcon || !m_pGrade) return;
    m_pIcon->Object().SetActive(false);
    m_pGrade->Object().SetActive(false);
}

void KXUIInGameToAttribute::SetActive(bool active) {
    if (active == Object().ActiveSelf()) return;
    Object().SetActive(active);
    if (active) return;
    if (m_pIcon) m_pIcon->sprite = "";
    m_iAttributeID = 0;
}

DESCRIBE(KXUIInGameToAttribute)
