#include "Script/UI/InGame/Versus/KXUI_Friendly.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Records/LoginRecord.h"
#include "Script/UI/Framework/PopupManager.h"
#include "engine/ui/MarkUp.h"

namespace {
std::string AboutFriend(eString text) {
    return Format(KFSLocalization::Get(text), Harmless(Single::Login()->OpponentTeamName));
}
}  // namespace

bool KXUI_Friendly::IsWanted() const { return Single::GameInfo()->FriendlyMode; }

void KXUI_Friendly::Present(bool shown) {
    IngameUI::Present(shown);
    if (IsWanted()) ShowAbsence();
}

void KXUI_Friendly::FriendlyPvPAbstaining() {
    if (!KXPvPMgr::Instance()->IsReadyToSend())
        KXUtil::Log(eLOG_TITLE::NETWORK, "FriendlyPvPAbstaining ServerPVP OR GroupPVP is NULL", eLOG_STYLE::LOG);
    if (!Port().IsOpen(eCtrlOrder::GiveUp)) return;
    PopupManager::Instance()->Open_ForcePopup(PopupType::Type7_FriendlyPvPAbstaining, "",
                                              AboutFriend(eString::FriendlyMatch_Ingame_Giveup_Popup),
                                              Call<&KXUI_Friendly::GiveUp>(this));
}

// The popup gets its button after a while. A friendly match counts for nothing, so it offers an end, not a win.
void KXUI_Friendly::ShowAbsence() {
    constexpr PopupType Kind = PopupType::Type6_PvPNetworkDisconnected;
    const auto& away = Facts().opponentAway;
    const std::optional<int> seconds = away ? std::optional(away->seconds) : std::nullopt;
    if (std::exchange(m_shownSeconds, seconds) == seconds) return;
    PopupManager& popups = *PopupManager::Instance();
    if (!away) {
        if (popups.IsOpenPopupType(Kind)) popups.Close_Popup();
        return;
    }
    const Callback<> end = Call<&KXUI_Friendly::SendEndGame>(this);
    if (!popups.IsOpenPopupType(Kind) &&
        !popups.Open_Popup_2(Kind, KFSLocalization::Get(eString::Common_Network_Alert_Title), "",
                             KFSLocalization::Get(eString::Ingame_Network_FriendlyMatch_Wait_Confirm), "", end, end))
        return;
    popups.SetFriendlyNetWorkInfo(
        AboutFriend(away->mayClaim ? eString::Ingame_Network_FriendlyMatch_Wait
                                   : eString::Ingame_Network_FriendlyMatch_Wait_Awaiting) +
            "\n" + Format(KFSLocalization::Get(eString::Ingame_Network_FriendlyMatch_Wait_Countdown), away->seconds),
        away->mayClaim);
}

void KXUI_Friendly::OpenSample() {
    Single::GameInfo()->FriendlyMode = true;
    IngameUI::OpenSample();
}

INGAME_UI_ON(KXUI_Friendly, Relay)
SAMPLE(
    "KXUI_Friendly.away",
    [] {
        KXUIManager::Instance()->GetUI<KXUI_Friendly>()->OpenSample();
        KXPvPMgr::Instance()->Facts.opponentAway = PanelFacts::OpponentAway{.seconds = 21, .mayClaim = true};
    },
    ScreenSample::Stage::Relay)
