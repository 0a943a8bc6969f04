#pragma once

// Shows the running match: notes it after every tick, and fills the stadium's picture for every frame. It changes
// nothing in the match.

#include "Script/Framework/MatchEnums.h"
#include "Script/Match/Presentation/Look/MatchCamera.h"
#include "Script/Match/Presentation/Look/MatchFigures.h"
#include "Script/Match/Presentation/Look/MatchReplay.h"

class MatchPicture : public Component {
public:
    int Order() const override { return -5; }  // after the match, before the stadium's view
    void OnCreate() override;
    void OnTick() override;
    void OnLate() override;
    FIELDS()

    const MatchCamera& Camera() const { return m_camera; }

private:
    void NoteBall();
    void ShowBall(float seconds);
    void TurnHead();      // of whoever runs for a ball in the air
    void ShowScores();    // on the hand-turned board
    void ShowEnd();       // the winners cheer
    void ClearTheView();  // whoever stands in the way of the eye steps aside

    StadiumView* m_view = nullptr;
    MatchFigures m_figures;
    MatchCamera m_camera;
    MatchReplay m_replay;
    struct BallStand {
        Vec3 at;
        eBallState state = eBallState::None;
        bool shown = false;
        bool trails = true;  // false: a skill draws its own trail
        bool held = false;   // in mid-air, while a home run is told
        int32_t holder = 0;
    } m_ballBefore, m_ballNow;
    Vec3 m_ball, m_off;   // where it is shown; how far from where the match has it, just after it left a hand
    int m_scoresOf = -1;  // what the board shows: innings and runs in one number
    Vec3 m_hitFrom;
    float m_heldFor = 0;  // seconds
    int m_flew = 0;       // ticks since it was hit
    int32_t m_holder = 0;
};
