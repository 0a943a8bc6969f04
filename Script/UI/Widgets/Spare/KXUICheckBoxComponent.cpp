/*
 * The check is not stored apart: m_goON being active is the check, so without that object it stays
 * unchecked.
 */
#include "Script/UI/Widgets/Spare/KXUICheckBoxComponent.h"

#include "engine/scene/Component.h"

void KXUICheckBoxComponent::SetButtonActive(bool isActive) {
    if (m_goButton) m_goButton->SetActive(isActive);
}
void KXUICheckBoxComponent::SetCheck(bool isActive) {
    if (m_goON) m_goON->SetActive(isActive);
}

DESCRIBE(KXUICheckBoxComponent)
