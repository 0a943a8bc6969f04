#pragma once
// The short show for a second baseman and a shortstop who have become partners: their cards meet above the board.
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Records/Enums.h"
#include "engine/ui/Screen.h"

class CardMenu_Keystone : public ScreenPart {
public:
    using Card = ClientGameData::PlayersBaseInfo::Card;

    Ref<SceneObject> Parent_Card2B, Parent_CardSS, m_meeting;  // the last shows from the moment when they meet
    FIELDS_AFTER(ScreenPart, Parent_Card2B, Parent_CardSS, m_meeting)

    Routine<> Show(Card secondBase, Card shortstop, PacketData::eLineupType lineUp);
    void Close();
};
