#include "Script/App/ClientStart.h"

#include "Script/App/KXInGameScene.h"
#include "Script/App/ScreenCover.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Platform/PlatformSettings.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Login/TitleScreen.h"
#include "engine/app/Machine.h"
#include "engine/data/Preferences.h"

void ClientStart::Begin() const {
    ChooseLanguage();
    ChooseServer();
    Platform::PlatformSettings::Current().developerLogin |= developerLogin;
    Single::GameInfo()->m_eMaxInning = eInningMode::Inning_3;  // of the start menu's matches
    KXInGameScene::ShowMatches();
    ScreenCover::Install();
    Single::Scene()->Begin(eSceneType::Initialize);
}

// The title shows texts before the sign-in tells the nation, so the machine's region stands in for that.
void ClientStart::ChooseLanguage() const {
    const eLanguage spoken = ValueOf<eLanguage>(TheMachine().language).value_or(eLanguage::None);
    if (std::ranges::count(KFSLocalization::Languages(), spoken) > 0) KFSLocalization::DeviceLanguage(spoken);
    if (TheMachine().region == "KR") KFSLocalization::DefaultLanguage(eLanguage::Korean);
    if (!language.empty()) KFSLocalization::Choose(language);
}

void ClientStart::ChooseServer() const {
    ServerInfo& session = *ServerInfo::Instance();
    session.ServiceType = serverAddress == TitleScreen::LocalAddress ? "Local" : "IP";
    session.ServerURL = serverAddress;
    session.loadbalancer = Platform::PlatformSettings::Current().loadBalancer;
    Network::TcpClientCommon::Instance().trustFile = trustFile;
    if (!developerLogin) return;
    ThePreferences().Set(TitleScreen::ServerKey, session.ServiceType);  // what the developer's panel starts with
    ThePreferences().Set(TitleScreen::AddressKey, serverAddress);
}
