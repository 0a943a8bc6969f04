#include "Script/Match/Presentation/Effects/EffectPainter.h"

#include "Script/Look/StadiumSetting.h"
#include "Script/Look/StadiumView.h"
#include "engine/render/Canvas.h"
#include "engine/render/Display.h"

namespace {

constexpr const char* Shader = R"(
#ifdef VERTEX
layout(location = 0) in vec3 at;
layout(location = 1) in vec4 color;
uniform mat4 eye;
link vec4 vColor;
void main() {
    vColor = color;
    gl_Position = eye * vec4(at, 1.0);
}
#else
link vec4 vColor;
void main() { pixel = vColor; }
#endif
)";

constexpr float NearBody = 1.5f;  // metres from a body to the figure that is shown for it

}  // namespace

const VertexForm EffectPainter::Form{
    {{VertexField::Float, 3, offsetof(Corner, at)}, {VertexField::Unit, 4, offsetof(Corner, colour)}}, sizeof(Corner)};

void EffectPainter::OnEnable() { TheDisplay().world.Add(Call<&EffectPainter::Draw>(this)); }
void EffectPainter::OnDisable() { TheDisplay().world.RemoveOwner(this); }

void EffectPainter::OnLate() {
    if (!TheDisplay().Draws()) return;
    if (!m_view) m_view = First<StadiumView>();
    if (!m_view) return;
    const auto& shown = EffectShow::Shown();
    m_view->picture.ghosts.clear();
    std::erase_if(m_ghosts,
                  [&](const Ghost& ghost) { return !std::ranges::count(shown, ghost.effect, &EffectShow::Seed); });
    for (const EffectShow* show : shown) {
        if (!show->Look() || show->IsOnScreen()) continue;
        for (const EffectLayer& layer : show->Look()->layers) {
            switch (layer.shape) {
            case eEffectShape::Ground: AddMarks(*show, layer); break;
            case eEffectShape::Ghost: AddGhosts(*show, layer); break;
            case eEffectShape::Tint: AddTint(*show, layer); break;
            case eEffectShape::Wake: AddWake(*show, layer); break;
            default: break;
            }
        }
    }
}

// A match's bodies and the figures that are shown for them stand a little apart.
StadiumPicture::Figure* EffectPainter::FigureAt(Vec3 body) const {
    StadiumPicture::Figure* found = nullptr;
    float nearest = NearBody;
    for (auto& figure : m_view->picture.figures)
        if (const float away = Distance(figure.at.Flat(), body.Flat()); away < nearest) {
            nearest = away;
            found = &figure;
        }
    return found;
}
Vec3 EffectPainter::FeetAt(Vec3 body) const {
    const StadiumPicture::Figure* figure = FigureAt(body);
    return figure ? figure->at : body.Flat();
}

void EffectPainter::AddMarks(const EffectShow& show, const EffectLayer& layer) {
    const Vec3 at = FeetAt(show.Place().Position());
    for (int i = 0; i < layer.many; ++i) {
        const float flown = layer.Flown(i, show.Age(), show.Loops()), t = flown / layer.lasts;
        if (flown < 0) continue;
        const float size = Mix(layer.size, layer.lastSize, t) * show.Place().Scale().x;
        m_view->picture.marks.push_back(
            {at, size * 0.88f, size, layer.roles.front(), layer.cover * Clamp01((1 - t) / EffectLayer::FadeFrom)});
    }
}

