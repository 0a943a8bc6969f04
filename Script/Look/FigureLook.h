#pragma once

// What a toy player looks like. The names of the enumerations are those of the content's Faces.tsv.

#include <optional>
#include <string>

#include "Script/Game.h"

NAMED_ENUM(eFigureRole, Batter = 0, Runner, Fielder, Pitcher, Catcher, Umpire)
NAMED_ENUM(eFigureHair, Short = 0, Tail, Long, None)
NAMED_ENUM(eFigureBeard, None = 0, Moustache, Goatee, Full)
NAMED_ENUM(eFigureMouth, Smile = 0, Flat, Open, Sad)
NAMED_ENUM(eFigureGlasses, None = 0, Round, Goggles)
NAMED_ENUM(eKitPattern, None = 0, Hoops, Claws, Halves, Spots, Spikes)

// What a figure wears and holds, as a set of bits. GloveFielder_L is the glove of a left-handed thrower.
NAMED_ENUM(eEquipment, None = 0, GuardCatcher = 1, GuardHitterArm = 2, GuardHitterLeg = 4, GuardHitterFoot = 8,
           Hand = 16, GloveFielder_L = 32, GloveFielder_R = 64, Bat = 128, HelmetHitter = 256, HelmetCatcher = 512,
           Cap = 1024, MaskCatcher = 2048)
constexpr eEquipment operator|(eEquipment a, eEquipment b) {
    return static_cast<eEquipment>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}
constexpr bool HasAny(eEquipment set, eEquipment wanted) {
    return (static_cast<int32_t>(set) & static_cast<int32_t>(wanted)) != 0;
}

// The proportions of a body type, as factors: the thickness of trunk and limbs, and the size of the head.
struct FigureBuild {
    float trunk = 1, arms = 1, legs = 1, head = 1;
    bool operator==(const FigureBuild&) const = default;
};

// What a theme uniform adds to its team colour.
struct ThemeKit {
    std::string second;  // a colour of Theme.tsv: pattern, cap band, collar, cuffs, belt and socks
    eKitPattern pattern = eKitPattern::None;
    std::string emblem;  // a drawing, on his chest
    bool operator==(const ThemeKit&) const = default;
};

struct FigureLook {
    std::string team = "Blue";      // a pair of colours of Theme.tsv: "Team.Blue", "Team.Blue.Dark"
    bool home = true;               // cream jersey with coloured sleeves; visitors: coloured jersey, grey breeches
    int32_t number = 0;             // on his back; 0: none
    std::string mark;               // the club's letter on his chest
    std::optional<ThemeKit> theme;  // none: a club's kit
    std::string name;               // over the number
    bool dustFront = false, dustBack = false;  // from slides
    bool trousers = false;                     // long ones, in place of breeches and striped socks

    eFigureRole role = eFigureRole::Fielder;
    eEquipment equipment = eEquipment::Cap | eEquipment::GloveFielder_R;  // `leftHanded` moves the glove
    bool leftHanded = false;                                              // throws, or bats, with the left

    FigureBuild build;
    int32_t skin = 1;                // 0 to 4, from light to dark
    std::string hairColour = "Ink";  // "Hair.Ink" of Theme.tsv
    eFigureHair hair = eFigureHair::Short;
    eFigureBeard beard = eFigureBeard::None;
    eFigureMouth mouth = eFigureMouth::Smile;
    eFigureGlasses glasses = eFigureGlasses::None;
    bool stern = false, eyesShut = false;

    bool operator==(const FigureLook&) const = default;
};
