#pragma once
// One board of the quest screen: a quest with its progress and rewards, or the empty board that counts down to the next
// quest and offers one at once.
#include "engine/ui/Screen.h"

class MenuButton;
namespace PacketData {
struct pd_QuestInfo;
struct pd_QuestSlot;
}  // namespace PacketData
namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

class QuestCard : public ScreenPart {
public:
    using QuestSlot = std::shared_ptr<PacketData::pd_QuestSlot>;

    // Without a slot it is the empty board. `refresh` is to rebuild the screen, `complete` to claim the card's quest.
    void Set(QuestSlot slot, Callback<> refresh, Callback<QuestCard&> complete);
    void SetIsNextStep(bool isNextStep);  // its claim button is the screen's main one
    const QuestSlot& Slot() const { return m_pd_QuestSlot; }

    void OnClick_Get();
    void OnClick_Change();
    void OnClick_BuyQuest();

    bool GettingReward = false;  // a claim is under way: its buttons do nothing

    Ref<SceneObject> go_Progressing, go_NextQuest;  // its two faces
    Ref<Sprite> sprite_thumb, sprite_rewardicon;
    Ref<Label> label_title, label_desc, label_slider, label_rewardpoint, label_rewardquantity, label_ScorePoint;
    Ref<ProgressBar> slider_progress;
    Ref<MenuButton> button_Get;
    Ref<SceneObject> go_btnChange, go_CanGetReward, go_EventTime, go_GetMission, tf_MedalStart;
    Ref<Label> label_eventtime, label_nextquesttime, missionPrice, limitedGet;
    FIELDS_AFTER(ScreenPart, go_Progressing, go_NextQuest, sprite_thumb, sprite_rewardicon, label_title, label_desc,
                 label_slider, label_rewardpoint, label_rewardquantity, label_ScorePoint, slider_progress, button_Get,
                 go_btnChange, go_CanGetReward, go_EventTime, go_GetMission, tf_MedalStart, label_eventtime,
                 label_nextquesttime, missionPrice, limitedGet)
    METHODS(OnClick_Get, OnClick_Change, OnClick_BuyQuest)

private:
    void ShowQuest(const PacketData::pd_QuestInfo& quest);
    void ShowEmpty();
    Routine<> Update_Time(Ref<Label> label, DateTime end);
    bool CanPay(eGoodsType goods, int price);
    void PayForChange();
    void Send_ChangeQuest();
    void Send_CreateQuest();

    QuestSlot m_pd_QuestSlot;
    Callback<> act_Refresh;
    Callback<QuestCard&> act_QuestComplete;
};
