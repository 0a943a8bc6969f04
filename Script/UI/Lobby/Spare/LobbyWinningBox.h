#pragma once
// A small tile for the chest that scored runs fill (template UI/Lobby/WinningBox). The lobby doesn't show it at
// present.
#include "engine/ui/Screen.h"

class LobbyWinningBox : public ScreenPart {
public:
    void Set() { Object().SetActive(false); }

    std::vector<Ref<SceneObject>> gos_RewardState;  // being filled; all taken
    Ref<SceneObject> go_EnableOpen;
    std::vector<Ref<SceneObject>> sprites_trophys;
    FIELDS_AFTER(ScreenPart, gos_RewardState, go_EnableOpen, sprites_trophys)

    void Show_EnableOpenScoreBox();
    void Show_GetAllScoreBox();
    bool Enable_GetReward() const;     // the player has a point for each of its cups
    bool Enable_ActiveReward() const;  // a chest is left for today
};
