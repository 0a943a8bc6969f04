#include "Script/UI/Uniforms/UniformOrders.h"

#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Account.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/Shop.h"
#include "Script/UI/Shop/ShopOrders.h"

using namespace Tcp::Session::Game;

namespace {

void PlayPayment(eGoodsType currency) {
    Single::Sound()->PlayOneShotSoundEffect(currency == eGoodsType::GOLD ? eSoundID::Soundeffect_count_gold_01
                                                                         : eSoundID::Soundeffect_count_gems_01,
                                            Vec3{});
}

}  // namespace

void BuyUniform(const StaticData::sd_UniformInfo& uniform, Offer offer) {
    UserAppearanceUnlock request;
    request.appearance_type = pe_ItemType::Uniform;
    request.appearance_idn = uniform.UniformIDN;
    const auto apply = [request, uniform](const UserAppearanceUnlockAck& answer) {
        auto gained = std::make_shared<PacketData::pd_AppearanceWithType>();
        gained->appearance_idn = uniform.UniformIDN;
        gained->appearance_type = pe_ItemType::Uniform;
        auto result = std::make_shared<PacketData::pd_GetItemResult>();
        result->result_goods = answer.res_goods;
        result->add_appearance = {gained};
        PlayPayment(uniform.GoodsType);
        KXUtil::Update_PurchaseItem(result, eUpdateItem::UpdateGoods);
        Platform::Analytics::CustomEvent_BuyItem(&request, &uniform);
    };
    offer.price = {uniform.GoodsType, uniform.GoodsValue};
    Purchases::Buy<UserAppearanceUnlockAck>(std::move(offer), {.request = Purchases::Request(request), .apply = apply});
}

void BuyDailyUniform(std::shared_ptr<PacketData::pd_DailyShopUniformEmojiData> slot, eUpdateItem update, Offer offer) {
    offer.onBought = {nullptr, "PlayPayment", [currency = slot->price_type] { PlayPayment(currency); }};
    ShopOrders::BuyDailyLook(*slot, update, std::move(offer));
}
