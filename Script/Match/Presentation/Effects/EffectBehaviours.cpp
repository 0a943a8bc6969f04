#include "Script/Match/Presentation/Effects/EffectBehaviours.h"

#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"

namespace {

constexpr float FramesPerSecond = 30, PulseTime = 0.11f;
constexpr int SeeThrough = 3000;

const Camera* MainCamera() {
    const auto& list = TheDisplay().cameras;
    return list.empty() ? nullptr : list.front();
}
float Draw(Vec2 vRange) {
    ShowDice scope;
    return Dice().Between(std::min(vRange.x, vRange.y), std::max(vRange.x, vRange.y));
}
Vec3 Draw(Vec2 vX, Vec2 vY, Vec2 vZ) {
    const float fX = Draw(vX), fY = Draw(vY);
    return {fX, fY, Draw(vZ)};
}
Vec4 Glow(eGLOW_TYPE eType) {
    return eType == eGLOW_TYPE::RED    ? Vec4{0.157f, 0.091f, 0.034f, 1}
           : eType == eGLOW_TYPE::BLUE ? Vec4{0, 0, 1, 1}
                                       : Vec4{0, 1, 0, 1};
}

}  // namespace

// ---- turning

void Fx_Billboard::OnStart() {
    m_v3Rotate = Draw(m_RandomRotateX, m_RandomRotateY, m_RandomRotateZ);
    if (m_Mirror) Place().SetLocalScale(-Place().LocalScale());
}
void Fx_Billboard::OnFrame() {
    const Camera* pCamera = MainCamera();
    if (!pCamera) return;
    Vec3 vWay = pCamera->Place().Position() - Place().Position();
    const auto Face = [&] { Place().SetRotation(Quat::Look(vWay) * Quat::Euler(m_v3Rotate)); };
    switch (m_Axis) {
    case eBillboardType::None: return;
    case eBillboardType::ALL: return Face();
    case eBillboardType::X: vWay.x = 0; return Face();
    case eBillboardType::Y: vWay.y = 0; return Face();
    case eBillboardType::Z: vWay.z = 0; return Face();
    case eBillboardType::LocalY: {
        const Vec3 vOwn = Place().Rotation().Inverse() * vWay;
        const float fAngle = Angle({vOwn.x, 0, vOwn.z}, Axis::Right);
        m_v3YRotate = {0, m_v3Rotate.y + 90 + (vOwn.z > 0 ? -fAngle : fAngle), 0};
        return Place().Turn(Axis::Up, m_v3YRotate.y);
    }
    case eBillboardType::Bar:
        if (!std::exchange(m_bBarState, true)) Place().SetLocalScale(-Place().LocalScale());
        return Place().SetEuler(m_v3Rotate + pCamera->Place().Euler());
    }
}

void Fx_BlobShadow::OnFrame() {
    if (!m_trRefDummy) return;
    Place().SetPosition(m_trRefDummy->place.Position());
    Place().SetRotation(Quat::Euler(90, 0, 0));
}

void Fx_RondomRotation::OnStart() {
    const float fScale = Draw(ScaleXYZ);
    Place().SetLocalRotation(Place().LocalRotation() * Quat::Euler(Draw(RotX, RotY, RotZ)));
    if (fScale != 0) Place().SetLocalScale({fScale, fScale, fScale});
}

// ---- colours and order

void Fx_Char_Glow::OnStart() {
    for (Renderer* pRenderer : Object().AllDown<Renderer>(true))
        for (Material* pMaterial : pRenderer->Materials())
            if (pMaterial && pMaterial->Has("_GlowColor")) oldGlowColor = pMaterial->GetVector("_GlowColor");
}
void Fx_Char_Glow::SetGlow(Vec4 vColour) {
    for (Renderer* pRenderer : Object().AllDown<Renderer>(true))
        for (Material* pMaterial : pRenderer->Materials())
            if (pMaterial) pMaterial->Set("_GlowColor", vColour);
}
void Fx_Char_Glow::OnFrame() {
    if (!m_bState) {
        if (Delaytime != 0) SetGlow(oldGlowColor);
        Delaytime = DecTime = 0;
        return;
    }
    Delaytime += Time().Delta();
    DecTime = Delaytime < PulseTime ? Delaytime : DecTime - Time().Delta();
    if (DecTime < 0) Delaytime = DecTime = 0;
    const Vec4 vColour = Glow(eGlowType);
    const float fPart = DecTime / PulseTime;
    SetGlow({vColour.x * fPart, vColour.y * fPart, vColour.z * fPart, 1});
}

void Fx_RenderQueue::OnStart() {
    for (Renderer* pRenderer : Object().AllDown<Renderer>())
        for (Material* pMaterial : pRenderer->SharedMaterials())
            if (pMaterial) pMaterial->queue = m_RenderQueue;
}

