#pragma once
// Opens a room for a friendly match and shows its number until a friend joins, for ten minutes at most.
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/BaseUI.h"

class MenuButton;
class ObjectActivator;
namespace engine {
class Button;
class Grid;
class Label;
class Sprite;
}  // namespace engine

class PvPFriendlyCreateRoom : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Pvp/PvpFriendly_CreateGame", .IsCheckBackKey = true};
    enum class eOption { FIX_NINE_LEVEL = 0, MY_CARD_LEVEL };

    void Set(bool shareClub);  // shareClub: the room is announced in the club as soon as it exists
    void OnClick_FixNineLevel();
    void OnClick_MyCardLevel();
    void OnClick_CreateRoom();
    void OnClick_Copy();
    void OnClick_ShareClub();
    void OnClick_Close() { Hide(); }

    void Hide() override;  // leaves the room first
    void OnCreate() override;

    Ref<Label> m_Title, m_roomNumber, m_LabelExpireTime;
    Ref<MenuButton> m_Button_Share, m_Button_CreateRoom;
    Ref<SceneObject> m_goTime, room;  // `room` holds what only an open room shows
    Ref<ObjectActivator> m_OptionCheckBoxs, m_Options;
    Ref<Grid> m_OptionGrid;
    std::vector<Ref<Button>> m_OptionButtons;
    Ref<Sprite> team;
    FIELDS(m_Title, m_roomNumber, m_LabelExpireTime, m_Button_Share, m_Button_CreateRoom, m_goTime, room,
           m_OptionCheckBoxs, m_Options, m_OptionGrid, m_OptionButtons, team)
    METHODS(OnClick_FixNineLevel, OnClick_MyCardLevel, OnClick_CreateRoom, OnClick_Copy, OnClick_ShareClub,
            OnClick_Close)

private:
    static Routine<> CreateRoom(Ref<PvPFriendlyCreateRoom> screen);
    eOption ChosenOption() const;
    PacketData::eGameMode ChosenMode() const;
    void SetEnableModeButtons(bool enabled);
    void ShowRoom(const std::string& number);
    Routine<> Co_Timer();
    void OnRoomGone();

    std::string m_RoomIndex;  // empty while no room exists
    bool m_SharedClub = false, m_isLeaving = false;
    int m_visit = 0;  // counts the calls of Set
};
