#pragma once
// The developer buttons of the game-state bar. In cheat mode, three taps on the inning show or hide them.
#include "Script/Framework/EventManager.h"
#include "engine/ui/Control.h"

class KXTeam;
namespace engine {
class Label;
}

struct OnToggleCheatOptionEvent : GameEvent {};  // for KXUICheatManager, which stands in a higher layer

class KXUIGameStateBar_CheatCtrl : public Control {
public:
    static constexpr int OpenerTaps = 3;

    void OnFrame() override;
    bool IsCheat() const { return m_buttons->ActiveSelf(); }
    void SetDisableCheatButton() { m_buttons->SetActive(false); }
    void OnEventToButtonOfCheatOpener();

    // These need cheat mode, and a match that MatchCheats lets them write into.
    void OnEventToButtonOfInitStep();
    void OnEventToButtonOfCheatUI();
    void OnEventToButtonOfWin();
    void OnEventToButtonOfLose();
    void OnEventToButtonOfDraw();
    void OnEventToButtonOfFastGame();
    void TogglePitchingType();
    void SwingAdd();
    void SwingMinus();

    void OnEventToButtonOfStadiumTime();
    void OnEventToButtonOfPvPLog();
    void ToggleCamera();
    void TogglePingCheck();

    Ref<SceneObject> m_opener, m_buttons;
    Ref<Label> m_labelHandCap, m_labelFPS, m_labelPitchingTpye, m_labelSwingSpeed;
    FIELDS_AFTER(Control, m_opener, m_buttons, m_labelHandCap, m_labelFPS, m_labelPitchingTpye, m_labelSwingSpeed)
    METHODS(OnEventToButtonOfCheatOpener, OnEventToButtonOfInitStep, OnEventToButtonOfCheatUI, OnEventToButtonOfWin,
            OnEventToButtonOfLose, OnEventToButtonOfDraw, OnEventToButtonOfFastGame, TogglePitchingType, SwingAdd,
            SwingMinus, OnEventToButtonOfStadiumTime, OnEventToButtonOfPvPLog, ToggleCamera, TogglePingCheck)

private:
    int m_iOpenCnt = 0;
};
