#include "Script/Platform/Login/SNSLoginManager.h"

#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/StandIns/LocalSocialNetwork.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "engine/data/Preferences.h"

namespace {

constexpr int SocialPictureIDN = 10022;

}  // namespace

bool SNSLoginManager::IsInitFacebook() const { return Platform::LocalSocialNetwork::Instance().IsInitialized(); }

bool SNSLoginManager::IsLoginFacebook() const {
    const auto& ack = Single::Login()->m_ConnectAck;
    const auto isLink = [](const auto& link) { return link && link->platform == PacketData::LoginPlatform::Facebook; };
    const auto isPicture = [](const auto& owned) { return owned && owned->appearance_idn == SocialPictureIDN; };
    return ack && std::ranges::any_of(ack->activated_platform, isLink) &&
           std::ranges::any_of(ack->appearance_info, isPicture);
}

bool SNSLoginManager::IsLoginApple() const {
    return ThePreferences().Has(APPLE_USER_ID_KEY) && ThePreferences().Has(APPLE_ID_TOKEN);
}

template class MonoSingleton<SNSLoginManager>;
