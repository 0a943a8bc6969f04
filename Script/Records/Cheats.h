#pragma once

// Server commands that the developer console offers.

#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace PacketData {
struct pd_CheatCommandInfo;
struct pd_CheatParamInfo;
}  // namespace PacketData

namespace PacketData {

// A node of the tree of server commands.
struct pd_CheatInfoBase : Record {
    std::string title, name;
    FIELDS(title, name)

    virtual bool CanExecute() const { return false; }
    virtual std::shared_ptr<pd_CheatInfoBase> Select(std::string_view name) const;  // none unless there is exactly one
};

struct pd_CheatCategoryInfo : pd_CheatInfoBase {
    std::vector<std::shared_ptr<pd_CheatCommandInfo>> commands;
    FIELDS_AFTER(pd_CheatInfoBase, commands)

    std::shared_ptr<pd_CheatInfoBase> Select(std::string_view name) const override;
};

struct pd_CheatCommandInfo : pd_CheatInfoBase {
    pe_CheatMoveTo MoveTo{};
    bool RequestParam{};
    std::vector<std::shared_ptr<pd_CheatParamInfo>> param_list;
    FIELDS_AFTER(pd_CheatInfoBase, MoveTo, RequestParam, param_list)

    bool CanExecute() const override { return !HasParam() && !RequestParam; }
    std::shared_ptr<pd_CheatInfoBase> Select(std::string_view name) const override;
    bool HasParam() const { return !param_list.empty(); }
};

struct pd_CheatParamInfo : pd_CheatInfoBase {
    std::vector<std::shared_ptr<pd_CheatParamInfo>> param_list;
    FIELDS_AFTER(pd_CheatInfoBase, param_list)

    bool CanExecute() const override { return !HasParam(); }
    std::shared_ptr<pd_CheatInfoBase> Select(std::string_view name) const override;
    bool HasParam() const { return !param_list.empty(); }
};

}  // namespace PacketData
