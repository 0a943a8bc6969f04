#pragma once
// Gives a body's hair the shapes that it must not swing through.
#include "Script/Match/Engine/KXPhysicsKXT.h"

class SoftBoneCollider : public Component {  // soft bones keep out of the shape on its object
public:
    FIELDS()
};

class HairBoneController : public Component {
public:
    NAMED_ENUM(ColliderType, Box = 0, Sphere, Capsule)
    struct ColliderInfo : Record {
        std::string objectName;  // a bone below the root
        ColliderType colliderType{};
        Vec3 center;
        float radius = 0, height = 0;
        int direction = 0;  // of a capsule: 0 x, 1 y, 2 z
        FIELDS(objectName, colliderType, center, radius, height, direction)
    };
    static constexpr std::string_view mNameRoot = "Bip01";

    void AddCollidersToObjects(SceneObject* transform);
    static Collider* AddColliderToObject(SceneObject* obj, const ColliderInfo& info);
    void OnStart() override;

    std::vector<ColliderInfo> colliderInfoList;
    FIELDS(colliderInfoList)

private:
    std::vector<Ref<Collider>> addedColliders;

public:
    // Not called by the game itself.
    const std::vector<Ref<Collider>>& GetAddedColliders() const { return addedColliders; }
};

// Follows another object over the ground.
class MoveObject : public Component {
public:
    Ref<SceneObject> obj;
    Vec3 offset;
    FIELDS(obj, offset)
    void OnStart() override { m_fHeight = Place().LocalPosition().y; }
    void OnFrame() override;

private:
    float m_fHeight = 0;  // its own
};
