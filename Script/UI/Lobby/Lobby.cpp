/*
 * Runs the main screen: it subscribes to the models, has the widget set read them again, and leads
 * the player on to matches and other screens. OnCreate makes the subscriptions that last as long
 * as the screen, while Focus adds those that last only while it is in front and OutFocus takes
 * them back, so those two must stay in step. A lobby that is new leaves its popups to the entry
 * chain; one that returns to the front runs FollowUp instead. The ways into the search and the
 * club are coroutines that share the handle m_entering, so that they can't overlap.
 */
#include "Script/UI/Lobby/Lobby.h"

#include "Script/ClientGameData/AD.h"
#include "Script/ClientGameData/Attendance.h"
#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Peer/MatchPreparation.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/Events.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Quests.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Cards/CardMenu.h"
#include "Script/UI/Club/Club_Main.h"
#include "Script/UI/Club/Club_Open.h"
#include "Script/UI/Club/Club_Recommand.h"
#include "Script/UI/Events/CustomPackageUI.h"
#include "Script/UI/Events/EventModeUI.h"
#include "Script/UI/Events/LinkedPromtionLobbyButton.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Leagues/LeagueInfoMain.h"
#include "Script/UI/Lobby/LobbyEntry.h"
#include "Script/UI/Lobby/LobbyMode.h"
#include "Script/UI/Lobby/LobbyRules.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Lobby/LobbyUserUI.h"
#include "Script/UI/Lobby/Lobby_TrophyGauge.h"
#include "Script/UI/Notices/PopupNPC.h"
#include "Script/UI/Options/OptionManager.h"
#include "Script/UI/Options/PopupDeleteAccount.h"
#include "Script/UI/Pass/BundlePackageMain.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Quests/GiftBoxUI.h"
#include "Script/UI/Quests/PopupAD.h"
#include "Script/UI/Quests/Popup_Attendancebook.h"
#include "Script/UI/Quests/QuestUI.h"
#include "Script/UI/Ranked/VexorLeagueLobbyButton.h"
#include "Script/UI/Rewards/LobbyRewardBoxes.h"
#include "Script/UI/Search/PvPFriendlyMenu.h"
#include "Script/UI/Search/PvP_Match.h"
#include "Script/UI/Shop/PackagePopup.h"
#include "Script/UI/Shop/PopupPiggyBank.h"
#include "Script/UI/Shop/RunningOffers.h"
#include "Script/UI/Shop/Shop.h"
#include "engine/ui/MarkUp.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;
using Track = PacketData::eAttendanceRewardActiveType;

namespace {

template<class T> T* Open() { return KXUIManager::Instance()->OpenUI<T>(); }
PacketData::pd_UserInfo& User() { return Model<UserInfo>().Data(); }

}  // namespace

// The manager is asked for only if it exists, so callers get null when it is gone and must check
// for it.
Lobby* Lobby::InFront() { return KXUIManager::IsNull() ? nullptr : KXUIManager::Instance()->GetUI<Lobby>(); }

// Does nothing while a base screen is current. Otherwise it opens the lobby and sets the banner
// and the trophies itself, because Focus returns before ShowTrophies for a new screen, and
// RefreshWidgets refreshes the banner without setting it.
void Lobby::OpenIfNoneIsLeft() {
    if (KXUIManager::Instance()->CurrentBaseUI()) return;
    LobbyUISet& widgets = *Open<Lobby>()->m_LobbyUISet;
    widgets.shopBanner->Set();
    widgets.ShowTrophies();
}

void Lobby::StartLobbyBGM() {
    // Another track is stopped first. When the lobby's own track is the current one the stop is
    // skipped, as this runs at every return to the front.
    if (Single::Sound()->CurruentBGM != eSoundID::SoundBGM_lobby_01) Single::Sound()->StopMainBGM();
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_lobby_01);
}

// ---- coming and going

