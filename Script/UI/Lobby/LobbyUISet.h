#pragma once
// The lobby's widgets: its doors with their dots and countdowns, the list of other modes, the league's stadium and the
// trophies. Each Set function reads the models and redraws one of them.
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/UI/Controls/CommonUIControl.h"

class TrophyInfoController;
class LinkedPromtionLobbyButton;
class LobbyGetCardEffect;
class LobbyUserUI;
class Lobby_TrophyGauge;
class ParkGround;
class PlayerNickName;
class ShopBanner;
class TimerUI;
class VexorLeagueLobbyButton;
namespace engine {
class Button;
class Label;
class Layout;
class ProgressBar;
class Sprite;
class StateLooks;
class Tween;
}  // namespace engine

class LobbyUISet : public CommonUIControl {
public:
    static LobbyUISet* InFront();  // none while the lobby isn't the main screen that shows
    static bool HasCardNews();     // something waits to be seen in the card menu

    void Refresh_ProfileWithLobbyNick();
    void Set_QuestUI();
    void Set_AlarmUI();
    void Set_RewardAD();
    void Set_GiftBox();
    void Set_PiggyBank();
    void Set_BundlePackage();
    void Set_CustomPackage();
    void Set_Attendance();
    void Set_TroophyBoost();
    void Set_NewLevelBoosting();
    void Set_SeasonPass();
    void SetClubButton();
    void OnChangeShopPromotionData();
    void LayOutButtons();  // after a door or an offer has been shown or hidden

    void OnClick_ModePopup();
    void HideModePopup();
    void OnModePopupMoved();
    void Refresh_EventMode();

    // ---- LobbyUISet_Presentations.cpp
    void Make_Stadium();
    void ShowBestPlayer();                                       // of the line-up, at home plate
    void ShowTrophies();                                         // as they are now, with the road's reward
    Routine<> CheckTrophy_Coroutine(bool isWaitFinish);          // counts up the trophies won since they last showed
    void Directing_Appearance(PlayerPrefsInfo::NewItem& items);  // presents new uniforms and emojis, once
    void Directing_Appearance();                                 // with sample items

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    Ref<LobbyUserUI> m_LobbyUserUI;
    Ref<PlayerNickName> m_PlayerNickName;
    Ref<Lobby_TrophyGauge> trophyGauge;
    Ref<ShopBanner> shopBanner;
    Ref<VexorLeagueLobbyButton> m_VexorLeagueLobbyButton;
    Ref<TrophyInfoController> m_TrophyInfoController;
    Ref<SceneObject> cardsDoor, playButton;  // the tutorial points at them
    Ref<SceneObject> go_NoTouch;             // takes all touches while the scene's chain of popups runs
    Ref<Layout> layoutGroup_left_ButtonSet, layoutGroup_right_ButtonSet;  // the left doors; the offers
    Ref<SceneObject> alarm_lineup, alarm_shop, alarm_mode, alram_Club, go_AlramEventMode;
    Ref<SceneObject> go_TrophyBoost, go_NewLevelBoost, newSeasonPass, go_shopPromotion;
    Ref<Label> label_TrophyBoost;

    Ref<Sprite> sprite_questBox;
    Ref<ProgressBar> slider_quest;
    Ref<StateLooks> questLooks;
    Ref<Label> label_newQuest;

    Ref<Tween> anim_Mode;  // on the list of other modes
    Ref<Layout> grid_ModePopup;
    Ref<SceneObject> go_ModePopup, button_ModeEvent, go_EventModeTime;
    Ref<Label> label_EventModeTime;

    Ref<Button> button_AD;
    Ref<SceneObject> go_GiftBox, go_FullGiftBox, go_Attendance, go_PiggyBankMax;
    Ref<ProgressBar> slider_PiggyBank;
    Ref<TimerUI> button_PiggyBank, go_BundlePackage, go_CustomPackageUnlock, go_CustomPackageLevel;
    Ref<LinkedPromtionLobbyButton> m_LinkedPrmotionButton;

    Ref<StateLooks> clubLooks;
    Ref<SceneObject> anim_Unlock;
    Ref<TimerUI> go_TimeClubLeagueOpen;

    Ref<LobbyGetCardEffect> m_LobbyGetCardEffect;
    Ref<ParkGround> park;
    Ref<SceneObject> tf_stadiumparent;
    Ref<Label> label_league;
    Ref<SceneObject> Anim_Directing_UniformEmoji;
    std::vector<Ref<Sprite>> Arr_Directing_Emoji, Arr_Directing_Uniform;
    Vec3 Distance_Directing{10, 10, 0};  // from one item of a row to the next
    std::vector<int32_t> test_DirectingUniformIDN{1, 5, 10, 13}, test_DirectingEmojiIDN{50007, 50013, 50016, 50033};

    FIELDS_AFTER(CommonUIControl, m_LobbyUserUI, m_PlayerNickName, trophyGauge, shopBanner, m_TrophyInfoController,
                 cardsDoor, playButton, go_NoTouch, layoutGroup_left_ButtonSet, layoutGroup_right_ButtonSet,
                 alarm_lineup, alarm_shop, alarm_mode, alram_Club, go_AlramEventMode, go_TrophyBoost, go_NewLevelBoost,
                 newSeasonPass, go_shopPromotion, label_TrophyBoost, sprite_questBox, slider_quest, questLooks,
                 label_newQuest, anim_Mode, grid_ModePopup, go_ModePopup, button_ModeEvent, go_EventModeTime,
                 label_EventModeTime, button_AD, go_GiftBox, go_FullGiftBox, go_Attendance, go_PiggyBankMax,
                 slider_PiggyBank, button_PiggyBank, go_BundlePackage, go_CustomPackageUnlock, go_CustomPackageLevel,
                 m_LinkedPrmotionButton, clubLooks, anim_Unlock, go_TimeClubLeagueOpen, m_LobbyGetCardEffect, park,
                 tf_stadiumparent, label_league, Anim_Directing_UniformEmoji, Arr_Directing_Emoji,
                 Arr_Directing_Uniform, Distance_Directing, test_DirectingUniformIDN, test_DirectingEmojiIDN,
                 m_VexorLeagueLobbyButton)
    METHODS(OnClick_ModePopup, HideModePopup, OnModePopupMoved)

private:
    void ShowOffer(TimerUI& offer, std::optional<DateTime> until);
    void ShowClubLeagueOpening();
    void TimeOver_CustomPackage(int64_t customSeq);
    void OnFinishEventMode(const std::vector<int>& events);
    Routine<> CountDownEventMode();
    Routine<> PlayNewItems();

    RoutineHandle Coroutine_EventModeTimer, m_newItemShow;
    Ref<SceneObject> go_Stadium;
};
