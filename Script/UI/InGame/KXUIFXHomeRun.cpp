#include "Script/UI/InGame/KXUIFXHomeRun.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "engine/scene/Component.h"

std::optional<bool> KXUIFXHomeRun::IsWanted() const {
    using enum eGameStep;
    return IsStep({HomeRunNormal, HomeRunNodoubt1, HomeRunNodoubt2, HomeRunNodoubt3, HomeRunAction}) &&
           Single::Engine()->IsAttackToUser();
}
void KXUIFXHomeRun::OnEnable() {
    if (m_pFxHomeRun_Main) m_pFxHomeRun_Main->SetActive(true);
}
void KXUIFXHomeRun::OnDisable() {
    if (m_pFxHomeRun_Main) m_pFxHomeRun_Main->SetActive(false);
}

INGAME_UI(KXUIFXHomeRun)
