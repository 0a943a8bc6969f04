#pragma once
// The search for a trophy match, before the park of the player's league. It has no time limit.
#include "Script/UI/Search/SearchScreen.h"

class PvP_Match : public SearchScreen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/PvP/PvpLeague_Match"};

    void Show();  // starts the search

    Ref<Label> label_lp, label_tier, label_normalLeague, label_upperLeague, label_expectTime, label_TrophyBoostCount;
    Ref<Sprite> emblem;
    Ref<SceneObject> tr_stadiumParent, go_TrophyBoost;
    FIELDS_AFTER(SearchScreen, label_lp, label_tier, label_normalLeague, label_upperLeague, label_expectTime,
                 label_TrophyBoostCount, emblem, tr_stadiumParent, go_TrophyBoost)

private:
    Ref<SceneObject> obj_stadium;
};
