#include "Script/UI/Options/Popup_UserReport.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

using namespace Tcp::Session::Game;

namespace {

struct Reason {
    eReportType kind;
    eString text;
};
constexpr Reason PlayerReasons[] = {{eReportType::Nickname, eString::Report_User_Popup_Check_1},
                                    {eReportType::Thumbnail, eString::Report_User_Popup_Check_2},
                                    {eReportType::HackDoubt, eString::Report_User_Popup_Check_3}};
constexpr Reason ClubReasons[] = {{eReportType::ClubName, eString::Report_Club_Popup_Check_1},
                                  {eReportType::ClubDescription, eString::Report_Club_Popup_Check_2}};

std::span<const Reason> ReasonsOf(Popup_UserReport::eCategory category) {
    if (category == Popup_UserReport::eCategory::Club) return ClubReasons;
    return PlayerReasons;
}

}  // namespace

void Popup_UserReport::Set(eCategory category, const Report_Info& info, bool inMatch) {
    m_category = category;
    m_reportIdx = info.reportIdx;
    m_inMatch = inMatch;
    const bool isClub = category == eCategory::Club;
    title->SetText(Extensions::Get(isClub ? eString::Report_Club_Popup_Main : eString::Report_User_Popup_Main));
    who->SetText(isClub ? info.clubName : info.playerName);
    detail->SetText(isClub ? info.clubDescription : info.playerTag);

    const auto offered = ReasonsOf(category);
    for (size_t i = 0; i < reasons.size(); ++i) {
        reasons[i]->Object().SetActive(i < offered.size());
        reasons[i]->Set(false, false);
        if (i < offered.size()) reasons[i]->Object().GetDown<Label>(true)->SetText(Extensions::Get(offered[i].text));
    }
    OnChange_Reason();
}

int Popup_UserReport::TickedKinds() const {
    int kinds = 0;
    const auto offered = ReasonsOf(m_category);
    for (size_t i = 0; i < offered.size(); ++i)
        if (reasons[i]->Value()) kinds |= static_cast<int>(offered[i].kind);
    return kinds;
}

void Popup_UserReport::OnChange_Reason() { send->SetEnabled(TickedKinds() != 0); }

void Popup_UserReport::OnClick_Send() {
    C2S_ReportNotice report;
    report.report_type = static_cast<eReportType>(TickedKinds());
    report.idx_value = m_reportIdx;
    if (report.report_type == eReportType::NONE) return;
    if (m_inMatch) {  // the game server's connection is closed
        PlayerPrefsInfo::SetInfoByAccout(WaitingKey, report);
    } else {
        ServerInfo::C2S_Send(report);
    }
    Hide();
}

DESCRIBE(Popup_UserReport)
SCREEN(Popup_UserReport, [](Popup_UserReport& form) {
    form.Set(Popup_UserReport::eCategory::Player, {1042, "Marlo Pike", "#1042", "", "", ""}, false);
})
SCREEN_STATE(Popup_UserReport, club, [](Popup_UserReport& form) {
    form.Set(Popup_UserReport::eCategory::Club, {7, "", "", "Night Owls", "7", ""}, false);
})
