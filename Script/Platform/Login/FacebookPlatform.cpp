#include "Script/Platform/Login/FacebookPlatform.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Platform/Secrets.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"

namespace Platform {

namespace {

LocalSocialNetwork& SocialNetwork() { return LocalSocialNetwork::Instance(); }

template<class T, class Listener> Routine<> PassOn(Routine<T> routine, Listener listener) {
    listener(co_await routine);
}

Routine<std::shared_ptr<Texture>> DownloadPicture(std::string userId) {
    std::shared_ptr<Texture> picture = co_await SocialNetwork().Picture(std::move(userId));
    Log(Format("Facebook FB API :: {0}", picture ? "Success" : "ProtocolError"));
    co_return picture;
}

}  // namespace

void FacebookPlatform::Init() {
    FacebookUserID.clear();
    Run(StartSdk());
}

Routine<> FacebookPlatform::StartSdk() {
    co_await SocialNetwork().Initialize();
    if (SocialNetwork().IsInitialized()) {
        Log("Init FB.ActivateApp");
        AnalyticsSink::Add(AnalyticsSink::eService::SocialNetwork, "ActivateApp");
    }
    m_Init = true;
}

void FacebookPlatform::Login(Callback<const std::string&> onResult) { Run(PassOn(LoginAsync(), std::move(onResult))); }

Routine<std::string> FacebookPlatform::LoginAsync() {
    if (!IsOff()) co_await SocialNetwork().Initialize();
    const LocalSocialNetwork::LoginResult result = co_await SocialNetwork().LogIn();
    if (LocalSocialNetwork::LogOutcome(result)) FacebookUserID = result.userId;
    co_return result.userId;
}

void FacebookPlatform::LogInWithReadPermissions(Callback<const LocalSocialNetwork::LoginResult&> callback) {
    Run(PassOn(SocialNetwork().LogIn(), std::move(callback)));
}

void FacebookPlatform::Logout() {
    if (!SocialNetwork().IsLoggedIn()) return;
    SocialNetwork().LogOut();
    FacebookUserID.clear();
    FacebookName.clear();
}

void FacebookPlatform::SetFaceBookUserID(std::string id) {
    FacebookUserID = std::move(id);
    KXUtil::Log("SetFaceBookUserID {0}", Secrets::Mask);
}

void FacebookPlatform::GetFacebookName(Callback<const std::string&> callback) {
    Run(PassOn(LookUpName(), std::move(callback)));
}

Routine<std::string> FacebookPlatform::LookUpName() {
    FacebookName.clear();
    if (!SocialNetwork().IsLoggedIn() || !SocialNetwork().IsInitialized()) co_return "";
    FacebookName = co_await SocialNetwork().FirstName();
    co_return FacebookName;
}

void FacebookPlatform::GetUserPic(std::string facebookID, Callback<std::shared_ptr<Texture>> callback) {
    Run(PassOn(DownloadPicture(std::move(facebookID)), std::move(callback)));
}

}  // namespace Platform
