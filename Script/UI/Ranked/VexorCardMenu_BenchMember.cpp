/*
 * Lays out one entry for each open slot and at most one more for the slot on sale, using widgets
 * from a pool. Set_Bench may be called again at each redraw: ShowCard and ShowEmpty keep a widget
 * of the right kind and first give back one of the other kind, so an entry never holds both.
 * ReturnPool empties the list when the editor loses its focus.
 */
#include "Script/UI/Ranked/VexorCardMenu_BenchMember.h"

#include "Script/UI/Cards/CardShelf.h"
#include "Script/UI/Cards/Squad.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "engine/ui/Label.h"

using eKind = Control_VexorEmptyCard::eKind;

namespace {

template<class T> void GiveBack(Ref<T>& control) {
    // The reference is cleared as the widget is handed back, so a second call does nothing.
    if (control) std::exchange(control, nullptr)->ReturnPool();
}

}  // namespace

// Slots are only ever added while the editor is open, so each keeps its widgets.
void VexorCardMenu_BenchMember::Set_Bench(const Squad& squad, const std::vector<int32_t>& openSlots,
                                          const CardMenu_Collection::Dresser& dress) {
    const auto* forSale = Ranked::Table().NextOpenSlot(openSlots, eVexorLeagueBenchSlotType::Goods);
    // With 6 open slots and one for sale there are 7 entries; once that slot is bought, its entry
    // turns from Expand to Open.
    list_slot.resize(openSlots.size() + (forSale ? 1 : 0));
    for (size_t i = 0; i < openSlots.size(); ++i) {
        list_slot[i].sd_VexorLeagueSlot = Ranked::Table().FindSlot(openSlots[i]);
        const auto seat = squad.bench.find(openSlots[i]);
        // A seat whose card isn't found among the owned ones is drawn as an empty open slot.
        const auto card = seat == squad.bench.end() ? nullptr : Ranked::Cards().GetPlayerDataBySeq(seat->second);
        if (card) ShowCard(i, {card->Table(), card}, dress);
        else ShowEmpty(i, eKind::Open);
    }
    if (forSale) {
        // Comes first, since it fetches the widget that SetPirce needs.
        ShowEmpty(openSlots.size(), eKind::Expand);
        list_slot.back().sd_VexorLeagueSlot = forSale;
        list_slot.back().vexorEmptyCard->SetPirce(*forSale);
    }
    label_cardcount->SetText(Format("{0}/{1}", squad.bench.size(), openSlots.size()));
    Object().Get<Widget>()->SetWidth(Size());
}

void VexorCardMenu_BenchMember::ShowCard(size_t index, const CollectedCard& card,
                                         const CardMenu_Collection::Dresser& dress) {
    SlotInfo& slot = list_slot[index];
    // Happens when a card has just been seated in a slot that was empty.
    GiveBack(slot.vexorEmptyCard);
    if (!slot.playerCard) slot.playerCard = Control_Base::Get<Control_PlayerCard>(m_slots);
    slot.cardUID = card.owned->m_pd_PlayerData->player_idn;
    slot.playerCard->SetWidth(CardShelf::CardWidth);
    slot.playerCard->Place().SetLocalPosition(CardShelf::PlaceOf(index));
    dress(*slot.playerCard, card);
}

void VexorCardMenu_BenchMember::ShowEmpty(size_t index, eKind kind) {
    SlotInfo& slot = list_slot[index];
    GiveBack(slot.playerCard);
    if (!slot.vexorEmptyCard) slot.vexorEmptyCard = Control_Base::Get<Control_VexorEmptyCard>(m_slots);
    slot.vexorEmptyCard->Place().SetLocalPosition(CardShelf::PlaceOf(index));
    slot.vexorEmptyCard->Set(kind, {this, "OnClickEmptyCard", [this](auto& empty) { OnClickEmptyCard.Raise(empty); }});
}

void VexorCardMenu_BenchMember::ReturnPool() {
    for (SlotInfo& slot : std::exchange(list_slot, {})) {
        GiveBack(slot.playerCard);
        GiveBack(slot.vexorEmptyCard);
    }
}

Control_PlayerCard* VexorCardMenu_BenchMember::FindLineupCard(int cardUID) const {
    // An emptied slot keeps its old cardUID, so the widget must be there as well.
    for (const SlotInfo& slot : list_slot)
        if (slot.playerCard && slot.cardUID == cardUID) return slot.playerCard;
    return nullptr;
}

// Finds the entry by the widget's address. The pointer leads into list_slot and holds only until
// Set_Bench or ReturnPool changes the list.
const VexorCardMenu_BenchMember::SlotInfo*
VexorCardMenu_BenchMember::GetSlot(const Control_VexorEmptyCard& emptyCard) const {
    for (const SlotInfo& slot : list_slot)
        if (slot.vexorEmptyCard.Get() == &emptyCard) return &slot;
    return nullptr;
}

int VexorCardMenu_BenchMember::Size() const { return CardShelf::WidthFor(list_slot.size()); }

DESCRIBE(VexorCardMenu_BenchMember)
