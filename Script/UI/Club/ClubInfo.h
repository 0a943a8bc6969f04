#pragma once
// The panel with a club's facts, at the left of the club's home and of the list of clubs. For the player's own club it
// leads to the settings and the club league; for another it joins, or asks to.
#include "Script/Records/Clubs.h"
#include "Script/UI/Club/AnsweringUI.h"

class ClubHead;
class MenuButton;
namespace Network {
enum class PacketErrorCode : int32_t;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Request: the player has asked to join. Error: the club won't take him.
enum class ClubInfoEvent { Close = 0, Join, Request, Error };

class ClubInfo : public AnsweringUI<ClubInfoEvent> {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Club_Info", .UIType = eUIType::Modeless, .depthGroup = 0};
    enum class eType { MyClub = 0, YourClub, InvitedClub };  // the player's own, any other, one that has invited him
    using eEvent = ClubInfoEvent;
    using Club = std::shared_ptr<PacketData::pd_Club>;

    Ref<SceneObject> m_Slide;
    Ref<ClubHead> m_Head;
    Ref<Label> m_LabelType, m_LabelRequiredTrophy, m_LabelDonations, m_LabelLeagueTime;
    Ref<SceneObject> m_ButtonSetting, m_GoTickerSetting, m_ButtonClose, m_ButtonJoin, m_ButtonRequest;
    Ref<MenuButton> m_ButtonClubLeague;
    Ref<Sprite> m_SpriteLeaguePicture;
    FIELDS(m_Slide, m_Head, m_LabelType, m_LabelRequiredTrophy, m_LabelDonations, m_LabelLeagueTime, m_ButtonSetting,
           m_GoTickerSetting, m_ButtonClose, m_ButtonJoin, m_ButtonRequest, m_ButtonClubLeague, m_SpriteLeaguePicture)
    METHODS(OnClick_Close, OnClick_Join, OnClick_Request, OnClick_Setting, OnClick_ClubLeague)

    // The panel moves in anew.
    Answer<eEvent> ShowMyClub() { return Show(eType::MyClub, nullptr, false); }
    Answer<eEvent> ShowYourClub(Club club) { return Show(eType::YourClub, std::move(club), false); }
    Answer<eEvent> ShowInvitedClub(Club club) { return Show(eType::InvitedClub, std::move(club), false); }
    void Refresh(Club club);  // none: only the player's own club is shown again
    void Close(eEvent event) { Finish(event); }

    void OnClick_Close() { Close(eEvent::Close); }
    void OnClick_Join();
    void OnClick_Request() { Start(AskToJoin(mClubInfo)); }
    void OnClick_Setting() { Start(EditSettings()); }
    void OnClick_ClubLeague();

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

private:
    Answer<eEvent> Show(eType type, Club club, bool refresh);  // refresh: the present showing goes on
    void ShowButtons();
    void ShowClubLeague();
    Routine<> MoveIn();
    Routine<> CountDownToNextState();
    void OnRefresh_ClubInfo() { Refresh(nullptr); }
    bool CheckAdmission();
    Routine<> AskToJoin(Club club);
    void OnRefused(Network::PacketErrorCode code);
    Routine<> EditSettings();

    eType m_Type = eType::MyClub;
    Club mClubInfo;  // none for the player's own
    RoutineHandle m_movingIn, m_countdown;
};
