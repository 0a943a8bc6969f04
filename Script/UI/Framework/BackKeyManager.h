#pragma once
// A stack of actions that open screens push; the device's back key runs the newest.
#include "Script/Framework/MonoSingleton.h"

namespace engine {
struct WindowEvent;
}

class BackKeyManager : public MonoSingleton<BackKeyManager> {
public:
    // The back key does nothing while one lives.
    class Hold {
    public:
        Hold();
        ~Hold();
        Hold(const Hold&) = delete;

    private:
        Ref<BackKeyManager> m_manager;
    };

    void OnInitialize() override { SetDontDestroy(); }

    void Add_BackKeyAction(Callback<> action);  // nothing when it is there already
    void Del_BackKeyAction(bool all);           // all, or the newest
    void Del_BackKeyAction(const Callback<>& action);
    static void Del_BackKeyActionOf(const Tracked* owner);  // also while the game ends, when there is no manager
    void OnBackKey();                                       // runs the newest action whose screen is in front
    void OnWindowEvent(const WindowEvent& event);

    bool Dont_Exute() const { return m_holds > 0; }

    bool Active = true;  // false while the screens take no input

private:
    int m_holds = 0;
    std::vector<Callback<>> m_listAction;  // oldest first; an action stays until its screen takes it off
};

// The positions of the moving touches, for the developers' touch display.
class KXInputSTG : public MonoSingleton<KXInputSTG> {
public:
    void OnInitialize() override { SetDontDestroy(); }
    void OnWindowEvent(const WindowEvent& event);
    OrderedMap<int, Vec2> m_dicTouchMove;  // by finger
};

extern template class MonoSingleton<BackKeyManager>;

extern template class MonoSingleton<KXInputSTG>;
