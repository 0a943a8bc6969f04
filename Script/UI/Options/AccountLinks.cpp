#include "Script/UI/Options/AccountLinks.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Login/FacebookPlatform.h"
#include "Script/Platform/Login/SNSLoginManager.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Platform/Sdk/ZPPlugController.h"
#include "Script/Records/Account.h"
#include "Script/Session/AppInfo.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Notices/PopupBigNPC.h"
#include "engine/data/Preferences.h"

using namespace Tcp::Session::Game;
using Platform::FacebookPlatform;

namespace {

FacebookPlatform& Social() { return *Platform::PlatformManager::Find<FacebookPlatform>(); }

void AnnounceChange() {
    EventManager::Instance().TriggerEvent(OnChangeProfileIcon());
    EventManager::Instance().TriggerEvent(OnAccountNoticesChanged());
}

Routine<> TakeOverLink(std::string linkID) {
    ServerInfo& session = *ServerInfo::Instance();
    auto& link = *session.m_ConnectAck->activated_platform.emplace_back(std::make_shared<pd_PlatformData>());
    link.platform = LoginPlatform::Facebook;
    link.platform_id = linkID;
    session.SetFacebookIcon();
    const Answer<std::string> name;
    Social().GetFacebookName({&session, "OnName", [name](const std::string& text) { name.Set(text); }});
    session.SetFacebookName(co_await name);
    AnnounceChange();
}

// The link belongs to another account. True when the player keeps this one, which then has the link.
Routine<bool> ChooseAccount(std::string linkID, pd_PlatformAccount other) {
    const std::string text = Format(KFSLocalization::Get("AccountLink_OtherTeam"), other.nickname, other.user_level);
    const auto choice = co_await KXUIManager::Instance()->OpenUI<PopupBigNPC>()->IShow_TwoButton(
        Extensions::Get(eString::Popup_AccountChange_Facebook), text, KFSLocalization::Get("AccountLink_BT_Other"),
        KFSLocalization::Get("AccountLink_BT_This"));
    if (choice == PopupBigNPC::eReturnType::NONE) co_return false;
    const bool takesOther = choice == PopupBigNPC::eReturnType::YES;

    PlatformAccountSelect request;
    request.platform = LoginPlatform::Facebook;
    request.platform_id = linkID;
    request.account_idx = takesOther ? other.account_idx : ServerInfo::Instance()->AccountIdx;
    if (!co_await ServerInfo::IC2S_Send(request)) co_return false;
    if (takesOther) KXUtil::MoveToLogin();
    co_return !takesOther;
}

void ForgetSocialLogin() {
    Social().Logout();
    Social().SetFaceBookUserID({});
}

}  // namespace

Routine<> AccountLinks::ConnectSocial() {
    const std::string before = Social().FacebookUserID;
    const std::string linkID = co_await Social().LoginAsync();
    if (linkID.empty() || linkID == before) co_return;  // a failed login answers the old id

    PlatformRegist request;
    request.platform = LoginPlatform::Facebook;
    request.platform_id = linkID;
    request.bundle_identifier = AppInfo::Identifier;
    request.device_info = ServerInfo::GetDeviceInfo();
    request.advertising_id = ServerInfo::GetAdvertisingID();
    const auto answer = co_await ServerInfo::IC2S_Send(request);

    bool isLinked = answer && answer->result == pe_PlatformResult::Success;
    if (answer && answer->result == pe_PlatformResult::OtherAccountRegist && answer->account)
        isLinked = co_await ChooseAccount(linkID, *answer->account);
    const auto stored = ServerInfo::Instance()->m_ConnectAck;
    if (!isLinked || !stored) co_return ForgetSocialLogin();  // so that the same code can be tried again
    if (answer->get_reward) stored->is_gift_notify = GiftNotiType::Gift;
    co_await TakeOverLink(linkID);
}

Routine<> AccountLinks::DisconnectSocial() {
    co_await ServerInfo::Instance()->CoRevokeFacebook(Social().FacebookUserID);
    if (SNSLoginManager::Instance()->IsLoginFacebook()) co_return;
    ForgetSocialLogin();
    AnnounceChange();
}

Routine<> AccountLinks::SwitchApple() {
    SNSLoginManager& links = *SNSLoginManager::Instance();
    const Answer<bool> ended;
    const SNSLoginManager::OnConnected connected(&links, "OnConnected", [ended](const auto&) { ended.Set(true); });
    const Callback<> failed(&links, "OnFailed", [ended] { ended.Set(false); });
    if (links.IsLoginApple()) {
        links.RevokeSignInWithApple({&links, "OnRevoked", [ended](bool done) { ended.Set(done); }});
    } else if (ThePreferences().Has(SNSLoginManager::APPLE_USER_ID_KEY)) {
        links.QuickConnectSignInWithApple(connected, failed);
    } else {
        links.ConnectSignWithApple(connected, failed);
    }
    co_await ended;
}

Routine<> AccountLinks::ConnectPlayAccount() {
    const auto result = co_await ZormaPlus::Corex::ZPPlugController::Instance().Ask("LoginByGamePlayIdGuest");
    const JsonValue& member = result.json["value"]["member"];
    LumoSDKObject& sdk = *LumoSDKObject::Instance();
    if (result.success) {
        sdk.IsGuest = member["is_guest_login"].Text() == "true";
        if (member["member_id"].Text() != sdk.LumoSDKMemberID) co_return KXUtil::MoveToLogin();
    }
    if (sdk.IsGuest) PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get("AccountLink_NoPlayAccount"));
}
