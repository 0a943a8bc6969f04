#pragma once
// The club's trophies on the result screen, which count up as cups fly to them.
#include "Script/UI/Money/CountingDisplay.h"

class ClubTrophyInfoController : public CountingDisplay {
public:
    FIELDS_AFTER(CountingDisplay)

    void SetValue(int64_t trophies);
    void PlayAnim(eClubLeague league, int64_t cur, int64_t next, Vec3 start, Callback<> onFinish = {});
    void Refresh_Immediate() override;

protected:
    int64_t RunningLimit() const override;

private:
    int64_t mAnimNextGoods = 0;
};
