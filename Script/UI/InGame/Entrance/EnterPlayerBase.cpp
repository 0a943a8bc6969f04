#include "Script/UI/InGame/Entrance/EnterPlayerBase.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

void EnterPlayerBase::Present(bool shown) {
    const KXActor* player = shown ? Player() : nullptr;
    if (std::exchange(m_shown, player) == player) return;
    Object().SetActive(false);  // a substitute who follows another slides in anew
    if (!player) return;
    Object().SetActive(true);
    Set_CommonUI(*player->Info());
    photo->sprite = PictureInKit(*player->Info(), *player->Team);
    ShowRecord(*player->Info());
}

void EnterPlayerBase::Set_CommonUI(const KXPlayerInfo& player) {
    constexpr uint8_t Opaque = 255;
    for (const auto& back : sprites_gradeback) back->color = KXUtil::Get_LineUpGradeColor(player.eCardGrade(), Opaque);
    sprite_mental->sprite = KXUtil::Get_MentalSpriteName(player.MentalInfo.eMentalStatel);
    Write(label_pos, KFSLocalization::GetGroupPosition(player.eGroupPosition(), false));
    Write(label_name, MatchFacts::PlayerName(player));
    Write(label_lv, MatchFacts::LevelText(player));
    Write(label_grade, KFSLocalization::GetCardGrade(player.eCardGrade(), true));
    Show(go_skill, MatchFacts::ShowSkill(player, *texui_skillIcon, *label_skilldesc));
}

Routine<> EnterPlayerBase::PlaySounds(float inSeconds, float outSeconds) {
    co_await Seconds(inSeconds);
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::SoundEffect_Player_in, Vec3{});
    co_await Seconds(outSeconds - inSeconds);
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::SoundEffect_Player_out, Vec3{});
}

DESCRIBE(EnterPlayerBase)
