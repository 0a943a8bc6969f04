#pragma once
// The screen that carries the widgets of a home-run challenge. It shows one of its three pages.
#include "Script/UI/Challenge/KXChallengeDecisionController.h"
#include "Script/UI/Challenge/KXChallengeHomerunBonusManager.h"
#include "Script/UI/Challenge/KXChallengeRewardItem.h"
#include "Script/UI/Framework/BaseUI.h"

class HomerunChallengeUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Challenge/Homerun", .UIType = eUIType::Modeless, .depthGroup = 2};

    Ref<KXChallengeDecisionController> counter;
    Ref<KXChallengeHomerunBonusManager> board;
    Ref<KXChallengeRewardItem> prize;
    FIELDS(counter, board, prize)

    void ShowCounter() { ShowOnly(*counter); }
    void ShowResult(const KXChallengeHomerunBonusManager::Reward& reward);
    void ShowPrize(int equipmentID);

private:
    void ShowOnly(Component& page);
};
