#pragma once
// What the practice's selection tells about the player on a wheel's line: skill, hands and build, and a pitcher's
// pitches or a batter's record. The template leaves empty the handles that its side has no use for.
#include "Script/Network/Messages/Cards.h"
#include "engine/ui/Control.h"

class KXPlayerInfo;
class KXUIExercisePlayerCard;
class PlayerCardInfo_PitchInfo;
class PlayerCardInfo_SkillInfo;
namespace engine {
class Label;
}

class ExercisePlayerDetails : public engine::Control {
public:
    void Set(const KXPlayerInfo* player);                                      // none hides it
    void SetRecord(const Tcp::Session::Game::RequestPlayerRecordAck* record);  // none: not known yet

    Ref<KXUIExercisePlayerCard> card;
    Ref<PlayerCardInfo_SkillInfo> skill;
    Ref<Label> labelH_W, labelBatting, labelThrowing, labelPitching, labelHands;
    Ref<Label> labelAVG, labelOBP, labelSLG, labelOPS;
    std::vector<Ref<PlayerCardInfo_PitchInfo>> pitches;
    FIELDS_AFTER(engine::Control, card, skill, labelH_W, labelBatting, labelThrowing, labelPitching, labelHands,
                 labelAVG, labelOBP, labelSLG, labelOPS, pitches)

private:
    const KXPlayerInfo* m_shown = nullptr;  // only compared
};
