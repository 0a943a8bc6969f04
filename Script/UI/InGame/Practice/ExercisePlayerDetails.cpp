#include "Script/UI/InGame/Practice/ExercisePlayerDetails.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Cards/PlayerCardInfo_PitchInfo.h"
#include "Script/UI/Controls/PlayerCardInfo_SkillInfo.h"
#include "Script/UI/InGame/Practice/KXUIExercisePlayerCard.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

void ExercisePlayerDetails::Set(const KXPlayerInfo* player) {
    Object().SetActive(player != nullptr);
    if (std::exchange(m_shown, player) == player || !player) return;
    const StaticData::sd_PlayerCard& row = player->Card();
    card->SetInfo(row);
    skill->Set(row.Skill1);

    const std::string bats = KFSLocalization::GetBatting(row.BattingHand);
    const std::string throws = KFSLocalization::GetThrow(row.ThrowingHand);
    Write(labelH_W, Format("{0}/{1}", row.Height, row.Weight));
    Write(labelBatting, bats);
    Write(labelThrowing, throws);
    Write(labelHands, bats + "/" + throws);
    Write(labelPitching, KFSLocalization::GetPitching(row.FormPitch));

    const std::vector<ePitchType> types = player->GetPitchType();
    for (size_t i = 0; i < pitches.size(); ++i) {
        pitches[i]->Set(row.ThrowingHand == eDirection::Left, i < types.size() ? types[i] : ePitchType::None);
        pitches[i]->sprite_pitchicon->mirrorX ^= true;  // the player bats, and sees them from the other side
    }
}

void ExercisePlayerDetails::SetRecord(const Tcp::Session::Game::RequestPlayerRecordAck* record) {
    const auto write = [record](Label* label, eReadRecordToBatter figure) {
        const std::string* text = record ? record->batter_record.Find(figure) : nullptr;
        Write(label, text ? *text : "-");
    };
    write(labelAVG, eReadRecordToBatter::BattingAverage);
    write(labelOBP, eReadRecordToBatter::OnBase);
    write(labelSLG, eReadRecordToBatter::SluggingAverage);
    write(labelOPS, eReadRecordToBatter::OPS);
}

DESCRIBE(ExercisePlayerDetails)
