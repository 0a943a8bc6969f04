#pragma once
// Reorders the nine batters of any line-up: a tap on two places swaps them. A graph compares their stats. Only OK hands
// the new order to the opener.
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/BaseUI.h"

class BatterOrder_PlayerSlot;
class LineGraph;
class MenuButton;

class BatterOrder : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Player/CardMenu_BatterOrder", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    using Order = std::vector<int64_t>;  // of player_seq

    static float Get_Value(float value, float lowest, float highest);  // 0 to 1; 0 when all are equal

    void Set(PacketData::eLineupType lineUp, Order order, Callback<const Order&> onSave);

    void Click_PlayerCardSlot(int place);  // from 1
    void OnClick_Stat(int series);
    void OnClick_OK();

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    std::vector<Ref<BatterOrder_PlayerSlot>> m_arrBatterOrder_PlayerSlot;
    std::vector<Ref<LineGraph>> m_arrWMG_Series;  // contact, power, run speed
    std::vector<Ref<SceneObject>> gos_GraphOn;
    Ref<MenuButton> m_uiButton;
    FIELDS(m_arrBatterOrder_PlayerSlot, m_arrWMG_Series, gos_GraphOn, m_uiButton)
    METHODS(Click_PlayerCardSlot, OnClick_Stat, OnClick_OK)

private:
    void Redraw();
    void ShowSeries(size_t series, bool shown);

    PacketData::eLineupType m_CurLineUp = PacketData::eLineupType::League1;
    Order m_order;
    std::optional<size_t> m_waiting;  // the place that waits for its partner
    Callback<const Order&> OnSave;
};
