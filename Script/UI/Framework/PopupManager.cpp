#include "Script/UI/Framework/PopupManager.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Framework/PopupView.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/Toast.h"

namespace {

struct PopupLook {
    bool bOK, bCancel;
};
constexpr PopupLook Looks[] = {  // by PopupType
    {true, false}, {true, true}, {false, false}, {false, false}, {true, false},
    {true, false}, {true, true}, {true, true},   {true, true}};

}  // namespace

PopupManager* PopupManager::Instance() {
    KXUIManager* pScreens = KXUIManager::Instance();
    return pScreens ? pScreens->OpenUI<PopupManager>() : nullptr;  // none while the game is taken down
}

void PopupManager::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Object().SetActive(m_pShown.has_value());
}

// ---- opening

bool PopupManager::Show(Shown shown, Callback<> pOK, Callback<> pCancel, bool bForce) {
    using enum PopupType;
    if (ExceptionHandler::IsDestroyed()) return false;
    // The game stands still until an exception's popup is answered, so nothing may take its place.
    if (m_pShown && ExceptionHandler::IsException() && m_pOK.owner.Get() == ExceptionHandler::Instance()) return false;
    if (m_pShown && !bForce && m_pShown->eType != Type4_Toast &&
        (shown.eType != Type5_ErrorMsg || m_pShown->eType == Type5_ErrorMsg))
        return false;
    End(false);

    const PopupLook& look = Looks[static_cast<size_t>(shown.eType)];
    shown.bOK = look.bOK;
    shown.bCancel = look.bCancel || (shown.eType == Type5_ErrorMsg && pCancel);
    if (shown.strOK.empty())
        shown.strOK =
            Extensions::Get(shown.eType == Type7_FriendlyPvPAbstaining ? eString::FriendlyMatch_Ingame_Giveup_BT
                                                                       : eString::Common_BT_OK);
    if (shown.strCancel.empty()) shown.strCancel = Extensions::Get(eString::Common_BT_Cancel);
    m_pOK = std::move(pOK);
    m_pCancel = std::move(pCancel);
    m_pShown = std::move(shown);
    Object().SetActive(true);
    view->Show(*m_pShown);
    if (m_pShown->eType == Type4_Toast) {
        Start(Toast::WaitOut(Call<&PopupManager::OnToastEnd>(this)));
    } else {
        BackKeyManager::Instance()->Add_BackKeyAction(Call<&PopupManager::OnBackKey>(this));
    }
    return true;
}

namespace {
PopupManager::Shown WithTexts(PopupType eType, std::string_view strTitle, std::string_view strMsg,
                              std::string_view strOK, std::string_view strCancel, bool bWarning) {
    return {.eType = eType,
            .strTitle = std::string(strTitle),
            .strMsg = std::string(strMsg),
            .strOK = std::string(strOK),
            .strCancel = std::string(strCancel),
            .bWarning = bWarning,
            .vColor = {}};
}
}  // namespace

bool PopupManager::Open_Popup(PopupType _popuptype, std::string_view _title, std::string_view _msg, Callback<> _ok,
                              Callback<> _cancel, bool bWarning) {
    return Open_Popup_2(_popuptype, _title, _msg, {}, {}, std::move(_ok), std::move(_cancel), bWarning);
}
bool PopupManager::Open_Popup_2(PopupType _popuptype, std::string_view _title, std::string_view _msg,
                                std::string_view _okText, std::string_view _cancelText, Callback<> _ok,
                                Callback<> _cancel, bool bWarning) {
    return Show(WithTexts(_popuptype, _title, _msg, _okText, _cancelText, bWarning), std::move(_ok), std::move(_cancel),
                false);
}
bool PopupManager::Open_PopupLocalization(PopupType _popuptype, eString _title, eString _msg, Callback<> _ok,
                                          Callback<> _cancel, bool bWarning) {
    return Open_Popup(_popuptype, Extensions::Get(_title), Extensions::Get(_msg), std::move(_ok), std::move(_cancel),
                      bWarning);
}
bool PopupManager::Open_ForcePopup(PopupType _popuptype, std::string_view _title, std::string_view _msg, Callback<> _ok,
                                   Callback<> _cancel, bool bWarning, eString _okText) {
    return Open_ForcePopup_2(_popuptype, _title, _msg, Extensions::Get(_okText), {}, std::move(_ok), std::move(_cancel),
                             bWarning);
}
bool PopupManager::Open_ForcePopup_2(PopupType _popuptype, std::string_view _title, std::string_view _msg,
                                     std::string_view _okText, std::string_view _cancelText, Callback<> _ok,
                                     Callback<> _cancel, bool bWarning) {
    return Show(WithTexts(_popuptype, _title, _msg, _okText, _cancelText, bWarning), std::move(_ok), std::move(_cancel),
                true);
}
bool PopupManager::Open_ForcePopupLocalization(PopupType _popuptype, eString _title, eString _msg, Callback<> _ok,
                                               Callback<> _cancel) {
    return Open_ForcePopup(_popuptype, Extensions::Get(_title), Extensions::Get(_msg), std::move(_ok),
                           std::move(_cancel));
}
Answer<bool> PopupManager::Open_PopupAsync(PopupType _popuptype, std::string_view _title, std::string_view _msg,
                                           bool _warning, std::string_view _okText) {
    Answer<bool> pAnswer;
    if (Open_Popup_2(_popuptype, _title, _msg, _okText, {}, {}, {}, _warning)) {
        m_pAnswer = pAnswer;
    } else {
        pAnswer.Set(false);
    }
    return pAnswer;
}
Routine<bool> PopupManager::Open_PopupCoroutine(PopupType _popuptype, std::string _title, std::string _msg,
                                                bool _warning) {
    co_return co_await Instance()->Open_PopupAsync(_popuptype, _title, _msg, _warning);
}
bool PopupManager::Open_Popup_Toast(std::string_view _msg, std::optional<Color> _color) {
    return Show({.eType = PopupType::Type4_Toast,
                 .strTitle = {},
                 .strMsg = std::string(_msg),
                 .strOK = {},
                 .strCancel = {},
                 .vColor = _color},
                {}, {}, false);
}
bool PopupManager::Open_Popup_Toast(Network::PacketErrorCode eCode) {
    return Open_Popup_Toast(KFSLocalization::GetErrorMsg(eCode));
}

