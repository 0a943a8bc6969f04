#pragma once
// The form by which a player reports another player or a club.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Options/Report_Info.h"

class MenuButton;
namespace engine {
class Label;
class Toggle;
}  // namespace engine

class Popup_UserReport : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/Popup_UserReport", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    static constexpr std::string_view WaitingKey = "REPORT_NOTICE";  // a report from a match, which the lobby sends
    enum class eCategory { Player = 1, Club = 2 };

    void Set(eCategory category, const Report_Info& info, bool inMatch);
    void OnChange_Reason();
    void OnClick_Send();

    Ref<Label> title, who, detail;
    std::vector<Ref<Toggle>> reasons;
    Ref<MenuButton> send;
    FIELDS(title, who, detail, reasons, send)
    METHODS(OnChange_Reason, OnClick_Send)

private:
    int TickedKinds() const;  // bits of eReportType

    eCategory m_category = eCategory::Player;
    int64_t m_reportIdx = 0;
    bool m_inMatch = false;
};
