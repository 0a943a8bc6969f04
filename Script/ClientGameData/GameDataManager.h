#pragma once
// Holds what the client knows of the logged-in account: one model of each class, and the callbacks of the screens that
// follow a model's changes.
//
//   int64_t gold = GameDataManager::GetData<Goods>()->GetGoodsValue(eGoodsType::GOLD);
//   GameDataManager::AddHandle<Goods>(Call<&MoneyUI::Refresh>(this));
#include <typeindex>

#include "Script/ClientGameData/BaseData.h"
#include "Script/Framework/MonoSingleton.h"

namespace ClientGameData {

class GameDataManager : public MonoSingleton<GameDataManager> {
public:
    // Never none: a model is made on first use. Hold it across frames only in a Ref, since every login makes new ones.
    template<std::derived_from<BaseData> T> static T* GetData() {
        GameDataManager* manager = Instance();
        if (!manager) return &Runtime::Current().Service<T>();  // an empty one while the game is taken down
        std::unique_ptr<BaseData>& model = manager->m_models[typeid(T)];
        if (!model) model = std::make_unique<T>();
        return static_cast<T*>(model.get());
    }

    // A callback stays through ClearData and ends with its owner.
    template<std::derived_from<BaseData> T> static void AddHandle(Callback<> action) {
        if (GameDataManager* manager = Instance()) manager->m_callbacks[typeid(T)].Add(std::move(action));
    }
    template<std::derived_from<BaseData> T> static void RemoveHandle(const Callback<>& action) {
        if (!IsNull()) Instance()->m_callbacks[typeid(T)].Remove(action);
    }

    // bInit: the answer is that of a login; otherwise it is the stored one with a reconnection's answer merged in.
    static void SetData(bool bInit, std::shared_ptr<ConnectAck> answer);
    static void ClearData();
    static ConnectAck& StoredAnswer();  // the one that SetData was given; an empty one without a login

    void OnInitialize() override { SetDontDestroy(); }
    void OnFinalize() override { DropModels(); }
    void OnFrame() override;

private:
    friend class BaseData;
    void MarkChanged(std::type_index model);
    void DropModels();

    std::shared_ptr<ConnectAck> m_answer;
    std::unordered_map<std::type_index, std::unique_ptr<BaseData>> m_models;
    std::unordered_map<std::type_index, Event<>> m_callbacks;
    std::vector<std::type_index> m_changed;  // in the order in which they were first marked
};

template<class T> T& Model() { return *GameDataManager::GetData<T>(); }

}  // namespace ClientGameData
