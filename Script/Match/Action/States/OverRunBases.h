#pragma once

// Where an over-run is punished: the first row whose conditions all hold names the base of the throw.

#include "Script/Framework/Enums/LineUp.h"

struct OverRunRow {
    eBASE line, line2;            // a runner is on his way from this base; none: not asked
    eBASE safe;                   // a runner stands safe on this base; none: not asked
    eBASE infielder, outfielder;  // base to throw to
};

namespace OverRunBases {
using enum eBASE;

// One runner.
inline constexpr OverRunRow Runner[] = {
    {BASE_HOME, BASE_NONE, BASE_NONE, BASE_1, BASE_1},
    {BASE_1, BASE_NONE, BASE_NONE, BASE_2, BASE_2},
    {BASE_2, BASE_NONE, BASE_NONE, BASE_3, BASE_3},
    {BASE_3, BASE_NONE, BASE_NONE, BASE_HOME, BASE_HOME},
};
// Two runners, around first and second base.
inline constexpr OverRunRow Runner12[] = {
    {BASE_2, BASE_NONE, BASE_1, BASE_3, BASE_2},    {BASE_1, BASE_NONE, BASE_1, BASE_2, BASE_2},
    {BASE_1, BASE_NONE, BASE_2, BASE_2, BASE_2},    {BASE_HOME, BASE_NONE, BASE_2, BASE_1, BASE_1},
    {BASE_2, BASE_1, BASE_NONE, BASE_3, BASE_2},    {BASE_2, BASE_HOME, BASE_NONE, BASE_3, BASE_2},
    {BASE_1, BASE_HOME, BASE_NONE, BASE_2, BASE_2},
};
// Around first and third base.
inline constexpr OverRunRow Runner13[] = {
    {BASE_3, BASE_NONE, BASE_1, BASE_HOME, BASE_2},    {BASE_1, BASE_NONE, BASE_3, BASE_2, BASE_2},
    {BASE_HOME, BASE_NONE, BASE_3, BASE_1, BASE_1},    {BASE_3, BASE_1, BASE_NONE, BASE_2, BASE_2},
    {BASE_3, BASE_HOME, BASE_NONE, BASE_HOME, BASE_2},
};
// Around second and third base.
inline constexpr OverRunRow Runner23[] = {
    {BASE_3, BASE_NONE, BASE_2, BASE_HOME, BASE_3},
    {BASE_2, BASE_NONE, BASE_2, BASE_3, BASE_2},
    {BASE_2, BASE_NONE, BASE_3, BASE_2, BASE_2},
    {BASE_3, BASE_2, BASE_NONE, BASE_HOME, BASE_2},
};
}  // namespace OverRunBases
