#include "Script/UI/Login/LoginUI.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Match/Presentation/LegecyAnimationEvent.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Login/GameLogin.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/OpenBgmComponent.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/data/Preferences.h"
#include "engine/scene/Template.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Tween.h"

using namespace Platform;

namespace {

SceneObject* FindBelow(SceneObject& object, std::string_view name) {
    if (object.name == name) return &object;
    for (SceneObject* child : object.Children())
        if (SceneObject* found = FindBelow(*child, name)) return found;
    return nullptr;
}

// Empty when the id will do.
std::string_view WhatIsWrongWith(std::string_view id) {
    if (id.empty() || id == TitleScreen::IDPlaceholder) return "로그인 아이디를 입력해주세요.";
    return id.find(' ') == id.npos ? "" : "공백은 사용하실 수 없습니다.";
}

}  // namespace

std::string LoginUI::CustomLogin::ServerName() const { return m_LabelSelectServer->Text(); }
std::string LoginUI::CustomLogin::IP() const { return m_InputIP->Value(); }

void LoginUI::OnCreate() {
    BaseUI::OnCreate();
    for (SceneObject* server : m_CustomLogin.m_GridServer->Children())
        server->Get<Toggle>()->onChange.Add({this, "OnServer", [this, server] { OnClick_KindOfServer(server); }});
}

void LoginUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    m_CustomLogin.gameObject->SetActive(false);
    ShowPrompt(false);
    m_CommonUI.m_LabelVersion->SetText(VersionText());
    m_CommonUI.m_GoKor->SetActive(false);
    m_CommonUI.m_GoEN->SetActive(false);
    m_CustomLogin.m_InputID->defaultText = IDPlaceholder;
    if (!mGoBG) LoadBackground();
}

// ---- the background: this month's, if it has one

void LoginUI::LoadBackground() {
    std::string path = Format("{0}Login_{1}", PATH_BG, KXUtil::GetSeasonIdn(DateTime::Now()));
    if (!Template::HasContent(path)) path = Format("{0}{1}", PATH_BG, DEFAULT_PREFAB);
    mGoBG = Instantiate(Template::FromContent(path), backgroundPlace);
    if (SceneObject* logoPlace = FindBelow(*mGoBG, "Login_logo")) Start(ISetTitle(logoPlace));
    if (auto* opening = mGoBG->Get<LegecyAnimationEvent>()) {
        opening->Play(Call<&LoginUI::LegecyAnimationFinish>(this));
        opening->Pause();
    }
    if (auto* music = mGoBG->Get<OpenBgmComponent>()) music->PlayBGM();
}

Routine<> LoginUI::ISetTitle(Ref<SceneObject> targetPos) {
    // The background is laid out in the first frame, and again when the window changes its shape.
    for (co_await NextFrame(); targetPos; co_await NextFrame())
        m_CommonUI.m_goTitle->place.SetPosition(targetPos->place.Position());
}

// ---- for the login scene

void LoginUI::StartLogin(Callback<> onClickLogin, Callback<> onAniFinish) {
    m_onClickLogin = std::move(onClickLogin);
    m_onAniFinish = std::move(onAniFinish);
    if (!GameLogin::IsAutoLogin()) {
        m_CustomLogin.gameObject->SetActive(true);
        SetKindOfServer(SavedServerName(), true);
        m_CustomLogin.m_InputIP->Set(SavedAddress());
        m_CustomLogin.m_InputID->Set(LoginID());
        m_CustomLogin.m_GoInput->SetActive(false);
    }
    auto* opening = mGoBG->Get<LegecyAnimationEvent>();
    if (!opening) return m_onAniFinish();
    Log(Format("IsPause : {0}", opening->IsPause()));
    if (opening->IsPause()) opening->Resume();
}

void LoginUI::UpdateNation() {
    if (ShowLogo(*m_CommonUI.m_GoKor, *m_CommonUI.m_GoEN)) {
        m_CommonUI.m_Anim->Reset();
        m_CommonUI.m_Anim->PlayForward();
    }
    if (!GameLogin::IsAutoLogin()) m_CustomLogin.m_GoInput->SetActive(true);  // its tween plays when it is shown
}

void LoginUI::UpdateLoginState(std::string_view state) { m_CommonUI.m_LabelLoginState->SetText(state); }

void LoginUI::OpenGuestPopup(Callback<bool> onGuestLogin) {
    m_onGuestLgoin = std::move(onGuestLogin);
    ShowGuestPopup(*m_GoGusetPopup, true);
}

void LoginUI::AnswerGuestPopup(bool asGuest) {
    ShowGuestPopup(*m_GoGusetPopup, false);
    std::exchange(m_onGuestLgoin, {})(asGuest);
}

// ---- the developer's panel

void LoginUI::SetKindOfServer(std::string_view serverName, bool checkUI) {
    if (SceneObject* toggle = checkUI ? FindBelow(*m_CustomLogin.m_GridServer, serverName) : nullptr)
        if (auto* server = toggle->Get<Toggle>()) server->Set(true);
    m_CustomLogin.m_LabelSelectServer->SetText(serverName);
    m_CustomLogin.m_InputIP->Object().SetActive(serverName == "IP");
}

void LoginUI::OnClick_KindOfServer(SceneObject* toggle) {
    if (toggle->Get<Toggle>()->Value()) SetKindOfServer(toggle->name, false);
}

void LoginUI::OnClick_Login() {
    if (GameLogin::IsAutoLogin()) return;
    const std::string id = m_CustomLogin.m_InputID->Value();
    if (const std::string_view fault = WhatIsWrongWith(id); !fault.empty()) {
        PopupManager::Instance()->Open_Popup(PopupType::Type1_OneBtn, "알림", fault);
        return;
    }
    PlatformManager::Find<IGameLogin>()->SetLoginID(id);
    ApplyChosenServer();
    Start(CheckServerAndLogIn());
}

void LoginUI::ApplyChosenServer() const {
    ServerInfo& session = *ServerInfo::Instance();
    const std::string server = m_CustomLogin.ServerName();
    ThePreferences().Set(ServerKey, server);
    if (server == "Local") {
        session.ServiceType = server;
        session.ServerURL = LocalAddress;
    } else if (server == "IP") {
        session.ServiceType = server;
        session.ServerURL = m_CustomLogin.IP();
        ThePreferences().Set(AddressKey, session.ServerURL);
    } else if (server == DefaultServerName) {
        session.ServiceType = ServerInfo::DefaultServiceType;
    }
}

// The request for the server's state holds the wait overlay itself.
Routine<> LoginUI::CheckServerAndLogIn() {
    if (!ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync())) co_return;
    UpdateLoginState(KFSLocalization::Get("Title_SigningIn"));
    Analytics::SendEvent("af_fileload_1");
    m_onClickLogin();
}

DESCRIBE(LoginUI)
DESCRIBE(LoginUI::CommonUI)
DESCRIBE(LoginUI::CustomLogin)
DESCRIBE(LoginUI::TouchToScreen)
SCREEN(LoginUI, [](LoginUI& title) {
    title.UpdateNation();
    title.CheckTermPrivacy();
})
SCREEN_STATE(LoginUI, guest, [](LoginUI& title) {
    title.UpdateNation();
    title.OpenGuestPopup({});
})
SCREEN_STATE(
    LoginUI, developer,
    [] {
        PlatformSettings::Current().developerLogin = true;
        PlatformManager::Instance()->Release();
        PlatformManager::Instance()->Init();
        ThePreferences().Set(TitleScreen::ServerKey, "IP");
    },
    [](LoginUI& title) {
        title.StartLogin({}, {});
        title.UpdateNation();
    })
