#pragma once
// What an effect is made of: the layers that Effects.tsv gives it.
#include "Script/Game.h"

NAMED_ENUM(eEffectShape, Puff = 0, Flake, Star, Ring, Streak, Ground, Trail, Ghost, Tint, Wake, Link, Fly, Count)

struct EffectPiece {
    Vec3 at, way;            // metres from the effect's middle; metres a second
    float size, turn, left;  // metres; radians; 1 to 0: what is left of its time
    Color colour;
};

struct EffectLayer {
    static constexpr float FadeFrom = 0.35f;  // of a piece's time that is left when it begins to fade

    // Seconds that a piece has flown in an effect of this age; below 0: it doesn't show now.
    float Flown(int piece, float age, bool loops) const;
    EffectPiece PieceAt(uint32_t seed, int piece, float flown) const;  // the same for the same arguments

    eEffectShape shape{};
    float from = 0, over = 0, lasts = 1;  // seconds: until it begins; in which its pieces start; of one piece
    int many = 1;
    float size = 0.1f, lastSize = 0.1f;  // metres
    float speed = 0, spread = 0;         // metres a second; degrees off the upright
    float falls = 0, drag = 0;           // metres a second squared; per second: how fast the air slows it
    float around = 0;                    // metres from the middle
    float height = 0;                    // over the ground
    std::optional<Vec3> to;              // in the park: where links and flights end, unless players are named
    bool standsOnGround = false, startsOnSkin = false;
    std::vector<std::string> roles;  // of its colours
    std::vector<Color> colours;
    float cover = 1;  // 0 to 1: how much it hides
};

struct EffectLook {
    std::string name;
    std::vector<EffectLayer> layers;
    float length = 0;  // seconds until its last piece is gone

    // By its own name, or like others of the same resource; none, with one log line, when nothing describes it.
    static const EffectLook* Find(std::string_view name, std::string_view resource = {});
};
