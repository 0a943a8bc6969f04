#pragma once
// The view of an event promotion: its featured player beside three tabs. Missions give tokens, tokens open two chests,
// and more tokens can be bought.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class Control_3DUniform;
class EventPromotion_Chest;
class EventPromotion_Package;
class EventPromotion_ShopItem;
class ListBox;
class OpenBgmComponent;
class TimerUI;
namespace engine {
class Label;
class Sprite;
class Toggle;
}  // namespace engine

class EventPromotionUI : public ScreenPart {
public:
    enum class eToggle { None = 0, Mission, Buy, Chest };

    static void TellEventEnded();

    void Show(Callback<> onHide);  // needs a running event
    void PlayBGM() const;
    void StopBGM() const;
    bool IsFullScreenSkill() const { return Go_FullScreenSkill->ActiveSelf(); }

    void OnToggle_Mission();
    void OnToggle_Chest();
    void OnToggle_Buy();
    void OnClick_Back();
    void OnClick_Help() { Go_Info->SetActive(true); }
    void OnClick_EventPlayerInfo();
    void OnClick_EventPlayerSkill();

    void OnDisable() override;

    eToggle DefaultToggle = eToggle::Mission;  // is switched on in the frame after Show
    Ref<EventPromotion_Package> m_package;     // none while the tokens' package isn't offered

    Ref<Toggle> Toggle_Mission, Toggle_Chest, Toggle_Buy;
    Ref<SceneObject> Go_MissionTicker, Go_ChestTicker, Go_BuyTicker;
    Ref<SceneObject> Go_Chest, Go_Buy, Go_StandAndEnd, Go_Package, Go_PromotionBG, Go_Info;
    Ref<ListBox> Go_Mission;
    Ref<EventPromotion_Chest> m_normalChest, m_rareChest;
    std::vector<Ref<EventPromotion_ShopItem>> List_EventPromotionShopItem;  // each object is named by its ShopItemID
    Ref<TimerUI> Go_IngEvent;
    Ref<SceneObject> Go_TimeOver, Label_LimitedPlayer, Go_FullScreenSkill;
    Ref<Label> Label_EventTimeDesc, Label_PromotionPlayerName, m_overText;
    Ref<Sprite> Texture_Character;
    Ref<Control_3DUniform> VideoPlayer_Skill;
    Ref<OpenBgmComponent> m_music;
    FIELDS_AFTER(ScreenPart, Toggle_Mission, Toggle_Chest, Toggle_Buy, Go_MissionTicker, Go_ChestTicker, Go_BuyTicker,
                 Go_Chest, Go_Buy, Go_StandAndEnd, Go_Package, Go_PromotionBG, Go_Info, Go_Mission, m_normalChest,
                 m_rareChest, List_EventPromotionShopItem, Go_IngEvent, Go_TimeOver, Label_LimitedPlayer,
                 Go_FullScreenSkill, Label_EventTimeDesc, Label_PromotionPlayerName, m_overText, Texture_Character,
                 VideoPlayer_Skill, m_music)
    METHODS(OnToggle_Mission, OnToggle_Chest, OnToggle_Buy, OnClick_Back, OnClick_Help, OnClick_EventPlayerInfo,
            OnClick_EventPlayerSkill)

private:
    void ShowFeaturedPlayer();
    void ShowRemainTime();
    Routine<> SetDefaultToggle();
    void GoToTokens();
    void ShowBody(const SceneObject& body);
    void Show_Mission();
    void Show_Chest();
    void Show_Buy();
    void Show_PackageItem();
    void LeaveFullScreen();

    void OnRefreshMission(const std::vector<int>& /*quests*/) { OnTimerOverEventProgress(); }
    void OnReconnected();
    void OnTimerOverEventProgress();  // refreshes the page of the missions, if it is open
    void OnTimerOverEventBanner() { Start(Wait_TimeOverEvent()); }
    Routine<> Wait_TimeOverEvent();

    Callback<> OnHide;
};
