#pragma once
// The register of screens. A line in a screen's source gives it its picture (./play --screen NAME) and its place in the
// test that opens all screens:
//
//   SCREEN(Shop)
//   SCREEN(CardInfoPopup, [](CardInfoPopup& popup) { popup.Set(...); })
//   SCREEN_STATE(GiftBoxUI, empty, [] { ... })                           // named GiftBoxUI.empty
//   SAMPLE("PopupCenterToast.long", [] { ... })                          // opens whatever it likes
//
// A step without a parameter runs before the screen opens and may change the sample account; a step that takes the
// screen runs afterwards. Steps run between frames, so they may step the loop themselves, for instance until an answer
// has come: while (ServerInfo::IsWaiting()) TheLoop().Step();
#include "Script/UI/Framework/KXUIManager.h"
#include "engine/scene/Loop.h"

struct ScreenSample {
    // What runs before `open`, beside the sample account. Relay and Ranked are matches against the server's computer.
    enum class Stage { Lobby, Match, Practice, Tutorial, Relay, Ranked };

    std::string_view name;
    std::function<void()> open;
    Stage stage = Stage::Lobby;

    static bool Register(ScreenSample sample);
    static const std::vector<ScreenSample>& All();  // sorted by name
    static const ScreenSample* Find(std::string_view name);

    template<class T, class... Step> static void Open(Step... steps) {
        const auto run = [](auto step, auto&... screen) {
            if constexpr (requires { step(screen...); }) step(screen...);
        };
        (run(steps), ...);
        if ([[maybe_unused]] T* screen = KXUIManager::Instance()->OpenUI<T>()) (run(steps, *screen), ...);
        static_assert(((std::is_invocable_v<Step> || std::is_invocable_v<Step, T&>)&&...));
        static_cast<void>(run);
    }
};

#define SAMPLE(name, ...)                                                                                              \
    [[maybe_unused]] static const bool DESCRIBE_NAME_(sample_, __COUNTER__) =                                          \
        ScreenSample::Register({name, __VA_ARGS__});
#define SCREEN(T, ...) SAMPLE(#T, [] { ScreenSample::Open<T>(__VA_ARGS__); })
#define SCREEN_STATE(T, state, ...) SAMPLE(#T "." #state, [] { ScreenSample::Open<T>(__VA_ARGS__); })
