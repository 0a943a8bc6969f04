/*
 * Edits a local copy of the ranked squad, m_squad, through a small set of states. A click on an
 * empty slot leads from None to AddBench, and seating a card goes through CardMoving back to None;
 * a purchase holds OpenSlot until its answer is dealt with. Marks, scales and panel widths are
 * derived from the state and the selection, so both must be set before Redraw is called. Focus
 * loads the squad anew and watches for the season's end, which closes the screen through a popup.
 */
#include "Script/UI/Ranked/VexorCardMenu.h"

#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Cards/CardMenu_LineUp.h"
#include "Script/UI/Cards/CardMenu_Replace.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Ranked/Control_VexorSelectPlayerCard.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/RankedSquad.h"
#include "Script/UI/Ranked/VexorBatterOrder.h"
#include "Script/UI/Ranked/VexorCardMenu_BenchMember.h"
#include "Script/UI/Ranked/VexorPlayerCardInfo.h"
#include "Script/UI/Ranked/VexorPlayerLvInfoUI.h"
#include "Script/UI/Ranked/Vexor_MSG_Popup.h"
#include "Script/UI/Ranked/Vexor_PitcherIcon.h"
#include "Script/UI/Widgets/UIScrollViewBound.h"

using namespace Ranked;
using ClientGameData::GameDataManager;
using Tcp::Session::Game::VexorLeagueBenchSlotOpen;
using Tcp::Session::Game::VexorLeagueBenchSlotOpenAck;
using SlotKind = Control_VexorEmptyCard::eKind;
using SlotState = Control_VexorEmptyCard::eState;

namespace {

// The card is dereferenced at once, so it must not be none; callers test it first. The rest flag
// is read from the roster at the time of the call.
RankedSquad::Player PlayerOf(const SquadEditor::Card& card) {
    const int64_t seq = card->m_pd_PlayerData->player_seq;
    return {seq, card->Table()->GroupPosition, Roster().IsRestingNextGamePitcher(seq)};
}

// The server answers a slot that it can't open with the unchanged bench.
void ApplySlotPurchase(const VexorLeagueBenchSlotOpenAck& answer, const StaticData::sd_VexorLeagueSlotInfo& slot) {
    KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::UpdateGoods);
    Roster().available_bench_slots = answer.available_bench_slots;
    // If the slot is missing from the answered list, nothing was bought, and no spending may be
    // reported.
    if (!Contains(answer.available_bench_slots, slot.SlotIDN)) return;
    Platform::Analytics::CustomEvent(slot.GoodsType == eGoodsType::GEM ? "sinked_gems" : "sinked_gold",
                                     "vexor_league_bench_members", slot.GoodsValue);
    Platform::VexorLeaguePurchaseSlot report;
    report.benchslotPurchase = slot.SlotIDN;
    Platform::Analytics::CustomEvent_Corex(report);
}

}  // namespace

// ---- coming and going

void VexorCardMenu::OnCreate() {
    SquadEditor::OnCreate();
    m_CardMenu_Bench->OnClickEmptyCard.Add(Call<&VexorCardMenu::OnClickEmptyCard>(this));
    // Taken once, before a scale has moved the icons: SetSelectScale counts from these places, so
    // its shifts don't add up from one redraw to the next.
    for (const auto& icon : lst_pitcherInfo) originPosition.push_back(icon->Place().LocalPosition());
}

void VexorCardMenu::Focus(bool isNew) {
    SquadEditor::Focus(isNew);
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_Vexor_lobby_01);
    KXUIManager::Instance()->OpenUI<VexorPlayerLvInfoUI>();  // it closes with the next main screen
    GameDataManager::AddHandle<ClientGameData::VexorLeague>(Call<&VexorCardMenu::OnCloseSeason>(this));
    Edit(PacketData::eLineupType::VexorLeague, RankedSquad::Load());
    // Must be cleared before the call below, which does nothing while the flag is set.
    m_isSeasonOver = false;
    // On a return to this screen the season may have ended in the meantime, so the check is made
    // by hand instead of waiting for the next change of the league's data.
    if (!isNew) OnCloseSeason();
}

void VexorCardMenu::OutFocus(bool isHide) {
    SquadEditor::OutFocus(isHide);
    // The bench gives up its widgets for either value of isHide; the next Set_Bench then starts
    // from an empty list.
    m_CardMenu_Bench->ReturnPool();
}

