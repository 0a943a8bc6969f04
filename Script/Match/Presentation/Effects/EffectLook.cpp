#include "Script/Match/Presentation/Effects/EffectLook.h"

#include "engine/base/Files.h"
#include "engine/data/Sheet.h"
#include "engine/render/Theme.h"

namespace {

struct Looks {
    std::vector<EffectLook> list;
};

EffectLayer ReadLayer(const Sheet::Row& row) {
    EffectLayer layer;
    layer.shape = row.Choice("Kind", eEffectShape::Puff);
    layer.from = row.Number("From");
    layer.over = row.Number("Over");
    layer.lasts = std::max(row.Number("Lasts"), 0.01f);
    layer.many = row.Int("Many");
    if (const auto sizes = row.Numbers("Size", '>'); !sizes.empty()) {
        layer.size = sizes.front();
        layer.lastSize = sizes.back();
    }
    layer.speed = row.Number("Speed");
    layer.spread = row.Number("Spread");
    layer.falls = row.Number("Falls");
    layer.drag = row.Number("Drag");
    layer.around = row.Number("Around");
    layer.startsOnSkin = row.Text("Height") == "Skin";
    layer.standsOnGround = row.Text("Height") != "-" && !layer.startsOnSkin;
    layer.height = layer.standsOnGround ? row.Number("Height") : 0;
    for (std::string_view role : Split(row.Text("Colours"), ' ')) {
        layer.roles.emplace_back(role);
        layer.colours.push_back(ColorOf(role));
    }
    layer.cover = row.Number("Cover");
    if (const auto to = row.Numbers("To"); to.size() == 3) layer.to = Vec3{to[0], to[1], to[2]};
    return layer;
}

// An effect with a layer that counts becomes a plain look and one for each level.
void SplitIntoLevels(Looks& looks) {
    for (size_t i = 0, read = looks.list.size(); i < read; ++i) {
        const auto counts = std::ranges::find(looks.list[i].layers, eEffectShape::Count, &EffectLayer::shape);
        if (counts == looks.list[i].layers.end()) continue;
        const EffectLayer count = *counts;
        looks.list[i].layers.erase(counts);
        const EffectLook plain = looks.list[i];
        for (int level = 1; level <= count.many; ++level) {
            looks.list.push_back({Format("{0}_{1}", plain.name, level), plain.layers, plain.length});
            looks.list.back().layers.push_back(count);
            looks.list.back().layers.back().many = level;
        }
    }
}

std::shared_ptr<const Looks> ReadLooks(const Content& content) {
    auto looks = std::make_shared<Looks>();
    for (const Sheet::Row& row : Sheet(content, "Effects.tsv")) {
        if (looks->list.empty() || looks->list.back().name != row.Text("Effect"))
            looks->list.push_back({std::string(row.Text("Effect")), {}, 0});
        EffectLook& look = looks->list.back();
        look.layers.push_back(ReadLayer(row));
        const EffectLayer& layer = look.layers.back();
        look.length = std::max(look.length, layer.from + layer.over + layer.lasts);
    }
    SplitIntoLevels(*looks);
    return looks;
}

// Always the same for the same piece: 0 to 1.
float Chance(uint32_t seed, int piece, uint32_t draw) {
    uint32_t x = seed + static_cast<uint32_t>(piece) * 0x9e3779b9u + draw * 0x85ebca6bu;
    x = (x ^ (x >> 16)) * 0x7feb352du;
    x = (x ^ (x >> 15)) * 0x846ca68bu;
    return static_cast<float>((x ^ (x >> 16)) >> 8) / 16777216.0f;
}

}  // namespace

float EffectLayer::Flown(int piece, float age, bool loops) const {
    const float since = age - from - over * static_cast<float>(piece) / static_cast<float>(many);
    const float flown = loops && since > 0 ? std::fmod(since, std::max(lasts, over)) : since;
    return flown < lasts ? flown : -1;
}

EffectPiece EffectLayer::PieceAt(uint32_t seed, int index, float flown) const {
    const auto chance = [&](uint32_t draw) { return Chance(seed, index, draw); };
    const float heading = 2 * Pi * chance(0), aside = Acos(1 - chance(1) * (1 - Cos(spread * DegToRad)));
    const Vec3 ring{Cos(heading), 0, Sin(heading)};
    const Vec3 start = (ring * Sin(aside) + Axis::Up * Cos(aside)) * speed * Mix(0.6f, 1.0f, chance(2));
    // In air that slows it a piece nears a steady fall.
    const float kept = drag > 0 ? Exp(-drag * flown) : 1;
    const float pushed = drag > 0 ? (1 - kept) / drag : flown;
    const float fallen = drag > 0 ? falls / drag * (flown - pushed) : falls * flown * flown / 2;

    EffectPiece piece;
    piece.at = ring * around * Sqrt(chance(3)) + start * pushed - Axis::Up * fallen;
    piece.way = start * kept - Axis::Up * (falls * pushed);
    piece.left = 1 - flown / lasts;
    piece.size = Mix(size, lastSize, 1 - piece.left * piece.left);
    piece.turn = 2 * Pi * chance(4) + flown * Mix(4.0f, 9.0f, chance(5));
    piece.colour = colours[static_cast<size_t>(chance(6) * static_cast<float>(colours.size()))];
    piece.colour.a = cover * Clamp01(piece.left / FadeFrom);
    return piece;
}

const EffectLook* EffectLook::Find(std::string_view name, std::string_view resource) {
    const Content& content = Runtime::Current().GetContent();
    const auto looks = content.Share<Looks>("Effects", [&] { return ReadLooks(content); });
    for (std::string_view wanted : {name, resource})
        for (const EffectLook& look : looks->list)  // lives as long as the content
            if (look.name == wanted) return &look;
    LogOnce(Level::Error, "Effects.tsv has no \"" + std::string(resource.empty() ? name : resource) + "\"");
    return nullptr;
}
