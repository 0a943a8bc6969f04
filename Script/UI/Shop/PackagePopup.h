#pragma once
// Offers one package outside the shop: the shop's own package card, laid out as a poster, does the selling.
#include "Script/UI/Framework/BaseUI.h"

class Shop_Package;
namespace PacketData {
struct pd_CharacterPackageInfo;
struct pd_ShopPackageItemInfo;
}  // namespace PacketData
namespace StaticData {
struct sd_ShopInfoPackageData;
}
namespace Tcp::Session::Game {
struct ReconnectAck;
}

class PackagePopup : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Shop/PackagePopup", .UIType = eUIType::Modeless, .depthGroup = 1, .IsCheckBackKey = true};

    Ref<SceneObject> packageRoot;
    FIELDS_AFTER(BaseUI, packageRoot)

    void Set(const PacketData::pd_ShopPackageItemInfo& entry, const StaticData::sd_ShopInfoPackageData& row);
    void Set(const PacketData::pd_CharacterPackageInfo& entry, const StaticData::sd_ShopInfoPackageData& row);
    // Ends when the popup has closed.
    template<class Entry> Routine<> Set_Coroutine(const Entry& entry, const StaticData::sd_ShopInfoPackageData& row) {
        Set(entry, row);
        return WaitClose();
    }

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

private:
    void Hold(Shop_Package& package);
    void OnOfferEnded();
    void OnReconnected(const Tcp::Session::Game::ReconnectAck& answer);

    Ref<SceneObject> packagePrefab;
};
