#pragma once
// A player in a list: his photo and name on the colours of his grade.
#include "engine/ui/Control.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace StaticData {
struct sd_PlayerCard;
}

class KXUIExercisePlayerCard : public engine::Control {
public:
    void SetInfo(const StaticData::sd_PlayerCard& card);

    engine::Ref<engine::Sprite> texPlayer;
    engine::Ref<engine::Label> labelName;
    FIELDS_AFTER(engine::Control, texPlayer, labelName)

private:
    const StaticData::sd_PlayerCard* m_shown = nullptr;
};
