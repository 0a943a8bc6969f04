#include "Script/UI/Framework/KXUIManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Framework/WaitingNetwork.h"
#include "Script/UI/InGame/MatchEnd/AfterMatch.h"
#include "engine/scene/Template.h"
#include "engine/ui/Touches.h"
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
void KXUIManager::OnChangeScene(eSceneType previous, eSceneType next) {
    WaitingNetwork::Active(false);
    if (!BackKeyManager::IsNull()) BackKeyManager::Instance()->Del_BackKeyAction(true);
    if (previous != eSceneType::InGame) return;
    AllClearUI(false);
    if (next == eSceneType::Lobby) AfterMatch::ChooseScreen(Single::GameInfo()->m_eGameMode);
}

// ---- opening

BaseUI* KXUIManager::OpenUI(std::string_view className) {
    for (const UIClass* uiClass : UIClass::All())
        if (FullName(uiClass->type) == className) return Open(*uiClass, {}, true);
    return nullptr;
}

BaseUI* KXUIManager::Open(const UIClass& uiClass, std::optional<Vec3> position, bool show) {
    if (!uiClass.pInfo) {
        LogError(Format("The screen {0} has no UIInfo", FullName(uiClass.type)));
        return nullptr;
    }
    const UIInfoAttribute& info = *uiClass.pInfo;
    if (!info.IsOverlap)
        if (BaseUI* open = FindOpen(uiClass.type)) return open;
    Ref<BaseUI> screen = Find(m_listSleep, uiClass.type);
    if (!screen) screen = Make(uiClass);
    if (!screen) return nullptr;

    if (info.UIType == eUIType::MainUI) {
        if (screen->m_bOpen) {  // it was covered: drop its old place on the main stack and its back-key actions
            LeaveMainStack(uiClass.type);
            BackKeyManager::Del_BackKeyActionOf(screen);
        }
        Cover(CurrentBaseUI());
        m_listMain.push_back(&uiClass);
    }
    std::erase_if(m_listSleep, [&](const Ref<BaseUI>& p) { return p.Raw() == screen.Raw(); });
    m_listOpen.push_back(screen);
    screen->m_bOpen = true;
    SetDepth(screen);
    if (position) screen->Place().SetLocalPosition(*position);
    screen->Object().SetActive(show);
    if (show && info.UIType == eUIType::MainUI) OnChangeMainUI.Raise(uiClass.type);
    if (show && info.UIType == eUIType::Modeless) OnEnableModeless.Raise(uiClass.type, true);
    if (screen) screen->Focus(true);  // the last step: the screen may hide itself in it
    return screen;
}

SceneObject& KXUIManager::Top() {
    SceneObject& top = TheUi().Top();
    if (!m_UICamera) {
        TheWorld().Keep(top);
        if (const auto* camera = top.GetDown<UiCamera>(true)) m_UICamera = &camera->Object();
        SetActiveInput(m_bActiveInput);
    }
    return top;
}

BaseUI* KXUIManager::Make(const UIClass& uiClass) {
    const std::string_view path = uiClass.pInfo->Path;
    const UIClass* before = std::exchange(m_pMaking, &uiClass);
    SceneObject* object = Instantiate(Template::FromContent(path), &Top());
    BaseUI* screen = object ? uiClass.pAttach(*object) : nullptr;
    m_pMaking = before;
    if (screen) {
        screen->m_pClass = &uiClass;
    } else {
        LogError("The screen can't be made from " + std::string(path));
    }
    return screen;
}

// Puts the screen above the open screens of its depth group.
void KXUIManager::SetDepth(BaseUI* screen) const {
    auto GroupOf = [](const BaseUI* p) {
        return p->Info().depthGroup >= 0 ? p->Info().depthGroup : static_cast<int>(p->Info().UIType);
    };
    constexpr int GroupSize = 1000;
    int depth = GroupOf(screen) * GroupSize;
    for (const auto& other : m_listOpen)
        if (other && other != screen && !other->mArrPanel.empty() && GroupOf(other) == GroupOf(screen))
            depth = std::max(depth, other->GetHighestPanelDepth() + 1);
    screen->SetPanelDepth(depth, screen->Info().depthExceptType);
}

// ---- covering and closing

void KXUIManager::Cover(BaseUI* screen) {
    if (!screen) return;
    Ref<BaseUI> covered = screen;
    screen->OutFocus(false);
    if (!covered) return;
    covered->Object().SetActive(false);
    std::erase_if(m_listOpen, [&](const Ref<BaseUI>& p) { return p.Raw() == screen; });
    m_listSleep.push_back(covered);
}

void KXUIManager::LeaveMainStack(std::type_index type) {
    for (size_t i = m_listMain.size(); i-- > 0;)
        if (m_listMain[i]->type == type) {
            m_listMain.erase(m_listMain.begin() + static_cast<std::ptrdiff_t>(i));
            return;
        }
}

