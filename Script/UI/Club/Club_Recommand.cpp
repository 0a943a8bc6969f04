#include "Script/UI/Club/Club_Recommand.h"

#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubListItem.h"
#include "Script/UI/Club/Club_Main.h"
#include "Script/UI/Club/PopupClubCreateAndSet.h"
#include "Script/UI/Club/PopupClubSearchOption.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

using namespace ClubUI;
using Network::PacketErrorCode;
namespace Game = Tcp::Session::Game;

namespace {

void AcceptInvitation(int64_t clubIdx) {
    Game::ClubAccept request;
    request.club_idx = clubIdx;
    const auto refused = [=](PacketErrorCode code) {
        if (code == PacketErrorCode::ClubMaxedMember || code == PacketErrorCode::ClubDisbanded)
            Relations().RemoveClubInvited(clubIdx);
    };
    SendOnce(request, {.apply = [=](const auto&) { Relations().JoinClub(clubIdx, false); }, .refused = refused});
}

void DenyInvitation(int64_t clubIdx) {
    Game::ClubDeny request;
    request.club_idx = clubIdx;
    SendOnce(request, {.apply = [=](const auto&) { Relations().RemoveClubInvited(clubIdx); }});
}

}  // namespace

// ---- opening and closing

void Club_Recommand::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (Joined().IsJoin()) return OnJoin_Club();  // an application was accepted while it was covered
    ClientGameData::Club& club = Relations();
    club.AddHandler_JoinClub(Call<&Club_Recommand::OnJoin_Club>(this));
    club.AddHandler_AddInvited(Call<&Club_Recommand::OnChange_Invited>(this));
    club.AddHandler_RemoveInvited(Call<&Club_Recommand::OnChange_Invited>(this));
    club.AddHandler_RefreshClubRecommanded(Call<&Club_Recommand::OnRefresh_ClubRecommanded>(this));
    club.AddHandler_OnChangeClubSearchFilter(Call<&Club_Recommand::OnChange_ClubSearchFilter>(this));

    if (club.IsSetClubSearchFilter() && !ListSearchClub.empty()) {
        ChangeType(eType::Search);
    } else {
        ChangeType(club.List_ClubInivted.empty() ? eType::Recommand : eType::Invited);
    }
    club.CheckKickedClub();
    Start(CountDownToCreation());
    OnChange_ClubSearchFilter();
}

void Club_Recommand::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    GameDataManager::RemoveOwner(this);
    SelectClub(nullptr);
}

// Forms that are open over it make no sense for a member.
void Club_Recommand::OnJoin_Club() {
    KXUIManager::Instance()->ClearModeless();
    Hide();
    KXUIManager::Instance()->OpenUI<Club_Main>();
}

// ---- the lists

void Club_Recommand::ChangeType(eType type) {
    m_Type = type;
    SelectClub(nullptr);
    Object().Get<StateLooks>()->Set(NameOf(type));
    InitInvited();
    InitClub();
    m_GridRecommand->ScrollToStart();
    m_GridRecommand->EnterAgain();
    if (type == eType::Recommand && !Relations().List_ClubRecommanded) Relations().RefreshRecommandClub();
}

Club_Recommand::Clubs* Club_Recommand::ShownClubs() {
    if (m_Type == eType::Search) return &ListSearchClub;
    return Relations().List_ClubRecommanded ? &*Relations().List_ClubRecommanded : nullptr;
}

void Club_Recommand::InitClub() {
    const Clubs* clubs = ShownClubs();
    m_GridRecommand->Show<ClubListItem>(
        clubs ? *clubs : Clubs(), [this](ClubListItem& row, const auto& club, size_t /*index*/) {
            row.Set(club, Call<&Club_Recommand::OnClickItem_Club>(this), club == mSelectedClub);
        });
}

void Club_Recommand::InitInvited() {
    m_GridInvited->Show<ClubListItemInvited>(Relations().List_ClubInivted,
                                             [this](ClubListItemInvited& row, const auto& club, size_t /*index*/) {
                                                 row.Set(club, Call<&Club_Recommand::OnClickItem_Invited>(this));
                                             });
}

