#include "Script/Match/Engine/Stadium/KXStadiumObject.h"

#include <ranges>

#include "engine/data/Sheet.h"
#include "engine/reflect/Describe.h"

DESCRIBE(KXStadiumObject)
DESCRIBE(KXSpectatorController)
DESCRIBE(KXSkyController)

namespace {
constexpr int Bends = 28;           // of the fence, from pole to pole
constexpr float HalfFair = Pi / 4;  // from the centre line to a foul line
constexpr float Whole = 200;        // metres of ground to every side, so that no flight ends in the air

// The wall beside the foul lines, from the pole to the wall behind home: metres along the line and outside of it.
constexpr Vec2 SideWall[] = {{98, 2.5f}, {90, 6.5f}, {78, 10},    {62, 12.5f},
                             {46, 14},   {30, 15},   {18, 15.6f}, {8, 16.4f}};
constexpr float BackstopBend = 8, BackstopHalf = 32;  // degrees round home: between two corners, and to either side

Vec3 Towards(float radians, float distance, float height = 0) {
    return {distance * Sin(radians), height, distance * Cos(radians)};
}
Vec3 BesideLine(Vec2 v, float side) {
    constexpr float Half = 0.70710678f;
    return {side * (v.x + v.y) * Half, 0, (v.x - v.y) * Half};
}

// Seats behind a wall, which runs clockwise round the field, with what closes them in: how far behind it, how high.
void AddStands(MeshShape& shape, const std::vector<Vec3>& wall, float wallHeight) {
    const std::pair<Vec2, Vec2> parts[] = {
        {{0, wallHeight}, {16, 11}}, {{16, 11}, {16, 15}}, {{6.4f, 12.3f}, {18.4f, 15.4f}}};  // seats, rear wall, roof
    const auto behind = [&](size_t i, Vec2 place) {
        const Vec3 along = (wall[std::min(i + 1, wall.size() - 1)] - wall[i ? i - 1 : 0]).Normalized();
        return wall[i] + Vec3{-along.z * place.x, place.y, along.x * place.x};
    };
    for (const auto& [front, back] : parts)
        for (size_t i = 0; i + 1 < wall.size(); ++i)
            shape.AddQuad(behind(i, front), behind(i + 1, front), behind(i + 1, back), behind(i, back));
}
}  // namespace

// ---- the plan

const FieldPlan& FieldPlan::Of(const Runtime& game) {
    auto plan = game.GetContent().Share<FieldPlan>("Field.tsv", [&] {
        auto loaded = std::make_shared<FieldPlan>();
        const Sheet sheet(game.GetContent(), "Field.tsv");
        if (!sheet.Exists()) LogError("There is no Field.tsv: the field has neither bases nor ground");
        for (const Sheet::Row& row : sheet) {
            const std::string name(row.Text("Name"));
            const Vec3 place{row.Number("X"), row.Number("Y"), row.Number("Z")};
            if (name.starts_with("collision_")) {
                loaded->zones.push_back({name, place.x, place.y, place.z});
            } else {
                loaded->places.emplace_back(name, place);
            }
        }
        return std::shared_ptr<const FieldPlan>(std::move(loaded));
    });
    return *plan;  // the content keeps it
}
Vec3 FieldPlan::At(std::string_view name) const {
    for (const auto& [placeName, place] : places)
        if (placeName == name) return place;
    return {};
}
FieldPlan::Zone FieldPlan::ZoneOf(std::string_view name) const {
    for (const Zone& zone : zones)
        if (zone.name == name) return zone;
    return {std::string(name)};
}
float FieldPlan::FenceAt(float angle) const {
    float pole = At("FencePole").x, centre = At("FenceCentre").x;
    return pole + (centre - pole) * Cos(angle * 2 * DegToRad);
}
std::vector<Vec3> FieldPlan::Arc(float beyond) const {
    std::vector<Vec3> points;
    for (int i = 0; i <= Bends; ++i) {
        float radians = (static_cast<float>(i) / Bends * 2 - 1) * HalfFair;
        points.push_back(Towards(radians, FenceAt(radians * RadToDeg) + beyond));
    }
    return points;
}

// ---- the stadium

void KXStadiumObject::OnCreate() {
    if (!m_pBaseHome) m_pBaseHome = AddBase("Home");
    if (!m_pBase1) m_pBase1 = AddBase("First");
    if (!m_pBase2) m_pBase2 = AddBase("Second");
    if (!m_pBase3) m_pBase3 = AddBase("Third");
    if (!m_pSpectatorCtrl) m_pSpectatorCtrl = Object().GetDown<KXSpectatorController>(true);
    if (!m_pSky) m_pSky = Object().GetDown<KXSkyController>(true);
    BuildColliders();
}
SceneObject* KXStadiumObject::AddBase(std::string_view name) {
    SceneObject* base = Create(name, &Object());
    base->place.SetPosition(FieldPlan::Of(Runtime::Current()).At(name));
    return base;
}
Vec3 KXStadiumObject::GetBasePos(eBASE baseID) const {
    const SceneObject* base = baseID == eBASE::BASE_HOME ? m_pBaseHome
                              : baseID == eBASE::BASE_1  ? m_pBase1
                              : baseID == eBASE::BASE_2  ? m_pBase2
                              : baseID == eBASE::BASE_3  ? m_pBase3
                                                         : nullptr;
    return base ? base->place.Position() : Vec3{};
}
void KXStadiumObject::SetActiveToShadow(bool isActive) {
    if (m_pShadow && m_pShadow->ActiveInTree() != isActive) m_pShadow->SetActive(isActive);
}

