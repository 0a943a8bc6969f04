#pragma once
// The number of the player's trophies, which counts up after a match. Its template is the screen's own:
//
//   + TrophyInfoController | label_value = Count | go_animTarget = Cup | arr_SO_MoveEffect = Cup.Gold 10
#include "Script/UI/Money/CountingDisplay.h"

class TrophyInfoController : public CountingDisplay {
public:
    FIELDS_AFTER(CountingDisplay)

    void Refresh_Immediate() override;  // also takes the number as seen: SeasonInfo::BeforeEloPoint
    void ShowCount(int32_t trophies) { Settle(Format("{0:n0}", trophies)); }
    void PlayGoodsAnim(int64_t cur, int64_t next, Callback<> onFinish);
};
