#pragma once

// The small model of a park on its round island, seen from centre field. Its space is that of Props.h; the island's
// radius is 5.25, with the ring road 8.5.

#include "engine/render/Solids.h"

#include "Script/Game.h"

struct ParkModelOrder {
    int size = 1;           // 1 to 5 adds rows of seats, the awning, floodlights and towers
    std::string colour;     // of awning and flags: a role of Theme.tsv
    bool ringRoad = false;  // in place of the park: the grounds on which a club league's park stands
};

struct ParkModel {
    Mesh ground, standing;  // what stands casts its shadow on the ground
};

ParkModel MakeParkModel(const ParkModelOrder& order, const Matrix& place);
