#include "Script/UI/Framework/PopupManager.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Framework/PopupView.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/Toast.h"
#include "engine/ui/Touches.h"

namespace {

struct PopupLook {
    bool hasOK, hasCancel;
};
constexpr PopupLook Looks[] = {  // by PopupType
    {true, false}, {true, true}, {false, false}, {false, false}, {true, false},
    {true, false}, {true, true}, {true, true},   {true, true}};

}  // namespace

PopupManager* PopupManager::Instance() {
    KXUIManager* screens = KXUIManager::Instance();
    return screens ? screens->OpenUI<PopupManager>() : nullptr;  // none while the game is taken down
}

void PopupManager::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Object().SetActive(m_pShown.has_value());
}

// ---- opening

bool PopupManager::Show(Shown shown, Callback<> ok, Callback<> cancel, bool isForced) {
    using enum PopupType;
    if (ExceptionHandler::IsDestroyed()) return false;
    // The game stands still until an exception's popup is answered, so nothing may take its place.
    if (m_pShown && ExceptionHandler::IsException() && m_pOK.owner.Get() == ExceptionHandler::Instance()) return false;
    if (m_pShown && !isForced && m_pShown->eType != Type4_Toast &&
        (shown.eType != Type5_ErrorMsg || m_pShown->eType == Type5_ErrorMsg))
        return false;
    End(false);

    const PopupLook& look = Looks[static_cast<size_t>(shown.eType)];
    shown.bOK = look.hasOK;
    shown.bCancel = look.hasCancel || (shown.eType == Type5_ErrorMsg && cancel);
    if (shown.strOK.empty())
        shown.strOK =
            Extensions::Get(shown.eType == Type7_FriendlyPvPAbstaining ? eString::FriendlyMatch_Ingame_Giveup_BT
                                                                       : eString::Common_BT_OK);
    if (shown.strCancel.empty()) shown.strCancel = Extensions::Get(eString::Common_BT_Cancel);
    m_pOK = std::move(ok);
    m_pCancel = std::move(cancel);
    m_pShown = std::move(shown);
    Object().SetActive(true);
    view->Show(*m_pShown);
    if (m_pShown->eType == Type4_Toast) {
        Start(Toast::WaitOut(Call<&PopupManager::OnToastEnd>(this)));
    } else {
        BackKeyManager::Instance()->Add_BackKeyAction(Call<&PopupManager::OnBackKey>(this));
        TheTouches().ForgetClick();  // its buttons may just have answered another question
    }
    return true;
}

namespace {
PopupManager::Shown WithTexts(PopupType type, std::string_view title, std::string_view msg, std::string_view ok,
                              std::string_view cancel, bool isWarning) {
    return {.eType = type,
            .strTitle = std::string(title),
            .strMsg = std::string(msg),
            .strOK = std::string(ok),
            .strCancel = std::string(cancel),
            .bWarning = isWarning,
            .vColor = {}};
}
}  // namespace

bool PopupManager::Open_Popup(PopupType type, std::string_view title, std::string_view message, Callback<> onOK,
                              Callback<> onCancel, bool isWarning) {
    return Open_Popup_2(type, title, message, {}, {}, std::move(onOK), std::move(onCancel), isWarning);
}
bool PopupManager::Open_Popup_2(PopupType type, std::string_view title, std::string_view message,
                                std::string_view okText, std::string_view cancelText, Callback<> onOK,
                                Callback<> onCancel, bool isWarning) {
    return Show(WithTexts(type, title, message, okText, cancelText, isWarning), std::move(onOK), std::move(onCancel),
                false);
}
bool PopupManager::Open_PopupLocalization(PopupType type, eString title, eString message, Callback<> onOK,
                                          Callback<> onCancel, bool isWarning) {
    return Open_Popup(type, Extensions::Get(title), Extensions::Get(message), std::move(onOK), std::move(onCancel),
                      isWarning);
}
bool PopupManager::Open_ForcePopup(PopupType type, std::string_view title, std::string_view message, Callback<> onOK,
                                   Callback<> onCancel, bool isWarning, eString okText) {
    return Open_ForcePopup_2(type, title, message, Extensions::Get(okText), {}, std::move(onOK), std::move(onCancel),
                             isWarning);
}
bool PopupManager::Open_ForcePopup_2(PopupType type, std::string_view title, std::string_view message,
                                     std::string_view okText, std::string_view cancelText, Callback<> onOK,
                                     Callback<> onCancel, bool isWarning) {
    return Show(WithTexts(type, title, message, okText, cancelText, isWarning), std::move(onOK), std::move(onCancel),
                true);
}
bool PopupManager::Open_ForcePopupLocalization(PopupType type, eString title, eString message, Callback<> onOK,
                                               Callback<> onCancel) {
    return Open_ForcePopup(type, Extensions::Get(title), Extensions::Get(message), std::move(onOK),
                           std::move(onCancel));
}
Answer<bool> PopupManager::Open_PopupAsync(PopupType type, std::string_view title, std::string_view message,
                                           bool isWarning, std::string_view okText) {
    Answer<bool> answer;
    if (Open_Popup_2(type, title, message, okText, {}, {}, {}, isWarning)) {
        m_pAnswer = answer;
    } else {
        answer.Set(false);
    }
    return answer;
}
Routine<bool> PopupManager::Open_PopupCoroutine(PopupType type, std::string title, std::string message,
                                                bool isWarning) {
    co_return co_await Instance()->Open_PopupAsync(type, title, message, isWarning);
}
bool PopupManager::Open_Popup_Toast(std::string_view message, std::optional<Color> color) {
    return Show({.eType = PopupType::Type4_Toast,
                 .strTitle = {},
                 .strMsg = std::string(message),
                 .strOK = {},
                 .strCancel = {},
                 .vColor = color},
                {}, {}, false);
}
bool PopupManager::Open_Popup_Toast(Network::PacketErrorCode code) {
    return Open_Popup_Toast(KFSLocalization::GetErrorMsg(code));
}

void PopupManager::SetFriendlyNetWorkInfo(std::string_view message, bool confirm) {
    if (!m_pShown) return;
    m_pShown->strMsg = message;
    m_pShown->bOK = confirm;
    view->Show(*m_pShown);
}

// ---- answering. The popup is closed before anything runs, so that the next one can open.

void PopupManager::End(bool ok) {
    if (!m_pShown) return;
    m_pShown.reset();
    if (!BackKeyManager::IsNull()) BackKeyManager::Instance()->Del_BackKeyAction(Call<&PopupManager::OnBackKey>(this));
    Object().SetActive(false);
    m_pOK = {};
    m_pCancel = {};
    if (auto answer = std::exchange(m_pAnswer, {})) answer->Set(ok);
}
void PopupManager::OnClick_OK() {
    if (!m_pShown) return;
    const Callback<> ok = m_pOK;
    End(true);
    ok();
}
void PopupManager::OnClick_Cancel() {
    if (!m_pShown) return;
    const Callback<> cancel = m_pCancel;
    End(false);
    cancel();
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
void PopupManager::Close_Message(std::string_view message) {
    if (m_pShown && m_pShown->strMsg == message) Close_Popup();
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
