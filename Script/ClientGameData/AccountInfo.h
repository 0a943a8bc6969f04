#pragma once
// Whether the account is marked for deletion.
#include "Script/ClientGameData/BaseData.h"
#include "Script/ClientGameData/ServerAlarm.h"

namespace ClientGameData {

class AccountInfo : public BaseData {
public:
    enum class eAccountState { None = 0, Deledted = 1 };

    void SetData(ConnectAck& answer) override;
    eAccountState GetAccountState() const {
        return account_deleted_reserve ? eAccountState::Deledted : eAccountState::None;
    }

    // Called once, when a scheduled deletion takes effect.
    void AddHandler_DeleteAccount(Callback<> action) { m_deleted.Add(std::move(action)); }

    int64_t session_duration = 0;
    bool account_deleted_reserve = false;
    DateTime account_deleted_at;

private:
    void OnDeletionDue();

    ServerAlarm m_deletion;
    bool m_deletionAnnounced = false;
    Event<> m_deleted{this};
};

}  // namespace ClientGameData
