#pragma once
// Leads a new player from his first chest to his first real match: he opens the chest, puts its card into his line-up
// and presses PLAY BALL. It covers the screen, points at one control at a time and works that control for him.
//
// The stops on that way are a table in the source. Each ends on a fact of the game, such as "the chest is ready", so a
// lost answer or a restart can't strand it.
#include "Script/Framework/Enums/Progress.h"
#include "Script/UI/Framework/BaseUI.h"

class Spotlight;
namespace engine {
class Label;
}

class LobbyTutorial : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Tutorial_Club", .UIType = eUIType::Modeless, .depthGroup = 2, .HoldsBackKey = true};
    static constexpr int TutorialBox_IDN = 21001;
    static constexpr int Cards_01_select_PlayerCardID_collect = 10029, Cards_01_select_PlayerCardID_lineup = 10034;

    void Set_TutorialStep(eTutorialStep step);  // goes on from there until it closes itself

    void OnClick_ScreenTouch();
    void OnClick_Skip();  // asks first

    void OnFrame() override;

    Ref<Spotlight> m_goBlockTouch;
    Ref<SceneObject> page, talk, goOn;  // the page takes a touch anywhere
    Ref<Label> text;
    FIELDS(m_goBlockTouch, page, talk, goOn, text)
    METHODS(OnClick_ScreenTouch, OnClick_Skip)

private:
    void Enter(size_t stop);
    void Present();
    void Skip();

    size_t m_stop = 0;
    float m_seconds = 0;  // since the stop was entered

public:
    // Not called by the game itself.
    eTutorialStep Step() const;
};
