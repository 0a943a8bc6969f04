#include "Script/UI/Leagues/LeagueInfo_World.h"

#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Widget.h"

using namespace LeagueUI;

void LeagueInfo_World::Set(const StaticData::sd_LeagueInfo& info, const Cards& cards, Actions actions) {
    LeagueInfo_Base::Set(info, cards, std::move(actions));
    Go_UnlockTimer->Object().SetActive(!HasRankingBegun());
    if (!HasRankingBegun()) Go_UnlockTimer->Play(Season().SeasonPassEndAt);
}

Vec3 LeagueInfo_World::ScrollPos() const {
    const Corners corners = Object().Get<Widget>()->WorldCorners();
    return (corners[2] + corners[3]) / 2;
}

DESCRIBE(LeagueInfo_World)
