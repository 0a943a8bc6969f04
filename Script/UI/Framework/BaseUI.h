#pragma once
// Base of the screens. Whoever overrides one of its operations calls it too.
#include "Script/Framework/UIPanel.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "engine/ui/Screen.h"

class UIAnimatorController;

class BaseUI : public Screen {
public:
    virtual void Hide();                 // closes it; the main screen below it comes back
    virtual void Focus(bool isNew);      // false: it was covered and has come back
    virtual void OutFocus(bool isHide);  // false: it is only covered
    virtual Routine<> WaitClose();       // ends once it has been closed; a covered one is open

    void OnCreate() override;

    int GetHighestPanelDepth() const;
    void SetPanelDepth(int iDepth, bool (*bExcept)(const SceneObject&) = nullptr);  // its lowest panel gets the depth
    const UIInfoAttribute& Info() const;
    bool IsOpen() const { return m_bOpen; }  // false while it is being made: it is active for a moment then
    std::type_index Class() const { return typeid(*this); }

    std::vector<Ref<UIPanel>> mArrPanel;
    Ref<UIAnimatorController> mUIAnimatorController;
    bool m_LockMoneyUI = false;  // the currency bar opens no other screen

private:
    friend KXUIManager;
    const UIClass* m_pClass = nullptr;
    bool m_bOpen = false;
};
