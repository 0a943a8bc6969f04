#pragma once
// One product of a bundle on its board: what it gives, and its price until it is bought.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class MenuButton;
struct sd_BundlePackageProduct;
namespace engine {
class Label;
class Sprite;
class TweenScale;
}  // namespace engine

class BundlePackageProduct : public ScreenPart {
public:
    Ref<Sprite> picture;
    Ref<Label> title, discount;
    std::vector<Ref<SceneObject>> ItemUIs;  // each has a picture and a label below it
    Ref<SceneObject> saleObj, soldObj;
    Ref<MenuButton> price;
    Ref<TweenScale> anim;  // stamps soldObj
    FIELDS_AFTER(ScreenPart, picture, title, discount, ItemUIs, saleObj, soldObj, price, anim)
    METHODS(On_Click)

    void Set(const sd_BundlePackageProduct& product, bool isBought, Callback<BundlePackageProduct&> onBuy);
    void PlayAnim() const;
    int ProductIDN() const { return productIDN; }
    void On_Click() { m_onBuy(*this); }

private:
    int productIDN = 0;
    Callback<BundlePackageProduct&> m_onBuy;
};
