#pragma once
// The title, shown from the start of the game until the login is done. With the developer login it also has a panel for
// the login id and the server.
#include "Script/UI/Login/TitleScreen.h"

namespace engine {
class InputField;
class Label;
class Tween;
}  // namespace engine

class LoginUI : public TitleScreen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Login/LoginUI", .UIType = eUIType::MainUI};
    static constexpr std::string_view PATH_BG = "UI/Prefab/Login/", DEFAULT_PREFAB = "Login_Default";

    struct CommonUI {
        Ref<Tween> m_Anim;  // brings in the logo
        Ref<SceneObject> m_goTitle, m_GoKor, m_GoEN;
        Ref<Label> m_LabelVersion, m_LabelLoginState;
        FIELDS(m_Anim, m_goTitle, m_GoKor, m_GoEN, m_LabelVersion, m_LabelLoginState)
    };
    struct CustomLogin {
        Ref<SceneObject> gameObject, m_GoInput;
        Ref<SceneObject> m_GridServer;  // its children are toggles, each named after its server
        Ref<InputField> m_InputID, m_InputIP;
        Ref<Label> m_LabelSelectServer;
        FIELDS(gameObject, m_GoInput, m_GridServer, m_InputID, m_InputIP, m_LabelSelectServer)

        std::string ServerName() const;
        std::string IP() const;
    };
    struct TouchToScreen {
        Ref<SceneObject> gameObject, m_GoTouchToScreen, m_GoPrivacyAndTerm;
        FIELDS(gameObject, m_GoTouchToScreen, m_GoPrivacyAndTerm)
    };

    // `onAniFinish` runs when the background's opening has ended; `onClickLogin` when the developer has chosen his id.
    void StartLogin(Callback<> onClickLogin, Callback<> onAniFinish);
    void SetKindOfServer(std::string_view serverName, bool checkUI);
    void UpdateNation();
    void UpdateLoginState(std::string_view state);
    void OpenGuestPopup(Callback<bool> onGuestLogin);  // true: he goes on as a guest

    void OnClick_KindOfServer(SceneObject* toggle);
    void OnClick_Guest_Continue() { AnswerGuestPopup(true); }
    void OnClick_ReLogin() override { AnswerGuestPopup(false); }
    void OnClick_Login();

    void OnCreate() override;
    void Focus(bool isNew) override;

    Ref<SceneObject> backgroundPlace, m_GoGusetPopup;
    CommonUI m_CommonUI;
    CustomLogin m_CustomLogin;
    TouchToScreen m_TouchToScreen;
    FIELDS_AFTER(TitleScreen, backgroundPlace, m_GoGusetPopup, m_CommonUI, m_CustomLogin, m_TouchToScreen)
    METHODS_AFTER(TitleScreen, OnClick_Guest_Continue, OnClick_Login)

private:
    void ShowPrompt(bool shown) override { m_TouchToScreen.gameObject->SetActive(shown); }
    void LoadBackground();
    Routine<> ISetTitle(Ref<SceneObject> targetPos);
    void LegecyAnimationFinish() { m_onAniFinish(); }
    void AnswerGuestPopup(bool asGuest);
    void ApplyChosenServer() const;
    Routine<> CheckServerAndLogIn();

    Ref<SceneObject> mGoBG;
    Callback<> m_onClickLogin, m_onAniFinish;
    Callback<bool> m_onGuestLgoin;
};
