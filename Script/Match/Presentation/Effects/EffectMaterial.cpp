#include "Script/Match/Presentation/Effects/EffectMaterial.h"

#include "Script/Framework/EventManager.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/audio/Audio.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"

namespace {
constexpr float FlashTime = 0.18f;  // seconds
}

// ---- materials over a body

SceneObject* EffectMaterial::FindRenderer(std::string_view strName, SceneObject* pObject) {
    return EffectManagerKXT::FindEffectDummy(strName, pObject);
}
std::vector<std::string> EffectMaterial::FindRenderer(SceneObject* pObject) {
    std::vector<std::string> listName;
    if (pObject)
        for (const Renderer* pRenderer : pObject->AllDown<Renderer>()) listName.push_back(pRenderer->Object().name);
    return listName;
}

void EffectMaterial::Set(SceneObject* pTarget) {
    Release();
    if (m_targetList.empty()) m_targetList = FindRenderer(pTarget);
    for (const std::string& strName : m_targetList) {
        const SceneObject* pObject = FindRenderer(strName, pTarget);
        Renderer* pRenderer = pObject ? pObject->Get<Renderer>() : nullptr;
        if (!pRenderer) continue;
        auto listMaterial = pRenderer->Shared();
        listMaterial.insert(listMaterial.end(), m_materials.begin(), m_materials.end());
        pRenderer->SetMaterials(std::move(listMaterial));
        m_skinedMeshRenderers.emplace_back(pRenderer);
    }
}
void EffectMaterial::Release() {
    for (Renderer* pRenderer : std::exchange(m_skinedMeshRenderers, {})) {
        if (!pRenderer) continue;
        auto listMaterial = pRenderer->Shared();
        for (const auto& pMaterial : m_materials)
            if (auto found = std::find(listMaterial.begin(), listMaterial.end(), pMaterial);
                found != listMaterial.end())
                listMaterial.erase(found);
        pRenderer->SetMaterials(std::move(listMaterial));
    }
}
void EffectMaterial::OnFrame() {
    const auto* pAnimation = Object().Get<ClipPlayer>();
    if (!pAnimation || !pAnimation->Playing()) return;
    for (Renderer* pRenderer : m_skinedMeshRenderers) {
        if (!pRenderer) continue;
        if (!m_colorShaderName.empty())
            pRenderer->block.Set(m_colorShaderName,
                                 Vec4{m_colorShader.r, m_colorShader.g, m_colorShader.b, m_colorShader.a});
        if (!m_float1ShaderName.empty()) pRenderer->block.Set(m_float1ShaderName, m_float1Shader);
    }
}

// ---- a second figure

void EffectAnimationFollower::Set(SceneObject* pTarget) {
    if (!pTarget || !m_pFollow) return;
    mAnimationTarget = pTarget->Get<ClipPlayer>();
    mAnimation = m_pFollow->Get<ClipPlayer>() ? m_pFollow->Get<ClipPlayer>() : m_pFollow->Add<ClipPlayer>();
    mAnimNamePlaying.clear();
    SetAnimation();
}
bool EffectAnimationFollower::AddClip(std::string_view strAnimClip) {
    if (mAnimation->Has(strAnimClip) || mAnimation->Add(strAnimClip)) return true;
    LogError(Format("애니메이션이 없답니다(ClipName : {0})", strAnimClip));
    return false;
}
void EffectAnimationFollower::SetAnimation() {
    if (!mAnimation || !mAnimationTarget || !m_pFollow) return;
    const Transform& cTarget = mAnimationTarget->Place();
    m_pFollow->place.SetPosition(cTarget.Position());
    m_pFollow->place.SetRotation(cTarget.Rotation());
    m_pFollow->place.SetLocalScale(cTarget.LocalScale());
    const ClipState* pState = mAnimationTarget->Main();
    if (!pState || !pState->clip) return;
    if (pState->clip->name != mAnimNamePlaying) {
        mAnimNamePlaying = pState->clip->name;
        if (AddClip(mAnimNamePlaying)) mAnimation->CrossFade(mAnimNamePlaying, m_fFade);
    }
    if (ClipState* pOwn = mAnimation->State(mAnimNamePlaying)) pOwn->SetNormalizedTime(pState->NormalizedTime());
}

// ---- flights and links

void EffectFollower::Set(SceneObject* pTarget) {
    PosDestionation = nullptr;
    ObjStart = pTarget;
    SceneObject* pRoot = pTarget ? pTarget->Parent() : nullptr;
    if (!m_SetRoot.empty()) {
        while (pRoot && pRoot->name != m_SetRoot) pRoot = pRoot->Parent();
        pRoot = pRoot ? pRoot->Parent() : nullptr;
    }
    if (!pRoot) return;
    PosDestionation = FindRenderer(m_TargetDestination, pRoot);
    timer = 0;
    ShowDice scope;
    const float fX = Dice().Between(-1.0f, 1.0f);
    m_StartVector = Vec3{fX, 1, Dice().Between(-1.0f, 1.0f)}.Normalized() * m_Power;
}
void EffectFollower::OnLate() {
    if (!PosDestionation || !ObjStart) return;
    if (timer <= 0) PosStart = ObjStart->place.Position();
    Vec3 vEnd = PosDestionation->place.Position();
    if (m_TargetPos == TargetPos::RenderCenter) {
        if (const auto* pRenderer = PosDestionation->GetDown<Renderer>()) vEnd = pRenderer->WorldBounds().center;
    } else if (const SceneObject* pParent = PosDestionation->Parent()) {
        vEnd = Mix(vEnd, pParent->place.Position(), Clamp01(PositionRatio));
    }
    const float t = m_TimeDestination > 0 ? Clamp01(timer / m_TimeDestination) : 1;
    Place().SetPosition(Mix(PosStart + m_StartVector * t, vEnd, t));
    timer += Time().Delta();
}