// These subscriptions end with the screen.
void Lobby::OnCreate() {
    BaseUI::OnCreate();
    KXUIManager::Instance()->OnEnableModeless.Add(Call<&Lobby::OnEnableModeless>(this));
    // Belongs here and not in Focus: it concerns the match from which the player has come, not a
    // screen that has just closed.
    CheckFriendly();
    EventManager& events = EventManager::Instance();
    events.AddHandler<OnChangeProfileIcon>(Call<&Lobby::Refresh_ProfileCommonWithLobbyNickName>(this));
    events.AddHandler<OnAccountNoticesChanged>(Call<&Lobby::RefreshNotices>(this));
    events.AddHandler<OnOptionsClosed>(Call<&Lobby::RebuildBanners>(this));
    events.AddHandler<OnResumeLobbyMusic>(Call<&Lobby::ResumeMusic>(this));
}

// A handler added here needs its removal in OutFocus, or it would go on refreshing the lobby while
// another screen covers it.
void Lobby::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    StartLobbyBGM();
    ServerInfo::Instance()->OnCompleteReconect.Add(Call<&Lobby::OnReconnected>(this));
    ServerInfo::Instance()->OnNotiUniformAlram.Add(Call<&LobbyUISet::Set_AlarmUI>(m_LobbyUISet.Get()));
    GameDataManager::AddHandle<ClubLeague>(Call<&Lobby::ShowClub>(this));  // he has joined a club, or is back in it
    Model<ClubLeague>().AddHandler_ChangeClubLeagueState(Call<&Lobby::ShowClub>(this));
    // The kick passes on the club's name, for which ShowClub has no parameter, so a lambda drops
    // it.
    Model<Club>().AddHandler_KickClub({this, "ShowClub", [this](const std::string& /*clubName*/) { ShowClub(); }});
    Model<UserInfo>().AddHandler_FreeItems(Call<&Lobby::RefreshWidgets>(this));
    // Also takes away the back-key action that the popup of modes has registered, so that the key
    // isn't left bound to a popup from before.
    m_LobbyUISet->HideModePopup();
    RefreshWidgets();
    if (isNew) return;  // the scene's chain of popups does the rest
    // Started and not awaited, so the trophies below are shown without waiting for its popups to
    // close.
    Start(FollowUp());
    m_LobbyUISet->ShowTrophies();
}

// Serves a return to the front, a reconnect and a change of the free items alike. Since the
// setters take their values from the models, it can run again at any time while the lobby stands,
// and nobody has to say what has changed.
void Lobby::RefreshWidgets() {
    LobbyUISet& widgets = *m_LobbyUISet;
    m_LobbyRewardBoxes->Set();
    widgets.Refresh_ProfileWithLobbyNick();
    widgets.Make_Stadium();
    widgets.ShowBestPlayer();
    widgets.Set_AlarmUI();
    widgets.Refresh_EventMode();
    widgets.SetClubButton();
    widgets.Set_GiftBox();
    widgets.Set_PiggyBank();
    widgets.Set_BundlePackage();
    widgets.Set_CustomPackage();
    widgets.Set_TroophyBoost();
    widgets.m_VexorLeagueLobbyButton->Focus();
    widgets.Set_QuestUI();
    widgets.m_LinkedPrmotionButton->Set(Call<&LobbyUISet::LayOutButtons>(&widgets));
    // The promotion button has received the layout as a callback; this call arranges the columns
    // at once, whether or not the button makes use of it.
    widgets.LayOutButtons();
    widgets.shopBanner->Refresh();
    widgets.Set_RewardAD();
    widgets.Set_NewLevelBoosting();
    widgets.Set_SeasonPass();
    widgets.Set_Attendance();
}

// What the screen that has just closed may have left to be shown.
Routine<> Lobby::FollowUp() {
    // Each step is awaited before the next begins, so that their popups come one after another and
    // not on top of each other.
    co_await KXCoroutine_Extension::CheckOverShard_Coroutine();
    co_await m_LobbyRewardBoxes->ShowPassUnlocks();
    // Until the state is DoneCheckPopup the entry chain may still open popups, so the banner's is
    // left out. The check for a new event mode follows in both cases.
    if (LobbyEntry::IsDone()) co_await m_LobbyUISet->shopBanner->OpenBannerLobbyUI_Coroutine();
    CheckNewEventMode();
}

