#pragma once
// What the title screen and its older form share: the logo, the prompt that accepts the terms, and the guest's popup.
#include "Script/UI/Framework/BaseUI.h"

class TitleScreen : public BaseUI {
public:
    static constexpr std::string_view DefaultServerName = "Korea";
    static constexpr std::string_view ServerKey = "Select Server", AddressKey = "Select IP";  // preferences
    static constexpr std::string_view IDPlaceholder = "Enter Your ID";
    static constexpr std::string_view LocalAddress = "127.0.0.1:3201";

    // Answered when the player has touched the prompt; with the developer login at once. A new check abandons the last.
    Answer<bool> CheckTermPrivacy();
    void OnClick_AgreeTermPrivacy();
    void OnClick_TermOfService();
    void OnClick_PrivacyPolicy();
    virtual void OnClick_ReLogin() = 0;  // also the back key, while the guest popup shows

    METHODS(OnClick_AgreeTermPrivacy, OnClick_TermOfService, OnClick_PrivacyPolicy, OnClick_ReLogin)
    FIELDS()

protected:
    virtual void ShowPrompt(bool shown) = 0;
    void ShowGuestPopup(SceneObject& popup, bool shown);

    static bool ShowLogo(SceneObject& korean, SceneObject& english);  // false: nobody has signed in yet
    static std::string VersionText();
    static std::string SavedServerName();
    static std::string SavedAddress();
    static std::string LoginID();

private:
    Answer<bool> CompletionSource_CheckTermPrivacy;
};
