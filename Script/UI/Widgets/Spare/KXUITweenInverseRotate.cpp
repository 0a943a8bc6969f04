#include "Script/UI/Widgets/Spare/KXUITweenInverseRotate.h"

void KXUITweenInverseRotate::OnLate() {
    if (m_trTarget) Place().SetLocalRotation(m_trTarget->place.LocalRotation().Inverse());
}

DESCRIBE(KXUITweenInverseRotate)
