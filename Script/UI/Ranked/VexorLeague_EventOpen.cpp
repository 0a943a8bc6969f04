/*
 * Tells the player that the mode is open and how often it can be played a day, then calls back on
 * closing. The close button and the back key share one path, which is blocked for HoldingSecond
 * after each focus.
 */
#include "Script/UI/Ranked/VexorLeague_EventOpen.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Rankings.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/ui/Label.h"

void VexorLeague_EventOpen::Show(Callback<> onClick) {
    m_onClick = std::move(onClick);
    const auto& league = ClientGameData::GameDataManager::StoredAnswer().vexorleague_data;
    m_openPopupDesc->SetText(
        Extensions::Format(eString::Vexor_Event_Lobby_Open_Popup_Desc, league ? league->daily_play_count_limit : 0));
}

void VexorLeague_EventOpen::OnClick_Close() {
    if (mFinish_HoldingTime > Time().FrameNow()) return;
    // Emptied as it is called, so a second close can't run the caller's action again.
    std::exchange(m_onClick, {})();
    Hide();
}

void VexorLeague_EventOpen::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    // Added for a new screen only, as OutFocus removes it only when isHide is set; a returning
    // focus would otherwise add it twice.
    if (isNew) BackKeyManager::Instance()->Add_BackKeyAction(Call<&VexorLeague_EventOpen::OnClick_Close>(this));
    mFinish_HoldingTime = Time().FrameNow() + HoldingSecond;
}

void VexorLeague_EventOpen::OutFocus(bool isHide) {
    if (isHide) BackKeyManager::Del_BackKeyActionOf(this);
    BaseUI::OutFocus(isHide);
}

DESCRIBE(VexorLeague_EventOpen)
SCREEN(VexorLeague_EventOpen, [](VexorLeague_EventOpen& screen) { screen.Show({}); })
