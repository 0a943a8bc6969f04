#pragma once
// The kinds of Shop_Package, each with what it adds to the plain card.
#include "Script/Records/Packages.h"
#include "Script/UI/Shop/Shop_Package.h"

namespace StaticData {
struct sd_PlayerCard;
struct sd_RewardChest;
}  // namespace StaticData

// A cheaper form of a shop item, whose price it shows struck through.
class Shop_Pacakge_Praise : public Shop_Package {
protected:
    void Set(const Row& row) override;
};

// A package of the year-end sale. Its confetti starts when it first comes into view.
class Shop_Package_BF : public Shop_Package {
public:
    void OnFrame() override;

protected:
    void Set(const Row& row) override;

private:
    bool isPlayOpenAnim = false;
};

// Chests and goods with the uniform that the entry names.
class Shop_Package_PromotionUniform : public Shop_Package {
protected:
    void Set(const Row& row) override;
};

// The character package: a chest with one fixed card. Popup_Package asks before it is bought.
class Shop_Package_Player : public Shop_Package {
public:
    void Set(const PacketData::pd_CharacterPackageInfo& entry, const Row& row);
    void OnClick_Buy() override;

private:
    using Shop_Package::Set;
    std::vector<OfferItem> Contents() const override;

    PacketData::pd_CharacterPackageInfo m_pd_CharacterPackageInfo;
    const StaticData::sd_PlayerCard* m_sd_FixedPlayerInfo = nullptr;
    const StaticData::sd_RewardChest* m_sd_RewardChestInfo = nullptr;
};

// Base of the two event packages, which are bought in Shop_BuyPopup.
class Shop_EventPackage : public PackageCard {
public:
    static constexpr std::string_view Name = "0_event";  // sorts them first

    void Set(const PacketData::pd_EventPackage& entry);
    void OnClick_Buy() override;

protected:
    virtual void Describe() = 0;

    PacketData::pd_EventPackage PD_EventPackage;
};

class Shop_Package_Emoji : public Shop_EventPackage {
    void Describe() override;
};

class Shop_Package_Uniform : public Shop_EventPackage {
    void Describe() override;
};
