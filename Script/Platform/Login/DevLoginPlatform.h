#pragma once
// The developers' login: any id with a fixed token, which only a server started with --dev accepts. It signs in and
// opens the pages as the players' login does; its consents are plain preferences.
#include "Script/Platform/Login/LumoLoginPlatform.h"

namespace Platform {

class DevLoginPlatform : public LumoLoginPlatform {
public:
    void Init() override;

    std::string GetLoginID() const override { return m_loginID; }
    void SetLoginID(const std::string& id) override;
    std::string GetAccessToken() const override { return "DEV_TOKEN"; }
    std::string GetNation() const override { return "KR"; }
    bool IsGuest() const override { return false; }
    PacketData::LoginPlatform GetLoginPlatformType() override;
    bool IsAdvertiseTerm() const override;
    bool IsAdvertiseNightTerm() const override;
    void SetAdvertisePolicy(bool boxAlert, bool nightAlert) override;
    bool IsAutoLogin() const override;

    void SetLocalPush(bool allow) override;
    bool IsLocalPush() const override;

private:
    std::string m_loginID;
};

}  // namespace Platform
