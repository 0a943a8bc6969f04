#include "Script/UI/Options/OptionManager.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Tutorial/TutorialMatch.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Consent/DorlePlatform.h"
#include "Script/Platform/Consent/RequestAuth.h"
#include "Script/Platform/Login/SNSLoginManager.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Session/AppInfo.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Options/AccountLinks.h"
#include "Script/UI/Options/PlayHelp.h"
#include "Script/UI/Options/PopupDeleteAccount.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace {

constexpr std::string_view MusicSlider = "SliderBGM", SoundsSlider = "SliderEffect";  // of the match's options

GameData& Options() { return GameData::Instance(); }
Platform::DorlePlatform& Consent() { return *Platform::PlatformManager::Find<Platform::DorlePlatform>(); }
PacketData::pd_UserInfo& User() { return ClientGameData::Model<ClientGameData::UserInfo>().Data(); }

void SetMusic(bool on) {
    if (!on) Single::Sound()->StopMainBGM();
    Options().m_BGM(on);
    if (!on) return;
    KXHardKXT::EndSilence(MusicSlider);
    const OnResumeLobbyMusic resume;
    EventManager::Instance().TriggerEvent(resume);
    if (!resume.started) Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_lobby_01);
}

void SetSounds(bool on) {
    Options().m_SFX(on);
    if (on) KXHardKXT::EndSilence(SoundsSlider);
}

Routine<> SetClubInvitations(bool on) {
    Tcp::Session::Game::ClubRefuseInvitation request;
    request.refuse_invitation = !on;
    co_await ServerInfo::IC2S_Send(request, [on](const auto&) { User().RefuseInvitation = !on; });
}

// The consent service asks, so the switch's own position doesn't count.
Routine<> AskForTargetAds(bool /*on*/) {
    const bool allowed = co_await Consent().RequestConsetAsync(false);
    Consent().Save_ADInfo(allowed);
    Platform::RequestAuth::SetPrivacyInfo(Consent().Type_TargetAD(), allowed, Consent().GetConsentMode());
}

std::string OwnNameOf(eLanguage language) { return KFSLocalization::Get("Language_" + NameOf(language)); }

Routine<> ChangeLanguage(eLanguage language) {
    if (language == KFSLocalization::Language()) co_return;
    if (!co_await PopupManager::Open_PopupCoroutine(PopupType::Type2_TwoBtn, OwnNameOf(language),
                                                    Extensions::Get(eString::Popup_OptionLanguage_Body)))
        co_return;
    KFSLocalization::Language(language);
    KXUtil::MoveToLogin();
}

}  // namespace

// A toggle and the setting behind it, which changes at once (`set`) or after a question or a request (`ask`).
struct OptionManager::Switch {
    Ref<Toggle> OptionManager::*toggle;
    bool (*get)();
    void (*set)(bool on) = nullptr;
    Routine<> (*ask)(bool on) = nullptr;
};

std::span<const OptionManager::Switch> OptionManager::Switches() {
    using Self = OptionManager;
    static constexpr Switch Rows[] = {
        {&Self::music, [] { return Options().m_BGM() && !KXHardKXT::IsSilenced(MusicSlider); }, SetMusic},
        {&Self::sounds, [] { return Options().m_SFX() && !KXHardKXT::IsSilenced(SoundsSlider); }, SetSounds},
        {&Self::vibration, [] { return Options().m_Vibrate(); }, KXHardKXT::SetVibrationToggleOption},
        {&Self::manyCameras, [] { return Options().m_MultiCamera(); }, [](bool on) { Options().m_MultiCamera(on); }},
        {&Self::miles, [] { return Options().m_MPH(); }, [](bool on) { Options().m_MPH(on); }},
        {&Self::chestNotices, [] { return Options().m_BoxAlert(); },
         [](bool on) { Options().SetAdvertisePolicy(on, Options().m_NightAlert()); }},
        {&Self::nightNotices, [] { return Options().m_NightAlert(); },
         [](bool on) { Options().SetAdvertisePolicy(Options().m_BoxAlert(), on); }},
        {&Self::clubInvitations, [] { return !User().RefuseInvitation; }, nullptr, SetClubInvitations},
        {&Self::targetAds, [] { return Consent().ConsentGiven(); }, nullptr, AskForTargetAds},
    };
    return Rows;
}

void OptionManager::OnCreate() {
    BaseUI::OnCreate();
    for (const Switch& row : Switches())
        (this->*row.toggle)->onChange.Add({this, "OnSwitch", [this, &row] { OnSwitch(row); }});
}

