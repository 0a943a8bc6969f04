#pragma once
// Fills the two cards of a match's opening, and slides them in from the sides.
#include "engine/ui/Control.h"

class IntroCard;

class KXUIClubInfomationManager : public engine::Control {
public:
    Ref<IntroCard> go_myteam, go_adversaryteam;
    float apart = 250;  // units from the middle at which the cards rest
    FIELDS_AFTER(engine::Control, go_myteam, go_adversaryteam, apart)

    void OnEnable() override;
    void OnFrame() override;

private:
    void Put() const;
    float m_fPassed = 0;  // seconds
};
