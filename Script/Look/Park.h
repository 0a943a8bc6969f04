#pragma once

// The ballpark as flat shapes and simple solids, built once for an hour of the day. Metres; home plate at the origin.

#include "engine/render/Solids.h"

#include "Script/Look/Figure.h"
#include "Script/Look/StadiumView.h"

struct CrowdSpot {
    Vec3 at;
    float sine, cosine;  // of his turn, times his size
    uint8_t cloth[4], skin[4], hat[4];
};
extern const engine::VertexForm CrowdForm;

struct ParkSection {           // what is drawn or left out as one
    int first = 0, count = 0;  // indices
    Bounds bounds;
};
struct ParkBench {  // a row of people, likewise
    int firstSpot = 0, spotCount = 0;
    Bounds bounds;
    ParkSection bodies{}, eyes{};  // of the flat ones
};

struct Park {
    engine::Mesh solids;
    std::vector<ParkSection> sections;
    std::vector<CrowdSpot> crowd;    // near the eye: places for the round peg
    engine::Mesh people;             // far off: flat ones
    std::vector<ParkBench> benches;  // neighbours follow each other
    engine::Mesh ground, hills;      // flat layers, the uppermost first
    std::vector<ParkSection> hillSections;
    engine::Mesh balloon;  // around its own middle
};
// What tells one park from another: the rows of Look/Parks.tsv.
struct ParkColours {
    Color seat, awning;
    static ParkColours Of(std::string_view park);  // the theme's for a park without a row
};
Park MakePark(eDayTime time, float boardDegrees, const ParkColours& colours);
engine::Mesh MakeMarquee(const StadiumPicture::Marquee& marquee, float boardDegrees);  // flat; made for each frame
engine::Mesh MakeClouds(eDayTime time, std::span<const Vec3> clouds);                  // x, height, width of each

engine::Mesh MakePeg();  // a peg person near the eye; his parts take the colours of his spot

// The painted letters of the park: distances and billboards on the wall, and the hand-turned board.
struct SignSheet {
    std::vector<SignVertex> signs;
    std::vector<uint32_t> indices;
};
SignSheet MakeParkSigns(const StadiumPicture& picture, float boardDegrees,
                        const std::function<SignPart(const std::string&)>& signOf);
