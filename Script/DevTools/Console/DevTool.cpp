#include "Script/DevTools/Console/DevTool.h"

#include "Script/Data/FileMgr/KXFileKXT.h"
#include "Script/DevTools/Console/DebugConsole.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "engine/scene/World.h"

namespace {

// One object of the scene holds all tools that have been opened in it.
SceneObject& ToolBox() {
    struct Box {
        Ref<SceneObject> object;
    };
    Ref<SceneObject>& box = Runtime::Current().Service<Box>().object;
    if (!box) box = Create("DevTools");
    return *box;
}

}  // namespace

DevTool* DevTool::Get(std::string_view name) {
    const TypeInfo* type = ToolStart::Find(name) ? FindType(name) : nullptr;
    if (!type) return nullptr;
    const auto find = [type]() -> DevTool* {
        for (Component* part : ToolBox().Components())
            if (TypeOfObject(*part) == type) return static_cast<DevTool*>(part);
        return nullptr;
    };
    if (!find()) type->attach(&ToolBox());
    return find();
}

void DevTool::OpenInConsole(std::string_view name) { KXUIManager::Instance()->OpenUI<DebugConsole>()->ShowTool(name); }

DevEntries DevTool::Entries() {
    const TypeInfo& type = *TypeOfObject(*this);
    const Ref<DevTool> tool = this;
    DevEntries entries;
    AddFields(entries, type, type.toSelf(this), "", Access::Edit);
    if (type.methods.empty()) return entries;
    entries.push_back(DevEntry::Value(
        "Argument of the commands", [tool] { return tool ? tool->m_argument : ""; },
        [tool](const std::string& text) {
            if (tool) tool->m_argument = text;
        }));
    for (const Method& method : type.methods)
        entries.push_back(DevEntry::Command(method.name, [tool, &type, &method] {
            if (tool && tool->Refusal().empty())
                method.call(type.toSelf(tool), {tool->m_argument, ReadFloat(tool->m_argument).value_or(0)});
        }));
    return entries;
}

void DevTool::AddFields(DevEntries& entries, const TypeInfo& type, void* record, const std::string& prefix,
                        Access access) {
    const Ref<DevTool> tool = this;
    for (const Field& field : type.fields) {
        void* value = field.At(record);
        const ValueType* kind = field.type;
        const std::string name = prefix + field.name;
        const bool isEditable = field.column && access == Access::Edit;  // those of MORE_FIELDS are only shown
        if (kind->kind == Kind::Record) {
            AddFields(entries, kind->record(), value, name + ".", isEditable ? Access::Edit : Access::Read);
            continue;
        }
        if (kind->kind == Kind::Handle) {
            entries.push_back(PositionEntry(name, *kind, value));
            continue;
        }
        DevEntry& entry = entries.emplace_back(DevEntry{name, kind});
        entry.read = [=] { return tool ? DevEntry::TextOf(*kind, value) : ""; };
        if (!isEditable) continue;
        entry.write = [=](std::string_view text) {
            return tool && tool->Refusal().empty() && DevEntry::Parse(*kind, value, text) &&
                   (tool->OnEdited(name), true);
        };
    }
}

DevEntry DevTool::PositionEntry(std::string name, const ValueType& handle, void* value) {
    const auto object = [tool = Ref<DevTool>(this), &handle, value] {
        return tool ? dynamic_cast<SceneObject*>(handle.target(value)) : nullptr;
    };
    return DevEntry::Value(
        std::move(name), [object] { return object() ? object()->place.Position() : Vec3(); },
        [object](Vec3 position) {
            if (object()) object()->place.SetPosition(position);
        });
}

void DevTool::WriteToolFile(std::string_view name, std::string_view text) {
    const std::string path = KXFileKXT::PathForDocumentsFile(name);
    if (WriteFile(path, text)) Log("Written: " + path);
}

std::string MatchTool::Refusal() const { return std::string(MatchCheats::Refusal()); }

DESCRIBE(DevTool)
DESCRIBE(MatchTool)
