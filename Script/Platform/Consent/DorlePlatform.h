#pragma once
// Decides how the player may be targeted with adverts, asks him where the law wants it, and keeps his choice for each
// account.
#include "Script/Platform/BasePlatform.h"
#include "Script/Platform/Capabilities.h"
#include "Script/Platform/StandIns/DorleCorex.h"
#include "Script/Session/PlayerPrefsInfo.h"

namespace Platform {

class DorlePlatform : public BasePlatform {
public:
    void Init() override;

    eTypeTargetAD Type_TargetAD() const;  // by the consent SDK's status, else by the player's location
    void Init_ADInfo();                   // loads the account's choice, or makes its first one
    void Save_ADInfo(bool isBetterAD);
    bool ConsentGiven() const;

    Routine<bool> LoadConsentAsync();
    Routine<bool> ManageConsentAsync();  // whether the consent manager has finished
    // The better-ads choice: at login, or when the player flips the option.
    Routine<bool> RequestConsetAsync(bool isLogin);

    ConsentMode GetConsentMode() const { return DorleCorex::Instance().GetConsentMode(); }
    ConsentStatus GetConsentStatus() const;
    PrivacyOptionsRequirementStatus GetPrivacyOptionsRequirementStatus() const;

    // For the console: the SDK's steps, without a result.
    void ManageConsent();
    void LoadConset();
    void RequestConset();

private:
    Routine<bool> AskThroughSdk(bool isLoginCheck);
    Routine<bool> AskThroughGame(bool isLoginCheck);

    PlayerPrefsInfo::TargetADInfo m_TargetADInfo;
    bool bCompleteLoad = false;
};

}  // namespace Platform
