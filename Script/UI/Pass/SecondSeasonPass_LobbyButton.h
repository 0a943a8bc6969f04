#pragma once
// The lobby's way into the season pass. It shows the tier and its gauge, lets newly earned points fly in as balls, and
// tells once that the season is about to end.
#include "Script/UI/Pass/PassRules.h"
#include "engine/ui/Screen.h"

class MoneyController;
struct OnUpdateScoreBall;
namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

class SecondSeasonPass_LobbyButton : public ScreenPart {
public:
    using E_STATE = PassRules::E_STATE;

    Ref<Label> label_tier, label_addScore;
    Ref<ProgressBar> slider_score;
    Ref<SceneObject> go_ScorePosition, go_AddScore, go_AddScorePoint_Effect;
    FIELDS_AFTER(ScreenPart, label_tier, label_addScore, slider_score, go_ScorePosition, go_AddScore,
                 go_AddScorePoint_Effect)
    METHODS(OnClick_SeasonPass)

    // While it is true, covering the lobby keeps the score from before a purchase, from which the pass screen counts.
    static bool& IsPurchaseTime();

    E_STATE State() const { return m_state; }
    void OnClick_SeasonPass();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Routine<> Co_Progress();
    Routine<> FlyBalls(int count);
    Routine<> Co_Animation(int before, int score);
    Routine<> SliderTransition(int start, int end, float duration);
    void SetState();
    void Show(E_STATE state, int score);
    void ToastDayLeft() const;
    void OnUpdateScoreBall(const ::OnUpdateScoreBall& event);

    Ref<MoneyController> mScoreBallEffectController;
    E_STATE m_state = E_STATE::GAUGE;
};
