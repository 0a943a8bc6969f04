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
    KXActor(std::shared_ptr<KXPlayerInfo> info, TeamData* teamData, Network::KXNetworkController* network);
    ~KXActor() override;

    std::unique_ptr<KXPlayerModel> CreateObject(KXPlayerInfo* info, TeamData* teamData);
    void ChangeActor(KXActor* replaced);  // takes over what the other's action holds

    // The action by class. One of that very class is kept and bound again; any other is retired.
    template<class T> T* SetAction() {
        const KXAction* old = Action.get();
        Install(old && IsOfClass(*old, typeid(T)) ? nullptr : std::make_unique<T>());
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
    // Stands him on the ground, unless a height is kept; isRunner changes nothing.
    void SetPosition(Vec3 pos, bool isRunner = false, bool keepsHeight = false, bool keepsBodyHeight = false);
    void SetPos(Vec3 pos);  // the logical place alone
    void SetBodyPosition(Vec3 pos);
    void AddPosition(Vec3 addPos) { SetPosition(m_tTransform.m_vPos + addPos); }
    void CheckCollisionAddPostition(Vec3 addPos);
    void SetPositionToLeadStep(Vec3 pos);
    void AddPositionToLeadStep(Vec3 addPos) { SetPositionToLeadStep(m_tTransform.m_vPos + addPos); }
    void SetRunnerPosition(Vec3 pos, bool afterUTurn = false);  // leans into a turn
    void ResetMovementXRotate();
    void EndRotate() { m_bRotateCheck = false; }

    void SetRotation(Quat rotation, bool isRunner = false);
    void SetRotation(Vec3 direction, bool ignoresTurn);
    void SetRunnerRotation(Vec3 direction);
    void SetEulerRotation(Vec3 rotate) { SetRotation(Quat::Euler(rotate), false); }
    void SetBodyRotation(Quat rotation);
    void SetLook(Vec3 lookPos);

    Vec3 GetPosition(bool isFlat = false) const { return isFlat ? m_tTransform.m_vPos.Flat() : m_tTransform.m_vPos; }
    Vec3 GetBeforePosition() const;
    Quat GetRotation() const { return m_tTransform.m_qRot; }
    Vec3 GetDirection() const { return m_tTransform.m_qRot * Axis::Forward; }
    Vec3 GetDirectionToTarget(Vec3 target) const { return (target - GetPosition(true)).Normalized(); }

    // ---- shown or hidden; a hidden actor's action stands still
    void ToggleActor(eActorType type, bool resetsAction, bool shown);
    void ToggleActor(eActorType type, bool shown) { ToggleActor(type, true, shown); }
    void ToggleActor(eDefensePosition position, bool shown);
    bool IsActiveActor() const;
    void SetHUD(bool isActive) { m_bIsActiveToHUD = isActive; }  // his display follows
    bool IsActiveHUD() const { return m_bIsActiveToHUD && IsActiveActor(); }
    void SetLayer(std::string_view layer);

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
    void Install(std::unique_ptr<KXAction> action);  // none: the one that he has
    static bool IsOfClass(const KXAction& action, const std::type_info& type);
    void ApplyRunnerRevision();

    SceneObject* m_pBody = nullptr;
    // The action, when it is of that class. They are asked for many times a tick, too often for a dynamic_cast.
    KXActionDefender* m_pAsDefender = nullptr;
    KXActionHitter* m_pAsHitter = nullptr;

public:
    // Not called by the game itself.
    Vec3 GetBeforeDirectionToTarget(Vec3 target) const { return (target - GetBeforePosition()).Normalized(); }
    Vec3 GetSyncPos() const;  // how far he faces ahead in one ping
    Transform* tBody() const { return m_pBody ? &m_pBody->place : nullptr; }
};
