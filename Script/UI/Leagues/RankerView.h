#pragma once
// A player of the world ranking: his picture, his name and his club.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class ClubLogoUI;
class ClubName;
class ExtensionIcon;
class PlayerNickName;
namespace PacketData {
struct pd_WorldClassRankingData;
}

class RankerView : public ScreenPart {
public:
    using Entry = PacketData::pd_WorldClassRankingData;

    // Opens the own profile at once, and another player's when the server has sent it and `opener` still shows.
    static void OpenProfile(int64_t accountIdx, Component& opener);

    void Set(const Entry& entry);  // with the badge that he earned in the season before
    void SetChampion(const Entry& entry);
    void SetNoChampion();

    Ref<ExtensionIcon> Icon_Pic;
    Ref<PlayerNickName> m_PlayerNickName;
    Ref<SceneObject> Go_Club;
    Ref<ClubLogoUI> m_ClubLogo;
    Ref<ClubName> m_ClubName;
    FIELDS_AFTER(ScreenPart, Icon_Pic, m_PlayerNickName, Go_Club, m_ClubLogo, m_ClubName)

private:
    void ShowClub(bool shown) const;
};
