#pragma once
// The weekly club league: its state, which moves on as time passes, and the groups, rankings, member progress and
// reward that its screens ask for. A request that fails doesn't run its callback, and is made again the next time.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"
#include "Script/Records/Clubs.h"

namespace Tcp::Club {
struct JoinAck;
}
namespace Tcp::PVP {
struct EndGameAck;
}
namespace Tcp::Session::Game {
struct ClubLeagueInfoRequestAck;
}

namespace ClientGameData {

class ClubLeague : public BaseData {
public:
    void Set(const Tcp::Club::JoinAck& answer);
    void Set(const Tcp::Session::Game::ClubLeagueInfoRequestAck& answer);

    bool IsJoinLeague() const;  // the club is entered in the current league
    bool IsEnablePlay() const { return State == PacketData::eClubLeagueState::Playable && !m_BlockPlayTime; }
    bool IsNewPlayer() const;  // the account joined its club after play had opened, and plays from the next league on
    bool MayPlay() const { return IsEnablePlay() && !IsNewPlayer(); }
    bool IsReward() const;  // m_LeagueReward may still be none
    bool IsBeta() const;
    TimeSpan RemainTime_NextState() const;
    DateTime Get_LeagueStartAt_Playable(bool isPrevSeason) const;

    // ---- announcements. The first three: it has been confirmed for the current league.
    bool IsShow_NewLeague() const;
    bool IsShow_EnterLeague() const;
    bool IsShow_StartLeague() const;
    bool IsShow_ResultLeague() const;  // the last league's result is due
    void Update_SaveInfo_NewLeagueIdx() const;
    void Update_SaveInfo_EnterLeagueIdx() const;
    void Update_SaveInfo_StartLeagueIdx() const;

    // ---- requests
    void UpdateClubLeagueInfo(Callback<> onFinish);
    Routine<> IRequireClubLeagueInfo();  // asks only when the information is stale
    Routine<> IUpdate_LeagueReward();    // asks only when a reward may be waiting
    Routine<> IUpdate_PreLeagueGroupInfo(int64_t leagueIdx);
    void Set_ClubLeagueRanking(Callback<> onFinish);
    void Update_LeagueProgressInfo(Callback<> onFinish);
    void Update_PreLeagueProgressInfo(Callback<> onFinish);

    void Update_LeagueReward(std::shared_ptr<PacketData::pd_ClubLeagueReward> reward);
    void Update_EndGame(const Tcp::PVP::EndGameAck& result);

    void AddHandler_ChangeClubLeagueState(Callback<> action) { m_stateChanged.Add(std::move(action)); }
    // Called when the member may play again, on the day after his match.
    void AddHandler_EnalbePlay(Callback<> action) { m_playEnabled.Add(std::move(action)); }

    PacketData::eClubLeagueState State = PacketData::eClubLeagueState::Close;
    int64_t m_ClubLeagueIdx = 0;
    DateTime m_StateStartAt, m_StateEndAt;    // the end may lie a little before the server's
    std::optional<DateTime> m_BlockPlayTime;  // the day's match is played: when the next one may be
    Records<PacketData::pd_ClubLeagueGroup> List_LeagueGroupInfo;
    Records<PacketData::pd_ClubLeagueGroup> m_PrevClubLeagueGroup;  // the most wins first
    std::shared_ptr<PacketData::pd_ClubLeagueReward> m_LeagueReward;
    Records<PacketData::pd_ClubLeagueRanking> List_ClubLeagueRanking;      // by rank
    Records<PacketData::pd_ClubLeagueUserProgress> List_UserProgressData;  // of every member, the most wins first

private:
    void Enter(PacketData::eClubLeagueState state, DateTime endAt);
    void MoveToNextState();
    void OnStateEnded();
    void BlockPlayAfter(DateTime playedAt);
    void OnPlayBlockEnded();
    Routine<> LoadInfo(Callback<> onFinish);
    Routine<> LoadRanking(Callback<> onFinish);
    Routine<> LoadProgress(std::optional<int64_t> pastLeagueIdx, Callback<> onFinish);
    void SetProgress(Records<PacketData::pd_ClubLeagueUserProgress> progress);

    int64_t m_clubIdx = 0;  // whose lists are held
    DateTime m_leagueStartAt;
    bool m_isInfoStale = false, m_isRewardNeeded = false;
    ServerAlarm m_stateEnd, m_playBlockEnd;
    Event<> m_stateChanged{this}, m_playEnabled{this};
};

}  // namespace ClientGameData
