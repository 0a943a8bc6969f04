#include "Script/Match/Presentation/Effects/MotionTrail.h"

#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"

namespace {

constexpr float LastValue = 1.1f;
constexpr float LeastMotion = 0.05f;  // metres

// As it stands in the world just now.
void AddShape(Mesh& mesh, const Renderer& cRenderer) {
    if (!cRenderer.mesh) return;
    const auto iFirst = static_cast<uint32_t>(mesh.vertices.size());
    for (SolidVertex vertex : cRenderer.mesh->vertices) {
        const SceneObject* pBone = vertex.bone < cRenderer.bones.size() ? cRenderer.bones[vertex.bone] : nullptr;
        vertex.at = (pBone ? pBone->place : cRenderer.Place()).ToWorld(vertex.at);
        vertex.bone = 0;
        mesh.vertices.push_back(vertex);
    }
    for (uint32_t iIndex : cRenderer.mesh->indices) mesh.indices.push_back(iFirst + iIndex);
}

}  // namespace

// ---- ghosts

void MotionTrail::Set(SceneObject* pTarget) {
    Target = pTarget;
    TargetMesh.clear();
    if (pTarget)
        for (Renderer* pRenderer : pTarget->AllDown<Renderer>()) TargetMesh.emplace_back(pRenderer);
    SetEnabled(false);
    SetEnabled(true);
}
void MotionTrail::OnEnable() {
    StopRoutines();
    if (!TargetMesh.empty() && !ValueName.empty()) Start(GhostStart());
}
void MotionTrail::OnDisable() {
    StopRoutines();
    for (SceneObject* pChild : Object().Children()) pChild->SetActive(false);
}

Routine<> MotionTrail::GhostStart() {
    if (!Target) co_return;
    PastPosition = Target->place.Position();
    double dNext = Time().Now();
    const double dEnd = dNext + static_cast<double>(EffectLifeTime);
    while (Target && (!UseLifeTime || Time().Now() < dEnd)) {
        const bool bMoved = !CreateWhileMove || Distance(Target->place.Position(), PastPosition) >= EnableGap;
        if (bMoved && Time().Now() >= dNext) {
            for (size_t i = 1; i <= Object().Children().size(); ++i)
                if (CreateTrailMotion(i)) {
                    PastPosition = Target->place.Position();
                    break;
                }
            dNext = Time().Now() + static_cast<double>(ExportSpeedDelay);
        }
        co_await NextFrame();
    }
}

// False while that ghost is still to be seen. One more is made when the last one is.
bool MotionTrail::CreateTrailMotion(size_t iChild) {
    const auto& listChild = Object().Children();
    if (listChild.empty()) return false;
    if (iChild < listChild.size() && listChild[iChild]->ActiveSelf()) return false;
    SceneObject* pGhost = iChild < listChild.size() ? listChild[iChild] : Instantiate(*listChild.front(), &Object());
    auto* pShape = pGhost ? pGhost->Get<MotionTrailRenderer>() : nullptr;
    if (!pShape) return false;
    pGhost->place.SetPosition({});
    pGhost->place.SetRotation({});
    pShape->Begin(*this);
    pGhost->SetActive(true);
    return true;
}

void MotionTrailRenderer::Begin(const MotionTrail& cTrail) {
    ValueName = cTrail.ValueName;
    ValueTimeDelay = std::max(cTrail.ValueTimeDelay, 0.001f);
    ValueDetail = std::max(cTrail.ValueDetail, 0.001f);
    m_fTime = 0;
    auto pMesh = std::make_shared<Mesh>();
    for (const Ref<Renderer>& pRenderer : cTrail.TargetMesh)
        if (pRenderer) AddShape(*pMesh, *pRenderer);
    if (auto* pRenderer = Object().Get<Renderer>()) pRenderer->mesh = std::move(pMesh);
}
void MotionTrailRenderer::OnFrame() {
    const float fValue = std::floor(m_fTime / ValueTimeDelay) * ValueDetail;
    m_fTime += Time().Delta();
    if (fValue >= LastValue - ValueDetail / 2) return Object().SetActive(false);
    if (auto* pRenderer = Object().Get<Renderer>()) pRenderer->block.Set(ValueName, fValue);
}

// ---- streaks

void MotionEffect::Set(SceneObject* pTarget) {
    targetObject = pTarget;
    matlist.clear();
    delayTime = 0;
    if (!pTarget) return;
    lastPos = pTarget->place.Position();
    CollectMats(pTarget->AllDown<Renderer>(true));
}
void MotionEffect::CollectMats(const std::vector<Renderer*>& listRenderer) {
    for (Renderer* pRenderer : listRenderer) {
        pRenderer->Materials();  // its own from now on
        auto listMaterial = pRenderer->Shared();
        auto found = std::find_if(listMaterial.begin(), listMaterial.end(),
                                  [this](const auto& p) { return p && p->shader == targetShader; });
        if (found == listMaterial.end()) {
            auto pMaterial = std::make_shared<Material>();
            pMaterial->shader = targetShader;
            found = listMaterial.insert(listMaterial.end(), std::move(pMaterial));
        }
        matlist.push_back(*found);
        pRenderer->SetMaterials(std::move(listMaterial));
    }
}
void MotionEffect::OnFrame() {
    if (!targetObject) return;
    delayTime += Time().Delta();
    const Vec3 vNow = targetObject->place.Position();
    Vec3 vMotion;
    if (Distance(vNow, lastPos) > LeastMotion) {
        if (delayTime > tweenDelay) lastPos = Mix(lastPos, vNow, Clamp01(Time().Delta() * tweenSpeed));
        vMotion = lastPos - vNow;
    }
    const Vec3 vWay = vMotion.Normalized();
    const float fLength = vMotion.Length();
    for (const auto& pMaterial : matlist) {
        pMaterial->Set("_MoveDir", Vec4{vWay.x, vWay.y, vWay.z, fLength});
        pMaterial->Set("_MotionTintColor", Vec4{motionColor.r, motionColor.g, motionColor.b, motionColor.a});
        pMaterial->Set("_InvMaxMotion", 1 / maxMotionAlpha);
        pMaterial->Set("_alpha", Clamp01(fLength / maxMotionAlpha));
    }
}

DESCRIBE(MotionTrail)
DESCRIBE(MotionTrailRenderer)
DESCRIBE(MotionEffect)
