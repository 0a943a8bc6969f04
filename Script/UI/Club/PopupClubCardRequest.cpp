/*
 * Lists the cards that may be asked for, sorted, and answers with the CardUID of the chosen one.
 * Show clears the choice and calls ShowCards, which filters and sorts a copy of the player's cards
 * and fills the grid. Sorting goes through ShowCards too but keeps the choice, so ShowCard puts
 * the frame back on the chosen card. The request button follows IsEnableRequest of the last card
 * selected.
 */
#include "Script/UI/Club/PopupClubCardRequest.h"

#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubRules.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using namespace ClubUI;
using ClientGameData::PlayerInfo;

namespace {

// A card without a table row is left out first, because the sort keys read that row. Legendary
// cards are left out too, Epic ones count just while the weekly event is on, and the donation
// table then decides by league tier and grade.
bool IsListed(const PlayerInfo& card) {
    if (!card.Table() || card.Grade() == eCardGrade::Legendary) return false;
    if (card.Grade() == eCardGrade::Epic && !Relations().m_WeeklyEndEvent) return false;
    return TableOf<ClubDonationTable>().IsEnableCardRequest(Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier(),
                                                            card.Grade());
}

ClubRules::RequestableCard SortKeysOf(const PlayerInfo& card) {
    return {PopupClubCardRequest::IsEnableRequest(card), static_cast<int>(card.Grade()), card.Level(),
            static_cast<int>(card.Table()->GroupPosition), card.Table()->UnlockLeague};
}

}  // namespace

bool PopupClubCardRequest::IsEnableRequest(const PlayerInfo& card) {
    return !card.IsShardUpgardeLevel() && !card.IsMaxCardCount();
}

Answer<int> PopupClubCardRequest::Show() {
    // Cleared before ShowCards, which would otherwise frame the previous choice again.
    m_chosen = nullptr;
    m_ButtonRequest->SetEnabled(false);
    m_GoInfo->SetActive(false);
    ShowCards();
    return NewAnswer();
}

void PopupClubCardRequest::ShowCards() {
    OnClick_SortClose();
    UpdateSortInfo();
    // The frame must leave its old cell before the grid is filled again, since that cell may now
    // get another card. m_chosen stays as it is.
    ClearFrame();
    // A copy, so that erasing and sorting leave the model's own list alone.
    std::vector<Card> cards = Model<ClientGameData::PlayersBaseInfo>().mList;
    std::erase_if(cards, [](const Card& card) { return !IsListed(*card); });
    std::ranges::stable_sort(cards, [this](const Card& first, const Card& second) {
        return ClubRules::IsListedBefore(SortKeysOf(*first), SortKeysOf(*second), mSortType);
    });
    m_LabelCardCount->SetText(Fraction(std::ssize(cards), std::ssize(cards)));
    m_Grid->Fill<Widget>(cards.size(), [&](Widget& cell, size_t index) { ShowCard(cell.Object(), cards[index]); });
    m_Grid->ScrollToStart();
}

void PopupClubCardRequest::ShowCard(SceneObject& cell, const Card& card) {
    // A cell that already has a card control keeps it; a second one would lie over the first.
    auto* control = cell.GetDown<Control_PlayerCard>();
    if (!control) control = Control_Base::Get<Control_PlayerCard>(&cell);
    control->SetWidth(cell.Get<Widget>()->Width());
    control->Set_Normal(card, Call<&PopupClubCardRequest::OnSelect_PlayerCard>(this), card->OriginLevel());
    control->Update_InUuse(true, false);
    control->SetDisable(!IsEnableRequest(*card));
    // After sorting, the chosen card may sit in another cell, so the frame and mSelectPlayerCard
    // move to the control that shows it now.
    if (card == m_chosen) OnSelect_PlayerCard(*control);
}

// ---- choosing

void PopupClubCardRequest::OnSelect_PlayerCard(Control_PlayerCard& control) {
    ClearFrame();
    mSelectPlayerCard = &control;
    m_chosen = control.mPlayerInfo;
    m_GoSelected->SetActive(true);
    control.Set_SelectObject(*m_GoSelected);
    m_ButtonRequest->SetEnabled(IsEnableRequest(*m_chosen));
}

void PopupClubCardRequest::ClearFrame() {
    if (mSelectPlayerCard) mSelectPlayerCard->Clear_SelectObject(true, true);
    mSelectPlayerCard = nullptr;
    m_GoSelected->SetActive(false);
}

void PopupClubCardRequest::OnClick_Request() {
    if (!m_chosen) return;
    // The list may be older than the event's state, so the card is checked once more before it
    // becomes the answer.
    if (IsListed(*m_chosen)) return Finish(m_chosen->Table()->CardUID);
    m_chosen = nullptr;  // the weekend has ended, in which Epic cards could be asked for
    m_ButtonRequest->SetEnabled(false);
    ShowCards();
}

// ---- sorting

void PopupClubCardRequest::Sort(eCollectSort tapped) {
    mSortType = ClubRules::NextSort(mSortType, tapped);
    ShowCards();
}

void PopupClubCardRequest::UpdateSortInfo() {
    constexpr eString Names[] = {eString::Cards_Sort_Rare, eString::Cards_Sort_Level, eString::Cards_Sort_Position,
                                 eString::Cards_Sort_League};
    // Each name serves two neighbouring numbers: 2 and 3 both give Names[1], Level, and the odd 3
    // mirrors the arrow. New orders must be added in such pairs, with a name for each pair.
    const int number = static_cast<int>(mSortType);
    m_LabelSort->SetText(Extensions::Get(Names[number / 2]));
    m_SpriteArrow->mirrorY = number % 2 == 1;
}

DESCRIBE(PopupClubCardRequest)
SCREEN(PopupClubCardRequest, [](PopupClubCardRequest& popup) { popup.Show(); })
