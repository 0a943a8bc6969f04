#pragma once
// The board of a squad editor: a card on each place of the field. The ranked mode's board has three places for
// pitchers.
#include "Script/UI/Cards/CardMenu_Collection.h"

class CardMenu_LineUp : public ScreenPart {
public:
    using Card = ClientGameData::PlayersBaseInfo::Card;
    static const CardMenu_LineUp* Open();  // that of the editor which shows now, or none

    std::vector<Ref<SceneObject>> LineUpCardPos;  // in the order of Squad::Board
    Ref<SceneObject> SkillEffectsForPositionBuf;  // an effect
    FIELDS_AFTER(ScreenPart, LineUpCardPos, SkillEffectsForPositionBuf)

    void Set(const Squad& squad, const CardMenu_Collection::Dresser& dress);
    void ReturnPool();

    Control_PlayerCard* FindPlayerCard(int cardUID) const;  // or none
    int GetIndexPlayerCard(int cardUID) const;              // the index in Squad::slots, 0 for any pitcher; else -1
    bool IsContainLineUP(int cardUID) const { return GetIndexPlayerCard(cardUID) >= 0; }
    Card PlayerAt(eDefensePosition position) const;  // of the eight fielders

    // After the two have been swapped: whether one of them completes a keystone of second base and shortstop.
    bool isShowKeyStoneUI(const Card& first, const Card& second) const;
    // On the one whose skill fits its new position.
    void SetActivePositionBufEffect(const Card& first, const Card& second);

private:
    size_t ExtraPitchers() const;
    int PlaceOf(int cardUID) const;  // or -1

    std::vector<Card> m_players;  // by place; none where the account lacks the card
    std::vector<Ref<Control_PlayerCard>> m_widgets;
};
