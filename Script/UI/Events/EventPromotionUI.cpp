#include "Script/UI/Events/EventPromotionUI.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayerInfo.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Controls/Control_3DUniform.h"
#include "Script/UI/Controls/OpenBgmComponent.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Events/EventPromotion_Chest.h"
#include "Script/UI/Events/EventPromotion_MissionItem.h"
#include "Script/UI/Events/EventPromotion_Package.h"
#include "Script/UI/Events/EventPromotion_ShopItem.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Toggle.h"

using namespace ClientGameData;
using EventFacts::Promotion;

// ---- coming and going

void EventPromotionUI::Show(Callback<> onHide) {
    OnHide = std::move(onHide);
    EventPromotion& promotion = Promotion();
    promotion.AddHandler_TimeOverEventBanner(Call<&EventPromotionUI::OnTimerOverEventBanner>(this));
    promotion.AddHandler_TimeOverEventProgress(Call<&EventPromotionUI::OnTimerOverEventProgress>(this));
    promotion.AddHandler_RefreshMission(Call<&EventPromotionUI::OnRefreshMission>(this));

    GameDataManager::AddHandle<EventPromotion>(Call<&EventPromotionUI::OnReconnected>(this));
    Go_Info->SetActive(false);
    Go_MissionTicker->SetActive(promotion.Get_AlramMission());
    Go_ChestTicker->SetActive(promotion.Get_AlramChest());
    Go_BuyTicker->SetActive(promotion.Get_AlramBuy());
    ShowRemainTime();
    ShowFeaturedPlayer();
    EventFacts::UsePromotionAtlas(Object());
    DefaultToggle = eToggle::Mission;
    Start(SetDefaultToggle());
}

void EventPromotionUI::OnDisable() { GameDataManager::RemoveOwner(this); }

// The model has been filled anew. The end of the event has a notice of its own.
void EventPromotionUI::OnReconnected() {
    if (!Promotion().IsActive()) return;
    OnTimerOverEventProgress();
    Show_PackageItem();
}

void EventPromotionUI::OnClick_Back() { IsFullScreenSkill() ? LeaveFullScreen() : OnHide(); }

void EventPromotionUI::PlayBGM() const { m_music->PlayBGM(); }

void EventPromotionUI::StopBGM() const {
    m_music->StopBGM();
    Single::Sound()->PlaySoundPrevMainBGM();
}

// ---- the featured player

void EventPromotionUI::ShowFeaturedPlayer() {
    const StaticData::sd_PlayerCard& card = *EventFacts::FeaturedCard();
    Label_PromotionPlayerName->SetText(EventFacts::NameOfPlayer(card.CardUID));
    Texture_Character->sprite = EventFacts::ToyOf(card.CardUID);
    Label_LimitedPlayer->SetActive(card.UnlockLeague == 0);
}

void EventPromotionUI::OnClick_EventPlayerInfo() {
    KXUIManager::Instance()->OpenUI<PlayerCardInfo>()->Set(*EventFacts::FeaturedCard(), TopCardLevel);
}

void EventPromotionUI::OnClick_EventPlayerSkill() {
    if (IsFullScreenSkill()) return;
    Go_FullScreenSkill->SetActive(true);
    Go_FullScreenSkill->Get<Sprite>()->sprite = Format("Ground.Grade.{0}", EventFacts::FeaturedCard()->CardGrade);
    VideoPlayer_Skill->PlayFilm(EventFacts::FeaturedCard());
    Single::Sound()->PauseMainBGM();
    if (MoneyUI* bar = MoneyUI::Find()) {
        bar->Refresh_Promotion(true);
        bar->Refresh_Promotion(false);
        bar->OnChangeMainUI();
    }
}

void EventPromotionUI::LeaveFullScreen() {
    VideoPlayer_Skill->PlayFilm(nullptr);
    Go_FullScreenSkill->SetActive(false);
    if (MoneyUI* bar = MoneyUI::Find()) bar->OnChangeMainUI();
    Single::Sound()->UnPauseMainBGM();
}

// ---- the tabs

// It waits a frame for ShowBuy, so that a tab that isn't wanted doesn't count as seen.
Routine<> EventPromotionUI::SetDefaultToggle() {
    co_await NextFrame();
    if (DefaultToggle == eToggle::Buy) co_return GoToTokens();
    Toggle_Mission->Set(true, false);
    Show_Mission();
}

void EventPromotionUI::GoToTokens() {
    Toggle_Buy->Set(true, false);
    Show_Buy();
}

void EventPromotionUI::OnToggle_Mission() {
    if (Toggle_Mission->Value()) Show_Mission();
}
void EventPromotionUI::OnToggle_Chest() {
    if (Toggle_Chest->Value()) Show_Chest();
}
void EventPromotionUI::OnToggle_Buy() {
    if (Toggle_Buy->Value()) Show_Buy();
}

