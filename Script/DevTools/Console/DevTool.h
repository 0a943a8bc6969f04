#pragma once
// A developer's tool: a component without a screen of its own. The console shows its FIELDS as rows to edit, its
// MORE_FIELDS as rows to read, and its METHODS as buttons. A handle of an object shows its position. DEV_TOOL(Class,
// Match) at the end of its source lists it in the console and names the scene that ./play --tool starts for it
// (ToolStart::Scene).
#include "Script/App/ToolStart.h"
#include "Script/DevTools/Console/DevEntry.h"
#include "engine/scene/Component.h"

class DevTool : public Component {
public:
    FIELDS()

    virtual void OnEdited(std::string_view /*field*/) {}  // by the console; a field of a record is "record.field"
    virtual std::string Refusal() const { return {}; }    // why it can't work just now; the console shows that instead

    virtual DevEntries Entries();  // they do nothing once the tool is gone, or while it refuses

    // The tool of this class in the running scene, added if need be. None when there is no such tool.
    static DevTool* Get(std::string_view name);
    static void OpenInConsole(std::string_view name);

protected:
    // Writes a file into the player's folder and logs where it is.
    static void WriteToolFile(std::string_view name, std::string_view text);

private:
    enum class Access { Read, Edit };
    void AddFields(DevEntries& entries, const TypeInfo& type, void* record, const std::string& prefix, Access access);
    DevEntry PositionEntry(std::string name, const ValueType& handle, void* value);

    std::string m_argument;  // for the methods that take one
};

// A tool that writes into the running match. It is added to the scene even when it refuses.
class MatchTool : public DevTool {
public:
    FIELDS_AFTER(DevTool)
    std::string Refusal() const override;
};

#define DEV_TOOL(T, stage, ...)                                                                                        \
    DESCRIBE(T)                                                                                                        \
    [[maybe_unused]] static const bool DESCRIBE_NAME_(tool_, __COUNTER__) =                                            \
        ToolStart::Register({#T, ToolStart::Scene::stage, DevTool::OpenInConsole, __VA_ARGS__});
