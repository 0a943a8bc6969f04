#pragma once
// One side on the screens that open and close a match: an account with picture, club and league points, or a local
// club. `points` may be none.
#include "engine/ui/Control.h"

class ClubLogoUI;
class ExtensionIcon;
class KXTeam;
class PlayerNickName;
namespace PacketData {
struct pd_ClubInfoBase;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class IntroCard : public engine::Control {
public:
    Ref<Sprite> picture;  // of a local club
    Ref<ExtensionIcon> icon;
    Ref<PlayerNickName> nickName;
    Ref<ClubLogoUI> logo;
    Ref<Label> club, points;
    FIELDS_AFTER(engine::Control, picture, icon, nickName, logo, club, points)

    void Set(const KXTeam& team);

private:
    void SetAccount(const PacketData::pd_ClubInfoBase* member) const;
};
