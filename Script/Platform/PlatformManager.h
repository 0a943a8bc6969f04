#pragma once
// Creates the adapters of the outside services once, keeps them for the life of the app and finds them by class or
// interface. Nobody else holds an adapter.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Platform/BasePlatform.h"

namespace Platform {

class PlatformManager : public MonoSingleton<PlatformManager> {
public:
    static constexpr double InitLimitSeconds = 5;  // an adapter that is not ready by then is switched off

    void Init();  // loads and starts all adapters; does nothing when that has been done
    void LoadPlatform(std::string_view name, bool init);
    void AddPlatform(std::string_view name, std::unique_ptr<BasePlatform> platform, bool init);
    bool CheckInitComplete() const;
    void Release();
    void Release(std::string_view name);

    template<class M> std::vector<M*> GetPlatformAll() const {  // in load order
        std::vector<M*> all;
        for (const auto& platform : m_lstPlatform)
            if (M* wanted = dynamic_cast<M*>(platform.get())) all.push_back(wanted);
        return all;
    }
    template<class M> M* GetPlatform() const {
        const std::vector<M*> all = GetPlatformAll<M>();
        return all.empty() ? nullptr : all.front();
    }

    // The two below never create the manager, so a match without platform services costs nothing.
    template<class M> static M* Find() { return IsNull() ? nullptr : Instance()->GetPlatform<M>(); }
    // Calls every such adapter that is not switched off. What one throws is logged and stops only itself.
    template<class M, class F> static void ForEach(F call) {
        if (IsNull()) return;
        for (M* wanted : Instance()->GetPlatformAll<M>())
            if (auto& platform = dynamic_cast<BasePlatform&>(*wanted); !platform.IsOff())
                Try(platform, [&] { call(*wanted); });
    }

    void OnInitialize() override;
    void OnFinalize() override { Release(); }
    void OnAppPause(bool paused) override;
    void OnQuit() override;

    Callback<const std::string&> m_onLogin;  // for the login scene to call with the login id

private:
    static bool Try(const BasePlatform& platform, const std::function<void()>& call);
    void InitPlatform(BasePlatform& platform);
    static Routine<> LimitInit(Ref<BasePlatform> platform);
    static void SwitchOff(BasePlatform& platform);

    std::vector<std::unique_ptr<BasePlatform>> m_lstPlatform;
    bool mInit = false;

public:
    // Not called by the game itself.
    bool ContainBasePlatform(std::string_view name) const;
};

}  // namespace Platform

extern template class MonoSingleton<Platform::PlatformManager>;