void Lobby::OutFocus(bool isHide) {
    // Both a missing manager and a popup that isn't open end in null here, and then there is
    // nothing to hide.
    if (auto* offer = KXUIManager::IsNull() ? nullptr : KXUIManager::Instance()->GetUI<PackagePopup>()) offer->Hide();
    m_LobbyUISet->m_VexorLeagueLobbyButton->OutFocus();
    m_LobbyUISet->trophyGauge->Release();
    m_LobbyUISet->go_NoTouch->SetActive(false);
    m_LobbyUISet->m_LinkedPrmotionButton->Relase();
    ServerInfo::Instance()->OnCompleteReconect.Remove(Call<&Lobby::OnReconnected>(this));
    ServerInfo::Instance()->OnNotiUniformAlram.Remove(Call<&LobbyUISet::Set_AlarmUI>(m_LobbyUISet.Get()));
    // Covers the handlers that the lobby itself owns. The widget set and the trophy gauge are
    // owners of their own, whose handlers go in LobbyUISet::OnDisable.
    GameDataManager::RemoveOwner(this);
    BaseUI::OutFocus(isHide);
}

// ---- notices

// A friendly match stores its opponent's name at its start and removes it at its end.
void Lobby::CheckFriendly() {
    const std::string key = MatchPreparation::FriendlyKey();
    // A key that is still there means that the match never came to its regular end, so the player
    // is told about it.
    if (!EncryptedPlayerPrefs::HasKey(key)) return;
    PopupManager::Instance()->Open_Popup(
        PopupType::Type1_OneBtn, "",
        Extensions::Format(eString::Ingame_Network_FriendlyMatch_End, Harmless(EncryptedPlayerPrefs::GetString(key))));
    // Deleted and saved at once, or the same notice would come back with the next lobby.
    EncryptedPlayerPrefs::DeleteKey(key);
    EncryptedPlayerPrefs::Save();
}

void Lobby::CheckNewEventMode() {
    using Shown = PlayerPrefsInfo::LobbyShowedEventModeStart;
    const auto event = Model<EventMode>().CurEventMode();
    // This also turns away a null event, so the pointer can be used below. A player of level 5
    // gets neither toast nor record, and the announcement can still come at level 6 while the
    // event runs.
    if (!LobbyRules::IsEventModeOpen(event.get(), User().UserLevel, ServerInfo::ServerTime())) return;
    Shown shown = PlayerPrefsInfo::GetInfoAccountIdx<Shown>(PlayerPrefsInfo::LobbyShowedKey).value_or(Shown());
    // The record is kept for each account and asked by the event's number, so another event is
    // announced even if an earlier one has been.
    if (shown.IsState(event->event_idn) == "Active") return;
    Open<PopupCenterToast>()->Set(Extensions::Get(eString::Mode_Lobby_Open_Alert));
    shown.Add(event->event_idn, event->ended_at);
    PlayerPrefsInfo::SetInfoByAccout(PlayerPrefsInfo::LobbyShowedKey, shown);
}

void Lobby::OnEnableModeless(std::type_index screen, bool isOpen) {
    if (!KXUIManager::Instance()->GetModelessUI().empty()) m_LobbyUISet->HideModePopup();  // not for the header's bars
    // From here on a screen has closed. The subscription lasts as long as the lobby, so this also
    // happens while the lobby is covered; the marks are then left to the next Focus.
    if (isOpen) return;
    if (Object().ActiveInTree()) m_LobbyUISet->Set_AlarmUI();  // many of them give cards
    if (screen == typeid(QuestUI)) Model<CustomPackage>().ShowLobbyPackage(true);
}

void Lobby::Refresh_ProfileCommonWithLobbyNickName(const OnChangeProfileIcon& /*event*/) {
    // The event can arrive while the lobby is covered. Nothing is lost by ignoring it then,
    // because Focus reads the profile again.
    if (Object().ActiveInTree()) m_LobbyUISet->Refresh_ProfileWithLobbyNick();
}