// While he moves he leaves himself behind at even times. Where he still stands they would only cover him.
void EffectPainter::AddGhosts(const EffectShow& show, const EffectLayer& layer) {
    constexpr float LeastWay = 0.001f, Clear = 0.5f;  // metres
    const StadiumPicture::Figure* figure = FigureAt(show.Place().Position());
    const float every = layer.over / static_cast<float>(layer.many), age = show.Age() - layer.from;
    std::erase_if(m_ghosts, [&](const Ghost& ghost) {
        return ghost.effect == show.Seed() && show.Age() - ghost.age >= layer.lasts;
    });
    float sinceLast = every;
    for (const Ghost& ghost : m_ghosts) {
        if (ghost.effect != show.Seed()) continue;
        sinceLast = show.Age() - ghost.age;
        if (figure && Distance(ghost.figure.at, figure->at) < Clear) continue;
        m_view->picture.ghosts.push_back(ghost.figure);
        m_view->picture.ghosts.back().veil =
            layer.colours.front().WithAlpha(layer.cover * (1 - sinceLast / layer.lasts));
    }
    const bool moves = Distance(show.PlaceBefore(every), show.Place().Position()) >= LeastWay;
    if (figure && moves && sinceLast > every - Clock::TickLength / 2 && age >= 0 && (show.Loops() || age < layer.over))
        m_ghosts.push_back({show.Seed(), show.Age(), *figure});
}

// Each piece is one pulse of the colour.
void EffectPainter::AddTint(const EffectShow& show, const EffectLayer& layer) {
    StadiumPicture::Figure* figure = FigureAt(show.Place().Position());
    for (int i = 0; i < layer.many && figure; ++i)
        if (const float flown = layer.Flown(i, show.Age(), show.Loops()); flown >= 0)
            figure->veil = layer.colours[static_cast<size_t>(i) % layer.colours.size()].WithAlpha(
                layer.cover * (1 - Abs(2 * flown / layer.lasts - 1)));
}

// The faster he moves, the more he is drawn out.
void EffectPainter::AddWake(const EffectShow& show, const EffectLayer& layer) {
    constexpr float Behind = 0.1f, LeastWay = 0.05f;  // seconds, metres
    StadiumPicture::Figure* figure = FigureAt(show.Place().Position());
    const Vec3 wake = (show.PlaceBefore(Behind) - show.Place().Position()).Flat();
    if (!figure || wake.Length() < LeastWay || layer.Flown(0, show.Age(), show.Loops()) < 0) return;
    figure->wake = wake;
    figure->veil = layer.colours.front().WithAlpha(layer.cover * Clamp01(wake.Length() / layer.size));
}

void EffectPainter::Draw() {
    Device& device = TheDevice();
    if (!m_view || EffectShow::Shown().empty()) return;
    const StadiumPicture& picture = m_view->picture;
    m_right = picture.eye.rotation * Axis::Right;
    m_up = picture.eye.rotation * Axis::Up;
    const HourLight hour(picture.time);
    m_tint = hour.OnGround(hour.Towards(picture.eye.rotation));
    m_corners.clear();
    std::vector<const EffectShow*> shown;  // the farthest first: they let through what lies behind them
    std::ranges::copy_if(EffectShow::Shown(), std::back_inserter(shown), &EffectShow::Look);
    std::ranges::stable_sort(shown, std::greater(), [&](const EffectShow* show) {
        return Distance(show->Place().Position(), picture.eye.at);
    });
    for (const EffectShow* show : shown)
        if (!show->IsOnScreen()) Add(*show);
    const size_t inPark = m_corners.size();
    for (const EffectShow* show : shown)
        if (show->IsOnScreen()) Add(*show);
    if (m_corners.empty()) return;

    if (m_generation != TheDisplay().Generation()) {
        m_generation = TheDisplay().Generation();
        m_shader = device.MakeShader("Effects", Shader);
        m_vertices = device.MakeBuffer({});
    }
    device.WriteBuffer(m_vertices, AsBytes(m_corners));
    const ShaderValue eye{"eye", TheDisplay().eye.m, 16};
    device.Set(m_shader, {&eye, 1});
    DrawCorners(0, inPark, true);
    DrawCorners(inPark, m_corners.size(), false);
}

void EffectPainter::DrawCorners(size_t first, size_t end, bool hidden) const {
    if (first == end) return;
    DrawCall call;
    call.shader = m_shader;
    call.vertices = m_vertices;
    call.form = &Form;
    call.first = static_cast<int>(first);
    call.count = static_cast<int>(end - first);
    call.depthTest = hidden;
    call.blend = Blend::Alpha;
    call.depthWrite = false;
    call.twoSided = true;
    TheDevice().Draw(call);
}