void KXStadiumObject::AddMesh(std::string_view name, std::shared_ptr<const MeshShape> shape, std::string_view layer) {
    SceneObject* object = Create(name, &Object());
    object->layer = LayerNamed(layer);
    object->Add<MeshCollider>()->SetShape(std::move(shape));
}

// The stadium is closed: every flight ends on ground that has a name. Fair ground reaches to the fence, home-run ground
// from there on, foul ground lies everywhere else, also under the stands. The stands rise above the home-run ground and
// behind the other walls: a ball enters them before it lands.
void KXStadiumObject::BuildColliders() {
    const FieldPlan& plan = FieldPlan::Of(Runtime::Current());
    const std::vector<Vec3> fencePoints = plan.Arc(0);
    auto Far = [](Vec3 v, float height) {
        return Vec3{v.x * Whole / v.z, height, Whole};
    };  // where its direction leaves the ground

    auto hits = std::make_shared<MeshShape>(), homeRun = std::make_shared<MeshShape>(),
         people = std::make_shared<MeshShape>();
    const float top = plan.ZoneOf("collision_people").height;
    for (size_t i = 0; i + 1 < fencePoints.size(); ++i) {
        Vec3 a = fencePoints[i], b = fencePoints[i + 1];
        hits->AddTriangle({}, a, b);
        homeRun->AddQuad(a, b, Far(b, 0), Far(a, 0));
        people->AddQuad(a, b, Far(b, top), Far(a, top));
    }
    for (Vec3 foot : {fencePoints.front(), fencePoints.back()}) people->AddTriangle(foot, Far(foot, 0), Far(foot, top));

    auto foul = std::make_shared<MeshShape>();
    foul->AddTriangle({}, {Whole, 0, Whole}, {Whole, 0, -Whole});
    foul->AddTriangle({}, {Whole, 0, -Whole}, {-Whole, 0, -Whole});
    foul->AddTriangle({}, {-Whole, 0, -Whole}, {-Whole, 0, Whole});

    auto fence = std::make_shared<MeshShape>();
    fence->AddWall(fencePoints, plan.ZoneOf("collision_fence").height);
    const Vec3 backstop = plan.At("Backstop");
    std::vector<Vec3> wallPoints{fencePoints.back()};  // from the right pole round home to the left one
    for (Vec2 v : SideWall) wallPoints.push_back(BesideLine(v, 1));
    for (float angle = -BackstopHalf; angle <= BackstopHalf; angle += BackstopBend)
        wallPoints.push_back(Towards(Pi + angle * DegToRad, backstop.x));
    for (Vec2 v : std::views::reverse(SideWall)) wallPoints.push_back(BesideLine(v, -1));
    wallPoints.push_back(fencePoints.front());
    fence->AddWall(wallPoints, backstop.y);
    AddStands(*people, wallPoints, backstop.y);
    auto camera = std::make_shared<MeshShape>();  // a free camera flies higher than the walls
    for (const auto& foot : {fencePoints, wallPoints}) camera->AddWall(foot, top);

    auto besidePoles = std::make_shared<MeshShape>();  // what passes just outside of a pole is foul
    const FieldPlan::Zone pole = plan.ZoneOf("collision_foulpole");
    const float thickness = pole.farthest - pole.nearest;
    for (float side : {-1.0f, 1.0f})
        besidePoles->AddWall(
            {BesideLine({pole.nearest, thickness}, side), BesideLine({pole.nearest, thickness * 2}, side)},
            pole.height);

    AddMesh("collision_hits", hits);  // the first of equal ones is met: a line is fair
    AddMesh("collision_homerun", homeRun);
    AddMesh("collision_foul", foul);
    AddMesh("collision_fence", fence);
    AddMesh("collision_camera", camera, "CameraCollider");
    AddMesh("collision_foulpole", besidePoles);
    AddMesh("collision_people", people);
}

// ---- the crowd

void KXSpectatorController::StartAnimation() {
    StopAnimation();
    m_bIsPlay = true;
    Every(m_AnimationTerm, m_AnimationTerm, Call<&KXSpectatorController::ChangeNextSprite>(this));
}
void KXSpectatorController::StopAnimation() {
    CancelCalls("ChangeNextSprite");
    m_bIsPlay = false;
    SetSpriteSheet(m_iCurrentIndex = m_iStartIndex);
}
void KXSpectatorController::ChangeNextSprite() {
    m_iCurrentIndex = (m_iCurrentIndex + 1) % GetTotalFrame();
    SetSpriteSheet(m_iCurrentIndex);
}
void KXSpectatorController::SetSpriteSheet(int index) {  // from the last tile backwards
    int frame = GetTotalFrame() - 1 - index;
    Vec2 tile{1 / static_cast<float>(m_Tile_U), 1 / static_cast<float>(m_Tile_V)};
    m_vOffset = {tile.x * static_cast<float>(frame % m_Tile_U),
                 1 - tile.y - tile.y * static_cast<float>(frame / m_Tile_U)};
}
