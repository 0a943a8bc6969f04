// The club home's lists of members and applicants, and the way out of the club.
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubRules.h"
#include "Script/UI/Club/Club_Main.h"
#include "Script/UI/Club/Club_Search.h"
#include "Script/UI/Controls/SpeechBubble.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "engine/ui/Widget.h"

using namespace ClubUI;
using namespace PacketData;
namespace Game = Tcp::Session::Game;
using Network::PacketErrorCode;

namespace {

// The application ends with the answer, and also with a refusal that says it can't be granted any more.
template<class Request> void Decide(int64_t applicantIdx) {
    Request request;
    request.opponent_idx = applicantIdx;
    const auto refused = [=](PacketErrorCode code) {
        if (code == PacketErrorCode::ClubMessageNotFound || code == PacketErrorCode::ClubAlreadyJoined ||
            code == PacketErrorCode::ClubMaxedMember)
            Relations().RemoveJoinRequestUser(applicantIdx);
    };
    SendOnce(request,
             {.apply = [=](const auto&) { Relations().RemoveJoinRequestUser(applicantIdx); }, .refused = refused});
}

}  // namespace

// ---- members

void Club_Main::InitMember() {
    Records<pd_ClubMember> members = Joined().List_ClubMemeber;
    std::ranges::stable_sort(members,
                             [](auto& first, auto& second) { return ClubRules::IsListedBefore(*first, *second); });
    members.insert(members.begin(), std::make_shared<pd_ClubMember>());  // stands for the row that invites
    m_GridMemeber->Show<ClubMemberListItem>(members, [this](ClubMemberListItem& row, const auto& member, size_t index) {
        const auto onClick = Call<&Club_Main::OnClickItem_Memeber>(this);
        index == 0 ? row.Set_InviteClub(onClick) : row.Set_Member(member, onClick);
    });
}

void Club_Main::OnRefresh_Member(int64_t /*accountIdx*/) {
    InitMember();
    ShowCounts();
    SetActvieApply(MyRole());
}

void Club_Main::OnClickItem_Memeber(ClubMemberListItem& item, ClubMemberListItem::eEvent eventType) {
    using enum ClubMemberListItem::eEvent;
    switch (eventType) {
    case Select: return OpenProfile(item.GetUserInfo<pd_ClubMember>());
    case InviteClub: return void(KXUIManager::Instance()->OpenUI<Club_Search>());
    case Leave: return void(Start(LeaveClub()));
    case TipDonation: return ShowTip(*item.m_ParentBubbleDonation, eString::Club_List_explan_Icon_donation);
    case TipClubLeague: return ShowTip(*item.m_ParentBubbleClubLeague, eString::Club_List_explan_Icon_League);
    case None: return;
    }
}

// The profile screen itself removes, promotes and demotes; the list follows through the club's notices.
void Club_Main::OpenProfile(std::shared_ptr<pd_ClubMember> member) {
    if (IsMe(member->account_idx)) return KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_Me();
    Game::OpponentInfo request;
    request.opponent_idx = member->account_idx;
    const auto show = [this, member](const Game::OpponentInfoAck& answer) {
        if (Active()) KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_ClubMember(answer, *member);
    };
    SendOnce(request, {.owner = this, .show = show});
}

void Club_Main::ShowTip(const SceneObject& anchor, eString text) {
    m_Tooltip->Place().SetPosition(anchor.place.Position());
    m_Tooltip->Set(Extensions::Get(text));
}

void Club_Main::OnClick_LeaveClub(const OnClickLeaveClub& /*click*/) { Start(LeaveClub()); }

Routine<> Club_Main::LeaveClub() {
    const auto isLast = [] { return Joined().List_ClubMemeber.size() == 1; };
    const bool confirmed = co_await PopupManager::Instance()->Open_PopupAsync(
        PopupType::Type2_TwoBtn,
        Extensions::Get(isLast() ? eString::Club_Leave_Lase_Notice : eString::Club_Leave_Notice),
        Extensions::Get(isLast() ? eString::Club_Leave_Last_Popup_Main : eString::Club_Leave_Popup_Main), true,
        Extensions::Get(isLast() ? eString::Club_Leave_Last_Popup_Main_Ok_BT : eString::Club_Leave_Popup_Main_Ok_BT));
    if (confirmed && Joined().CheckClubMemeber(ServerInfo::Instance()->AccountIdx) == PacketErrorCode::None)
        Relations().LeaveClub(isLast());
}

// ---- applicants

void Club_Main::InitApply() {
    m_GridApply->Show<ClubApplyListItem>(Relations().List_JoinRequestUser,
                                         [this](ClubApplyListItem& row, const auto& applicant, size_t /*index*/) {
                                             row.Set(applicant, Call<&Club_Main::OnClickItem_Apply>(this));
                                         });
}

void Club_Main::OnClickItem_Apply(ClubApplyListItem& item, ClubApplyListItem::eEvent eventType) {
    if (eventType == ClubApplyListItem::eEvent::Accept)
        Decide<Game::ClubJoinRequestAccept>(item.JoinUser().account_idx);
    if (eventType == ClubApplyListItem::eEvent::Deny) Decide<Game::ClubJoinRequestDeny>(item.JoinUser().account_idx);
}
