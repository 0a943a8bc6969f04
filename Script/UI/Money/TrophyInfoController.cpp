#include "Script/UI/Money/TrophyInfoController.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Framework/Ids/eSoundID.h"

void TrophyInfoController::Refresh_Immediate() {
    auto& season = ClientGameData::Model<ClientGameData::SeasonInfo>();
    season.BeforeEloPoint = season.MatchInfo() ? season.MatchInfo()->elo_point : 0;
    ShowCount(season.BeforeEloPoint);
}

void TrophyInfoController::PlayGoodsAnim(int64_t cur, int64_t next, Callback<> onFinish) {
    constexpr eSoundID Sound = eSoundID::Soundeffect_trophy_count_01;
    PlayCountUp(cur, next, arr_SO_MoveEffect.at(0), {Sound, Sound}, std::move(onFinish));
}

DESCRIBE(TrophyInfoController)