void KXUIManager::Close(BaseUI* screen) {
    if (!screen || !screen->m_bOpen) return;
    const std::type_index type = screen->Class();
    const eUIType kind = screen->Info().UIType;
    screen->m_bOpen = false;
    if (std::none_of(m_listOpen.begin(), m_listOpen.end(),
                     [=](const Ref<BaseUI>& p) { return p.Raw() == screen; })) {  // it is covered
        LeaveMainStack(type);
        BackKeyManager::Del_BackKeyActionOf(screen);
        return;
    }
    Ref<BaseUI> closed = screen;
    screen->OutFocus(true);
    if (closed) {
        closed->Object().SetActive(false);
        m_listSleep.push_back(closed);
    }
    std::erase_if(m_listOpen, [=](const Ref<BaseUI>& p) { return !p || p.Raw() == screen; });
    if (kind == eUIType::Modeless) OnEnableModeless.Raise(type, false);
    if (kind != eUIType::MainUI) return;
    LeaveMainStack(type);
    ShowCovered();
}

void KXUIManager::ShowCovered() {
    while (!m_listMain.empty()) {
        const UIClass& uiClass = *m_listMain.back();
        if (FindOpen(uiClass.type)) return;
        Ref<BaseUI> screen = Find(m_listSleep, uiClass.type);
        if (!screen) {  // it has been destroyed meanwhile
            m_listMain.pop_back();
            continue;
        }
        std::erase_if(m_listSleep, [&](const Ref<BaseUI>& p) { return p.Raw() == screen.Raw(); });
        m_listOpen.push_back(screen);
        SetDepth(screen);
        screen->Object().SetActive(true);
        for (TouchBox* box : screen->Object().AllDown<TouchBox>()) box->known = true;  // the player has seen it before
        OnChangeMainUI.Raise(uiClass.type);
        if (screen) screen->Focus(false);
        return;
    }
}

void KXUIManager::ClearModeless() {
    std::vector<Ref<BaseUI>> screens;
    for (BaseUI* screen : GetModelessUI()) screens.emplace_back(screen);
    for (const auto& screen : screens)
        if (screen) screen->Hide();
}

void KXUIManager::AllClearUI(bool dontDestroyToo) {
    m_listMain.clear();
    const Screens open = m_listOpen;
    for (size_t i = open.size(); i-- > 0;) {  // Hide is not called, since some screens open the lobby in it
        const Ref<BaseUI>& screen = open[i];
        if (!screen || screen->Info().IsDontDestroy) continue;
        screen->OutFocus(true);
        if (!screen) continue;
        screen->Object().SetActive(false);
        std::erase_if(m_listOpen, [&](const Ref<BaseUI>& p) { return p.Raw() == screen.Raw(); });
        m_listSleep.push_back(screen);
    }
    for (const Ref<BaseUI>& screen : std::exchange(m_listSleep, {})) {
        if (!screen) continue;
        screen->m_bOpen = false;
        if (screen->Info().IsDontDestroy && !dontDestroyToo) {
            m_listSleep.push_back(screen);
            continue;
        }
        BackKeyManager::Del_BackKeyActionOf(screen);
        ::engine::Destroy(&screen->Object());
    }
}

// ---- looking

BaseUI* KXUIManager::Find(const Screens& screens, std::type_index type) {
    for (const auto& screen : screens)
        if (screen && screen->Class() == type) return screen;
    return nullptr;
}
BaseUI* KXUIManager::FindOpen(std::type_index type) const { return Find(m_listOpen, type); }
BaseUI* KXUIManager::CurrentBaseUI() const { return m_listMain.empty() ? nullptr : FindOpen(m_listMain.back()->type); }
std::vector<BaseUI*> KXUIManager::GetModelessUI() const {
    static constexpr std::string_view Bars[] = {"MoneyUI", "PlayerLvInfoUI", "VexorPlayerLvInfoUI",
                                                "MoneyEffectController"};
    std::vector<BaseUI*> screens;
    for (size_t i = m_listOpen.size(); i-- > 0;) {
        BaseUI* screen = m_listOpen[i];
        if (!screen || screen->Info().UIType != eUIType::Modeless) continue;
        if (std::find(std::begin(Bars), std::end(Bars), FullName(typeid(*screen))) == std::end(Bars))
            screens.push_back(screen);
    }
    return screens;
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
bool KXUIManager::IsActive(const BaseUI* screen) { return screen && screen->Object().ActiveInTree(); }
void KXUIManager::SetActive(BaseUI* screen, bool active) {
    if (screen) screen->Object().SetActive(active);
}
void KXUIManager::SetActiveInput(bool active) {
    m_bActiveInput = active;
    if (m_UICamera) m_UICamera->Get<UiCamera>()->SetInput(active);
    BackKeyManager::Instance()->Active = active;
}

template class MonoSingleton<KXUIManager>;
