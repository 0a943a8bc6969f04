#pragma once
// The stadium's scene object: its four bases, the ground and walls that balls meet, and the parts that only show.
#include "Script/Game.h"
#include "engine/physics/Physics.h"

class KXSkyController;
class KXSpectatorController;

// The measures of the field, read from content once for all running games.
struct FieldPlan {
    struct Zone {
        std::string name;  // of the collider
        float nearest = 0, height = 0, farthest = 0;
    };
    std::vector<std::pair<std::string, Vec3>> places;
    std::vector<Zone> zones;

    Vec3 At(std::string_view name) const;  // the zero vector when the plan lacks it
    Zone ZoneOf(std::string_view name) const;
    float FenceAt(float angle) const;           // distance of the fence from home; degrees from the centre line
    std::vector<Vec3> Arc(float beyond) const;  // points along the fence, pole to pole, so far beyond it
    static const FieldPlan& Of(const Runtime& game);
};

class KXStadiumObject : public Component {
public:
    Vec3 GetBasePos(eBASE baseID) const;  // the zero vector for anything but the four bases
    void SetActiveToShadow(bool isActive);
    void SetAnimSpeed(float speed) { m_fAnimSpeed = speed; }

    void OnCreate() override;  // builds the bases and colliders from the field's plan

    Ref<SceneObject> m_pBase1, m_pBase2, m_pBase3, m_pBaseHome, m_pShadow;
    Ref<KXSpectatorController> m_pSpectatorCtrl;
    Ref<KXSkyController> m_pSky;
    float m_fAnimSpeed = 1;  // of everything that moves in the stadium
    FIELDS(m_pBase1, m_pBase2, m_pBase3, m_pBaseHome, m_pShadow)

private:
    SceneObject* AddBase(std::string_view name);
    void AddMesh(std::string_view name, std::shared_ptr<const MeshShape> shape,
                 std::string_view layer = "GoundCollider");
    void BuildColliders();
};

// The crowd: a sheet of pictures that moves while the play calls for it.
class KXSpectatorController : public Component {
public:
    void Initialize() { m_iCurrentIndex = m_iStartIndex; }
    void StartAnimation();
    void StopAnimation();
    void ChangeNextSprite();
    void SetSpriteSheet(int index);
    int GetTotalFrame() const { return std::max(m_TotalFrame ? m_TotalFrame : m_Tile_U * m_Tile_V, 1); }
    float GetLoopSeconds() const { return m_AnimationTerm * static_cast<float>(GetTotalFrame()); }

    void OnEnable() override { Initialize(); }
    void OnDisable() override { StopAnimation(); }

    int m_Tile_U = 1, m_Tile_V = 1, m_TotalFrame = 0, m_iStartIndex = 0, m_iCurrentIndex = 0;
    float m_AnimationTerm = 0.1f;  // seconds a picture
    bool m_bIsPlay = false;
    Vec2 m_vOffset;  // of the picture shown, in the sheet
    FIELDS(m_Tile_U, m_Tile_V, m_TotalFrame, m_iStartIndex, m_AnimationTerm)
};

// The clouds go round with it. Its own forward axis points up.
class KXSkyController : public Component {
public:
    void OnLate() override { Place().Turn(Axis::Forward, m_rotateSpeed); }
    float m_rotateSpeed = 0.1f;  // degrees a frame
    FIELDS(m_rotateSpeed)
};
