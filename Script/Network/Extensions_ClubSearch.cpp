#include "Script/Network/Extensions_ClubSearch.h"

#include "Script/Records/GameConfig.h"
#include "Script/Records/eLocation.h"

void Extensions::Init(ClubSearchFilter* filter) {
    if (!filter) return;
    ClubSearchFilter fresh;
    fresh.location = PacketData::eLocation::ANY;
    fresh.member_min = 1;
    fresh.member_max = GameConfig::ClubMemberMaxCount() - 1;
    fresh.required_elo = true;
    Copy(fresh, *filter);
}
bool Extensions::IsInitData(const ClubSearchFilter* filter) {
    if (!filter) return true;
    ClubSearchFilter fresh;
    Init(&fresh);
    return SameFields(fresh, *filter);
}
void Extensions::Copy(const ClubSearchFilter& origin, ClubSearchFilter& target) {
    target.club_name = origin.club_name;
    target.location = origin.location;
    target.member_min = origin.member_min;
    target.member_max = origin.member_max;
    target.required_elo = origin.required_elo;
    target.point = origin.point;
    target.club_league_point = origin.club_league_point;
}
