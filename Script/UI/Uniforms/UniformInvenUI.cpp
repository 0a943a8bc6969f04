#include "Script/UI/Uniforms/UniformInvenUI.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "Script/UI/Shop/Shop_BuyChoicePass.h"
#include "engine/ui/Grid.h"

using namespace ClientGameData;
using eButtonState = Uniform_BaseUI::eButtonState;
using Item = UniformInvenItem;

namespace {

PlayerPrefsInfo::NewItem& Unseen() { return ServerInfo::Instance()->NewItem(); }

std::shared_ptr<PacketData::pd_DailyShopUniformEmojiData> DailyOfferOf(int id) {
    if (const auto& shop = GameDataManager::StoredAnswer().daily_shop_infos)
        for (const auto& slot : shop->emoji_uniform_data)
            if (slot->item_type == pe_ItemType::Uniform && slot->item_idn == id) return slot;
    return nullptr;
}

std::vector<std::string> UniformsOfPass() {
    std::vector<std::string> ids;
    if (const auto pass = Model<SeasonInfo>().SeasonPassData)
        for (const auto& step : TableOf<NewSeasonPassTable>().Get_NewSeasonPassList(pass->seasonpass_idn))
            if (step->ProvideItem_Type == pe_ItemType::Uniform) ids.push_back(step->ProvideItem_IDN);
    return ids;
}

Item::ItemData ItemOf(const StaticData::sd_UniformInfo& uniform, const std::vector<std::string>& inPass) {
    const auto& account = GameDataManager::StoredAnswer();
    const int id = uniform.UniformIDN;
    Item::ItemData item{&uniform, Item::Lock, uniform.UniformRoute, uniform.GoodsType, uniform.GoodsValue};
    if (std::ranges::count(account.appearance_info, id, &PacketData::pd_Appearance::appearance_idn) > 0)
        item.State = std::ranges::count(Unseen().ListUniform, id) > 0 ? Item::Gain | Item::New : Item::Gain;
    else if (const auto slot = DailyOfferOf(id))
        item = {&uniform, Item::Lock, std::string(Item::ROUTE_DAILY), slot->price_type, slot->price_value};
    else if (std::ranges::count(inPass, std::to_string(id)) > 0) item.Route = Item::ROUTE_ACITVE_GOLDENPASS;
    if (id == account.user_info->UseUniformIDN) item.State |= Item::Equip;
    return item;
}

}  // namespace

eButtonState UniformInvenUI::ButtonOf(const ItemData& item, bool holdsPass) {
    if (item.State & Item::Equip) return eButtonState::Equiped;
    if (item.State & Item::Gain) return eButtonState::Equip;
    if (!(item.State & Item::Lock)) return eButtonState::Disable;
    if (item.IsForSale()) return eButtonState::Buy;
    return item.Route == Item::ROUTE_ACITVE_GOLDENPASS && !holdsPass ? eButtonState::BuyGoldenPass
                                                                     : eButtonState::Disable;
}

void UniformInvenUI::OnCreate() {
    BaseUI::OnCreate();
    UniformBase->OnBuy.Add(Call<&UniformInvenUI::OnBuy>(this));
    UniformBase->OnEquip.Add(Call<&UniformInvenUI::OnEquip>(this));
}

void UniformInvenUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (isNew) {
        mSelectUniformID = 0;
        UniformBase->Set_CharacterList();
    }
    Update_List();
    m_shelf->ScrollToStart();
    UniformBase->Play_Hitter();
    UniformBase->Play_Pitcher();
    Model<UserInfo>().AddHandler_ExpireDailyShop(Call<&UniformInvenUI::Update_List>(this));
    // A pass may be bought here, and after a lost link a uniform whose answer was lost is there, or worn.
    GameDataManager::AddHandle<SeasonInfo>(Call<&UniformInvenUI::Update_List>(this));
    GameDataManager::AddHandle<UserInfo>(Call<&UniformInvenUI::Update_List>(this));
}

void UniformInvenUI::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    UniformBase->OutFocus(isHide);
    GameDataManager::RemoveOwner(this);
}

