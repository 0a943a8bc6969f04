#pragma once
// The cards that are not in the squad, in three rows beside its board, with the controls that sort them. A card gets
// its widget when it first comes near the view.
#include "Script/UI/Cards/CollectionSort.h"
#include "engine/ui/Screen.h"

class Control_PlayerCard;
struct Squad;
namespace engine {
class Label;
class Sprite;
class Toggle;
class Widget;
}  // namespace engine

class CardMenu_Collection : public ScreenPart {
public:
    using Dresser = Callback<Control_PlayerCard&, const CollectedCard&>;

    std::string sortKey = "eCollectSort";  // of the preference that keeps the sort
    bool showsUnowned = true;
    Ref<SceneObject> m_cards, m_bar, go_sortmenu;
    std::vector<Ref<SceneObject>> gos_onoff;  // the sort menu's items, by family
    Ref<Label> label_cardcount, label_sortname;
    Ref<Sprite> tf_sortarrow;
    Ref<Toggle> check_level_Boost;
    FIELDS_AFTER(ScreenPart, sortKey, showsUnowned, m_cards, m_bar, go_sortmenu, gos_onoff, label_cardcount,
                 label_sortname, tf_sortarrow, check_level_Boost)
    METHODS(OnClick_Sort, OnClick_SortClose, OnClick_SortItem, OnClick_ToogleLevelBoost)

    // Takes the cards that the squad lacks and sorts them. `dress` fills a card's widget.
    void Set(const Squad& squad, bool offersBoostSort, Dresser dress);
    void Set_Sort(eCollectSort sort);
    eCollectSort Sort() const { return m_CurCollectSort; }
    void Redraw();
    // When just one of the two is in the collection, the other takes its place until the next sort.
    void Repleace(const CollectedCard& first, const CollectedCard& second);
    void Remove(int cardUID);                         // if it is here; the cards behind it move up
    Control_PlayerCard* FindLineupCard(int cardUID);  // or none
    const std::vector<CollectedCard>& Cards() const { return m_entries; }
    void Active_Top(bool active) { m_bar->SetActive(active); }
    void ReturnPool();

    void OnClick_Sort() { go_sortmenu->SetActive(!go_sortmenu->ActiveSelf()); }
    void OnClick_SortClose() { go_sortmenu->SetActive(false); }
    void OnClick_SortItem(int family);
    void OnClick_ToogleLevelBoost();

    void OnLate() override;

    Event<> OnSorting;  // the cards are about to change places

private:
    bool Enable_LevelBoost_Sort() const;
    void FitWidth();
    Control_PlayerCard& WidgetAt(size_t index);

    eCollectSort m_CurCollectSort{};
    bool m_boostedFirst = false;  // as the cards are sorted now
    Dresser m_dress;
    std::vector<CollectedCard> m_entries;                         // in the order in which they are shown
    std::vector<Ref<Control_PlayerCard>> list_controlPlayerCard;  // of the entries; none: not made yet
};
