#pragma once

// Shows the running match: notes it after every tick, and fills the stadium's picture for every frame. It changes
// nothing in the match.

#include "Script/Match/Presentation/Look/MatchBall.h"
#include "Script/Match/Presentation/Look/MatchBoard.h"
#include "Script/Match/Presentation/Look/MatchCamera.h"
#include "Script/Match/Presentation/Look/MatchFigures.h"
#include "Script/Match/Presentation/Look/MatchReplay.h"
#include "Script/Match/Presentation/Look/ShadowToOnOff.h"

class MatchPicture : public Component {
public:
    int Order() const override { return -5; }  // after the match, before the stadium's view
    void OnCreate() override;
    void OnTick() override;
    void OnLate() override;
    void OnDestroy() override;
    FIELDS()

    const MatchCamera& Camera() const { return m_camera; }
    void DrawMiniView(Canvas& canvas, Rect place, float cornerRadius);  // when one is open

private:
    void ShowCrowd(float seconds);  // as its controller has it
    void ShowSky(float seconds);
    void TurnHead();      // of whoever runs for a ball in the air
    void ShowFlight();    // what belongs to a ball in the air in this shot
    void ShowHomeRun();   // the batter watches it fly into the sun
    void ShowEnd();       // the winners cheer
    void ClearTheView();  // of whoever stands in the way of the eye, and of details too small to see
    void DrawFade(Canvas& canvas);

    StadiumView* m_view = nullptr;
    MatchFigures m_figures;
    MatchBall m_ball;
    MatchCamera m_camera;
    MatchReplay m_replay;
    std::optional<ShadowToOnOff> m_shadows;  // made when the match has loaded its options
    std::optional<MatchBoard> m_board;
    std::optional<StadiumPicture::Figure> m_batter;  // as he last stood in his box
};
