#include "Script/UI/Money/GoodsInfoController.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/Data/Tables/PreLoadAtlasData.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using ClientGameData::EventPromotion;
using ClientGameData::Goods;
using ClientGameData::Model;

namespace {

// The least gains of tiers 1 to 3.
using TierStarts = std::array<int64_t, 3>;
constexpr TierStarts GemTiers{10, 100, 1000}, GoldTiers{100, 1000, 10000};
constexpr TierStarts NormalTokenTiers{11, 101, 1001}, RareTokenTiers{11, 51, 101};

std::shared_ptr<Atlas> TokenAtlas() {
    const EventPromotion& event = Model<EventPromotion>();
    return event.IsActive() ? PreLoadAtlasData::Instance()->FindAtlas_Promotion(event.Info->AtlasName) : nullptr;
}

}  // namespace

void GoodsInfoController::OnEnable() {
    if (IsToken()) go_animTarget->Get<Sprite>()->atlas = TokenAtlas();
}

void GoodsInfoController::Refresh_Immediate() {
    Refresh_DisplayData(IsToken() ? Model<EventPromotion>().Get_PromotionGoods(m_EventTokenType)
                                  : Model<Goods>().GetGoodsValue(m_GoodsType));
}

void GoodsInfoController::Refresh_DisplayData(int64_t value) {
    m_DisplayGoods = value;
    SetLookIfAny(label_value->Object(), Model<Goods>().IsMaxGoods(m_GoodsType, value) ? "Full" : "Normal");
    Settle(Format("{0:n0}", value));
}

void GoodsInfoController::PlayGoodsAnim(int64_t cur, int64_t next, Callback<> onFinish) {
    using enum eSoundID;
    mAnimNextGoods = next;
    const CountSounds sounds = m_GoodsType == eGoodsType::GEM
                                   ? CountSounds{Soundeffect_gem_particle_01, Soundeffect_gem_count_01}
                               : m_GoodsType == eGoodsType::GOLD
                                   ? CountSounds{Soundeffect_coin_particle_01, Soundeffect_coin_count_01}
                                   : CountSounds{Soundeffect_coin_particle_01, Soundeffect_effect_shard_count_01};
    PlayCountUp(cur, next, Get_SOMoneyEffect(next - cur), sounds, std::move(onFinish));
}

void GoodsInfoController::Set_Collider(bool enabled) {
    if (!Go_Plus) return;
    Object().Get<Button>()->SetEnabled(enabled);
    Go_Plus->SetActive(enabled);
}

SO_MoveEffect GoodsInfoController::Get_SOMoneyEffect(int64_t delta) const {
    const TierStarts& starts = !IsToken() ? (m_GoodsType == eGoodsType::GEM ? GemTiers : GoldTiers)
                               : m_EventTokenType == eEventTokenType::Normal ? NormalTokenTiers
                                                                             : RareTokenTiers;
    const auto tier = static_cast<size_t>(std::upper_bound(starts.begin(), starts.end(), delta) - starts.begin());
    SO_MoveEffect flight = arr_SO_MoveEffect.at(tier);
    if (!IsToken()) return flight;
    if (tier == 0) flight.m_iCrateCount = static_cast<int32_t>(delta);  // an icon for each token
    flight.m_Atlras = TokenAtlas();
    return flight;
}

DESCRIBE(GoodsInfoController)
