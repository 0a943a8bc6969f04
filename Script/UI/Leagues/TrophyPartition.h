#pragma once
// A point of the trophy road: a league's cut line, or a reward that a tap claims.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class Control_PlayerCard;
namespace StaticData {
struct sd_TrophyReward;
}
namespace engine {
class Label;
class Sprite;
class Tween;
class Widget;
}  // namespace engine

class TrophyPartition : public ScreenPart {
public:
    // On: it can be claimed. Locked: it needs the league fund. UnLock: the fund has just been bought.
    NAMED_ENUM(eState, Normal = 0, On, Completed, UnLock, Locked)
    NAMED_ENUM(eRewardType, Normal = 0, Special)

    void Set(int leaguePoint);
    void Set(const StaticData::sd_TrophyReward& reward);
    void Release();  // before it is destroyed: gives its card back to the pool

    // Its place on the road, in trophies.
    int LP() const;
    const StaticData::sd_TrophyReward* Reward() const { return mReward; }  // none at a cut line

    void OnClick_Reward();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    Ref<Widget> tile;
    Ref<SceneObject> post, m_playerCardPos;
    Ref<Sprite> m_rewardIcon;
    Ref<Label> m_scoreLabel, m_rewardLabel;
    Ref<Tween> m_unLock;  // shrinks the padlock away
    FIELDS_AFTER(ScreenPart, tile, post, m_playerCardPos, m_rewardIcon, m_scoreLabel, m_rewardLabel, m_unLock)
    METHODS(OnClick_Reward)

private:
    void ShowItem();
    eState StateOfAccount() const;
    void RefreashUI(eState state);
    void OnChangeUserInfo();
    Routine<> CoUnlock();
    void Claim();

    const StaticData::sd_TrophyReward* mReward = nullptr;
    int mLP = 0;
    eState mState = eState::Normal;
    eRewardType mRewardType = eRewardType::Normal;
    Ref<Control_PlayerCard> mControlPlayerCard;
    bool visible = false;  // in the last frame

public:
    // Not called by the game itself.
    eState RewardState() const { return mState; }
};