void Lobby::RefreshNotices(const OnAccountNoticesChanged& /*event*/) {
    // Focus makes these three calls as well, so a change that arrives while the lobby is inactive
    // can wait for it.
    if (!Object().ActiveInTree()) return;
    m_LobbyUISet->Set_AlarmUI();
    m_LobbyUISet->Set_GiftBox();
    m_LobbyUISet->shopBanner->Refresh();
}

void Lobby::RebuildBanners(const OnOptionsClosed& /*event*/) {
    // Set is the call that fills the banner when the lobby opens, as against the Refresh of an
    // ordinary update.
    if (Object().ActiveInTree()) m_LobbyUISet->shopBanner->Set();
}

void Lobby::ResumeMusic(const OnResumeLobbyMusic& event) {
    if (!Object().ActiveInTree()) return;
    StartLobbyBGM();
    // Answers the sender through the event itself. While the lobby is inactive the flag is left as
    // it was, so the sender can tell that the lobby hasn't taken the music over.
    event.started = true;
}

// The answer isn't read here, because the widgets take their values from the models.
void Lobby::OnReconnected(const ReconnectAck& /*answer*/) { RefreshWidgets(); }

void Lobby::ShowClub() {
    m_LobbyUISet->SetClubButton();
    m_LobbyUISet->m_LobbyUserUI->Set();
}

// ---- the ways to play

void Lobby::Enter(Routine<> way) {
    // While one way is still running another isn't handed to Run. A second tap, or a tap on the
    // club while the search still waits for the maintenance check, therefore leads nowhere.
    // OnDestroy stops a way that is still under way.
    if (!m_entering.Running()) m_entering = Run(std::move(way));
}

void Lobby::OnClick_PvP() { Enter(EnterSearch()); }

Routine<> Lobby::EnterSearch() {
    if (PopupDeleteAccount::Check_DeleteAccoaunt()) co_return;
    // Only Cancel ends the way here; any other result leads on to the search. The account check
    // stands first because it needs no waiting.
    if (co_await PopupNPC::CheckMaintenance() == PopupNPC::eReturnType::Cancel) co_return;
    Open<PvP_Match>()->Show();
}

void Lobby::OnClick_GoPvpFriendly() { Open<PvPFriendlyMenu>(); }

void Lobby::OnClick_GoExerciesMode() {
    Single::Sound()->StopMainBGM();
    StartPractice();
}

void Lobby::StartPractice() {
    // While a scene is loading, the mode and the teams must not be rewritten under it, nor a
    // second change of scene begun.
    if (Single::Scene()->IsLoading()) return;
    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::ExerciseMode;
    Single::GameInfo()->IsApplyBoost = false;
    TeamTable& teams = TeamTable::Emptied();
    const TeamData& batters = *teams.CreateExerciesTeam(true, true);
    const TeamData& fielders = *teams.CreateExerciesTeam(false, false);
    teams.SetHomeAway(batters, fielders, true);
    // Comes last, so that the match scene finds the mode, the boost flag and both teams in place.
    Single::Scene()->GoTo(eSceneType::InGame);
}

void Lobby::OpenEventMode() {
    const auto event = Model<EventMode>().CurEventMode();
    // Only a FullCount event has a line-up of its own, which is asked for before the screen opens.
    // Without a current event the screen opens all the same.
    if (event && event->type == eEventModeType::FullCount)
        Model<LineUpInfo>().GetLineup(PacketData::eLineupType::EventMode_FullCount, true);
    Open<EventModeUI>();
}

void Lobby::OnClick_AllModes() { Open<LobbyMode>(); }

// ---- the doors

void Lobby::OnClick_Club() {
    if (PopupDeleteAccount::Check_DeleteAccoaunt()) return;
    // The minimum itself is enough: if it were 8, a player of level 8 would go in, and one of
    // level 7 would get the toast that names the level.
    if (User().UserLevel >= GameConfig::ClubUserMinLevel()) return Enter(EnterClub());
    m_LobbyUISet->anim_Unlock->SetActive(false);
    PopupManager::Instance()->Open_Popup_Toast(
        Extensions::Format(eString::Lobby_Info_Club_NoticeLock, GameConfig::ClubUserMinLevel()));
}

