#pragma once
// What ClubInfo and PopupClubInfo both tell of a club: name, patch, league, tag, description, location and points.
#include "Script/Records/Clubs.h"
#include "engine/ui/Screen.h"

class Button_More;
class ClubLogoUI;
class ClubName;
class ClubTrophy;
namespace engine {
class Label;
}

class ClubHead : public ScreenPart {
public:
    Ref<ClubName> m_ClubName;
    Ref<ClubLogoUI> m_ClubLogoUI;
    Ref<ClubTrophy> m_ClubTrophy;
    Ref<Label> m_LabelTag, m_LabelDesc, m_LabelLocation, m_LabelRankingPoint, m_LabelLeagueGrade, m_LabelLeagueTrophy;
    Ref<Button_More> m_ButtonMore;
    FIELDS_AFTER(ScreenPart, m_ClubName, m_ClubLogoUI, m_ClubTrophy, m_LabelTag, m_LabelDesc, m_LabelLocation,
                 m_LabelRankingPoint, m_LabelLeagueGrade, m_LabelLeagueTrophy, m_ButtonMore)
    METHODS(OnClickTag)

    void Set(const PacketData::pd_ClubInfoBase& club);
    void OnClickTag();  // copies it

private:
    std::string mClubTag;
};
