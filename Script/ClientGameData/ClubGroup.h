#pragma once
// The joined club: its information, its members and its feed. The club channel (NetworkGroupClub) fills it and passes
// every notice to it. A notice about something that isn't listed changes nothing.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Network/Messages/ClubChannel.h"
#include "Script/Records/Clubs.h"

namespace ClientGameData {

class ClubGroup : public BaseData {
public:
    enum class eChatRefesh {
        None = 0,
        Add,
        RemoveDonation,
        RemoveGift,
        RecvieDonation,
        RecvGift,
        RemoveFriendlyMatch,
        RefreshFriendMatch
    };
    using Member = std::shared_ptr<PacketData::pd_ClubMember>;
    using Entry = std::shared_ptr<Tcp::Club::ChatBase>;
    struct NickNameInfo {
        std::string nickName;
        bool isGoldenPass = false;
        int64_t prevRank = 0;  // in the world ranking
    };

    using BaseData::SetData;
    void SetData(const Tcp::Club::JoinAck& joined, const Tcp::Club::GetMessgeListAck& messages,
                 const Tcp::Club::GetNewPlayerMessageListAck& newCards,
                 const Tcp::Club::GetFriendlyMatchListAck& matches);
    void ClearClubGroup();  // raises no callback
    void Forget();          // when the account has left its club: its channel and its saved records go, too

    bool IsJoin() const { return m_ClubInfo->club_idx > 0; }
    Member MyClubMemberInfo() const;  // or none
    Member GetClubMemeberInfo(int64_t accountIdx) const;
    NickNameInfo GetNickName(int64_t accountIdx) const;
    Network::PacketErrorCode CheckClubMemeber(int64_t accountIdx) const;

    // ---- the feed
    void AddChat(Entry entry);
    void RequestCard(std::shared_ptr<Tcp::Club::Donation> request);
    void ReciveCards(const Tcp::Club::S2C_ReceiveCards& notice);
    // Records one donated card. isOverCount: the requester had no room for it.
    void UpdateReciveCard(std::shared_ptr<Tcp::Club::Donation> request, int64_t donorIdx, bool isOverCount);
    void ResetRequestCard(int64_t accountIdx, int64_t seq);
    void JoinFriendlyMatch(const Tcp::Club::FriendlyMatch& match);
    void CancelFriendlyMatch(int64_t seq);
    void EndGameFriendlyMatch(const Tcp::Club::S2C_EndGameFriendlyMatch& notice);

    // ---- members and settings
    void AddMember(std::shared_ptr<Tcp::Club::JoinNoti> notice, Member member);
    void DelelteMemeber(std::shared_ptr<Tcp::Club::LeaveNoti> notice, int64_t accountIdx);
    void ChangeRole(Entry notice, int64_t accountIdx);
    // A record from a later week than the club's also sets everybody's weekly donations to 0.
    void UpdateClubMember(const PacketData::pd_ClubMember& fresher);
    void ChangeStateClubMemeber(int64_t accountIdx, PacketData::eUserOnOffState state);
    void ClubSetting(const Tcp::Club::S2C_ClubSettings& settings);
    void UpdateClubPoint(int32_t points);

    // ---- the club league
    int PrevClubLeagueTrophy() const;
    void Update_ClubleagueReserved(int64_t leagueIdx) { m_ClubInfo->reserved_clubleague_idx = leagueIdx; }
    // A league has ended while the account was online, so the club's trophies don't hold its result yet.
    void SetPrevSeasonPending() { m_isPrevSeasonPending = true; }
    bool Update_ClubLeagueTrophy(const Records<PacketData::pd_ClubLeagueGroup>& prevGroup);  // adds that result, once
    static std::vector<int> UnseenLogos();  // the eClubLogo values unlocked since the logo picker was last open
    static void ForgetUnseenLogos();

    // Called with the kind of change and the entry's Seq; -1 for Add.
    void AddHandler_RefreshChat(Callback<eChatRefesh, int64_t> action) { m_feedChanged.Add(std::move(action)); }
    void AddHandler_RefreshMemeber(Callback<int64_t> action) { m_memberChanged.Add(std::move(action)); }
    void AddHandler_AddMemeber(Callback<int64_t> action) { m_memberAdded.Add(std::move(action)); }
    void AddHandler_RemoveMemeber(Callback<int64_t> action) { m_memberRemoved.Add(std::move(action)); }
    void AddHandler_Reconnect(Callback<> action) { m_reconnected.Add(std::move(action)); }
    void AddHandler_RefreshClubInfo(Callback<> action) { m_infoChanged.Add(std::move(action)); }

    // Never none; its club_idx is 0 without a club.
    std::shared_ptr<PacketData::pd_ClubInfoBase> m_ClubInfo = std::make_shared<PacketData::pd_ClubInfoBase>();
    std::vector<Member> List_ClubMemeber;
    std::vector<Entry> List_Chat;  // the oldest first; entries are updated in place

private:
    template<class T, class Owner> std::shared_ptr<T> FindEntry(int64_t Owner::*field, int64_t value) const;
    void RemoveRequest(std::shared_ptr<Tcp::Club::Donation> request);
    void CountDonation(const Tcp::Club::Donation& request, int64_t donorIdx);
    void ResetWeeklyDonations(DateTime resetAt);

    bool m_isPrevSeasonPending = false;
    Event<eChatRefesh, int64_t> m_feedChanged{this};
    Event<int64_t> m_memberChanged{this}, m_memberAdded{this}, m_memberRemoved{this};
    Event<> m_reconnected{this}, m_infoChanged{this};
};

}  // namespace ClientGameData
