#pragma once
// Presents a season's change step by step: the final score, the world ranking's reward, the score cut back with the
// gold that it earns, and the season's chest.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Leagues/WorldClass_RewardUI.h"
#include "Script/UI/Money/SO_MoveEffect.h"

class MoneyController;
class NewSeasonResetAniEvent;
namespace PacketData {
struct pd_SeasonChangeInfo;
struct pd_WorldClassRewardResult;
}  // namespace PacketData
namespace engine {
class StateLooks;
}

class NewSeasonReset : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Profile/NewSeasonReset", .UIType = eUIType::Modeless};
    using Change = std::shared_ptr<PacketData::pd_SeasonChangeInfo>;
    using WorldReward = std::shared_ptr<PacketData::pd_WorldClassRewardResult>;  // none: he was not ranked
    // SeasonChange_2 counts the trophies that he keeps above the cut line.
    NAMED_ENUM(NewSeasonAniStep, WorldReset = 0, WorldReward, PrevSeason, SeasonChange, SeasonChange_2, NewSeason)

    void Set(Change change, WorldReward worldReward);
    Routine<> Set_Coroutine(Change change, WorldReward worldReward);  // ends when the screen has closed
    NewSeasonAniStep Step() const { return m_curruent; }

    void OnClick_Touch();
    void OnClick_WorldReward();
    void OnTouch_WorldClassReward();
    void OnClick_Box();

    void OutFocus(bool isHide) override;

    Ref<StateLooks> m_animator;
    Ref<SceneObject> m_prevStadiumPos, m_newStadiumPos, m_GoWorldRank, m_GoWorldRewardButton, m_GoReward,
        m_BottomButton, m_GoSeasonBonusGold, Go_WorldReward;
    Ref<SceneObject> m_LabelContinue;  // while it is hidden, touches do nothing
    Ref<Label> m_prevELOLabel, m_newELOLabel, m_rewardGoldLabel, m_LabelRank, m_LabelSeasonBonusGold, Label_Rank;
    Ref<NewSeasonResetAniEvent> m_aniEvent;
    WorldClass_RewardUI::Slots List_RewardUI;
    SO_MoveEffect m_moveEffect;
    FIELDS(m_animator, m_prevStadiumPos, m_newStadiumPos, m_GoWorldRank, m_GoWorldRewardButton, m_GoReward,
           m_BottomButton, m_GoSeasonBonusGold, Go_WorldReward, m_LabelContinue, m_prevELOLabel, m_newELOLabel,
           m_rewardGoldLabel, m_LabelRank, m_LabelSeasonBonusGold, Label_Rank, m_aniEvent, List_RewardUI, m_moveEffect)
    METHODS(OnClick_Touch, OnClick_WorldReward, OnTouch_WorldClassReward, OnClick_Box)

private:
    bool HasChest() const;
    void ChangeStep(NewSeasonAniStep step);
    void Animate(std::string_view state) const;
    void PlayPrevSeason();
    void PlayWorldReward();
    void PlaySeasonChange();
    void PlaySeasonChange_2();
    void PlayNewSeason();
    void OnTrophyArrived(float share);
    void OnLastTrophyArrived(MoneyController& flock);
    void StopFlock();
    void Finish();
    int NewTier() const;
    int EndGold() const;

    Change changeInfo;
    WorldReward WorldRewardResult;
    NewSeasonAniStep m_curruent = NewSeasonAniStep::WorldReset;
    int m_prevELO = 0, m_newELO = 0;
    int m_maxELO = 0;    // the cut line, above which only a part of the trophies is kept
    int m_arrivals = 0;  // of the flying trophies
    Ref<MoneyController> m_MoneyController;
    double mBlockTime = 0;  // of the frame clock: the world reward stays at least until then
};
