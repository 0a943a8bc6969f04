#include "Script/UI/Banners/ShopBanner.h"

#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PromotionBanner.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Login/SNSLoginManager.h"
#include "Script/Records/Account.h"
#include "Script/Records/Events.h"
#include "Script/Records/SeasonPass.h"
#include "Script/UI/Shop/PackageTexts.h"
#include "Script/UI/Shop/RunningOffers.h"
#include "Script/UI/Shop/Shop_Package.h"
#include "engine/scene/Template.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using BannerType = Banner::BannerType;

namespace {

constexpr float scrollWaitTime = 5;  // seconds that a banner stays

struct LobbysCarousel {
    Ref<ShopBanner> carousel;
};

std::string NameForPlayer(int cardID) { return Format("Banner_NewCharacter_{0}", cardID); }

std::string NameForPackage(const PacketData::pd_ShopPackageItemInfo& entry, const Banner::PackageRow& row) {
    if (PackageTexts::FeaturesPlayer(row.Condition)) return NameForPlayer(entry.parameter_1);
    if (row.Condition == eShopPackageCondition::PromotionUniform)
        if (const auto* uniform = TableOf<UniformTable>().Get_UniformInfo(entry.parameter_1))
            return Format("Banner_Package_Uniform_{0}", uniform->UniformName);
    return Format("Banner_{0}", Shop_Package::NameOf(row));
}

}  // namespace

ShopBanner* ShopBanner::Current() { return Runtime::Current().Service<LobbysCarousel>().carousel; }

void ShopBanner::OnCreate() {
    Runtime::Current().Service<LobbysCarousel>().carousel = this;
    grid->Object().Get<CenterOnChild>()->onCenter.Add(Call<&ShopBanner::OnCenterCallback>(this));
    EventManager::Instance().AddHandler<OnOffersChanged>(Call<&ShopBanner::OnOffersChange>(this));
}

void ShopBanner::OnOffersChange(const OnOffersChanged& /*event*/) { Refresh(); }

void ShopBanner::Refresh() {
    if (bSet && Object().ActiveInTree()) Set();
}

// The banner that shows goes on showing, if its offer still stands.
void ShopBanner::Set() {
    bSet = true;
    const Banner* showing = scrollIndex < lstBannerGameObject.size() ? lstBannerGameObject[scrollIndex].Get() : nullptr;
    lstBannerGameObject.clear();
    for (const auto& banner : lstBanner) banner->Object().SetActive(false);

    CheckCustomPackages();
    CheckEventPromotin();
    CheckFacebook();
    CheckGoldenPass();
    CheckNewCharacterPromotion();
    CheckBundlePackage();
    CheckPackages();
    CheckCharacterPackage();

    for (const auto& banner : lstBanner)
        if (banner->Object().ActiveSelf()) lstBannerGameObject.push_back(banner);
    grid->Reposition();
    ShowDots();
    scrollDT = scrollWaitTime;
    if (lstBannerGameObject.empty()) return;
    grid->Object().GetUp<ScrollView>()->InvalidateBounds();
    const auto kept = std::ranges::find(lstBannerGameObject, showing, &Ref<Banner>::Get);
    if (kept != lstBannerGameObject.end()) return CenterOn(static_cast<size_t>(kept - lstBannerGameObject.begin()));
    grid->Object().GetUp<ScrollView>()->ResetPosition();
    CenterOn(0);
}

Banner& ShopBanner::GetBanner(const std::string& name) {
    auto found = std::ranges::find_if(lstBanner, [&](const auto& banner) { return banner->Object().name == name; });
    if (found == lstBanner.end()) {
        found =
            lstBanner.emplace(found, KXUtil::Get_GameObjectCloneFromResources<Banner>(Banner::Path, &grid->Object()));
        (*found)->Object().name = name;
    }
    (*found)->Object().SetActive(true);
    return **found;
}

Banner* ShopBanner::GetBanner(BannerType kind) const {
    for (const auto& banner : lstBannerGameObject)
        if (banner->Active() && banner->mBannerType() == kind) return banner;
    return nullptr;
}

// ---- which offers show. Each check passes over an offer that is over, so a banner's end never sets it again.

void ShopBanner::CheckCustomPackages() {
    const CustomPackage& packages = Model<CustomPackage>();
    for (const auto& [package, name, kind] :
         {std::tuple(packages.GetLastUnlock(), "Banner_Cm_Unlock", BannerType::CustomPackageUnlock),
          std::tuple(packages.GetLastLevel(), "Banner_Cm_Level", BannerType::CustomPackageLevel)})
        if (package && package->expired_at > ServerTime())
            GetBanner(name).Set(kind, package->expired_at, package->target_idn, Call<&ShopBanner::Refresh>(this));
}

void ShopBanner::CheckEventPromotin() {
    const auto event = Model<EventPromotion>().Info;
    if (event && !event->EventName.empty() && event->BannerEndAt > ServerTime())
        GetBanner(Format("Banner_NewEvent_{0}", event->EventName))
            .Set(BannerType::EventPromotion, event->BannerEndAt, 0, Call<&ShopBanner::Refresh>(this));
}

