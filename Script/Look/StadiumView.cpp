#include "Script/Look/StadiumView.h"

#include "engine/base/Clock.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"

#include "Script/Look/FigureMotion.h"
#include "Script/Look/StadiumPainter.h"

namespace {

constexpr float PitchLength = 17;                          // metres from the hand to the plate
constexpr float SharpestTurn = 0.2f, ShortestStep = 1.5f;  // of a trail: a cosine, pixels

// The only outline of the game.
void DrawBaseball(Canvas& canvas, Vec2 middle, float radius, float turn) {
    canvas.PushPlace(middle, 1, turn);
    canvas.Disc({}, radius, ColorOf("White"));
    for (const float side : {-1.0f, 1.0f}) {
        std::array<Vec2, 13> seam;
        for (size_t i = 0; i < seam.size(); ++i) {
            const float t = static_cast<float>(i) / (seam.size() - 1), s = 1 - t;
            const Vec2 end{side * 0.52f, 0.74f}, bend{side * 0.05f, 0}, start{side * 0.52f, -0.74f};
            seam[i] = (start * (s * s) + bend * (2 * t * s) + end * (t * t)) * radius;
        }
        canvas.Line(seam, std::max(1.2f, radius * SizeOf("Ball.Seam")), ColorOf("Tomato"));
    }
    canvas.Ring({}, radius, std::max(2.0f, radius * SizeOf("Ball.Rim")), ColorOf("Ink"));
    canvas.Pop();
}

struct TrailStyle {
    const char *colour, *time;  // roles of the theme
    float width;                // of the theme's
};
TrailStyle StyleOf(eBallTrail trail) {
    switch (trail) {
    case eBallTrail::Pitch: return {"Sun", "Trail.Pitch", 1};
    case eBallTrail::Throw: return {"Cream", "Trail.Throw", 0.45f};
    case eBallTrail::HomeRun: return {"Tomato", "Trail.HomeRun", 1};
    default: return {"Tomato", "Trail.Hit", 0.7f};
    }
}

// A pitch's trail grows towards the eye, the others taper. All end in light at the ball.
void DrawTrail(Canvas& canvas, const std::vector<Vec3>& path, Vec2 ball, eBallTrail trail) {
    const bool isPitch = trail == eBallTrail::Pitch;
    const TrailStyle style = StyleOf(trail);
    const Color tail = ColorOf(style.colour), head = ColorOf("Day.Rim");
    const float wide = SizeOf("Trail.Width") * style.width;
    const float fullest = isPitch ? 0.5f : 0.3f, faintest = isPitch ? 0.25f : 0.1f;
    std::vector<Vec2> points;
    for (const Vec3 at : path) {
        Vec2 p;
        if (!TheDisplay().ToScreen(at, p)) continue;
        if (const size_t n = points.size(); n > 1) {  // where it turns back on itself it starts anew
            const Vec2 before = points[n - 1] - points[n - 2], now = p - points[n - 1];
            if (Dot(before, now) < SharpestTurn * before.Length() * now.Length()) points = {points.back()};
        }
        if (points.empty() || (p - points.back()).Length() > ShortestStep) points.push_back(p);
    }
    std::vector<RibbonPoint> ribbon;
    for (size_t i = 0; i < points.size() && points.size() > 1; ++i) {
        const Vec2 p = points[i];
        const Vec2 start = ribbon.empty() ? p : ribbon.front().at, way = ball - start;
        const float t = static_cast<float>(i) / static_cast<float>(points.size() - 1);
        const float along = isPitch ? Clamp01(Dot(p - start, way) / std::max(way.LengthSquared(), 1.0f)) : t;
        const Color color = along < fullest ? tail.WithAlpha(Mix(faintest, 0.95f, along / fullest))
                                            : Mix(tail.WithAlpha(0.95f), head, (along - fullest) / (1 - fullest));
        const float swell = Sin(Pi * Pow(std::min(1.0f, 0.04f + t), 0.42f)) * (1 - t);
        const float half =
            isPitch ? Mix(2.0f, wide, Pow(t, 1.7f)) : wide * (1.8f * swell + 0.6f * std::min(1.0f, t * 10));
        ribbon.push_back({p, half, color});
    }
    canvas.Ribbon(ribbon);
}

}  // namespace

Matrix StadiumPicture::Eye::Film(float aspect, float nearPlane) const {
    return Matrix::Perspective(fov, aspect, nearPlane, FarPlane) * Matrix::View(at, rotation);
}

struct StadiumView::Shown {
    std::vector<FigureMotion> motions;
    StadiumPainter painter;
    struct PathPoint {
        Vec3 at;
        float age;
    };
    std::vector<PathPoint> path;  // of the ball, oldest first
    eBallTrail trail = eBallTrail::None;
    int32_t shot = 0;
    struct Aside {  // the target that a second eye draws into
        uint32_t generation = 0, target = 0;
        int width = 0, height = 0;
        void Free() const {
            if (generation == TheDisplay().Generation()) TheDevice().FreeTarget(target);
        }
    } aside;

    FigureMotion& MotionOf(int32_t id) {
        for (FigureMotion& m : motions)
            if (m.id == id) return m;
        motions.emplace_back().id = id;
        return motions.back();
    }
    void Follow(const StadiumPicture::Ball& ball, float seconds);
};

StadiumView::StadiumView() : m_shown(std::make_unique<Shown>()) {}
StadiumView::~StadiumView() = default;

