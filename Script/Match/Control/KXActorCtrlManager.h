#pragma once
// Holds the controller of each role and hands it its commands.
#include "Script/Match/Control/KXActorCtrl.h"
#include "Script/Match/Control/KXCtrlPort.h"

class KXActorCtrlManager : public Tracked {
public:
    void Initialize() { DeleteAllController(); }
    void CreatePlayMode(bool bAttack);  // the player's side by his controls, the other by the computer
    void CreatePvPPlayMode(bool bAttack);
    void CreateSinglePvPPlayMode(bool bAttack);
    void CreateAIMode();  // the computer plays both
    KXActorCtrl* CreateController(eActorType eType, eCtrlMode eMode);
    KXActorCtrl* GetController(eActorType pKey) const { return m_dicObject[static_cast<size_t>(pKey)].get(); }
    bool IsCreateController(eActorType pObject) const { return GetController(pObject) != nullptr; }
    void DeleteController(eActorType pObject);
    void DeleteAllController();
    KXCtrlPort& Port() { return m_cPort; }  // the player's orders
    void Execute(eActorType pObject, int iCommandID, const KXActorCtrlArgs* pCtrlArgs = nullptr);

private:
    KXCtrlPort m_cPort;
    void Create(eCtrlMode eAttack, eCtrlMode eDefense, eCtrlMode eCatcher);
    std::array<std::unique_ptr<KXActorCtrl>, 6> m_dicObject;  // by role
};