void ShopBanner::CheckFacebook() {
    if (!SNSLoginManager::Instance()->IsLoginFacebook())
        GetBanner("Banner_Praise_Facebook").SetFacebook(Call<&ShopBanner::Refresh>(this));
}

void ShopBanner::CheckGoldenPass() {
    constexpr int LeastLevel = 2;
    const SeasonInfo& season = Model<SeasonInfo>();
    if (Model<UserInfo>().Data().UserLevel >= LeastLevel && season.SeasonPassData && !season.IsGoldenPass())
        GetBanner(Format("Banner_SeasonPass_{0}", season.SeasonPassData->seasonpass_idn))
            .Set(BannerType::SeasonPass, DateTime{INT64_MAX});
}

void ShopBanner::CheckNewCharacterPromotion() {
    const PromotionBanner& promotion = Model<PromotionBanner>();
    for (int cardID : promotion.mlstPlayer)
        GetBanner(NameForPlayer(cardID)).Set(BannerType::NewCharacter_Preview, promotion.PromotionStartAt, cardID);
}

void ShopBanner::CheckBundlePackage() {
    for (const sd_BundlePackage* bundle : RunningBundles())
        GetBanner("Banner_" + bundle->BundlePackageID)
            .Set(BannerType::BundlePackage, bundle->BundlePackageEndAt, bundle->BundlePackageIDN,
                 Call<&ShopBanner::Refresh>(this));
}

void ShopBanner::CheckPackages() {
    using enum eShopPackageCondition;
    for (const auto& entry : GameDataManager::StoredAnswer().package_infos) {
        const auto* row = TableOf<ShopInfoTable>().Get_PackageData(entry->package_idn);
        if (!row || entry->is_purchased || entry->disabled_at - ServerTime() < LeastTimeLeft) continue;
        if (row->Condition == EventPromotion && !Model<ClientGameData::EventPromotion>().IsActive()) continue;
        const std::string name = NameForPackage(*entry, *row);
        if (const SceneObject* taken = grid->Object().Child(name); taken && taken->ActiveSelf()) continue;
        if (PackageTexts::FeaturesPlayer(row->Condition)) {
            const bool isResale = row->Condition == ResaleEventPack || row->Condition == ResaleUnlockPack;
            GetBanner(name).Set(isResale ? BannerType::ResaleCharacter : BannerType::NewCharacter, entry->disabled_at,
                                entry->parameter_1);
        } else {
            GetBanner(name).Set(*row, *entry, Call<&ShopBanner::Refresh>(this));
        }
    }
}

void ShopBanner::CheckCharacterPackage() {
    const auto entry = GameDataManager::StoredAnswer().character_package;
    const auto* row =
        entry && IsInShop(*entry) ? TableOf<ShopInfoTable>().Get_PackageData(entry->package_idn) : nullptr;
    if (row) GetBanner(std::string(Shop_Package::NameOf(*row))).Set(*row, *entry, Call<&ShopBanner::Refresh>(this));
}

// ---- paging

void ShopBanner::ShowDots() {
    const size_t count = lstBannerGameObject.size() > 1 ? lstBannerGameObject.size() : 0;
    while (lstDot.size() < count)
        lstDot.emplace_back(Instantiate(dot->Object(), dot->Object().Parent())->Get<Sprite>());
    for (size_t i = 0; i < lstDot.size(); ++i) lstDot[i]->Object().SetActive(i < count);
    dot->Object().Parent()->SetActive(count > 0);
}

void ShopBanner::OnFrame() {
    if (ScrollLock || lstBannerGameObject.size() < 2 || grid->Object().GetUp<ScrollView>()->Dragging()) return;
    if ((scrollDT -= Time().Delta()) >= 0) return;
    scrollDT = scrollWaitTime;
    CenterOn((scrollIndex + 1) % lstBannerGameObject.size());
}

void ShopBanner::CenterOn(size_t index) const {
    grid->Object().Get<CenterOnChild>()->CenterOn(lstBannerGameObject[index]->Object());
}

void ShopBanner::OnCenterCallback(SceneObject* centred) {
    for (size_t i = 0; i < lstBannerGameObject.size(); ++i)
        if (&lstBannerGameObject[i]->Object() == centred) scrollIndex = i;
    for (size_t i = 0; i < lstDot.size(); ++i) SetLookIfAny(lstDot[i]->Object(), i == scrollIndex ? "On" : "Off");
}

void ShopBanner::SetScrollLock(BannerType kind) {
    if (const Banner* banner = GetBanner(kind)) grid->Object().Get<CenterOnChild>()->CenterOn(banner->Object());
    ScrollLock = true;
    grid->Object().GetUp<ScrollView>()->SetEnabled(false);
}

void ShopBanner::FreeScrollLock() {
    ScrollLock = false;
    grid->Object().GetUp<ScrollView>()->SetEnabled(true);
}

DESCRIBE(ShopBanner)