void VexorCardMenu::Save() {
    if (ServerInfo::CanSend()) RankedSquad::Save(m_squad);
}

// Runs on changes of the league's data and from Focus. The flag is set before anything is closed,
// so a further change doesn't open a second popup.
void VexorCardMenu::OnCloseSeason() {
    if (League().m_Data->now_season_type == eVexorLeagueStateType::SeasonProgress || m_isSeasonOver) return;
    m_isSeasonOver = true;
    KXUIManager::Instance()->ClearModeless();
    ComeToRest();
    Redraw();
    Vexor_MSG_Popup::Open().Show(Extensions::Get(eString::Vexor_Season_End), Vexor_MSG_Popup::Buttons::One,
                                 {this, "Leave", [this](bool) { Hide(); }});
}

// ---- drawing

void VexorCardMenu::Redraw() {
    // The order matters: Set_Bench leaves the empty slots unmarked, so they are marked after it,
    // and the panels come last because the collection's place depends on the bench's new width.
    SquadEditor::Redraw();
    m_CardMenu_Bench->Set_Bench(m_squad, Roster().available_bench_slots, Call<&VexorCardMenu::Dress>(this));
    MarkEmptySlots();
    // Turns count from 0 but are shown from 1: the first icon reads 1 and is the starter when
    // StartPitcherIndex is 0.
    for (int turn = 0; Vexor_PitcherIcon * icon : lst_pitcherInfo) {
        icon->Set(turn + 1, turn == Roster().StartPitcherIndex());
        icon->SetActive_Num(!IsReplacing());
        ++turn;
    }
    LayOutPanels();
}

// On the board the selected card is enlarged, and during a replacement all cards that it may change places with.
void VexorCardMenu::ShowSelection() {
    const std::vector<int64_t> board = m_squad.Board();
    for (size_t place = 0; place < std::min(board.size(), m_CardMenu_LineUp->LineUpCardPos.size()); ++place) {
        const Card card = Cards().GetPlayerDataBySeq(board[place]);
        // A place whose card isn't found gets the normal scale, and the test of card also keeps
        // none away from CanSwap. While an empty slot waits, no card of the board is enlarged,
        // since CanSwap refuses them all.
        const bool isSelected = card && card == mSelectedCard;
        SetSelectScale(place, IsReplacing() ? card && !isSelected && CanSwap(mSelectedCard, card)
                                            : isSelected && State() == eState::None);
    }
}

// During a replacement an enlarged card of the rotation moves outwards, so that it keeps its gap to the middle one.
void VexorCardMenu::SetSelectScale(size_t place, bool selected) {
    constexpr float NormalScale = 0.6f, SelectScale = 0.65f;
    // Relative to the slot's usual size: 0.65 / 0.6 is about 1.083, and 1 puts an enlarged slot
    // back.
    const float scale = selected ? SelectScale / NormalScale : 1;
    Transform& slot = m_CardMenu_LineUp->LineUpCardPos[place]->place;
    slot.SetLocalScale({scale, scale, 1});
    // Only the first places, one for each icon, belong to the rotation and have an entry in
    // originPosition.
    if (place >= lst_pitcherInfo.size()) return;
    Vec3 at = originPosition[place];
    // An x of 240 becomes 260, while a middle place at 0 stays where it is. Outside a replacement
    // the card grows in place.
    if (IsReplacing()) at.x *= scale;
    slot.SetLocalPosition(at);
    lst_pitcherInfo[place]->Place().SetLocalPosition(at);
    lst_pitcherInfo[place]->Place().SetLocalScale({scale, scale, 1});
}

// A card of the board can't leave for an empty slot, since its own place must be filled.
void VexorCardMenu::MarkEmptySlots() {
    if (!IsReplacing()) return;
    // True for a card of the bench or the collection. In AddBench nothing is selected, so all
    // slots but the chosen one become UnSelect.
    const bool takesCard = mSelectedCard && !m_squad.IsOnBoard(PlayerOf(mSelectedCard).seq);
    for (const auto& slot : m_CardMenu_Bench->Slots()) {
        // A slot that holds a card has no such widget. The slot for sale is marked like the
        // others, but OnClickEmptyCard seats cards in open slots only.
        if (!slot.vexorEmptyCard) continue;
        const bool isChosen = State() == eState::AddBench && slot.sd_VexorLeagueSlot->SlotIDN == m_chosenSlot;
        slot.vexorEmptyCard->Set_State(isChosen ? SlotState::Select : takesCard ? SlotState::Add : SlotState::UnSelect);
    }
}

