#pragma once
// Controllers: one for each role on the field. Steps send them numbered commands, and they drive the players of the
// role. The computer's and the player's controllers answer some commands in their own way.
#include "Script/Match/Control/Commands.h"
#include "Script/Match/Control/KXActorCtrlArgs.h"

class KXActorCtrl : public Tracked {
public:
    explicit KXActorCtrl(eCtrlMode pMode) : m_pCtrlMode(pMode) {}
    virtual void InitialController() {}
    virtual void FinalController() {}
    void Execute(int iCommandID, const KXActorCtrlArgs* pCtrlArgs);
    const KXActorCtrlArgs& GetCtrlArgs(int iCommandID) const;  // those of its last time

protected:
    virtual bool Run(int iCommandID, const KXActorCtrlArgs& CtrlArgs) = 0;  // false: there is no such command

    // Runs the operation that the role's list has for a command.
    template<class T, size_t Count> static bool RunOf(T* pCtrl, void (T::*const (&list)[Count])(const KXActorCtrlArgs&),
                                                      int iCommandID, const KXActorCtrlArgs& CtrlArgs) {
        if (iCommandID < 0 || static_cast<size_t>(iCommandID) >= Count || !list[iCommandID]) return false;
        (pCtrl->*list[iCommandID])(CtrlArgs);
        return true;
    }

private:
    eCtrlMode m_pCtrlMode;
    std::vector<KXActorCtrlArgs> m_dicCtrlArgs;  // by command
};
