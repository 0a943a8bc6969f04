#include "Script/ClientGameData/AD.h"

#include "Script/ClientGameData/Requests.h"
#include "Script/Data/Rules/CheckSumData.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"

namespace ClientGameData {

// The platform layer reads the other switches of off_client_libs, which block advert adapters, after the login.
void AD::SetData(ConnectAck& answer) {
    if (static_cast<int>(answer.off_client_libs) & static_cast<int>(eOffClientLibs::VerifyChecksum))
        CheckSumData::CheckEnable() = false;
    UpdatInfo(answer.out_game_ads_infos, true);
}

void AD::UpdatInfo(Callback<> onFinish) {
    if (m_isReloadDue) {
        Start(Reload(std::move(onFinish)));
    } else {
        onFinish();
    }
}

void AD::UpdatInfo(std::shared_ptr<PacketData::pd_OutGameAdsInfo> info, bool notify) {
    Login().out_game_ads_infos = Data = std::move(info);
    m_isReloadDue = false;
    m_expiry.Cancel();
    if (Data) m_expiry.Set(Data->expired_at, Call<&AD::OnExpired>(this));
    if (notify) Notify();
}

Routine<> AD::Reload(Callback<> onFinish) {
    const auto answer = co_await AskQuietly(Tcp::Session::Game::OutGameAdsInfoGet());
    if (!answer) co_return;
    UpdatInfo(answer->out_game_ads_infos, false);
    onFinish();
}

void AD::OnExpired() {
    m_isReloadDue = true;
    m_timedOut.Raise();
}

}  // namespace ClientGameData
