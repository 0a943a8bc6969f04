#pragma once
// The main lobby's door to the ranked mode, with the season's time left. It checks the limits of entry, fetches the
// mode's state and opens its lobby. It is hidden while the league is closed.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
class StateLooks;
}  // namespace engine

class VexorLeagueLobbyButton : public ScreenPart {
public:
    NAMED_ENUM(E_STATE, Lobby_Idle = 0, Vexor_Lock, Vexor_Unlock, Vexor_Reward, VexorOpen_On, VexorOpen_Ready,
               Vexor_Beta_Lock)
    enum E_OPEN_STATE { None = 0, PichterCount = 1, League = 2 };  // a set of bits: the limits that are not met
    struct Situation {
        int limits = None;
        bool isOnSeason = false, isCalculating = false, isBeta = false, hasReward = false, isFirstEnter = false;
    };

    static E_STATE GetState(const Situation& now);
    static int CheckOpenLimit();
    E_STATE State() const { return m_State; }

    void Focus();  // with the lobby's
    void OutFocus();
    void OnClick_VexorLeague();

    Ref<Label> m_label_RemainingTime;
    Ref<StateLooks> m_Animator;  // with a look for each state
    Ref<SceneObject> m_goBeta;
    FIELDS_AFTER(ScreenPart, m_label_RemainingTime, m_Animator, m_goBeta)
    METHODS(OnClick_VexorLeague)

private:
    static Situation Now();
    void OnRefresh();
    void SetAniState(E_STATE state);
    Routine<> co_Timer();
    Routine<> co_Process();

    E_STATE m_State = E_STATE::Lobby_Idle;
    RoutineHandle m_timer, m_entry;
};