void Club_Recommand::OnChange_Invited(int64_t clubIdx) {
    if (m_Type == eType::Invited && mSelectedClub && mSelectedClub->club_idx == clubIdx) SelectClub(nullptr);
    InitInvited();
}

// ---- picking a club

void Club_Recommand::SelectClub(ClubInfo::Club club) {
    mSelectedClub = std::move(club);
    m_GoLeft->SetActive(!mSelectedClub);
    m_GridRecommand->Refresh();
    if (auto* info = KXUIManager::Instance()->GetUI<ClubInfo>(); info && !mSelectedClub) info->OnClick_Close();
}

void Club_Recommand::OnClickItem_Club(ClubListItem& row) {
    const ClubInfo::Club club = row.m_ClubInfo;
    SelectClub(club);
    Start(OnActionEvent_ClubInfo(club, KXUIManager::Instance()->OpenUI<ClubInfo>()->ShowYourClub(club)));
}

void Club_Recommand::OnClickItem_Invited(ClubListItemInvited& row, ClubListItemInvited::eEvent event) {
    const ClubInfo::Club club = row.m_ClubInfo;
    if (event == ClubListItemInvited::eEvent::Accept) return AcceptInvitation(club->club_idx);
    if (event == ClubListItemInvited::eEvent::Deny) return DenyInvitation(club->club_idx);
    if (club == mSelectedClub) return SelectClub(nullptr);
    SelectClub(club);
    Start(OnActionEvent_ClubInfo(club, KXUIManager::Instance()->OpenUI<ClubInfo>()->ShowInvitedClub(club)));
}

Routine<> Club_Recommand::OnActionEvent_ClubInfo(ClubInfo::Club club, Answer<ClubInfo::eEvent> outcome) {
    if (co_await outcome == ClubInfo::eEvent::Error) {
        if (Clubs* clubs = ShownClubs()) std::erase(*clubs, club);
        InitClub();
    }
    if (club == mSelectedClub) SelectClub(nullptr);
}

// ---- searching

void Club_Recommand::OnClick_SerachClub() {
    KXUIManager::Instance()->OpenUI<PopupClubSearchOption>()->Show(Call<&Club_Recommand::OnSearch>(this));
}

void Club_Recommand::OnSearch(const std::optional<Clubs>& found) {
    if (!found) {  // the filter has been reset
        if (m_Type != eType::Recommand) Relations().RefreshRecommandClub();
        return;
    }
    ListSearchClub = *found;
    std::ranges::stable_sort(ListSearchClub,
                             [](auto& first, auto& second) { return ClientGameData::Club::SortClub(*first, *second); });
    ChangeType(eType::Search);
}

void Club_Recommand::OnClick_RecommandRefresh() {
    if (ServerInfo::IsWaiting()) return;
    ReloadRelations(*this);  // no notice tells that a club has declined an application
    if (!Relations().IsSetClubSearchFilter()) return void(Relations().RefreshRecommandClub());
    const auto show = [this](const Game::ClubSearchFilterAck& answer) { OnSearch(WithoutClosed(answer.club_list)); };
    ServerInfo::C2S_SendSession(*Relations().mClubSearchFilter, {.owner = this, .show = show});
}

void Club_Recommand::OnChange_ClubSearchFilter() { m_GoSearchOn->SetActive(Relations().IsSetClubSearchFilter()); }

// ---- founding

void Club_Recommand::OnClick_CreateClub() {
    KXUIManager::Instance()->OpenUI<PopupClubCreateAndSet>()->Show(PopupClubCreateAndSet::eType::Create);
}

void Club_Recommand::OnClick_BlockCreateClub() { ShowToast(eString::Club_Create_Notice_Disbanding); }

Routine<> Club_Recommand::CountDownToCreation() {
    for (;;) {
        const TimeSpan left = Relations().ClubCreateCoolTime();
        m_ButtonClubCreate->SetActive(left <= TimeSpan());
        m_ButtonClubCreateCoolTime->SetActive(left > TimeSpan());
        if (left <= TimeSpan()) co_return;
        WriteTimeLeft(*m_LabelClubCreateCoolTime, KXUtil::GetTimeSpanThree(left));
        co_await NextFrame();
    }
}

DESCRIBE(Club_Recommand)
