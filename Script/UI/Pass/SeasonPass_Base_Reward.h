#pragma once
// One ticket of the season pass's track. The screen's list gives it another reward whenever it scrolls out of view.
#include "Script/UI/Pass/PassRules.h"
#include "engine/ui/Screen.h"

class SecondSeasonPass_UI;
class TrackTicket;
namespace engine {
class TweenScale;
}

class SeasonPass_Base_Reward : public ScreenPart {
public:
    // DEFAULT: not reached yet. GET_PASS: it needs a pass that the player lacks; when selected, it offers the pass.
    NAMED_ENUM(E_BUTTON_STATE, DEFAULT = 0, ENABLE_GET_REWARD, SKIP, GET_PASS, SELECTED_GET_PASS, REWARDED)

    Ref<TrackTicket> ticket;
    Ref<SceneObject> card;  // has a look for each track
    Ref<SceneObject> goInfo, goGetPass;
    Ref<TweenScale> anim;
    FIELDS_AFTER(ScreenPart, ticket, card, goInfo, goGetPass, anim)
    METHODS(OnClick_Reward, OnClick_Select, OnClick_Info, OnClick_GetPass)

    void Set(std::shared_ptr<const PassRules::Reward> reward, bool isBuySeasonPass);
    void Refresh();
    void DeSelect();
    void PlayUnlockRewardAnimation() const;  // if it can be claimed
    const PassRules::Reward* Info() const { return info.get(); }
    E_BUTTON_STATE State() const { return buttonState; }

    void OnClick_Reward();
    void OnClick_Select();
    void OnClick_Info();
    void OnClick_GetPass();

    void OnCreate() override;

private:
    SecondSeasonPass_UI& Track() const;
    void ShowState(E_BUTTON_STATE state);
    void Pop() const;
    Routine<> Co_GetReward();

    std::shared_ptr<const PassRules::Reward> info;
    E_BUTTON_STATE buttonState = E_BUTTON_STATE::DEFAULT;
};
