#include "Script/UI/Login/TitleScreen.h"

#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Login/GameLogin.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Session/AppInfo.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/data/Preferences.h"

using namespace Platform;

Answer<bool> TitleScreen::CheckTermPrivacy() {
    CompletionSource_CheckTermPrivacy = {};
    GameLogin::IsAutoLogin() ? ShowPrompt(true) : CompletionSource_CheckTermPrivacy.Set(true);
    return CompletionSource_CheckTermPrivacy;
}

void TitleScreen::OnClick_AgreeTermPrivacy() {
    LumoSDKObject::SetPublisherPolicy(true);
    ShowPrompt(false);
    CompletionSource_CheckTermPrivacy.Set(true);
}

void TitleScreen::OnClick_TermOfService() { LumoSDKObject::TermOfService(); }
void TitleScreen::OnClick_PrivacyPolicy() { LumoSDKObject::PrivacyPolicy(); }

void TitleScreen::ShowGuestPopup(SceneObject& popup, bool shown) {
    popup.SetActive(shown);
    const Callback<> back = Call<&TitleScreen::OnClick_ReLogin>(this);
    shown ? BackKeyManager::Instance()->Add_BackKeyAction(back) : BackKeyManager::Instance()->Del_BackKeyAction(back);
}

bool TitleScreen::ShowLogo(SceneObject& korean, SceneObject& english) {
    const auto* login = PlatformManager::Find<IGameLogin>();
    if (!login || login->GetAccessToken().empty()) return false;
    const bool inKorea = login->GetNation() == "KR";
    korean.SetActive(inKorea);
    english.SetActive(!inKorea);
    return true;
}

std::string TitleScreen::VersionText() {
    const std::string_view buildType = PlatformSettings::Current().developerLogin ? " (dev)" : "";
    return Format("{0}{1}", AppInfo::Version, buildType);
}
std::string TitleScreen::SavedServerName() { return ThePreferences().Text(ServerKey, std::string(DefaultServerName)); }
std::string TitleScreen::SavedAddress() { return ThePreferences().Text(AddressKey, std::string(LocalAddress)); }

std::string TitleScreen::LoginID() {
    const auto* login = PlatformManager::Find<IGameLogin>();
    return login ? login->GetLoginID() : "";
}

DESCRIBE(TitleScreen)
