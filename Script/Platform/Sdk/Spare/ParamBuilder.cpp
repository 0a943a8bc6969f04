#include "Script/Platform/Sdk/Spare/ParamBuilder.h"

#include "Script/Platform/Sdk/Constants.h"
#include "Script/Platform/Sdk/ZPKeys.h"

namespace ZormaPlus::Corex {

namespace {

using namespace Constants;
using enum ZPMapBuilder::eForm;

// clang-format off
constexpr ZPMapBuilder::Member RequestMembers[] = {
    {"AppId", Params::APP_ID, Text},
    {"AppKey", Params::APP_KEY, Text},
    {"AppSecret", Params::APP_SECRET, Text},
    {"AppVersion", Params::APP_VERSION, Text},
    {"Udid", Params::UDID, Text},
    {"AccessToken", Params::ACCESS_TOKEN, Text},
    {"Email", Params::EMAIL, Text},
    {"Password", Params::PASSWORD, Text},
    {"OsVersion", Params::OS_VERSION, Text},
    {"DeviceCd", Params::DEVICE_CD, Name},
    {"Locale", Params::LOCALE, Name},
    {"ExtraInfo", Params::EXTRA_INFO, Text},
    {"DeviceToken", Params::DEVICE_TOKEN, Text},
    {"InappId", Params::INAPP_ID, Text},
    {"CheckFirst", Params::CHECK_FIRST_YN, YesNo},
    {"Receipt", Params::RECEIPT, Text},
    {"ProductId", Params::PRODUCT_ID, Text},
    {"PayId", Params::PAY_ID, Text},
    {"ExternAccessToken", Params::EXTERN_ACCESS_TOKEN, Text},
    {"MemberId", Params::MEMBER_ID, Text},
    {"MemberIds", Params::MEMBERIDS, Text},
    {"Member_Ids", Params::MEMBER_IDS, Text},
    {"Allow", Params::ALLOW, Word},
    {"Message", Params::MESSAGE, Text},
    {"Nickname", Params::NICKNAME, Text},
    {"ProfileImgUrl", Params::PROFILE_IMG_URL, Text},
    {"PhoneNumber", Params::PHONE_NUMBER, Text},
    {"Code", Params::CODE, Text},
    {"Use", Params::USE, Word},
    {"AppFriendOnly", Params::APP_FRIEND_ONLY, Digit},
    {"ZPFriendOnly", Params::ZP_FRIEND_ONLY, YesNo},
    {"Score", Params::SCORE, Number},
    {"ItemTitle"},
    {"Start", Params::START, Number},
    {"Size", Params::SIZE, Number},
    {"NewFriend", Params::NEW_FRIEND, YesNo},
    {"Provider", Params::PROVIDER, Name},
    {"ProviderClientId", Params::PROVIDER_CLIENT_ID, Text},
    {"ProviderUserSrl", Params::PROVIDER_USER_SRL, Text},
    {"ProviderAccessToken", Params::PROVIDER_ACCESS_TOKEN, Text},
    {"ProviderRefershToken", Params::PROVIDER_REFRESH_TOKEN, Text},
    {"Ci", Params::CI, Text},
    {"CiIssueDate", Params::CI_ISSUE_DATE, Text},
    {"Ad", Params::AD_YN, YesNo},
    {"AdNight", Params::AD_NIGHT_YN, YesNo},
    {"MemberCi", Params::MEMBER_CI, Text},
    {"ChosenMemberId", Params::CHOSEN_MEMBER_ID, Number},
    {"MobSvc", Params::MOB_SVC_YN, YesNo},
    {"Privacy", Params::PRIVACY_YN, YesNo},
    {"Offline", Params::OFFLINE, Text},
    {"IsForce", Params::IS_FORCE, YesNo},
    {"Gender", Params::GENDER, Text},
    {"DistrictSrl", Params::DISTRICT_SRL, Number},
    {"CountrySrl", Params::COUNTRY_SRL, Number},
    {"Depth", Params::DEPTH, Number},
};
// clang-format on

}  // namespace

ParamBuilder::ParamBuilder() : ZPMapBuilder(RequestMembers) {
    Set("DeviceCd", DeviceCd::IPHONE).Set("Locale", Locale::KR);
}
ParamBuilder::ParamBuilder(std::string_view accessToken) : ParamBuilder() { Set("AccessToken", accessToken); }
ParamBuilder::ParamBuilder(std::string_view appId, std::string_view appKey, std::string_view appSecret)
    : ParamBuilder() {
    Set("AppId", appId).Set("AppKey", appKey).Set("AppSecret", appSecret);
}

}  // namespace ZormaPlus::Corex
