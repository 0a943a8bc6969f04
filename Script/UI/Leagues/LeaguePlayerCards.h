#pragma once
// The league screen's popup with all cards that one league unlocks.
#include "Script/UI/Leagues/LeagueInfo_Base.h"

class Control_PlayerCard;
class ListBox;

class LeaguePlayerCards : public ScreenPart {
public:
    // A small card from the pool, whose tap opens the card's details.
    static Control_PlayerCard& TakeCard(const StaticData::sd_PlayerCard& row, SceneObject& parent);

    void Set(const LeagueInfo_Base::Cards& cards);
    void Release();

    Ref<ListBox> m_grid;
    FIELDS_AFTER(ScreenPart, m_grid)

private:
    std::vector<Ref<Control_PlayerCard>> mCardList;
};
