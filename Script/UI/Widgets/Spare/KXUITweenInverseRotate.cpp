#include "Script/UI/Widgets/Spare/KXUITweenInverseRotate.h"

DESCRIBE(KXUITweenInverseRotate)

void KXUITweenInverseRotate::OnLate() {
    if (m_trTarget) Place().SetLocalRotation(m_trTarget->place.LocalRotation().Inverse());
}
