#include "Script/Platform/Login/DevLoginPlatform.h"

#include "Script/Data/Options/DebugOptions.h"
#include "Script/Records/Enums.h"
#include "engine/data/Preferences.h"

namespace Platform {

namespace {

constexpr std::string_view LoginIdKey = "Login ID", BoxAlertKey = "BoxAlert", NightAlertKey = "NightAlert",
                           LocalPushKey = "LocalPush";

bool ReadFlag(std::string_view key) { return SameIgnoringCase(Trim(ThePreferences().Text(key)), "True"); }
void WriteFlag(std::string_view key, bool value) { ThePreferences().Set(key, value ? "True" : "False"); }

}  // namespace

void DevLoginPlatform::Init() {
    m_loginID = ThePreferences().Text(LoginIdKey);
    LumoLoginPlatform::Init();
}

void DevLoginPlatform::SetLoginID(const std::string& id) {
    m_loginID = id;
    ThePreferences().Set(LoginIdKey, id);
}

PacketData::LoginPlatform DevLoginPlatform::GetLoginPlatformType() { return PacketData::LoginPlatform::DevID; }
bool DevLoginPlatform::IsAdvertiseTerm() const { return ReadFlag(BoxAlertKey); }
bool DevLoginPlatform::IsAdvertiseNightTerm() const { return ReadFlag(NightAlertKey); }

void DevLoginPlatform::SetAdvertisePolicy(bool boxAlert, bool nightAlert) {
    WriteFlag(BoxAlertKey, boxAlert);
    WriteFlag(NightAlertKey, nightAlert);
}

bool DevLoginPlatform::IsAutoLogin() const { return DebugOptions::Check_TermPrivacy() && !m_loginID.empty(); }
void DevLoginPlatform::SetLocalPush(bool allow) { WriteFlag(LocalPushKey, allow); }
bool DevLoginPlatform::IsLocalPush() const { return ReadFlag(LocalPushKey); }

}  // namespace Platform
