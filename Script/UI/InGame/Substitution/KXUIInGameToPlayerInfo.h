#pragma once
// A player in the substitution popup: his photo, name and position. The pages add his stats.
#include "engine/ui/Control.h"

class KXActor;
class KXUIExercisePlayerCard;
namespace engine {
class Label;
}  // namespace engine

class KXUIInGameToPlayerInfo : public engine::Control {
public:
    virtual void SetPlayerInfo(KXActor& cActor, const KXActor* pCompared);
    void SetNotChangePlayer(bool bMarked);
    void SetActive(bool bActive) { Object().SetActive(bActive); }

    Ref<KXActor> m_pActor;
    Ref<KXUIExercisePlayerCard> card;
    Ref<Label> position;
    Ref<SceneObject> m_pNotChange;  // marks a substitute who can't field the leaving player's position
    FIELDS_AFTER(engine::Control, card, position, m_pNotChange)
};