void Fx_Sorting::OnStart() {
    for (Renderer* pRenderer : Object().AllDown<Renderer>())
        if (const auto listMaterial = pRenderer->Materials(); !listMaterial.empty() && listMaterial.front())
            ListGobjs.push_back({pRenderer, listMaterial.front(), listMaterial.front()->queue - SeeThrough});
}
void Fx_Sorting::OnFrame() {
    const Camera* pCamera = MainCamera();
    if (!pCamera) return;
    const int iAway = std::min(ToInt(2 * Distance(pCamera->Place().Position(), Place().Position())), 89);
    for (const MatInfo& info : ListGobjs)
        if (info.renderer) info.mat->queue = info.nQNum + 3900 - 10 * iAway;
}

// ---- sheets

void Fx_SpriteAnimation::OnEnable() {
    m_uvTileX = std::max(m_uvTileX, 1);
    m_uvTileY = std::max(m_uvTileY, 1);
    m_bStartLoop = m_bLoop = true;
    m_iTileIndex_old = 0;
    m_fAccumTime = tmp_deltaTime = 0;
    if (auto* pRenderer = Object().Get<Renderer>()) {
        pRenderer->SetEnabled(false);
    } else {
        SetEnabled(false);
    }
}
void Fx_SpriteAnimation::OnFrame() {
    m_fAccumTime += Time().Delta() * m_TimeGap;
    if (m_bStartLoop && m_fAccumTime < m_FirstStartFrame / FramesPerSecond * m_TimeGap) {
        tmp_deltaTime = m_fAccumTime;
        return;
    }
    m_bStartLoop = false;
    const bool bLoops = m_AniType == eAnimationType::Loop;
    if (bLoops || m_bLoop) SetSprite(bLoops);
}
void Fx_SpriteAnimation::SetSprite(bool bLoops) {
    auto* pRenderer = Object().Get<Renderer>();
    if (!pRenderer) return;
    const int iFrames = m_uvTileX * m_uvTileY;
    const int iTile = ToInt((m_fAccumTime - tmp_deltaTime) * FramesPerSecond) % iFrames - m_LoopStartFrame;
    if (iTile < 0) return pRenderer->SetEnabled(false);
    if (iTile < m_iTileIndex_old) {  // once through
        m_bLoop = false;
        return pRenderer->SetEnabled(m_AniType == eAnimationType::ClampForaver);
    }
    if (!bLoops) m_iTileIndex_old = iTile;
    pRenderer->SetEnabled(iTile + m_JumpStartFrame < iFrames);
    if (pRenderer->Enabled()) ShowTile(pRenderer, iTile + m_JumpStartFrame, m_uvTileX, m_uvTileY);
}

void Char_eyeUV::NextSeries() {
    tmpNum = 0;
    fTime = 0;
    fRanTime = Draw(m_ani_Time);
    tmpRanNum = ToInt(Draw({1, static_cast<float>(m_Num) + 0.99f}));
}
void Char_eyeUV::OnStart() { NextSeries(); }
void Char_eyeUV::OnFrame() {
    if ((fTime += Time().Delta()) < fRanTime || (fAniTime += Time().Delta()) <= m_AniTime) return;
    fAniTime = 0;
    aniState = !aniState;
    if (auto* pRenderer = Object().Get<Renderer>())
        if (const auto listMaterial = pRenderer->SharedMaterials(); listMaterial.size() > 1 && listMaterial[1])
            listMaterial[1]->offset = {0, aniState ? 0.5f : 1.0f};
    if (aniState) {
        ++tmpNum;
    } else if (tmpNum >= tmpRanNum) {
        NextSeries();
    }
}

void AnimatedUVs::OnLate() {
    speedAccecerated.x += accelerate * Time().Delta();
    uvOffset += (speedAccecerated + uvAnimationRate) * Time().Delta();
    if (Abs(uvOffset.x) >= uvStartOffset.x + 1) {
        uvOffset.x = std::fmod(uvOffset.x, 1.0f);
        speedAccecerated = {};
    }
    auto* pRenderer = Object().Get<Renderer>();
    if (!pRenderer || !pRenderer->Enabled()) return;
    const auto listMaterial = pRenderer->Materials();
    if (materialIndex < 0 || static_cast<size_t>(materialIndex) >= listMaterial.size() ||
        !listMaterial[static_cast<size_t>(materialIndex)])
        return;
    listMaterial[static_cast<size_t>(materialIndex)]->offset = uvOffset + uvStartOffset;
    listMaterial[static_cast<size_t>(materialIndex)]->scale = ScaleTexture;
}

DESCRIBE(Fx_Billboard)
DESCRIBE(Fx_BlobShadow)
DESCRIBE(Fx_Char_Glow)
DESCRIBE(Fx_RenderQueue)
DESCRIBE(Fx_RondomRotation)
DESCRIBE(Fx_Sorting)
DESCRIBE(Fx_SpriteAnimation)
DESCRIBE(Char_eyeUV)
DESCRIBE(AnimatedUVs)
DESCRIBE(LookForward)
DESCRIBE(Rotation)
DESCRIBE(TurnAroundScript)
