#pragma once
// The older form of the title screen, which the game no longer opens. It neither checks the id nor applies the chosen
// server.
#include "Script/UI/Login/TitleScreen.h"

class LegecyAnimationEvent;
namespace engine {
class InputField;
class Label;
}  // namespace engine

class Login : public TitleScreen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Login_Old", .UIType = eUIType::MainUI};

    // Each event of the opening pauses it and calls `onAniEvent`; UpdateNation resumes it.
    void StartLogin(Callback<> onClickLogin, Callback<> onAniEvent, Callback<> onAniFinish);
    void UpdateNation();
    void UpdateVersion(std::string_view addString);
    void OpenGuestPopup(Callback<> onCuestCancle);

    void OnLoginButton();
    void OnClick_IDInput();
    void OnClick_KindOfServer(SceneObject* object);
    void OnClick_Guest_Continue();
    void OnClick_ReLogin() override;
    void OnClick_Login();
    void TermOfService() { OnClick_TermOfService(); }
    void OnAnimationEvent();

    void OnCreate() override;
    void Focus(bool isNew) override;

    Ref<InputField> input_login, Input_IP;
    Ref<Label> label_selectserver, label_version;
    Ref<SceneObject> grid_servers, gobtn_login, goTouch_login, gobtn_terms, gobtn_policy, slider_loading;
    Ref<SceneObject> m_GoKor, m_GoEN, m_guestPopup;
    Ref<LegecyAnimationEvent> m_LoginAnim;  // may be none
    FIELDS_AFTER(TitleScreen, input_login, Input_IP, label_selectserver, label_version, grid_servers, gobtn_login,
                 goTouch_login, gobtn_terms, gobtn_policy, slider_loading, m_GoKor, m_GoEN, m_guestPopup, m_LoginAnim)
    METHODS_AFTER(TitleScreen, OnLoginButton, OnClick_IDInput, OnClick_Guest_Continue, OnClick_Login, TermOfService,
                  OnAnimationEvent)

    std::string ServerName = "127.0.0.1", Version, IP;

private:
    void ShowPrompt(bool shown) override;
    void ShowDeveloperParts(bool shown) const;
    void SelectServer(std::string name);

    bool LoginProcess = false;
    Callback<> m_onClickLogin, m_onGuestCancle, m_onAniEvent;
};
