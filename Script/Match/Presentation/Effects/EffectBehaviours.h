#pragma once
// Small behaviours of objects that show something: they turn to the eye, spin, pulse, blink or step through a sheet.
#include "Script/Match/Presentation/Effects/StadiumBoards.h"

namespace engine {
class Material;
}

NAMED_ENUM(eGLOW_TYPE, RED = 0, BLUE, GREEN)
NAMED_ENUM(eBillboardType, None = 0, ALL, X, Y, Z, LocalY, Bar)
NAMED_ENUM(eAnimationType, Once = 0, ClampForaver, Loop)

// Turns towards the eye.
class Fx_Billboard : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    eBillboardType m_Axis = eBillboardType::ALL;
    bool m_Mirror = false;
    Vec2 m_RandomRotateX, m_RandomRotateY, m_RandomRotateZ{180, -180};  // degrees, drawn once
    FIELDS(m_Axis, m_Mirror, m_RandomRotateX, m_RandomRotateY, m_RandomRotateZ)

private:
    Vec3 m_v3Rotate, m_v3YRotate;
    bool m_bBarState = false;
};

// A flat shadow that stays under an object and never tilts with it.
class Fx_BlobShadow : public Component {
public:
    void OnFrame() override;
    Ref<SceneObject> m_trRefDummy;
    FIELDS(m_trRefDummy)
};

// A glow that swells and fades, 0.22 seconds a pulse.
class Fx_Char_Glow : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    eGLOW_TYPE eGlowType = eGLOW_TYPE::RED;
    bool m_bState = false;
    FIELDS(eGlowType, m_bState)

private:
    void SetGlow(Vec4 vColour);
    Vec4 oldGlowColor;
    float Delaytime = 0, DecTime = 0;
};

class Fx_RenderQueue : public Component {
public:
    void OnStart() override;
    int m_RenderQueue = 3000;
    FIELDS(m_RenderQueue)
};

// A turn and a size of its own each time it starts.
class Fx_RondomRotation : public Component {
public:
    void OnStart() override;
    Vec2 ScaleXYZ, RotX, RotY, RotZ;
    FIELDS(ScaleXYZ, RotX, RotY, RotZ)
};

// See-through parts that are near are drawn later.
class Fx_Sorting : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    FIELDS()

private:
    struct MatInfo {
        Ref<Component> renderer;
        Material* mat;
        int nQNum;
    };
    std::vector<MatInfo> ListGobjs;
};

// A sheet of pictures, 30 a second.
class Fx_SpriteAnimation : public Component {
public:
    void OnEnable() override;
    void OnFrame() override;

    eAnimationType m_AniType = eAnimationType::Loop;
    float m_FirstStartFrame = 0, m_TimeGap = 1;
    int m_LoopStartFrame = 0, m_JumpStartFrame = 0, m_uvTileX = 1, m_uvTileY = 1;
    FIELDS(m_AniType, m_FirstStartFrame, m_TimeGap, m_LoopStartFrame, m_JumpStartFrame, m_uvTileX, m_uvTileY)

private:
    void SetSprite(bool bLoops);
    int m_iTileIndex_old = 0;
    bool m_bStartLoop = true, m_bLoop = true;
    float m_fAccumTime = 0, tmp_deltaTime = 0;
};

// Eyes that blink once or a few times in a row.
class Char_eyeUV : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    int m_Num = 2;           // most blinks in a row
    Vec2 m_ani_Time{1, 3};   // seconds between them
    float m_AniTime = 0.1f;  // seconds of half a blink
    FIELDS(m_Num, m_ani_Time, m_AniTime)

private:
    void NextSeries();
    int tmpRanNum = 1, tmpNum = 0;
    float fRanTime = 0, fTime = 0, fAniTime = 0;
    bool aniState = false;  // closed
};

class AnimatedUVs : public Component {
public:
    void OnEnable() override { uvOffset = {}; }
    void OnLate() override;
    int materialIndex = 0;
    Vec2 uvAnimationRate{1, 0}, uvStartOffset{1, 0}, ScaleTexture{1, 1};
    float accelerate = 0;
    FIELDS(materialIndex, uvAnimationRate, uvStartOffset, ScaleTexture, accelerate)

private:
    Vec2 uvOffset, speedAccecerated;
};

class LookForward : public Component {
public:
    void OnEnable() override {
        if (!objectTarget) SetEnabled(false);
    }
    void OnLate() override {
        if (objectTarget) Place().LookAt(objectTarget->place.Position());
    }
    Ref<SceneObject> objectTarget;
    FIELDS(objectTarget)
};

class Rotation : public Component {
public:
    void OnFrame() override { Place().Turn(Axis::Up, speed * Time().Delta()); }
    float speed = 10;  // degrees a second
    FIELDS(speed)
};
class TurnAroundScript : public Component {
public:
    void OnFrame() override { Place().Turn(Axis::Up, turnSpeed * Time().Delta()); }
    float turnSpeed = 40;  // degrees a second
    FIELDS(turnSpeed)
};
