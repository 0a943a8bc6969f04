#pragma once
// A club in the ranking of all clubs. A tap opens its card.
#include "Script/Records/Clubs.h"
#include "engine/ui/Screen.h"

class ClubLogoUI;
class ClubName;
class ClubTrophy;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class Control_ClubLeagueRanking : public ScreenPart {
public:
    Ref<Label> Label_NormalRank, Label_CountingHigh, Label_ClubTrophy;
    Ref<Sprite> Go_TopRank;            // the medal of the first three
    Ref<SceneObject> Go_CountingHigh;  // shown when the rank's number has grown
    Ref<ClubLogoUI> ClubLogo;
    Ref<::ClubName> ClubName;
    Ref<::ClubTrophy> ClubTrophy;
    FIELDS_AFTER(ScreenPart, Label_NormalRank, Label_CountingHigh, Label_ClubTrophy, Go_TopRank, Go_CountingHigh,
                 ClubLogo, ClubName, ClubTrophy)
    METHODS(OnClick_Club)

    void Set(const PacketData::pd_ClubLeagueRanking& entry);
    void Set(const PacketData::pd_ClubInfoBase& club);
    void OnClick_Club();

private:
    PacketData::pd_ClubLeagueRanking mRankingData;
};
