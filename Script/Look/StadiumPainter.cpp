#include "Script/Look/StadiumPainter.h"

#include "engine/base/Clock.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"

#include "Script/Look/Shaders.h"

namespace {

constexpr float SkyPlane = 0.9f * StadiumPicture::Eye::FarPlane;
constexpr float PersonHeight = 1.7f, PegHeight = 0.95f;
constexpr float RoundPegs = 60, PegsWithEyes = 12;  // pixels of a peg person from which he is round, and has eyes
constexpr float Details[] = {0.75f, 0.5f, 0.3f};    // of players, by level
constexpr float LevelHeights[] = {240, 110};        // units on the screen from which the better levels serve
constexpr float BalloonHaze = 0.15f, NoHaze[] = {0, 1, 0}, White[] = {1, 1, 1}, Full = 1;

void Set(uint32_t shader, std::initializer_list<ShaderValue> values) {
    TheDevice().Set(shader, {values.begin(), values.size()});
}

// In a hand the ball is a solid like any other, so that the body hides it.
Mesh MakeHeldBall() {
    constexpr float Radius = 0.058f;
    constexpr Vec2 Seam[] = {{Radius * 0.9f, 0.028f}, {Radius * 0.83f, 0.035f}};
    Mesher mesher;
    mesher.flatness = 0.85f;
    mesher.Add(Ball(Radius, 12), ColorOf("White"));
    for (const float side : {90.0f, -90.0f})
        mesher.Add(Lathe(Seam, 12), ColorOf("Tomato"), Matrix::Of({}, Quat::Euler(0, 0, side)));
    return std::move(mesher.mesh);
}

Mesh MakeRosinBag() {  // a sack, tied at its neck
    constexpr Vec2 Sack[] = {{0, -0.09f},     {0.08f, -0.08f}, {0.11f, -0.02f}, {0.08f, 0.05f},
                             {0.025f, 0.09f}, {0.055f, 0.14f}, {0, 0.14f}};
    Mesher mesher;
    mesher.Add(Lathe(Sack, 10), ColorOf("Cream"));
    return std::move(mesher.mesh);
}

}  // namespace

// ---- what stays on the graphics card

void StadiumPainter::MakeAll() {
    Device& device = TheDevice();
    *this = {};
    m_generation = TheDisplay().Generation();
    const std::string light = ::Shaders::Light;
    m_shaders.solid = device.MakeShader("Solid", light + ::Shaders::Solid);
    m_shaders.crowd = device.MakeShader("Crowd", "#define CROWD\n" + light + ::Shaders::Solid);
    m_shaders.people = device.MakeShader("People", "#define PEOPLE\n" + light + ::Shaders::Solid);
    m_shaders.flat = device.MakeShader("Flat", ::Shaders::Flat);
    m_peg.Make(device, MakePeg());
    m_heldBall.Make(device, MakeHeldBall());
    m_rosinBag.Make(device, MakeRosinBag());
    m_onceVertices = device.MakeBuffer({});
    m_onceIndices = device.MakeBuffer({}, true);
}

void StadiumPainter::Free() {
    if (m_generation != TheDisplay().Generation()) return;  // gone with its device
    Device& device = TheDevice();
    for (DeviceMesh* mesh : {&m_solids, &m_ground, &m_hills, &m_clouds, &m_balloon, &m_people, &m_peg, &m_parkSigns,
                             &m_heldBall, &m_rosinBag})
        mesh->Free(device);
    m_figures.Free();
    for (uint32_t buffer : {m_crowd, m_onceVertices, m_onceIndices}) device.FreeBuffer(buffer);
    *this = {};
}

void StadiumPainter::MakePark(const StadiumPicture& picture) {
    Device& device = TheDevice();
    m_time = picture.time;
    m_board = m_setting->board;
    m_parkName = picture.park;
    m_park = ::MakePark(m_time, m_board, ParkColours::Of(m_parkName));
    m_solids.Make(device, m_park.solids);
    m_ground.Make(device, m_park.ground);
    m_hills.Make(device, m_park.hills);
    m_balloon.Make(device, m_park.balloon);
    m_people.Make(device, m_park.people);
    if (m_crowd) device.FreeBuffer(m_crowd);
    m_crowd = device.MakeBuffer(AsBytes(m_park.crowd));
    m_parkSigns.Free(device);
    m_shot = -1;  // the clouds change with the hour
}

