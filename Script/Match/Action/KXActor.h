#pragma once
// One player on the field: his card, his side, his body, what he does, and where he stands. Match logic reads and
// writes the logical place; the body follows it.
#include "Script/Framework/KXEvent.h"
#include "Script/Match/Action/ActorRecords.h"
#include "Script/Match/Engine/KXMovement.h"
#include "Script/Match/Engine/KXTransform.h"

class KXAction;
class KXActionDefender;
class KXActionHitter;
class KXPlayerInfo;
class KXPlayerModel;
class KXTeam;
struct TeamData;
namespace Network {
class KXNetworkController;
struct TcpGroupC2C;
}  // namespace Network

class KXActor : public Tracked {
public:
    KXActor(std::shared_ptr<KXPlayerInfo> pInfo, TeamData* pTeam, Network::KXNetworkController* network);
    ~KXActor() override;

    std::unique_ptr<KXPlayerModel> CreateObject(KXPlayerInfo* pInfo, TeamData* pTeam);
    void ChangeActor(KXActor* pOriActor);  // takes over what the other's action holds

    // The action by class. One of that very class is kept and bound again; any other is retired.
    template<class T> T* SetAction() {
        const KXAction* pOld = Action.get();
        Install(pOld && IsOfClass(*pOld, typeid(T)) ? nullptr : std::make_unique<T>());
        return static_cast<T*>(Action.get());
    }
    template<class T> T* GetAction() const {
        if constexpr (std::is_same_v<T, KXActionDefender>) {
            return m_pAsDefender;
        } else if constexpr (std::is_same_v<T, KXActionHitter>) {
            return m_pAsHitter;
        } else {
            return dynamic_cast<T*>(Action.get());
        }
    }
    template<class T> bool IsAction() const { return GetAction<T>() != nullptr; }

    // ---- place
    void SetPosition(Vec3 vPos, bool bRunner = false, bool bYPosForce = false, bool customsetYdirection = false);
    void SetPos(Vec3 vPos);
    void SetBodyPosition(Vec3 vPos);
    void AddPosition(Vec3 vAddPos) { SetPosition(m_tTransform.m_vPos + vAddPos); }
    void CheckCollisionAddPostition(Vec3 vAddPos);
    void SetPositionToLeadStep(Vec3 vPos);
    void AddPositionToLeadStep(Vec3 vAddPos) { SetPositionToLeadStep(m_tTransform.m_vPos + vAddPos); }
    void SetRunnerPosition(Vec3 vPos, bool bPass = false);  // leans into a turn
    void ResetMovementXRotate();
    void EndRotate() { m_bRotateCheck = false; }

    void SetRotation(Quat qRotation, bool bRunner = false);
    void SetRotation(Vec3 vDirection, bool bTrunNotCheck);
    void SetRunnerRotation(Vec3 vDirection);
    void SetEulerRotation(Vec3 vRotate) { SetRotation(Quat::Euler(vRotate), false); }
    void SetBodyRotation(Quat qRotation);
    void SetLook(Vec3 vLookPos);

    Vec3 GetPosition(bool bYZero = false) const { return bYZero ? m_tTransform.m_vPos.Flat() : m_tTransform.m_vPos; }
    Vec3 GetBeforePosition() const;
    Quat GetRotation() const { return m_tTransform.m_qRot; }
    Vec3 GetDirection() const { return m_tTransform.m_qRot * Axis::Forward; }
    Vec3 GetDirectionToTarget(Vec3 vTarget) const { return (vTarget - GetPosition(true)).Normalized(); }

    // ---- shown or hidden; a hidden actor's action stands still
    void ToggleActor(eActorType eType, bool bResetAction, bool bToggle);
    void ToggleActor(eActorType eType, bool bToggle) { ToggleActor(eType, true, bToggle); }
    void ToggleActor(eDefensePosition ePosition, bool bToggle);
    bool IsActiveActor() const;
    void SetHUD(bool bIsActive) { m_bIsActiveToHUD = bIsActive; }  // his display follows
    bool IsActiveHUD() const { return m_bIsActiveToHUD && IsActiveActor(); }
    void SetLayer(std::string_view strLayer);

    void FrameMove();
    void SetEyeFlicker();
    bool IsOverPitchCount() const;
    void Send(const Network::TcpGroupC2C& packet);

    SceneObject* Body() const { return m_pBody; }
    KXPlayerInfo* Info() const { return m_pInfo.get(); }
    KXPlayerModel* Model() const { return m_pObject.get(); }

    std::shared_ptr<KXPlayerInfo> m_pInfo;
    Ref<KXTeam> Team;
    std::unique_ptr<KXPlayerModel> m_pObject;
    std::unique_ptr<KXAction> Action;
    bool IsEnterGround = false, IsPitcherEnterGround = false;
    HitterRecordValue RecordToHitter;
    PitcherRecordValue RecordToPitcher;
    KXTransform m_tTransform;
    Vec3 m_vBeforeUpdatePos, m_vNextPos;  // the move of a state that goes from position to position
    eActorType m_eActorType = eActorType::None;
    bool m_bIsActiveToHUD = false;
    Vec3 m_vRunnerRevision;       // direction of a correction still to go
    float m_fRunnerRevision = 0;  // and its distance
    KXEvent<> EventToEnable, EventToDisable;
    float fZRotate = 0;  // lean to reach, 0 to 14 degrees
    bool m_bRotateCheck = false;
    KXMovement m_movementXRotate;
    Network::KXNetworkController* Network = nullptr;

private:
    void Install(std::unique_ptr<KXAction> pAction);  // none: the one that he has
    static bool IsOfClass(const KXAction& action, const std::type_info& type);
    void ApplyRunnerRevision();

    SceneObject* m_pBody = nullptr;
    // The action, when it is of that class. They are asked for many times a tick, too often for a dynamic_cast.
    KXActionDefender* m_pAsDefender = nullptr;
    KXActionHitter* m_pAsHitter = nullptr;

public:
    // Not called by the game itself.
    Vec3 GetBeforeDirectionToTarget(Vec3 vTarget) const { return (vTarget - GetBeforePosition()).Normalized(); }
    Vec3 GetSyncPos() const;  // how far he faces ahead in one ping
    Transform* tBody() const { return m_pBody ? &m_pBody->place : nullptr; }
};
