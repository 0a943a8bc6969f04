#pragma once

// What a toy player looks like. The names of the enumerations are those of the content's Faces.tsv.

#include <string>

#include "Script/Game.h"

NAMED_ENUM(eFigureRole, Batter = 0, Runner, Fielder, Pitcher, Catcher, Umpire)
NAMED_ENUM(eFigureHair, Short = 0, Tail, Long, None)
NAMED_ENUM(eFigureBeard, None = 0, Moustache, Goatee, Full)
NAMED_ENUM(eFigureMouth, Smile = 0, Flat, Open)

struct FigureLook {
    std::string team = "Blue";  // a pair of colours of Theme.tsv: "Team.Blue", "Team.Blue.Dark"
    bool home = true;           // cream jersey with coloured sleeves; visitors: coloured jersey, grey breeches
    eFigureRole role = eFigureRole::Fielder;
    int32_t skin = 1;                // 0 to 4, from light to dark
    std::string hairColour = "Ink";  // "Hair.Ink" of Theme.tsv
    eFigureHair hair = eFigureHair::Short;
    eFigureBeard beard = eFigureBeard::None;
    eFigureMouth mouth = eFigureMouth::Smile;
    bool glasses = false, stern = false;
    float girth = 1;
    int32_t number = 0;       // on his back; 0: none
    std::string mark;         // the club's letter on his chest
    bool leftHanded = false;  // throws, or bats, with the left
    bool capped = false;      // a batter in his cap, who waits for nothing
    bool bare = false;        // without glove or bat: cheering, walking off

    bool operator==(const FigureLook&) const = default;
};
