#pragma once
// The place in the lobby to which cards fly that the player has been given.
#include "Script/UI/Money/MoneyPlayerInfoControl.h"

class LobbyGetCardEffect : public MoneyPlayerInfoControl {
public:
    FIELDS_AFTER(MoneyPlayerInfoControl)

    void Play(int count, eCardGrade grade, std::optional<Vec3> from = {});  // a world position; none: the middle
    MoneyController* Make_MoneyController() override;
};
