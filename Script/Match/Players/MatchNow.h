#pragma once
// What the formulas of a player ask of the match that is played. Outside a match each answers none, 0 or false.
#include "Script/Framework/Single.h"
#include "Script/Match/Players/KXPlayerInfo.h"

class KXActionPitcher;
class KXGameEngineKXT;
class KXGameState;
class KXTeam;

struct MatchNow {
    static KXGameEngineKXT* Engine();
    static KXGameState* State() { return Single::GameState(); }
    static KXPlayerInfo* Pitcher();  // the two who face each other
    static KXPlayerInfo* Batter();
    static KXPlayerInfo* Catcher();
    static ePitchType Pitch();  // the pitcher's present pitch
    static KXTeam* TeamOf(const KXPlayerInfo& player);
    static bool Defends(const KXPlayerInfo& player);
    static bool Attacks(const KXPlayerInfo& player);
    static bool IsStep(eGameStep step);
    static int Runners();
    static int InningsPlayed();  // since the inning in which the match began
};
