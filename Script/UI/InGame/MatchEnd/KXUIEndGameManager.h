#pragma once
// The result of a trophy, friendly, event or club league match. Its rewards enter one after the other, and then a
// countdown leaves the match.
#include "Script/UI/InGame/MatchEnd/EndGameScreen.h"

class KXUIEndGameRewardItem;
namespace engine {
class Sprite;
}

class KXUIEndGameManager : public EndGameScreen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panel - EndGameResult",
                                            .UIType = eUIType::Modeless};
    void OpenSample() override;

    Ref<SceneObject> go_rewardItem, m_grid, noRewards, go_EffectWin, go_EffectCoin_100, countdown;
    Ref<Label> label_time;
    Ref<Sprite> timer_progress;
    FIELDS_AFTER(EndGameScreen, go_rewardItem, m_grid, noRewards, go_EffectWin, go_EffectCoin_100, countdown,
                 label_time, timer_progress)

    std::vector<Ref<KXUIEndGameRewardItem>> m_lstRewardItem;

private:
    void ShowGains(const Tcp::PVP::EndGameAck& result) override;
    Routine<> PlayRewards(int goldBonus, int trophyBoost);
    Routine<> CountDown();
};
