#pragma once
// The content of a bundle's screen: its products, the present for buying them all, and the price of all at once.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class BundlePackageProduct;
class MenuButton;
class ObjectActivator;
class TimerUI;
struct sd_BundlePackage;
struct sd_BundlePackageProduct;
namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

class BundlePackageBehaviour : public ScreenPart {
public:
    enum class Present { Locked, Ready, Taken };  // the objects of btnComplete

    std::vector<Ref<BundlePackageProduct>> bundlePackageProducts;
    Ref<ObjectActivator> btnComplete;
    Ref<Sprite> spritePresent;
    Ref<Label> presentName, label_progress;
    Ref<ProgressBar> progress;
    Ref<SceneObject> go_Info, go_HasUniform, go_buyAllInfo;
    Ref<MenuButton> button_buyAll;
    Ref<TimerUI> endTime;
    FIELDS_AFTER(ScreenPart, bundlePackageProducts, btnComplete, spritePresent, presentName, label_progress, progress,
                 go_Info, go_HasUniform, go_buyAllInfo, button_buyAll, endTime)
    METHODS(OnClick_Complete, OnClick_Disabled, OnClick_Info, OnClick_BuyAll)

    void Set(int packageIDN, Callback<> close);
    bool isRunning() const { return m_isRunning; }  // a purchase or claim, with its presentation

    void OnClick_Complete();
    void OnClick_Disabled();
    void OnClick_Info();
    void OnClick_BuyAll();

    void OnDisable() override { m_isRunning = false; }

private:
    const sd_BundlePackage& Package() const;
    const sd_BundlePackageProduct* PresentProduct() const;
    void Refresh();
    void SetBtnComplete(int recorded) const;
    void SetPresent() const;
    void SetAllBuyButton(bool isEnableBuyAll) const;
    void OnTimeOver();

    void Buy(BundlePackageProduct& card);
    Callback<> StampWhenBought(std::vector<Ref<BundlePackageProduct>> cards);
    Routine<> Co_Purchase(std::vector<Ref<BundlePackageProduct>> cards);
    void OnFailed();

    int bp_idn = 0;
    Callback<> onClose;
    bool m_isRunning = false;
};
