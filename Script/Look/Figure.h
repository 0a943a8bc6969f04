#pragma once

// The toy player's mesh: solids of Look/Figure.tsv, each fixed to one bone, and the painted signs on his jersey.

#include <functional>

#include "engine/render/Solids.h"

#include "Script/Look/FigureLook.h"
#include "Script/Look/Poses.h"

// Painted letters lie on a surface: a piece of a picture, coloured.
struct SignVertex {
    Vec3 at;
    Vec2 part;
    int8_t normal[4];
    uint8_t color[4];
    uint8_t bone, spare[3];
};
extern const engine::VertexForm SignForm;

struct SignPart {
    Rect part;  // of the picture of painted signs
    float aspect = 1;
};
// How a sign is painted. The edge of a letter or an emblem is the same shape, grown: it keeps a pattern off.
enum class eSign : uint8_t { Words, Letters, LettersEdge, Emblem, EmblemEdge };  // all but Words in a square
using SignSource = std::function<SignPart(const std::string& text, eSign sign)>;

struct FigureMesh {
    engine::Mesh solids;
    std::vector<SignVertex> signs;
    std::vector<uint32_t> signIndices;
};

// detail: 1 for card photos; under 0.4 small parts are left out, under 0.25 all that a shadow doesn't need.
// `signOf` says where in the picture of painted signs a text stands.
FigureMesh MakeFigure(const FigureLook& look, float detail, const SignSource& signOf);