void StadiumPainter::MakeParkSigns(const StadiumPicture& picture) {
    m_scores = picture.scores;
    m_billboards = picture.billboards;
    const SignSheet sheet =
        ::MakeParkSigns(picture, m_board, [this](const std::string& text) { return m_figures.SignOf(text); });
    m_parkSigns.Make(TheDevice(), AsBytes(sheet.signs), sheet.indices);
}

// ---- one frame

void StadiumPainter::Draw(const StadiumPicture& picture, std::span<const FigureMotion> motions,
                          const Viewport& viewport) {
    if (m_generation != TheDisplay().Generation()) MakeAll();
    m_setting = &SettingNamed(picture.view);
    if (m_board != m_setting->board || m_time != picture.time || m_parkName != picture.park) MakePark(picture);
    Aim(picture, viewport);

    const HourLight hour(picture.time);
    const Lighting lighting{
        m_film, m_eye.at, m_light, hour, {SizeOf("HazeFrom"), SizeOf("HazeTo"), SizeOf("HazeMost")}};
    for (uint32_t shader : {m_shaders.solid, m_shaders.crowd, m_shaders.people, m_shaders.flat}) lighting.Apply(shader);
    m_figures.Begin(lighting);
    if (m_figures.MakeRoomForSigns()) m_parkSigns.Free(TheDevice());
    if (!m_parkSigns.count || m_scores != picture.scores || m_billboards != picture.billboards) MakeParkSigns(picture);

    // What stands near comes first, the ground behind it and the sky last: few pixels are painted twice.
    const std::vector<Actor> actors = ActorsOf(picture, motions);
    DrawPlayers(actors);
    DrawSections(m_shaders.solid, m_solids, m_park.sections);
    if (picture.crowd.present) DrawCrowd(picture);
    DrawSigns(actors);
    DrawBalloon(lighting, picture.sway);
    const Vec3 ground = hour.OnGround(m_light);
    Set(m_shaders.flat, {{"tint", &ground.x, 3}, {"cover", &Full, 1}});
    DrawMesh({}, m_shaders.flat, m_ground);
    Set(m_shaders.flat, {{"tint", White, 3}, {"hazeReach", NoHaze, 3}});
    if (picture.marquee) DrawOnce(MakeMarquee(*picture.marquee, m_board), {});
    DrawMarks(picture.marks);
    if (picture.castShadows) DrawShadows(actors, hour.shadow);
    Set(m_shaders.flat, {{"cover", &Full, 1}});
    DrawClouds(picture);
    DrawSections(m_shaders.flat, m_hills, m_park.hillSections);
    DrawSky(hour, picture.greatSun);
    DrawVeils(actors, picture.ghosts);
}

void StadiumPainter::Aim(const StadiumPicture& picture, const Viewport& viewport) {
    Display& display = TheDisplay();
    m_eye = viewport.eye;
    m_aspect = static_cast<float>(viewport.width) / static_cast<float>(viewport.height);
    if (m_shot != m_eye.shot || m_view != picture.view) {  // the light turns with each new shot
        m_shot = m_eye.shot;
        m_view = picture.view;
        m_clouds.Make(TheDevice(), MakeClouds(picture.time, m_setting->clouds));
        m_light = m_setting->light == Vec3{} ? HourLight(picture.time).Towards(m_eye.rotation)
                                             : m_setting->light.Normalized();
    }
    m_forward = m_eye.rotation * Axis::Forward;
    float first = 60;  // long lenses need a near plane far out, or the depth is too coarse
    for (const auto& figure : picture.figures)
        if (const float away = Dot(figure.at + Axis::Up * 0.8f - m_eye.at, m_forward); away > 0.5f)
            first = std::min(first, away);
    const float lowestSlope = Tan(m_eye.fov * DegToRad / 2) - m_forward.y;  // the near plane must not cut the ground
    if (lowestSlope > 0) first = std::min(first, 2 * m_eye.at.y / lowestSlope);
    m_nearest = std::max(first / 3, 0.1f);
    m_film = m_eye.Film(m_aspect, m_nearest);
    m_pixels = static_cast<float>(viewport.height) / (2 * Tan(m_eye.fov * DegToRad / 2));
    display.eye = m_film;
}

