#pragma once

// Behind the result of a match: three of the player's team at home plate, glad or sad about it. A match that is only
// watched shows three of the winners. They also wait at the plate for the run that ends a match.

#include "Script/Look/Char_eyeUV.h"
#include "Script/Look/StadiumView.h"

class KXActor;
class KXTeam;
struct TeamLook;

class ResultPicture : public Component {
public:
    int Order() const override { return -4; }  // after the match's picture, before the stadium's view
    void OnLate() override;
    FIELDS()

private:
    void Meet(const StadiumPicture& picture);
    static StadiumPicture::Figure FigureOf(const KXActor& actor, const KXTeam& team, const TeamLook& dress);
    static void Complete(std::vector<StadiumPicture::Figure>& shown, const KXTeam& team,
                         std::span<const StadiumPicture::Figure> elsewhere);
    static const KXActor* GetWinner();
    void CheerAtHome(const KXActor& actor, const StadiumPicture& picture);
    void WelcomeWinner(StadiumPicture& picture);
    static void TurnToCamera(StadiumPicture& picture);
    std::vector<StadiumPicture::Figure> m_teams[2];  // visitors, home
    std::optional<StadiumPicture::Figure> m_winner;  // who has brought the winning run home
    std::vector<StadiumPicture::Figure> m_mates;     // who wait for him there
    Char_eyeUV m_eyes[3];                            // of those who stand there
};
