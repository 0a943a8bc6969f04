#pragma once
// The lobby's bar of the trophy road: the way through the present league, parted at its rewards, and a box with the
// reward that waits or comes next. In the world league the player's rank stands in its place.
#include "engine/ui/Screen.h"

class Control_PlayerCard;
class CustomSplitProgress;
class TimerUI;
namespace StaticData {
struct sd_LeagueInfo;
struct sd_TrophyReward;
}  // namespace StaticData
namespace engine {
class Label;
class Sprite;
class StateLooks;
class Tween;
}  // namespace engine

class Lobby_TrophyGauge : public ScreenPart {
public:
    // Get: a reward waits. Next: the box shows the next one. New_Get: the road opens at the reward by itself.
    NAMED_ENUM(eState, Normal = 0, New_Get, Get, Next, World)

    void Set(bool useBefore);  // useBefore: for the trophies before the last match, so that it can grow from there
    void SetReward();
    Routine<> IPlayTrophAni(float seconds);  // grows to the present trophies; a hidden gauge opens first
    Routine<> IPlayGauageStartAni();
    void Set_WorldClassCalcurate();
    void Release();
    void OnClick_TrophyReward();

    eState State() const { return mState; }
    const StaticData::sd_TrophyReward* Reward() const { return mReward; }

    Ref<CustomSplitProgress> m_currentProgress, m_bestProgress;
    Ref<SceneObject> m_origin, m_startpos, m_endpos;  // the pattern of the marks; the bar's ends
    Ref<Tween> m_gaugeAnimation;                      // on the bar; opens it
    Ref<SceneObject> m_itemBox, m_getEffect, m_playerCardPos;
    Ref<StateLooks> m_rewardAnimation;
    Ref<Sprite> m_rewardSprite;
    Ref<SceneObject> go_WorldClassInfo, go_alramHallOfFame;
    Ref<Label> label_WorldClassRank;
    Ref<TimerUI> go_CalcWorldClass;
    FIELDS_AFTER(ScreenPart, m_currentProgress, m_bestProgress, m_origin, m_startpos, m_endpos, m_gaugeAnimation,
                 m_itemBox, m_getEffect, m_playerCardPos, m_rewardAnimation, m_rewardSprite, go_WorldClassInfo,
                 go_alramHallOfFame, label_WorldClassRank, go_CalcWorldClass)
    METHODS(OnClick_TrophyReward)

private:
    void ShowWorldRank();
    void BuildBar(const StaticData::sd_LeagueInfo& league);
    void ChooseReward();
    void FillBox();

    std::vector<Ref<SceneObject>> mLstPartition;
    const StaticData::sd_TrophyReward* mReward = nullptr;
    Ref<Control_PlayerCard> mPlayerCard;
    int mStartELO = 0;
    eState mState = eState::Normal;
    bool mPlayedNextAni = false;
};