bool StadiumPainter::Sees(const Bounds& bounds) const {
    for (int plane = 0; plane < 5; ++plane) {  // left, right, below, above, behind
        const float sign = plane % 2 ? -1.0f : 1.0f;
        const auto part = [&](int column) {
            const float* c = m_film.m + column * 4;
            return plane == 4 ? c[3] : c[3] + sign * c[plane / 2];
        };
        const float reach = part(0) * bounds.center.x + part(1) * bounds.center.y + part(2) * bounds.center.z +
                            part(3) + Abs(part(0)) * bounds.extents.x + Abs(part(1)) * bounds.extents.y +
                            Abs(part(2)) * bounds.extents.z;
        if (reach < 0) return false;
    }
    return true;
}

void StadiumPainter::DrawMesh(DrawCall call, uint32_t shader, const DeviceMesh& mesh) {
    call.shader = shader;
    call.vertices = mesh.vertices;
    call.indices = mesh.indices;
    if (!call.form) call.form = &SolidForm;
    if (!call.count) call.count = mesh.count;
    TheDevice().Draw(call);
}

void StadiumPainter::DrawSections(uint32_t shader, const DeviceMesh& mesh, const std::vector<ParkSection>& sections) {
    DrawCall call;  // neighbours in view are drawn together
    for (const ParkSection& section : sections) {
        if (!Sees(section.bounds)) continue;
        if (call.count && call.first + call.count != section.first) {
            DrawMesh(call, shader, mesh);
            call.count = 0;
        }
        if (!call.count) call.first = section.first;
        call.count += section.count;
    }
    if (call.count) DrawMesh(call, shader, mesh);
}

// ---- players

std::vector<StadiumPainter::Actor> StadiumPainter::ActorsOf(const StadiumPicture& picture,
                                                            std::span<const FigureMotion> motions) const {
    std::vector<Actor> actors;
    for (const auto& figure : picture.figures) {
        const auto motion =
            std::find_if(motions.begin(), motions.end(), [&](const FigureMotion& m) { return m.id == figure.id; });
        if (motion == motions.end()) continue;
        if (auto actor = ActorOf(figure, *motion)) actors.push_back(std::move(*actor));
    }
    std::ranges::sort(actors, {}, &Actor::away);
    return actors;
}

std::optional<StadiumPainter::Actor> StadiumPainter::ActorOf(const StadiumPicture::Figure& figure,
                                                             const FigureMotion& motion) const {
    const float away = Dot(figure.at + Axis::Up * 0.8f - m_eye.at, m_forward);
    if (away < m_nearest) return {};
    const float tall = PersonHeight * m_pixels / away / TheDisplay().PixelsPerUnit();
    int level = 0;
    for (float least : LevelHeights) level += tall < least ? 1 : 0;
    return Actor{&figure,
                 away,
                 Details[level],
                 Sees({figure.at + Axis::Up * 0.9f, {1.2f, 1.3f, 1.2f}}),
                 {motion.place, motion.skeleton},
                 motion.Hand()};
}

void StadiumPainter::DrawPlayers(const std::vector<Actor>& actors) {
    for (const Actor& a : actors) {
        if (!a.visible) continue;
        m_figures.DrawBody(a.figure->look, a.detail, a.placement);
        if (a.figure->rosinBag || a.figure->ballInHand)
            m_figures.DrawSolids(a.figure->rosinBag ? m_rosinBag : m_heldBall,
                                 FigurePainter::Placement(Matrix::Of(a.hand)));
    }
}

void StadiumPainter::DrawShadows(const std::vector<Actor>& actors, Vec3 tint) {
    const float reach = 2.2f / std::max(m_light.y, 0.2f);
    for (const Actor& a : actors)
        if (Sees({a.figure->at - m_light.Flat() * (reach / 2), {reach, 0.3f, reach}}))
            m_figures.DrawShadow(a.figure->look, a.placement, a.figure->at.y, tint);
}

// They let through what lies behind them, so the farthest come first.
void StadiumPainter::DrawVeils(std::vector<Actor> actors, const std::vector<StadiumPicture::Figure>& ghosts) {
    std::erase_if(actors, [](const Actor& a) { return a.figure->veil.a <= 0; });
    for (const auto& ghost : ghosts) {
        FigureMotion motion;
        motion.Pose(ghost, 0);
        if (auto actor = ActorOf(ghost, motion)) actors.push_back(std::move(*actor));
    }
    std::ranges::sort(actors, std::greater(), &Actor::away);
    for (const Actor& a : actors)
        if (a.visible) m_figures.DrawVeil(a.figure->look, a.detail, a.placement, a.figure->veil, a.figure->wake);
}

