#include "Script/UI/Search/PvPFriendlyCreateRoom.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Search/SearchScreen.h"
#include "Script/UI/Widgets/ObjectActivator.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Clipboard.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using namespace Tcp::Session::Game;

namespace {

constexpr std::string_view NoRoom = "0000";
constexpr int RoomMinutes = 10;

void ShowToast(eString text) { PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get(text)); }

void Leave(const std::string& number, Reply<LeaveRoomAck> reply = {}) {
    LeaveRoom request;
    request.roomIdx = number;
    ServerInfo::C2S_Send(request, std::move(reply));
}

}  // namespace

void PvPFriendlyCreateRoom::OnCreate() {
    BaseUI::OnCreate();
    KXPvPMgr::Instance()->OnGoOutGame.Add(Call<&PvPFriendlyCreateRoom::OnRoomGone>(this));
}

void PvPFriendlyCreateRoom::Set(bool shareClub) {
    ++m_visit;
    m_RoomIndex.clear();
    m_SharedClub = shareClub;
    m_Title->SetText(KFSLocalization::Get(eString::FriendlyMatch_CreateGame_Title_Before));
    SearchScreen::ShowOwnTeam(*team);
    SetEnableModeButtons(true);
    m_OptionCheckBoxs->ActiveObject(eOption::FIX_NINE_LEVEL);
    m_Options->SetAllActive(true);
    m_OptionGrid->Reposition();
    m_roomNumber->SetText("");
    room->SetActive(false);
    m_goTime->SetActive(false);
    m_Button_Share->Object().SetActive(!shareClub);
    m_Button_Share->SetEnabled(false);
    m_Button_CreateRoom->Object().SetActive(true);
}

// ---- the choice

void PvPFriendlyCreateRoom::OnClick_FixNineLevel() { m_OptionCheckBoxs->ActiveObject(eOption::FIX_NINE_LEVEL); }
void PvPFriendlyCreateRoom::OnClick_MyCardLevel() { m_OptionCheckBoxs->ActiveObject(eOption::MY_CARD_LEVEL); }

PvPFriendlyCreateRoom::eOption PvPFriendlyCreateRoom::ChosenOption() const {
    return m_OptionCheckBoxs->IsActive(eOption::FIX_NINE_LEVEL) ? eOption::FIX_NINE_LEVEL : eOption::MY_CARD_LEVEL;
}

eGameMode PvPFriendlyCreateRoom::ChosenMode() const {
    return ChosenOption() == eOption::FIX_NINE_LEVEL ? eGameMode::ClubFriendly : eGameMode::ClubFriendlyWithMyDeck;
}

void PvPFriendlyCreateRoom::SetEnableModeButtons(bool enabled) {
    for (const auto& button : m_OptionButtons) button->SetEnabled(enabled);
    m_Button_CreateRoom->SetEnabled(enabled);
}

void PvPFriendlyCreateRoom::OnClick_CreateRoom() {
    SetEnableModeButtons(false);
    ServerInfo::Instance()->Start(CreateRoom(this));
}

// Runs on the session, so that a room which is granted after the screen was closed is left again.
Routine<> PvPFriendlyCreateRoom::CreateRoom(Ref<PvPFriendlyCreateRoom> screen) {
    const int visit = screen->m_visit;
    const std::optional<std::string> number = co_await ServerInfo::Instance()->Req_CreateRoom(screen->ChosenMode());
    if (!screen || !screen->IsOpen() || screen->m_visit != visit) {
        if (number && number != NoRoom) Leave(*number);
    } else if (!number) {
        screen->SetEnableModeButtons(true);
    } else if (number == NoRoom) {
        ShowToast(eString::FriendlyMatch_CreateGame_NoRoom_Msg);
        screen->Hide();
    } else {
        screen->ShowRoom(*number);
    }
}

// ---- the open room

void PvPFriendlyCreateRoom::ShowRoom(const std::string& number) {
    m_RoomIndex = number;
    m_Options->ActiveObject(ChosenOption());
    m_OptionGrid->Reposition();
    m_Button_CreateRoom->Object().SetActive(false);
    room->SetActive(true);
    m_roomNumber->SetText(number);
    m_Title->SetText(KFSLocalization::Get(eString::FriendlyMatch_CreateGame_Title));
    StopRoutines();
    Start(Co_Timer());
    m_Button_Share->SetEnabled(true);
    if (m_SharedClub) OnClick_ShareClub();
}

Routine<> PvPFriendlyCreateRoom::Co_Timer() {
    m_goTime->SetActive(true);
    const DateTime expireTime = ServerInfo::ServerTime() + TimeSpan::Minutes(RoomMinutes);
    while (ServerInfo::ServerTime() < expireTime) {
        const TimeSpan left = expireTime - ServerInfo::ServerTime();
        WriteTimeLeft(*m_LabelExpireTime, KXUtil::GetTimeSpanThree(left));
        co_await RealSeconds(std::min(1.0f, static_cast<float>(left.TotalSeconds())));
    }
    ShowToast(eString::FriendlyMatch_TimeOut);
    Hide();
}

void PvPFriendlyCreateRoom::OnClick_Copy() {
    TheClipboard().SetText(m_RoomIndex);
    ShowToast(eString::FriendlyMatch_CreateGame_BT_CopyDesc);
}

void PvPFriendlyCreateRoom::OnClick_ShareClub() {
    if (!ClientGameData::Model<ClientGameData::ClubGroup>().IsJoin())
        return ShowToast(eString::FriendlyMatch_CreateGame_BT_ClubCopy_Notice_NotClub);
    ClubFriendlyMatchShare request;
    request.roomIdx = m_RoomIndex;
    request.game_mode = ChosenMode();
    m_Button_Share->SetEnabled(false);
    const auto isShared = std::make_shared<bool>(false);
    ServerInfo::C2S_SendSession(request,
                                {.owner = this,
                                 .show =
                                     [isShared](const auto&) {
                                         *isShared = true;
                                         ShowToast(eString::FriendlyMatch_CreateGame_BT_ClubCopy_Notice_Shared);
                                     },
                                 .end = [this, isShared] { m_Button_Share->SetEnabled(!*isShared); }});
}

void PvPFriendlyCreateRoom::Hide() {
    if (m_RoomIndex.empty() || !ServerInfo::CanSend()) return OnRoomGone();
    if (!std::exchange(m_isLeaving, true)) Leave(m_RoomIndex, {.owner = this, .end = [this] { OnRoomGone(); }});
}

void PvPFriendlyCreateRoom::OnRoomGone() {
    m_RoomIndex.clear();
    m_isLeaving = false;
    BaseUI::Hide();
}

DESCRIBE(PvPFriendlyCreateRoom)
SCREEN(PvPFriendlyCreateRoom, [](PvPFriendlyCreateRoom& screen) { screen.Set(false); })
SCREEN_STATE(PvPFriendlyCreateRoom, open, [](PvPFriendlyCreateRoom& screen) {
    screen.Set(false);
    screen.OnClick_MyCardLevel();
    screen.OnClick_CreateRoom();
})
