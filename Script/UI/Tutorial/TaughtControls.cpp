#include "Script/UI/Tutorial/TaughtControls.h"

#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Fielding/KXUIDefenderControllerManager.h"
#include "Script/UI/InGame/Fielding/KXUI_Defender.h"
#include "Script/UI/InGame/Fielding/KXUI_Runner.h"
#include "Script/UI/InGame/Pitching/KXUIPitcherControllerManager.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"

const SceneObject* TaughtControl(eCtrlOrder order, eBASE base) {
    const KXUIManager& screens = *KXUIManager::Instance();
    const auto* pitcher = screens.GetUI<KXUIPitcherControllerManager>();
    const auto* fielders = screens.GetUI<KXUI_Defender>();
    const auto* batter = screens.GetUI<KXUIHitterControllerManager>();
    const auto* runners = screens.GetUI<KXUI_Runner>();
    switch (order) {
    case eCtrlOrder::PitchType:
    case eCtrlOrder::PressGauge: return pitcher ? &pitcher->m_pSelPitchType->Object() : nullptr;
    case eCtrlOrder::Ready: return batter ? &batter->m_pButtons->m_pNormalReady->Object() : nullptr;
    case eCtrlOrder::Swing: return batter ? &batter->m_pButtons->m_pNormalSwing->Object() : nullptr;
    case eCtrlOrder::Advance: return runners ? &runners->Object() : nullptr;
    case eCtrlOrder::Throw: {
        const auto index = static_cast<size_t>(base) - static_cast<size_t>(eBASE::BASE_HOME);
        return fielders ? &fielders->m_Controller->m_arrBaseBtn.at(index)->Object() : nullptr;
    }
    default: return nullptr;
    }
}
