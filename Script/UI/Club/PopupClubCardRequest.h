/*
 * Show hands out an answer that OnClick_Request finishes with the chosen card's CardUID. The
 * choice is kept twice: as the card, which survives a redraw of the grid, and as the control that
 * bears the frame, which doesn't.
 */
#pragma once
// Lets the player pick the card that he asks his club for. Cards that more copies wouldn't help are grey.
#include "Script/UI/Club/AnsweringUI.h"

class Control_PlayerCard;
class ListBox;
class MenuButton;
namespace ClientGameData {
class PlayerInfo;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class PopupClubCardRequest : public AnsweringUI<int> {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Popup_ClubCardRequest", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<ListBox> m_Grid;
    Ref<Label> m_LabelCardCount, m_LabelSort;
    Ref<Sprite> m_SpriteArrow;
    Ref<SceneObject> m_GoSortDropBox, m_GoSelected, m_GoInfo;
    Ref<MenuButton> m_ButtonRequest;
    FIELDS(m_Grid, m_LabelCardCount, m_LabelSort, m_SpriteArrow, m_GoSortDropBox, m_GoSelected, m_GoInfo,
           m_ButtonRequest)
    METHODS(OnClick_Request, OnClick_Info, OnClick_SortOpen, OnClick_SortClose, OnClick_Sort_Grade, OnClick_Sort_Level,
            OnClick_Sort_Position, OnClick_Sort_League)

    static bool IsEnableRequest(const ClientGameData::PlayerInfo& card);

    Answer<int> Show();  // the card's CardUID; 0: none

    void OnClick_Request();
    void OnClick_Info() { m_GoInfo->SetActive(true); }
    void OnClick_SortOpen() { m_GoSortDropBox->SetActive(true); }
    void OnClick_SortClose() { m_GoSortDropBox->SetActive(false); }
    // Each sort button passes the descending order of its key. Sort gives it to
    // ClubRules::NextSort together with the present order, and that decides which one comes next.
    void OnClick_Sort_Grade() { Sort(eCollectSort::a1_Rare_Descendingorder); }
    void OnClick_Sort_Level() { Sort(eCollectSort::a3_Level_Descendingorder); }
    void OnClick_Sort_Position() { Sort(eCollectSort::a5_Position_Descendingorder); }
    void OnClick_Sort_League() { Sort(eCollectSort::a7_League_Descendingorder); }

private:
    using Card = std::shared_ptr<ClientGameData::PlayerInfo>;

    void Sort(eCollectSort tapped);
    void UpdateSortInfo();
    void ShowCards();
    void ShowCard(SceneObject& cell, const Card& card);
    void OnSelect_PlayerCard(Control_PlayerCard& control);
    void ClearFrame();

    // Show doesn't reset this, so a popup that is shown again keeps the last order.
    eCollectSort mSortType = eCollectSort::a1_Rare_Descendingorder;
    // Null until a card is selected, and again when the chosen card is no longer listed at the
    // moment of the request.
    Card m_chosen;
    // The control that holds m_GoSelected. ClearFrame empties it before each refill, and it is set
    // again when the chosen card is drawn.
    Ref<Control_PlayerCard> mSelectPlayerCard;
};
