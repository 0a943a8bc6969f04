#include "Script/UI/Ranked/VexorLeague_RankingRewardSlot.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Ranked/RankedRanks.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void VexorLeague_RankingRewardSlot::Set(const StaticData::sd_VexorReward* previous,
                                        const StaticData::sd_VexorReward& tier) {
    m_rank->fontSize = previous ? rankDefaultSize : rankFirstSize;
    m_rank->SetText(RankedRanks::RangeText(previous, tier));
    const bool isGoods = tier.ItemType1 == pe_ItemType::Goods;
    m_rewardIcon->sprite =
        isGoods ? KXUtil::Get_GoodsSpriteBaseName(KXUtil::StringToEnum<eGoodsType>(tier.GiveItemType1)) : "None";
    m_rewardCount->SetText(isGoods ? "x" + tier.ItemValue1 : "");
    ShowGrade(tier.RankTierLocal);
}

void VexorLeague_RankingRewardSlot::ShowGrade(const std::string& tierKey) {
    constexpr std::string_view Grades[] = {"World", "Major", "Minor", "Rookie"};
    constexpr size_t TiersOfAGrade = 3;
    m_gradeSprite->Object().SetActive(false);
    for (size_t tier = 0; tier < std::size(Grades) * TiersOfAGrade; ++tier) {
        if (tierKey != Format("Vexor_Rank_Tier_{0}", tier + 1)) continue;
        m_gradeSprite->Object().SetActive(true);
        m_gradeSprite->Set(Grades[tier / TiersOfAGrade]);
        m_grade->SetText(KFSLocalization::Get(tierKey));
    }
}

void VexorLeague_RankingRewardSlot::Refresh_MyReward(bool isOwn) {
    Object().Get<StateLooks>()->Set(isOwn ? "Own" : "Normal");
    m_myReward->SetActive(isOwn);
}

DESCRIBE(VexorLeague_RankingRewardSlot)
