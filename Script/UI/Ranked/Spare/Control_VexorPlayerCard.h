#pragma once
// A player card with the ranked mode's marks below it and no level on its face. Its sides, lock, motions and touches
// are the general card's.
#include "Script/UI/Controls/Control_PlayerCard.h"

class VexorLeaguePlayerCard;

class Control_VexorPlayerCard : public Control_PlayerCard {
public:
    static constexpr std::string_view PoolKey = "Control_VexorPlayerCard",
                                      Path = "UI/Prefab/VexorLeague/Control_PlayerCard_vexor";
    enum eShow { None = 0, Lock = 1, Change = 2, Info = 4 };  // a set of bits; Change: the mark of a resting pitcher

    Ref<VexorLeaguePlayerCard> m_marks;
    FIELDS_AFTER(Control_PlayerCard, m_marks)

    void Set(Card owned, const StaticData::sd_PlayerCard& row, int show, ClickAction onClick);  // owned may be none
    void Set(const Card& owned, ClickAction onClick) { Set(owned, *owned->Table(), Change | Info, std::move(onClick)); }
    void Set(const StaticData::sd_PlayerCard& row, bool isLock, ClickAction onClick) {
        Set(nullptr, row, isLock ? Lock : None, std::move(onClick));
    }
    void Refresh() { Set(mPlayerInfo, *m_sd_PlayerCard, mShow, OnClickCard); }

    bool IsRestingNextGame() const;
    void SetEnableRepalce(eGroupPosition selectPosition);  // the info side if it fits there, else disabled; None: any

private:
    bool IsInReach() const;  // the player's league can find it

    int mShow = None;
    ClickAction OnClickCard;

public:
    void Sort_Name(eCollectSort sort);  // names its object for a grid; only by grade or position
};