Routine<> Lobby::EnterClub() {
    KXUIManager& screens = *KXUIManager::Instance();
    // A player whose club feature isn't active yet sees the opening screen first. Membership is
    // looked up only after that has been awaited, so it counts as it stands by then.
    if (!User().ClubActive) co_await screens.OpenUI<Club_Open>()->Show();
    if (Model<ClubGroup>().IsJoin()) {
        co_await ServerInfo::Instance()->CheckPing();
        screens.OpenUI<Club_Main>();
        co_return;
    }
    auto* club = GameDataManager::GetData<ClientGameData::Club>();
    // A list that is already held spares the request, since the second operand is then not
    // evaluated. When the request returns false no screen opens.
    if (club->List_ClubRecommanded || co_await club->RefreshRecommandClub()) screens.OpenUI<Club_Recommand>();
}

void Lobby::OnClick_Quest() {
    // The quest screen opens from the answer and not from the tap, so that it can use the
    // parameters that have just been stored.
    ServerInfo::C2S_SendSession(
        DynamicParametersGet(),
        {.apply = [](const auto& answer) { GameConfig::Instance().DynamicParameters = answer.dynamic_parameters; },
         .owner = this,
         .show = [](const auto& /*answer*/) { Open<QuestUI>()->Set(); }});
}

void Lobby::OnClick_Mail() { GiftBoxUI::Open(); }

void Lobby::OnClick_Player() {
    Model<PlayersBoost>().SetNewLevelBoost();
    KXUIManager::Instance()->OpenUI<CardMenu>()->Set(CardMenu::eKind::League);
}

void Lobby::OnClick_PlayerImage() { KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_Me(); }

void Lobby::OnClick_CenterImage() { Open<LeagueInfoMain>(); }

void Lobby::OnClick_Option() { Open<OptionManager>(); }

void Lobby::OnClick_Shop() {
    // Without a session that can send, the tap does nothing.
    if (!ServerInfo::CanSend()) return;
    Shop::OpenShopUI(Shop::MoveTarget::Reset);
}

// The popup opens from the callback, once the model has been brought up to date.
void Lobby::OnClick_AD() { Model<AD>().UpdatInfo(Call<&Lobby::OpenAdverts>(this)); }
void Lobby::OpenAdverts() { Open<PopupAD>(); }

void Lobby::OnClick_PiggyBank() { Open<PopupPiggyBank>(); }

void Lobby::OnClick_BundlePackage() {
    // Takes the same first bundle whose end the lobby's tile counts down. The list is fetched anew
    // at the tap, and an empty one opens nothing.
    if (const auto running = RunningBundles(); !running.empty())
        BundlePackageMain::Open(running.front()->BundlePackageIDN);
}

void Lobby::OnClick_CustomPackage_Unlock() { Open<CustomPackageUI_Unlock>()->Set(CustomPackage::NoPackage); }

void Lobby::OnClick_CustomPackage_Level() { Open<CustomPackageUI_Level>()->Set(CustomPackage::NoPackage); }

void Lobby::OnClick_Attendance() {
    if (const auto& record = Model<Attendance>().pd_Attendance)
        OpenAttendance(LobbyRules::AttendanceBookToOpen(*record));
}

// Only two tracks have a book; None and All open nothing. AttendanceBookToOpen returns just those
// two.
void Lobby::OpenAttendance(Track track) {
    if (track == Track::NewUser) Open<Popup_Attendancebook_New>();
    if (track == Track::ReturningUser) Open<Popup_Attendancebook_Welcome>();
}

void Lobby::OnClick_GoToLogin() { KXUtil::MoveToLogin(); }

DESCRIBE(Lobby)
SCREEN(Lobby, [](Lobby& lobby) {
    // Focus leaves these two calls out for a new lobby, so the sample makes them itself, as
    // OpenIfNoneIsLeft does.
    lobby.m_LobbyUISet->ShowTrophies();
    lobby.m_LobbyUISet->shopBanner->Set();
})
SCREEN_STATE(Lobby, modes, [](Lobby& lobby) {
    lobby.m_LobbyUISet->ShowTrophies();
    lobby.m_LobbyUISet->OnClick_ModePopup();
})
