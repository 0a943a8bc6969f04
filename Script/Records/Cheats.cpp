#include "Script/Records/Cheats.h"

#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_CheatInfoBase)
DESCRIBE(PacketData::pd_CheatCategoryInfo)
DESCRIBE(PacketData::pd_CheatCommandInfo)
DESCRIBE(PacketData::pd_CheatParamInfo)

namespace PacketData {

namespace {
template<class T>
std::shared_ptr<pd_CheatInfoBase> OnlyOne(const std::vector<std::shared_ptr<T>>& list, std::string_view name) {
    std::shared_ptr<pd_CheatInfoBase> found;
    for (const auto& entry : list) {
        if (!entry || entry->name != name) continue;
        if (found) return nullptr;
        found = entry;
    }
    return found;
}
}  // namespace

std::shared_ptr<pd_CheatInfoBase> pd_CheatInfoBase::Select(std::string_view) const { return nullptr; }
std::shared_ptr<pd_CheatInfoBase> pd_CheatCategoryInfo::Select(std::string_view wanted) const {
    return OnlyOne(commands, wanted);
}
std::shared_ptr<pd_CheatInfoBase> pd_CheatCommandInfo::Select(std::string_view wanted) const {
    return OnlyOne(param_list, wanted);
}
std::shared_ptr<pd_CheatInfoBase> pd_CheatParamInfo::Select(std::string_view wanted) const {
    return OnlyOne(param_list, wanted);
}

}  // namespace PacketData
