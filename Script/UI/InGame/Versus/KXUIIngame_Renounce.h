#pragma once
// Tells the player that the opponent of a ranked match has given up, until the match ends a moment later.
#include "Script/UI/InGame/IngameUI.h"

class KXUIIngame_Renounce : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/InGame/Panels/Panel - Renounce", .UIType = eUIType::Modeless, .depthGroup = PopupGroup};
    bool IsWanted() const override;
    void OpenSample() override;

    FIELDS()
};
