#include "Script/UI/Login/Spare/Login.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/LegecyAnimationEvent.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Login/GameLogin.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

void Login::OnCreate() {
    BaseUI::OnCreate();
    for (SceneObject* server : grid_servers->Children())
        server->Get<Button>()->onClick.Add({this, "OnServer", [this, server] { OnClick_KindOfServer(server); }});
}

void Login::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (GameData::Instance().m_SFX())
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_title_01, &Object());
    SelectServer(SavedServerName());
    label_version->SetText(Version = VersionText());
    Input_IP->Set(IP = SavedAddress());
    for (SceneObject* part : {slider_loading.Get(), &Input_IP->Object(), m_GoKor.Get(), m_GoEN.Get()})
        part->SetActive(false);
    ShowGuestPopup(*m_guestPopup, false);
    ShowDeveloperParts(false);
    ShowPrompt(false);
    if (m_LoginAnim) m_LoginAnim->Pause();
}

void Login::StartLogin(Callback<> onClickLogin, Callback<> onAniEvent, Callback<> onAniFinish) {
    m_onClickLogin = std::move(onClickLogin);
    m_onAniEvent = std::move(onAniEvent);
    const bool isDeveloper = !Platform::GameLogin::IsAutoLogin();
    for (SceneObject* server : grid_servers->Children()) server->SetActive(isDeveloper || server->name != "Local");
    if (isDeveloper) input_login->Set(LoginID());
    ShowDeveloperParts(isDeveloper);
    m_LoginAnim ? m_LoginAnim->Play("Login_Title", std::move(onAniFinish)) : onAniFinish();
}

void Login::OnAnimationEvent() {
    if (m_LoginAnim) m_LoginAnim->Pause();
    m_onAniEvent();
}

void Login::UpdateNation() {
    ShowLogo(*m_GoKor, *m_GoEN);
    if (m_LoginAnim) m_LoginAnim->Resume();
}

void Login::UpdateVersion(std::string_view addString) { label_version->SetText(Version + std::string(addString)); }

void Login::OpenGuestPopup(Callback<> onCuestCancle) {
    m_onGuestCancle = std::move(onCuestCancle);
    ShowGuestPopup(*m_guestPopup, true);
}

void Login::OnLoginButton() {
    if (input_login->Value() == IDPlaceholder) OnClick_IDInput();
    Log("Clicked");
}

void Login::OnClick_IDInput() { input_login->Set(""); }

void Login::OnClick_KindOfServer(SceneObject* object) {
    SelectServer(object->name);
    Input_IP->Object().SetActive(ServerName == "IP");
}

void Login::OnClick_Guest_Continue() {
    ShowGuestPopup(*m_guestPopup, false);
    OnClick_Login();
}

void Login::OnClick_ReLogin() {
    ShowGuestPopup(*m_guestPopup, false);
    m_onGuestCancle();
}

void Login::OnClick_Login() {
    if (std::exchange(LoginProcess, true)) return;
    UpdateVersion("\n(1)");
    Platform::Analytics::SendEvent("af_fileload_1");
    m_onClickLogin();
    UpdateVersion("\n(2)");
}

void Login::ShowPrompt(bool shown) {
    for (const auto& part : {goTouch_login, gobtn_terms, gobtn_policy}) part->SetActive(shown);
}

void Login::ShowDeveloperParts(bool shown) const {
    for (SceneObject* part : {&input_login->Object(), gobtn_login.Get(), label_selectserver->Object().Parent()})
        part->SetActive(shown);
}

void Login::SelectServer(std::string name) {
    ServerName = std::move(name);
    label_selectserver->SetText("현재 선택 서버 : " + ServerName);
}

DESCRIBE(Login)
SCREEN(Login, [](Login& title) {
    title.StartLogin({}, {}, {});
    title.UpdateNation();
    title.CheckTermPrivacy();
})
