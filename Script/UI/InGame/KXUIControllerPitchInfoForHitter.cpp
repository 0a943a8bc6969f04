/*
 * Keeps the pitch type that the batter picked, marks its button and hands each pick to the
 * callback given to InitUI. OnDisable drops that callback, so a closed panel reports to nobody.
 */
#include "Script/UI/InGame/KXUIControllerPitchInfoForHitter.h"

#include "Script/UI/InGame/KXUISelectPitchTypeManager.h"
#include "engine/scene/Component.h"

void KXUIControllerPitchInfoForHitter::InitUI(bool init_selected, Callback<ePitchType> typePitch) {
    // With false the earlier pick survives and is marked again below.
    if (init_selected) ePitchType_Selected = ePitchType::None;
    PressButton = std::move(typePitch);
    if (!mPitchButtonManager) return;
    mPitchButtonManager->SetPitchButtons(::Call<&KXUIControllerPitchInfoForHitter::OnEventToPitchButton>(this), {});
    mPitchButtonManager->SelectPitchType(ePitchType_Selected);
}
void KXUIControllerPitchInfoForHitter::OnEventToPitchButton(ePitchType eType) {
    ePitchType_Selected = eType;
    mPitchButtonManager->SelectPitchType(eType);
    if (PressButton) PressButton(eType);
}
void KXUIControllerPitchInfoForHitter::OnDisable() { PressButton = {}; }

INGAME_UI(KXUIControllerPitchInfoForHitter)
