#include "Script/UI/Profile/UserChange.h"

#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Bridge/TimeLimit.h"
#include "Script/Records/Account.h"

namespace {

Routine<> Renew(Callback<> afterRenewal) {
    constexpr double ConnectionLimitSeconds = 120;
    if (!co_await Platform::Within(ConnectionLimitSeconds, ServerInfo::CanSend)) co_return;
    ServerInfo& session = *ServerInfo::Instance();
    const auto answer = co_await session.ReqRefresh({PacketData::eRefresh::User, PacketData::eRefresh::Quest});
    if (!answer || !answer->user_info) co_return;
    session.MyTeamName = answer->user_info->NickName;
    afterRenewal();
}

}  // namespace

void RenewUserRecord(Callback<> afterRenewal) { ServerInfo::Instance()->Start(Renew(std::move(afterRenewal))); }
