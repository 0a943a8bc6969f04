#pragma once
// What the lobby's MISSIONS opens: up to three quests side by side, over the gauge of medals that opens the quest
// chest. It shows the quest data of the stored login answer, which every answer of the server keeps up to date.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Money/SO_MoveEffect.h"

class ListBox;
class MoneyController;
class QuestCard;
namespace engine {
class Label;
class ProgressBar;
class Sprite;
class StateLooks;
}  // namespace engine

class QuestUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Quest/QuestUI", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Set();
    void Refresh_Immediate();  // cuts a flight of medals short
    void OnClick_Get();        // opens the chest
    void OnClick_Close() { Hide(); }
    void Hide() override;

    Ref<ListBox> shelf;
    Ref<Sprite> sprite_rewardbox;
    Ref<Label> label_boxleague, label_boxname, label_slider;
    Ref<ProgressBar> slider_point;
    Ref<StateLooks> m_CanGetAnim;
    Ref<SceneObject> go_MedalPosition, go_ScorePosition;  // where medals and pass points fly to
    SO_MoveEffect medalFlight;
    SO_MoveEffectByCount MoveEffectByCount_AddScorePoint;
    FIELDS(shelf, sprite_rewardbox, label_boxleague, label_boxname, label_slider, slider_point, m_CanGetAnim,
           go_MedalPosition, go_ScorePosition, medalFlight, MoveEffectByCount_AddScorePoint)
    METHODS(OnClick_Get, OnClick_Close)

private:
    struct Gain {
        Vec3 from;
        int64_t medals = 0;
        int32_t passPoints = 0;
    };

    void OnQuestComplete(QuestCard& card);
    void Lock();  // until the next Set
    void PresentGain(Gain gain);
    void ShowMedals(int64_t medals);
    void Set_MedalEffect(Vec3 start, int64_t current, int64_t next);
    void OnMedalLanded(float medals);
    void OnMedalsLanded(MoneyController& flight);
    void Set_ScoreBallEffect(Vec3 start, int points);

    Ref<MoneyController> m_MoneyController;  // the medals in flight
    float m_landedMedals = 0;                // with those held before
    int m_landings = 0;
    bool m_isLocked = false;
};
