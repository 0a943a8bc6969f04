#include "Script/Platform/Login/LumoLoginPlatform.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Records/Enums.h"
#include "Script/Session/PlayerPrefsInfo.h"

namespace Platform {

namespace {
LumoSDKObject& Bridge() { return *LumoSDKObject::Instance(); }
}  // namespace

void LumoLoginPlatform::Init() {
    m_Init = true;
    Bridge().InitLumoSDK();
    GameData::Instance().m_Platform = {
        .Nation = [this] { return GetNation(); },
        .IsAdvertiseTerm = [this] { return IsAdvertiseTerm(); },
        .IsAdvertiseNightTerm = [this] { return IsAdvertiseNightTerm(); },
        .IsLocalPush = [this] { return IsLocalPush(); },
        .SetAdvertisePolicy = [this](bool day, bool night) { SetAdvertisePolicy(day, night); },
        .SetLocalPush = [this](bool allow) { SetLocalPush(allow); },
    };
}

void LumoLoginPlatform::Release() { GameData::Instance().m_Platform = {}; }

void LumoLoginPlatform::Login(OnLogin resultCallback) { Bridge().Login(std::move(resultCallback)); }
std::string LumoLoginPlatform::GetLoginID() const { return Bridge().LumoSDKMemberID; }
std::string LumoLoginPlatform::GetAccessToken() const { return Bridge().AccessToken; }
std::string LumoLoginPlatform::GetNation() const { return Bridge().RegNation; }
bool LumoLoginPlatform::IsGuest() const { return Bridge().IsGuest; }

PacketData::LoginPlatform LumoLoginPlatform::GetLoginPlatformType() {
    if (!IsGuest()) return PacketData::LoginPlatform::Lumo;
    PlayerPrefsInfo::SetKey(LumoSDKObject::GuestKey);
    return PacketData::LoginPlatform::Guest;
}

void LumoLoginPlatform::TermOfService() { Bridge().TermOfService(); }
void LumoLoginPlatform::PrivacyPolicy() { Bridge().PrivacyPolicy(); }
void LumoLoginPlatform::PersonalCollect() { Bridge().PersonalCollect(); }
bool LumoLoginPlatform::IsAdvertiseTerm() const { return Bridge().IsAdvertiseTerm(); }
bool LumoLoginPlatform::IsAdvertiseNightTerm() const { return Bridge().IsAdvertiseNightTerm(); }
void LumoLoginPlatform::SetAdvertisePolicy(bool boxAlert, bool nightAlert) {
    Bridge().SetAdvertisePolicy(boxAlert, nightAlert);
}
void LumoLoginPlatform::SetLocalPush(bool allow) { Bridge().SetLocalPush(allow); }
bool LumoLoginPlatform::IsLocalPush() const { return Bridge().IsLocalPush(); }

}  // namespace Platform
