// Paints the recipes of the picture book, layer by layer. It is the game's PictureSource.

#include "engine/render/Drawing.h"
#include "engine/render/Pictures.h"
#include "engine/render/Theme.h"

#include "Script/Look/CardLook.h"
#include "Script/Look/PictureBook.h"
#include "Script/Look/Studio.h"

namespace {

constexpr int MostNesting = 8;  // of pictures within pictures; more is a circle

// A layer about to be painted, with its recipe's grid laid over a part of the canvas.
struct Brush {
    Canvas& canvas;
    const PictureLayer& layer;
    Rect r;       // the layer's rectangle on the canvas
    float scale;  // canvas units for one of the grid
    int nesting;

    Color Colour() const { return MixedColour(layer.Subject(), ColorOf); }
    Color Colour(std::string_view key, std::string_view otherwise) const {
        return MixedColour(layer.Option(key, otherwise), ColorOf);
    }
    float Length(std::string_view key, float otherwise = 0) const { return layer.Number(key, otherwise) * scale; }
};

void PaintPicture(Canvas& canvas, std::string_view name, Rect r, int nesting);

// ---- flat layers

std::vector<Vec2> RoundedOutline(Rect r, Vec2 radius) {
    constexpr int Steps = 16;  // of a corner
    std::vector<Vec2> points;
    for (int corner = 0; corner < 4; ++corner) {
        const Vec2 middle{corner == 0 || corner == 3 ? r.x + r.width - radius.x : r.x + radius.x,
                          corner < 2 ? r.y + r.height - radius.y : r.y + radius.y};
        for (int step = 0; step <= Steps; ++step) {
            const float angle = (static_cast<float>(corner) + static_cast<float>(step) / Steps) * Pi / 2;
            points.push_back(middle + Vec2{radius.x * Cos(angle), radius.y * Sin(angle)});
        }
    }
    return points;
}

std::vector<Vec2> WithoutRepeats(std::vector<Vec2> points) {
    const auto same = [](Vec2 a, Vec2 b) { return Distance(a, b) < 0.01f; };
    points.erase(std::unique(points.begin(), points.end(), same), points.end());
    if (points.size() > 2 && same(points.front(), points.back())) points.pop_back();
    return points;
}

// The contours of the option `path`, which starts at the layer's corner; without one, the layer's rounded rectangle.
std::vector<std::vector<Vec2>> OutlinesOf(const Brush& b) {
    const std::string_view path = b.layer.Option("path");
    const float radius = std::min({b.Length("radius"), b.r.width / 2, b.r.height / 2});
    if (path.empty()) return {WithoutRepeats(RoundedOutline(b.r, {radius, radius}))};
    std::vector<std::vector<Vec2>> outlines = Contours(path, 1 / b.scale);
    for (auto& outline : outlines) {
        for (Vec2& point : outline) point = Vec2{b.r.x, b.r.y} + point * b.scale;
        outline = WithoutRepeats(outline);
    }
    return outlines;
}

void PaintBox(const Brush& b) {
    b.canvas.FillRounded(b.r, b.Length("radius"), b.Colour(), b.Colour("to", b.layer.Subject()));
}
void PaintOval(const Brush& b) {
    if (Abs(b.r.width - b.r.height) < 0.01f) return b.canvas.FillRounded(b.r, b.r.width / 2, b.Colour());
    b.canvas.Polygon(WithoutRepeats(RoundedOutline(b.r, {b.r.width / 2, b.r.height / 2})), b.Colour());
}
void PaintShadow(const Brush& b) { b.canvas.SoftShadow(b.r, b.Length("radius"), 0, b.Length("blur"), b.Colour()); }
void PaintFrame(const Brush& b) { b.canvas.Frame(b.r, b.Length("radius"), b.Length("width", 1), b.Colour()); }
void PaintShape(const Brush& b) {
    for (const auto& outline : OutlinesOf(b)) b.canvas.Polygon(outline, b.Colour());
}
void PaintLine(const Brush& b) {
    for (const auto& outline : OutlinesOf(b)) b.canvas.Line(outline, b.Length("width", 1), b.Colour());
}

// Dashes around a closed outline, stretched a little so that the last one keeps its distance from the first.
void PaintStitches(const Brush& b) {
    for (std::vector<Vec2> outline : OutlinesOf(b)) {
        outline.push_back(outline.front());
        std::vector<float> lengths{0};
        for (size_t i = 1; i < outline.size(); ++i)
            lengths.push_back(lengths.back() + Distance(outline[i - 1], outline[i]));
        const auto pointAt = [&](float way) {
            const auto next =
                static_cast<size_t>(std::upper_bound(lengths.begin(), lengths.end() - 1, way) - lengths.begin());
            return Mix(outline[next - 1], outline[next],
                       (way - lengths[next - 1]) / (lengths[next] - lengths[next - 1]));
        };
        const float dash = b.Length("dash", 3), half = b.Length("width", 1) / 2;
        const int count = std::max(ToInt(lengths.back() / (dash + b.Length("gap", 2.5f)) + 0.5f), 1);
        for (int i = 0; i < count; ++i) {
            const float start = lengths.back() * static_cast<float>(i) / static_cast<float>(count);
            const RibbonPoint stitch[] = {{pointAt(start), half, b.Colour()},
                                          {pointAt(start + dash), half, b.Colour()}};
            b.canvas.Ribbon(stitch);
        }
    }
}

// Upright bands, each `width` wide and one every `step`.
void PaintStripes(const Brush& b) {
    const float step = std::max(b.Length("step"), 1.0f);
    for (float x = b.r.x; x < b.r.x + b.r.width; x += step)
        b.canvas.FillRounded({x, b.r.y, b.Length("width"), b.r.height}, b.Length("radius"), b.Colour());
}

// A wave that reaches the rectangle's top at its crests, filled down to the bottom.
void PaintHill(const Brush& b) {
    constexpr int Steps = 48;
    const float bottom = b.r.y + b.r.height;
    std::vector<Vec2> outline{{b.r.x + b.r.width + 2, bottom}, {b.r.x - 2, bottom}};
    for (int step = 0; step <= Steps; ++step) {
        const float x = (b.r.width + 4) * static_cast<float>(step) / Steps - 2;
        const float height = 0.62f + 0.38f * Sin(x / b.Length("wave", 100) + b.layer.Number("phase"));
        outline.push_back({b.r.x + x, bottom - b.r.height * height});
    }
    b.canvas.Polygon(outline, b.Colour());
}

void PaintIcon(const Brush& b) { b.canvas.Icon(b.layer.Subject(), b.r, b.Colour("colour", "Ink")); }
void PaintText(const Brush& b) {
    b.canvas.Text(b.layer.Subject(), b.r.Center(),
                  {.face = Face::Shout,
                   .size = b.r.height,
                   .color = b.Colour("colour", "Ink"),
                   .align = Align::Center,
                   .fit = b.r.width});
}
void PaintInner(const Brush& b) { PaintPicture(b.canvas, b.layer.Subject(), b.r, b.nesting + 1); }

// ---- solids

Studio::Take TakeOf(const Brush& b, std::string_view usualShot) {
    const bool isSilhouette = !b.layer.Option("silhouette").empty();
    return {b.canvas, b.layer.Option("shot", usualShot), b.r,
            isSilhouette ? std::optional(b.Colour("silhouette", "")) : std::nullopt};
}

FigureLook LookOfLayer(const PictureLayer& layer) {
    const UniformInfoData* uniform = FindUniform(layer.Option("uniform", "Lanterns"));
    const eHomeGround side = layer.Option("side") == "Away" ? eHomeGround::Away : eHomeGround::Home;
    FigureLook look = LookOf(layer.Subject(), uniform, side);
    if (const std::string_view team = layer.Option("team"); !team.empty()) {
        look.team = team;
        if (layer.Option("uniform").empty()) {
            look.mark.clear();
            look.theme.reset();
        }
    }
    look.role = ValueOf<eFigureRole>(layer.Option("role")).value_or(look.role);
    look.mouth = ValueOf<eFigureMouth>(layer.Option("mouth")).value_or(look.mouth);
    look.equipment = eEquipment::None;
    for (const std::string_view part : Split(layer.Option("wears", "Cap"), ','))
        look.equipment = look.equipment | ValueOf<eEquipment>(part).value_or(eEquipment::None);
    look.leftHanded = false;  // the poses are composed for the right hand
    look.number = 0;          // nobody sees his back
    return look;
}

void PaintToy(const Brush& b) {
    const FigureLook look = LookOfLayer(b.layer);
    PoseTargets pose = KeyPose(b.layer.Option("pose", "Stand"));
    pose.lift = b.layer.Number("lift", pose.lift);
    TheStudio().Film(TakeOf(b, "Toy"), Studio::Toy{look, Solve(pose, look.build.trunk),
                                                   Matrix::Of({}, Quat::Around(Axis::Up, -b.layer.Number("turn"))),
                                                   b.layer.Option("holds") == "Ball"});
}

void PaintProp(const Brush& b) {
    PropOrder prop{b.layer.Subject(), std::string(b.layer.Option("paint")), {}};
    for (const std::string_view fact : Split(b.layer.Option("with"), ',')) prop.facts.emplace_back(fact);
    TheStudio().Film(TakeOf(b, prop.name), prop, b.layer.Number("turn"));
}

void PaintPark(const Brush& b) {
    const ParkModelOrder park{ToInt(b.layer.Number("size", 1)), b.layer.Subject(), b.layer.Option("with") == "Road"};
    TheStudio().Film(TakeOf(b, park.ringRoad ? "ParkWithRoad" : "Park"), park);
}

// ---- recipes

struct LayerKind {
    std::string_view name;
    void (*paint)(const Brush&);
    bool solid = false;
};
constexpr LayerKind LayerKinds[] = {
    {"Box", PaintBox},       {"Oval", PaintOval},         {"Frame", PaintFrame},     {"Shape", PaintShape},
    {"Line", PaintLine},     {"Stitches", PaintStitches}, {"Stripes", PaintStripes}, {"Hill", PaintHill},
    {"Icon", PaintIcon},     {"Text", PaintText},         {"Picture", PaintInner},   {"Toy", PaintToy, true},
    {"Shadow", PaintShadow}, {"Prop", PaintProp, true},   {"Park", PaintPark, true},
};

const LayerKind* KindOf(const PictureLayer& layer) {
    for (const LayerKind& kind : LayerKinds)
        if (kind.name == layer.Kind()) return &kind;
    LogOnce(Level::Error, "Pictures.tsv: there is no layer \"" + layer.Kind() + "\"");
    return nullptr;
}

void PaintPicture(Canvas& canvas, std::string_view name, Rect r, int nesting) {
    if (nesting > 0 && (nesting > MostNesting || !PictureBook::OfContent().Has(name)))
        return LogOnce(Level::Error, Format("Pictures.tsv: \"{0}\" has no row, or contains itself", name));
    const PictureRecipe recipe = PictureBook::OfContent().RecipeOf(name);
    Vec2 grid = recipe.grid;
    if (grid.x <= 0) grid.x = grid.y * r.width / r.height;
    const float scale = std::min(r.width / grid.x, r.height / grid.y);
    const Vec2 corner = r.Center() - grid * (scale / 2);
    for (const PictureLayer& layer : recipe.layers) {
        const LayerKind* kind = KindOf(layer);
        if (!kind) continue;
        const Rect own = layer.Place(grid);
        const Rect onCanvas{corner.x + own.x * scale, corner.y + own.y * scale, own.width * scale, own.height * scale};
        canvas.PushPlace({}, 1, layer.Number("tilt"), onCanvas.Center());
        kind->paint({canvas, layer, onCanvas, scale, nesting});
        canvas.Pop();
    }
}

bool HasSolids(const PictureRecipe& recipe, int nesting) {
    return std::any_of(recipe.layers.begin(), recipe.layers.end(), [&](const PictureLayer& layer) {
        const LayerKind* kind = KindOf(layer);
        if (!kind || kind->paint != PaintInner) return kind && kind->solid;
        return nesting < MostNesting && HasSolids(PictureBook::OfContent().RecipeOf(layer.Subject()), nesting + 1);
    });
}

class PicturePainter final : public PictureSource {
public:
    bool Has(std::string_view name) const override { return PictureBook::OfContent().Has(name); }
    Form FormOf(std::string_view name) const override {
        const PictureRecipe recipe = PictureBook::OfContent().RecipeOf(name);
        return {recipe.grid.x / recipe.grid.y, recipe.round, HasSolids(recipe, 0)};
    }
    void Paint(std::string_view name, Canvas& canvas) override {
        PaintPicture(canvas, name, {0, 0, canvas.Width(), Canvas::Height}, 0);
    }
};

}  // namespace

PICTURE_SOURCE(PicturePainter)
