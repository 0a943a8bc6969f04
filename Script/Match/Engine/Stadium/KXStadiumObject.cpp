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

Vec3 Towards(float fRadians, float fDistance, float fHeight = 0) {
    return {fDistance * Sin(fRadians), fHeight, fDistance * Cos(fRadians)};
}
Vec3 BesideLine(Vec2 v, float fSide) {
    constexpr float Half = 0.70710678f;
    return {fSide * (v.x + v.y) * Half, 0, (v.x - v.y) * Half};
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
    auto pPlan = game.GetContent().Share<FieldPlan>("Field.tsv", [&] {
        auto pRead = std::make_shared<FieldPlan>();
        const Sheet sheet(game.GetContent(), "Field.tsv");
        if (!sheet.Exists()) LogError("There is no Field.tsv: the field has neither bases nor ground");
        for (const Sheet::Row& row : sheet) {
            const std::string name(row.Text("Name"));
            const Vec3 place{row.Number("X"), row.Number("Y"), row.Number("Z")};
            if (name.starts_with("collision_")) {
                pRead->zones.push_back({name, place.x, place.y, place.z});
            } else {
                pRead->places.emplace_back(name, place);
            }
        }
        return std::shared_ptr<const FieldPlan>(std::move(pRead));
    });
    return *pPlan;  // the content keeps it
}
Vec3 FieldPlan::At(std::string_view name) const {
    for (const auto& [strName, vPlace] : places)
        if (strName == name) return vPlace;
    return {};
}
FieldPlan::Zone FieldPlan::ZoneOf(std::string_view name) const {
    for (const Zone& zone : zones)
        if (zone.name == name) return zone;
    return {std::string(name)};
}
float FieldPlan::FenceAt(float fAngle) const {
    float fPole = At("FencePole").x, fCentre = At("FenceCentre").x;
    return fPole + (fCentre - fPole) * Cos(fAngle * 2 * DegToRad);
}
std::vector<Vec3> FieldPlan::Arc(float fBeyond) const {
    std::vector<Vec3> listPoint;
    for (int i = 0; i <= Bends; ++i) {
        float fRadians = (static_cast<float>(i) / Bends * 2 - 1) * HalfFair;
        listPoint.push_back(Towards(fRadians, FenceAt(fRadians * RadToDeg) + fBeyond));
    }
    return listPoint;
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
SceneObject* KXStadiumObject::AddBase(std::string_view strName) {
    SceneObject* pBase = Create(strName, &Object());
    pBase->place.SetPosition(FieldPlan::Of(Runtime::Current()).At(strName));
    return pBase;
}
Vec3 KXStadiumObject::GetBasePos(eBASE eBaseID) const {
    const SceneObject* pBase = eBaseID == eBASE::BASE_HOME ? m_pBaseHome
                               : eBaseID == eBASE::BASE_1  ? m_pBase1
                               : eBaseID == eBASE::BASE_2  ? m_pBase2
                               : eBaseID == eBASE::BASE_3  ? m_pBase3
                                                           : nullptr;
    return pBase ? pBase->place.Position() : Vec3{};
}
void KXStadiumObject::SetActiveToShadow(bool bIsActive) {
    if (m_pShadow && m_pShadow->ActiveInTree() != bIsActive) m_pShadow->SetActive(bIsActive);
}

void KXStadiumObject::AddMesh(std::string_view strName, std::shared_ptr<const MeshShape> pShape,
                              std::string_view strLayer) {
    SceneObject* pObject = Create(strName, &Object());
    pObject->layer = LayerNamed(strLayer);
    pObject->Add<MeshCollider>()->SetShape(std::move(pShape));
}

// The stadium is closed: every flight ends on ground that has a name. Fair ground reaches to the fence, home-run ground
// from there on, foul ground lies everywhere else, also under the stands. The stands rise above the home-run ground and
// behind the other walls: a ball enters them before it lands.
void KXStadiumObject::BuildColliders() {
    const FieldPlan& plan = FieldPlan::Of(Runtime::Current());
    const std::vector<Vec3> listFence = plan.Arc(0);
    auto Far = [](Vec3 v, float fHeight) {
        return Vec3{v.x * Whole / v.z, fHeight, Whole};
    };  // where its direction leaves the ground

    auto pHits = std::make_shared<MeshShape>(), pHomeRun = std::make_shared<MeshShape>(),
         pPeople = std::make_shared<MeshShape>();
    const float fTop = plan.ZoneOf("collision_people").height;
    for (size_t i = 0; i + 1 < listFence.size(); ++i) {
        Vec3 a = listFence[i], b = listFence[i + 1];
        pHits->AddTriangle({}, a, b);
        pHomeRun->AddQuad(a, b, Far(b, 0), Far(a, 0));
        pPeople->AddQuad(a, b, Far(b, fTop), Far(a, fTop));
    }
    for (Vec3 vPole : {listFence.front(), listFence.back()})
        pPeople->AddTriangle(vPole, Far(vPole, 0), Far(vPole, fTop));

    auto pFoul = std::make_shared<MeshShape>();
    pFoul->AddTriangle({}, {Whole, 0, Whole}, {Whole, 0, -Whole});
    pFoul->AddTriangle({}, {Whole, 0, -Whole}, {-Whole, 0, -Whole});
    pFoul->AddTriangle({}, {-Whole, 0, -Whole}, {-Whole, 0, Whole});

    auto pFence = std::make_shared<MeshShape>();
    pFence->AddWall(listFence, plan.ZoneOf("collision_fence").height);
    const Vec3 backstop = plan.At("Backstop");
    std::vector<Vec3> listWall{listFence.back()};  // from the right pole round home to the left one
    for (Vec2 v : SideWall) listWall.push_back(BesideLine(v, 1));
    for (float fAngle = -BackstopHalf; fAngle <= BackstopHalf; fAngle += BackstopBend)
        listWall.push_back(Towards(Pi + fAngle * DegToRad, backstop.x));
    for (Vec2 v : std::views::reverse(SideWall)) listWall.push_back(BesideLine(v, -1));
    listWall.push_back(listFence.front());
    pFence->AddWall(listWall, backstop.y);
    AddStands(*pPeople, listWall, backstop.y);

    auto pPole = std::make_shared<MeshShape>();  // what passes just outside of a pole is foul
    const FieldPlan::Zone pole = plan.ZoneOf("collision_foulpole");
    const float fThick = pole.farthest - pole.nearest;
    for (float fSide : {-1.0f, 1.0f})
        pPole->AddWall({BesideLine({pole.nearest, fThick}, fSide), BesideLine({pole.nearest, fThick * 2}, fSide)},
                       pole.height);

    AddMesh("collision_hits", pHits);  // the first of equal ones is met: a line is fair
    AddMesh("collision_homerun", pHomeRun);
    AddMesh("collision_foul", pFoul);
    AddMesh("collision_fence", pFence);
    AddMesh("collision_camera", pFence, "CameraCollider");
    AddMesh("collision_foulpole", pPole);
    AddMesh("collision_people", pPeople);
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
void KXSpectatorController::SetSpriteSheet(int iIndex) {  // from the last tile backwards
    int iFrame = GetTotalFrame() - 1 - iIndex;
    Vec2 vTile{1 / static_cast<float>(m_Tile_U), 1 / static_cast<float>(m_Tile_V)};
    m_vOffset = {vTile.x * static_cast<float>(iFrame % m_Tile_U),
                 1 - vTile.y - vTile.y * static_cast<float>(iFrame / m_Tile_U)};
}
