#include "Script/ClientGameData/ClubGroup.h"

#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubPrefs.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Session/NetworkGroupClub.h"

namespace ClientGameData {

using namespace Tcp::Club;

namespace {

constexpr int64_t NoSeq = -1;

bool IsMe(int64_t accountIdx) { return Single::Login()->IsThatMe(accountIdx); }
bool IsFulfilled(const Donation& request) { return request.GetTotalCount(Donation::AllDonors) >= request.CardMaxCount; }

eClubRole Shifted(eClubRole role, int steps) {
    return std::clamp(static_cast<eClubRole>(static_cast<int>(role) + steps), eClubRole::Member, eClubRole::Leader);
}

constexpr std::string_view UnseenLogosKey = "CLUBLOGO_UNLOCK_LIST_{0}";

// Of all leagues that the club has reached since this device last looked, which may have been weeks ago.
void NoteUnlockedLogos(int highestTrophies) {
    const auto* best = TableOf<ClubLeagueTable>().Get_LeagueByPoint(highestTrophies);
    auto saved = ClubPrefs::Load<PlayerPrefsInfo::ClubLeague>();
    if (!best || saved.BestLeagueUIDN == best->ClubLeagueUIDN) return;
    const int known = std::exchange(saved.BestLeagueUIDN, best->ClubLeagueUIDN);
    ClubPrefs::Save(saved);
    if (known == 0) return ClubGroup::ForgetUnseenLogos();  // a new club; the list may be that of the one before

    auto logos = ClubGroup::UnseenLogos();
    for (int league = known + 1; league <= best->ClubLeagueUIDN; ++league)
        for (const sd_ClubLogoData* row : TableOf<ClubLogoTable>().GetUnLockList(league))
            if (const int logo = static_cast<int>(row->LogoType); !Contains(logos, logo)) logos.push_back(logo);
    PlayerPrefsInfo::SetInfoByAccout(UnseenLogosKey, logos);
}

}  // namespace

std::vector<int> ClubGroup::UnseenLogos() {
    return PlayerPrefsInfo::GetInfoAccountIdx<std::vector<int>>(UnseenLogosKey).value_or(std::vector<int>());
}

void ClubGroup::ForgetUnseenLogos() { PlayerPrefsInfo::DeleteKeyByAccount(UnseenLogosKey); }

void ClubGroup::SetData(const JoinAck& joined, const GetMessgeListAck& messages,
                        const GetNewPlayerMessageListAck& newCards, const GetFriendlyMatchListAck& matches) {
    m_ClubInfo = joined.ClubInfo;
    Require(m_ClubInfo);
    if (joined.ClubLeagueRanking > 0) m_ClubInfo->clubleague_ranking = joined.ClubLeagueRanking;
    m_isPrevSeasonPending = false;  // the server's trophies hold every league that has ended
    Model<Club>().m_ClubIdx = m_ClubInfo->club_idx;
    NoteUnlockedLogos(m_ClubInfo->highest_clubleague_trophy);
    List_ClubMemeber = joined.ClubMembers;

    List_Chat.clear();
    for (const auto& request : joined.RequestCards)
        if (!IsFulfilled(*request) && GetClubMemeberInfo(request->AccountIdx)) List_Chat.push_back(request);
    const auto append = [&](const auto& entries) { List_Chat.insert(List_Chat.end(), entries.begin(), entries.end()); };
    append(joined.GiftList);
    append(messages.MessageHistory);
    append(newCards.MessageNewCard);
    append(matches.FriendlyMatchList);
    std::ranges::stable_sort(List_Chat, {}, &ChatBase::Time);

    Notify();
    if (joined.joinType == JoinType::Reconnect) m_reconnected.Raise();
}

void ClubGroup::ClearClubGroup() {
    m_ClubInfo = std::make_shared<pd_ClubInfoBase>();
    List_ClubMemeber.clear();
    List_Chat.clear();
    m_isPrevSeasonPending = false;
    Model<Club>().m_ClubIdx = 0;
}

void ClubGroup::Forget() {
    Network::NetworkGroupClub::Instance()->Disconnect_Group();
    ClearClubGroup();
    PlayerPrefsInfo::DeleteInfoByAccount<PlayerPrefsInfo::CLubLeague_PreSeasonProgress>();
    PlayerPrefsInfo::DeleteInfoByAccount<PlayerPrefsInfo::ClubLeague>();
}

ClubGroup::Member ClubGroup::MyClubMemberInfo() const { return GetClubMemeberInfo(Single::Login()->AccountIdx); }

ClubGroup::Member ClubGroup::GetClubMemeberInfo(int64_t accountIdx) const {
    return FindRecord(List_ClubMemeber, &pd_User::account_idx, accountIdx);
}

ClubGroup::NickNameInfo ClubGroup::GetNickName(int64_t accountIdx) const {
    const Member member = GetClubMemeberInfo(accountIdx);
    return member ? NickNameInfo{member->nickname, member->is_goldenpass, member->PrevRank()} : NickNameInfo();
}

Network::PacketErrorCode ClubGroup::CheckClubMemeber(int64_t accountIdx) const {
    using enum Network::PacketErrorCode;
    if (!IsJoin()) return ClubDoesNotExists;
    return GetClubMemeberInfo(accountIdx) ? None : ClubMemeberDoesNotExists;
}

// ---- the feed

// The first entry of class T whose field holds the value.
template<class T, class Owner> std::shared_ptr<T> ClubGroup::FindEntry(int64_t Owner::*field, int64_t value) const {
    for (const Entry& entry : List_Chat)
        if (auto typed = std::dynamic_pointer_cast<T>(entry); typed && (*typed).*field == value) return typed;
    return nullptr;
}

void ClubGroup::AddChat(Entry entry) {
    if (!entry) return;
    List_Chat.push_back(std::move(entry));
    m_feedChanged.Raise(eChatRefesh::Add, NoSeq);
}

void ClubGroup::RemoveRequest(std::shared_ptr<Donation> request) {
    if (request && std::erase(List_Chat, request)) m_feedChanged.Raise(eChatRefesh::RemoveDonation, request->Seq);
}

void ClubGroup::RequestCard(std::shared_ptr<Donation> request) {
    if (!request) return;
    RemoveRequest(FindEntry<Donation>(&ChatBase::AccountIdx, request->AccountIdx));
    AddChat(std::move(request));
}

void ClubGroup::ResetRequestCard(int64_t accountIdx, int64_t seq) {
    const auto request = FindEntry<Donation>(&Donation::Seq, seq);
    if (request && request->AccountIdx == accountIdx) RemoveRequest(request);
}

// The notice names the donor. The player's own donations are recorded by the button that makes them.
void ClubGroup::ReciveCards(const S2C_ReceiveCards& notice) {
    if (!IsMe(notice.AccountIdx))
        UpdateReciveCard(FindEntry<Donation>(&Donation::Seq, notice.Seq), notice.AccountIdx, notice.OverCount > 0);
}

void ClubGroup::UpdateReciveCard(std::shared_ptr<Donation> request, int64_t donorIdx, bool isOverCount) {
    if (!request) return;
    request->AddCount(donorIdx);
    const auto card = Model<PlayersBaseInfo>().GetPlayerDataByIdn(request->PlayerIdn);
    if (card && IsMe(request->AccountIdx)) {
        if (isOverCount) {
            Model<Goods>().AddGoodsData(eGoodsType::SHARD, TableOf<EliteShardTable>().Count(card->Grade()), true);
        } else {
            ++card->m_pd_PlayerData->player_exp;
        }
        Model<PlayersBaseInfo>().Notify();
    }
    CountDonation(*request, donorIdx);
    if (IsFulfilled(*request)) {
        RemoveRequest(request);
    } else {
        m_feedChanged.Raise(eChatRefesh::RecvieDonation, request->Seq);
    }
    m_infoChanged.Raise();
}

void ClubGroup::CountDonation(const Donation& request, int64_t donorIdx) {
    const auto* card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(request.PlayerIdn);
    if (!card) return;
    if (IsMe(donorIdx)) Model<Club>().m_DailyCardDonateCount.AddCount(card->CardGrade, 1);
    const auto* rule = TableOf<ClubDonationTable>().GetClubDonationByCard(card->CardGrade);
    if (!rule) return;
    m_ClubInfo->weekly_donations += rule->DailyDonation;
    m_ClubInfo->total_donations += rule->DailyDonation;
    if (const Member donor = GetClubMemeberInfo(donorIdx)) donor->weekly_donations += rule->DailyDonation;
}

void ClubGroup::JoinFriendlyMatch(const FriendlyMatch& match) {
    const auto listed = FindEntry<FriendlyMatch>(&FriendlyMatch::Seq, match.Seq);
    if (!listed) return;
    listed->Update(match);
    m_feedChanged.Raise(eChatRefesh::RefreshFriendMatch, match.Seq);
}

void ClubGroup::CancelFriendlyMatch(int64_t seq) {
    if (std::erase(List_Chat, FindEntry<FriendlyMatch>(&FriendlyMatch::Seq, seq)))
        m_feedChanged.Raise(eChatRefesh::RemoveFriendlyMatch, seq);
}

void ClubGroup::EndGameFriendlyMatch(const S2C_EndGameFriendlyMatch& notice) {
    const auto match = FindEntry<FriendlyMatch>(&FriendlyMatch::Seq, notice.Seq);
    if (!match) return;
    match->RoomState = notice.RoomState;
    match->GameResultType = notice.GameResultType;
    if (match->HomeTeam) match->HomeTeam->Score = notice.HomeScore;
    if (match->AwayTeam) match->AwayTeam->Score = notice.AwayScore;
    m_feedChanged.Raise(eChatRefesh::RefreshFriendMatch, notice.Seq);
}

// ---- members and settings

void ClubGroup::AddMember(std::shared_ptr<JoinNoti> notice, Member member) {
    if (!member || IsMe(member->account_idx)) return;
    Model<Club>().RemoveJoinRequestUser(member->account_idx);
    AddChat(std::move(notice));
    if (GetClubMemeberInfo(member->account_idx)) return;  // he joined while the member list was on its way
    List_ClubMemeber.push_back(member);
    m_memberAdded.Raise(member->account_idx);
}

void ClubGroup::DelelteMemeber(std::shared_ptr<LeaveNoti> notice, int64_t accountIdx) {
    if (IsMe(accountIdx)) return;
    RemoveRequest(FindEntry<Donation>(&ChatBase::AccountIdx, accountIdx));
    AddChat(std::move(notice));
    if (std::erase(List_ClubMemeber, GetClubMemeberInfo(accountIdx))) m_memberRemoved.Raise(accountIdx);
}

void ClubGroup::ChangeRole(Entry notice, int64_t accountIdx) {
    AddChat(notice);
    const Member member = GetClubMemeberInfo(accountIdx);
    if (!notice || !member) return;
    if (notice->TYPE == eChat::Noti_LeaderChange) member->role = eClubRole::Leader;
    if (notice->TYPE == eChat::Noti_Promote) member->role = Shifted(member->role, 1);
    if (notice->TYPE == eChat::Noti_Demote) member->role = Shifted(member->role, -1);
    m_memberChanged.Raise(accountIdx);
    m_infoChanged.Raise();
}

void ClubGroup::UpdateClubMember(const pd_ClubMember& fresher) {
    const Member member = GetClubMemeberInfo(fresher.account_idx);
    if (!member) return;
    if (fresher.weekly_donate_reset > m_ClubInfo->weekly_donate_reset)
        ResetWeeklyDonations(fresher.weekly_donate_reset);
    member->UpdateInfo(fresher);
    m_memberChanged.Raise(fresher.account_idx);
}

void ClubGroup::ResetWeeklyDonations(DateTime resetAt) {
    m_ClubInfo->weekly_donations = 0;
    m_ClubInfo->weekly_donate_reset = resetAt;
    for (const Member& member : List_ClubMemeber) member->weekly_donations = 0;
    m_infoChanged.Raise();
}

void ClubGroup::ChangeStateClubMemeber(int64_t accountIdx, eUserOnOffState state) {
    const Member member = GetClubMemeberInfo(accountIdx);
    if (!member) return;
    member->is_online = state;
    m_memberChanged.Raise(accountIdx);
}

void ClubGroup::ClubSetting(const S2C_ClubSettings& settings) {
    m_ClubInfo->desc = settings.desc;
    m_ClubInfo->location = settings.location;
    m_ClubInfo->logo = settings.logo;
    m_ClubInfo->required_elo = settings.required_elo;
    m_ClubInfo->type = settings.type;
    m_infoChanged.Raise();
}

void ClubGroup::UpdateClubPoint(int32_t points) {
    m_ClubInfo->point = points;
    m_infoChanged.Raise();
}

// ---- the club league

int ClubGroup::PrevClubLeagueTrophy() const {
    return m_isPrevSeasonPending ? m_ClubInfo->clubleague_trophy : m_ClubInfo->pre_clubleague_trophy;
}

bool ClubGroup::Update_ClubLeagueTrophy(const Records<pd_ClubLeagueGroup>& prevGroup) {
    pd_ClubInfoBase& club = *m_ClubInfo;
    const auto result = FindRecord(prevGroup, &pd_ClubLeagueGroup::club_idx, club.club_idx);
    const auto* league = TableOf<ClubLeagueTable>().Get_LeagueByPoint(club.clubleague_trophy);
    if (!std::exchange(m_isPrevSeasonPending, false) || !result || !league) return false;

    club.pre_clubleague_trophy = club.clubleague_trophy;
    club.clubleague_trophy +=
        KXUtil::GetClubLeaguePoint(*league, Extensions::Get_ClubGroupRank(prevGroup, *result), result->win_count);
    club.highest_clubleague_trophy = std::max(club.highest_clubleague_trophy, club.clubleague_trophy);
    NoteUnlockedLogos(club.highest_clubleague_trophy);
    return true;
}

}  // namespace ClientGameData
