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

    // bWarning: OK can't be taken back, or costs something. Cancel is then the Sun button.
    //
    // These return false and run no callback while another popup waits for its answer; a caller that needs an answer
    // then uses Open_ForcePopup. Anything replaces a toast, and an error replaces anything but another error.
    bool Open_Popup(PopupType _popuptype, std::string_view _title, std::string_view _msg, Callback<> _ok = {},
                    Callback<> _cancel = {}, bool bWarning = false);
    bool Open_Popup_2(PopupType _popuptype, std::string_view _title, std::string_view _msg, std::string_view _okText,
                      std::string_view _cancelText, Callback<> _ok = {}, Callback<> _cancel = {},
                      bool bWarning = false);
    bool Open_PopupLocalization(PopupType _popuptype, eString _title, eString _msg, Callback<> _ok = {},
                                Callback<> _cancel = {}, bool bWarning = false);
    bool Open_ForcePopup(PopupType _popuptype, std::string_view _title, std::string_view _msg, Callback<> _ok = {},
                         Callback<> _cancel = {}, bool bWarning = false, eString _okText = eString::None);
    bool Open_ForcePopup_2(PopupType _popuptype, std::string_view _title, std::string_view _msg,
                           std::string_view _okText, std::string_view _cancelText, Callback<> _ok = {},
                           Callback<> _cancel = {}, bool bWarning = false);
    bool Open_ForcePopupLocalization(PopupType _popuptype, eString _title, eString _msg, Callback<> _ok = {},
                                     Callback<> _cancel = {});
    Answer<bool> Open_PopupAsync(PopupType _popuptype, std::string_view _title, std::string_view _msg,
                                 bool _warning = false, std::string_view _okText = {});  // OK or not
    static Routine<bool> Open_PopupCoroutine(PopupType _popuptype, std::string _title, std::string _msg,
                                             bool _warning = false);
    bool Open_Popup_Toast(std::string_view _msg, std::optional<Color> _color = {});
    bool Open_Popup_Toast(Network::PacketErrorCode eCode);
    void Close_Popup();  // leaves an error open
    bool IsOpenPopupType(PopupType _popuptype) const { return m_pShown && m_pShown->eType == _popuptype; }
    void SetFriendlyNetWorkInfo(std::string_view _msg, bool bConfirm);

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
    bool Show(Shown shown, Callback<> pOK, Callback<> pCancel, bool bForce);
    void End(bool bOK);
    void OnBackKey();
    void OnToastEnd() { End(false); }

    Callback<> m_pOK, m_pCancel;
    std::optional<Answer<bool>> m_pAnswer;
};
