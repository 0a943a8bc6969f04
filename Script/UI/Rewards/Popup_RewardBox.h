#pragma once
// The popup of a chest slot: what the chest holds, how long it takes, and the ways to start, queue or open it.
#include "Script/UI/Controls/BoxCommomUIControl.h"
#include "Script/UI/Rewards/ChestSlots.h"

class MenuButton;

class Popup_RewardBox : public BoxCommomUIControl {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Reward_Boxes/Popup_RewardBox", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    // No chest unlocks; this one does; another one does.
    NAMED_ENUM(eState, FirstOpen = 0, Progress, ProgressOther)

    // `after` starts the unlock in FirstOpen; otherwise it runs when a change of the queue has been answered.
    void Set(eState state, std::shared_ptr<PacketData::pd_RewardSlotData> slot, const StaticData::sd_RewardChest& chest,
             Callback<> after, Callback<> openWithGems);
    int SlotNumber() const;

    void OnClick_StartUnLock();
    void OnClick_OpenNow();
    void OnClick_GoldenQueue();
    void OnClick_PlatinumQueue_1() { ChoosePlace(1); }
    void OnClick_PlatinumQueue_2() { ChoosePlace(2); }
    void OnClick_BuySeasonPass();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    Ref<Sprite> poster;
    Ref<Label> label_league, label_unlocktime, label_preUnlockTime, label_queueOrder, label_BoostInfo,
        label_BoostRemainTime;
    Ref<MenuButton> button_OpenNow, button_PlatinumQueue_1, button_PlatinumQueue_2;
    Ref<SceneObject> go_GoldenQueue, go_PlatinumQueue, go_Passes, go_Booost, go_BoostUnlockTime;
    FIELDS_AFTER(BoxCommomUIControl, poster, label_league, label_unlocktime, label_preUnlockTime, label_queueOrder,
                 label_BoostInfo, label_BoostRemainTime, button_OpenNow, button_PlatinumQueue_1, button_PlatinumQueue_2,
                 go_GoldenQueue, go_PlatinumQueue, go_Passes, go_Booost, go_BoostUnlockTime)
    METHODS(OnClick_StartUnLock, OnClick_OpenNow, OnClick_GoldenQueue, OnClick_PlatinumQueue_1, OnClick_PlatinumQueue_2,
            OnClick_BuySeasonPass)

private:
    void ShowQueue(const ChestSlotFacts& facts) const;
    void SetTimeAndPrice() const;
    void SetBoostInfo() const;
    void OnBoostChanged();
    void ChoosePlace(int queuePlace);
    template<class Request> void ChangeQueue();

    eState mState = eState::FirstOpen;
    std::shared_ptr<PacketData::pd_RewardSlotData> m_slot;
    const StaticData::sd_RewardChest* m_chest = nullptr;
    Callback<> m_Action, m_Action_OpenbyMoney;
};
