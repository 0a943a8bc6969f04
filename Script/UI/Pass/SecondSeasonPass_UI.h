#pragma once
// The season pass: a track of tickets on a rail, the points within the current tier, the next prize, and the ways to
// buy a tier or a pass. It keeps no pass data of its own.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Pass/SeasonPassRewardIconUI.h"

class ChestSummary;
class OpenBgmComponent;
class SeasonPass_Base_Reward;
class TimerUI;
class UIFlatList;
struct OnGetSeasonPassReward;
namespace engine {
class Panel;
class ProgressBar;
class ScrollView;
}  // namespace engine

class SecondSeasonPass_UI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Seasonpass_2nd/NewSeasonPass_2nd", .UIType = eUIType::MainUI, .IsCheckBackKey = true};

    Ref<ScrollView> scrollview;
    Ref<UIFlatList> FlatList;
    Ref<Sprite> sprite_bg;
    Ref<Label> label_title, label_tier, label_balls;
    Ref<TimerUI> ends;
    Ref<ProgressBar> slider_score;
    Ref<SceneObject> goGetPass, goSkipLine, goHighlight;
    Ref<SceneObject> goCurrentTier;  // has the looks Left and Right
    Ref<SceneObject> tooltip;        // has the looks Chest and Bonus
    Ref<ChestSummary> chestFacts;
    Ref<SceneObject> go_AddScorePoint, go_AddScorePoint_Effect;
    Ref<OpenBgmComponent> bgmComponent;
    Ref<SeasonPassRewardIconUI> highLightRewardIcon;
    FIELDS_AFTER(BaseUI, scrollview, FlatList, sprite_bg, label_title, label_tier, label_balls, ends, slider_score,
                 goGetPass, goSkipLine, goHighlight, goCurrentTier, tooltip, chestFacts, go_AddScorePoint,
                 go_AddScorePoint_Effect, bgmComponent, highLightRewardIcon)
    METHODS(OnClick_Close, OnClick_GetPass, OnClick_ScrollToCurrentTier, OnClick_ScrollToHiglight, OnClick_Skip)

    void Set();
    void ScrollToIndex(int index) const;
    void ScrollToGetBonusReward() const;
    SeasonPass_Base_Reward* SlotAt(int index) const;  // none while that step is far from the view

    // For the slots: one is selected at most, and one shows its info.
    void Select(SeasonPass_Base_Reward* slot);
    void ToggleInfo(SeasonPass_Base_Reward& slot);

    // Opens the screen and celebrates a pass that has just been bought; for the platinum pass also the points it
    // brings.
    static Routine<> PresentPurchase(bool isPlatinumPass);

    void OnClick_Close();
    void OnClick_GetPass();
    void OnClick_ScrollToCurrentTier();
    void OnClick_ScrollToHiglight();
    void OnClick_Skip();

    void OnCreate() override;
    void OnLate() override;
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

private:
    void CreateSlots();
    void InitItem(SceneObject* item, int wrapIndex, int realIndex);
    void OnRefresh();
    void Set_ScorePoint() const;
    void SetSkipLine() const;
    void OnMove(Panel& panel);
    void UpdateCurrentTierUI();
    void SetHiglightReward();
    void OnGetSeasonPassReward(const ::OnGetSeasonPassReward& event);

    void OnPress(SceneObject* pressed, bool begins);
    void CloseInfo();
    void OpenUniformInfo(const PassRules::Reward& reward);

    Routine<> AskToSkip();
    void BuySkip();
    void OnSkipped();
    Routine<> Co_Skip();

    Routine<> ShowBoughtPoints();
    void ScrollToBeforeTier() const;
    Routine<> Update_ScoreBallPoint();
    Routine<> Co_BuySeasonPass();

    std::vector<Ref<SeasonPass_Base_Reward>> rewardPool;
    Ref<SeasonPass_Base_Reward> selectedReward, selectedInfoObject;
    std::optional<int> m_highlightIndex;
    bool mIsBuySeasonPass = false;  // slots that come into view play their unlocking
    bool isStopBGM = true;          // false while a uniform's info covers the screen
};
