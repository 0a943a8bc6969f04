#include "Script/Platform/Analytics/QUPellarkEvent.h"

#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Platform/Analytics/PellarkRecord.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Notifications/NotificationObject.h"
#include "Script/Platform/RunningMatch.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/Teams.h"
#include "Script/Session/ServerInfo.h"

namespace Platform {

namespace {

using namespace PacketData;
using ClientGameData::Model;
using Quillbar::PellarkEvents::PellarkRecord;

constexpr std::string_view CardPrefix = "player_", FriendlyMode = "play_with_friends";
constexpr int RegulationInnings = 9, VexorLeagueInnings = 7;

const Tcp::Session::Game::ConnectAck* LoginAnswer() {
    const LoginRecord* login = Single::Login();  // none while the game is taken down
    return login && login->m_ConnectAck && login->m_ConnectAck->user_info ? login->m_ConnectAck.get() : nullptr;
}

int64_t ClubIdx() { return Model<ClientGameData::Club>().m_ClubIdx; }

std::string_view ClubStatus() {
    const auto& myMember = ServerInfo::Instance()->ports.MyMember;
    const std::shared_ptr<pd_ClubMember> member = myMember ? myMember() : nullptr;
    switch (member ? member->role : eClubRole::None) {
    case eClubRole::Member:
    case eClubRole::Elder: return "member";
    case eClubRole::Co_leader: return "admin";
    case eClubRole::Leader: return "leader";
    default: return "";
    }
}

// Empty for a mode that the service has no word for.
std::string_view ModeWord(eGameMode mode) {
    switch (mode) {
    case eGameMode::ExerciseMode: return "practice";
    case eGameMode::PvP: return "normal";
    case eGameMode::ClubLeague: return "clubleague";
    case eGameMode::FullCount: return "winstreak";
    case eGameMode::VexorLeague: return "vexor_league";
    default: return "";
    }
}

// The record with what `Init` and `Session` share: level, wallet and club.
PellarkRecord AccountRecord(std::string_view name, const Tcp::Session::Game::ConnectAck& ack) {
    auto& goods = Model<ClientGameData::Goods>();
    PellarkRecord record(name);
    record.Set("Level", ack.user_info->UserLevel)
        .Set("WalletCoin", goods.GetGoodsValue(eGoodsType::GOLD))
        .Set("WalletGem", goods.GetGoodsValue(eGoodsType::GEM))
        .Set("WalletEliteShard", goods.GetGoodsValue(eGoodsType::SHARD));
    if (ClubIdx() != 0) record.Set("ClubId", ClubIdx()).Set("ClubStatus", ClubStatus());
    return record;
}

}  // namespace

void QUPellarkEvent::ReportInitEvent() {
    Log("----[QUPellark] ReportInitEvent ");
    PellarkRecord init("ClientInit");
    if (const auto* ack = LoginAnswer()) {
        init.Set("GameUserId", ack->account_idx).Set("JoinDate", ack->join_date);
        if (ack->first_purchase_date >= ack->join_date) init.Set("FirstPurchaseDate", ack->first_purchase_date);
    }
    init.TransmitWithResponse({});
    PellarkRecord("ClientInitExtended")
        .Set("NotificationsEnabled", LumoSDKObject::IsLocalPush())
        .Set("NotificationId", NotificationObject::Instance()->GetNotificationCallback())
        .Queue();
}

void QUPellarkEvent::ReportClientInitEvent() {
    const auto* ack = LoginAnswer();
    if (!ack) return;
    Log("----[QUPellark] ReportClientInitEvent ");
    std::vector<std::string> accounts;
    for (const auto& link : ack->activated_platform)
        if (link && link->platform == LoginPlatform::Facebook) accounts.push_back("facebook");
    if (!LumoSDKObject::Instance()->IsGuest) accounts.push_back("google_gamer");
    AccountRecord("Init", *ack)
        .Set("ConnectedAccounts", accounts)
        .Set("League", Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier())
        .Queue();
}

void QUPellarkEvent::ReportSessionEvent(int64_t durationInSeconds) {
    Log("----[QUPellark] ReportSessionEvent ");
    if (const auto* ack = LoginAnswer()) AccountRecord("Session", *ack).Set("SessionLength", durationInSeconds).Queue();
}

void QUPellarkEvent::ReportMatchEvent(const std::string& matchId, int64_t durationInSeconds) {
    if (EndReason.empty()) return;
    const auto textsOf = [](const std::vector<LineUP>& cards) {
        JsonValue texts = JsonValue::List();
        for (const LineUP& card : cards) texts.Add(card.json);
        return texts;
    };
    PellarkRecord record("Match");
    record.Set("MatchId", matchId)
        .Set("Duration", durationInSeconds)
        .Set("EndReason", std::exchange(EndReason, {}))
        .Set("OpponentLineup", textsOf(OpponentLineup))
        .Set("OpponentIsBot", OpponentIsBot)
        .Set("ExtraInnings", ExtraInnings)
        .Set("Lineup", textsOf(Lineup))
        .Set("Score", userScore)
        .Set("OpponentScore", opponentScore)
        .Set("Trophies", trophies)
        .Set("GameMode", gameMode);
    if (clubID) record.Set("ClubId", *clubID);
    if (LoginAnswer()) record.Set("GameTier", Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier());
    record.Queue();
}

void QUPellarkEvent::TakeLineups() {
    const std::optional<RunningMatch> match = RunningMatch::Now();
    if (!match) return;
    const auto lineupOf = [](const RunningMatch::Side& side) {
        std::vector<LineUP> cards;
        for (const RunningMatch::Card& card : side.cards) {
            const std::string id = Format("{0}{1}", CardPrefix, card.id);
            const auto* row = TableOf<PlayerCardTable>().Get_BasePlayerCardData(card.id);
            if (!row || std::ranges::count(cards, id, &LineUP::player_id) > 0) continue;
            JsonValue entry;
            entry.Set("player_id", id);
            entry.Set("upgrade_level", card.level);
            entry.Set("position", NameOf(row->GroupPosition));
            entry.Set("rarity", NameOf(row->CardGrade));
            cards.push_back({id, entry.Json()});
        }
        return cards;
    };
    OpponentLineup = lineupOf(match->opponent);
    OpponentIsBot = match->opponent.isBot;
    Lineup = lineupOf(match->user);
    ExtraInnings = std::max(0, match->inning - match->startingInning) + 1;
    // The ranked league gets its word only with its result.
    const std::string_view word = match->mode == eGameMode::VexorLeague ? "" : ModeWord(match->mode);
    gameMode = match->isFriendly ? FriendlyMode : word.empty() ? ModeWord(eGameMode::PvP) : word;
}

void QUPellarkEvent::RemoveFromLineups(const JsonValue& own, const JsonValue& opponents) {
    for (const auto& [cards, ids] : {std::pair(&Lineup, &own), std::pair(&OpponentLineup, &opponents)}) {
        if (!ids->IsList()) continue;
        for (const JsonValue& id : ids->Items())
            std::erase_if(*cards, [&](const LineUP& card) {
                return card.player_id == id.Text() || card.player_id == std::string(CardPrefix) + id.Text();
            });
    }
}

void QUPellarkEvent::TakeResult(const Tcp::PVP::EndGameAck& ack) {
    const std::optional<RunningMatch> match = RunningMatch::Now();
    const auto own = ack.ScoreInfo.Get(Single::Login()->AccountIdx);
    const auto theirs = ack.ScoreInfo.Get(Single::Login()->OpponentTeamID);
    if (!match || !own || !theirs) return;

    const bool isLeague = match->mode == eGameMode::VexorLeague;
    const bool won = isLeague ? ack.game_result == pe_GameResult::Win : own->Runs > theirs->Runs;
    const bool lost = isLeague ? ack.game_result == pe_GameResult::Lose : own->Runs < theirs->Runs;
    EndReason = won ? "user_win" : lost ? "opponent_win" : "draw";
    trophies = won || lost ? ack.elo_point + ack.trophy_boost_add_elo_point
                           : Model<ClientGameData::SeasonInfo>().BeforeEloPoint;
    userScore = own->Runs;
    opponentScore = theirs->Runs;
    gameMode = match->isFriendly ? FriendlyMode : ModeWord(match->mode);
    if (gameMode.empty()) gameMode = NameOf(ack.game_mode);
    const auto innings = static_cast<int>(own->InningScore.Size() + theirs->InningScore.Size()) / 2;
    ExtraInnings = std::max(0, innings - (isLeague ? VexorLeagueInnings : RegulationInnings)) + 1;
    TakeClub();
}

void QUPellarkEvent::TakeAbandonment(std::string reason) {
    const RunningMatch match = RunningMatch::Now().value_or(RunningMatch());
    EndReason = std::move(reason);
    userScore = match.user.runs;
    opponentScore = match.opponent.runs;
}

void QUPellarkEvent::TakePractice() {
    ExtraInnings = 1;
    gameMode = ModeWord(eGameMode::ExerciseMode);
    TakeClub();
}

void QUPellarkEvent::TakeClub() {
    if (ClubIdx() != 0) clubID = std::to_string(ClubIdx());
}

}  // namespace Platform
