#include "Script/UI/InGame/Hud/KXUIFXHomeRun.h"

#include "engine/scene/Component.h"

void KXUIFXHomeRun::OnEnable() {
    if (m_pFxHomeRun_Main) m_pFxHomeRun_Main->SetActive(true);
}
void KXUIFXHomeRun::OnDisable() {
    if (m_pFxHomeRun_Main) m_pFxHomeRun_Main->SetActive(false);
}

INGAME_UI(KXUIFXHomeRun)