void StadiumView::OnEnable() {
    Display& display = TheDisplay();
    display.world.Add(Callback<>(this, "DrawWorld", [this] {
        m_shown->painter.Draw(picture, m_shown->motions, {picture.eye, TheDisplay().Width(), TheDisplay().Height()});
    }));
    display.overWorld.Add(Callback<Canvas&>(this, "DrawBall", [this](Canvas& canvas) { DrawBall(canvas); }));
}
void StadiumView::OnDisable() {
    TheDisplay().world.RemoveOwner(this);
    TheDisplay().overWorld.RemoveOwner(this);
}
void StadiumView::OnDestroy() {
    m_shown->painter.Free();
    m_shown->aside.Free();
}

void StadiumView::OnLate() {
    std::vector<FigureMotion>& motions = m_shown->motions;
    if (!TheDisplay().Draws()) {  // posed when somebody asks
        motions.clear();
        return;
    }
    TheDisplay().eye = picture.eye.Film(TheDisplay().Aspect());
    const float seconds = Time().Delta();
    // No pose flows over a cut.
    if (std::exchange(m_shown->shot, picture.eye.shot) != picture.eye.shot) motions.clear();
    for (FigureMotion& m : motions) m.seen = false;
    for (const StadiumPicture::Figure& figure : picture.figures) {
        FigureMotion& motion = m_shown->MotionOf(figure.id);
        motion.Pose(figure, seconds);
        motion.seen = true;
    }
    std::erase_if(motions, [](const FigureMotion& m) { return !m.seen; });
    m_shown->Follow(picture.ball, seconds);
}

void StadiumView::Shown::Follow(const StadiumPicture::Ball& ball, float seconds) {
    const float stays = TimeOf(StyleOf(ball.trail).time);
    if (!ball.IsTrailShown() || ball.trail != trail) path.clear();
    trail = ball.trail;
    for (PathPoint& p : path) p.age += seconds;
    std::erase_if(path, [stays](const PathPoint& p) { return p.age > stays; });
    if (path.empty() || !(path.back().at == ball.at)) path.push_back({ball.at, 0});
}

Vec3 StadiumView::PartOf(int32_t id, const std::function<Vec3(const FigureMotion&)>& part) const {
    for (const FigureMotion& motion : m_shown->motions)
        if (motion.id == id) return part(motion);
    for (const StadiumPicture::Figure& figure : picture.figures)
        if (figure.id == id) {
            FigureMotion motion;
            motion.Pose(figure, 0);
            return part(motion);
        }
    return {};
}
Vec3 StadiumView::HandOf(int32_t id) const { return PartOf(id, &FigureMotion::Hand); }
Vec3 StadiumView::GloveOf(int32_t id) const { return PartOf(id, &FigureMotion::Glove); }
Vec3 StadiumView::HeadOf(int32_t id) const { return PartOf(id, &FigureMotion::Head); }
Vec3 StadiumView::SkinOf(int32_t id, float part) const {
    return PartOf(id, [part](const FigureMotion& motion) { return motion.Skin(part); });
}

// The ball has its size on the screen, whatever its distance.
void StadiumView::DrawBall(Canvas& canvas) {
    Runtime::Current().Service<BehindTheBall>().draw.Raise(canvas);
    const StadiumPicture::Ball& ball = picture.ball;
    const Display& display = TheDisplay();
    Vec2 at;
    if (!(ball.shown || ball.IsTrailShown()) || !display.ToScreen(ball.at, at)) return;

    const bool isPitch = ball.trail == eBallTrail::Pitch;
    std::vector<Vec3> path = ball.path;
    if (path.empty())
        for (const auto& point : m_shown->path) path.push_back(point.at);
    if (ball.trail != eBallTrail::None && path.size() > 1) DrawTrail(canvas, path, at, ball.trail);
    if (!ball.shown) return;
    // From the pitcher's hand to the plate it grows; in the air it keeps its size.
    const float away = Clamp01(ball.at.Flat().Length() / PitchLength);
    const float radius = isPitch ? Mix(SizeOf("Ball.Plate"), SizeOf("Ball.Release"), away) : SizeOf("Ball.Air");
    if (ball.plumbLine) DrawPlumbLine(canvas, at, radius);
    DrawBaseball(canvas, at, ball.radius > 0 ? ball.radius : radius, ball.turn);
}

void StadiumView::DrawPlumbLine(Canvas& canvas, Vec2 ballOnScreen, float radius) const {
    constexpr float Ends = 2.1f;                // metres over the ground: above a fielder's cap
    constexpr float DotSize = 4, DotStep = 14;  // units
    Vec2 end;
    if (!TheDisplay().ToScreen(picture.ball.at.Flat() + Axis::Up * Ends, end)) return;
    const Vec2 start = ballOnScreen + Vec2{0, radius + DotStep};
    if (end.y > start.y)
        canvas.Dots(start, end, DotSize, DotStep, ColorOf(picture.time == eDayTime::Night ? "Cream" : "Tomato"));
}

void StadiumView::DrawAside(Canvas& canvas, const StadiumPicture::Eye& eye, Rect place, const PaintedStyle& style) {
    Display& display = TheDisplay();
    Device& device = display.GetDevice();
    Shown::Aside& aside = m_shown->aside;
    const int width = ToInt(place.width * display.PixelsPerUnit()),
              height = ToInt(place.height * display.PixelsPerUnit());
    if (width <= 0 || height <= 0) return;
    if (aside.generation != display.Generation() || aside.width != width || aside.height != height) {
        aside.Free();
        aside = {display.Generation(), device.MakeTarget(width, height, true), width, height};
    }
    const Matrix mainEye = display.eye;
    canvas.PaintAside(aside.target, width, height, [&] {
        m_shown->painter.Draw(picture, m_shown->motions, {eye, width, height});
    });
    display.eye = mainEye;
    canvas.Painted(device.TextureOf(aside.target), place, {0, 0, 1, 1}, style);
}

DESCRIBE(StadiumView)