void OptionManager::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    languagePicker->SetActive(false);
    language->SetCaption(OwnNameOf(KFSLocalization::Language()));
    footer->SetText(Format("{0} #{1}  ·  {2} {3}", Extensions::Get(eString::Option_Noti_PlayerID),
                           ServerInfo::Instance()->AccountIdx, Extensions::Get(eString::Option_Noti_GameVersion),
                           AppInfo::Version));
    // These two rows show only where they have an effect.
    nightNotices->Object().SetActive(Options().m_Platform.Nation() == "KR");
    targetAds->Object().SetActive(Consent().Type_TargetAD() != Platform::eTypeTargetAD::OptOut);
    Refresh();
}

void OptionManager::Hide() {
    BaseUI::Hide();
    EventManager::Instance().TriggerEvent(OnOptionsClosed());
}

void OptionManager::Refresh() {
    for (const Switch& row : Switches()) (this->*row.toggle)->Set(row.get(), false);
    oneCamera->Set(!manyCameras->Value(), false);
    kilometres->Set(!miles->Value(), false);

    const auto showLink = [](MenuButton& button, bool isLinked) {
        button.SetCaption(Extensions::Get(isLinked ? eString::Common_BT_DisConnect : eString::Common_BT_Connect));
        button.SetStyle(isLinked ? ButtonStyle::Paper : ButtonStyle::Sun);
    };
    const SNSLoginManager& links = *SNSLoginManager::Instance();
    showLink(*social, links.IsLoginFacebook());
    showLink(*apple, links.IsLoginApple());
    appleRow->SetActive(links.IsAppleAuthSupproted());
    playAccount->Object().SetActive(LumoSDKObject::Instance()->IsGuest);
    playConnected->SetActive(!LumoSDKObject::Instance()->IsGuest);
}

void OptionManager::OnSwitch(const Switch& row) {
    const bool on = (this->*row.toggle)->Value();
    if (on == row.get()) return;
    if (!row.set) return Change(row.ask(on));
    row.set(on);
    Refresh();  // music and sounds may have been muted together
}

void OptionManager::Change(Routine<> change) {
    if (!m_change.Running()) m_change = Run(RefreshAfter(std::move(change), this));
}

Routine<> OptionManager::RefreshAfter(Routine<> change, Ref<OptionManager> screen) {
    co_await change;
    if (screen && screen->IsOpen()) screen->Refresh();
}

// ---- the buttons

void OptionManager::OnClick_Language() {
    languagePicker->SetActive(!languagePicker->ActiveSelf());
    const std::vector<eLanguage> all = KFSLocalization::Languages();
    languages->Fill<MenuButton>(all.size(), [&](MenuButton& button, size_t i) {
        button.SetCaption(OwnNameOf(all[i]));
        button.SetStyle(all[i] == KFSLocalization::Language() ? ButtonStyle::Ink : ButtonStyle::Second);
        button.onClick.Set({this, "OnChooseLanguage", [this, chosen = all[i]] {
                                languagePicker->SetActive(false);
                                Change(ChangeLanguage(chosen));
                            }});
    });
}

void OptionManager::OnClick_Tutorial() {
    if (Single::Scene()->IsLoading()) return;
    Single::GameInfo()->AgainTutorial = true;
    PrepareTutorialMatch();
    Single::Scene()->GoTo(eSceneType::InGame);
}

void OptionManager::OnClick_Help() { KXUIManager::Instance()->OpenUI<PlayHelp>(); }
void OptionManager::OnClick_TermOfService() { LumoSDKObject::TermOfService(); }
void OptionManager::OnClick_PrivacyPolicy() { LumoSDKObject::PrivacyPolicy(); }

void OptionManager::OnClick_DeleteAccount() {
    KXUIManager::Instance()->OpenUI<PopupDeleteAccount>()->Show(PopupDeleteAccount::eType::Step1);
}

void OptionManager::OnClick_Social() {
    Change(SNSLoginManager::Instance()->IsLoginFacebook() ? AccountLinks::DisconnectSocial()
                                                          : AccountLinks::ConnectSocial());
}

void OptionManager::OnClick_Apple() { Change(AccountLinks::SwitchApple()); }
void OptionManager::OnClick_PlayAccount() { Change(AccountLinks::ConnectPlayAccount()); }

DESCRIBE(OptionManager)
SCREEN(OptionManager)
SCREEN_STATE(
    OptionManager, allRows,
    [] {
        LumoSDKObject::Instance()->RegNation = "KR";
        LumoSDKObject::Instance()->IPLocation.Nation = "FR";
    },
    [](OptionManager&) {})
SCREEN_STATE(OptionManager, languages, [](OptionManager& options) { options.OnClick_Language(); })
