#include "Script/UI/Shop/Popup_Package.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/OfferPrice.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

Routine<bool> Popup_Package::Ask(const StaticData::sd_PlayerCard* card, const StaticData::sd_RewardChest* chest,
                                 int price) {
    co_return co_await KXUIManager::Instance()->OpenUI<Popup_Package>()->Show(*card, *chest, price);
}

Answer<bool> Popup_Package::Show(const StaticData::sd_PlayerCard& card, const StaticData::sd_RewardChest& chest,
                                 int price) {
    std::exchange(TaskConfrim, {}).Set(false);
    Set_Box(chest);
    ReturnCard();
    mControl_PlayerCard = Control_Base::Get<Control_PlayerCard>(m_ParentPlayerCardPos);
    mControl_PlayerCard->Set_Normal(card);
    m_name->SetText(KFSLocalization::GetPlayerName(card.PlayerName));
    m_picture->sprite = Format("Tall.Poster.Grade.{0}", card.CardGrade);
    OfferPrice{eGoodsType::GEM, price}.ShowOn(*m_buy);
    m_LabelBoxLeague->Object().Parent()->SetActive(!chest.FixedReward);  // fixed cards are of no league
    m_LabelBoxLeague->SetText(Extensions::Format(eString::Common_League, KXUtil::DisplayLeague(chest.ConditionLeague)));
    const int count = card.CardGrade == eCardGrade::Legendary ? chest.LegendaryCount : chest.EpicCount;
    m_LabelCount->SetText(count > 1 ? Format("{0}~{1}", 1, count) : "1");
    return TaskConfrim;
}

void Popup_Package::OnClickBuy() {
    TaskConfrim.Set(true);
    Hide();
}

void Popup_Package::OutFocus(bool isHide) {
    TaskConfrim.Set(false);
    ReturnCard();
    BoxCommomUIControl::OutFocus(isHide);
}

void Popup_Package::ReturnCard() {
    if (const auto card = std::exchange(mControl_PlayerCard, nullptr)) card->ReturnPool();
}

DESCRIBE(Popup_Package)
