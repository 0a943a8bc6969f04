#pragma once
// What effects do to the body that they play on, and things that fly between bodies. The effect manager calls Set when
// an effect begins on a body; hiding the effect takes everything back.
#include "Script/Framework/GameEvents.h"
#include "Script/Game.h"

namespace engine {
class AudioSource;
class ClipPlayer;
class Material;
class Renderer;
struct Texture;
}  // namespace engine

NAMED_ENUM(TargetPos, Parent = 0, RenderCenter)
NAMED_ENUM(EndMethod, None = 0, FadeOut)

// Lays materials over the renderers of a body and animates two of their values.
class EffectMaterial : public Component {
public:
    virtual void Set(SceneObject* pTarget);
    virtual void Release();
    void OnFrame() override;
    void OnDisable() override { Release(); }

    static SceneObject* FindRenderer(std::string_view strName, SceneObject* pObject);  // an active one of that name
    static std::vector<std::string> FindRenderer(SceneObject* pObject);  // the names of all that show something

    std::vector<std::shared_ptr<Material>> m_materials;
    std::vector<std::string> m_targetList;  // names below the body; empty: all of the first body
    std::string m_colorShaderName, m_float1ShaderName, m_targetSkinMesh;
    Color m_colorShader;
    float m_float1Shader = 0;
    FIELDS(m_targetList, m_colorShaderName, m_float1ShaderName, m_targetSkinMesh, m_colorShader, m_float1Shader)

protected:
    std::vector<Ref<Renderer>> m_skinedMeshRenderers;
};

// A second figure that moves like the body.
class EffectAnimationFollower : public EffectMaterial {
public:
    void Set(SceneObject* pTarget) override;
    void SetAnimation();
    bool AddClip(std::string_view strAnimClip);
    void OnLate() override { SetAnimation(); }
    Ref<SceneObject> m_pFollow;
    float m_fFade = 0.1f;  // seconds from clip to clip
    FIELDS_AFTER(EffectMaterial, m_pFollow, m_fFade)

private:
    Ref<ClipPlayer> mAnimation, mAnimationTarget;
    std::string mAnimNamePlaying;
};

// Flies from the body to another object and stays there.
class EffectFollower : public EffectMaterial {
public:
    void Set(SceneObject* pTarget) override;
    void OnLate() override;
    float m_TimeDestination = 1, m_Power = 1;    // seconds; how far it bends aside
    std::string m_TargetDestination, m_SetRoot;  // names: where to, and below which of its parents that is sought
    TargetPos m_TargetPos = TargetPos::Parent;
    float PositionRatio = 0;  // between the destination and its parent
    FIELDS_AFTER(EffectMaterial, m_TimeDestination, m_Power, m_TargetDestination, m_SetRoot, m_TargetPos, PositionRatio)

private:
    Ref<SceneObject> ObjStart, PosDestionation;
    Vec3 PosStart, m_StartVector;
    float timer = 0;
};

// One link of an effect: its curve ends on the target.
struct LinkRenderer {
    Ref<SceneObject> particleLinear, target;
    bool enabled = false;
};

// Links to every body that a skill spreads to.
class EffectLink : public EffectMaterial {
public:
    void Set(SceneObject* pTarget) override;
    void Release() override;
    void OnFrame() override;
    void EffectReceiver(const OnEffectEvent& cEvent);
    Ref<SceneObject> LinkObject, enemies;  // what a link is a copy of; the last target
    std::vector<LinkRenderer> particleLinears;
    FIELDS_AFTER(EffectMaterial, LinkObject)
};

// Runs along a link in steps.
class EffectLinkFollower : public Component {
public:
    void OnEnable() override { Reset(); }
    void OnDisable() override;
    void OnLate() override;
    void Reset();
    Ref<SceneObject> Link, Follower;
    bool repeat = false;
    int UpdateTic = 1, CountStep = 1;  // frames between two steps, less one; steps on the way
    FIELDS(Link, Follower, repeat, UpdateTic, CountStep)

private:
    int UpdateticCurrent = 0, StepCurrent = 0;
    Vec3 PositionStart;
};

// Lets the sound of an effect fade when the effect is stopped.
class EffectTerminator : public Component {
public:
    void FinishEffectSequence(Callback<> action_end);
    EndMethod MethodTermination = EndMethod::None;
    float timer = 1;  // seconds
    FIELDS(MethodTermination, timer)

private:
    static Routine<> EndCoroutine(Ref<AudioSource> pSource, float fSeconds, Callback<> action_end);
};

// A body that flashes when it is hit.
class HitRenderer : public Component {
public:
    void SetMesh(Renderer* pRenderer);
    void Hit();
    void ColorHit();
    void ChangeColor(Vec4 vColor);
    void OnFrame() override;
    Color m_Color;
    float hitColorTime = 0.4f;  // seconds without its texture
    FIELDS(m_Color, hitColorTime)

private:
    Ref<Renderer> m_MeshRenderer;
    std::shared_ptr<const Texture> tex;
    Vec4 m_beforeColor;
    float m_fHitEffectTime = 0, hitColorDelay = 0;
};
