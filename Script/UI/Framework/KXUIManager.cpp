#include "Script/UI/Framework/KXUIManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "Script/UI/InGame/MatchEnd/AfterMatch.h"
#include "engine/scene/Template.h"
#include "engine/ui/Ui.h"

namespace {
std::vector<const UIClass*>& Classes() {
    static std::vector<const UIClass*> classes;
    return classes;
}
}  // namespace

const std::vector<const UIClass*>& UIClass::All() { return Classes(); }
bool UIClass::Register(const UIClass& uiClass) {
    Classes().push_back(&uiClass);
    return true;
}

// Also called at the start of every match; must not close screens or clear handlers.
void KXUIManager::OnInitialize() {
    SetDontDestroy();
    Single::Scene()->RegeditToChangeCallback(Call<&KXUIManager::OnChangeScene>(this));
}

// Some ways out of a match change the scene and leave its screens behind.
void KXUIManager::OnChangeScene(eSceneType eOld, eSceneType eNew) {
    WaitingNetwork::Active(false);
    if (!BackKeyManager::IsNull()) BackKeyManager::Instance()->Del_BackKeyAction(true);
    if (eOld != eSceneType::InGame) return;
    AllClearUI(false);
    if (eNew == eSceneType::Lobby) AfterMatch::ChooseScreen(Single::GameInfo()->m_eGameMode);
}

// ---- opening

BaseUI* KXUIManager::OpenUI(std::string_view className) {
    for (const UIClass* uiClass : UIClass::All())
        if (FullName(uiClass->type) == className) return Open(*uiClass, {}, true);
    return nullptr;
}

BaseUI* KXUIManager::Open(const UIClass& uiClass, std::optional<Vec3> vPosition, bool bShow) {
    if (!uiClass.pInfo) {
        LogError(Format("The screen {0} has no UIInfo", FullName(uiClass.type)));
        return nullptr;
    }
    const UIInfoAttribute& info = *uiClass.pInfo;
    if (!info.IsOverlap)
        if (BaseUI* pOpen = FindOpen(uiClass.type)) return pOpen;
    Ref<BaseUI> pScreen = Find(m_listSleep, uiClass.type);
    if (!pScreen) pScreen = Make(uiClass);
    if (!pScreen) return nullptr;

    if (info.UIType == eUIType::MainUI) {
        if (pScreen->m_bOpen) {  // it was covered: drop its old place on the main stack and its back-key actions
            LeaveMainStack(uiClass.type);
            BackKeyManager::Del_BackKeyActionOf(pScreen);
        }
        Cover(CurrentBaseUI());
        m_listMain.push_back(&uiClass);
    }
    std::erase_if(m_listSleep, [&](const Ref<BaseUI>& p) { return p.Raw() == pScreen.Raw(); });
    m_listOpen.push_back(pScreen);
    pScreen->m_bOpen = true;
    SetDepth(pScreen);
    if (vPosition) pScreen->Place().SetLocalPosition(*vPosition);
    pScreen->Object().SetActive(bShow);
    if (bShow && info.UIType == eUIType::MainUI) OnChangeMainUI.Raise(uiClass.type);
    if (bShow && info.UIType == eUIType::Modeless) OnEnableModeless.Raise(uiClass.type, true);
    if (pScreen) pScreen->Focus(true);  // the last step: the screen may hide itself in it
    return pScreen;
}

SceneObject& KXUIManager::Top() {
    SceneObject& top = TheUi().Top();
    if (!m_UICamera) {
        TheWorld().Keep(top);
        if (const auto* pCamera = top.GetDown<UiCamera>(true)) m_UICamera = &pCamera->Object();
        SetActiveInput(m_bActiveInput);
    }
    return top;
}

BaseUI* KXUIManager::Make(const UIClass& uiClass) {
    const std::string_view strPath = uiClass.pInfo->Path;
    const UIClass* pBefore = std::exchange(m_pMaking, &uiClass);
    SceneObject* pObject = Instantiate(Template::FromContent(strPath), &Top());
    BaseUI* pScreen = pObject ? uiClass.pAttach(*pObject) : nullptr;
    m_pMaking = pBefore;
    if (pScreen) {
        pScreen->m_pClass = &uiClass;
    } else {
        LogError("The screen can't be made from " + std::string(strPath));
    }
    return pScreen;
}

// Puts the screen above the open screens of its depth group.
void KXUIManager::SetDepth(BaseUI* pScreen) const {
    auto GroupOf = [](const BaseUI* p) {
        return p->Info().depthGroup >= 0 ? p->Info().depthGroup : static_cast<int>(p->Info().UIType);
    };
    constexpr int GroupSize = 1000;
    int iDepth = GroupOf(pScreen) * GroupSize;
    for (const auto& pOther : m_listOpen)
        if (pOther && pOther != pScreen && !pOther->mArrPanel.empty() && GroupOf(pOther) == GroupOf(pScreen))
            iDepth = std::max(iDepth, pOther->GetHighestPanelDepth() + 1);
    pScreen->SetPanelDepth(iDepth, pScreen->Info().depthExceptType);
}

// ---- covering and closing

void KXUIManager::Cover(BaseUI* pScreen) {
    if (!pScreen) return;
    Ref<BaseUI> pCovered = pScreen;
    pScreen->OutFocus(false);
    if (!pCovered) return;
    pCovered->Object().SetActive(false);
    std::erase_if(m_listOpen, [&](const Ref<BaseUI>& p) { return p.Raw() == pScreen; });
    m_listSleep.push_back(pCovered);
}

void KXUIManager::LeaveMainStack(std::type_index type) {
    for (size_t i = m_listMain.size(); i-- > 0;)
        if (m_listMain[i]->type == type) {
            m_listMain.erase(m_listMain.begin() + static_cast<std::ptrdiff_t>(i));
            return;
        }
}

