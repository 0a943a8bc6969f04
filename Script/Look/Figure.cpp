#include "Script/Look/Figure.h"

#include <unordered_map>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/data/Sheet.h"
#include "engine/render/Theme.h"

#include "Script/Look/KitPattern.h"
#include "Script/Look/SolidRow.h"

const VertexForm SignForm{{{VertexField::Float, 3, 0},
                           {VertexField::Float, 2, 12},
                           {VertexField::SignedUnit, 4, 20},
                           {VertexField::Unit, 4, 24},
                           {VertexField::Whole, 1, 28}},
                          32};
static_assert(sizeof(SignVertex) == 32);

namespace {

constexpr float SmallPart = 0.05f, ShadowPart = 0.14f;  // metres: smaller solids are left out far off, and in shadows
constexpr float CloseDetail = 0.4f, ShadowDetail = 0.25f;
constexpr float PatternAtHome = 0.35f;  // how much of the team's colour its pattern has on the cream jersey
constexpr float ChestDepth = 0.78f, CatchersGlove = 1.2f, FieldersGlove = 1.05f;

struct FigureRow : SolidRow {
    using SolidRow::SolidRow;
    enum class Sides { Own, Both, Leading };  // Leading: the arm or leg that a batter turns to the pitcher
    eBone bone{};
    Sides sides = Sides::Own;
};
struct FigureRows {
    std::vector<FigureRow> list;
    std::vector<Vec2> chest;  // its profile carries the signs
};

constexpr std::pair<std::string_view, eBone> BoneNames[] = {
    {"Hips", eBone::Hips},   {"Chest", eBone::Chest}, {"Head", eBone::Head},    {"Thigh", eBone::ThighR},
    {"Shin", eBone::ShinR},  {"Foot", eBone::FootR},  {"Upper", eBone::UpperR}, {"Fore", eBone::ForeR},
    {"Glove", eBone::Glove}, {"Bat", eBone::Bat}};

std::shared_ptr<const FigureRows> ReadRows(const Content& content) {
    auto rows = std::make_shared<FigureRows>();
    for (const Sheet::Row& line : Sheet(content, "Look/Figure.tsv")) {
        FigureRow row(line);
        std::string_view boneName = line.Text("Bone");
        if (boneName.ends_with('*')) row.sides = FigureRow::Sides::Both;
        if (boneName.ends_with('<')) row.sides = FigureRow::Sides::Leading;
        if (row.sides != FigureRow::Sides::Own) boneName.remove_suffix(1);
        const auto* bone =
            std::find_if(std::begin(BoneNames), std::end(BoneNames), [&](auto& b) { return b.first == boneName; });
        if (bone == std::end(BoneNames)) {
            line.Complain(Format("there is no bone \"{0}\"", boneName));
            continue;
        }
        row.bone = bone->second;
        if (row.bone == eBone::Chest && row.colour == "jersey" && row.solid == "Lathe")
            rows->chest = ProfileOf(std::span(row.numbers).subspan(1));
        rows->list.push_back(std::move(row));
    }
    return rows;
}

ToyFacts FactsOf(const FigureLook& look) {
    ToyFacts facts{"hair=" + NameOf(look.hair), "beard=" + NameOf(look.beard), "mouth=" + NameOf(look.mouth),
                   "glasses=" + NameOf(look.glasses)};
    for (const eEquipment part : ValuesOf<eEquipment>())
        if (HasAny(look.equipment, part)) facts.push_back(NameOf(part));
    const std::pair<bool, const char*> others[] = {
        {HasAny(look.equipment, eEquipment::GloveFielder_L | eEquipment::GloveFielder_R), "glove"},
        {look.role == eFigureRole::Umpire, "umpire"},
        {look.trousers, "trousers"},
        {look.theme.has_value(), "theme"},
        {!look.name.empty(), "named"},
        {look.stern, "stern"},
        {look.dustFront, "dustFront"},
        {look.dustBack, "dustBack"},
        {look.eyesShut, "eyesShut"}};
    for (const auto& [holds, fact] : others)
        if (holds) facts.push_back(fact);
    return facts;
}

// How much the body type and the role enlarge the solids of a bone.
Vec3 ScaleOf(eBone bone, const FigureLook& look) {
    const auto thick = [](float factor) { return Vec3{factor, 1, factor}; };
    switch (bone) {
    case eBone::Hips:
    case eBone::Chest: return thick(look.build.trunk);
    case eBone::Head: return Vec3{1, 1, 1} * look.build.head;
    case eBone::UpperR:
    case eBone::ForeR: return thick(look.build.arms);
    case eBone::ThighR:
    case eBone::ShinR: return thick(look.build.legs);
    case eBone::Glove: return Vec3{1, 1, 1} * (look.role == eFigureRole::Catcher ? CatchersGlove : FieldersGlove);
    default: return {1, 1, 1};
    }
}

using Colours = std::unordered_map<std::string, Color>;

// Home wears cream with coloured sleeves and socks, the visitors a coloured jersey with grey breeches.
Colours ColoursOf(const FigureLook& look) {
    const Color main = ColorOf("Team." + look.team), dark = ColorOf("Team." + look.team + ".Dark"),
                cream = ColorOf("Cream");
    Colours c{{"skin", ColorOf("Skin." + std::to_string(Clamp(look.skin, 0, 4)))},
              {"hair", ColorOf("Hair." + look.hairColour)},
              {"cream", cream},
              {"belt", ColorOf("Ink")},
              {"shoes", ColorOf("Ink")},
              {"leather", ColorOf("Leather")},
              {"band", cream},
              {"stripe", cream},
              {"cuff", cream}};
    if (look.role == eFigureRole::Umpire) {
        const Color ink = ColorOf("Umpire.Dark"), cloth = ColorOf("Umpire.Jersey");
        for (const char* part : {"cap", "band", "trim", "socks", "cuff"}) c[part] = ink;
        c["jersey"] = c["sleeve"] = cloth;
        c["breeches"] = ColorOf("Umpire.Breeches");
    } else if (look.theme) {
        const Color second = SecondColourOf(*look.theme, main);
        for (const char* part : {"cap", "sleeve", "stripe"}) c[part] = main;
        for (const char* part : {"band", "trim", "cuff", "belt", "socks"}) c[part] = second;
        c["jersey"] = look.home ? cream : main;
        c["pattern"] = look.home ? Mix(cream, main, PatternAtHome) : second;
        c["sign"] = look.home ? dark : EmblemColourOn(main, second);
        c["breeches"] = ColorOf(look.home ? "HomeBreeches" : "AwayBreeches");
    } else if (look.home) {
        c["cap"] = c["sleeve"] = c["trim"] = c["socks"] = c["sign"] = main;
        c["jersey"] = cream;
        c["breeches"] = ColorOf("HomeBreeches");
    } else {
        c["cap"] = c["socks"] = dark;
        c["jersey"] = c["sleeve"] = main;
        c["trim"] = c["sign"] = cream;
        c["breeches"] = ColorOf("AwayBreeches");
    }
    c["hand"] = look.role == eFigureRole::Batter ? c["cap"] : c["skin"];
    return c;
}

Color ColourOf(const Colours& own, std::string_view text) {
    return MixedColour(text, [&](std::string_view name) {
        const auto found = own.find(std::string(name));
        return found != own.end() ? found->second : ColorOf(name);
    });
}

// A piece of the chest's surface: turned about it, in degrees, from one height to another.
struct Patch {
    float centre, width, from, to, lift;
};
Solid ChestPatch(const std::vector<Vec2>& chest, const Patch& patch, std::vector<Vec2>* parts = nullptr) {
    constexpr uint32_t columns = 8, rows = 9;
    const auto radius = [&](float y) {
        for (size_t k = 1; k < chest.size(); ++k)
            if (y <= chest[k].y)
                return Mix(chest[k - 1].x, chest[k].x, (y - chest[k - 1].y) / (chest[k].y - chest[k - 1].y));
        return 0.08f;
    };
    Solid s;
    for (uint32_t r = 0; r <= rows; ++r)
        for (uint32_t q = 0; q <= columns; ++q) {
            const float across = static_cast<float>(q) / columns, up = static_cast<float>(r) / rows;
            const float y = Mix(patch.from, patch.to, up),
                        t = (patch.centre + patch.width * (across - 0.5f)) * DegToRad, wide = radius(y) + patch.lift;
            s.at.push_back({wide * Cos(t), y, wide * Sin(t) * ChestDepth});
            s.normal.push_back(Vec3{Cos(t), 0.1f, Sin(t) / ChestDepth}.Normalized());
            if (parts) parts->push_back({across, 1 - up});
        }
    for (uint32_t r = 0; r < rows; ++r)
        for (uint32_t q = 0; q < columns; ++q) {
            const uint32_t a = r * (columns + 1) + q, b = a + columns + 1;
            s.indices.insert(s.indices.end(), {a, b, a + 1, a + 1, b, b + 1});
        }
    return s;
}

Solid Bow(std::span<const float> n) {  // the mouth: a thin bent line on the face
    constexpr uint32_t steps = 8;
    const auto faceAt = [](float x, float y) {  // how far the head's Pillow reaches forward there
        constexpr float Wide = 0.2025f, Deep = 0.195f, Power = 2 / 0.88f;  // as in Figure.tsv
        return Deep * Pow(1 - Pow(Abs(x) / Wide, Power) - Pow(Abs(y) / Wide, Power), 1 / Power);
    };
    Solid s;
    for (uint32_t k = 0; k <= steps; ++k) {
        const float u = static_cast<float>(k) / steps * 2 - 1, thin = n[3] * (1 - 0.5f * u * u * u * u);
        for (const float side : {-thin, thin}) {
            constexpr float Lift = 0.003f;
            const float x = u * n[0], y = n[1] + n[2] * u * u + side;
            s.at.push_back({x, y, faceAt(x, y) + Lift});
            s.normal.push_back(Axis::Forward);
        }
        if (k) s.indices.insert(s.indices.end(), {2 * k - 2, 2 * k, 2 * k - 1, 2 * k - 1, 2 * k, 2 * k + 1});
    }
    return s;
}

float SizeOfRow(const FigureRow& row) {  // how long its solid is, roughly
    const std::vector<float>& n = row.numbers;
    if (row.solid == "Pillow") return std::max({n[0], n[1], n[2]});
    if (row.solid == "Ball") return 2 * n[0];
    if (row.solid == "Limb") return n[2] + n[0] + n[1];
    if (row.solid == "Pattern") return n[1] / 3;  // of its single shapes
    if (row.solid != "Lathe" && row.solid != "Arc") return 0;
    const size_t first = row.solid == "Arc" ? 3 : 1;
    float wide = 0;
    for (size_t i = first; i + 1 < n.size(); i += 2) wide = std::max(wide, 2 * n[i]);
    const float high = Abs(n.back() - n[first + 1]);
    return high < 0.035f ? high : std::max(wide, high);  // bands and stripes count as thin
}

Solid PatternOf(const FigureRow& row, eKitPattern pattern, const FigureRows& rows, bool fine) {
    const std::vector<float>& n = row.numbers;
    const std::vector<Vec2> own = ProfileOf(std::span(n).subspan(5));
    return MakeKitPattern(pattern, {n[0], n[1], n[2], n[3], ToInt(n[4]), own.empty() ? rows.chest : own}, fine);
}

Solid SolidOf(const FigureRow& row, const Mesher& mesher, const FigureRows& rows, const FigureLook& look) {
    const std::vector<float>& n = row.numbers;
    if (std::optional<Solid> plain = row.MakeSolid(mesher)) return std::move(*plain);
    if (row.solid == "Strip") return ChestPatch(rows.chest, {n[0], n[1], n[2], n[3], n[4]});
    if (row.solid == "Bow") return Bow(n);
    if (row.solid == "Pattern" && look.theme)
        return PatternOf(row, look.theme->pattern, rows, mesher.detail > CloseDetail);
    LogError(Format("Figure.tsv: there is no solid \"{0}\"", row.solid));
    return {};
}

// Rows are given for the right side and mirrored for the left. A left-hander's glove and ear flap change sides.
void AddRow(Mesher& mesher, const FigureRow& row, const Solid& solid, Color colour, const FigureLook& look) {
    const bool isHead = row.bone == eBone::Head, own = row.sides == FigureRow::Sides::Own;
    for (const bool left : {false, true}) {
        const bool isOmitted = own ? left : (row.sides == FigureRow::Sides::Leading && left == look.leftHanded);
        if (isOmitted) continue;
        const bool mirrored =
            left || (look.leftHanded && own && row.solid != "Pattern" && (isHead || row.bone == eBone::Glove));
        mesher.bone = static_cast<uint8_t>(row.bone) - (left && !isHead ? 1 : 0);  // left bones precede right ones
        const Vec3 scale = ScaleOf(row.bone, look) * Vec3{mirrored ? -1.0f : 1.0f, 1, 1};
        mesher.Add(solid, colour, Matrix::Of({}, {}, scale) * row.place);
    }
}

// `parts`: where in the sign each point of the surface lies, from 0 to 1.
void AddSign(FigureMesh& figure, Rect part, const Solid& surface, std::span<const Vec2> parts, Color colour) {
    const auto base = static_cast<uint32_t>(figure.signs.size());
    const auto byte = [](float value) { return static_cast<uint8_t>(value * 255); };
    for (size_t i = 0; i < surface.at.size(); ++i) {
        const Vec3 n = surface.normal[i] * 127;
        figure.signs.push_back({surface.at[i],
                                {part.x + part.width * parts[i].x, part.y + part.height * parts[i].y},
                                {static_cast<int8_t>(n.x), static_cast<int8_t>(n.y), static_cast<int8_t>(n.z), 0},
                                {byte(colour.r), byte(colour.g), byte(colour.b), 0},
                                static_cast<uint8_t>(eBone::Chest),
                                {}});
    }
    for (const uint32_t i : surface.indices) figure.signIndices.push_back(base + i);
}

// Number and name on his back, an emblem or a letter on his chest.
void PaintSigns(FigureMesh& figure, const FigureLook& look, const std::vector<Vec2>& chest, const Colours& colours,
                const SignSource& signOf) {
    if (look.role == eFigureRole::Umpire) return;
    const auto add = [&](const SignPart& sign, const Patch& patch, std::string_view colour = "sign") {
        std::vector<Vec2> parts;
        Solid surface = ChestPatch(chest, patch, &parts);
        for (Vec3& at : surface.at) at = at * ScaleOf(eBone::Chest, look);
        AddSign(figure, sign.part, surface, parts, ColourOf(colours, colour));
    };
    if (look.number > 0) {
        constexpr Patch Back{-90, 100, 0.040f, 0.310f, 0.005f};
        const std::string number = std::to_string(look.number);
        if (look.theme) add(signOf(number, eSign::LettersEdge), Back, "jersey");
        add(signOf(number, eSign::Letters), Back);
    }
    if (!look.name.empty()) {
        constexpr float DegreesPerAspect = 23, Widest = 112;
        const SignPart name = signOf(look.name, eSign::Words);
        add(name, {-90, std::min(name.aspect * DegreesPerAspect, Widest), 0.275f, 0.358f, 0.007f});
    }
    if (HasAny(look.equipment, eEquipment::GuardCatcher)) return;  // it hides his chest
    if (look.theme) {
        constexpr Patch Front{90, 91.7f, 0.066f, 0.370f, 0.0075f};
        add(signOf(look.theme->emblem, eSign::EmblemEdge), Front, "jersey");
        add(signOf(look.theme->emblem, eSign::Emblem), Front);
    } else if (!look.mark.empty()) {
        add(signOf(look.mark, eSign::Letters), {125.5f, 45.8f, 0.205f, 0.345f, 0.006f});
    }
}

}  // namespace

FigureMesh MakeFigure(const FigureLook& look, float detail, const SignSource& signOf) {
    const Content& content = Runtime::Current().GetContent();
    const auto rows = content.Share<FigureRows>("Look/Figure", [&] { return ReadRows(content); });
    const ToyFacts facts = FactsOf(look);
    const Colours colours = ColoursOf(look);
    Mesher mesher(detail);
    const float least = detail >= CloseDetail ? 0 : detail >= ShadowDetail ? SmallPart : ShadowPart;
    for (const FigureRow& row : rows->list) {
        if (!row.Applies(facts)) continue;
        // A thin band (Lathe) is still seen from far off, but not in a shadow.
        if (least > 0 && SizeOfRow(row) < (least == SmallPart && row.solid == "Lathe" ? 0.01f : least)) continue;
        AddRow(mesher, row, SolidOf(row, mesher, *rows, look), ColourOf(colours, row.colour), look);
    }
    FigureMesh figure;
    figure.solids = std::move(mesher.mesh);
    PaintSigns(figure, look, rows->chest, colours, signOf);
    return figure;
}
