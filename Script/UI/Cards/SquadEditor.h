#pragma once
// What the line-up editors share (template UI/Cards/SquadEditor): a board and the collection in one view that scrolls
// sideways, the selection of a card, and its swap with another. They edit a Squad; every card widget is drawn from that
// value and the state, and only copies of the cards ever fly.
#include "Script/Records/Enums.h"
#include "Script/UI/Cards/CollectionSort.h"
#include "Script/UI/Cards/Squad.h"
#include "Script/UI/Framework/BaseUI.h"

class CardMenu_Collection;
class CardMenu_Keystone;
class CardMenu_LineUp;
class CardMenu_Replace;
class Control_PlayerCard;
class Control_SelectPlayerCard;
class PlayerCardInfo;
class UIScrollViewBound;
namespace engine {
class Button;
class Widget;
}  // namespace engine

class SquadEditor : public BaseUI {
public:
    using Card = ClientGameData::PlayersBaseInfo::Card;
    // ChangePosition: a card of the squad waits for its partner. Repleace: a card of the collection does.
    // With a bench, AddBench: an empty slot waits for a card; OpenSlot: a slot is being bought.
    NAMED_ENUM(eState, None = 0, ChangePosition, Repleace, CardMoving, ActiveKeyStone = 5, AddBench = 7, OpenSlot = 9)

    eState State() const { return m_State; }
    const Squad& Edited() const { return m_squad; }
    virtual Control_PlayerCard* FindCard(int cardUID);  // on the board or in the collection; or none
    const Control_SelectPlayerCard* SelectionMenu() const { return mSelectObject; }  // none before the first selection
    void ScrollToCard(int cardUID);

    virtual void Set_SelectCard(Control_PlayerCard& card);  // a tap on it
    void On_SelectCard(Control_PlayerCard& card);           // selects an owned card and opens its menu
    void Off_SelectCard();                                  // also cancels a replacement that waits
    void OnClick_Repleace();                                // of the selected card
    void OnClick_Info(Control_PlayerCard& card);            // the level-up is on that screen too
    void OnClick_BatterOrder();
    void OnClick_Uniform();
    void OnClick_Emoji();
    void OnClick_Back();  // cancels a replacement, or else closes the screen; nothing while cards move

    void OnCreate() override;
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<CardMenu_LineUp> m_CardMenu_LineUp;
    Ref<CardMenu_Collection> m_CardMenu_Collection;
    Ref<CardMenu_Replace> m_CardMenu_Replace;
    Ref<CardMenu_Keystone> KeyStoneUI;
    Ref<UIScrollViewBound> View;
    Ref<Widget> m_body;
    Ref<Button> m_leave, m_order, m_uniform, m_emoji;
    Ref<SceneObject> m_flights, m_GoAlramEmoji, m_GoAlramUniform;
    FIELDS(m_CardMenu_LineUp, m_CardMenu_Collection, m_CardMenu_Replace, KeyStoneUI, View, m_body, m_flights,
           m_GoAlramEmoji, m_GoAlramUniform, m_leave, m_order, m_uniform, m_emoji)

protected:
    virtual bool CanReplace(Control_PlayerCard& card) const = 0;  // its menu offers the swap
    virtual bool CanSwap(const Card& selected, const Card& other) const = 0;
    virtual PlayerCardInfo* OpenCardInfo() const = 0;
    virtual void OpenBatterOrder() = 0;
    virtual void Save() = 0;                                // when the screen loses its focus
    virtual void Redraw();                                  // every card, from the squad and the state
    virtual void ShowSelection() {}                         // the selected card or the state has changed
    virtual Control_SelectPlayerCard* TakeSelectionMenu();  // from its pool

    void Edit(PacketData::eLineupType lineUp, Squad squad);  // shows it, with a newly sorted collection
    void Dress(Control_PlayerCard& widget, const CollectedCard& card);
    void SetState(eState state);
    bool IsReplacing() const;  // the replace panel shows
    void ComeToRest();         // ends any selection, replacement or motion at once
    void Deselect();
    Routine<> Fly(Card card, Vec3 from);

    void FitView(int extraWidth = 0);      // lets the view scroll to the collection's end, and so much further
    void ScrollFromStart(float distance);  // a cancelled replacement scrolls back

    PacketData::eLineupType CurLineUpIDN = PacketData::eLineupType::None;
    Squad m_squad;
    Card mSelectedCard;

private:
    void RefreshPlayerCard();
    void ScrollIntoView(const Control_PlayerCard& card);
    Routine<> Exchange(Card partner, Vec3 partnerFrom);

    eState m_State = eState::None;
    Card m_partner;  // of the selected card, while the two are being swapped
    Ref<Control_SelectPlayerCard> mSelectObject;
    Vec3 v_beforeCompellingPos;  // of the view, before a replacement took it elsewhere
};
