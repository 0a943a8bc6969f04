#include "Script/Match/Players/ClubMatch.h"

#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Records/LoginRecord.h"

namespace {

// All players of the league: batters for the one side, pitchers for the other.
void AddPracticeRoster(int64_t battingTeamUID, int64_t pitchingTeamUID) {
    PlayerInfoTable::OwnedCards batters, pitchers;
    int64_t seq = PacketData::pd_PlayerData::LowestSeq;
    const auto Add = [&](PlayerInfoTable::OwnedCards& list, int cardID) {
        auto card = std::make_shared<PacketData::pd_PlayerData>();
        card->player_seq = seq++;
        card->player_idn = cardID;
        card->player_level = 1;
        list.push_back(std::move(card));
    };
    for (const Club& club : Clubs()) {
        for (const auto* cardIDs : {&club.Batting, &club.Bench})
            for (int cardID : *cardIDs) Add(batters, cardID);
        Add(pitchers, club.Starter);
        for (int cardID : club.Bullpen) Add(pitchers, cardID);
    }
    PlayerInfoTable& players = TableOf<PlayerInfoTable>();
    players.AddExerciesPlayer(batters, battingTeamUID, 1, true);
    players.AddExerciesPlayer(pitchers, pitchingTeamUID, 1, true);
}

std::pair<const Club&, const Club&> ClubsOf(const MatchOrder& order) {  // away, home
    const std::vector<Club>& clubs = Clubs();
    if (order.clubs.empty()) return {clubs.at(0), clubs.at(1)};
    if (order.clubs == "all") {
        const size_t away = order.iSeed % clubs.size(), further = 1 + order.iSeed / clubs.size() % (clubs.size() - 1);
        return {clubs[away], clubs[(away + further) % clubs.size()]};
    }
    const auto named = [&](std::string_view name) {
        return std::ranges::find_if(clubs,
                                    [name](const Club& club) { return SameIgnoringCase(club.Name, Trim(name)); });
    };
    const auto names = Split(order.clubs, ',');
    const auto away = named(names.front()), home = named(names.back());
    if (names.size() != 2 || away == home || away == clubs.end() || home == clubs.end())
        throw std::runtime_error(Format("\"{0}\" doesn't name two clubs; --team all lists them.", order.clubs));
    return {*away, *home};
}

}  // namespace

int FirstInning(int innings) { return TableOf<HardValueTable>().i_MaxInning - innings + 1; }

void PrepareClubMatch(const MatchOrder& order) {
    const auto [away, home] = ClubsOf(order);
    TeamTable& teams = TeamTable::Emptied();
    const TeamData* visitors = teams.CreateClubTeam(away.TeamUID);
    const TeamData* hosts = teams.CreateClubTeam(home.TeamUID);
    if (!visitors || !hosts) throw std::runtime_error("The clubs have no complete teams");
    teams.SetHomeAway(*visitors, *hosts, false);
    LoginRecord& login = *Single::Login();
    login.AwayTeamName = KFSLocalization::GetUniformName(away.Uniform);
    if (login.m_ConnectAck) {
        login.ClubTeamUID = visitors->TeamUID;
    } else {
        login.AccountIdx = visitors->TeamUID;
        login.MyTeamName = login.AwayTeamName;
    }
    login.HomeTeamName = login.OpponentTeamName = KFSLocalization::GetUniformName(home.Uniform);
    KXGamePlayData& game = *Single::GameInfo();
    game.m_eGameMode = order.bPractice ? PacketData::eGameMode::ExerciseMode
                       : order.bPlayed ? PacketData::eGameMode::HitSimul
                                       : PacketData::eGameMode::HitSimul_AI;
    // Left to itself, only the visitors would swing for power at times.
    if (game.IsWatched())
        EncryptedPlayerPrefs::SetInt("eSimulHitModeToValue", static_cast<int>(eSimulCtrlHit::Contact));
    if (order.bPractice) AddPracticeRoster(visitors->TeamUID, hosts->TeamUID);
    game.m_eMaxInning = static_cast<eInningMode>(static_cast<int>(eInningMode::Inning_1) + order.iInnings - 1);
}
