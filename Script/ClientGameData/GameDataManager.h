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
        return static_cast<T*>(
            FindOrMake(typeid(T), []() -> std::unique_ptr<BaseData> { return std::make_unique<T>(); }));
    }

    // A callback stays through ClearData and ends with its owner.
    template<std::derived_from<BaseData> T> static void AddHandle(Callback<> action) {
        AddHandle(typeid(T), std::move(action));
    }
    template<std::derived_from<BaseData> T> static void RemoveHandle(const Callback<>& action) {
        RemoveHandle(typeid(T), action);
    }
    // Takes off all handlers of that owner, also those that he gave to a model's own events (AddHandler_...).
    static void RemoveOwner(const Tracked* owner);

    // isLogin: the answer is that of a login; otherwise it is the stored one with a reconnection's answer merged in.
    static void SetData(bool isLogin, std::shared_ptr<ConnectAck> answer);
    static void SetCards(ConnectAck& answer);  // the models that read its cards
    static void ClearData();
    static ConnectAck& StoredAnswer();  // the one that SetData was given; an empty one without a login

    void OnInitialize() override { SetDontDestroy(); }
    void OnFinalize() override { DropModels(); }
    void OnFrame() override;

private:
    friend class BaseData;
    using Models = std::unordered_map<std::type_index, std::unique_ptr<BaseData>>;
    static BaseData* FindOrMake(std::type_index type, std::unique_ptr<BaseData> (*make)());
    static void AddHandle(std::type_index model, Callback<> action);
    static void RemoveHandle(std::type_index model, const Callback<>& action);
    void MarkChanged(std::type_index model);
    void DropModels();

    std::shared_ptr<ConnectAck> m_answer;
    Models m_models;
    std::unordered_map<std::type_index, Event<>> m_callbacks;
    std::vector<std::type_index> m_changed;  // in the order in which they were first marked
};

template<class T> T& Model() { return *GameDataManager::GetData<T>(); }

}  // namespace ClientGameData

extern template class MonoSingleton<ClientGameData::GameDataManager>;