void EventPromotionUI::ShowBody(const SceneObject& body) {
    for (SceneObject* other : {&Go_Mission->Object(), Go_Chest.Get(), Go_Buy.Get(), Go_StandAndEnd.Get()})
        other->SetActive(other == &body);
    Show_PackageItem();
}

void EventPromotionUI::Show_Mission() {
    EventPromotion& promotion = Promotion();
    promotion.Confirm_AlramMission();
    Go_MissionTicker->SetActive(false);
    if (promotion.Info->ProgressEndAt <= ServerTime()) {
        ShowBody(*Go_StandAndEnd);
        return m_overText->SetText(Extensions::Get(eString::Event_CardPro_Mission_List_End_Empty));
    }
    ShowBody(Go_Mission->Object());
    promotion.SortQuest();
    Go_Mission->Fill<EventPromotion_MissionItem>(
        promotion.List_MissionData.size(),
        [&](EventPromotion_MissionItem& row, size_t i) { row.Set(*promotion.List_MissionData[i]); });
}

void EventPromotionUI::Show_Chest() {
    Promotion().Confirm_AlramChest();
    Go_ChestTicker->SetActive(false);
    ShowBody(*Go_Chest);
    m_normalChest->Set(eEventTokenType::Normal, Call<&EventPromotionUI::GoToTokens>(this));
    m_rareChest->Set(eEventTokenType::Rare, Call<&EventPromotionUI::GoToTokens>(this));
}

void EventPromotionUI::Show_Buy() {
    Promotion().Confirm_AlramBuy();
    Go_BuyTicker->SetActive(false);
    if (Promotion().BuyProductEndAt() <= ServerTime()) {
        ShowBody(*Go_StandAndEnd);
        return m_overText->SetText(KFSLocalization::Get("Event_TokensSoldOut"));
    }
    ShowBody(*Go_Buy);
    for (const auto& item : List_EventPromotionShopItem) {
        const auto* row = TableOf<ShopInfoTable>().GetEventPromotionItemData(item->Object().name);
        item->Object().SetActive(row != nullptr);
        if (row) item->Set(*row);
    }
}

// Beside the token packs, the package takes the featured player's place.
void EventPromotionUI::Show_PackageItem() {
    if (m_package) Destroy(&m_package->Object());
    m_package = nullptr;
    for (const auto& entry : GameDataManager::StoredAnswer().package_infos) {
        const auto* row = TableOf<ShopInfoTable>().Get_PackageData(entry->package_idn);
        if (!Go_Buy->ActiveSelf() || !row || row->Condition != eShopPackageCondition::EventPromotion) continue;
        const DateTime end = std::min(entry->disabled_at, Promotion().BuyProductEndAt());
        if (entry->is_purchased || end <= ServerTime()) continue;
        m_package = PackageCard::Make<EventPromotion_Package>(*Go_Package, "EventPromotion_Package");
        m_package->OnCompleteBuy = m_package->onEnded = Call<&EventPromotionUI::Show_PackageItem>(this);
        PacketData::pd_ShopPackageItemInfo offered = *entry;
        offered.disabled_at = end;
        m_package->Set(offered, *row);
        break;
    }
    Go_PromotionBG->SetActive(!m_package);
}

// ---- the ends of the periods

// Counts down to the end of the missions, and then to the end of the event.
void EventPromotionUI::ShowRemainTime() {
    const PacketData::pd_EventPromotion& event = *Promotion().Info;
    const bool hasMissions = ServerTime() < event.ProgressEndAt, isOver = event.BannerEndAt <= ServerTime();
    Go_IngEvent->Object().SetActive(!isOver);
    Go_TimeOver->SetActive(isOver);
    if (isOver) return;
    Label_EventTimeDesc->SetText(Extensions::Get(hasMissions ? eString::Event_CardPro_Mission_List_Time_End
                                                             : eString::Event_CardPro_Bottom_Time));
    Go_IngEvent->Play(hasMissions ? event.ProgressEndAt : event.BannerEndAt,
                      Call<&EventPromotionUI::ShowRemainTime>(this));
}

void EventPromotionUI::OnTimerOverEventProgress() {
    if (Go_Mission->Object().ActiveSelf()) Show_Mission();
}

void EventPromotionUI::TellEventEnded() {
    KXUIManager::Instance()->OpenUI<PopupCenterToast>()->Set(
        Extensions::Get(eString::Event_CardPro_Lobby_Notice_Ended));
}

Routine<> EventPromotionUI::Wait_TimeOverEvent() {
    while (Purchases::IsBusy() || KXUIManager::Instance()->GetUI<Reward_Boxes_Temp>()) co_await NextFrame();
    KXUIManager::Instance()->ClearModeless();  // a chest's preview or a pack's popup
    if (IsFullScreenSkill()) LeaveFullScreen();
    TellEventEnded();
    OnHide();
}

DESCRIBE(EventPromotionUI)
