#pragma once
// What NewCharacterInfoPopup shows of a player: his film, which can fill the screen, and two pages with his story, his
// stats at the top level and his skill.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class Control_3DUniform;
class OpenBgmComponent;
class PlayerCardInfo_SkillInfo;
class PlayerCardInfo_StatInfo;
class TimerUI;
namespace engine {
class CenterOnChild;
class Label;
class Sprite;
}  // namespace engine
namespace StaticData {
struct sd_PlayerCard;
}

class NewCharacterPopup : public ScreenPart {
public:
    Ref<SceneObject> m_infoBtn, m_infoClose, m_leftBtn, m_rightBtn, m_fullscreen;
    std::vector<Ref<SceneObject>> m_page, m_dot;  // two of each
    Ref<Label> m_label_grade, m_label_name, m_label_description, m_label_position;
    Ref<PlayerCardInfo_StatInfo> m_stateInfo;
    Ref<PlayerCardInfo_SkillInfo> m_skill;
    Ref<CenterOnChild> m_centerOn;
    Ref<Control_3DUniform> m_player, m_fullscreenPlayer;
    Ref<Sprite> m_scenery, m_fullscreenScenery;
    Ref<TimerUI> m_ends;
    Ref<OpenBgmComponent> m_OpenBGMComponent;  // none: the music pauses
    bool IsOnlyFullScrren = false, IsAlwaysStatInfo = false;
    FIELDS_AFTER(ScreenPart, m_infoBtn, m_infoClose, m_leftBtn, m_rightBtn, m_fullscreen, m_page, m_dot, m_label_grade,
                 m_label_name, m_label_description, m_label_position, m_stateInfo, m_skill, m_centerOn, m_player,
                 m_fullscreenPlayer, m_scenery, m_fullscreenScenery, m_ends, m_OpenBGMComponent, IsOnlyFullScrren,
                 IsAlwaysStatInfo)
    METHODS(OnClick_Close, OnClick_FullScreen, OnClick_LeftBtn, OnClick_RightBtn, OnClick_Status)

    void Set(int playerIDN, DateTime endTime, Callback<> onClose);
    bool IsFullScreen() const { return m_fullscreen->ActiveSelf(); }
    void PlayBGM() const;
    void StopBGM() const;

    void OnClick_Close() { mOnClose(); }
    void OnClick_FullScreen();
    void OnClick_LeftBtn() { TurnTo(0); }
    void OnClick_RightBtn() { TurnTo(1); }
    void OnClick_Status();

private:
    void TurnTo(size_t page) const;
    void OnCenterCallback(SceneObject* centred);
    void ShowButtons() const;
    void ShowFilm(bool isFullScreen) const;
    void HideTime();

    const StaticData::sd_PlayerCard* m_card = nullptr;
    Callback<> mOnClose;
    bool m_stateOpen = false, m_isOnFirstPage = true;
};
