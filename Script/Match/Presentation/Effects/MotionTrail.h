#pragma once
// What a moving body leaves behind: a row of ghosts in its own shape, or streaks in its own materials.
#include "Script/Game.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

// The first child is what every ghost is a copy of; the others are ghosts, used again and again.
class MotionTrail : public Component {
public:
    void Set(SceneObject* pTarget);  // from now on this body's
    void OnEnable() override;
    void OnDisable() override;
    bool CreateTrailMotion(size_t iChild);

    Ref<SceneObject> Target;
    std::vector<Ref<Renderer>> TargetMesh;
    float ExportSpeedDelay = 0.1f;  // seconds between two ghosts
    bool UseLifeTime = false;
    float EffectLifeTime = 3;  // seconds in which ghosts are made
    bool CreateWhileMove = true;
    float EnableGap = 0.001f;                         // metres that count as a move
    std::string ValueName;                            // of the material: rises from 0 to 1 on each ghost
    float ValueTimeDelay = 0.1f, ValueDetail = 0.1f;  // seconds a step; what a step adds
    FIELDS(ExportSpeedDelay, UseLifeTime, EffectLifeTime, CreateWhileMove, EnableGap, ValueName, ValueTimeDelay,
           ValueDetail)

private:
    Routine<> GhostStart();
    Vec3 PastPosition;
};

// A ghost: the shape that the body had at one moment.
class MotionTrailRenderer : public Component {
public:
    void Begin(const MotionTrail& cTrail);
    void OnFrame() override;
    FIELDS()

private:
    std::string ValueName;
    float ValueTimeDelay = 0.1f, ValueDetail = 0.1f, m_fTime = 0;
};

// Tells the materials of a body how it moves.
class MotionEffect : public Component {
public:
    void Set(SceneObject* pTarget);
    void OnFrame() override;

    std::string targetShader = "Custom/MotionEffect";
    Color motionColor;
    float tweenDelay = 0.3f, tweenSpeed = 10, maxMotionAlpha = 10;
    FIELDS(targetShader, motionColor, tweenDelay, tweenSpeed, maxMotionAlpha)

private:
    void CollectMats(const std::vector<Renderer*>& listRenderer);
    std::vector<std::shared_ptr<Material>> matlist;
    Ref<SceneObject> targetObject;
    Vec3 lastPos;
    float delayTime = 0;
};
