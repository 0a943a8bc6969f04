#include "Script/ClientGameData/VexorLeague.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/PlayerPrefsInfo.h"

namespace ClientGameData {

using enum eVexorLeagueStateType;

void VexorLeague::SetData(ConnectAck& answer) {
    Require(answer.vexorleague_data);
    const eVexorLeagueStateType before = std::exchange(m_Data, answer.vexorleague_data)->now_season_type;
    const VexorLeagueTable& table = TableOf<VexorLeagueTable>();
    m_season = table.GetSeasonByNext_State_Change_at(m_Data->next_state_change_at);
    if (!m_season) m_season = table.GetSeason(ServerTime());
    WaitForNextState();
    // A reconnection may bring another state, for which the timer will no longer fire.
    if (before != eVexorLeagueStateType::None && before != m_Data->now_season_type) Notify();
}

void VexorLeague::SetLobbyAck(std::shared_ptr<Tcp::Session::Game::VexorLeagueLobbyAck> answer) {
    m_LobbyAck = std::move(answer);
    // In an answer that carries a reward, the count is that of the settled season.
    if (m_LobbyAck && m_LobbyAck->reward_idn == 0) Total_week_member = m_LobbyAck->total_member_count;
    if (const auto gift = m_LobbyAck ? m_LobbyAck->add_good : nullptr)
        Model<Goods>().AddGoodsData(gift->goods_idn, gift->goods_value, false);
}

bool VexorLeague::IsOnSeason(int seasonID) const {
    const eVexorLeagueStateType state = m_Data->now_season_type;
    return m_season && (state == SeasonProgress || state == SeasonCalculate) &&
           (seasonID <= 0 || seasonID == m_season->VexorLeagueSeasonIDN);
}

bool VexorLeague::IsCalculateTime() const { return m_season && m_Data->now_season_type == SeasonCalculate; }

bool VexorLeague::IsLeagueClose() const {
    const bool isOperated = GameConfig::VexorLeagueOperationState();
    KXUtil::Log("IsLeagueClose: operated {0}, season {1}, reward {2}", isOperated, m_season != nullptr, IsReward());
    return !isOperated || (!m_season && !IsReward());
}

float VexorLeague::MyRankPercentage() const {
    return static_cast<float>(VexorLeagueTable::TopPercent(MyRank, Total_week_member));
}

eVexorLeagueSeasonType VexorLeague::GetNextSeasonType() const {
    return m_season ? m_season->VexorLeagueSeasonType : eVexorLeagueSeasonType::None;
}

std::string VexorLeague::GetMinLeagueString() const {
    constexpr int FirstNamedLeague = 11, LastNamedLeague = 20;
    const int league = m_Data->minimum_league;
    if (!KXUtil::IsBetween(league, FirstNamedLeague, LastNamedLeague)) return std::to_string(league);
    return Extensions::Get(static_cast<eString>(static_cast<int>(eString::Iron_subtitle) + league - FirstNamedLeague));
}

std::string VexorLeague::CalculateSeasonTimeToString() const {
    if (!m_season) return {};
    const DateTime until = IsOnSeason() ? m_season->VexorLeagueSeasonEndTime : m_season->VexorLeagueSeasonStartTime;
    return KXUtil::GetTimeSpanThree(until - ServerTime());
}

// ---- the season's timer

void VexorLeague::WaitForNextState() {
    m_stateEnd.Cancel();
    const bool hasState = IsOnSeason() || m_Data->now_season_type == SeasonClosed;
    if (m_season && hasState) m_stateEnd.Set(m_Data->next_state_change_at, Call<&VexorLeague::OnStateEnded>(this));
}

void VexorLeague::OnStateEnded() {
    while (m_season && m_Data->next_state_change_at <= ServerTime()) MoveToNextState();
    Notify();
    WaitForNextState();
}

void VexorLeague::MoveToNextState() {
    PacketData::pd_VexorLeague& league = *m_Data;
    if (league.now_season_type == SeasonProgress) {
        league.now_season_type = SeasonCalculate;
        league.next_state_change_at = m_season->VexorLeagueSeasonEndTime;
    } else if (league.now_season_type == SeasonCalculate) {
        league.now_season_type = SeasonClosed;
        if (!IsReward()) IsReward(HasEarnedReward());
        m_season = TableOf<VexorLeagueTable>().GetSeason(ServerTime());
        if (m_season) league.next_state_change_at = m_season->VexorLeagueSeasonStartTime;
    } else {
        league.now_season_type = SeasonProgress;
        league.next_state_change_at = m_season->VexorLeagueCalculateTime;
    }
}

// Judged by the standing that the player saw last; the server has the final word when he enters the ranked lobby.
bool VexorLeague::HasEarnedReward() const {
    if (TableOf<VexorLeagueTable>().RewardFor(MyRank, Total_week_member)) return true;
    const double percentage = ReadFloat(PlayerPrefsInfo::GetKeyByAccount(CurrentRankKey)).value_or(0);
    return percentage > 0 && percentage <= TableOf<VexorLeagueTable>().GetRewardPercent;
}

}  // namespace ClientGameData
