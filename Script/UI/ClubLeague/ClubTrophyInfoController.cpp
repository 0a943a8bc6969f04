#include "Script/UI/ClubLeague/ClubTrophyInfoController.h"

#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Records/GameConfig.h"

void ClubTrophyInfoController::SetValue(int64_t trophies) {
    mAnimNextGoods = trophies;
    Refresh_Immediate();
}

void ClubTrophyInfoController::PlayAnim(eClubLeague league, int64_t cur, int64_t next, Vec3 start,
                                        Callback<> onFinish) {
    constexpr eSoundID Sound = eSoundID::Soundeffect_trophy_count_01;
    mAnimNextGoods = next;
    SO_MoveEffect flight = arr_SO_MoveEffect.at(0);
    flight.m_szSpriteName = Format("club_trophy{0}_spin_", static_cast<int>(league) + 1);
    Set_MoneyEffectStartPos(start);
    PlayCountUp(cur, next, flight, {Sound, Sound}, std::move(onFinish));
}

void ClubTrophyInfoController::Refresh_Immediate() { Settle(Format("{0:n0}", mAnimNextGoods)); }
int64_t ClubTrophyInfoController::RunningLimit() const { return GameConfig::ClubLeagueScoreLimit(); }

DESCRIBE(ClubTrophyInfoController)
