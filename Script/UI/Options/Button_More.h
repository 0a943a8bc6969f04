#pragma once
// The more-button of the profile and club screens (template UI/Options/Button_More). Its balloon offers a report, and
// in the player's own club the way out of it.
#include "Script/Framework/EventManager.h"
#include "Script/UI/Options/Popup_UserReport.h"
#include "engine/ui/Control.h"

// The club's home answers it while it is open.
struct OnClickLeaveClub : GameEvent {};

class Button_More : public Control {
public:
    void SetActvie_LeaveClub(bool shown) { leaveClub->SetActive(shown); }

    void OnClick_More() { balloon->SetActive(!balloon->ActiveSelf()); }
    void OnClick_Report();
    void OnClick_LeaveClub();
    void OnDisable() override;

    Report_Info m_ReportInfo;
    Popup_UserReport::eCategory category = Popup_UserReport::eCategory::Player;
    Ref<SceneObject> balloon, leaveClub;
    FIELDS_AFTER(Control, balloon, leaveClub)
    METHODS(OnClick_More, OnClick_Report, OnClick_LeaveClub)
};
