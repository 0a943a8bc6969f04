#pragma once
// The lobby of the full-count event: the track of rewards for wins, the lives that are left, and the way into a match.
// It also opens in the main lobby's place after an event match.
#include "Script/Records/Events.h"
#include "Script/UI/Framework/BaseUI.h"

class ChestTooltip;
class EventMode_Reward;
class KeyMotion;
class ListBox;
class MenuButton;
class TimerUI;
namespace engine {
class Label;
}

class EventModeUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/EventMode/EventMode_FullCount", .IsCheckBackKey = true};

    const std::vector<Ref<EventMode_Reward>>& Steps() const { return mList_RewardUI; }

    void OnClick_Back() { Hide(); }
    void OnClick_Info() { Go_Info->SetActive(true); }
    void OnClick_BanInfo() { Go_BanInfo->SetActive(true); }
    void OnClick_Play();
    void OnClick_ResetCount();
    void OnClick_Disable();
    void OnClick_CardMenu();

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void Hide() override;
    void OnLate() override;

    Ref<ListBox> m_shelf;
    Ref<ChestTooltip> mChestContent;
    Ref<MenuButton> Button_Play, Button_Retry;
    Ref<SceneObject> Button_Disable, Go_Info, Go_ModeDesc;
    Ref<SceneObject> Go_BannedList, Go_BanInfo, Go_NoticeBannedPlayer, Go_GuideBannedPlayer;
    Ref<Label> Label_WinCount, Label_BannedList;
    Ref<TimerUI> m_ends;
    std::vector<Ref<KeyMotion>> List_LoseCount;
    FIELDS_AFTER(BaseUI, m_shelf, mChestContent, Button_Play, Button_Retry, Button_Disable, Go_Info, Go_ModeDesc,
                 Go_BannedList, Go_BanInfo, Go_NoticeBannedPlayer, Go_GuideBannedPlayer, Label_WinCount,
                 Label_BannedList, m_ends, List_LoseCount)
    METHODS(OnClick_Back, OnClick_Info, OnClick_BanInfo, OnClick_Play, OnClick_ResetCount, OnClick_Disable,
            OnClick_CardMenu)

private:
    void Init();
    void Refresh_Progress();
    void Update_RewardProgress(int sucessCount);
    void ShowRail(float length);
    Routine<> CoUpdate_Win(int addedWinCount);
    void ShowLives();
    void RefreshBanPlayer();
    void ShowMainButton();
    void Update_RemainTime();
    int64_t ResetPrice() const;

    static Routine<> EnterSearch(Ref<EventModeUI> screen);
    void ResetLoseCount();
    void OnLivesRestored();
    Routine<> CoUpdate_ResetLoseCount();
    void OnGetReward(PacketData::EventModeRewardFlags /*flag*/) { Refresh_Progress(); }
    void OnRewardInfo(eChestType chestType, Vec3 position);
    void OnFinishEvent(const std::vector<int>& events);

    // Both outlast the model's, which drops an event at its end. The progress is none until it has been loaded.
    std::shared_ptr<PacketData::pd_EventMode> m_event;
    std::shared_ptr<PacketData::pd_EventModeData> m_progress;
    DateTime m_lastEntry;
    std::vector<Ref<EventMode_Reward>> mList_RewardUI;
    RoutineHandle m_winAnimation, m_entering;
    bool mIsBanPlayer = false;
};
