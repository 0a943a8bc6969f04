#pragma once
// The developer console, above all other screens: the latest lines of the log, the options, the tools, and the server's
// commands. F12 opens and closes it for those who may (ConnectInput.h).
#include "Script/DevTools/Console/DevEntry.h"
#include "Script/UI/Framework/BaseUI.h"
#include "engine/ui/Screen.h"

class KeyedList;
namespace PacketData {
struct pd_CheatCommandInfo;
struct pd_CheatParamInfo;
}  // namespace PacketData
namespace engine {
class InputField;
class Label;
}  // namespace engine

// Shows one entry, with the editor that suits its kind.
class DevEntryRow : public ScreenPart {
public:
    void Set(std::shared_ptr<const DevEntry> entry);
    void OnFrame() override;  // the game changes values too

    void OnClick_Run();
    void OnClick_Step(int by);
    void OnSubmit();

    Ref<Label> name, value;
    Ref<InputField> field;
    Ref<SceneObject> run, less, more;
    FIELDS_AFTER(ScreenPart, name, value, field, run, less, more)
    METHODS(OnClick_Run, OnClick_Step, OnSubmit)

private:
    std::shared_ptr<const DevEntry> m_entry;
};

class DebugConsole : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/DebugConsole",
                                            .UIType = eUIType::DoModal,
                                            .IsDontDestroy = true,
                                            .depthGroup = 1990,
                                            .IsCheckBackKey = true};

    void ShowLog();
    void ShowAnalytics();
    void ShowOptions();  // their categories
    void ShowCategory(std::string_view category);
    void ShowTools();
    void ShowTool(std::string_view name);
    void ShowServer();  // the commands that the server offers

    void OnCreate() override;
    void Focus(bool isNew) override;
    void OnFrame() override;

    Ref<Label> heading, log;
    Ref<KeyedList> rows;
    FIELDS(heading, log, rows)
    METHODS(ShowLog, ShowAnalytics, ShowOptions, ShowTools, ShowServer)

private:
    void OnLogin();
    void ShowEntries(std::string_view title, DevEntries entries);
    void ShowLines(std::string_view title, std::vector<std::string> (*lines)());

    using Command = std::shared_ptr<const PacketData::pd_CheatCommandInfo>;
    using Params = std::vector<std::shared_ptr<PacketData::pd_CheatParamInfo>>;
    using Path = std::vector<std::string>;  // the names chosen so far: category, command, parameters
    void Choose(const Command& command, const Path& path);
    void ShowParams(const Command& command, const Path& path, const Params& params);
    void Execute(const Command& command, const Path& path);

    std::vector<std::string> (*m_lines)() = nullptr;  // none while entries show
};
