#include "server/Matches/ComputerTeam.h"

#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Tables/CustomTeamTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Cards.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

const CustomTeam& RowOf(const Club& club) {
    const CustomTeam* row = FindRow(Table<CustomTeamTable>().m_Data, &CustomTeam::TeamUID, club.TeamUID);
    if (!row) throw DataError(Format("The table CustomTeam lacks the club {0}", club.Name));
    return *row;
}

int32_t UniformOf(const Club& club) {
    const auto* row = FindRow(Table<UniformTable>().m_Data, &StaticData::sd_UniformInfo::UniformName, club.Uniform);
    return row ? row->UniformIDN : Rules().StartUniforms.front();
}

// Another face than the player's, whom the match's panels show beside it.
int32_t PictureOf(const Club& club, int32_t playersPicture) {
    const auto& pictures = Rules().StartPictures;
    const auto place = static_cast<size_t>(club.TeamUID);
    const int32_t own = pictures[place % pictures.size()];
    return own == playersPicture ? pictures[(place + 1) % pictures.size()] : own;
}

pd_AIDifficulty SkillOf(const CustomTeam& row) {
    pd_AIDifficulty skill;
    skill.Main = row.AIDifficulty;
    skill.Swing_Revision = row.Swing_Revision_AIDifficulty;
    skill.SwingS_B = row.SwingS_B_AIDifficulty;
    skill.SwingB_S = row.SwingB_S_AIDifficulty;
    skill.SwingArrivePos = row.SwingArrivePos_AIDifficulty;
    skill.HittingTimming = row.HittingTimming_AIDifficulty;
    skill.PitchNewType = row.PitchNewType_AIDifficulty;
    skill.BallCountPitch = row.BallCountPitch;
    skill.StrikeZoneArea = row.StrikeZoneArea_AIDifficulty;
    skill.AreaSwingRevisionAILevel = row.AreaSwingRevisionAILevel_AIDifficulty;
    skill.SwingBallType = row.SwingBallType_AIDifficulty;
    skill.SameBallTypeSwingUp = row.SameBallTypeSwingUp_AIDifficulty;
    skill.SameBallTypeMissSwingUp = row.SameBallTypeMissSwingUp_AIDifficulty;
    skill.OpponentTeamHitBalance = row.OpponentTeamHitBalance;
    skill.MyTeamOutBalance = row.MyTeamOutBalance;
    skill.MSS = row.MSS;
    skill.GainOpponentScore = row.GainOpponentScore;
    skill.DelayThrowMinTic = row.DelayThrowMinTic;
    skill.DelayThrowMaxTic = row.DelayThrowMaxTic;
    skill.OverRunCheck = row.OverRunCheck;
    skill.OverRunTic = row.OverRunTic;
    return skill;
}

bool IsBeginner(const Account& player) { return player.League() <= Rules().ComputerMildLeague; }

struct Strength {
    int cardLevel;
    int outs = 0;  // in a hundred of the computer's hits; pd_AIDifficulty::MyTeamOutBalance
};
// The level grows with the league, not with the player's cards, so that raising them pays. It is one more after a run
// of wins, and one less after a run of losses. Where a beginner's can't fall, more of the computer's hits are caught
// instead.
Strength StrengthAgainst(const Account& player, const MatchMode& mode) {
    const ServerRules& rules = Rules();
    const int outs = IsBeginner(player) ? rules.ComputerMildOuts : 0;
    if (mode.levels == MatchMode::Levels::Equal) return {GameConfig::PvPFriendlyMatchLevel(), outs};
    const int league = std::min(player.League(), ToInt(rules.ComputerCardLevels.size()));
    const int form = (player.match.winning >= rules.ComputerStreak) - (player.losingStreak >= rules.ComputerStreak);
    const int level = rules.ComputerCardLevels.at(static_cast<size_t>(league - 1)) + form;
    const int lowest = mode.levels == MatchMode::Levels::Own ? 1 : GameConfig::VexorLeaguePlayerMinLevel();
    const bool isStuck = IsBeginner(player) && form < 0 && level < lowest;
    return {std::clamp(level, lowest, TopCardLevel), outs + (isStuck ? rules.ComputerOutsAfterLosses : 0)};
}

bool HasSkills(const Club& club) {
    const CustomTeam& row = RowOf(club);
    for (int place = 0; place < MatchTeam::Batters; ++place)
        if (CardRow(row.GetCardID(OrderIDOf(place))).Skill1 != 0) return true;
    return false;
}

pd_TeamInfo ProfileOf(const Club& club, int64_t room, const Account& player, const MatchMode& mode, int outs) {
    const ServerRules& rules = Rules();
    pd_TeamInfo profile;
    profile.account_idx = -room;
    profile.player_level = player.user.UserLevel;
    profile.nickname = "CPU " + club.Name;
    profile.elo_point =
        std::max(player.match.elo_point + Dice().Between(-rules.ComputerTrophySpread, rules.ComputerTrophySpread), 0);
    profile.uniform_idn = UniformOf(club);
    profile.thumb_idn = PictureOf(club, player.user.UseThumbIDN);
    profile.frame_idn = rules.StartFrame;
    profile.refuse_invitation = true;
    profile.ai_info = Shared(SkillOf(RowOf(club)));
    if (player.League() >= (mode.IsRanked() ? rules.ComputerKeenRankedLeague : rules.ComputerKeenLeague))
        profile.ai_info->Swing_Revision = Format("[{0}]", rules.ComputerKeenSwing);
    if (outs > 0) profile.ai_info->MyTeamOutBalance = outs;
    return profile;
}

}  // namespace

MatchTeam ComputerTeam(const Club& club, int64_t room, const Account& player, const MatchTeam& playersTeam,
                       const MatchMode& mode) {
    const CustomTeam& row = RowOf(club);
    const int positions[MatchTeam::Batters] = {row.PositionToHitter1, row.PositionToHitter2, row.PositionToHitter3,
                                               row.PositionToHitter4, row.PositionToHitter5, row.PositionToHitter6,
                                               row.PositionToHitter7, row.PositionToHitter8, row.PositionToHitter9};
    const Strength strength = StrengthAgainst(player, mode);
    MatchTeam team;
    team.profile = ProfileOf(club, room, player, mode, strength.outs);
    team.lineup.lineup_idn = playersTeam.lineup.lineup_idn;
    team.lineup.slot_player_seqs.resize(MatchTeam::Batters);
    for (int place = 0; place < MatchTeam::Batters; ++place) {
        const int64_t seq = row.GetSeq(OrderIDOf(place));
        team.players.push_back({.seq = seq, .idn = row.GetCardID(OrderIDOf(place)), .level = strength.cardLevel});
        team.lineup.hitter_player_seqs.push_back(seq);
        team.lineup.slot_player_seqs.at(static_cast<size_t>(positions[place] - 1)) = seq;
    }
    return team;
}

const Club& DrawClub(const Account& player) {
    std::vector<const Club*> clubs;
    for (const Club& club : Clubs())
        if (UniformOf(club) != player.user.UseUniformIDN && !(IsBeginner(player) && HasSkills(club)))
            clubs.push_back(&club);
    return *TakeRandom(clubs);
}

pd_AIDifficulty StandInSkill() { return SkillOf(RowOf(Clubs().at(0))); }

}  // namespace Server
