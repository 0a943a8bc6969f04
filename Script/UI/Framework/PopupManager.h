#pragma once
// The one shared popup: a title, a message and up to two buttons, or a short toast.
#include "Script/Framework/Ids/eString.h"
#include "Script/UI/Framework/BaseUI.h"

namespace Network {
enum class PacketErrorCode : int32_t;
}

class PopupView;

NAMED_ENUM(PopupType, Type1_OneBtn = 0, Type2_TwoBtn, Type3_Msg, Type4_Toast, Type5_ErrorMsg,
           Type6_PvPNetworkDisconnected, Type7_FriendlyPvPAbstaining, Type8_Check_GDRP, Type9_Check_CCPA)

class PopupManager : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/PopupManager", .UIType = eUIType::DoModal, .IsDontDestroy = true, .depthGroup = 2000};
    static PopupManager* Instance();

    // isWarning: OK can't be taken back, or costs something. Cancel is then the Sun button.
    //
    // These return false and run no callback while another popup waits for its answer; a caller that needs an answer
    // then uses Open_ForcePopup. Anything replaces a toast, and an error replaces anything but another error.
    bool Open_Popup(PopupType type, std::string_view title, std::string_view message, Callback<> onOK = {},
                    Callback<> onCancel = {}, bool isWarning = false);
    bool Open_Popup_2(PopupType type, std::string_view title, std::string_view message, std::string_view okText,
                      std::string_view cancelText, Callback<> onOK = {}, Callback<> onCancel = {},
                      bool isWarning = false);
    bool Open_PopupLocalization(PopupType type, eString title, eString message, Callback<> onOK = {},
                                Callback<> onCancel = {}, bool isWarning = false);
    bool Open_ForcePopup(PopupType type, std::string_view title, std::string_view message, Callback<> onOK = {},
                         Callback<> onCancel = {}, bool isWarning = false, eString okText = eString::None);
    bool Open_ForcePopup_2(PopupType type, std::string_view title, std::string_view message, std::string_view okText,
                           std::string_view cancelText, Callback<> onOK = {}, Callback<> onCancel = {},
                           bool isWarning = false);
    bool Open_ForcePopupLocalization(PopupType type, eString title, eString message, Callback<> onOK = {},
                                     Callback<> onCancel = {});
    Answer<bool> Open_PopupAsync(PopupType type, std::string_view title, std::string_view message,
                                 bool isWarning = false, std::string_view okText = {});  // OK or not
    static Routine<bool> Open_PopupCoroutine(PopupType type, std::string title, std::string message,
                                             bool isWarning = false);
    bool Open_Popup_Toast(std::string_view message, std::optional<Color> color = {});
    bool Open_Popup_Toast(Network::PacketErrorCode code);
    void Close_Popup();                            // leaves an error open
    void Close_Message(std::string_view message);  // likewise, and any popup that says something else
    bool IsOpenPopupType(PopupType type) const { return m_pShown && m_pShown->eType == type; }
    void SetFriendlyNetWorkInfo(std::string_view message, bool confirm);

    // The buttons, and a touch beside them.
    void OnClick_OK();
    void OnClick_Cancel();
    void OnClick_Background();

    void Focus(bool isNew) override;

    struct Shown {  // what PopupView shows
        PopupType eType{};
        std::string strTitle, strMsg, strOK, strCancel;
        bool bOK = false, bCancel = false, bWarning = false;
        std::optional<Color> vColor;  // of a toast's ground
    };
    std::optional<Shown> m_pShown;
    Ref<PopupView> view;
    FIELDS(view)
    METHODS(OnClick_OK, OnClick_Cancel, OnClick_Background)

private:
    bool Show(Shown shown, Callback<> ok, Callback<> cancel, bool isForced);
    void End(bool ok);
    void OnBackKey();
    void OnToastEnd() { End(false); }

    Callback<> m_pOK, m_pCancel;
    std::optional<Answer<bool>> m_pAnswer;
};
