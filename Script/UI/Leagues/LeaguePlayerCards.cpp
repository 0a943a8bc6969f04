#include "Script/UI/Leagues/LeaguePlayerCards.h"

#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Kit/ListBox.h"
#include "engine/ui/Widget.h"

namespace {

void OnClickCard(Control_PlayerCard& card) {
    KXUIManager::Instance()->OpenUI<PlayerCardInfo>()->Set(*card.m_sd_PlayerCard, 0);
}

}  // namespace

Control_PlayerCard& LeaguePlayerCards::TakeCard(const StaticData::sd_PlayerCard& row, SceneObject& parent) {
    Control_PlayerCard& card = *Control_Base::Get<Control_PlayerCard>(&parent);
    card.SetWidth(Control_PlayerCard::SmallWidth);
    card.Set_UIScrollView(nullptr);
    card.Set_Normal(row, {nullptr, "OnClickCard", OnClickCard});
    return card;
}

void LeaguePlayerCards::Set(const LeagueInfo_Base::Cards& cards) {
    Release();
    m_grid->Fill<Widget>(cards.size(), [&](Widget& cell, size_t index) {
        mCardList.emplace_back(&TakeCard(*cards[index], cell.Object()));
    });
    m_grid->ScrollToStart();
}

void LeaguePlayerCards::Release() {
    for (const Ref<Control_PlayerCard>& card : std::exchange(mCardList, {})) card->ReturnPool();
}

DESCRIBE(LeaguePlayerCards)
