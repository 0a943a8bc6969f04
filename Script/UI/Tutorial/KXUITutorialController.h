#pragma once
// The pages of the tutorial match. An information page tells what is going on; a lesson page points at the real
// control that the player must use next, and the order that he then gives ends it.
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"
#include "Script/UI/InGame/IngameUI.h"
#include "engine/ui/Touches.h"

class Spotlight;
struct OnChangeStepEvent;

class KXUITutorialController : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/InGame/Panels/Panel - Tutorial", .UIType = eUIType::Modeless, .depthGroup = 2};

    enum class Info { None = -1, Situation, Batting, ThreeOuts, HomeRun };
    enum class Lesson { None = -1, Aim = 1, Pitch, Throw, Swing };

    static constexpr Vec2 AimTarget{0.18f, 0.56f};  // on the strike zone, in metres
    static constexpr float AimTolerance = 0.15f;

    void InfoStep(Info page);
    void GoPichingStep(Lesson page);  // for the batting lesson too
    Info ShownInfo() const { return m_info; }
    Lesson ShownLesson() const { return m_lesson; }

    void OnCreate() override;
    void OnFrame() override;
    void OnTick() override;
    void OpenSample() override;

    void NextPItcherInfoStep();
    void ClickNiceThrowTutorial();
    void ClickHomerunTutorial();
    void GoLobby();  // asks first

    std::vector<Ref<SceneObject>> m_arrInfoStep, m_arrStep;  // by Info; by Lesson, from Aim on
    Ref<SceneObject> gobtn_skip, m_goTutorialPos;
    Ref<Spotlight> goMask;
    FIELDS(m_arrInfoStep, m_arrStep, gobtn_skip, m_goTutorialPos, goMask)
    METHODS(NextPItcherInfoStep, ClickNiceThrowTutorial, ClickHomerunTutorial, GoLobby)

private:
    void OnChangeStep(const OnChangeStepEvent& event);
    void OnOrder(const CtrlOrder& order);
    void OnEventToForceOut();
    void ShowThrowBase1(const OnTutorialCatchNearEvent& event);
    void ShowThreeOuts();
    void CheckAim();
    void PlaceAimTarget();
    eCtrlOrder TaughtOrder() const;
    static void GoToLobby();

    Info m_info = Info::None;
    Lesson m_lesson = Lesson::None;
    bool send_itpcontrol = false, bOneThrow = false;  // each happens once a match
    bool m_isPitchTaught = false;                     // the pitch that is flying has had its swing, or its lesson
};
