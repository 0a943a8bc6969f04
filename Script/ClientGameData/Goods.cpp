#include "Script/ClientGameData/Goods.h"

#include "Script/Network/Messages/Login.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/PlayerPrefsInfo.h"

namespace ClientGameData {

using PacketData::pd_Goods;

std::shared_ptr<pd_Goods> Goods::GetGoodsInfo(eGoodsType type) {
    return FindOrAdd(Login().goods_info, &pd_Goods::goods_idn, type);
}

void Goods::SetGoodsData(const Records<pd_Goods>& totals, bool notify) {
    for (const auto& total : totals) SetGoodsData(total->goods_idn, total->goods_value, false);
    if (notify) Notify();
}

void Goods::SetGoodsData(eGoodsType type, int64_t amount, bool notify) {
    int64_t& held = GetGoodsInfo(type)->goods_value;
    if (type == eGoodsType::SHARD) {
        amount = std::min<int64_t>(amount, GameConfig::MaxShardValue());
        CheckOverShard(held, amount);
    }
    held = amount;
    if (notify) Notify();
}

void Goods::AddGoodsData(eGoodsType type, int64_t amount, bool notify) {
    SetGoodsData(type, GetGoodsValue(type) + amount, notify);
}

bool Goods::IsMaxGoods(eGoodsType type, int64_t amount) const {
    return type == eGoodsType::SHARD && amount >= GameConfig::MaxShardValue();
}

void Goods::CheckOverShard(int64_t before, int64_t after) const {
    if (IsMaxGoods(eGoodsType::SHARD, before) || !IsMaxGoods(eGoodsType::SHARD, after)) return;
    using Caching = PlayerPrefsInfo::AccountCaching;
    Caching record = PlayerPrefsInfo::GetInfoByAccount<Caching>().value_or(Caching());
    record.SHOW_OVER_SHARD = true;
    PlayerPrefsInfo::SetInfoByAccout(record);
}

}  // namespace ClientGameData
