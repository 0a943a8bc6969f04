#include "Script/Match/Peer/MatchPreparation.h"

#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/VexorLeagueLineUp.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Account.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Teams.h"

using namespace Tcp::PVP;
using ClientGameData::Model;

namespace MatchPreparation {

namespace {

struct ModeRules {
    bool isFriendly = false, appliesBoost = true;
    int16_t lowestLevel = 1, highestLevel = 14;
};

ModeRules RulesOf(eGameMode mode) {
    constexpr int16_t EqualLevel = 9;
    switch (mode) {
    case eGameMode::Friendly:
    case eGameMode::ClubFriendly:
        return {.isFriendly = true, .appliesBoost = false, .lowestLevel = EqualLevel, .highestLevel = EqualLevel};
    case eGameMode::FullCount: return {.appliesBoost = false, .lowestLevel = EqualLevel, .highestLevel = EqualLevel};
    case eGameMode::VexorLeague: return {.lowestLevel = static_cast<int16_t>(GameConfig::VexorLeaguePlayerMinLevel())};
    case eGameMode::FriendlyWithMyDeck:
    case eGameMode::ClubFriendlyWithMyDeck: return {.isFriendly = true};
    default: return {};
    }
}

bool HasUsersSocialPicture(const pd_TeamInfo& team) {
    const auto& platforms = Single::Login()->m_ConnectAck->activated_platform;
    const auto social =
        std::ranges::find_if(platforms, [](const auto& entry) { return entry->platform == LoginPlatform::Facebook; });
    return social != platforms.end() && !team.facebook_platform_id.empty() &&
           (*social)->platform_id == team.facebook_platform_id;
}

// A computer team must pass neither for a member of the user's club nor for the user himself.
void DisguiseComputerTeam(pd_TeamInfo& team) {
    constexpr int FirstPicture = 10001, LastPicture = 10004, HighestNumber = 99998;
    const int64_t clubIdx = Model<ClientGameData::Club>().m_ClubIdx;
    if (clubIdx != 0 && team.club_info && team.club_info->club_idx == clubIdx) {
        team.club_info.reset();
        team.nickname = Format("Player{0:D5}", KXUtil::RandomRange(1, HighestNumber));
        team.thumb_idn = KXUtil::RandomRange(FirstPicture, LastPicture);
        team.frame_idn = ProfileTable::PlainFrame;
        team.facebook_platform_id.clear();
    } else if (HasUsersSocialPicture(team)) {
        const auto& pictures = TableOf<ProfileTable>().Get_ProfileInfoList();
        const auto icon = std::ranges::find(pictures, pe_ItemType::Icon, &StaticData::sd_Appearance::ProfileType);
        if (icon != pictures.end()) team.thumb_idn = icon->ProfileIDN;
    }
}

void ChooseStadium(const JoinAck& answer) {
    eStadium stadium = answer.game_default_info->stadium_value;
    std::string owner;
    Model<ClientGameData::WorldClass>().ChangeStadium(answer.enemy_team_info->PrevRank(), stadium, owner);
    EncryptedPlayerPrefs::SetString("eStadium", NameOf(stadium));
    EncryptedPlayerPrefs::SetString("eStadiumTimeZone", NameOf(answer.game_default_info->timeslot));
    EncryptedPlayerPrefs::SetString("StadiumOwnerName", owner);
}

std::vector<int64_t> RankedBench() {
    std::vector<int64_t> bench;
    const auto slots = Model<ClientGameData::VexorLeagueLineUp>().BenchSlot;
    if (!slots) return bench;
    for (const auto* group : {&slots->pitcher_seqs, &slots->catcher_seqs, &slots->infield_seqs, &slots->outfield_seqs})
        for (const auto& [slot, playerSeq] : *group) bench.push_back(playerSeq);
    return bench;
}

void BuildTeams(const JoinAck& answer, const ModeRules& rules) {
    TeamTable& teams = TeamTable::Emptied();
    const LoginRecord& login = *Single::Login();
    const bool isRanked = answer.game_mode == eGameMode::VexorLeague;
    const TeamData* user =
        teams.CreateTeam(login.m_ConnectAck->user_info->UserLevel, rules.lowestLevel, rules.highestLevel,
                         answer.player_globalskill, answer.used_player_data.Get(login.AccountIdx),
                         answer.current_lineup.get(), isRanked ? RankedBench() : std::vector<int64_t>());
    const TeamData* opponent =
        teams.CreateTeam(answer.enemy_team_info, answer.used_player_data.Get(answer.enemy_team_info->account_idx));
    teams.SetHomeAway(*user, *opponent, answer.is_home);
}

}  // namespace

void Prepare(JoinAck& answer, int64_t roomIdx) {
    if (!answer.enemy_team_info || !answer.game_default_info) throw DataError("The room names no opponent or no park");
    if (answer.enemy_team_info->account_idx < 0) DisguiseComputerTeam(*answer.enemy_team_info);

    const ModeRules rules = RulesOf(answer.game_mode);
    KXGamePlayData& match = *Single::GameInfo();
    match.m_eGameMode = answer.game_mode;
    match.FriendlyMode = rules.isFriendly;
    match.IsApplyBoost = rules.appliesBoost;
    match.m_iGame_groupIdx = roomIdx;
    match.BigHeadMode = answer.is_big_head_event;
    if (const auto* standing = Model<ClientGameData::SeasonInfo>().MatchInfo())
        match.MaximumEloPoint = std::max(match.MaximumEloPoint, standing->elo_point);
    match.m_eMaxInning = answer.game_mode == eGameMode::VexorLeague ? eInningMode::Inning_3 : eInningMode::Inning_1;
    ChooseStadium(answer);
    BuildTeams(answer, rules);
}

std::string FriendlyKey() { return "Friendly" + Single::Login()->MyTeamName; }

}  // namespace MatchPreparation
