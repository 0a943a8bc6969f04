#include "Script/UI/InGame/Versus/KXUIInGame_DisconnectWait.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Label.h"

bool KXUIInGame_DisconnectWait::IsWanted() const { return Facts().opponentAway.has_value(); }

// The relay reports the absence once a second, and its clock alone decides a claim.
void KXUIInGame_DisconnectWait::Present(bool shown) {
    constexpr int Second = 1000;  // milliseconds
    IngameUI::Present(shown);
    if (!shown) return;
    const PanelFacts::OpponentAway& away = *Facts().opponentAway;
    std::string text = KFSLocalization::Get(eString::Vexor_Ingame_Disconnect_Popup);
    if (!away.mayClaim)
        text += "\n" + Format(KFSLocalization::Get(eString::Vexor_Ingame_Disconnect_Popup_Count),
                              GameConfig::VexorLeagueDelayTimeoutMS() / Second - away.seconds);
    m_description->SetText(text);
    claim->SetEnabled(away.mayClaim);
}

void KXUIInGame_DisconnectWait::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}); });
    KXPvPMgr::Instance()->Facts.opponentAway = PanelFacts::OpponentAway{.seconds = 11};
}

INGAME_UI_ON(KXUIInGame_DisconnectWait, Ranked)
