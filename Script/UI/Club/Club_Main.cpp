#include "Script/UI/Club/Club_Main.h"

#include "Script/Records/GameConfig.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubInfo.h"
#include "Script/UI/Club/Club_Create.h"
#include "Script/UI/Club/Club_Recommand.h"
#include "Script/UI/Controls/SpeechBubble.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Options/Button_More.h"
#include "Script/UI/Search/PvPFriendlyCreateRoom.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Toggle.h"

using namespace ClubUI;
using namespace PacketData;

// ---- opening and closing

// A covered home hears no notices; it catches up here.
void Club_Main::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (!Joined().IsJoin()) return GiveWayToRecommendations();  // the player was removed meanwhile
    Subscribe();
    KXUIManager::Instance()->OpenUI<ClubInfo>()->ShowMyClub();
    m_GoFriendlyMatch->SetActive(GameConfig::ClubFriendlyMatchShare());
    SetActvieApply(MyRole());
    mLastChatUpdateTime = TimeOfNewestEntry();
    Start(ShowClubJoin());
    if (isNew) m_GridMemeber->ScrollToStart();
    ShowPage();
}

void Club_Main::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    Unsubscribe();
    OnClick_HideInput();
    m_Tooltip->Object().SetActive(false);
    if (auto* info = KXUIManager::Instance()->GetUI<ClubInfo>()) info->OnClick_Close();
}

void Club_Main::Hide() {
    BaseUI::Hide();
    Lobby::OpenIfNoneIsLeft();
}

void Club_Main::Subscribe() {
    Joined().AddHandler_RefreshChat(Call<&Club_Main::OnRefresh_Chat>(this));
    Joined().AddHandler_RefreshMemeber(Call<&Club_Main::OnRefresh_Member>(this));
    Joined().AddHandler_AddMemeber(Call<&Club_Main::OnRefresh_Member>(this));
    Joined().AddHandler_RemoveMemeber(Call<&Club_Main::OnRefresh_Member>(this));
    Joined().AddHandler_Reconnect(Call<&Club_Main::OnReconnect_Club>(this));
    Relations().AddHandler_RefreshRequestedUser(Call<&Club_Main::OnRefresh_Apply>(this));
    Relations().AddHandler_KickClub(Call<&Club_Main::OnKick_Club>(this));
    Relations().AddHandler_LeaveClub(Call<&Club_Main::OnLeave_Club>(this));
    EventManager::Instance().AddHandler(Call<&Club_Main::OnClick_LeaveClub>(this));
}

void Club_Main::Unsubscribe() {
    GameDataManager::RemoveOwner(this);
    EventManager::Instance().RemoveHandler(Call<&Club_Main::OnClick_LeaveClub>(this));
}

// A club that is new to the player begins on its chat.
Routine<> Club_Main::ShowClubJoin() {
    const auto notice = ClientGameData::FindRecord(Relations().List_Noti, &pd_ClubNoti::notiType, eClubNotiType::Join);
    const bool hasFounded = !notice && std::exchange(Relations().isCreateClub, false);
    if (notice || hasFounded) m_ToggleChat->Set(true);
    if (hasFounded) KXUIManager::Instance()->OpenUI<Club_Create>()->ShowCreate();
    if (!notice) co_return;
    co_await KXUIManager::Instance()->OpenUI<Club_Create>()->ShowJoin();
    ShowToast(Extensions::Format(eString::Club_Join_ClubMsg, Harmless(notice->club_name)));
    std::erase(Relations().List_Noti, notice);
}

// ---- the tabs

void Club_Main::OnToggle_Chat() {
    if (m_ToggleChat->Value()) ShowPage();
}
void Club_Main::OnToggle_Member() {
    if (m_ToggleMember->Value()) ShowPage();
}
void Club_Main::OnToggle_Apply() {
    if (m_ToggleApply->Value()) ShowPage();
}

void Club_Main::ShowPage() {
    m_GoChat->SetActive(m_ToggleChat->Value());
    m_GridMemeber->Object().SetActive(m_ToggleMember->Value());
    m_GridApply->Object().SetActive(m_ToggleApply->Value());
    m_GoMemeberCount->SetActive(m_ToggleMember->Value());
    m_GoOnlineCount->SetActive(!m_ToggleMember->Value());
    FillPage();
    if (m_ToggleChat->Value()) m_TableChat->ScrollToEnd();
    if (m_ToggleApply->Value()) m_GridApply->ScrollToStart();
}

// It stays where the player has scrolled it.
void Club_Main::FillPage() {
    if (m_ToggleChat->Value()) {
        const bool wasAtEnd = m_TableChat->IsAtEnd();
        InitChat();
        if (wasAtEnd) m_TableChat->ScrollToEnd();
        PlayNewEmojis();
    } else if (m_ToggleMember->Value()) {
        InitMember();
    } else {
        InitApply();
    }
    ShowCounts();
    ShowRequestTime();
}

void Club_Main::ShowCounts() {
    const auto& members = Joined().List_ClubMemeber;
    const auto isOnline = [](const auto& member) { return member->is_online != eUserOnOffState::Disconnected; };
    m_LabelMemeberCount->SetText(Fraction(std::ssize(members), GameConfig::ClubMemberMaxCount()));
    m_LabelOnlineCount->SetText(Fraction(std::ranges::count_if(members, isOnline), std::ssize(members)));
}

void Club_Main::SetActvieApply(eClubRole role) {
    const bool isOfficer = role > eClubRole::Member;
    if (!isOfficer && m_ToggleApply->Value()) m_ToggleChat->Set(true);
    m_ToggleApply->Object().SetActive(isOfficer);
    m_GoTickerApply->SetActive(!Relations().List_JoinRequestUser.empty());
}

void Club_Main::OnClick_ShareFriendlyMatch() { KXUIManager::Instance()->OpenUI<PvPFriendlyCreateRoom>()->Set(true); }

// ---- notices

void Club_Main::OnRefresh_Apply() {
    SetActvieApply(MyRole());
    InitApply();
}

void Club_Main::OnKick_Club(const std::string& /*clubName*/) { GiveWayToRecommendations(); }

void Club_Main::OnLeave_Club() { GiveWayToRecommendations(); }

// Whatever is open over the home belongs to the club that the player is no longer in.
void Club_Main::GiveWayToRecommendations() {
    KXUIManager::Instance()->ClearModeless();
    Hide();
    KXUIManager::Instance()->OpenUI<Club_Recommand>();
}

void Club_Main::OnReconnect_Club() {
    Log("Reconnect_Club");
    if (auto* info = KXUIManager::Instance()->GetUI<ClubInfo>()) info->Refresh(nullptr);
    SetActvieApply(MyRole());
    FillPage();
    ReturnLostLine();
}

DESCRIBE(Club_Main)
