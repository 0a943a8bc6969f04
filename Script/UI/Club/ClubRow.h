#pragma once
// What the rows of recommended, found and inviting clubs share.
#include "Script/Records/Clubs.h"
#include "engine/ui/Screen.h"

class ClubLogoUI;
class ClubName;
class ClubTrophy;
namespace engine {
class Label;
class Widget;
}  // namespace engine

class ClubRow : public ScreenPart {
public:
    Ref<ClubLogoUI> m_ClubLogo;
    Ref<ClubName> m_ClubName;
    Ref<ClubTrophy> m_ClubTrophy;
    Ref<Widget> m_SpriteActvieDonate, m_SpriteActvieImmediately;  // its members give much; it is open to all
    Ref<Label> m_LabelType, m_LabelDonations, m_LabelMemberCount, m_LabelRankingPoint, m_LabelClubLeaguePoint;
    Color m_EnableColor, m_DisableColor;
    FIELDS_AFTER(ScreenPart, m_ClubLogo, m_ClubName, m_ClubTrophy, m_SpriteActvieDonate, m_SpriteActvieImmediately,
                 m_LabelType, m_LabelDonations, m_LabelMemberCount, m_LabelRankingPoint, m_LabelClubLeaguePoint,
                 m_EnableColor, m_DisableColor)

    std::shared_ptr<PacketData::pd_Club> m_ClubInfo;

protected:
    void ShowClub(std::shared_ptr<PacketData::pd_Club> club);
};
