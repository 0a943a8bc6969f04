#pragma once

// The scoreboard in centre field: the line score, its chasing lamps, and a ribbon in the batting team's colour.

#include "Script/Look/StadiumView.h"
#include "Script/Match/Presentation/Effects/StadiumBoards.h"

class MatchBoard {
public:
    explicit MatchBoard(SceneObject& parent);
    void Show(StadiumPicture& picture, float seconds);

private:
    AD_SpriteAnimation *m_chase, *m_flash;  // the lamps: as a rule, and for a home run
    AD_UVAnimation* m_ribbon;
    CrossFade m_colour;
    int m_scoresOf = -1;  // what the board shows: the half-inning and both sides' runs in one number
};