// The view scrolls further by the width of the replace panel. While a card of the collection is being placed, it ends
// with the bench.
void VexorCardMenu::LayOutPanels() {
    const Vec3 benchStart = m_CardMenu_Bench->Place().LocalPosition();
    // The bench grows with each slot bought, so the collection is placed anew at its right edge.
    m_CardMenu_Collection->Place().SetLocalPosition(benchStart +
                                                    Vec3{static_cast<float>(m_CardMenu_Bench->Size()), 0, 0});
    int extraWidth = 0;
    if (IsReplacing()) {
        const float screenWidth = View->GetPanel()->ViewSize().x;
        // The space at one side of the body: a screen of 2400 and a body of 2000 give 200.
        const int margin = (ToInt(screenWidth) - m_body->Width()) / 2;
        extraWidth =
            m_CardMenu_Replace->Object().Get<Widget>()->Width() + margin + DebugOptions::Current().mNotch_Offset;
    }
    if (State() == eState::Repleace) extraWidth -= m_CardMenu_Collection->Object().Get<Widget>()->Width();
    FitView(extraWidth);
    // Has to follow FitView, so that the view is held within the new extent and not the old one.
    if (State() == eState::CardMoving) View->RestrictWithinBounds(false);
}

Control_PlayerCard* VexorCardMenu::FindCard(int cardUID) {
    // The base class doesn't know the bench, so it is searched here first and the base is asked
    // only when nothing is found.
    Control_PlayerCard* onBench = m_CardMenu_Bench->FindLineupCard(cardUID);
    return onBench ? onBench : SquadEditor::FindCard(cardUID);
}

// ---- moving cards

// Nothing is selected while an empty slot waits for a card.
bool VexorCardMenu::CanSwap(const Card& selected, const Card& other) const {
    // Also keeps PlayerOf from dereferencing none. A card that already sits on the bench passes,
    // so it can move to another slot.
    if (!selected) return !m_squad.IsOnBoard(PlayerOf(other).seq);
    return RankedSquad::MaySwap(m_squad, PlayerOf(selected), PlayerOf(other));
}

void VexorCardMenu::Set_SelectCard(Control_PlayerCard& card) {
    if (State() != eState::AddBench) return SquadEditor::Set_SelectCard(card);
    if (!card.mPlayerInfo) return;
    // The start of the flight is read now, because the Redraw in Seat may move this widget or give
    // it back to the pool.
    if (CanSwap(nullptr, card.mPlayerInfo)) Start(Seat(card.mPlayerInfo, m_chosenSlot, card.Place().Position()));
    else KXUtil::Log("AddBench State : Select LineUP Card");
}

void VexorCardMenu::OnClickEmptyCard(Control_VexorEmptyCard& emptyCard) {
    const SlotRow& slot = *m_CardMenu_Bench->GetSlot(emptyCard)->sd_VexorLeagueSlot;
    const bool isOpen = emptyCard.Kind() == SlotKind::Open;
    if (State() == eState::None) {
        // CanSwap takes an empty selection to mean that a slot waits for a card, so an older
        // selection has to go before ChooseEmptySlot.
        Deselect();
        if (isOpen) ChooseEmptySlot(slot.SlotIDN, emptyCard.Place().Position());
        if (emptyCard.Kind() == SlotKind::Expand) OfferSlot(slot);
    } else if (isOpen && emptyCard.State() == SlotState::Add) {
        Start(Seat(mSelectedCard, slot.SlotIDN, m_CardMenu_Replace->tf_cardpos->place.Position()));
    }
}

void VexorCardMenu::ChooseEmptySlot(int slotID, Vec3 from) {
    // Set before Redraw, since MarkEmptySlots compares each slot's id with it.
    m_chosenSlot = slotID;
    m_CardMenu_Replace->Set(nullptr, CurLineUpIDN, from);
    SetState(eState::AddBench);
    Redraw();
    ScrollFromStart(m_CardMenu_Bench->Place().LocalPosition().x);
}

