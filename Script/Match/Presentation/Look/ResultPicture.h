#pragma once

// Behind the result of a match: three of the player's team at home plate, glad or sad about it. A match that is only
// watched shows three of the winners.

#include "Script/Look/Char_eyeUV.h"
#include "Script/Look/StadiumView.h"

class ResultPicture : public Component {
public:
    int Order() const override { return -4; }  // after the match's picture, before the stadium's view
    void OnLate() override;
    FIELDS()

private:
    void Meet(const StadiumPicture& picture);
    std::vector<StadiumPicture::Figure> m_teams[2];  // visitors, home
    Char_eyeUV m_eyes[3];                            // of those who stand there
};
