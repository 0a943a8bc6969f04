#pragma once
// The screen of one bundle. Its content is a BundlePackageBehaviour: the template named after the bundle where there is
// one, else the common one. It can't be closed while a purchase runs.
#include "Script/UI/Framework/BaseUI.h"

class BundlePackageBehaviour;

class BundlePackageMain : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/BundlePackage/BundlePackage_Main", .UIType = eUIType::MainUI, .IsCheckBackKey = true};

    Ref<SceneObject> m_body;
    FIELDS_AFTER(BaseUI, m_body)

    static BundlePackageMain* Open(int packageIDN);  // none, and nothing opens, when the account isn't offered it
    void Set(int packageIDN);

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void Hide() override;

private:
    void OnRefresh();
    void OnClick_Close() { Hide(); }

    Ref<BundlePackageBehaviour> behaviour;
    int bp_idn = 0;

public:
    // Not called by the game itself.
    BundlePackageBehaviour* Behaviour() const { return behaviour; }
};
