#pragma once
// A pooled row that previews the chest of one group rank. Its card counts grow with the player's own trophy league.
#include "Script/UI/Controls/Control_Base.h"

class CardInfo;
namespace engine {
class Sprite;
}

class Control_ClubLeagueReward : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "ClubLeagueReward",
                                      Path = "UI/Prefab/ClubLeague/Control_ClubLeagueReward";
    using Rows = std::vector<Ref<Control_ClubLeagueReward>>;

    Ref<Sprite> Sprite_Chest, Sprite_Rank;
    Ref<CardInfo> CardInfo_Common, CardInfo_Rare, CardInfo_Epic, CardInfo_Legendary;
    FIELDS_AFTER(Control_Base, Sprite_Chest, Sprite_Rank, CardInfo_Common, CardInfo_Rare, CardInfo_Epic,
                 CardInfo_Legendary)

    // Fills a grid with the rows of all ranks but `skippedRank`.
    static Rows TakeRows(SceneObject& grid, int clubleageUIDN, int skippedRank = 0);
    static void ReturnRows(Rows& rows);  // and empties the list

    void Set(int clubleageUIDN, int rank);
};