void KXUIManager::Close(BaseUI* pScreen) {
    if (!pScreen || !pScreen->m_bOpen) return;
    const std::type_index type = pScreen->Class();
    const eUIType eType = pScreen->Info().UIType;
    pScreen->m_bOpen = false;
    if (std::none_of(m_listOpen.begin(), m_listOpen.end(),
                     [=](const Ref<BaseUI>& p) { return p.Raw() == pScreen; })) {  // it is covered
        LeaveMainStack(type);
        BackKeyManager::Del_BackKeyActionOf(pScreen);
        return;
    }
    Ref<BaseUI> pClosed = pScreen;
    pScreen->OutFocus(true);
    if (pClosed) {
        pClosed->Object().SetActive(false);
        m_listSleep.push_back(pClosed);
    }
    std::erase_if(m_listOpen, [=](const Ref<BaseUI>& p) { return !p || p.Raw() == pScreen; });
    if (eType == eUIType::Modeless) OnEnableModeless.Raise(type, false);
    if (eType != eUIType::MainUI) return;
    LeaveMainStack(type);
    ShowCovered();
}

void KXUIManager::ShowCovered() {
    while (!m_listMain.empty()) {
        const UIClass& uiClass = *m_listMain.back();
        if (FindOpen(uiClass.type)) return;
        Ref<BaseUI> pScreen = Find(m_listSleep, uiClass.type);
        if (!pScreen) {  // it has been destroyed meanwhile
            m_listMain.pop_back();
            continue;
        }
        std::erase_if(m_listSleep, [&](const Ref<BaseUI>& p) { return p.Raw() == pScreen.Raw(); });
        m_listOpen.push_back(pScreen);
        SetDepth(pScreen);
        pScreen->Object().SetActive(true);
        OnChangeMainUI.Raise(uiClass.type);
        if (pScreen) pScreen->Focus(false);
        return;
    }
}

void KXUIManager::ClearModeless() {
    std::vector<Ref<BaseUI>> listScreen;
    for (BaseUI* pScreen : GetModelessUI()) listScreen.emplace_back(pScreen);
    for (const auto& pScreen : listScreen)
        if (pScreen) pScreen->Hide();
}

void KXUIManager::AllClearUI(bool bDontDestroyToo) {
    m_listMain.clear();
    const Screens listOpen = m_listOpen;
    for (size_t i = listOpen.size(); i-- > 0;) {  // Hide is not called, since some screens open the lobby in it
        const Ref<BaseUI>& pScreen = listOpen[i];
        if (!pScreen || pScreen->Info().IsDontDestroy) continue;
        pScreen->OutFocus(true);
        if (!pScreen) continue;
        pScreen->Object().SetActive(false);
        std::erase_if(m_listOpen, [&](const Ref<BaseUI>& p) { return p.Raw() == pScreen.Raw(); });
        m_listSleep.push_back(pScreen);
    }
    for (const Ref<BaseUI>& pScreen : std::exchange(m_listSleep, {})) {
        if (!pScreen) continue;
        pScreen->m_bOpen = false;
        if (pScreen->Info().IsDontDestroy && !bDontDestroyToo) {
            m_listSleep.push_back(pScreen);
            continue;
        }
        BackKeyManager::Del_BackKeyActionOf(pScreen);
        ::engine::Destroy(&pScreen->Object());
    }
}

// ---- looking

BaseUI* KXUIManager::Find(const Screens& listScreen, std::type_index type) {
    for (const auto& pScreen : listScreen)
        if (pScreen && pScreen->Class() == type) return pScreen;
    return nullptr;
}
BaseUI* KXUIManager::FindOpen(std::type_index type) const { return Find(m_listOpen, type); }
BaseUI* KXUIManager::CurrentBaseUI() const { return m_listMain.empty() ? nullptr : FindOpen(m_listMain.back()->type); }
std::vector<BaseUI*> KXUIManager::GetModelessUI() const {
    static constexpr std::string_view Bars[] = {"MoneyUI", "PlayerLvInfoUI", "VexorPlayerLvInfoUI",
                                                "MoneyEffectController"};
    std::vector<BaseUI*> listScreen;
    for (size_t i = m_listOpen.size(); i-- > 0;) {
        BaseUI* pScreen = m_listOpen[i];
        if (!pScreen || pScreen->Info().UIType != eUIType::Modeless) continue;
        if (std::find(std::begin(Bars), std::end(Bars), FullName(typeid(*pScreen))) == std::end(Bars))
            listScreen.push_back(pScreen);
    }
    return listScreen;
}
int KXUIManager::CountOthersWithPreview(const BaseUI* screen) const {
    const auto isPreview = [](const Control* control) {
        const TypeInfo* type = TypeOfObject(*control);
        return control->Enabled() && type && type->name == "Control_3DUniform";
    };
    return static_cast<int>(std::count_if(m_listOpen.begin(), m_listOpen.end(), [&](const Ref<BaseUI>& other) {
        if (!other || other.Raw() == screen) return false;
        const auto controls = other->Object().AllDown<Control>();
        return std::any_of(controls.begin(), controls.end(), isPreview);
    }));
}
bool KXUIManager::IsActive(const BaseUI* pScreen) { return pScreen && pScreen->Object().ActiveInTree(); }
void KXUIManager::SetActive(BaseUI* pScreen, bool bActive) {
    if (pScreen) pScreen->Object().SetActive(bActive);
}
void KXUIManager::SetActiveInput(bool bActive) {
    m_bActiveInput = bActive;
    if (m_UICamera) m_UICamera->Get<UiCamera>()->SetInput(bActive);
    BackKeyManager::Instance()->Active = bActive;
}

template class MonoSingleton<KXUIManager>;
