#include "Script/UI/Controls/Control_SelectPlayerCard.h"

#include "Script/UI/Controls/Control_PlayerCard.h"
#include "engine/ui/Ui.h"
#include "engine/ui/Widget.h"

void Control_SelectPlayerCard::OnSelect(Control_PlayerCard& card, eCondition condition, std::optional<int> depth) {
    constexpr int AboveNeighbours = 1;
    if (m_card.Get() != &card) OffSelect();
    m_card = &card;
    if (card.mPlayerInfo) condition = condition | (card.IsEnableLevelUp() ? eCondition::Upgarde : eCondition::Info);
    const auto has = [&](eCondition bit) { return (condition | bit) == condition; };
    m_info->SetActive(has(eCondition::Info));
    m_levelUp->SetActive(has(eCondition::Upgarde));
    m_replace->SetActive(has(eCondition::Replace));
    Object().SetActive(true);
    card.Set_SelectObject(Object(), depth.value_or(AboveNeighbours));
    PlaceMenu();
}

void Control_SelectPlayerCard::PlaceMenu() {
    constexpr float Reach = 84;  // from the card's edge to the menu's far one
    const Widget& frame = *Object().Get<Widget>();
    const bool fitsBelow = TheUi().ToPixels(Place().ToWorld({0, frame.LocalRect().y - Reach, 0})).y >= 0;
    Widget& menu = *m_menu->Get<Widget>();
    menu.stretch = {};
    (fitsBelow ? menu.stretch.bottom : menu.stretch.top) = -Reach;
    menu.Stretch();
}

void Control_SelectPlayerCard::OffSelect() {
    // A card that went back to its pool has let go of the frame, and may show another player by now.
    if (m_card && Object().Parent() == &m_card->Object()) m_card->Clear_SelectObject(true, true);
    m_card = nullptr;
    Object().SetActive(false);
}

void Control_SelectPlayerCard::Run(Callback<Control_PlayerCard&> action) const {
    if (m_card) action(*m_card);
}

void Control_SelectPlayerCard::ReturnPool() {
    OffSelect();
    OnAction_CardInfo = OnAction_Replace = OnAction_LevelUp = {};
    Control_Base::ReturnPool();
}

DESCRIBE(Control_SelectPlayerCard)
