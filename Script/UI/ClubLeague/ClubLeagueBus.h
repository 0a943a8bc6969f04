#pragma once
// A club's bus on the ring road of the league's stadium, with a sign that tells its name, wins and rank.
#include "Script/Records/Clubs.h"
#include "engine/ui/Screen.h"

class ClubLogoUI;
class ClubName;
class KeyMotion;
namespace engine {
class Label;
class PressEffect;
class Sprite;
}  // namespace engine

class ClubLeagueBus : public ScreenPart {
public:
    enum class eBusState { None = 0, Disable, ComeIn, Wait };

    int heading = 0;                 // degrees by which the vehicle is turned from driving to the right
    Vec2 comesFrom;                  // where its drive-in begins
    Ref<Sprite> GoBus, Sprite_Rank;  // the tweens of GoBus are the drive-in
    Ref<KeyMotion> GoClubInfo;
    Ref<ClubName> ClubInfo_ClubName;
    Ref<::ClubLogoUI> ClubLogoUI;
    Ref<Label> Label_VictoryCount, m_winsWord;
    Ref<PressEffect> ButtonScale_ClubInfo;
    FIELDS_AFTER(ScreenPart, heading, comesFrom, GoBus, Sprite_Rank, GoClubInfo, ClubInfo_ClubName, ClubLogoUI,
                 Label_VictoryCount, m_winsWord, ButtonScale_ClubInfo)
    METHODS(OnClick_Club)

    void UpdateBus(std::shared_ptr<PacketData::pd_ClubLeagueGroup> entry);  // none: as UpateBusMe
    void UpateBusMe();                                                      // the own club, without wins and rank
    RoutineHandle ChangeState(eBusState busState, float delay = 0);         // ends when the bus stands
    eBusState State() const { return m_BuState; }
    void OnClick_Club();

private:
    struct Standing {
        int wins = 0, rank = 0;
    };
    void UpdateBus(std::string_view clubName, PacketData::eClubLogo clubLogo, std::optional<Standing> standing);
    Routine<> Arrive(float delay);
    void OpenCard();

    eBusState m_BuState = eBusState::None;
    std::shared_ptr<PacketData::pd_ClubLeagueGroup> mClubGroup;
};
