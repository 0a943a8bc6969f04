#include "Script/ClientGameData/Club.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/ModelEvents.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Extensions_ClubSearch.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/NetworkGroupClub.h"
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

using namespace Tcp::Session::Game;

namespace {

Routine<> Deliver(Routine<bool> task, Answer<bool> outcome) { outcome.Set(co_await std::move(task)); }

Routine<bool> JoinChannel(int64_t clubIdx) {
    const ServerInfo::WaitHold overlay;  // between its requests, too
    try {
        co_return co_await Network::NetworkGroupClub::Instance()->InitGroup(clubIdx, Tcp::Club::JoinType::Init);
    } catch (const Network::PacketHandleException& refusal) {
        ServerInfo::OnPacketError(*refusal.GetPacketError());
    } catch (const std::exception& error) {  // the next login or reconnection joins the channel
        LogError(error.what());
    }
    co_return false;
}

}  // namespace

void Club::SetData(const ClubLobbyAck& answer) {
    m_ClubIdx = answer.club_idx;
    m_ResetCardRequestTime = answer.reset_request_cards_at;
    m_DailyCardDonateCount = answer.daily_donate_count ? *answer.daily_donate_count : pd_ClubDailyDonateCount();
    m_donationsResetAt = answer.reset_donate_cards_at;
    m_WeeklyEndEvent = answer.is_weeklyend_event;
    m_mayCreateAt = ServerTime() + TimeSpan::Seconds(answer.create_cooldown);
    List_JoinRequestUser = answer.join_request_users;
    List_ClubInivted = answer.invite;
    List_ClubJoinRequest = answer.join_reqest;
    SortJoinRequests();
    if (answer.noti && answer.noti->notiType != eClubNotiType::None) List_Noti.push_back(answer.noti);
    if (answer.receive_info && answer.receive_info->count > 0) m_receivedOffline = answer.receive_info;
    m_requestsChanged.Raise();

    ClubGroup& joined = Model<ClubGroup>();
    if (answer.club_idx != 0 || !joined.IsJoin()) return;
    // The connection was down when the account was removed, or when its own leaving was answered.
    joined.Forget();
    if (answer.noti && answer.noti->notiType == eClubNotiType::Kick) CheckKickedClub();
    else m_left.Raise();
}

// ---- joining and leaving

Answer<bool> Club::Launch(Routine<bool> task) {
    const Answer<bool> outcome;
    Start(Deliver(std::move(task), outcome));
    return outcome;
}

Routine<bool> Club::Join(int64_t clubIdx, bool isCreated) {
    if (!co_await JoinChannel(clubIdx)) co_return false;
    // If the account was removed while an earlier club's greeting was shown, that notice is still here.
    std::erase_if(List_Noti, [](const auto& notice) { return notice->notiType == eClubNotiType::Join; });
    if (isCreated) {
        isCreateClub = true;
    } else {
        AddNotice(eClubNotiType::Join, Model<ClubGroup>().m_ClubInfo->name);
    }
    OnJoined();
    co_return true;
}

void Club::OnJoined() {
    List_ClubRecommanded.reset();
    List_ClubInivted.clear();
    List_ClubJoinRequest.clear();
    std::erase_if(List_Noti, [](const auto& notice) { return notice->notiType == eClubNotiType::Kick; });
    m_joined.Raise();
}

Routine<bool> Club::Leave(bool isLastMember) {
    if (!co_await ServerInfo::IC2S_Send(ClubLeave())) co_return false;
    if (isLastMember) m_mayCreateAt = ServerTime() + TimeSpan::Seconds(GameConfig::ClubCreateCoolDown());
    if (!co_await LoadRecommended()) LogWarning("The account has left its club, but no other clubs could be listed");
    Model<ClubGroup>().Forget();
    m_left.Raise();
    co_return true;
}

void Club::KickedClub(std::string clubName) { Start(AnnounceKick(std::move(clubName))); }

Routine<> Club::AnnounceKick(std::string clubName) {
    co_await LoadRecommended();
    AddNotice(eClubNotiType::Kick, std::move(clubName));
    CheckKickedClub();
}

void Club::AddNotice(eClubNotiType type, std::string clubName) {
    pd_ClubNoti& notice = *List_Noti.emplace_back(std::make_shared<pd_ClubNoti>());
    notice.notiType = type;
    notice.club_name = std::move(clubName);
}

