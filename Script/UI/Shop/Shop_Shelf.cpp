// The shop's package cards, which are made anew at every build and sorted by their objects' names.
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Login.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Events/EventPromotion_Selector.h"
#include "Script/UI/Events/LinkedPromotionMainUI.h"
#include "Script/UI/Events/Shop_Package_Custom.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Pass/Shop_Package_Bundle.h"
#include "Script/UI/Shop/RunningOffers.h"
#include "Script/UI/Shop/Shop.h"
#include "Script/UI/Shop/Shop_Package_Default.h"
#include "Script/UI/Shop/Shop_Packages.h"
#include "Script/UI/Shop/Shop_SeasonPass.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widget.h"

using namespace ClientGameData;

namespace {

const Shop_Package::Row* RowOf(int packageIDN) { return TableOf<ShopInfoTable>().Get_PackageData(packageIDN); }

bool SellsEventTokens(const Shop_Package::Row& row) { return row.Condition == eShopPackageCondition::EventPromotion; }

Shop_Package_Default::Look EventTokensLook(const Shop_Package::Row& row) {
    std::vector<OfferItem> tokens;
    for (const auto& [token, count] : row.Dic_ProvideItem1)
        tokens.push_back(OfferItem::Of(row.ProvideItem1_Type, token, count));
    return {"Poster.Tokens." + EventFacts::Promotion().Info->AtlasName, eString::Package_Shop_EventPro2_Title,
            eString::Package_Shop_EventPro2_Desc2, eString::Package_Shop_EventPro2_Desc_BT, tokens};
}

Shop_Package_Default::Look ChainLook(const LinkedPromotion& chain) {
    std::vector<OfferItem> nextSteps;
    for (int i = 0; i < PackageFace::StepsShown; ++i)
        if (const auto* step = TableOf<LinkedPromotionTable>().Get_Reward(chain.Get_Item(i)))
            if (const auto items = OfferItem::AllOf(*step); !items.empty()) nextSteps.push_back(items.front());
    return {"Poster." + OfferItem::PosterOf(nextSteps), eString::Package_Shop_Linked_Title,
            eString::Package_Shop_Linked_Desc, eString::Common_BT_More, nextSteps};
}

}  // namespace

template<class T> T* Shop::AddPackage(T* card) {
    card->onEnded = Call<&Shop::OnPackageEnded>(this);
    return card;
}

void Shop::MakePackages() {
    SceneObject& shelf = m_GridPackage->Object();
    for (SceneObject* card : std::vector(shelf.Children())) Destroy(card);
    AddServerPackages();
    AddEventPackages();
    AddEntrances();
    const SeasonInfo& season = Model<SeasonInfo>();
    if (season.SeasonPassData && !season.IsGoldenPass()) {
        const std::string name = Format("Package_GoldenPass_{0}", season.SeasonPassData->seasonpass_idn);
        AddPackage(PackageCard::Make<Shop_SeasonPass>(shelf, name))->Set();
    }
}

void Shop::AddServerPackages() {
    const ConnectAck& account = GameDataManager::StoredAnswer();
    SceneObject& shelf = m_GridPackage->Object();
    for (const auto& entry : account.package_infos)
        if (const auto* row = RowOf(entry->package_idn); row && IsInShop(*entry) && !SellsEventTokens(*row))
            AddPackage(Shop_Package::MakeFor(*row, shelf, PackageFace::CardPath))->Set(*entry, *row);
    if (const auto& entry = account.character_package; entry && IsInShop(*entry))
        if (const auto* row = RowOf(entry->package_idn))
            AddPackage(PackageCard::Make<Shop_Package_Player>(shelf, Shop_Package::NameOf(*row)))->Set(*entry, *row);
}

