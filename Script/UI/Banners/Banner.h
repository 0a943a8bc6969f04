#pragma once
// One banner of the lobby's carousel. It shows an offer, counts down its time, and opens its screen when touched.
#include "Script/Records/Packages.h"
#include "Script/Records/Shop.h"
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class TimerUI;
namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace StaticData {
struct sd_ShopInfoPackageData;
}

class Banner : public ScreenPart {
public:
    static constexpr std::string_view Path = "UI/Prefab/Shop/Banner/Banner";  // serves all; its name picks the picture
    using PackageRow = StaticData::sd_ShopInfoPackageData;

    NAMED_ENUM(BannerType, None = 0, Facebook, Package, SeasonPass, NewCharacter_Preview, NewCharacter, PackageUniform,
               PackageCharacter, PackageLeague, PackageLevel, EventPromotion, BlackFriday, ResaleCharacter,
               BundlePackage, CustomPackageUnlock, CustomPackageLevel)

    Ref<Sprite> m_picture;
    Ref<Label> label_title, label_league;
    Ref<TimerUI> m_ends;
    Ref<SceneObject> go_Ticker;
    FIELDS_AFTER(ScreenPart, m_picture, label_title, label_league, m_ends, go_Ticker)
    METHODS(OnClick_Banner)

    // `refresh` runs when the banner has hidden itself at the end of its time. For a bundle, `playerIDN` is its id.
    void Set(BannerType bannerType, DateTime bannerTime, int playerIDN = 0, Callback<> refresh = {});
    void Set(const PackageRow& data, const PacketData::pd_ShopPackageItemInfo& iteminfo, Callback<> refresh);
    void Set(const PackageRow& data, const PacketData::pd_CharacterPackageInfo& characterInfo, Callback<> refresh);
    bool SetFacebook(Callback<> refresh);  // false: it is not its time, and it has hidden itself

    void OnClick_Banner();
    Routine<> OpenPopup_Coroutine();  // ends when the popup is done

    BannerType mBannerType() const { return m_type; }
    int m_playerIDN() const { return m_player; }
    DateTime DisalbeAt() const;
    const PackageRow* SD_PackageData() const { return packageData; }

private:
    void Describe();
    void SetTexts(std::string_view title, std::string_view subtitle);
    void CountDown();
    void OnTimeOver();
    Routine<> OpenPackagePopup();

    BannerType m_type = BannerType::None;
    int m_player = 0;
    DateTime m_bannerTime;
    Callback<> m_listRefreash;
    const PackageRow* packageData = nullptr;
    std::optional<PacketData::pd_ShopPackageItemInfo> packageItemInfo;
    std::optional<PacketData::pd_CharacterPackageInfo> packageCharacterInfo;
};