void EffectLink::Set(SceneObject*) {
    EventManager::Instance().AddHandler<OnEffectEvent>(Call<&EffectLink::EffectReceiver>(this));
    if (LinkObject) LinkObject->SetActive(false);
}
void EffectLink::EffectReceiver(const OnEffectEvent& cEvent) {
    enemies = cEvent.target_gameObj;
    for (LinkRenderer& link : particleLinears)
        if (!link.enabled) {
            link.target = cEvent.target_gameObj;
            link.enabled = true;
            return;
        }
    if (!LinkObject) return;
    SceneObject* pLink = Instantiate(*LinkObject, &Object());
    pLink->place.SetLocalPosition({});
    pLink->SetActive(true);
    particleLinears.push_back({pLink, cEvent.target_gameObj, true});
}
void EffectLink::OnFrame() {  // the last child of a link is its far end
    for (const LinkRenderer& link : particleLinears) {
        if (!link.target) return;
        if (link.particleLinear && !link.particleLinear->Children().empty())
            link.particleLinear->Children().back()->place.SetPosition(link.target->place.Position());
    }
}
void EffectLink::Release() {
    if (!EventManager::IsNull())
        EventManager::Instance().RemoveHandler<OnEffectEvent>(Call<&EffectLink::EffectReceiver>(this));
    for (LinkRenderer& link : particleLinears) link.enabled = false;
    EffectMaterial::Release();
}

void EffectLinkFollower::Reset() {
    UpdateticCurrent = StepCurrent = 0;
    PositionStart = Place().Position();
    if (!Follower) return;
    Follower->SetActive(true);
    Follower->place.SetPosition(PositionStart);
}
void EffectLinkFollower::OnDisable() {
    if (Follower) Follower->SetActive(false);
}
void EffectLinkFollower::OnLate() {
    if (UpdateticCurrent == 0 && StepCurrent == 0) Reset();
    const auto* pLink = Link ? Link->Get<EffectLink>() : nullptr;
    if (!pLink || !pLink->enemies || !Follower || ++UpdateticCurrent <= UpdateTic) return;
    const float t = Clamp01(static_cast<float>(StepCurrent) / static_cast<float>(std::max(CountStep, 1)));
    Follower->place.SetPosition(Mix(PositionStart, pLink->enemies->place.Position(), t));
    UpdateticCurrent = 0;
    if (++StepCurrent > CountStep && repeat) StepCurrent = 0;
}

// ---- ends and hits

// It goes on after the effect itself is hidden.
void EffectTerminator::FinishEffectSequence(Callback<> action_end) {
    Run(EndCoroutine(Object().Get<AudioSource>(), MethodTermination == EndMethod::FadeOut ? timer : 0,
                     std::move(action_end)));
}
Routine<> EffectTerminator::EndCoroutine(Ref<AudioSource> pSource, float fSeconds, Callback<> action_end) {
    const float fVolume = pSource ? pSource->volume : 0;
    for (float fLeft = fSeconds; fLeft > 0 && pSource; fLeft -= Time().Delta()) {
        pSource->volume = fVolume * Clamp01(fLeft / fSeconds);
        co_await NextFrame();
    }
    if (pSource) pSource->volume = fVolume;
    action_end();
}

void HitRenderer::SetMesh(Renderer* pRenderer) {
    const auto listMaterial = pRenderer ? pRenderer->Materials() : std::vector<Material*>();
    if (listMaterial.empty() || !listMaterial.front()) return;
    m_MeshRenderer = pRenderer;
    tex = listMaterial.front()->GetTexture("_MainTex");
    m_beforeColor = listMaterial.front()->GetVector("_Color");
}
void HitRenderer::Hit() {
    hitColorDelay = hitColorTime;
    if (m_MeshRenderer) m_MeshRenderer->Materials().front()->Set("_MainTex", std::shared_ptr<const Texture>());
}
void HitRenderer::ColorHit() {
    if (m_fHitEffectTime > 0) return;
    m_fHitEffectTime = FlashTime;
    ChangeColor({m_Color.r, m_Color.g, m_Color.b, m_Color.a});
}
void HitRenderer::ChangeColor(Vec4 vColor) {
    if (m_MeshRenderer) m_MeshRenderer->Materials().front()->Set("_Color", vColor);
}
void HitRenderer::OnFrame() {
    if (m_fHitEffectTime > 0 && (m_fHitEffectTime -= Time().Delta()) <= 0) ChangeColor(m_beforeColor);
    if (hitColorDelay > 0 && (hitColorDelay -= Time().Delta()) <= 0 && m_MeshRenderer)
        m_MeshRenderer->Materials().front()->Set("_MainTex", tex);
}

DESCRIBE(EffectMaterial)
DESCRIBE(EffectAnimationFollower)
DESCRIBE(EffectFollower)
DESCRIBE(EffectLink)
DESCRIBE(EffectLinkFollower)
DESCRIBE(EffectTerminator)
DESCRIBE(HitRenderer)
