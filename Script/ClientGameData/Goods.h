#pragma once
// The amounts of all currencies.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Records/Account.h"

namespace ClientGameData {

class Goods : public BaseData {
public:
    void SetData(ConnectAck& /*answer*/) override { Notify(); }

    int64_t GetGoodsValue(eGoodsType type) { return GetGoodsInfo(type)->goods_value; }
    std::shared_ptr<PacketData::pd_Goods> GetGoodsInfo(eGoodsType type);  // made with 0 when missing

    // Shards stop at their maximum.
    void SetGoodsData(const Records<PacketData::pd_Goods>& totals, bool notify);
    void SetGoodsData(eGoodsType type, int64_t amount, bool notify);
    void AddGoodsData(eGoodsType type, int64_t amount, bool notify);

    bool IsMaxGoods(eGoodsType type, int64_t amount) const;  // only shards have a maximum
    bool IsMaxGoods(eGoodsType type) { return IsMaxGoods(type, GetGoodsValue(type)); }
    void CheckOverShard(int64_t before, int64_t after) const;  // notes the warning when the maximum is newly reached
};

}  // namespace ClientGameData
