#include "Script/App/KXLobbyScene.h"

#include "Script/App/LobbyChain.h"
#include "Script/ClientGameData/AccountInfo.h"
#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Platform/LiveLog.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Money/PlayerLvInfoUI.h"
#include "Script/UI/Notices/PopupBan.h"
#include "Script/UI/Options/PopupDeleteAccount.h"
#include "Script/UI/Search/PvPFriendlyCreateRoom.h"
#include "Script/UI/Search/PvPFriendlyJoinGame.h"
#include "Script/UI/Search/SearchScreen.h"
#include "Script/UI/Shop/PackagePopup.h"
#include "Script/UI/Shop/Purchases.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Component.h"
#include "engine/ui/Touches.h"

namespace Models = ClientGameData;
using Models::Model;

namespace {

// None after a match that was started from the command line.
bool HasAccount() { return ServerInfo::Instance()->m_ConnectAck != nullptr; }

template<class... Screens> bool IsOneOf(const BaseUI* screen) { return (dynamic_cast<const Screens*>(screen) || ...); }

template<class... Screens> bool IsOpen() {
    const KXUIManager& screens = *KXUIManager::Instance();
    return IsOneOf<Screens...>(screens.CurrentBaseUI()) ||
           std::ranges::any_of(screens.GetModelessUI(), IsOneOf<Screens...>);
}

// An opponent may be found at any moment.
bool AwaitsMatch() { return IsOpen<SearchScreen, PvPFriendlyCreateRoom, PvPFriendlyJoinGame>(); }

// Nothing runs that a reconnection would disturb.
bool IsIdle() {
    return LobbyEntry::IsDone() && ServerInfo::CanSend() && !ServerInfo::IsWaiting() && !Purchases::IsBusy() &&
           !BackKeyManager::Instance()->Dont_Exute() && !TheTouches().Selected() && !TheTouches().AnyPressed() &&
           !KXUIManager::Instance()->IsActive<PopupManager>() && !AwaitsMatch() && !IsOpen<PackagePopup>();
}

}  // namespace

void KXLobbyScene::Init() {
    LobbyEntry::Current() = {};
    if (!HasAccount()) return KXUtil::Quit();
    Single::Sound()->Initialize();
    Single::Sound()->SetSoundRefereeMute(false);
    Single::Timer()->SetGameSpeed(1);
    Single::Timer()->RealSetGameSpeed(1);
    KXUIManager::Instance()->OpenUI<PlayerLvInfoUI>();  // the first main screen closes it until the card menu opens
    KXUIManager::Instance()->OpenUI<MoneyUI>()->Show(true);
    KXUIManager::Instance()->Show_ChangeSceneShowUI<Lobby>();
    if (LobbyUISet* lobby = LobbyUISet::InFront()) lobby->go_NoTouch->SetActive(true);
    SetMultiTouch(false);
}

// The chain waits for touches, so it runs by itself: the cover of the scene change lifts when this has ended.
Routine<> KXLobbyScene::OnEnter() {
    if (!HasAccount()) co_return;
    while (!KXUIManager::Instance()->CurrentBaseUI()) co_await NextFrame();
    Model<Models::AccountInfo>().AddHandler_DeleteAccount(Call<&KXLobbyScene::OnTime_DeleteAccount>(this));
    Model<Models::SeasonInfo>().AddHandler_EndSeasonPass(Call<&KXLobbyScene::OnTime_EndSeasonPass>(this));
    Model<Models::EventPromotion>().AddHandler_CompleteMission(Call<&KXLobbyScene::OnCompleteMission>(this));
    Model<Models::Club>().AddHandler_KickClub(Call<&KXLobbyScene::OnKickClub>(this));
    Model<Models::UserInfo>().AddHandler_ExpireDailyShop(Call<&KXLobbyScene::OnNewDay>(this));
    TheTouches().onPress.Add(Call<&KXLobbyScene::OnPress>(this));
    // What came due during a match or a practice has rung unheard. It ends the session, so nothing else is told.
    const auto& account = Model<Models::AccountInfo>();
    const bool isDeleted = account.account_deleted_reserve && account.account_deleted_at <= ServerTime();
    if (isDeleted) co_return OnTime_DeleteAccount();
    if (Model<Models::SeasonInfo>().SeasonPassEndAt <= ServerTime()) co_return OnTime_EndSeasonPass();
    m_popups = Run(CheckPopups());
    OnNewDay();  // it may have begun during a match
}

