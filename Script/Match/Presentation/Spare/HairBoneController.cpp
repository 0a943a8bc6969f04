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
        if (SceneObject* pBone = transform->Below(info.objectName))
            if (Collider* pCollider = AddColliderToObject(pBone, info)) addedColliders.emplace_back(pCollider);
}
Collider* HairBoneController::AddColliderToObject(SceneObject* obj, const ColliderInfo& info) {
    SceneObject* pObject = Create("HairCollider", obj);
    pObject->layer = LayerNamed("HairPhysics");
    Collider* pCollider = nullptr;
    if (info.colliderType == ColliderType::Capsule) {
        auto* pCapsule = pObject->Add<CapsuleCollider>();
        pCapsule->Set(info.radius, info.height, info.direction);
        pCapsule->SetCenter(info.center);
        pCollider = pCapsule;
    } else if (info.colliderType == ColliderType::Sphere) {
        auto* pSphere = pObject->Add<SphereCollider>();
        pSphere->SetRadius(info.radius);
        pSphere->SetCenter(info.center);
        pCollider = pSphere;
    } else if (info.colliderType == ColliderType::Box) {
        pCollider = pObject->Add<BoxCollider>();
    }
    if (pCollider) pObject->Add<SoftBoneCollider>();
    return pCollider;
}

void MoveObject::OnFrame() {
    if (!obj) return;
    const Vec3 vTo = obj->place.LocalPosition() + offset;
    Place().SetLocalPosition({vTo.x, m_fHeight + offset.y, vTo.z});
    Place().SetLocalRotation({});
}
