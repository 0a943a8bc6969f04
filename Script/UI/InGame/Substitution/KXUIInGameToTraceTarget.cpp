#include "Script/UI/InGame/Substitution/KXUIInGameToTraceTarget.h"

#include "Script/UI/Widgets/OptionalParts.h"

void KXUIInGameToTraceTarget::OnLate() {
    for (SceneObject* child : Object().Children()) Show(child, m_pTarget && m_pTarget->ActiveInTree());
    if (m_pTarget) Place().SetPosition(m_pTarget->place.Position());
}

DESCRIBE(KXUIInGameToTraceTarget)
