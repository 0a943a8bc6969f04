#pragma once
// The batter who leads off the next half: his place in the order, his name, and his hits and at-bats.
#include "Script/Game.h"
#include "engine/ui/Label.h"

class KXActor;

class KXUIEndInning_PlayerInfo : public engine::Control {
public:
    void SetPlayerInfo(const KXActor* actor);  // none hides it

    Ref<Label> m_pHitterOrder, playerName, m_pTodayRecord;
    FIELDS_AFTER(engine::Control, m_pHitterOrder, playerName, m_pTodayRecord)
};
