#pragma once
// Base of the game's screens. An override of one of its virtual functions must call the base's too.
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
    bool IsOpen() const { return m_bOpen; }  // false during creation, although its object is active then
    std::type_index Class() const { return typeid(*this); }

    std::vector<Ref<UIPanel>> mArrPanel;
    Ref<UIAnimatorController> mUIAnimatorController;
    bool m_LockMoneyUI = false;  // the currency bar opens no other screen

private:
    friend KXUIManager;
    const UIClass* m_pClass = nullptr;
    bool m_bOpen = false;
};
