#include "Script/UI/InGame/Batting/KXUIControllerPitchInfoForHitter.h"

#include "Script/Match/Control/SkillControls.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeManager.h"
#include "engine/scene/Component.h"

bool KXUIControllerPitchInfoForHitter::IsWanted() const {
    return Skills().IsPitchGuessOpen() && !KXUIHitterControllerManager::IsTrayOpen();
}
void KXUIControllerPitchInfoForHitter::InitUI() {
    mPitchButtonManager->SetPitchButtons(::Call<&KXUIControllerPitchInfoForHitter::OnEventToPitchButton>(this), {});
}
void KXUIControllerPitchInfoForHitter::OnFrame() { mPitchButtonManager->SelectPitchType(Skills().GetPitchGuess()); }
void KXUIControllerPitchInfoForHitter::OnEventToPitchButton(ePitchType type) { Port().GuessPitch(type); }

void KXUIControllerPitchInfoForHitter::OpenSample() {
    PlaySampleTo(eGameStep::InPlayReady, true);
    Skills().OpenPitchGuess(Callback<>(this, "OnGuess", [] {}));
    Port().GuessPitch(ePitchType::FourSeam);
}

INGAME_UI(KXUIControllerPitchInfoForHitter)
