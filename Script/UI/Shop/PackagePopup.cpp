#include "Script/UI/Shop/PackagePopup.h"

#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Shop/Shop_Packages.h"

void PackagePopup::Set(const PacketData::pd_ShopPackageItemInfo& entry, const Shop_Package::Row& row) {
    Shop_Package* package = Shop_Package::MakeFor(row, *packageRoot, PackageFace::PosterPath);
    Hold(*package);
    package->Set(entry, row);
    EventFacts::UsePromotionAtlas(package->Object());
}

void PackagePopup::Set(const PacketData::pd_CharacterPackageInfo& entry, const Shop_Package::Row& row) {
    auto* package =
        PackageCard::Make<Shop_Package_Player>(*packageRoot, Shop_Package::NameOf(row), PackageFace::PosterPath);
    Hold(*package);
    package->Set(entry, row);
}

void PackagePopup::Hold(Shop_Package& package) {
    if (packagePrefab) Destroy(packagePrefab);
    packagePrefab = &package.Object();
    package.OnCompleteBuy = {&package, "Hide", [this] { Hide(); }};  // not once another package has taken its place
    package.onEnded = Call<&PackagePopup::OnOfferEnded>(this);
}

void PackagePopup::OnOfferEnded() { Purchases::EndOffer(Call<&PackagePopup::Hide>(this)); }

void PackagePopup::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    ServerInfo::Instance()->OnCompleteReconect.Add(Call<&PackagePopup::OnReconnected>(this));
}

void PackagePopup::OutFocus(bool isHide) {
    if (!ServerInfo::IsNull()) ServerInfo::Instance()->OnCompleteReconect.RemoveOwner(this);
    BaseUI::OutFocus(isHide);
}

void PackagePopup::OnReconnected(const Tcp::Session::Game::ReconnectAck& /*answer*/) {
    if (!ServerInfo::Instance()->StartInApp) Hide();
}

DESCRIBE(PackagePopup)
