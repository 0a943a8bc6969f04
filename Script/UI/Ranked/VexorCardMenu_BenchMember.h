#pragma once
// The bench of the ranked squad's editor: its open slots in three rows, each with a card or empty, and then the next
// slot that is for sale.
#include "Script/UI/Cards/CardMenu_Collection.h"
#include "Script/UI/Ranked/Control_VexorEmptyCard.h"

class VexorCardMenu_BenchMember : public ScreenPart {
public:
    struct SlotInfo {
        const StaticData::sd_VexorLeagueSlotInfo* sd_VexorLeagueSlot = nullptr;
        Ref<Control_PlayerCard> playerCard;  // one of these two is none
        Ref<Control_VexorEmptyCard> vexorEmptyCard;
        int cardUID = 0;
    };

    Ref<SceneObject> m_slots;
    Ref<Label> label_cardcount;
    FIELDS_AFTER(ScreenPart, m_slots, label_cardcount)

    // `dress` fills a card's widget. The empty slots are left in the state None.
    void Set_Bench(const Squad& squad, const std::vector<int32_t>& openSlots,
                   const CardMenu_Collection::Dresser& dress);
    void ReturnPool();

    const std::vector<SlotInfo>& Slots() const { return list_slot; }
    Control_PlayerCard* FindLineupCard(int cardUID) const;                   // or none
    const SlotInfo* GetSlot(const Control_VexorEmptyCard& emptyCard) const;  // or none
    int Size() const;                                                        // its width

    Event<Control_VexorEmptyCard&> OnClickEmptyCard;

private:
    void ShowCard(size_t index, const CollectedCard& card, const CardMenu_Collection::Dresser& dress);
    void ShowEmpty(size_t index, Control_VexorEmptyCard::eKind kind);

    std::vector<SlotInfo> list_slot;
};