// The place of an effect on the screen counts in half screen heights from the middle. It is drawn in the park, at the
// distance at which the picture is ScreenHeight high.
Vec3 EffectPainter::PlaceOf(const EffectShow& show) const {
    constexpr float ScreenHeight = 7.2f;  // metres: one is 100 units
    const Vec3 at = show.Place().Position();
    if (!show.IsOnScreen()) return at;
    const StadiumPicture::Eye& eye = m_view->picture.eye;
    const float away = ScreenHeight / 2 / Tan(eye.fov / 2 * DegToRad);
    return eye.at + Cross(m_right, m_up) * away + (m_right * at.x + m_up * at.y) * (ScreenHeight / 2);
}

void EffectPainter::Add(const EffectShow& show) {
    using enum eEffectShape;
    const auto& layers = show.Look()->layers;
    const Vec3 at = PlaceOf(show);
    const bool roundFeet = std::ranges::count(layers, Ground, &EffectLayer::shape) > 0;
    const Vec3 middle = roundFeet ? FeetAt(at) : at;
    const float scale = show.IsOnScreen() ? show.Place().LocalScale().x : show.Place().Scale().x,
                ground = roundFeet ? middle.y : 0;
    uint32_t seed = show.Seed();
    for (const EffectLayer& layer : layers) {
        ++seed;
        if (layer.shape == Ground || layer.shape == Ghost || layer.shape == Tint || layer.shape == Wake) continue;
        const StadiumPicture::Figure* body = layer.startsOnSkin ? FigureAt(at) : nullptr;
        const Vec3 from = layer.standsOnGround ? Vec3{middle.x, ground + layer.height, middle.z} : middle;
        for (int i = 0; i < layer.many; ++i) {
            const float flown = layer.Flown(i, show.Age(), show.Loops());
            if (flown < 0) continue;
            EffectPiece piece = layer.PieceAt(seed, i, flown);
            piece.size *= scale;
            if (layer.shape == Trail) {
                AddTrail(show, piece, flown);
                continue;
            }
            if (layer.shape == Link || layer.shape == Fly) {
                AddOnTheWay(show, layer, piece, i);
                continue;
            }
            constexpr float Scattered = 0.618f;  // of the limbs between one piece and the next
            piece.at = piece.at * scale +
                       (body ? m_view->SkinOf(body->id, std::fmod(static_cast<float>(i) * Scattered, 1.0f)) : from);
            if (layer.shape == Count) {
                constexpr float Apart = 0.24f;  // metres
                piece.at += m_right * (Apart * (static_cast<float>(i) - static_cast<float>(layer.many - 1) / 2));
            }
            if (layer.standsOnGround) piece.at.y = std::max(piece.at.y, 0.03f);
            AddPiece(layer.shape, piece);
        }
    }
}

// ---- pieces that don't stay with their effect

// The ball in play is drawn larger than it would be seen, and so is what it leaves behind.
float EffectPainter::Enlarged(Vec3 at) const {
    constexpr float PlainRadius = 0.28f;  // metres: from there on it grows with the ball
    const StadiumPicture::Eye& eye = m_view->picture.eye;
    const float depth = Dot(at - eye.at, eye.rotation * Axis::Forward);
    const float metresHigh = 2 * depth * Tan(eye.fov * DegToRad / 2);
    return std::max(1.0f, m_view->picture.ball.radius / Canvas::Height * metresHigh / PlainRadius);
}

void EffectPainter::AddTrail(const EffectShow& show, EffectPiece piece, float flown) {
    constexpr float Clear = 0.5f;  // metres: what would cover the ball is left out
    const Vec3 left = show.PlaceBefore(flown);
    if (Distance(left, show.Place().Position()) < Clear) return;
    piece.at += left;
    piece.size *= Enlarged(left);
    Polygon(piece, 12, 1);
}

