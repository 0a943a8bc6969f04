#include "Script/ClientGameData/GameDataManager.h"

#include "Script/ClientGameData/AD.h"
#include "Script/ClientGameData/AccountInfo.h"
#include "Script/ClientGameData/Attendance.h"
#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventMode.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/ClientGameData/NewPlayerCardSchedule.h"
#include "Script/ClientGameData/PiggyBank.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/PlayersBoost.h"
#include "Script/ClientGameData/PlayersStatInfo.h"
#include "Script/ClientGameData/PromotionBanner.h"
#include "Script/ClientGameData/ResalePromotionBanner.h"
#include "Script/ClientGameData/RewardSlotBoost.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/ClientGameData/VexorLeague.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Network/Messages/Login.h"

namespace ClientGameData {

namespace {

template<class... Models> void Fill(ConnectAck& answer) {
    (static_cast<BaseData*>(GameDataManager::GetData<Models>())->SetData(answer), ...);
}

}  // namespace

BaseData* GameDataManager::FindOrMake(std::type_index type, std::unique_ptr<BaseData> (*make)()) {
    GameDataManager* manager = Instance();
    // While the game is taken down there is no manager any more, and the caller gets an empty model.
    std::unique_ptr<BaseData>& model = (manager ? manager->m_models : Runtime::Current().Service<Models>())[type];
    if (!model) model = make();
    return model.get();
}

void GameDataManager::AddHandle(std::type_index model, Callback<> action) {
    if (GameDataManager* manager = Instance()) manager->m_callbacks[model].Add(std::move(action));
}

void GameDataManager::RemoveHandle(std::type_index model, const Callback<>& action) {
    if (!IsNull()) Instance()->m_callbacks[model].Remove(action);
}

void GameDataManager::RemoveOwner(const Tracked* owner) {
    if (IsNull()) return;
    for (auto& [model, event] : Instance()->m_callbacks) event.RemoveOwner(owner);
    for (const auto& [type, model] : Instance()->m_models)
        for (const auto& remove : model->m_removals) remove(owner);
}

void GameDataManager::SetData(bool isLogin, std::shared_ptr<ConnectAck> answer) {
    Instance()->m_answer = answer;
    // A model may read those before it.
    Fill<PromotionBanner, ResalePromotionBanner, UserInfo, RewardSlotBoost, NewPlayerCardSchedule, AccountInfo,
         SeasonInfo, EventPromotion, Goods, LinkedPromotionData>(*answer);
    SetCards(*answer);
    Fill<EventMode, AD, VexorLeague, PiggyBank, BundlePackage, WorldClass, Attendance>(*answer);
    if (!isLogin) return;
    Fill<CustomPackage>(*answer);
    GetData<ShopPromotion>()->Req_ShopInfo(true);
    Fill<LineUpInfo>(*answer);
    // The season's chest is shown later, but booked now: the totals in the server's next answers include it.
    if (const auto& chest = answer->season_change_info->chest_info)
        KXUtil::Update_PurchaseItem(chest, eUpdateItem::Default);
}

void GameDataManager::SetCards(ConnectAck& answer) {
    std::erase_if(answer.players, [](const auto& card) { return !card->Data; });
    Fill<PlayersBoost, PlayersStatInfo, PlayersBaseInfo>(answer);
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

template class MonoSingleton<ClientGameData::GameDataManager>;
