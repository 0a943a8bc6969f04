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
    virtual void SetPlayerInfo(KXActor& actor, const KXActor* compared);
    void SetNotChangePlayer(bool marked);
    void SetActive(bool active) { Object().SetActive(active); }

    Ref<KXActor> m_pActor;
    Ref<KXUIExercisePlayerCard> card;
    Ref<Label> position;
    Ref<SceneObject> m_pNotChange;  // marks a substitute who can't field the leaving player's position
    FIELDS_AFTER(engine::Control, card, position, m_pNotChange)
};
