#pragma once
// The two ways of buying a uniform. Each ends in `onEnd` while the owner lives, after the models have changed.
#include "Script/UI/Shop/Purchases.h"

namespace PacketData {
struct pd_DailyShopUniformEmojiData;
}
namespace StaticData {
struct sd_UniformInfo;
}

// They fill in the offer's price.
void BuyUniform(const StaticData::sd_UniformInfo& uniform, Offer offer);
void BuyDailyUniform(std::shared_ptr<PacketData::pd_DailyShopUniformEmojiData> slot, eUpdateItem update, Offer offer);
