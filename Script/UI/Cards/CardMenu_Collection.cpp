#include "Script/UI/Cards/CardMenu_Collection.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/UI/Cards/CardShelf.h"
#include "Script/UI/Cards/Squad.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Toggle.h"

using namespace CardShelf;

namespace {

constexpr std::string_view BoostSortKey = "SORT_LEVEL_BOOSTING";
constexpr eString FamilyNames[] = {eString::Cards_Sort_Rare, eString::Cards_Sort_Level, eString::Cards_Sort_Position,
                                   eString::Cards_Sort_League};

const ClientGameData::PlayersBaseInfo& Account() { return ClientGameData::Model<ClientGameData::PlayersBaseInfo>(); }

}  // namespace

void CardMenu_Collection::Set(const Squad& squad, bool offersBoostSort, Dresser dress) {
    int visible = 0;
    ReturnPool();
    m_dress = std::move(dress);
    for (const auto& [id, row] : TableOf<PlayerCardTable>().Get_PlayerCardDic_byKFS()) {
        if (!row.Visible) continue;
        ++visible;
        const auto owned = Account().GetPlayerDataByIdn(id);
        if (owned ? !squad.Holds(owned->m_pd_PlayerData->player_seq) : showsUnowned) m_entries.push_back({&row, owned});
    }
    list_controlPlayerCard.resize(m_entries.size());
    label_cardcount->SetText(Format("{0}/{1}", Account().mList.size(), visible));

    FitWidth();
    check_level_Boost->Object().SetActive(offersBoostSort);
    if (offersBoostSort) check_level_Boost->Set(ThePreferences().Int(BoostSortKey, 1) != 0, false);
    Set_Sort(static_cast<eCollectSort>(ThePreferences().Int(sortKey)));
}

void CardMenu_Collection::FitWidth() { Object().Get<Widget>()->SetWidth(WidthFor(m_entries.size())); }

void CardMenu_Collection::ReturnPool() {
    for (Control_PlayerCard* widget : std::exchange(list_controlPlayerCard, {}))
        if (widget) widget->ReturnPool();
    m_entries.clear();
}

// ---- the cards

Control_PlayerCard& CardMenu_Collection::WidgetAt(size_t index) {
    Ref<Control_PlayerCard>& widget = list_controlPlayerCard[index];
    if (widget) return *widget;
    widget = Control_Base::Get<Control_PlayerCard>(m_cards);
    widget->SetWidth(CardWidth);
    widget->Place().SetLocalPosition(PlaceOf(index));
    m_dress(*widget, m_entries[index]);
    return *widget;
}

void CardMenu_Collection::Redraw() {
    for (size_t i = 0; i < m_entries.size(); ++i) {
        m_entries[i].owned = Account().GetPlayerDataByIdn(m_entries[i].row->CardUID);  // it may have been found since
        if (list_controlPlayerCard[i]) m_dress(*list_controlPlayerCard[i], m_entries[i]);
    }
}

Control_PlayerCard* CardMenu_Collection::FindLineupCard(int cardUID) {
    for (size_t i = 0; i < m_entries.size(); ++i)
        if (m_entries[i].row->CardUID == cardUID) return &WidgetAt(i);
    return nullptr;
}

void CardMenu_Collection::Repleace(const CollectedCard& first, const CollectedCard& second) {
    for (CollectedCard& entry : m_entries)
        if (entry.row == first.row || entry.row == second.row) entry = entry.row == first.row ? second : first;
}

void CardMenu_Collection::Remove(int cardUID) {
    if (std::erase_if(m_entries, [&](const CollectedCard& entry) { return entry.row->CardUID == cardUID; }) == 0)
        return;
    if (list_controlPlayerCard.back()) list_controlPlayerCard.back()->ReturnPool();
    list_controlPlayerCard.pop_back();
    FitWidth();
    Redraw();
}

// Makes the cards that come into view, and keeps the bar with the sort controls in it.
void CardMenu_Collection::OnLate() {
    const Corners view = Object().GetUp<Panel>()->WorldCorners();
    const float left = m_cards->place.ToLocal(view[0]).x - ColumnStep;
    const float right = m_cards->place.ToLocal(view[2]).x + ColumnStep;
    for (size_t i = 0; i < m_entries.size(); ++i)
        if (PlaceOf(i).x > left && PlaceOf(i).x < right) WidgetAt(i);
    const Vec3 bar = m_bar->place.LocalPosition();
    m_bar->place.SetLocalPosition({std::max(Place().ToLocal(view[0]).x, 0.0f), bar.y, bar.z});
}

// ---- sorting

bool CardMenu_Collection::Enable_LevelBoost_Sort() const {
    return check_level_Boost->Object().ActiveSelf() && check_level_Boost->Value();
}

void CardMenu_Collection::Set_Sort(eCollectSort sort) {
    OnSorting.Raise();
    OnClick_SortClose();
    m_CurCollectSort = sort;
    m_boostedFirst = Enable_LevelBoost_Sort();
    SortCollection(m_entries, sort, m_boostedFirst);
    Redraw();

    const auto family = static_cast<size_t>(SortFamily(sort));
    for (size_t i = 0; i < gos_onoff.size(); ++i) SetLookIfAny(*gos_onoff[i], i == family ? "On" : "Off");
    label_sortname->SetText(Extensions::Get(FamilyNames[family]));
    tf_sortarrow->Place().SetLocalEuler({0, 0, IsAscending(sort) ? 0.0f : 180.0f});
    ThePreferences().Set(sortKey, static_cast<int>(sort));
    if (check_level_Boost->Object().ActiveSelf()) ThePreferences().Set(BoostSortKey, m_boostedFirst ? 1 : 0);
}

void CardMenu_Collection::OnClick_SortItem(int family) { Set_Sort(NextSort(m_CurCollectSort, family)); }

// A toggle also reports its value once when it first shows.
void CardMenu_Collection::OnClick_ToogleLevelBoost() {
    if (Enable_LevelBoost_Sort() != m_boostedFirst) Set_Sort(m_CurCollectSort);
}

DESCRIBE(CardMenu_Collection)
