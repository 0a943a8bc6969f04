#pragma once
// Controllers: one for each role on the field. Steps send them numbered commands, and they drive the players of the
// role. The computer's and the player's controllers answer some commands in their own way.
#include "Script/Match/Control/Commands.h"
#include "Script/Match/Control/KXActorCtrlArgs.h"

class KXCtrlPort;

class KXActorCtrl : public Tracked {
public:
    explicit KXActorCtrl(eCtrlMode mode) : m_pCtrlMode(mode) {}
    virtual void InitialController() {}
    virtual void FinalController() {}
    void Execute(int commandID, const KXActorCtrlArgs* ctrlArgs);
    const KXActorCtrlArgs& GetCtrlArgs(int commandID) const;  // those of its last time

protected:
    static KXCtrlPort& Port();                                         // the player's orders
    virtual bool Run(int commandID, const KXActorCtrlArgs& args) = 0;  // false: there is no such command

    // A role answers its commands from a table with one row for each; a command without a handler is refused.
    template<class T, class Command> struct CommandRow {
        Command eCommand;
        void (T::*pHandler)(const KXActorCtrlArgs&);
    };
    template<class T, class Command, size_t Count>
    static constexpr bool ListsAllUpTo(const CommandRow<T, Command> (&rows)[Count], Command last) {
        for (size_t i = 0; i < Count; ++i)
            if (static_cast<size_t>(rows[i].eCommand) != i) return false;
        return rows[Count - 1].eCommand == last;
    }
    template<class T, class Command, size_t Count> static bool
    RunOf(T* ctrl, const CommandRow<T, Command> (&rows)[Count], int commandID, const KXActorCtrlArgs& args) {
        if (commandID < 0 || static_cast<size_t>(commandID) >= Count || !rows[commandID].pHandler) return false;
        (ctrl->*rows[commandID].pHandler)(args);
        return true;
    }

private:
    eCtrlMode m_pCtrlMode;
    std::vector<KXActorCtrlArgs> m_dicCtrlArgs;  // by command
};