void StadiumPainter::DrawSigns(const std::vector<Actor>& actors) {
    for (const Actor& a : actors)
        if (a.visible) m_figures.DrawSigns(a.figure->look, a.detail, a.placement);
    m_figures.DrawSigns(m_parkSigns, FigurePainter::Placement());
}

// ---- crowd, balloon, marks, sky

void StadiumPainter::DrawCrowd(const StadiumPicture& picture) {
    constexpr float HighestJump = 0.3f;  // metres
    const Vec3 ink = AsVec(ColorOf("Ink")),
               veil = AsVec(ColorOf(picture.time == eDayTime::Night ? "Crowd.VeilAtNight" : "Crowd.VeilUnderRoof"));
    const float jump[] = {picture.crowd.beat, picture.crowd.cheer * HighestJump};
    Set(m_shaders.crowd, {{"ink", &ink.x, 3}, {"veil", &veil.x, 3}, {"jump", jump, 2}});
    Set(m_shaders.people, {{"jump", jump, 2}});
    std::vector<ParkSection> flat, eyes;  // far off
    for (const ParkBench& bench : m_park.benches) {
        const float high = PegHeight * m_pixels / std::max(Dot(bench.bounds.center - m_eye.at, m_forward), 1.0f);
        if (high < RoundPegs) {
            flat.push_back(bench.bodies);
            if (high > PegsWithEyes) eyes.push_back(bench.eyes);
        } else if (Sees(bench.bounds)) {
            DrawCall call;
            call.instances = m_crowd;
            call.instanceForm = &CrowdForm;
            call.firstInstance = bench.firstSpot;
            call.instanceCount = bench.spotCount;
            DrawMesh(call, m_shaders.crowd, m_peg);
        }
    }
    DrawSections(m_shaders.people, m_people, flat);
    DrawSections(m_shaders.people, m_people, eyes);
}

void StadiumPainter::DrawBalloon(Lighting lighting, float sway) {
    constexpr float Period = 9, Reach = 1.2f;  // seconds; metres up and down
    const float size = m_setting->balloonSize;
    const Vec3 at = m_setting->balloon + Axis::Up * (Reach * size * Sin(sway * 2 * Pi / Period));
    if (!Sees({at, Vec3{8, 16, 8} * size})) return;
    lighting.hazeReach.z = BalloonHaze;
    m_figures.Begin(lighting);
    m_figures.DrawSolids(m_balloon, FigurePainter::Placement(Matrix::Of(at, {}, {size, size, size})));
}

// A named view has its clouds where it wants them; a match has them all round the park. A large sun or moon has the sky
// to itself: at night a cloud is as dark as the sky, and before the moon it would look like a hole.
void StadiumPainter::DrawClouds(const StadiumPicture& picture) {
    if (picture.greatSun) return;
    const bool isDrifting = picture.view.empty();
    const int parts = isDrifting ? 4 : 1;
    for (int part = 0; part < parts; ++part) {
        const float turn = isDrifting ? picture.cloudTurn + static_cast<float>(part * 360 / parts) : 0;
        const Matrix film = m_film * Matrix::Of({}, Quat::Around(Axis::Up, turn), {1, 1, 1});
        Set(m_shaders.flat, {{"eye", film.m, 16}});
        DrawMesh({}, m_shaders.flat, m_clouds);
    }
    Set(m_shaders.flat, {{"eye", m_film.m, 16}});
}

void StadiumPainter::DrawOnce(const Mesh& mesh, DrawCall call) {
    TheDevice().WriteBuffer(m_onceVertices, AsBytes(mesh.vertices));
    TheDevice().WriteBuffer(m_onceIndices, AsBytes(mesh.indices));
    call.twoSided = true;
    DrawMesh(call, m_shaders.flat, {m_onceVertices, m_onceIndices, static_cast<int>(mesh.indices.size())});
}

