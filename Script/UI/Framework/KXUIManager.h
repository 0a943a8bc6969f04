#pragma once
// Opens, covers, brings back and closes the screens, by their class. One main screen shows at a time, the ones opened
// before it wait below; modeless and modal ones lie above it.
#include <typeindex>

#include "Script/Framework/EventManager.h"
#include "Script/Framework/MonoSingleton.h"

enum class eSceneType : int32_t;
class BaseUI;

// Modeless: a popup or a bar of the game, which ClearModeless closes. DoModal: above those, for what must stay in front
// of any screen, such as an error or the wait for a server.
enum class eUIType { MainUI = 0, Modeless, DoModal };

// How a screen is bound. Its class holds one:
//   static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Lobby/Lobby", .UIType = eUIType::MainUI};
// The template's top object must hold the class; the build checks both.
struct UIInfoAttribute {
    std::string_view Path;
    eUIType UIType = eUIType::MainUI;
    bool IsDontDestroy = false;                             // survives AllClearUI
    bool IsOverlap = false;                                 // several may be open at once
    int depthGroup = -1;                                    // higher groups lie above lower ones; -1: by the type
    bool (*depthExceptType)(const SceneObject&) = nullptr;  // tells the objects whose panels keep their depths
    bool IsCheckBackKey = false;                            // the back key closes it
    bool HoldsBackKey = false;                              // the back key does nothing while it is in front
    const char* file = __builtin_FILE();                    // where it is written, for the build's messages
    int line = __builtin_LINE();
};

struct UIClass {
    const std::type_info& type;
    const UIInfoAttribute* pInfo;  // none: it can't be opened
    BaseUI* (*pAttach)(SceneObject& object);

    // Every screen class that any code opens, registered before main runs.
    static const std::vector<const UIClass*>& All();
    static bool Register(const UIClass& uiClass);
};

class KXUIManager : public MonoSingleton<KXUIManager> {
public:
    EventManager& Events() { return EventManager::Instance(); }

    // A screen that is open comes back as it is, without Focus. None when it can't be opened.
    template<class T> T* OpenUI(std::optional<Vec3> position = {}) {
        return static_cast<T*>(Open(ClassOf<T>(), position, true));
    }
    template<class T> T* RegistUI(std::optional<Vec3> position = {}) {
        return static_cast<T*>(Open(ClassOf<T>(), position, false));  // opens it inactive
    }
    // For screens that the caller can't include. None, and nothing happens, when the game has no such class.
    BaseUI* OpenUI(std::string_view className);
    template<class T> T* GetUI() const { return static_cast<T*>(FindOpen(typeid(T))); }  // exactly of this class
    template<class T> bool IsActive() const { return IsActive(FindOpen(typeid(T))); }
    template<class T> void SetActive(bool active) { SetActive(FindOpen(typeid(T)), active); }
    template<class T, class F> void ExcuteFunction(F action) {
        if (T* screen = GetUI<T>()) action(screen);
    }

    BaseUI* CurrentBaseUI() const;               // the main screen that shows
    std::vector<BaseUI*> GetModelessUI() const;  // newest first, without the bars that belong to other screens
    void ClearModeless();
    void AllClearUI(bool dontDestroyToo);
    void Close(BaseUI* screen);        // what BaseUI::Hide does
    void SetActiveInput(bool active);  // all touches and keys for the screens
    bool IsActiveInput() const { return m_bActiveInput; }

    // The main screen that the next scene opens in place of its own.
    template<class T> void ChooseChangeSceneShowUI() { m_pNextScreen = &ClassOf<T>(); }
    template<class T> BaseUI* Show_ChangeSceneShowUI() {
        const UIClass* next = std::exchange(m_pNextScreen, nullptr);
        return Open(next ? *next : ClassOf<T>(), {}, true);
    }

    void OnUIEventGoToOutGame();  // leaves the match

    void OnInitialize() override;

    Event<std::type_index> OnChangeMainUI;          // has come to the front
    Event<std::type_index, bool> OnEnableModeless;  // opened, closed
    Ref<SceneObject> m_UICamera;

private:
    friend BaseUI;
    template<class T> static const UIClass& ClassOf() {
        static const UIClass uiClass{typeid(T), InfoOf<T>(), [](SceneObject& object) -> BaseUI* {
                                         T* screen = object.Get<T>();
                                         return screen ? screen : object.Add<T>();
                                     }};
        static_cast<void>(&Registered<T>);
        return uiClass;
    }
    template<class T> static inline const bool Registered = UIClass::Register(ClassOf<T>());
    template<class T> static const UIInfoAttribute* InfoOf() {
        if constexpr (requires { T::UIInfo; }) {
            return &T::UIInfo;
        } else {
            return nullptr;
        }
    }
    using Screens = std::vector<Ref<BaseUI>>;

    BaseUI* Open(const UIClass& uiClass, std::optional<Vec3> position, bool show);
    BaseUI* Make(const UIClass& uiClass);
    SceneObject& Top();  // the parent of all screens; survives scene loads
    BaseUI* FindOpen(std::type_index type) const;
    static BaseUI* Find(const Screens& screens, std::type_index type);
    static bool IsActive(const BaseUI* screen);
    static void SetActive(BaseUI* screen, bool active);
    int CountOthersWithPreview(const BaseUI* screen) const;  // open screens that show a 3D uniform preview
    void Cover(BaseUI* screen);
    void ShowCovered();
    void LeaveMainStack(std::type_index type);
    void SetDepth(BaseUI* screen) const;
    void OnChangeScene(eSceneType previous, eSceneType next);

    Screens m_listOpen, m_listSleep;         // in the order of opening; hidden ones, covered main screens too
    std::vector<const UIClass*> m_listMain;  // the main screen that shows is the last
    const UIClass *m_pNextScreen = nullptr, *m_pMaking = nullptr;
    bool m_bActiveInput = true;

public:
    // Not called by the game itself.
    BaseUI* OpenUI_PlayerCardInfo() { return OpenUI("PlayerCardInfo"); }
};

extern template class MonoSingleton<KXUIManager>;
