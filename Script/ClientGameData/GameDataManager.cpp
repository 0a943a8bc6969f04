#include "Script/ClientGameData/GameDataManager.h"

#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/PlayersStatInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Network/Messages/Login.h"

namespace ClientGameData {

namespace {

template<class... Models> void Fill(ConnectAck& answer) {
    (static_cast<BaseData*>(GameDataManager::GetData<Models>())->SetData(answer), ...);
}

}  // namespace

void GameDataManager::SetData(bool bInit, std::shared_ptr<ConnectAck> answer) {
    Instance()->m_answer = answer;
    // A model may read those before it.
    Fill<UserInfo, Goods, PlayersBoost, PlayersStatInfo, PlayersBaseInfo>(*answer);
    if (bInit) Fill<LineUpInfo>(*answer);
}

void GameDataManager::ClearData() {
    if (!IsNull()) Instance()->DropModels();
}

void GameDataManager::OnFrame() {
    for (std::type_index model : std::exchange(m_changed, {})) m_callbacks[model].RaiseEach(LogException);
}

ConnectAck& GameDataManager::StoredAnswer() {
    GameDataManager* manager = Instance();
    return manager ? Require(manager->m_answer) : Runtime::Current().Service<ConnectAck>();
}

void GameDataManager::MarkChanged(std::type_index model) {
    if (!Contains(m_changed, model)) m_changed.push_back(model);
}

// A model's own callback may be what leads here, so the models are freed only after this step.
void GameDataManager::DropModels() {
    for (auto& [type, model] : std::exchange(m_models, {})) {
        model->StopRoutines();
        Runtime::Current().Retire(std::move(model));
    }
    m_changed.clear();
    m_answer = nullptr;
}

}  // namespace ClientGameData
