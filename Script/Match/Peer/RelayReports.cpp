#include "Script/Match/Peer/RelayReports.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/VexorLeague.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/CorexPlatform.h"
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Platform/Consent/DorlePlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/Account.h"
#include "Script/Records/Common.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Teams.h"
#include "engine/net/Transport.h"

using namespace Platform;
using namespace Tcp::PVP;
using ClientGameData::Model;

namespace RelayReports {

namespace {

struct Search {
    std::optional<double> begunAt;  // seconds of the transport's clock
};

const pd_UserInfo& User() { return *Single::Login()->m_ConnectAck->user_info; }
int EloPoint() {
    return Model<ClientGameData::SeasonInfo>().MatchInfo() ? Model<ClientGameData::SeasonInfo>().MatchInfo()->elo_point
                                                           : 0;
}
int RankPoint() { return static_cast<int>(Model<ClientGameData::VexorLeague>().MyRankPoint); }
std::string RoomGuid() { return pd_Common::CreatePvPGuid(Single::GameInfo()->m_iGame_groupIdx).Text(); }
std::string InningInfo() { return CorexPlatform::GetParam_InningInfo(Single::GameState()->m_iInningCount); }

void ReportRankedEntry() {
    if (KXPvPMgr::Instance()->IsRestart) {  // the lobby, which starts the collection, was passed over
        auto* corex = PlatformManager::Find<CorexPlatform>();
        const auto* consent = PlatformManager::Find<DorlePlatform>();
        if (corex && consent) corex->StartDataCollection(consent->ConsentGiven());
        return;
    }
    const double now = TheTransport().Now();
    VexorLeagueMatching record;
    record.matchingSuccessTime = ToInt(now - std::exchange(Singleton<Search>::Instance().begunAt, {}).value_or(now));
    record.userRankingPoint = RankPoint();
    record.userLevel = User().UserLevel;
    record.userScore = EloPoint();
    Analytics::CustomEvent_Corex(record);
}

std::string PlaceOf(const KXActor& player) {
    if (Single::Engine()->IsAttackToUser()) {
        switch (Single::GameState()->GetBaseToSafePlayer(player.Info()->eOrderID)) {
        case eBASE::BASE_1: return "1R";
        case eBASE::BASE_2: return "2R";
        case eBASE::BASE_3: return "3R";
        default: return "H";
        }
    }
    constexpr const char* Fielders[] = {"C", "1B", "2B", "3B", "SS", "LF", "CF", "RF"};
    const auto index = static_cast<size_t>(player.Info()->eDefensePos) - static_cast<size_t>(eDefensePosition::CATCHER);
    return index < std::size(Fielders) ? Fielders[index] : "P";
}

JsonValue UnusedBench(const KXTeam& team) {
    JsonValue cards = JsonValue::List();
    for (const auto& [playerSeq, player] : team.m_dicBenchPlayer)
        if (std::ranges::count(team.m_lstUsedPlayer, playerSeq) == 0)
            cards.Add(Format("player_{0}", player->Info()->CardUID));
    return cards;
}

void ReportRankedResult(const EndGameAck& result) {
    const auto runsOf = [&](int64_t account) {
        const auto score = result.ScoreInfo.Get(account);
        return score ? score->Runs : 0;
    };
    const bool won = result.game_result == pe_GameResult::Win, lost = result.game_result == pe_GameResult::Lose;
    VexorLeagueGameEnded ended;
    ended.endResult = won ? "WIN_" : lost ? "LOSE_" : "DRAW_";
    ended.endResult += result.giveup_type == GameGiveupType::VexorLeagueGiveup    ? "SUR"
                       : result.giveup_type == GameGiveupType::VexorLeagueTimeout ? "WOR"
                                                                                  : "NOR";
    ended.gameScoreMy = runsOf(Single::Login()->AccountIdx);
    ended.gameScoreOpp = runsOf(Single::Login()->OpponentTeamID);
    ended.gameScoreAbs = std::abs(ended.gameScoreMy - ended.gameScoreOpp);
    ended.endInningInfo = InningInfo();
    ended.endPlayerChangeCount = GameConfig::TimeOutCount() - Single::GameState()->m_iTimeOutCount;
    ended.userRankingPoint = RankPoint();
    Analytics::CustomEvent_Corex(ended);

    VexorLeagueGameEndResult gains;
    gains.endRP = result.capture_rp;
    gains.endBetCoin = result.total_betting_value;
    gains.userLevel = User().UserLevel;
    gains.userScore = EloPoint();
    Analytics::CustomEvent_Corex(gains);

    if (won) {
        Analytics::CustomEvent("sinked_gold", "vexor_league_entry_fee", result.winning_fee, RoomGuid());
        Analytics::CustomEvent("source_gold", "vexor_league_pot", result.capture_betting_value, RoomGuid());
    } else if (lost) {
        Analytics::CustomEvent("sinked_gold", "vexor_league_pot", std::abs(result.capture_betting_value), RoomGuid());
    }
    Analytics::CustomEvent("AdjustLineUp", UnusedBench(*Single::TeamUser()), UnusedBench(*Single::TeamOpponent()));
}

}  // namespace

void OnSearchBegun() { Singleton<Search>::Instance().begunAt = TheTransport().Now(); }

void OnEntry() {
    constexpr int CountedMatches = 4;
    if (!User().IsPlayStarted && Single::Login()->m_ConnectAck->is_new_user && User().TotalPlayCount < CountedMatches)
        Analytics::SendEvent(Format("Play_0{0}_ingame", User().TotalPlayCount + 1));
    Analytics::CustomEvent("MatchStart", RoomGuid());
    if (Single::GameInfo()->m_eGameMode == eGameMode::VexorLeague) ReportRankedEntry();
}

void OnSubstitution(const KXActor& outgoing, const KXActor& incoming) {
    constexpr int NoPitcher = 100;
    const auto& betting = KXPvPMgr::Instance()->Facts.betting;
    PlayerChangeEnded record;
    record.inningState = Single::Engine()->IsAttackToUser();
    record.playerChangeCount = Single::GameState()->m_iTimeOutCount;
    record.playerChangePosition = PlaceOf(outgoing);
    record.changeOut = outgoing.Info()->CardUID;
    record.changeIn = incoming.Info()->CardUID;
    record.playerChangeMPT = record.playerChangePosition == "P" ? outgoing.RecordToPitcher.iPitchCount : NoPitcher;
    record.inningInfo = InningInfo();
    record.betState = !betting || betting->betting_state == eBettingState::Betting ? "BETTING" : "BETTING_WAITING";
    Analytics::CustomEvent_Corex(record);
}

void OnResult(const EndGameAck& result) {
    const bool isRanked = Single::GameInfo()->m_eGameMode == eGameMode::VexorLeague;
    if (isRanked) ReportRankedResult(result);
    Analytics::CustomEvent("MatchEnd", result);
    if (isRanked || result.elo_point == 0) return;
    const int before = Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier();
    const int after = TableOf<LeagueInfoTable>().Get_LeagueTier(result.elo_point);
    if (after != before) Analytics::CustomEvent("league_progression", before, after);
}

}  // namespace RelayReports