void StadiumPainter::DrawMarks(const std::vector<StadiumPicture::Mark>& marks) {
    for (const StadiumPicture::Mark& mark : marks) {
        constexpr int steps = 64;
        constexpr float above = 0.002f;  // the ground
        Solid ring;
        for (int k = 0; k <= steps; ++k) {
            const float t = 2 * Pi * static_cast<float>(k) / steps;
            for (const float r : {mark.inner, mark.outer}) {
                ring.at.push_back(mark.at + Vec3{r * Cos(t), above, r * Sin(t)});
                ring.normal.push_back(Axis::Up);
            }
            const auto n = static_cast<uint32_t>(2 * k);
            if (k) ring.indices.insert(ring.indices.end(), {n - 2, n - 1, n, n - 1, n + 1, n});
        }
        Mesher mesher;
        mesher.Add(ring, ColorOf(mark.colour));
        Set(m_shaders.flat, {{"cover", &mark.alpha, 1}});
        DrawCall call;
        call.blend = Blend::Alpha;
        call.depthWrite = false;
        DrawOnce(mesher.mesh, call);
    }
}

// Two colours and the sun or moon: a disc with two flat halos. The colours are worked out at the corners of a coarse
// net.
void StadiumPainter::DrawSky(const HourLight& hour, std::optional<Vec3> greatSun) {
    Mesh net;
    const auto sky = [&](Vec3 way) {
        const float h = Clamp01(way.y / 0.62f);
        return Mix(hour.horizon, hour.zenith, h * h * (3 - 2 * h));
    };
    const auto add = [&](Vec3 way, float away, Vec3 c) {
        const auto byte = [](float part) { return static_cast<uint8_t>(Clamp01(part) * 255 + 0.5f); };
        net.vertices.push_back(
            {m_eye.at + way.Normalized() * away, {}, {byte(c.x), byte(c.y), byte(c.z), 255}, 0, 0, 0, 0});
    };
    const auto patch = [&](uint32_t columns, uint32_t rows) {  // of what was added last
        const auto base = static_cast<uint32_t>(net.vertices.size()) - (columns + 1) * (rows + 1);
        for (uint32_t r = 0; r < rows; ++r)
            for (uint32_t c = 0; c < columns; ++c) {
                const uint32_t a = base + r * (columns + 1) + c, b = a + columns + 1;
                net.indices.insert(net.indices.end(), {a, a + 1, b, b, a + 1, b + 1});
            }
    };

    const Vec3 sun = greatSun.value_or(m_setting->sun).Normalized(), aside = Cross(Axis::Up, sun).Normalized(),
               above = Cross(sun, aside);
    const float radius = greatSun ? SettingNamed("HomeRun").disc : m_setting->disc > 0 ? m_setting->disc : hour.radius;
    constexpr uint32_t around = 72, rings = 2;
    constexpr float halo = 0.55f;  // how much of the glow each of the two adds
    const struct {
        float size, glow;
    } rounds[] = {{1, 1}, {1.55f, 1 - (1 - halo) * (1 - halo)}, {2.3f, halo}};
    for (const auto& round : rounds) {  // the smaller ones lie before the larger
        for (uint32_t r = 0; r <= rings; ++r)
            for (uint32_t k = 0; k <= around; ++k) {
                const float t = 2 * Pi * static_cast<float>(k) / around,
                            off = Tan(radius * round.size * static_cast<float>(r) / rings);
                const Vec3 way = (sun + (aside * Cos(t) + above * Sin(t)) * off).Normalized();
                add(way, SkyPlane * (0.9f + round.size * 0.03f),
                    round.size > 1 ? Mix(sky(way), hour.glow, round.glow) : hour.disc);
            }
        patch(around, rings);
    }
    constexpr uint32_t columns = 8, rows = 16;
    constexpr float over = 1.01f;  // a little more than the screen
    const float high = Tan(m_eye.fov * DegToRad / 2) * over, wide = high * m_aspect;
    for (uint32_t r = 0; r <= rows; ++r)
        for (uint32_t c = 0; c <= columns; ++c) {
            const Vec3 way{(static_cast<float>(c) / columns * 2 - 1) * wide,
                           (static_cast<float>(r) / rows * 2 - 1) * high, 1};
            const Vec3 world = (m_eye.rotation * way).Normalized();
            add(world, SkyPlane, sky(world));
        }
    patch(columns, rows);
    DrawOnce(net, {});
}
