#include "Script/Network/Messages/Matches.h"

#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/Events.h"
#include "Script/Records/Rankings.h"
#include "Script/Records/Rewards.h"
#include "engine/reflect/Describe.h"

DESCRIBE(Tcp::Session::Game::MatchAddAck)
DESCRIBE(Tcp::Session::Game::MatchAdd)
DESCRIBE(Tcp::Session::Game::MatchAddRequestAck)
DESCRIBE(Tcp::Session::Game::MatchAddRequest)
DESCRIBE(Tcp::Session::Game::MatchCancelAck)
DESCRIBE(Tcp::Session::Game::MatchCancel)
DESCRIBE(Tcp::Session::Game::MatchCancelRequestAck)
DESCRIBE(Tcp::Session::Game::MatchCancelRequest)
DESCRIBE(Tcp::Session::Game::MatchWithAIAck)
DESCRIBE(Tcp::Session::Game::MatchWithAI)
DESCRIBE(Tcp::Session::Game::CreateRoomAck)
DESCRIBE(Tcp::Session::Game::CreateRoom)
DESCRIBE(Tcp::Session::Game::JoinRoomAck)
DESCRIBE(Tcp::Session::Game::JoinRoom)
DESCRIBE(Tcp::Session::Game::LeaveRoomAck)
DESCRIBE(Tcp::Session::Game::LeaveRoom)
DESCRIBE(Tcp::Session::Game::OpponentInfoAck)
DESCRIBE(Tcp::Session::Game::OpponentInfo)
DESCRIBE(Tcp::Session::Game::VexorLeagueLobbyAck)
DESCRIBE(Tcp::Session::Game::VexorLeagueLobby)
DESCRIBE(Tcp::Session::Game::VexorLeagueAck)
DESCRIBE(Tcp::Session::Game::VexorLeagueRequest)
DESCRIBE(Tcp::Session::Game::VexorLeagueLineUpSetAllAck)
DESCRIBE(Tcp::Session::Game::VexorLeagueLineUpSetAll)
DESCRIBE(Tcp::Session::Game::VexorLeagueBenchSlotOpenAck)
DESCRIBE(Tcp::Session::Game::VexorLeagueBenchSlotOpen)
DESCRIBE(Tcp::Session::Game::VexorLeagueSeasonRankingGetAck)
DESCRIBE(Tcp::Session::Game::VexorLeagueSeasonRankingGet)
DESCRIBE(Tcp::Session::Game::WorldClassRankingGetAck)
DESCRIBE(Tcp::Session::Game::WorldClassRankingGet)
DESCRIBE(Tcp::Session::Game::WorldClassRaningRangeGetAck)
DESCRIBE(Tcp::Session::Game::WorldClassRaningRangeGet)
DESCRIBE(Tcp::Session::Game::WorldClassRankingHistoryGetAck)
DESCRIBE(Tcp::Session::Game::WorldClassRankingHistoryGet)
DESCRIBE(Tcp::Session::Game::WorldClassFramePlayersInfosAck)
DESCRIBE(Tcp::Session::Game::WorldClassFramePlayersInfos)
DESCRIBE(Tcp::Session::Game::EventModeDataRequestAck)
DESCRIBE(Tcp::Session::Game::EventModeDataRequest)
DESCRIBE(Tcp::Session::Game::EventModeRewardRequestAck)
DESCRIBE(Tcp::Session::Game::EventModeRewardRequest)
DESCRIBE(Tcp::Session::Game::EventModeFailedCountResetAck)
DESCRIBE(Tcp::Session::Game::EventModeFailedCountReset)
DESCRIBE(Tcp::Session::Game::ClubLeagueInfoRequestAck)
DESCRIBE(Tcp::Session::Game::ClubLeagueInfoRequest)
DESCRIBE(Tcp::Session::Game::ClubLeaguePreSeasonGroupInfoAck)
DESCRIBE(Tcp::Session::Game::ClubLeaguePreSeasonGroupInfo)
DESCRIBE(Tcp::Session::Game::ClubLeagueProgressInfoAck)
DESCRIBE(Tcp::Session::Game::ClubLeagueProgressInfo)
DESCRIBE(Tcp::Session::Game::ClubLeagueRankingAck)
DESCRIBE(Tcp::Session::Game::ClubLeagueRanking)
DESCRIBE(Tcp::Session::Game::ClubLeagueReserveAck)
DESCRIBE(Tcp::Session::Game::ClubLeagueReserve)
DESCRIBE(Tcp::Session::Game::ClubLeagueRewardRequestAck)
DESCRIBE(Tcp::Session::Game::ClubLeagueRewardRequest)
DESCRIBE(Tcp::Session::Game::ClubLeagueRewardConfirmAck)
DESCRIBE(Tcp::Session::Game::ClubLeagueRewardConfirm)
DESCRIBE(Tcp::Session::Game::ClubLeagueRewardSlotReloadAck)
DESCRIBE(Tcp::Session::Game::ClubLeagueRewardSlotReload)
DESCRIBE(Tcp::Session::Game::S2C_MatchCanceled)
DESCRIBE(Tcp::Session::Game::S2C_MatchAddSuccess)
DESCRIBE(Tcp::Session::Game::S2C_MatchCancelSuccess)
DESCRIBE(Tcp::Session::Game::S2C_MatchFailedResult)

namespace Tcp::Session::Game {

int64_t OpponentInfoAck::PrevRank() const {
    return wc_prev_data && wc_prev_data->wc_prev_reward != 0 ? wc_prev_data->wc_prev_rank : 0;
}

}  // namespace Tcp::Session::Game
