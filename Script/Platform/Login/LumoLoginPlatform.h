#pragma once
// The players' login: a thin adapter over the bridge to the platform SDK.
#include "Script/Platform/BasePlatform.h"
#include "Script/Platform/Capabilities.h"

namespace Platform {

class LumoLoginPlatform : public BasePlatform, public IGameLogin, public INotification {
public:
    void Init() override;  // also connects the player's alert options to this adapter

    void Login(OnLogin resultCallback) override;
    std::string GetLoginID() const override;
    std::string GetAccessToken() const override;
    std::string GetNation() const override;
    bool IsGuest() const override;
    PacketData::LoginPlatform GetLoginPlatformType() override;  // for a guest, also stores the guest marker
    void TermOfService() override;
    void PrivacyPolicy() override;
    void PersonalCollect() override;
    bool IsAdvertiseTerm() const override;
    bool IsAdvertiseNightTerm() const override;
    void SetAdvertisePolicy(bool boxAlert, bool nightAlert) override;
    bool IsAutoLogin() const override { return true; }

    void SetLocalPush(bool allow) override;
    bool IsLocalPush() const override;

    void Release() override;
};

}  // namespace Platform