void Club::CheckKickedClub() {
    const auto notice = FindRecord(List_Noti, &pd_ClubNoti::notiType, eClubNotiType::Kick);
    if (!notice || m_kicked.Empty()) return;
    std::erase(List_Noti, notice);
    m_kicked.Raise(notice->club_name);
}

TimeSpan Club::ClubCreateCoolTime() const { return m_mayCreateAt - ServerTime(); }

Routine<bool> Club::LoadRecommended() {
    const auto answer = co_await ServerInfo::IC2S_Send(ClubRecommendedList());
    if (!answer) co_return false;
    std::ranges::stable_sort(List_ClubRecommanded.emplace(answer->recommanded),
                             [](const auto& first, const auto& second) { return SortClub(*first, *second); });
    m_recommended.Raise();
    co_return true;
}

bool Club::SortClub(const pd_Club& first, const pd_Club& second) {
    if (first.member_count != second.member_count) return first.member_count > second.member_count;
    return first.created_at < second.created_at;
}

// ---- requests and invitations

void Club::SortJoinRequests() { std::ranges::stable_sort(List_JoinRequestUser, {}, &pd_RequestUser::reqeust_time); }

void Club::AddJoinRequestUser(std::shared_ptr<pd_RequestUser> user) {
    if (!user) return;
    List_JoinRequestUser.push_back(std::move(user));
    SortJoinRequests();
    while (std::ssize(List_JoinRequestUser) > std::max(GameConfig::ClubJoinMessageCount(), 0))
        List_JoinRequestUser.erase(List_JoinRequestUser.begin());
    m_requestsChanged.Raise();
}

void Club::RemoveJoinRequestUser(int64_t accountIdx) {
    if (std::erase_if(List_JoinRequestUser, [&](const auto& user) { return user->account_idx == accountIdx; }))
        m_requestsChanged.Raise();
}

void Club::AddClubInvited(std::shared_ptr<pd_Club> club) {
    if (!club || FindRecord(List_ClubInivted, &pd_Club::club_idx, club->club_idx)) return;
    List_ClubInivted.push_back(club);
    m_invited.Raise(club->club_idx);
}

void Club::RemoveClubInvited(int64_t clubIdx) {
    if (std::erase_if(List_ClubInivted, [&](const auto& club) { return club->club_idx == clubIdx; }))
        m_invitationRemoved.Raise(clubIdx);
}

void Club::AddClubJoinRequest(std::shared_ptr<pd_Club> club) {
    if (club) List_ClubJoinRequest.push_back(std::move(club));
}

void Club::InviteClub() {
    ClubInvite request;
    request.club_idx = m_ClubIdx;
    request.opponent_idx = std::exchange(m_MatchOpponentUID, 0);
    if (request.club_idx != 0 && request.opponent_idx != 0) ServerInfo::C2S_Send(request);
}

// ---- cards

void Club::SetRequestCardTime(DateTime time, bool resetWeeklyEvent) {
    m_ResetCardRequestTime = time;
    if (resetWeeklyEvent) m_WeeklyEndEvent = false;
}

TimeSpan Club::GetDailyDonationTime() {
    const DateTime now = ServerTime();
    if (m_donationsResetAt <= now) {
        m_DailyCardDonateCount.Init();
        m_donationsResetAt = m_donationsResetAt + TimeSpan::Days((now - m_donationsResetAt).Days() + 1);
    }
    return m_donationsResetAt - now;
}

// The login answer holds the copies already; they are only shown here.
Routine<> Club::ReciveClubCard_Coroutine() {
    const auto received = std::exchange(m_receivedOffline, nullptr);
    if (!received) co_return;
    OnShowReceivedClubCards request;
    request.card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(received->player_idn);
    request.count = received->count;
    if (request.card) EventManager::Instance().TriggerEvent(request);
    while (request.presentation.Running()) co_await NextFrame();
}

// ---- the search filter

void Club::UpateClubSearchFilter(const ClubSearchFilter* filter) {
    if (filter) {
        Extensions::Copy(*filter, Require(mClubSearchFilter));
    } else {
        mClubSearchFilter = nullptr;
    }
    m_filterChanged.Raise();
}

}  // namespace ClientGameData
