#pragma once
// What the user pitches with: the left thumb aims, the right one throws one of the pitches. A tray holds the options of
// one pitch: its gauge, the layout of the buttons, the mark of the aim, and a look at the bases.
#include "Script/UI/InGame/IngameUI.h"

class KXUICheckBaseManager;
class KXUIJoystickController;
class KXUISelectPitchTypeManager;
class PitchGaugeView;
namespace engine {
class Label;
}

class KXUIPitcherControllerManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_Pitcher",
                                            .UIType = eUIType::Modeless};
    void OnEnable() override;
    void OnFrame() override;

    void OnEventToPressPitch(ePitchType type);
    void OnEventReleasePitch();

    void ToggleTray();
    void SetGauge(ePitchGauge type);
    void SetPitcherType(int layout);  // 0: along the corner, 1: a grid
    void SetBallMark(int mark);       // 0: a ball, 1: a cross
    void PitcherPowerToggle();
    void CheckBase(eBASE base);  // home: back to the batter

    Ref<KXUIJoystickController> m_pJoystick;
    Ref<KXUISelectPitchTypeManager> m_pSelPitchType;
    Ref<KXUICheckBaseManager> m_pCheckBase;
    Ref<PitchGaugeView> aim;
    Ref<SceneObject> m_pThumbs;  // all that he touches
    Ref<SceneObject> trayKey, trayKeyOpen, tray, power, powerOn, lookBack;
    std::vector<Ref<SceneObject>> m_arrSelectGauge, m_arrSelectPitchType, m_arrSelectBallMark;  // marks in the tray
    std::vector<Ref<SceneObject>> m_arrHint;                                                    // until he knows
    std::vector<Vec2> cornerLayout, gridLayout;  // places of the pitch buttons
    Ref<SceneObject> m_goPvPTime;                // the seconds that a player has to choose his pitch
    Ref<Label> m_labelPvPTime;
    FIELDS(m_goPvPTime, m_labelPvPTime, cornerLayout, gridLayout, m_pJoystick, m_pSelPitchType, m_pCheckBase, aim,
           m_pThumbs, trayKey, trayKeyOpen, tray, power, powerOn, lookBack, m_arrSelectGauge, m_arrSelectPitchType,
           m_arrSelectBallMark, m_arrHint)
    METHODS(ToggleTray, SetGauge, SetPitcherType, SetBallMark, PitcherPowerToggle, CheckBase)

private:
    void ShowTray() const;
    void PvPTime();

    bool m_bHeld = false;
    bool m_bCheckSelectBallSpeed = false;  // he has let go before the gauge began
    int m_iLayout = 1;
    int m_iPitches = 0;
};
