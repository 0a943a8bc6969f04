/*
 * Lets the player rearrange a working copy of a batting order and compares the batters' stats as
 * lines on a graph. Set takes the copy and the opener's callback; taps on places change m_order or
 * m_waiting and end in Redraw, which refills the slots and builds the graph from the stats that
 * they answer. The opener learns of the new order only through OnClick_OK.
 */
#include "Script/UI/Cards/BatterOrder.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Cards/BatterOrder_PlayerSlot.h"
#include "Script/UI/Cards/LineGraph.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;

float BatterOrder::Get_Value(float value, float lowest, float highest) {
    // With a range of 60 to 100, a value of 80 gives 0.5. The comparison also prevents a division
    // by zero when all values are equal.
    return highest > lowest ? (value - lowest) / (highest - lowest) : 0;
}

void BatterOrder::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    GameDataManager::AddHandle<PlayersBoost>(Call<&BatterOrder::Redraw>(this));
}

void BatterOrder::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    // Undoes the AddHandle of Focus, so that a change of the boosts can't call Redraw while the
    // screen is out of focus and its cards are given back.
    GameDataManager::RemoveOwner(this);
    for (BatterOrder_PlayerSlot* slot : m_arrBatterOrder_PlayerSlot) slot->ReturnPool();
}

void BatterOrder::Set(PacketData::eLineupType lineUp, Order order, Callback<const Order&> onSave) {
    m_CurLineUp = lineUp;
    m_order = std::move(order);
    // Makes the order as long as the row of slots, since Redraw uses one index for both. A short
    // order is filled up with 0, a long one is cut.
    m_order.resize(m_arrBatterOrder_PlayerSlot.size());
    OnSave = std::move(onSave);
    m_waiting.reset();
    m_uiButton->SetEnabled(false);
    for (size_t i = 0; i < m_arrWMG_Series.size(); ++i) ShowSeries(i, true);
    Redraw();
}

// The three lines share one scale.
void BatterOrder::Redraw() {
    const auto* cards = GameDataManager::GetData<PlayersBaseInfo>();
    std::vector<BatterOrder_PlayerSlot::Stats> batters;
    float lowest = std::numeric_limits<float>::max(), highest = 0;
    for (size_t i = 0; i < m_order.size(); ++i) {
        batters.push_back(m_arrBatterOrder_PlayerSlot[i]->Set(m_CurLineUp, cards->GetPlayerDataBySeq(m_order[i])));
        // An empty m_waiting equals no index, so then no slot looks selected.
        m_arrBatterOrder_PlayerSlot[i]->Set_SelectOrNot(m_waiting == i);
        lowest = std::min(lowest, std::ranges::min(batters.back()));
        highest = std::max(highest, std::ranges::max(batters.back()));
    }
    KXUtil::Log("min : {0},  max : {1}", lowest, highest);
    for (size_t stat = 0; stat < m_arrWMG_Series.size(); ++stat) {
        m_arrWMG_Series[stat]->points.clear();
        for (const auto& batter : batters)
            m_arrWMG_Series[stat]->points.push_back(Get_Value(batter.at(stat), lowest, highest));
    }
}

void BatterOrder::Click_PlayerCardSlot(int place) {
    const auto tapped = static_cast<size_t>(place - 1);
    // Places count from 1, indexes from 0: tapping 4 and then 7 swaps indexes 3 and 6. Tapping 4
    // twice swaps nothing and only drops the selection. The button is enabled by the first real
    // swap.
    if (m_waiting && *m_waiting != tapped) {
        std::swap(m_order.at(*m_waiting), m_order.at(tapped));
        m_uiButton->SetEnabled(true);
    }
    m_waiting = m_waiting ? std::nullopt : std::optional(tapped);
    Redraw();
}

void BatterOrder::OnClick_Stat(int series) {
    const auto index = static_cast<size_t>(series);
    ShowSeries(index, !m_arrWMG_Series.at(index)->Object().ActiveSelf());
}

void BatterOrder::ShowSeries(size_t series, bool shown) {
    m_arrWMG_Series[series]->Object().SetActive(shown);
    SetLookIfAny(*gos_GraphOn.at(series), shown ? "On" : "Off");
}

void BatterOrder::OnClick_OK() {
    OnSave(m_order);
    Hide();
}

DESCRIBE(BatterOrder)
SCREEN(BatterOrder, [](BatterOrder& screen) {
    constexpr auto LineUp = PacketData::eLineupType::League1;
    screen.Set(LineUp, Model<LineUpInfo>().GetLineup(LineUp)->hitter_player_seqs, {});
    screen.Click_PlayerCardSlot(4);
})
