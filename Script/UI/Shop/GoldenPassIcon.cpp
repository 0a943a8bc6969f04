#include "Script/UI/Shop/GoldenPassIcon.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Records/SeasonPass.h"
#include "Script/UI/Shop/EmojiRow.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;

void GoldenPassIcon::Set() {
    std::vector<int32_t> emoji;
    for (const auto& reward : Model<SeasonInfo>().seasonPassRewardList) {
        if (!reward->IsNeedGoldenPass || reward->IsBonusReward) continue;
        if (reward->ProvideItem_Type == pe_ItemType::Emoji) emoji = KXUtil::Get_StringtoList(reward->ProvideItem_IDN);
        if (reward->ProvideItem_Type == pe_ItemType::Uniform)
            m_SpriteUnifrom->sprite = KXUtil::GetSpriteName(pe_ItemType::Uniform, reward->ProvideItem_IDN, 1);
    }
    emoji.resize(std::min<size_t>(emoji.size(), 1));
    m_emojiPosition->Set(emoji);
}

void GoldenPassIcon::OnFrame() {
    constexpr float ReplaySeconds = 3;
    if (mAniTime > ReplaySeconds) {
        mAniTime = 0;
        m_emojiPosition->Play(false);
    }
    mAniTime += Time().Delta();
}

DESCRIBE(GoldenPassIcon)
