#pragma once
// The lobby's carousel of offers. It pages by itself, and opens the popups of the offers that are due.
#include "Script/UI/Banners/Banner.h"

struct OnOffersChanged;
namespace engine {
class Grid;
}  // namespace engine

class ShopBanner : public ScreenPart {
public:
    Ref<Grid> grid;   // has the centring component too
    Ref<Sprite> dot;  // the hidden pattern of the page dots, which stand beside it
    FIELDS_AFTER(ScreenPart, grid, dot)

    static ShopBanner* Current();      // the lobby's; none outside the lobby scene
    static void NotePassPopupShown();  // it then doesn't open by itself today or tomorrow

    void Set();
    void Refresh();                                    // Set, if it shows and has been set before
    Banner* GetBanner(Banner::BannerType kind) const;  // the first that shows, or none
    const std::vector<Ref<Banner>>& Shown() const { return lstBannerGameObject; }
    // Hold it still on a banner, and let go. Only EventPromotion_GuidePopup needs that, which the game never shows.
    void SetScrollLock(Banner::BannerType kind);
    void FreeScrollLock();

    // ShopBanner_Popups.cpp
    Routine<> OpenBannerToScene_Coroutine();  // on entering the lobby scene: one popup, and those of level packages
    Routine<> OpenBannerLobbyUI_Coroutine();  // when the lobby comes back to the front: all new packages
    static Routine<> BlackFridayPromotionPopup_Coroutine();

    void OnCreate() override;
    void OnFrame() override;

private:
    Banner& GetBanner(const std::string& name);  // made on first use; shown
    void CheckCustomPackages();
    void CheckEventPromotin();
    void CheckFacebook();
    void CheckGoldenPass();
    void CheckNewCharacterPromotion();
    void CheckBundlePackage();
    void CheckPackages();
    void CheckCharacterPackage();
    void ShowDots();
    void CenterOn(size_t index) const;
    void OnCenterCallback(SceneObject* centred);
    void OnOffersChange(const OnOffersChanged& event);
    std::vector<Ref<Banner>> InOrder(int (*rank)(Banner::BannerType)) const;

    std::vector<Ref<Banner>> lstBanner;            // all that were ever made, in that order
    std::vector<Ref<Banner>> lstBannerGameObject;  // those shown, in the same order
    std::vector<Ref<Sprite>> lstDot;
    bool bSet = false, ScrollLock = false;
    float scrollDT = 0;  // seconds until the next page
    size_t scrollIndex = 0;
};
