#include "Script/Platform/Sdk/Spare/ZPParams.h"

#include "Script/Platform/Sdk/Constants.h"
#include "Script/Platform/Sdk/ZPKeys.h"

namespace ZormaPlus::Corex {

namespace {

using namespace Constants;
using enum ZPMapBuilder::eForm;

// clang-format off
constexpr ZPMapBuilder::Member RecordMembers[] = {
    {"appId", Params::APP_ID, Number},
    {"appKey", Params::APP_KEY, Text},
    {"appSecret", Params::APP_SECRET, Text},
    {"appVersion", Params::APP_VERSION, Text},
    {"udid", Params::UDID, Text},
    {"accessToken", Params::ACCESS_TOKEN, Text},
    {"checkToken", Params::CHECK_TOKEN, Text},
    {"lumoWebToken", Params::LUMO_WEB_TOKEN, Text},
    {"osVersion", Params::OS_VERSION, Text},
    {"deviceCd", Params::DEVICE_CD, Name},
    {"snsCd", Params::SNS_CD, Name},
    {"locale", Params::LOCALE, Name},
    {"extraInfo", Params::EXTRA_INFO, Text},
    {"deviceToken", Params::DEVICE_TOKEN, Text},
    {"inappId", Params::INAPP_ID, Text},
    {"checkFirst", Params::CHECK_FIRST_YN, YesNo},
    {"receipt", Params::RECEIPT, Text},
    {"productId", Params::PRODUCT_ID, Text},
    {"payId", Params::PAY_ID, Text},
    {"externUserSrl", Params::EXTERN_USER_SRL, Text},
    {"memberId", Params::MEMBER_ID, Text},
    {"memberIds", Params::MEMBERIDS, Text},
    {"member_ids", Params::MEMBER_IDS, Text},
    {"code", Params::CODE, Text},
    {"use", Params::USE, Word},
    {"score", Params::SCORE, Number},
    {"start", Params::START, Number},
    {"size", Params::SIZE, Number},
    {"provider", Params::PROVIDER, TextEvenEmpty},
    {"providerClientId", Params::PROVIDER_CLIENT_ID, Text},
    {"providerUserSrl", Params::PROVIDER_USER_SRL, Text},
    {"providerAccessToken", Params::PROVIDER_ACCESS_TOKEN, Text},
    {"providerRefreshToken", Params::PROVIDER_REFRESH_TOKEN, Text},
    {"appleAuthCode", Params::APPLE_AUTH_CODE, Text},
    {"ad", Params::AD_YN, YesNo},
    {"adNight", Params::AD_NIGHT_YN, YesNo},
    {"chosenMemberId", Params::CHOSEN_MEMBER_ID, Number},
    {"mobSvc", Params::MOB_SVC_YN, YesNo},
    {"privacy", Params::PRIVACY_YN, YesNo},
    {"isForce", Params::IS_FORCE, YesNo},
    {"districtSrl", Params::DISTRICT_SRL, Number},
    {"countrySrl", Params::COUNTRY_SRL, Number},
    {"depth", Params::DEPTH, Number},
    {"agreeMarketing", Params::AGREE_MARKETING_YN, YesNo},
    {"agreeMobileService", Params::AGREE_MOBILE_SERVICE_YN, YesNo},
    {"agreeLumo", Params::AGREE_LUMO_YN, YesNo},
    {"agreePrivary", Params::AGREE_PRIVACY_YN, YesNo},
    {"token", Params::TOKEN, Text},
    {"packageList", Params::PACKAGE_LIST, Text},
    {"option1", Params::OPTION1, Text},
    {"option2", Params::OPTION2, Text},
    {"option3", Params::OPTION3, Text},
    {"option4", Params::OPTION4, Text},
    {"option5", Params::OPTION5, Text},
    {"captcha", Params::CAPTCHA, Text},
    {"feeling", Params::FEELING, Text},
    {"accountSrl", Params::ACCOUNT_SRL, Text},
    {"merge", Params::MERGE_YN, YesNo},
    {"version", Params::VERSION, Text},
    {"platformCd", Params::PLATFORM_CD, Name},
    {"adTermsAgree", Params::AD_TERMS_AGREE_YN, YesNo},
    {"adNightAgree", Params::AD_NIGHT_AGREE_YN, YesNo},
    {"storeId", Params::STOREID, Text},
    {"tid", Params::TID, Text},
    {"userPayload", Params::USERPAYLOAD, Text},
    {"signedData", Params::SIGNEDDATA, Text},
    {"data", Params::DATA, Text},
    {"gameAuth", Params::GAMEAUTH, Text},
    {"referrer", Params::REFERRER, Text},
    {"deviceId", Params::DEVICE_ID, Text},
    {"isReview", Params::IS_REVIEW, Word},
    {"rewardOnly", Params::REWARD_ONLY, Word},
    {"rewardId", Params::REWARD_ID, Text},
    {"snsUserSrl", Params::SNS_USER_SRL, Text},
    {"block", Params::BLOCK, Word},
    {"useYn", Params::USE_YN, Word},
    {"isEditor", Params::EDITOR, WordIfTrue},
    {"releaseymd"},
    {"allow"},
    {"message"},
    {"itemTitle"},
    {"memberCi"},
    {"deleteZp"},
    {"deleteContact"},
    {"trackingId"},
    {"category"},
    {"action"},
};
// clang-format on

}  // namespace

ZPParams::ZPParams() : ZPMapBuilder(RecordMembers) {}

}  // namespace ZormaPlus::Corex
