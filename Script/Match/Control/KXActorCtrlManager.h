#pragma once
// Holds the controller of each role and hands it its commands. It lives as long as the match, while controllers come
// and go, so it also owns the player's port and passes on what the runners report.
#include "Script/Match/Control/KXActorCtrl.h"
#include "Script/Match/Control/KXCtrlPort.h"
#include "Script/Match/Control/SkillControls.h"

class KXActionHitter;
struct EventRunnerParam;

class KXActorCtrlManager : public Tracked {
public:
    void Initialize() { DeleteAllController(); }

    // ---- builders: each replaces all five controllers. isAttacking: the user's team bats.
    void CreatePlayMode(bool isAttacking);  // the user's side by his controls, the other by the computer
    void CreatePvPPlayMode(bool isAttacking);
    void CreateSinglePvPPlayMode(bool isAttacking);
    void CreateAIMode();  // the computer plays both sides
    void CreateSimulMode();
    void CreateOnePlayerPlayMode(bool isAttacking);  // the computer plays all but one runner or fielder of the user's
    // Replaces only the two controllers of the opponent's side. Safe in the middle of a play: the user's orders stay
    // open, and a pitch that is on its way reaches the new batter's controller.
    void ChangeOpponent(bool isAttacking, eCtrlMode mode);

    KXActorCtrl* CreateController(eActorType type, eCtrlMode mode);  // none for a mode without controllers
    KXActorCtrl* GetController(eActorType type) const { return m_dicObject[static_cast<size_t>(type)].get(); }
    bool IsCreateController(eActorType type) const { return GetController(type) != nullptr; }
    void DeleteController(eActorType type);
    void DeleteAllController();
    void Execute(eActorType type, int commandID, const KXActorCtrlArgs* ctrlArgs = nullptr);

    KXCtrlPort& Port() { return m_cPort; }          // the player's orders
    SkillControls& Skills() { return m_skills; }    // the controls that skills add
    void RegeditEventFunc(KXActionHitter* runner);  // the match hears when he reaches or leaves a base

private:
    void OnOrderToShift(const CtrlOrder& order);
    void Create(eCtrlMode attack, eCtrlMode defense, eCtrlMode catcher);
    void OnActionEventToSafe(EventRunnerParam param);
    void OnActionEventToLeave(EventRunnerParam param);
    void OnActionEventToAdd(EventRunnerParam param);
    void OnActionEventToDel(EventRunnerParam param);

    KXCtrlPort m_cPort;
    SkillControls m_skills{m_cPort};
    std::array<std::unique_ptr<KXActorCtrl>, 6> m_dicObject;  // by role
};
