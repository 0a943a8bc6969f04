#include "Script/Platform/Login/SNSLoginManager.h"

#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/StandIns/LocalSocialNetwork.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "engine/data/Preferences.h"
#include "engine/net/Http.h"

namespace {

constexpr int SocialPictureIDN = 10022;

Platform::LocalSocialNetwork& Sdk() { return Platform::LocalSocialNetwork::Instance(); }

}  // namespace

Routine<bool> SNSLoginManager::InitFaceBook() {
    const bool started = Sdk().IsInitialized();
    co_await Sdk().Initialize();
    Log(started ? "Already FB Init" : "FB Init");
    co_return true;
}

bool SNSLoginManager::IsInitFacebook() const { return Sdk().IsInitialized(); }

bool SNSLoginManager::IsLoginFacebook() const {
    const auto& ack = Single::Login()->m_ConnectAck;
    const auto isLink = [](const auto& link) { return link && link->platform == PacketData::LoginPlatform::Facebook; };
    const auto isPicture = [](const auto& owned) { return owned && owned->appearance_idn == SocialPictureIDN; };
    return ack && std::ranges::any_of(ack->activated_platform, isLink) &&
           std::ranges::any_of(ack->appearance_info, isPicture);
}

void SNSLoginManager::ConnectFacebook(OnConnected Sucess, Callback<> Fail) {
    Start(Connect(std::move(Sucess), std::move(Fail)));
}

Routine<> SNSLoginManager::Connect(OnConnected onConnected, Callback<> onFailed) {
    if (!Sdk().IsLoggedIn()) {
        const auto result = co_await Sdk().LogIn();
        if (!Platform::LocalSocialNetwork::LogOutcome(result)) co_return onFailed();
    }
    if (!onConnected) co_return;
    FacebookUserID = Sdk().UserId();
    onConnected(FacebookUserID);
}

void SNSLoginManager::DisconnectFacebook() {
    if (!Sdk().IsLoggedIn()) return;
    Sdk().LogOut();
    Log(Format("{0}", IsLoginFacebook()));
}

bool SNSLoginManager::IsLoginApple() const {
    return ThePreferences().Has(APPLE_USER_ID_KEY) && ThePreferences().Has(APPLE_ID_TOKEN);
}

Routine<> SNSLoginManager::WebRequest_Coroutine(std::string address, Callback<bool, const std::string&> OnRecv) {
    const HttpAnswer answer = co_await HttpGet(std::move(address));
    OnRecv(answer.Good(), answer.body);
}

template class MonoSingleton<SNSLoginManager>;
