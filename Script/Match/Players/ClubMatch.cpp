#include "Script/Match/Players/ClubMatch.h"

#include "Script/Data/Model/Clubs.h"
#include "Script/Data/Model/HardValueTable.h"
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
void AddPracticeRoster(int64_t iBatting, int64_t iPitching) {
    constexpr int64_t FirstOfPractice = 10000;  // numbers of the clubs' own players lie below
    PlayerInfoTable::OwnedCards listBatter, listPitcher;
    int64_t iSeq = FirstOfPractice;
    const auto Add = [&](PlayerInfoTable::OwnedCards& list, int iCardID) {
        auto pCard = std::make_shared<PacketData::pd_PlayerData>();
        pCard->player_seq = iSeq++;
        pCard->player_idn = iCardID;
        pCard->player_level = 1;
        list.push_back(std::move(pCard));
    };
    for (const Club& cClub : Clubs()) {
        for (const auto* pList : {&cClub.Batting, &cClub.Bench})
            for (int iCardID : *pList) Add(listBatter, iCardID);
        Add(listPitcher, cClub.Starter);
        for (int iCardID : cClub.Bullpen) Add(listPitcher, iCardID);
    }
    PlayerInfoTable& players = TableOf<PlayerInfoTable>();
    players.AddExerciesPlayer(listBatter, iBatting, 1, true);
    players.AddExerciesPlayer(listPitcher, iPitching, 1, true);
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

int FirstInning(int iInnings) { return TableOf<HardValueTable>().i_MaxInning - iInnings + 1; }

void PrepareClubMatch(const MatchOrder& cOrder) {
    const auto [away, home] = ClubsOf(cOrder);
    TeamTable& cTeams = TeamTable::Emptied();
    const TeamData* pVisitors = cTeams.CreateClubTeam(away.TeamUID);
    const TeamData* pHosts = cTeams.CreateClubTeam(home.TeamUID);
    if (!pVisitors || !pHosts) throw std::runtime_error("The clubs have no complete teams");
    cTeams.SetHomeAway(*pVisitors, *pHosts, false);
    LoginRecord& cServer = *Single::Login();
    cServer.AwayTeamName = KFSLocalization::GetUniformName(away.Uniform);
    if (cServer.m_ConnectAck) {
        cServer.ClubTeamUID = pVisitors->TeamUID;
    } else {
        cServer.AccountIdx = pVisitors->TeamUID;
        cServer.MyTeamName = cServer.AwayTeamName;
    }
    cServer.HomeTeamName = cServer.OpponentTeamName = KFSLocalization::GetUniformName(home.Uniform);
    KXGamePlayData& cGame = *Single::GameInfo();
    cGame.m_eGameMode = cOrder.bPractice ? PacketData::eGameMode::ExerciseMode
                        : cOrder.bPlayed ? PacketData::eGameMode::HitSimul
                                         : PacketData::eGameMode::HitSimul_AI;
    // Left to itself, only the visitors would swing for power at times.
    if (cGame.IsWatched())
        EncryptedPlayerPrefs::SetInt("eSimulHitModeToValue", static_cast<int>(eSimulCtrlHit::Contact));
    if (cOrder.bPractice) AddPracticeRoster(pVisitors->TeamUID, pHosts->TeamUID);
    cGame.m_eMaxInning = static_cast<eInningMode>(static_cast<int>(eInningMode::Inning_1) + cOrder.iInnings - 1);
}
