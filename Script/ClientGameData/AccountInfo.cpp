#include "Script/ClientGameData/AccountInfo.h"

#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

void AccountInfo::SetData(ConnectAck& answer) {
    session_duration = answer.session_duration;
    Tcp::Session::Game::ADEventGet request;  // nothing uses its answer
    request.type = eADEventType::Duration;
    ServerInfo::C2S_Send(request);

    account_deleted_reserve = answer.account_deleted_reserve;
    account_deleted_at = answer.account_deleted_at;
    m_deletion.Cancel();
    if (account_deleted_reserve && !m_deletionAnnounced)
        m_deletion.Set(account_deleted_at, Call<&AccountInfo::OnDeletionDue>(this));
}

void AccountInfo::OnDeletionDue() {
    m_deletionAnnounced = true;
    m_deleted.Raise();
}

}  // namespace ClientGameData
