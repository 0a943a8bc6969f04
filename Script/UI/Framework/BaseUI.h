#pragma once
// Base of the game's screens. An override of one of its virtual functions must call the base's too.
#include "Script/Framework/UIPanel.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "engine/ui/Screen.h"

class UIAnimatorController;

class BaseUI : public Screen {
public:
    virtual void Hide();                 // closes the screen; the main screen below it comes back
    virtual void Focus(bool isNew);      // the screen has been opened (isNew) or uncovered
    virtual void OutFocus(bool isHide);  // the screen has been closed (isHide) or covered
    virtual Routine<> WaitClose();       // waits until the screen is closed; being covered does not count

    void OnCreate() override;

    int GetHighestPanelDepth() const;
    void SetPanelDepth(int depth, bool (*isExcepted)(const SceneObject&) = nullptr);  // its lowest panel gets the depth
    const UIInfoAttribute& Info() const;
    bool IsOpen() const { return m_bOpen; }  // false during creation, although its object is active then
    std::type_index Class() const { return typeid(*this); }

    std::vector<Ref<UIPanel>> mArrPanel;
    Ref<UIAnimatorController> mUIAnimatorController;
    bool m_LockMoneyUI = false;  // the currency bar opens no other screen

protected:
    void HoldBackKey(bool hold);  // until it lets go, or is closed or covered

private:
    friend KXUIManager;
    const UIClass* m_pClass = nullptr;
    bool m_bOpen = false;
    std::optional<BackKeyManager::Hold> m_backKeyHold;
};
