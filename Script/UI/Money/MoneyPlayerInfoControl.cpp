#include "Script/UI/Money/MoneyPlayerInfoControl.h"

#include "Script/UI/Money/MoneyController.h"

MoneyController* MoneyPlayerInfoControl::Make_MoneyController() {
    return Keep(KXUIManager::Instance()->OpenUI<MoneyEffectController>());
}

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

DESCRIBE(MoneyPlayerInfoControl)
