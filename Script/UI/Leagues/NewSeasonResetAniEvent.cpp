#include "Script/UI/Leagues/NewSeasonResetAniEvent.h"

#include "engine/ui/Label.h"

Routine<> NewSeasonResetAniEvent::CountGold() {
    constexpr float Duration = 1;  // seconds
    const auto target = static_cast<float>(m_myTier * GoldPerTier);
    m_rewardGold->SetText("0");
    for (float elapsed = 0; elapsed < Duration;) {
        co_await NextFrame();
        elapsed += Time().Delta();
        m_rewardGold->SetText(Format("+{0:n0}", static_cast<int>(target * Clamp01(elapsed / Duration))));
    }
}

DESCRIBE(NewSeasonResetAniEvent)
