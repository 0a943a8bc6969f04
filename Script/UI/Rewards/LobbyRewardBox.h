#pragma once
// One chest slot of the lobby: its look in each state, its tap, and the requests that start and open its chest.
#include "Script/UI/Rewards/ChestSlots.h"
#include "engine/ui/Screen.h"

class CalTimeText;
class KeyMotion;
namespace StaticData {
struct sd_RewardChest;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class LobbyRewardBox : public ScreenPart {
public:
    // `refreshRow` runs after every change of the slots.
    void Set(std::shared_ptr<PacketData::pd_RewardSlotData> slot, Callback<> refreshRow);
    eSlotState State() const;
    float PlayArrival();  // of a chest won in the last match; answers its length in seconds
    void Update_Box();    // fills the open chest popup again, or closes it

    void OnClick_Box();
    void BoxOpen_SendtoServer();  // starts the unlock
    void OpenBox_byMoney();

    // What a pass has just opened. Each routine ends with its motion.
    Routine<> UnLock_PlatinumSlot_Coroutine();
    Routine<> UnLock_GoldenSlot_Coroutine();

    void OnEnable() override;
    void OnDisable() override;

    Ref<Sprite> sprite_box;
    Ref<KeyMotion> anim_box, anim_news;
    Ref<Label> label_league, label_queue, label_money;
    Ref<CalTimeText> m_CalTimeText;
    Ref<SceneObject> go_marks, go_TimeBoost, go_GoldBox_effect;
    FIELDS_AFTER(ScreenPart, sprite_box, anim_box, anim_news, label_league, label_queue, label_money, m_CalTimeText,
                 go_marks, go_TimeBoost, go_GoldBox_effect)
    METHODS(OnClick_Box)

private:
    enum class ePayment { None, Gems };

    void Set_BoxState();
    void BoxGetAnimEnd();
    void ShowPrice(int32_t gems, double secondsLeft);
    void OpenPopup();
    void OnUnlockStarted();
    void Send_GetBox(ePayment payment);
    int32_t GemPrice() const;
    Routine<> Announce(std::string_view clip, float seconds);

    std::shared_ptr<PacketData::pd_RewardSlotData> m_slot;
    const StaticData::sd_RewardChest* m_sd_RewardBox = nullptr;  // none while the slot is empty
    eChestType m_BoxType = eChestType::None;
    Callback<> m_ActionAllSlotReset;
    bool sendPacket = false;  // a request of this slot is on its way
};
