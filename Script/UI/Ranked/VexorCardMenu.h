#pragma once
// The editor of the ranked squad: a board with three rotation pitchers, the bench, and the other owned cards. Nothing
// is sent while the player edits; the whole squad is saved when the screen loses its focus.
#include "Script/UI/Cards/SquadEditor.h"

class Control_VexorEmptyCard;
class VexorCardMenu_BenchMember;
class Vexor_PitcherIcon;
namespace StaticData {
struct sd_VexorLeagueSlotInfo;
}

class VexorCardMenu : public SquadEditor {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/VexorLeague/CardMenu_Vexor"};

    Control_PlayerCard* FindCard(int cardUID) override;
    void Set_SelectCard(Control_PlayerCard& card) override;
    void OnClickEmptyCard(Control_VexorEmptyCard& emptyCard);

    void OnCreate() override;
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<VexorCardMenu_BenchMember> m_CardMenu_Bench;
    std::vector<Ref<Vexor_PitcherIcon>> lst_pitcherInfo;  // in the rotation's order
    FIELDS_AFTER(SquadEditor, m_CardMenu_Bench, lst_pitcherInfo)

private:
    using SlotRow = StaticData::sd_VexorLeagueSlotInfo;

    bool CanReplace(Control_PlayerCard& /*card*/) const override { return true; }
    bool CanSwap(const Card& selected, const Card& other) const override;
    PlayerCardInfo* OpenCardInfo() const override;
    void OpenBatterOrder() override;
    void Save() override;
    void Redraw() override;
    void ShowSelection() override;
    Control_SelectPlayerCard* TakeSelectionMenu() override;

    void MarkEmptySlots();
    void LayOutPanels();
    void SetSelectScale(size_t place, bool selected);
    void SetBatterOrder(const std::vector<int64_t>& order) { m_squad.batting = order; }

    void ChooseEmptySlot(int slotID, Vec3 from);
    Routine<> Seat(Card card, int slotID, Vec3 from);
    void OfferSlot(const SlotRow& slot);
    void BuySlot(const SlotRow& slot);
    Routine<> ShowSlotOpening();

    void OnCloseSeason();

    std::vector<Vec3> originPosition;  // of the rotation's places
    int m_chosenSlot = 0;              // the id of the empty slot that waits for a card
    bool m_isSeasonOver = false;       // the player is being told so
};
