#pragma once
// The entry of an ordinary league, with the best of the cards that it unlocks.
#include "Script/UI/Leagues/LeagueInfo_Base.h"

class Control_PlayerCard;
namespace engine {
class Grid;
}

class LeagueInfo : public LeagueInfo_Base {
public:
    static constexpr size_t MAX_CARD_COUNT = 5;

    void Set(const StaticData::sd_LeagueInfo& info, const Cards& cards, Actions actions) override;
    void Release() override;
    Vec3 ScrollPos() const override;

    Routine<> CoPlayUnlockAni();  // opens the cards' locks one after the other
    void OnMoreClick();

    Ref<SceneObject> m_parentCard, m_moreBTN, m_GoUpperLeagueDesc, m_LabelUpperLeagueDesc, m_LabelWorldLeagueDesc;
    Ref<Grid> m_cardGrid;
    FIELDS_AFTER(LeagueInfo_Base, m_parentCard, m_moreBTN, m_GoUpperLeagueDesc, m_LabelUpperLeagueDesc,
                 m_LabelWorldLeagueDesc, m_cardGrid)
    METHODS(OnInfoClick, OnMoreClick)

private:
    void ReleaseCards();

    std::vector<Ref<Control_PlayerCard>> mCardList;
};
