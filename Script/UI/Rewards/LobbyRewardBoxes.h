#pragma once
// The row of the five chest slots in the lobby.
#include "Script/UI/Rewards/LobbyRewardBox.h"

class LobbyRewardBoxes : public ScreenPart {
public:
    void Set();        // when the lobby comes to the front; lets a chest won in the last match land
    void Set_Boxes();  // derives every slot's state anew
    // Shows what a pass that has just been bought opens, once.
    Routine<> ShowPassUnlocks();

    std::vector<Ref<LobbyRewardBox>> list_LobbyRewardBox;
    FIELDS_AFTER(ScreenPart, list_LobbyRewardBox)

private:
    void PlayVictorySound() const;
};
