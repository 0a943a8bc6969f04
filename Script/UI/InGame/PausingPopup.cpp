#include "Script/UI/InGame/PausingPopup.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Records/LoginRecord.h"
#include "Script/UI/Widgets/KXUIPopupInOutAction.h"

bool PausingPopup::OpenPopup() {
    if (m_isUp || Single::Engine()->IsPausedByMenu()) return false;
    Object().SetActive(true);
    if (auto* motion = Object().Get<KXUIPopupInOutAction>()) motion->StopClose();
    SetUp(true);
    return true;
}
void PausingPopup::ClosePopup() {
    if (!m_isUp) return;
    SetUp(false);
    OnClosed();
    if (auto* motion = Object().Get<KXUIPopupInOutAction>()) return motion->Close(true);
    Object().SetActive(false);
}
bool PausingPopup::StopsMatch() const {
    const bool isAgainstPlayer = KXHardKXT::IsPvPMode() && Single::Login()->OpponentTeamID > 0;
    return !isAgainstPlayer || Reason() != ePauseReason::Option;  // his client would not pause
}
void PausingPopup::SetUp(bool isUp) {
    KXGameEngineKXT* engine = KXGameEngineKXT::Living();  // none once the game is closing
    if (std::exchange(m_isUp, isUp) != isUp && engine && StopsMatch()) engine->Pause(isUp, Reason());
}
