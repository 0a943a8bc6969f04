#include "Script/ClientGameData/PlayersBoost.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/PlayersStatInfo.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/PlayerPrefsInfo.h"

namespace ClientGameData {

namespace {

// Holds the end time of the card's boost that the player saw last.
std::string SeenKey(const PlayersBoost::BoostInfo& boost) {
    return "NEW_LEVEL_BOOSTING_{0}_" + std::to_string(boost.mPlayerIDN);
}

}  // namespace

void PlayersBoost::SetData(ConnectAck& answer) {
    m_schedule = answer.player_level_boosting_schedule;
    FindRunning();
    mBoostLevel = 0;
    for (const auto& card : answer.players) mBoostLevel = std::max<int>(mBoostLevel, card->Data->player_level);
}

const PlayersBoost::BoostInfo* PlayersBoost::GetBoostInfo(int playerIDN) const {
    auto found = std::ranges::find(mlstCharacters, playerIDN, &BoostInfo::mPlayerIDN);
    return found == mlstCharacters.end() ? nullptr : &*found;
}

bool PlayersBoost::IsNewLevelBoost() const {
    return std::ranges::any_of(mlstCharacters, [](const BoostInfo& boost) {
        return Model<PlayersBaseInfo>().GetPlayerDataByIdn(boost.mPlayerIDN) &&
               PlayerPrefsInfo::GetKeyByAccount(SeenKey(boost)) != KXUtil::TimeToString(boost.mEndTime);
    });
}

void PlayersBoost::SetNewLevelBoost() const {
    for (const BoostInfo& boost : mlstCharacters)
        PlayerPrefsInfo::SetKeyByAccount(SeenKey(boost), {KXUtil::TimeToString(boost.mEndTime)});
}

void PlayersBoost::FindRunning() {
    const DateTime now = ServerTime();
    mlstCharacters.clear();
    m_nextChange.Cancel();
    for (const auto& boost : m_schedule) {
        const DateTime end = boost->GetEndTime();
        if (boost->started_at <= now && now < end) mlstCharacters.push_back({boost->player_idn, end});
        for (DateTime change : {boost->started_at, end})
            if (now < change) m_nextChange.SetIfEarlier(change, Call<&PlayersBoost::OnChanged>(this));
    }
}

void PlayersBoost::OnChanged() {
    FindRunning();
    Model<PlayersBaseInfo>().ApplyBoosts();
    Notify();
    Model<PlayersStatInfo>().Recompute();
}

}  // namespace ClientGameData