// The beads of a link lie evenly along its bow. What flies leaves by its speed and comes in exactly, in its time.
void EffectPainter::AddOnTheWay(const EffectShow& show, const EffectLayer& layer, EffectPiece piece, int index) {
    constexpr float Bow = 0.04f;  // of the distance
    const Vec3 from = show.Place().Position(), aside = piece.at;
    const bool flies = layer.shape == eEffectShape::Fly;
    const float part = flies ? 1 - piece.left : static_cast<float>(index + 1) / static_cast<float>(layer.many + 1);
    const auto towards = [&](Vec3 to) {
        piece.at = Mix(from, to, part) + aside * (1 - part);
        if (!flies) piece.at += Axis::Up * (Bow * Distance(from, to) * Sin(Pi * part));
        Polygon(piece, flies ? 10 : 12, flies ? 0.5f : 1);
    };
    if (layer.to) return towards(*layer.to);
    for (const SceneObject* target : show.Targets())
        if (target) towards(target->place.Position());
}

// ---- shapes

void EffectPainter::AddPiece(eEffectShape shape, const EffectPiece& piece) {
    switch (shape) {
    case eEffectShape::Puff: {
        EffectPiece lit = piece;
        lit.colour = Color{m_tint.x, m_tint.y, m_tint.z, 1} * piece.colour;
        return Polygon(lit, 12, 1);
    }
    case eEffectShape::Count:
    case eEffectShape::Star: return Polygon(piece, 16, 0.52f);
    case eEffectShape::Flake: {  // seen from its edge and from its face in turn
        const Vec3 along = m_right * Cos(piece.turn) + m_up * Sin(piece.turn),
                   across = Cross(along, Cross(m_right, m_up));
        return Quad(piece.at, along * (piece.size / 2), across * (piece.size * 0.32f * Sin(piece.turn * 1.7f)),
                    piece.colour);
    }
    case eEffectShape::Streak: {
        const Vec3 way = piece.way.Normalized(), across = Cross(way, Cross(m_right, m_up)).Normalized();
        return Quad(piece.at, way * (piece.size * 2.4f * piece.left + 0.01f), across * (piece.size / 2 * piece.left),
                    piece.colour);
    }
    case eEffectShape::Ring: {
        constexpr int steps = 28;
        const float outer = piece.size, inner = outer * (1 - 0.22f * piece.left);
        for (int i = 0; i < steps; ++i) {
            const float a = 2 * Pi * static_cast<float>(i) / steps, b = 2 * Pi * static_cast<float>(i + 1) / steps;
            const Vec3 one = m_right * Cos(a) + m_up * Sin(a), next = m_right * Cos(b) + m_up * Sin(b);
            const Vec3 p[] = {piece.at + one * inner, piece.at + one * outer, piece.at + next * outer,
                              piece.at + next * inner};
            Corners({p[0], p[1], p[2], p[0], p[2], p[3]}, piece.colour);
        }
        return;
    }
    default: return;  // have their own ways
    }
}

// Every other corner lies at `inner` of the radius.
void EffectPainter::Polygon(const EffectPiece& piece, int corners, float inner) {
    const auto corner = [&](int i) {
        const float angle =
            piece.turn * (inner < 1 ? 0.1f : 0) + 2 * Pi * static_cast<float>(i) / static_cast<float>(corners);
        return piece.at + (m_right * Cos(angle) + m_up * Sin(angle)) * (piece.size * (i % 2 ? inner : 1));
    };
    for (int i = 0; i < corners; ++i) Corners({piece.at, corner(i), corner(i + 1)}, piece.colour);
}
void EffectPainter::Quad(Vec3 middle, Vec3 along, Vec3 across, Color colour) {
    const Vec3 a = middle - along - across, b = middle + along - across, c = middle + along + across,
               d = middle - along + across;
    Corners({a, b, c, a, c, d}, colour);
}
void EffectPainter::Corners(std::initializer_list<Vec3> list, Color colour) {
    const auto byte = [](float part) { return static_cast<uint8_t>(Clamp01(part) * 255 + 0.5f); };
    for (Vec3 at : list) m_corners.push_back({at, {byte(colour.r), byte(colour.g), byte(colour.b), byte(colour.a)}});
}

DESCRIBE(EffectPainter)
