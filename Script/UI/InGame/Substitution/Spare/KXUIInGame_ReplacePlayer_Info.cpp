#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplacePlayer_Info.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Hud/StatCell.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

namespace {

using Stat = KXUIInGame_ReplacePlayer_Info::Stat;

constexpr Stat Batting[] = {{"Vexor_Ingame_CardChange_Info_POW", &KXPlayerInfo::ViewPower},
                            {"Vexor_Ingame_CardChange_Info_CON", &KXPlayerInfo::ViewContact},
                            {"Vexor_Ingame_CardChange_Info_SPD", &KXPlayerInfo::ViewRunSpeed}};
constexpr Stat Pitching[] = {{"Vexor_Ingame_CardChange_Info_VEL", &KXPlayerInfo::ViewVelocity},
                             {"Vexor_Ingame_CardChange_Info_MOV", &KXPlayerInfo::ViewMovement},
                             {"Vexor_Ingame_CardChange_Info_SPIN", &KXPlayerInfo::ViewSpin},
                             {"Vexor_Ingame_CardChange_Info_CTL", &KXPlayerInfo::ViewControl}};
constexpr Stat Fielding[] = {{"Vexor_Ingame_CardChange_Info_FED", &KXPlayerInfo::ViewDefend},
                             {"Vexor_Ingame_CardChange_Info_THW", &KXPlayerInfo::ViewThrowing},
                             {"Vexor_Ingame_CardChange_Info_SPD", &KXPlayerInfo::ViewRunSpeed}};

bool Pitches(const KXActor& player) {
    return !player.Team->m_bIsAttacker && player.Info()->eGroupPosition() == eGroupPosition::Pitcher;
}

}  // namespace

std::span<const Stat> KXUIInGame_ReplacePlayer_Info::StatsOf(const KXActor& player) {
    if (Pitches(player)) return Pitching;
    return player.Team->m_bIsAttacker ? Batting : Fielding;
}

void KXUIInGame_ReplacePlayer_Info::Set(const KXActor& player, int battingSlot) {
    const KXPlayerInfo& info = *player.Info();
    Write(m_num, Format("{0}.", battingSlot));
    m_playerImage->sprite = info.strPlayerName() + "_B";
    Write(m_position, KFSLocalization::GetGroupPosition(info.eGroupPosition(), false));
    Write(m_level, MatchFacts::LevelText(info));
    Write(m_playerName, MatchFacts::PlayerName(info));
    MatchFacts::ShowSkill(info, *m_skillIcon, *m_description);

    const std::span<const Stat> shown = StatsOf(player);
    for (size_t i = 0; i < stats.size(); ++i) {
        Show(&stats[i]->Object(), i < shown.size());
        if (i < shown.size()) stats[i]->Set(KFSLocalization::Get(shown[i].name), ToInt((info.*shown[i].value)()));
    }
    const int limit = ToInt(info.Mpt());
    Write(pitches, Pitches(player) ? Format("{0} {1} / {2}", KFSLocalization::Get("Vexor_Ingame_CardChange_Info_PIT"),
                                            std::max(0, limit - player.RecordToPitcher.iPitchCount), limit)
                                   : "");
}

DESCRIBE(KXUIInGame_ReplacePlayer_Info)