void Shop::AddEventPackages() {
    SceneObject& shelf = m_GridPackage->Object();
    for (const auto& entry : GameDataManager::StoredAnswer().event_package) {
        if (!IsInShop(*entry)) continue;
        if (entry->package_type == ePackageType::Emoji)
            AddPackage(PackageCard::Make<Shop_Package_Emoji>(shelf, Shop_EventPackage::Name))->Set(*entry);
        if (entry->package_type == ePackageType::Uniform)
            AddPackage(PackageCard::Make<Shop_Package_Uniform>(shelf, Shop_EventPackage::Name))->Set(*entry);
    }
}

// The cards that lead to the screens of bundles, the event, custom packages and the linked promotion.
void Shop::AddEntrances() {
    SceneObject& shelf = m_GridPackage->Object();
    for (const sd_BundlePackage* bundle : RunningBundles())
        AddPackage(PackageCard::Make<Shop_Package_Bundle>(shelf, bundle->BundlePackageID))->Set(*bundle);

    std::shared_ptr<PacketData::pd_ShopPackageItemInfo> tokens;
    for (const auto& entry : GameDataManager::StoredAnswer().package_infos)
        if (const auto* row = RowOf(entry->package_idn); row && IsInShop(*entry) && SellsEventTokens(*row))
            tokens = entry;
    if (tokens && EventFacts::Promotion().IsActive()) {  // the packages of a new day may come before its event
        const Callback<> open(this, "OpenEvent",
                              [] { KXUIManager::Instance()->OpenUI<EventPromotion_Selector>()->ShowBuy(); });
        auto* card = AddPackage(PackageCard::Make<Shop_Package_Default>(shelf, "EventPromotion_Shop_Common"));
        card->Set(EventTokensLook(*RowOf(tokens->package_idn)), tokens->disabled_at, open);
        EventFacts::UsePromotionAtlas(card->Object());
    }

    constexpr int CustomPackageOrder = 10;
    const CustomPackage& custom = Model<CustomPackage>();
    for (const auto& package : {custom.GetFirstUnlock(), custom.GetFirstLevel()})
        if (package)
            AddPackage(PackageCard::Make<Shop_Package_Custom>(shelf, package->Table->isUnlock() ? "Cm_Package_01"
                                                                                                : "Cm_Package_02"))
                ->Set(package, CustomPackageOrder);

    const LinkedPromotionData& chains = Model<LinkedPromotionData>();
    if (chains.IsActive()) {
        const auto chain = chains.GetLinkedPromotion(chains.GetFirstActivePrmotionIDN());
        const Callback<> open(this, "OpenChain",
                              [id = chain->ActivePromotion()] { LinkedPromotionMainUI::OpenUI(id); });
        AddPackage(PackageCard::Make<Shop_Package_Default>(shelf, "Linked_Shop_Common"))
            ->Set(ChainLook(*chain), chain->PromotionEndAt, open);
    }
}

void Shop::OnPackageEnded() {
    Set_ObjsPos();
    moveTarget = MoveTarget::Reset;
}

void Shop::Set_ObjsPos() {
    const std::vector<SceneObject*> cards = m_GridPackage->Items();
    Widget& box = *m_GridPackage->Object().Get<Widget>();
    box.Object().SetActive(!cards.empty());
    if (!cards.empty())
        box.SetWidth(ToInt(m_GridPackage->cellWidth) * static_cast<int>(cards.size() - 1) +
                     cards.front()->Get<Widget>()->Width());
    m_GridPackage->Reposition();
    m_shelf->items->Reposition();
    m_shelf->view->RestrictWithinBounds(true);
}

// The screen's one Sun button belongs to the first package in view.
void Shop::HighlightFirstPackage() const {
    bool isFirst = true;
    for (const SceneObject* card : m_GridPackage->Items()) {
        const bool isInView = m_shelf->view->GetPanel()->Shows(card->place.Position());
        const ButtonStyle style = isInView && std::exchange(isFirst, false) ? ButtonStyle::Sun : ButtonStyle::Ink;
        MenuButton& buy = *card->Get<PackageFace>()->buy;
        if (buy.Style() == style) continue;
        buy.SetStyle(style);
        buy.Object().Below("Was")->Get<Widget>()->color = buy.caption->color;
    }
}
