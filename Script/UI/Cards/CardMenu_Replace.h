#pragma once
// The panel in which the chosen card waits for the card that it is to be swapped with, beside its stats or its skill.
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Records/Enums.h"
#include "engine/ui/Screen.h"

class Control_PlayerCard;
class PlayerCardInfo_SkillInfo;
class PlayerCardInfo_StatInfo;
namespace engine {
class Toggle;
}

class CardMenu_Replace : public ScreenPart {
public:
    Ref<SceneObject> tf_cardpos;
    Ref<SceneObject> m_hint, m_placeHint;  // the second, for an empty place, may be none
    Ref<Toggle> m_stat;
    Ref<PlayerCardInfo_StatInfo> m_statinfo;
    Ref<PlayerCardInfo_SkillInfo> m_skillinfo;
    FIELDS_AFTER(ScreenPart, tf_cardpos, m_hint, m_placeHint, m_stat, m_statinfo, m_skillinfo)
    METHODS(OnToggleChange, OnClick_Back)

    // The card flies in from a point of the world. Without a card the panel shows an empty place.
    void Set(const ClientGameData::PlayersBaseInfo::Card& card, PacketData::eLineupType lineUp, Vec3 from);
    void Close();
    bool IsShowStat() const;
    void OnToggleChange();
    void OnClick_Back() { Action_Cancel.Raise(); }

    Event<> Action_Cancel;
    Event<> CardInfoTypeChange;  // between stats and skill

private:
    void ShowSide();

    Ref<Control_PlayerCard> mControlPlayerCard;
};
