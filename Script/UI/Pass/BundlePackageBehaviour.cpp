#include "Script/UI/Pass/BundlePackageBehaviour.h"

#include "Script/UI/Pass/BundleOrders.h"

#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/UI/Framework/InputOff.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Pass/BundlePackageProduct.h"
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/Purchases.h"
#include "Script/UI/Uniforms/UniformInfoUI.h"
#include "Script/UI/Widgets/ObjectActivator.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;

namespace {

const StaticData::sd_UniformInfo* UniformOf(const sd_BundlePackageProduct* product) {
    if (!product || product->ProvideItemType1 != pe_ItemType::Uniform) return nullptr;
    const auto ids = KXUtil::Get_StringtoList(product->ProvideItemIDN1);
    return ids.empty() ? nullptr : TableOf<UniformTable>().Get_UniformInfo(ids.front());
}

bool Owns(const StaticData::sd_UniformInfo& uniform) {
    return std::ranges::any_of(GameDataManager::StoredAnswer().appearance_info,
                               [&](const auto& look) { return look->appearance_idn == uniform.UniformIDN; });
}

}  // namespace

const sd_BundlePackage& BundlePackageBehaviour::Package() const {
    return *TableOf<BundlePackageTable>().GetBundlePackage(bp_idn);
}

const sd_BundlePackageProduct* BundlePackageBehaviour::PresentProduct() const {
    return TableOf<BundlePackageTable>().GetProduct(Package().CompleteRewardIDN);
}

// ---- showing

void BundlePackageBehaviour::Set(int packageIDN, Callback<> close) {
    bp_idn = packageIDN;
    onClose = std::move(close);
    Refresh();
}

// Also the end of every purchase. A bundle that has ended or been withdrawn meanwhile closes here.
void BundlePackageBehaviour::Refresh() {
    m_isRunning = false;
    const BundlePackage::Entry entry = Model<BundlePackage>().GetData(bp_idn);
    if (!entry) return OnTimeOver();
    const std::vector<int>& products = Package().productList;
    const size_t shown = std::min(products.size(), static_cast<size_t>(Package().CompleteRewardNeed));
    for (size_t i = 0; i < bundlePackageProducts.size(); ++i) {
        const auto* product = i < shown ? TableOf<BundlePackageTable>().GetProduct(products[i]) : nullptr;
        bundlePackageProducts[i]->Object().SetActive(product != nullptr);
        if (product)
            bundlePackageProducts[i]->Set(*product, Contains(entry->purchased_package_idn, products[i]),
                                          Call<&BundlePackageBehaviour::Buy>(this));
    }
    SetBtnComplete(static_cast<int>(entry->purchased_package_idn.size()));
    SetAllBuyButton(entry->IsEnableBuyAll());
    SetPresent();
    endTime->Play(Package().BundlePackageEndAt, Call<&BundlePackageBehaviour::OnTimeOver>(this));
}

void BundlePackageBehaviour::SetBtnComplete(int recorded) const {
    const int needed = Package().CompleteRewardNeed;
    KXUtil::Log("SetBtnComplete {0}, {1}", recorded, needed);
    btnComplete->ActiveObject(recorded < needed    ? Present::Locked
                              : recorded == needed ? Present::Ready
                                                   : Present::Taken);
    progress->SetValue(Ratio(recorded, needed));
    label_progress->SetText(Format("{0}/{1}", std::min(recorded, needed), needed));
}

void BundlePackageBehaviour::SetAllBuyButton(bool isEnableBuyAll) const {
    const auto* inStore = TableOf<ShopInfoTable>().Get_ExternalPackage(Package().BuyAll);
    button_buyAll->Object().SetActive(isEnableBuyAll && inStore);
    go_buyAllInfo->SetActive(isEnableBuyAll && inStore);
    if (inStore) OfferPrice::InStore(inStore->AosInappID).ShowOn(*button_buyAll);
}

void BundlePackageBehaviour::SetPresent() const {
    const sd_BundlePackageProduct* present = PresentProduct();
    const auto* uniform = UniformOf(present);
    const std::vector<OfferItem> items = present ? OfferItem::AllOf(*present) : std::vector<OfferItem>();
    spritePresent->sprite = items.empty() ? "None" : items.back().picture;
    presentName->SetText(uniform ? Extensions::Format(eString::Package_UniformPack_EventTitle,
                                                      KFSLocalization::GetUniformName(uniform->UniformName))
                                 : Extensions::Get(eString::Package_Shop_Bundle_Right_Desc1));
    go_Info->SetActive(uniform != nullptr);
    go_HasUniform->SetActive(uniform && Owns(*uniform));
}

void BundlePackageBehaviour::OnTimeOver() {
    if (!m_isRunning && Active()) Purchases::EndOffer(onClose);
}

void BundlePackageBehaviour::OnClick_Info() {
    if (const auto* uniform = UniformOf(PresentProduct()); uniform && !m_isRunning)
        KXUIManager::Instance()->OpenUI<UniformInfoUI>()->Set_Info(
            *uniform, Extensions::Get(eString::Package_Shop_Bundle_Right_Info_Uniform));
}

// ---- buying and claiming

void BundlePackageBehaviour::Buy(BundlePackageProduct& card) {
    if (std::exchange(m_isRunning, true)) return;
    BundleOrders::Purchase(bp_idn, card.ProductIDN(), StampWhenBought({&card}),
                           Call<&BundlePackageBehaviour::OnFailed>(this), card.Place().Position());
}

void BundlePackageBehaviour::OnClick_BuyAll() {
    if (std::exchange(m_isRunning, true)) return;
    BundleOrders::PurchaseAll(bp_idn, StampWhenBought(bundlePackageProducts),
                              Call<&BundlePackageBehaviour::OnFailed>(this), Place().Position());
}

void BundlePackageBehaviour::OnClick_Complete() {
    if (std::exchange(m_isRunning, true)) return;
    const Callback<> onEnd = Call<&BundlePackageBehaviour::Refresh>(this);
    BundleOrders::CompleteReward(bp_idn, onEnd, onEnd);
}

void BundlePackageBehaviour::OnClick_Disabled() {
    KXUIManager::Instance()->OpenUI<PopupCenterToast>()->Set(Extensions::Get(eString::Package_Shop_BF_BT_Noti));
}

Callback<> BundlePackageBehaviour::StampWhenBought(std::vector<Ref<BundlePackageProduct>> cards) {
    return {this, "Co_Purchase", [this, cards] {
                if (Active()) Start(Co_Purchase(cards));
            }};
}

Routine<> BundlePackageBehaviour::Co_Purchase(std::vector<Ref<BundlePackageProduct>> cards) {
    const InputOff inputOff;
    for (const auto& card : cards) {
        card->PlayAnim();
        co_await Seconds(card->anim->duration);
    }
    Refresh();
}

void BundlePackageBehaviour::OnFailed() {
    KXUtil::Log("BlackFriday_Purchase OnFailed");  // no error: the player may have cancelled
    Refresh();
}

DESCRIBE(BundlePackageBehaviour)
