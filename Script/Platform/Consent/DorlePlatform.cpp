#include "Script/Platform/Consent/DorlePlatform.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Consent/RequestAuth.h"
#include "Script/Platform/PlatformScreens.h"

namespace Platform {

namespace {

constexpr std::string_view OptInCountries[] = {
    "AT", "BE", "BG", "HR", "CY", "CZ", "DK", "EE", "FI", "FR", "DE", "GR", "HU", "IS", "IE", "IT", "LV",
    "LI", "LT", "LU", "MT", "NL", "NO", "PL", "PT", "RO", "ES", "SE", "SK", "SI", "CH", "GB", "AD", "AX",
    "BR", "CA", "CO", "GF", "GG", "GI", "GP", "JE", "MQ", "YT", "MC", "RE", "MF", "TH", "TR"};
constexpr std::string_view OptOutStates[] = {"CA", "UT", "VA", "CO", "CT", "OR", "TX", "DE",
                                             "MN", "MT", "NE", "NH", "NJ", "TN", "MD"};
constexpr std::string_view OptOutCountries[] = {"AR", "EG", "IN", "ID", "MY", "MX", "PH", "SA", "ZA", "VN"};

bool Lists(std::span<const std::string_view> codes, std::string_view code) {
    return std::ranges::count(codes, code) > 0;
}

void LogConsent(std::string_view text) { KXUtil::Log(eLOG_TITLE::DORLE, text, eLOG_STYLE::LOG); }

Routine<bool> AwaitLoad() {
    const DorleCorex::Outcome failure = co_await DorleCorex::Instance().LoadConsent();
    Log(failure ? Format("Callback: Consent Failed to load with error: {0} - {1}", failure->code, failure->text)
                : "Callback: Consent Loaded!");
    co_return !failure;
}

// Whether the dialog has finished, whatever the player chose in it.
Routine<bool> AwaitDialog(Routine<DorleCorex::Outcome> dialog) {
    const DorleCorex::Outcome failure = co_await dialog;
    Log(failure ? Format("Callback: Consent failed with error: {0} - {1}", failure->code, failure->text)
                : Format("Callback: Was consent given: {0}", DorleCorex::Instance().GetConsentValue()));
    co_return !failure;
}

struct InputBlock {
    InputBlock() { PlatformScreens::Now().SetActiveInput(false); }
    ~InputBlock() {
        if (!Runtime::Current().Quitting()) PlatformScreens::Now().SetActiveInput(true);
    }
};

}  // namespace

void DorlePlatform::Init() {
    m_Init = true;
    Log("[DorlePlatform] Init");
    DorleCorex::Instance().Setup(false);
}

eTypeTargetAD DorlePlatform::Type_TargetAD() const {
    const ConsentStatus status = GetConsentStatus();
    if (status == ConsentStatus::Required || status == ConsentStatus::Obtained) return eTypeTargetAD::OptIn_CMP;
    const LumoSDKObject::IPLocationInfo& location = LumoSDKObject::Instance()->IPLocation;
    if (Lists(OptInCountries, location.Nation)) return eTypeTargetAD::OptIn_QuillBar;
    const bool mayOptOut =
        location.Nation == "US" ? Lists(OptOutStates, location.Region) : Lists(OptOutCountries, location.Nation);
    return mayOptOut ? eTypeTargetAD::OptOut_QuillBar : eTypeTargetAD::OptOut;
}

void DorlePlatform::Init_ADInfo() {
    if (const auto stored = PlayerPrefsInfo::GetInfoByAccount<PlayerPrefsInfo::TargetADInfo>()) {
        m_TargetADInfo = *stored;
        return;
    }
    const bool mustAsk = Type_TargetAD() == eTypeTargetAD::OptIn_QuillBar;
    m_TargetADInfo.IsCheckLoginBetterAD = !mustAsk;
    Save_ADInfo(!mustAsk);
}

void DorlePlatform::Save_ADInfo(bool isBetterAD) {
    m_TargetADInfo.IsBetterAD = isBetterAD;
    PlayerPrefsInfo::SetInfoByAccout(m_TargetADInfo);
}

bool DorlePlatform::ConsentGiven() const {
    return Type_TargetAD() == eTypeTargetAD::OptIn_CMP ? DorleCorex::Instance().GetConsentValue()
                                                       : m_TargetADInfo.IsBetterAD;
}

Routine<bool> DorlePlatform::LoadConsentAsync() {
    if (bCompleteLoad) co_return true;
    if (!co_await AwaitLoad()) co_return false;
    bCompleteLoad = true;
    const DorleCorex& sdk = DorleCorex::Instance();
    const int mode = RequestAuth::GetConsent(sdk.GetConsentMode());
    LogConsent(Format("isConsentGiven :{0}", sdk.GetConsentValue()));
    LogConsent(Format("consentStatus :{0}", sdk.GetConsentStatus()));
    LogConsent(Format("privacyOptionsRequirementStatus :{0}", sdk.GetPrivacyOptionsRequirementStatus()));
    LogConsent("encodedTCStr :" + sdk.GetEncodedTCString());
    LogConsent(Format("consentMode :{0}", mode));
    Log("[DorlePlatform] ManageConsent");
    Log(Format("[DorlePlatform] consentMode :{0}", mode));
    co_return true;
}

Routine<bool> DorlePlatform::ManageConsentAsync() { return AwaitDialog(DorleCorex::Instance().ManageConsent()); }

Routine<bool> DorlePlatform::RequestConsetAsync(bool isLogin) {
    const eTypeTargetAD type = Type_TargetAD();
    Log("RequestConsetAsync : " + NameOf(type));
    switch (type) {
    case eTypeTargetAD::OptIn_CMP: co_return co_await AskThroughSdk(isLogin);
    case eTypeTargetAD::OptIn_QuillBar:
    case eTypeTargetAD::OptOut_QuillBar: co_return co_await AskThroughGame(isLogin);
    default: co_return true;
    }
}

// A finished dialog is not yet a consent: the answer is what the player chose in it.
Routine<bool> DorlePlatform::AskThroughSdk(bool isLoginCheck) {
    DorleCorex& sdk = DorleCorex::Instance();
    std::optional<InputBlock> block;
    if (!isLoginCheck) block.emplace();
    const bool finished = co_await AwaitDialog(isLoginCheck ? sdk.RequestConsentIfRequired() : sdk.ManageConsent());
    if (!finished) co_return false;
    co_return sdk.GetConsentValue();
}

Routine<bool> DorlePlatform::AskThroughGame(bool isLoginCheck) {
    Log(ToJson(m_TargetADInfo, JsonForm::LogAll));
    if (isLoginCheck) {
        if (std::exchange(m_TargetADInfo.IsCheckLoginBetterAD, true)) co_return m_TargetADInfo.IsBetterAD;
        co_return co_await PlatformScreens::Now().AskBetterAds();
    }
    if (!m_TargetADInfo.IsBetterAD) co_return true;  // switching better ads on needs no confirmation
    const Question switchOff{Extensions::Get(eString::Option_BT_TargetAds_Popup_Title),
                             Extensions::Get(eString::Option_BT_TargetAds_Popup_Main),
                             Extensions::Get(eString::Option_BT_TargetAds_Popup_BT1),
                             Extensions::Get(eString::Option_BT_TargetAds_Popup_BT2)};
    co_return !co_await PlatformScreens::Now().Ask(switchOff);
}

ConsentStatus DorlePlatform::GetConsentStatus() const {
    const ConsentStatus status = DorleCorex::Instance().GetConsentStatus();
    LogConsent(NameOf(status));
    return status;
}

PrivacyOptionsRequirementStatus DorlePlatform::GetPrivacyOptionsRequirementStatus() const {
    const PrivacyOptionsRequirementStatus status = DorleCorex::Instance().GetPrivacyOptionsRequirementStatus();
    LogConsent(NameOf(status));
    return status;
}

void DorlePlatform::ManageConsent() {
    LogConsent("ManageConsent");
    Run(ManageConsentAsync());
}

void DorlePlatform::LoadConset() {
    LogConsent("LoadConset");
    Run(AwaitLoad());
}

void DorlePlatform::RequestConset() {
    LogConsent("RequestConset");
    Run(AwaitDialog(DorleCorex::Instance().RequestConsentIfRequired()));
}

}  // namespace Platform
