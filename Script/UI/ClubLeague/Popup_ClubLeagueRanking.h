#pragma once
// The ranking of all clubs by their league trophies, with the own club pinned. The opener loads the list.
#include "Script/UI/Framework/BaseUI.h"

class Control_ClubLeagueRanking;
class KeyedList;

class Popup_ClubLeagueRanking : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/ClubLeague/Popup_ClubLeagueRanking", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<KeyedList> mListRanking;
    Ref<Control_ClubLeagueRanking> MyClubLeagueRanking;
    FIELDS(mListRanking, MyClubLeagueRanking)

    void Focus(bool isNew) override;
};
