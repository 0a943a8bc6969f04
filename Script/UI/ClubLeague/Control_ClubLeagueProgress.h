#pragma once
// A member's matches and wins in a club league. A tap opens his profile.
#include "Script/Records/Clubs.h"
#include "engine/ui/Screen.h"

class ExtensionIcon;
class PlayerNickName;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class Control_ClubLeagueProgress : public ScreenPart {
public:
    Ref<Sprite> Sprite_StateIcon;
    Ref<::PlayerNickName> PlayerNickName;
    Ref<ExtensionIcon> ExtensionIcon_Pic;
    Ref<Label> Label_Role, Label_PlayCount, Label_VictoryPoint;
    Ref<SceneObject> Go_NewPlayer;
    Color m_ColorOnline, m_ColorOffline;
    FIELDS_AFTER(ScreenPart, Sprite_StateIcon, PlayerNickName, ExtensionIcon_Pic, Label_Role, Label_PlayCount,
                 Label_VictoryPoint, Go_NewPlayer, m_ColorOnline, m_ColorOffline)
    METHODS(OnClick_Item)

    void Set(const PacketData::pd_ClubLeagueUserProgress& progress);
    void Set_NoPlay(int64_t accountIdx);
    void OnClick_Item();

private:
    void ShowMember(const PacketData::pd_ClubMember& member);
    void ShowFormerMember(const PacketData::pd_ClubLeagueUserProgress& progress);
    bool Set_NewPlayerTag(const PacketData::pd_ClubMember* member);  // true: he joined after play had opened

    int64_t mAccountIdx = 0;
};
