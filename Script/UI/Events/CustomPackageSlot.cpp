#include "Script/UI/Events/CustomPackageSlot.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/Records/Shop.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Events/TicketStub.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Shop/PromotionOrder.h"
#include "Script/UI/Shop/TrackTicket.h"

using namespace ClientGameData;

void CustomPackageSlot::Set(const RewardRow& reward, int playerIDN, StepState state, int number) {
    sd_RewardInfo = &reward;
    m_state = state;
    const OfferPrice price = PromotionOrder::PriceOf(reward);
    OfferItem item = OfferItem::AllOf(reward).at(0);
    Relase();
    if (reward.item1_type == pe_ItemType::Player) {
        item.picture = "None";
        ShowPlayerCard(playerIDN);
    }
    m_ticket->Set(item, state, price.Text());
    m_ticket->SetRail(number,
                      state == StepState::Taken   ? 1
                      : state == StepState::Ready ? 0.5f
                                                  : 0,
                      state == StepState::Ready);
    m_ticket->onClaim = Call<&CustomPackageSlot::OnClick_Buy>(this);
    price.ShowOn(*m_ticket->claim);
    ShowValueOnStub(*m_ticket, reward.Value);
    m_padlock->SetActive(false);
}

void CustomPackageSlot::ShowPlayerCard(int playerIDN) {
    ControlPlayerCard = Control_Base::Get<Control_PlayerCard>(Parent_PlayerCard);
    ControlPlayerCard->SetWidth(Control_PlayerCard::SmallWidth);
    ControlPlayerCard->Set_Normal(Model<PlayersBaseInfo>().GetPlayerDataByIdn(playerIDN));
    ControlPlayerCard->Set_BoostInfo(false, 0);
}

void CustomPackageSlot::PlayUnlock() {
    m_padlock->SetActive(true);
    Anim_Unlock->Play("Open");
}

void CustomPackageSlot::Relase() {
    if (ControlPlayerCard) ControlPlayerCard->ReturnPool();
    ControlPlayerCard = nullptr;
}

DESCRIBE(CustomPackageSlot)
