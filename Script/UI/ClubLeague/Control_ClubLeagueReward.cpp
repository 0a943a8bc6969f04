#include "Script/UI/ClubLeague/Control_ClubLeagueReward.h"

#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Rules/ClubLeagueChest.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/ClubLeague/ClubLeagueRules.h"
#include "Script/UI/Controls/CardInfo.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Sprite.h"

using namespace ClubUI;

Control_ClubLeagueReward::Rows Control_ClubLeagueReward::TakeRows(SceneObject& grid, int clubleageUIDN,
                                                                  int skippedRank) {
    Rows rows;
    for (int rank = 1; rank <= ClubLeagueRules::GroupSize; ++rank)
        if (rank != skippedRank) rows.emplace_back(Get<Control_ClubLeagueReward>(&grid))->Set(clubleageUIDN, rank);
    grid.Get<Grid>()->Reposition();
    return rows;
}

void Control_ClubLeagueReward::ReturnRows(Rows& rows) {
    for (Control_ClubLeagueReward* row : std::exchange(rows, {}))
        if (row) row->ReturnPool();
}

void Control_ClubLeagueReward::Set(int clubleageUIDN, int rank) {
    Sprite_Chest->sprite = ClubLeagueRules::ChestSprite(rank);
    Sprite_Rank->sprite = ClubLeagueRules::RankSprite(rank);
    const ClubLeagueTable& table = TableOf<ClubLeagueTable>();
    const int tier = Model<ClientGameData::SeasonInfo>().Get_MyRewardTier(false);
    const auto chest = ClubLeagueChest(TableOf<RewardBoxTable>().Get_ClubLeagueRewardBoxInfo(clubleageUIDN),
                                       *table.Get_RankReward(rank), *table.Get_LeagueReward(tier));
    const auto show = [&chest](CardInfo& line, eCardGrade grade, int count) {
        line.Set(grade, count, static_cast<float>(chest.GetRate(grade)) / chest.RatePerPercent,
                 CardInfo::eShow::Percent);
    };
    show(*CardInfo_Common, eCardGrade::Common, chest.CommonCount);
    show(*CardInfo_Rare, eCardGrade::Rare, chest.RareCount);
    show(*CardInfo_Epic, eCardGrade::Epic, chest.EpicCount);
    show(*CardInfo_Legendary, eCardGrade::Legendary, chest.LegendaryCount);
    if (chest.LegendaryCount <= 0 || chest.LegendaryPer <= 0) CardInfo_Legendary->Hide();
}

DESCRIBE(Control_ClubLeagueReward)
