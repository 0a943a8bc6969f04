#include "Script/UI/Events/EventPromotion_Chest.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Rewards/ChestLook.h"
#include "Script/UI/Rewards/Popup_EventRewardBox.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Widgets/WriteOnPill.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;
using EventFacts::Promotion;
using Platform::Analytics;

namespace {

int RewardTier() { return Model<SeasonInfo>().Get_MyRewardTier(false); }

eGoodsType CurrencyOf(eEventTokenType token) {
    return token == eEventTokenType::Rare ? eGoodsType::EVENT_TOKEN_RARE : eGoodsType::EVENT_TOKEN_COMMON;
}

void Report(const EventPromotionPurchaseChestAck& answer, eEventTokenType token, int cost) {
    const std::string chest = Format(token == eEventTokenType::Rare ? "eventrare_{0}" : "event_{0}", RewardTier());
    Analytics::CustomEvent("instant_chest_interaction", "event_mission", chest, answer.result);
    Analytics::CustomEvent("currency_flow", EventFacts::TokenWord(token), "sink", "shop_chest", cost);
    Analytics::CustomEvent_Result(&answer);
}

}  // namespace

int EventPromotion_Chest::Cost() const {
    return IsRare() ? Promotion().Info->RareChestCost : Promotion().Info->CommonChestCost;
}

void EventPromotion_Chest::Set(eEventTokenType token, Callback<> onWantsTokens) {
    m_token = token;
    m_onWantsTokens = std::move(onWantsTokens);
    const pd_EventPromotion& event = *Promotion().Info;
    const StaticData::sd_PlayerCard& card = *EventFacts::FeaturedCard();
    const auto& chest = TableOf<RewardBoxTable>().Get_RewardBoxInfo(EventChest(event, IsRare(), RewardTier()));
    const int rate = chest.GetRate(card.CardGrade), copies = chest.GetCardCount_FixedPlayer(card.CardGrade);

    const eChestType type = KXUtil::StringToEnum<eChestType>(chest.ChestType);
    m_trunk->sprite = KXUtil::Get_CloseBoxSpriteName(type);
    Label_ChestName->SetText(ChestName(type));
    Texture_Player->texture = KXUtil::GetPlayerTexture(&card);
    Texture_Player->Object().SetActive(copies > 0);
    WriteOnPill(*Label_GetCount_Player, copies > 0 ? Format("x{0:n0}", copies) : "");
    m_grade->sprite = Format("CardBack.{0}", card.CardGrade);
    WriteOnPill(*Label_GetRate_Player,
                rate < chest.Certain ? KXUtil::GetIntToPercent(rate, chest.RatePerPercent, 1) + "%" : "");
    Label_Desc->SetText(Format(copies > 0 ? Extensions::Get(eString::Event_CardPro_Chest_Specialchest_Desc)
                                          : KFSLocalization::Get("Event_NormalChestDesc"),
                               EventFacts::NameOfPlayer(card.CardUID)));
    OfferPrice{CurrencyOf(token), Cost()}.ShowOn(*m_buy);
    EventFacts::UsePromotionAtlas(Object());
}

void EventPromotion_Chest::OnClick_BuyChest() {
    if (Purchases::IsBusy()) return;
    if (!Promotion().Check_EnoughGoods(m_token, Cost())) {
        PopupManager::Instance()->Open_PopupLocalization(PopupType::Type2_TwoBtn,
                                                         eString::Common_Popup_Type2_EnoughGoods_Title,
                                                         eString::Common_Popup_Type2_EnoughGoods, m_onWantsTokens);
        return;
    }
    EventPromotionPurchaseChest request;
    request.is_rare_chest = IsRare();
    const auto apply = [token = m_token, cost = Cost()](const EventPromotionPurchaseChestAck& answer) {
        KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::Default);
        Promotion().Add_PromotionGoods(token, -cost, true);
        Report(answer, token, cost);
    };
    const auto present = [](const EventPromotionPurchaseChestAck& answer) {
        KXUtil::Play_PurchaseItem(answer.result, {});
    };
    Purchases::Buy<EventPromotionPurchaseChestAck>(
        {.price = {CurrencyOf(m_token), Cost()}, .endsAt = Promotion().Info->BannerEndAt},
        {Purchases::Request(request), apply, present});
}

void EventPromotion_Chest::OnClick_ChestInfo() {
    const auto onClose = [this](Popup_EventRewardBox::eRetunType how) {
        if (how == Popup_EventRewardBox::eRetunType::BoxOpen) OnClick_BuyChest();
    };
    KXUIManager::Instance()->OpenUI<Popup_EventRewardBox>()->Set(Replace(Label_ChestName->Text(), "\n", " "),
                                                                 Promotion().Info->PromotionPlayerIdn, !IsRare(),
                                                                 {this, "OnPreviewClosed", onClose});
}

DESCRIBE(EventPromotion_Chest)
