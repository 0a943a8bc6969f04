#pragma once
// The whole world ranking of one season. It opens at the player's own row, or at its end when he is not listed.
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/UI/Framework/BaseUI.h"

class KeyedList;

class Popup_WorldRanking : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Pvp/Popup_WorldRanking", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    using Entries = PlayerPrefsInfo::WorldClassRanking::Entries;

    void Set(const PlayerPrefsInfo::WorldClassRanking& record);
    void Set(Entries entries);  // in any order; without the own entry the list stays where it is

    Ref<KeyedList> rows;
    FIELDS(rows)
};
