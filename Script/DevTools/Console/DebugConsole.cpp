#include "Script/DevTools/Console/DebugConsole.h"

#include "Script/DevTools/Console/DebugEntries.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ConnectInput.h"
#include "Script/UI/Framework/RecentLog.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/KeyedList.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

// ---- a row

void DevEntryRow::Set(std::shared_ptr<const DevEntry> entry) {
    m_entry = std::move(entry);
    const bool hasSteps = m_entry->write && (m_entry->type->kind == Kind::Bool || m_entry->type->kind == Kind::Enum);
    name->SetText(m_entry->name);
    run->SetActive(m_entry->run != nullptr);
    less->SetActive(hasSteps);
    more->SetActive(hasSteps);
    field->Deselect();
    field->Object().SetActive(m_entry->write && !hasSteps);
    value->Object().SetActive(m_entry->read && !field->Object().ActiveSelf());
    OnFrame();
}

void DevEntryRow::OnFrame() {
    if (!m_entry || !m_entry->read) return;
    const std::string text = m_entry->read();
    value->SetText(text);
    if (!field->Selected() && field->Value() != text) field->Set(text, false);
}

void DevEntryRow::OnClick_Run() { std::shared_ptr(m_entry)->run(); }  // a copy: the command may replace the rows
void DevEntryRow::OnClick_Step(int by) { m_entry->Step(by); }

void DevEntryRow::OnSubmit() {
    if (!m_entry || !m_entry->write || field->Value() == m_entry->read()) return;
    if (!m_entry->write(field->Value())) LogWarning(Format("{0} can't be {1}", m_entry->name, field->Value()));
}

// ---- the pages

namespace {

constexpr size_t ShownLines = 22, LongestLine = 68;  // that fit the panel; in letters

std::vector<std::string> LogLines() { return {RecentLog::Lines().begin(), RecentLog::Lines().end()}; }

std::vector<std::string> AnalyticsLines() {
    std::vector<std::string> lines;
    for (const auto& entry : Platform::AnalyticsSink::Instance().Entries())
        lines.push_back(Format("{0}: {1} {2}", entry.service, entry.name, entry.json));
    return lines;
}

}  // namespace

void DebugConsole::OnCreate() {
    BaseUI::OnCreate();
    ServerInfo::Instance()->OnLogin.Add(Call<&DebugConsole::OnLogin>(this));
}

void DebugConsole::OnLogin() {
    if (!IsConsoleAllowed()) Hide();
}

void DebugConsole::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (isNew) ShowLog();
}

void DebugConsole::ShowLog() { ShowLines("Log", LogLines); }
void DebugConsole::ShowAnalytics() { ShowLines("Analytics", AnalyticsLines); }

void DebugConsole::ShowOptions() {
    DevEntries categories;
    for (const DebugCategory& category : DebugCategories())
        categories.push_back(
            DevEntry::Command(std::string(category.name), [this, &category] { ShowCategory(category.name); }));
    ShowEntries("Options", std::move(categories));
}

void DebugConsole::ShowCategory(std::string_view category) {
    const auto found = std::ranges::find(DebugCategories(), category, &DebugCategory::name);
    if (found != DebugCategories().end()) ShowEntries(category, found->entries());
}

void DebugConsole::ShowTools() {
    DevEntries tools;
    for (const ToolStart& tool : ToolStart::All())
        tools.push_back(DevEntry::Command(std::string(tool.name), [this, &tool] { ShowTool(tool.name); }));
    ShowEntries("Tools", std::move(tools));
}

void DebugConsole::ShowTool(std::string_view name) {
    DevTool* tool = DevTool::Get(name);
    const std::string refusal = tool ? tool->Refusal() : "There is no such tool.";
    if (refusal.empty()) return ShowEntries(name, tool->Entries());
    ShowEntries(Format("{0}: {1}", name, refusal), {});
}

void DebugConsole::ShowEntries(std::string_view title, DevEntries entries) {
    m_lines = nullptr;
    heading->SetText(title);
    log->Object().SetActive(false);
    rows->Object().SetActive(true);
    std::vector<std::shared_ptr<const DevEntry>> records;
    for (DevEntry& entry : entries) records.push_back(std::make_shared<const DevEntry>(std::move(entry)));
    rows->Show<DevEntryRow>(std::move(records), [](DevEntryRow& row, const auto& entry, size_t) { row.Set(entry); });
    rows->ScrollToStart();
}

void DebugConsole::ShowLines(std::string_view title, std::vector<std::string> (*lines)()) {
    m_lines = lines;
    heading->SetText(title);
    log->Object().SetActive(true);
    rows->Object().SetActive(false);
    OnFrame();
}

void DebugConsole::OnFrame() {
    if (!m_lines) return;
    const std::vector<std::string> lines = m_lines();
    std::string text;
    for (size_t i = lines.size() - std::min(lines.size(), ShownLines); i < lines.size(); ++i) {
        const std::u32string letters = Decode(lines[i].substr(0, lines[i].find('\n')));
        for (const char32_t letter : letters.substr(0, LongestLine)) text += Encode(letter);
        text += '\n';
    }
    log->SetText(text);
}

DESCRIBE(DevEntryRow)
DESCRIBE(DebugConsole)
SCREEN(DebugConsole)
SCREEN_STATE(DebugConsole, options, [](DebugConsole& console) { console.ShowCategory("Scroll"); })