// ---- the shelf

void UniformInvenUI::Update_List() {
    const std::vector<std::string> inPass = UniformsOfPass();
    m_items.clear();
    for (const auto* uniform : TableOf<UniformTable>().Get_UniformInfoList(false))
        m_items.push_back(ItemOf(*uniform, inPass));
    std::ranges::sort(m_items, std::greater(), &ItemData::Weight);
    if (!m_items.empty())
        OnSelectUniform(Find(mSelectUniformID) ? mSelectUniformID : m_items.front().UniformInfo->UniformIDN);
}

UniformInvenUI::ItemData* UniformInvenUI::Find(int id) {
    const auto found =
        std::ranges::find(m_items, id, [](const ItemData& item) { return item.UniformInfo->UniformIDN; });
    return found != m_items.end() ? &*found : nullptr;
}

void UniformInvenUI::ShowShelf() {
    m_shelf->Fill<Item>(m_items.size(), [&](Item& tile, size_t i) {
        const int id = m_items[i].UniformInfo->UniformIDN;
        tile.Set(m_items[i], id == mSelectUniformID, {this, "OnSelect", [this, id] { OnSelectUniform(id); }});
    });
}

void UniformInvenUI::OnSelectUniform(int id) {
    mSelectUniformID = id;
    Find(id)->State &= ~Item::New;
    if (std::erase(Unseen().ListUniform, id) > 0) PlayerPrefsInfo::SetInfoByAccout(Unseen());
    ShowShelf();
    ShowSelected();
}

void UniformInvenUI::ShowSelected() {
    const auto* season = GameDataManager::GetData<SeasonInfo>();
    if (const ItemData* item = Find(mSelectUniformID))
        UniformBase->Change_Uniform(*item->UniformInfo,
                                    ButtonOf(*item, season->IsGoldenPass() || season->IsPlatinumPass()),
                                    {item->PriceType, item->Price});
}

// ---- buying and equipping

void UniformInvenUI::OnBuy() {
    const ItemData& item = *Find(mSelectUniformID);
    Offer offer{.owner = this, .onEnd = [this, id = mSelectUniformID](PurchaseEnd end) {
                    if (end == PurchaseEnd::Bought) OnBought(id);
                }};
    if (item.Route == Item::ROUTE_ACITVE_GOLDENPASS) {
        KXUIManager::Instance()->OpenUI<Shop_BuyChoicePass>()->Set({});
    } else if (const auto slot = DailyOfferOf(mSelectUniformID)) {
        ShopOrders::BuyDailyLook(*slot, eUpdateItem::UpdateGoods, std::move(offer));
    } else {
        ShopOrders::BuyUniform(*item.UniformInfo, std::move(offer));
    }
}

void UniformInvenUI::OnBought(int id) {
    if (!Active() || !Find(id)) return;
    Uniform_BaseUI::PlayPayment(Find(id)->PriceType);
    Find(id)->State = Item::Gain | Item::New;
    if (id == mSelectUniformID) UniformBase->Update_ButtonState(eButtonState::Disable);
    Celebrate(id);
}

void UniformInvenUI::OnEquip(int id) {
    if (!Active() || !Find(id)) return;
    for (ItemData& item : m_items) item.State &= ~Item::Equip;
    Find(id)->State = Item::Gain | Item::Equip;
    ShowSelected();
    Celebrate(id);
}

// The tile swells; at its largest it takes its new look, and the next button appears.
void UniformInvenUI::Celebrate(int id) {
    const auto index = static_cast<size_t>(Find(id) - m_items.data());
    m_shelf->items->Object().Children().at(index)->Get<Item>()->Pulse({this, "Celebrate", [this] {
                                                                           ShowShelf();
                                                                           ShowSelected();
                                                                           UniformBase->PlayAnim_Button();
                                                                       }});
}

DESCRIBE(UniformInvenUI)
SCREEN(UniformInvenUI,
       [](UniformInvenUI& screen) { screen.OnSelectUniform(screen.Items().at(1).UniformInfo->UniformIDN); })
