#pragma once
// Asks the player to accept terms that have changed.
#include "Script/UI/Notices/NoticeUI.h"

class EULAPopup : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/EULAPopup", .UIType = eUIType::DoModal, .depthGroup = SessionDepthGroup};

    void Focus(bool isNew) override;
    void OnClick_TermOfService();
    void OnClick_PrivacyPolicy();

    Answer<bool> m_result;  // whether he has accepted; set by whoever opens the popup
    FIELDS_AFTER(NoticeUI)
    METHODS_AFTER(NoticeUI, OnClick_TermOfService, OnClick_PrivacyPolicy)

private:
    void Accept() { m_result.Set(true); }
    void Refuse() { m_result.Set(false); }
};
