#pragma once
// What the account has to do with clubs: requests and invitations in both directions, recommended clubs, the waits for
// card requests and for founding a club, the day's donations. The joined club itself is ClubGroup.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Records/Clubs.h"

namespace Tcp::Session::Game {
struct ClubLobbyAck;
struct ClubSearchFilter;
}  // namespace Tcp::Session::Game

namespace ClientGameData {

class Club : public BaseData {
public:
    using BaseData::SetData;
    void SetData(const Tcp::Session::Game::ClubLobbyAck& answer);

    // ---- joining and leaving. These three run to their end, awaited or not. They give false when a request has
    // failed: the session has then told the player, no list has changed and no callback was raised.
    Answer<bool> JoinClub(int64_t clubIdx, bool isCreated) { return Launch(Join(clubIdx, isCreated)); }
    Answer<bool> LeaveClub(bool isLastMember) { return Launch(Leave(isLastMember)); }
    Answer<bool> RefreshRecommandClub() { return Launch(LoadRecommended()); }
    void OnJoined();  // the end of JoinClub; also for a reconnection that finds the account in a club
    void KickedClub(std::string clubName);
    // Raises KickClub for a removal that nobody has heard of yet. The notice waits until somebody listens, since the
    // account may be removed, or come back, in the middle of a match or a practice.
    void CheckKickedClub();
    TimeSpan ClubCreateCoolTime() const;  // negative once it is over
    static bool SortClub(const PacketData::pd_Club& first, const PacketData::pd_Club& second);  // first comes first

    // ---- requests and invitations
    void AddJoinRequestUser(std::shared_ptr<PacketData::pd_RequestUser> user);
    void RemoveJoinRequestUser(int64_t accountIdx);
    void AddClubInvited(std::shared_ptr<PacketData::pd_Club> club);
    void RemoveClubInvited(int64_t clubIdx);
    void AddClubJoinRequest(std::shared_ptr<PacketData::pd_Club> club);
    void InviteClub();  // invites m_MatchOpponentUID, if there is one

    // ---- cards
    void SetRequestCardTime(DateTime time, bool resetWeeklyEvent);
    TimeSpan GetDailyDonationTime();  // until the day's counts are reset; resets them when that is due
    Routine<> ReciveClubCard_Coroutine();

    // ---- the search filter
    bool IsSetClubSearchFilter() const { return mClubSearchFilter != nullptr; }
    void UpateClubSearchFilter(const Tcp::Session::Game::ClubSearchFilter* filter);  // keeps a copy; none clears it

    void AddHandler_RefreshRequestedUser(Callback<> action) { m_requestsChanged.Add(std::move(action)); }
    void AddHandler_KickClub(Callback<const std::string&> action) { m_kicked.Add(std::move(action)); }
    void AddHandler_LeaveClub(Callback<> action) { m_left.Add(std::move(action)); }
    void AddHandler_JoinClub(Callback<> action) { m_joined.Add(std::move(action)); }
    void AddHandler_AddInvited(Callback<int64_t> action) { m_invited.Add(std::move(action)); }
    void AddHandler_RemoveInvited(Callback<int64_t> action) { m_invitationRemoved.Add(std::move(action)); }
    void AddHandler_RefreshClubRecommanded(Callback<> action) { m_recommended.Add(std::move(action)); }
    void AddHandler_OnChangeClubSearchFilter(Callback<> action) { m_filterChanged.Add(std::move(action)); }

    int64_t m_ClubIdx = 0;                                             // 0 without a club
    Records<PacketData::pd_RequestUser> List_JoinRequestUser;          // who asks to join, the earliest first
    Records<PacketData::pd_Club> List_ClubInivted;                     // the clubs that have invited the account
    Records<PacketData::pd_Club> List_ClubJoinRequest;                 // the clubs that the account has asked
    std::optional<Records<PacketData::pd_Club>> List_ClubRecommanded;  // none until loaded
    Records<PacketData::pd_ClubNoti> List_Noti;
    bool isCreateClub = false;  // the club has just been founded; the club home clears it
    DateTime m_ResetCardRequestTime;
    bool m_WeeklyEndEvent = false;
    PacketData::pd_ClubDailyDonateCount m_DailyCardDonateCount;
    int64_t m_MatchOpponentUID = 0;
    std::shared_ptr<Tcp::Session::Game::ClubSearchFilter> mClubSearchFilter;

private:
    Answer<bool> Launch(Routine<bool> task);
    Routine<bool> Join(int64_t clubIdx, bool isCreated);
    Routine<bool> Leave(bool isLastMember);
    Routine<bool> LoadRecommended();
    Routine<> AnnounceKick(std::string clubName);
    void AddNotice(PacketData::eClubNotiType type, std::string clubName);
    void SortJoinRequests();

    DateTime m_donationsResetAt, m_mayCreateAt;
    std::shared_ptr<PacketData::pd_ClubOfflineReceived> m_receivedOffline;
    Event<> m_requestsChanged{this}, m_left{this}, m_joined{this}, m_recommended{this}, m_filterChanged{this};
    Event<const std::string&> m_kicked{this};
    Event<int64_t> m_invited{this}, m_invitationRemoved{this};
};

}  // namespace ClientGameData
