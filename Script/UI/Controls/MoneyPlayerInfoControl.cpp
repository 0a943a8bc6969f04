#include "Script/UI/Controls/MoneyPlayerInfoControl.h"

#include "Script/UI/Controls/MoneyController.h"

DESCRIBE(MoneyPlayerInfoControl)

// The game has no MoneyEffectController screen yet; once it has, this opens it.
MoneyController* MoneyPlayerInfoControl::Make_MoneyController() { return Keep(nullptr); }

MoneyController* MoneyPlayerInfoControl::Keep(MoneyController* opened) {
    if (!opened) return nullptr;
    // Closed screens are opened again, so the same one may come many times.
    std::erase_if(mListCratedController,
                  [&](const Ref<MoneyController>& kept) { return !kept || kept.Get() == opened; });
    mListCratedController.emplace_back(opened);
    return mRecentlyMoneyController = opened;
}

void MoneyPlayerInfoControl::OnDestroy() {
    for (MoneyController* controller : std::exchange(mListCratedController, {}))
        if (controller) controller->CallbackRelease();
}
