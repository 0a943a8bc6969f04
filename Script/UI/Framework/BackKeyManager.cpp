#include "Script/UI/Framework/BackKeyManager.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "engine/app/Window.h"
#include "engine/ui/InputField.h"

BackKeyManager::Hold::Hold() : m_manager(Instance()) {
    if (m_manager) ++m_manager->m_holds;
}
BackKeyManager::Hold::~Hold() {
    if (m_manager) --m_manager->m_holds;
}

void BackKeyManager::Add_BackKeyAction(Callback<> action) {
    if (std::find(m_listAction.begin(), m_listAction.end(), action) == m_listAction.end())
        m_listAction.push_back(std::move(action));
}
void BackKeyManager::Del_BackKeyAction(bool all) {
    if (all) {
        m_listAction.clear();
    } else if (!m_listAction.empty()) {
        m_listAction.pop_back();
    }
}
void BackKeyManager::Del_BackKeyAction(const Callback<>& action) { std::erase(m_listAction, action); }
void BackKeyManager::Del_BackKeyActionOf(const Tracked* owner) {
    if (IsNull()) return;
    std::erase_if(Instance()->m_listAction, [=](const Callback<>& action) { return action.owner.Raw() == owner; });
}

void BackKeyManager::OnBackKey() {
    if (!Active || Dont_Exute() || WaitingNetwork::IsBlock() || ExceptionHandler::ShouldStop()) return;
    std::erase_if(m_listAction, [](const Callback<>& action) { return !action; });
    // A covered main screen keeps its actions, but must not be closed below the one that shows.
    const auto isInFront = [](const Callback<>& action) {
        const auto* owner = dynamic_cast<const Component*>(action.owner.Get());
        return !owner || owner->Active();
    };
    const auto newest = std::find_if(m_listAction.rbegin(), m_listAction.rend(), isInFront);
    if (newest != m_listAction.rend()) {
        Callback<> action = *newest;
        action();
    } else if (Single::Scene()->IsCurrentScene(eSceneType::Lobby)) {
        PopupManager::Instance()->Open_PopupLocalization(
            PopupType::Type2_TwoBtn, eString::Common_Popup_Type2_EndGame_Title, eString::Common_Popup_Type2_EndGame,
            {nullptr, "Quit", KXUtil::Quit}, {}, true);
    }
}
void BackKeyManager::OnWindowEvent(const WindowEvent& event) {
    if (event.kind != WindowEvent::KeyDown || event.id != WindowEvent::Escape) return;
    if (InputField* field = TheTouches().Selected()) return field->Deselect();  // a phone hides its keyboard first
    OnBackKey();
}

void KXInputSTG::OnWindowEvent(const WindowEvent& event) {
    if (event.kind == WindowEvent::TouchMove) m_dicTouchMove[event.id] = event.point;
    if (event.kind == WindowEvent::TouchUp) m_dicTouchMove.Remove(event.id);
}

template class MonoSingleton<BackKeyManager>;

template class MonoSingleton<KXInputSTG>;
