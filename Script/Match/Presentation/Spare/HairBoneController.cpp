#include "Script/Match/Presentation/Spare/HairBoneController.h"

#include "Script/Framework/Single.h"

DESCRIBE(SoftBoneCollider)
DESCRIBE(HairBoneController::ColliderInfo)
DESCRIBE(HairBoneController)
DESCRIBE(MoveObject)

void HairBoneController::OnStart() {
    Single::Physics()->AddSoftBone(Object().Get<SoftBone>());
    AddCollidersToObjects(&Object());
}
void HairBoneController::AddCollidersToObjects(SceneObject* transform) {
    while (transform && transform->name != mNameRoot) transform = transform->Parent();
    if (!transform) return;
    for (const ColliderInfo& info : colliderInfoList)
        if (SceneObject* bone = transform->Below(info.objectName))
            if (Collider* collider = AddColliderToObject(bone, info)) addedColliders.emplace_back(collider);
}
Collider* HairBoneController::AddColliderToObject(SceneObject* obj, const ColliderInfo& info) {
    SceneObject* holder = Create("HairCollider", obj);
    holder->layer = LayerNamed("HairPhysics");
    Collider* collider = nullptr;
    if (info.colliderType == ColliderType::Capsule) {
        auto* capsule = holder->Add<CapsuleCollider>();
        capsule->Set(info.radius, info.height, info.direction);
        capsule->SetCenter(info.center);
        collider = capsule;
    } else if (info.colliderType == ColliderType::Sphere) {
        auto* sphere = holder->Add<SphereCollider>();
        sphere->SetRadius(info.radius);
        sphere->SetCenter(info.center);
        collider = sphere;
    } else if (info.colliderType == ColliderType::Box) {
        collider = holder->Add<BoxCollider>();
    }
    if (collider) holder->Add<SoftBoneCollider>();
    return collider;
}

void MoveObject::OnFrame() {
    if (!obj) return;
    const Vec3 to = obj->place.LocalPosition() + offset;
    Place().SetLocalPosition({to.x, m_fHeight + offset.y, to.z});
    Place().SetLocalRotation({});
}