// The card is taken by value, so it stays valid across the wait although Deselect and the caller
// may change the selection.
Routine<> VexorCardMenu::Seat(Card card, int slotID, Vec3 from) {
    mSelectedCard = card;
    // The squad is changed before the flight, so the edit already stands if the flight is cut
    // short.
    m_squad.Seat(PlayerOf(card).seq, slotID);
    m_CardMenu_Collection->Remove(card->Table()->CardUID);
    SetState(eState::CardMoving);
    Redraw();
    co_await Fly(card, from);
    Deselect();
    // Until here the state is CardMoving, in which a click on an empty slot can't choose it or
    // offer a purchase.
    SetState(eState::None);
    Redraw();
}

// ---- buying a bench slot

void VexorCardMenu::OfferSlot(const SlotRow& slot) {
    const std::string question = Extensions::Get(eString::Vexor_Card_Slot_Purchase_Popup) + "\n" +
                                 Extensions::Get(eString::Vexor_Card_Slot_Purchase_Desc1);
    // Here slot is a row of the slot table, not an entry of the bench's list, so the reference
    // doesn't depend on that list, which a Redraw may resize.
    const auto onAnswer = [this, &slot](bool buys) {
        if (buys) BuySlot(slot);
    };
    Vexor_MSG_Popup::Open().Show_Purcahse(question, slot.GoodsType, slot.GoodsValue, {this, "BuySlot", onAnswer});
}

void VexorCardMenu::BuySlot(const SlotRow& slot) {
    // OnLack::Nothing is passed because the shortage is told here, by a toast that names gold or,
    // for other goods, gems.
    if (!ServerInfo::Instance()->Check_EnoughMoney(slot.GoodsType, slot.GoodsValue, ServerInfo::OnLack::Nothing)) {
        const bool inGold = slot.GoodsType == eGoodsType::GOLD;
        PopupManager::Instance()->Open_Popup_Toast(
            Extensions::Get(inGold ? eString::Common_EnoughGold : eString::Common_EnoughGem));
        return;
    }
    // Set before the request goes out: a second click on the slot finds a state other than None
    // and sends nothing.
    SetState(eState::OpenSlot);
    VexorLeagueBenchSlotOpen request;
    request.slot_idn = slot.SlotIDN;
    Reply<VexorLeagueBenchSlotOpenAck> reply{.owner = this};
    // Changes the roster and reports the purchase without touching the screen; drawing is left to
    // the end step, which is skipped if the screen has left OpenSlot by then.
    reply.apply = [&slot](const VexorLeagueBenchSlotOpenAck& answer) { ApplySlotPurchase(answer, slot); };
    reply.end = [this] {
        if (State() == eState::OpenSlot) Start(ShowSlotOpening());
    };
    ServerInfo::C2S_Send(request, std::move(reply));
}

// Also after a purchase that has failed: then it only frees the screen.
Routine<> VexorCardMenu::ShowSlotOpening() {
    // The bench hasn't been redrawn since the click, so its last entry is still the slot that was
    // offered, while the roster already holds the answer. With slots 1 and 2 open and 3 offered,
    // the animation plays only if the answer lists 3. The Redraw below then shows 3 as open and
    // offers the next one.
    const auto& forSale = m_CardMenu_Bench->Slots().back();
    if (Contains(Roster().available_bench_slots, forSale.sd_VexorLeagueSlot->SlotIDN)) {
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_unlock_01, Vec3{});
        co_await forSale.vexorEmptyCard->PlayUnlockAnim();
    }
    SetState(eState::None);
    Redraw();
}

// ---- other screens

PlayerCardInfo* VexorCardMenu::OpenCardInfo() const { return KXUIManager::Instance()->OpenUI<VexorPlayerCardInfo>(); }

void VexorCardMenu::OpenBatterOrder() {
    // The other screen works on its own copy of the order; SetBatterOrder puts the result into
    // m_squad, and it is sent with the rest by Save.
    KXUIManager::Instance()->OpenUI<VexorBatterOrder>()->Set(m_squad.batting,
                                                             Call<&VexorCardMenu::SetBatterOrder>(this));
}

Control_SelectPlayerCard* VexorCardMenu::TakeSelectionMenu() {
    return Control_Base::Get<Control_VexorSelectPlayerCard>(&Object());
}

DESCRIBE(VexorCardMenu)
