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

    // ---- builders: each replaces all five controllers. bAttack: the user's team bats.
    void CreatePlayMode(bool bAttack);  // the user's side by his controls, the other by the computer
    void CreatePvPPlayMode(bool bAttack);
    void CreateSinglePvPPlayMode(bool bAttack);
    void CreateAIMode();  // the computer plays both sides
    void CreateSimulMode();
    void CreateOnePlayerPlayMode(bool bAttack);  // the computer plays all but one runner or fielder of the user's
    // Replaces only the two controllers of the opponent's side. Safe in the middle of a play: the user's orders stay
    // open, and a pitch that is on its way reaches the new batter's controller.
    void ChangeOpponent(bool bAttack, eCtrlMode eMode);

    KXActorCtrl* CreateController(eActorType eType, eCtrlMode eMode);  // none for a mode without controllers
    KXActorCtrl* GetController(eActorType pKey) const { return m_dicObject[static_cast<size_t>(pKey)].get(); }
    bool IsCreateController(eActorType pObject) const { return GetController(pObject) != nullptr; }
    void DeleteController(eActorType pObject);
    void DeleteAllController();
    void Execute(eActorType pObject, int iCommandID, const KXActorCtrlArgs* pCtrlArgs = nullptr);

    KXCtrlPort& Port() { return m_cPort; }           // the player's orders
    SkillControls& Skills() { return m_skills; }     // the controls that skills add
    void RegeditEventFunc(KXActionHitter* pRunner);  // the match hears when he reaches or leaves a base

private:
    void OnOrderToShift(const CtrlOrder& cOrder);
    void Create(eCtrlMode eAttack, eCtrlMode eDefense, eCtrlMode eCatcher);
    void OnActionEventToSafe(EventRunnerParam param);
    void OnActionEventToLeave(EventRunnerParam param);
    void OnActionEventToAdd(EventRunnerParam param);
    void OnActionEventToDel(EventRunnerParam param);

    KXCtrlPort m_cPort;
    SkillControls m_skills{m_cPort};
    std::array<std::unique_ptr<KXActorCtrl>, 6> m_dicObject;  // by role
};