void PopupManager::SetFriendlyNetWorkInfo(std::string_view _msg, bool bConfirm) {
    if (!m_pShown) return;
    m_pShown->strMsg = _msg;
    m_pShown->bOK = bConfirm;
    view->Show(*m_pShown);
}

// ---- answering. The popup is closed before anything runs, so that the next one can open.

void PopupManager::End(bool bOK) {
    if (!m_pShown) return;
    m_pShown.reset();
    if (!BackKeyManager::IsNull()) BackKeyManager::Instance()->Del_BackKeyAction(Call<&PopupManager::OnBackKey>(this));
    Object().SetActive(false);
    m_pOK = {};
    m_pCancel = {};
    if (auto pAnswer = std::exchange(m_pAnswer, {})) pAnswer->Set(bOK);
}
void PopupManager::OnClick_OK() {
    if (!m_pShown) return;
    const Callback<> pOK = m_pOK;
    End(true);
    pOK();
}
void PopupManager::OnClick_Cancel() {
    if (!m_pShown) return;
    const Callback<> pCancel = m_pCancel;
    End(false);
    pCancel();
}
void PopupManager::OnClick_Background() {
    if (IsOpenPopupType(PopupType::Type3_Msg)) OnClick_OK();
}
void PopupManager::OnBackKey() {
    if (m_pShown && m_pShown->bCancel) OnClick_Cancel();
}
void PopupManager::Close_Popup() {
    if (!IsOpenPopupType(PopupType::Type5_ErrorMsg)) End(false);
}

DESCRIBE(PopupManager)
SCREEN(PopupManager, [](PopupManager& popup) {
    popup.Open_Popup_2(PopupType::Type2_TwoBtn, "Leave the match?",
                       "The Kettles would win, and you would\nlose [b]24 trophies[/b].", "Give up", "Keep playing", {},
                       {}, true);
})
SCREEN_STATE(PopupManager, question, [](PopupManager& popup) {
    popup.Open_PopupLocalization(PopupType::Type2_TwoBtn, eString::Common_Popup_Type2_EnoughGoods_Title,
                                 eString::Common_Popup_Type2_EnoughGoods);
})
SCREEN_STATE(PopupManager, message,
             [](PopupManager& popup) { popup.Open_Popup(PopupType::Type3_Msg, "Saved", "Your line-up is ready."); })
SCREEN_STATE(PopupManager, error, [](PopupManager& popup) {
    popup.Open_Popup(PopupType::Type5_ErrorMsg, "No connection",
                     "The server doesn't answer. Check that this device is online, and try again in a few minutes. "
                     "Your cards, your trophies and all that you have bought are safe.");
})
SCREEN_STATE(PopupManager, failure, [](PopupManager& popup) {  // a request that the server refused
    popup.Open_Popup(PopupType::Type5_ErrorMsg, Extensions::Get(eString::Common_Network_Alert_Title),
                     Extensions::Get(eString::Common_Network_ServerError) +
                         "Tcp.Session.Game.PurchaseDailyFreeChest\nThe chest has been taken already.\nNormal");
})
SCREEN_STATE(PopupManager, untitled, [](PopupManager& popup) {
    popup.Open_Popup_2(PopupType::Type5_ErrorMsg, "",
                       Format(Extensions::Get(eString::FriendlyMatch_Ingame_Giveup_Confirm), "Kettles"),
                       Extensions::Get(eString::Common_Info_GiveupWin), "");
})
SCREEN_STATE(PopupManager, toast, [](PopupManager& popup) { popup.Open_Popup_Toast("This club is full."); })
