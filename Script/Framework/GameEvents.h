#pragma once
// The notices of the whole app that go over the EventManager. Those of a match stand in
// Script/Match/Step/StepEvents.h.
#include "Script/Framework/EventManager.h"

class SeasonPass_Base_Reward;
namespace StaticData {
struct sd_RewardChest;
}
namespace Tcp::PVP {
struct S2C_BettingPointNotify;
}

// What they point to lives while the notice is heard.
struct OnIndicatorEvent : GameEvent {
    bool IsIndicator = false;  // the other player's answers are late
};
struct OnBettingEvent : GameEvent {
    const Tcp::PVP::S2C_BettingPointNotify* noti = nullptr;
};
struct OnMatchCancelEvent : GameEvent {};
struct OnChangeProfileIcon : GameEvent {};      // or the nickname
struct OnProfileAlarm : GameEvent {};           // the lobby renews the profile's dot
struct OnAccountNoticesChanged : GameEvent {};  // a gift or a social link: the lobby renews its dots and banners
struct OnClick_LinkedPromototion_ChestInfo : GameEvent {
    Vec3 postion;  // of the chest, in the world
    const StaticData::sd_RewardChest* rewardChest = nullptr;
};
struct OnEffectEvent : GameEvent {  // a skill's effect spreads to this fielder
    SceneObject* target_gameObj = nullptr;
};
struct OnUpdateScoreBall : GameEvent {};  // the points of the season pass have changed
struct OnGetSeasonPassReward : GameEvent {
    const SeasonPass_Base_Reward* reward = nullptr;
};

// ---- Not called by the game itself.
struct OnPlayerReplaceResultEvent : GameEvent {};