// The models' handlers end with this object, which is dropped before the next scene begins.
Routine<> KXLobbyScene::OnRelease() {
    Platform::LogLive(eLOG_TITLE::COMMON, "LobbyScene OnRelease");
    m_popups.Stop();
    m_renewal.Stop();
    m_seasonEnd.Stop();
    // A match can begin under the notice, as by an invitation in the club's chat. Who comes back is told again.
    PopupManager::Instance()->Close_Message(Extensions::Get(eString::SeasonPass_Lobby_Endpopup_Desc));
    KXUIManager::Instance()->AllClearUI(false);
    ReleaseUnused();
    co_return;
}

Routine<> KXLobbyScene::CheckPopups() {
    if (co_await PopupBan::QuitIfBanned()) co_return;
    const BaseUI& screen = *KXUIManager::Instance()->CurrentBaseUI();
    if (screen.Class() == typeid(Lobby)) co_return co_await LobbyChain::OnEnter_Lobby_CheckPopup();
    LobbyChain::OnEnter_ETC_UI();
}

Routine<> KXLobbyScene::ReqRefresh() {
    if (!Single::Scene()->IsBeforeScene(eSceneType::InGame)) co_return;
    co_await ServerInfo::Instance()->ReqRefresh(std::vector(1, PacketData::eRefresh::User));
}

void KXLobbyScene::DelectAccount_Coroutine() {
    if (Single::Scene()->IsBeforeScene(eSceneType::Login)) PopupDeleteAccount::Check_DeleteAccoaunt();
}

// ---- what happens to the account

void KXLobbyScene::OnTime_DeleteAccount() {
    KXUIManager& screens = *KXUIManager::Instance();
    if (!screens.GetUI<PopupDeleteAccount>()) screens.OpenUI<PopupDeleteAccount>()->Show_ByeBye();
}

// Not over a match or a search for an opponent: the player is told when he is back.
void KXLobbyScene::OnTime_EndSeasonPass() {
    if (Single::Scene()->IsCurrentScene(eSceneType::Lobby)) m_seasonEnd = Run(TellSeasonEnd());
}

Routine<> KXLobbyScene::TellSeasonEnd() {
    while (Single::Scene()->IsCurrentScene(eSceneType::Lobby)) {
        co_await Until([] { return !AwaitsMatch(); });
        if (KXUIManager::Instance()->GetUI<PopupDeleteAccount>()) co_return;
        // Forced, since the season ends only once and no other popup may keep the player in it.
        const bool isTold = PopupManager::Instance()->Open_ForcePopupLocalization(
            PopupType::Type1_OneBtn, eString::SeasonPass_Lobby_Endpopup_Title, eString::SeasonPass_Lobby_Endpopup_Desc,
            {nullptr, "MoveToLogin", KXUtil::MoveToLogin});
        if (!isTold) co_return;
        // His answer leads out of the lobby. An error may have taken the notice's place: then he is told again.
        co_await Until([] { return !KXUIManager::Instance()->IsActive<PopupManager>(); });
    }
}

void KXLobbyScene::OnCompleteMission(const std::vector<int32_t>& /*missions*/) {
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(eString::Event_CardPro_Ourtgame_Complete_Desc));
}

void KXLobbyScene::OnKickClub(const std::string& clubName) {
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Format(eString::Club_List_Kick_Notice, clubName));
}

// ---- a new day

void KXLobbyScene::OnNewDay() {
    m_renewal.Stop();
    if (Model<Models::UserInfo>().IsOfYesterday()) m_renewal = Run(RenewAccount());
}

void KXLobbyScene::OnPress(SceneObject* /*pressed*/, bool /*begins*/) { m_rested = 0; }

// Loads the account anew, unseen. What the player touches meanwhile would be lost, so it waits until he rests.
Routine<> KXLobbyScene::RenewAccount() {
    constexpr int64_t SecondsToSpread = 60;  // over all clients, which hear of the day at once
    co_await RealSeconds(static_cast<double>(ServerInfo::Instance()->AccountIdx % SecondsToSpread));
    constexpr float RestSeconds = 3;
    for (m_rested = 0; m_rested < RestSeconds; m_rested = IsIdle() ? m_rested + Time().UnscaledDelta() : 0)
        co_await NextFrame();
    if (Model<Models::UserInfo>().IsOfYesterday()) ServerInfo::Instance()->Reload();
}

SCENE(Lobby, KXLobbyScene, Awning)
