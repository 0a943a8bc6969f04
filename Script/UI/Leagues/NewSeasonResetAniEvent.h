#pragma once
// Counts up the gold that the new season's league pays, while the season's change is presented.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
}

class NewSeasonResetAniEvent : public ScreenPart {
public:
    static constexpr int GoldPerTier = 1000;

    void OnGoldCountingEvent() { Start(CountGold()); }

    int m_myTier = 0;

    Ref<Label> m_rewardGold;
    FIELDS_AFTER(ScreenPart, m_rewardGold)

private:
    Routine<> CountGold();
};
