#include "Script/Match/Action/KXActor.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/reflect/Describe.h"

DESCRIBE(HitterRecordValue)
DESCRIBE(PitcherRecordValue)

namespace {
constexpr float GroundHeight = 0.005f;  // metres: a standing body clears the grass by this
constexpr float RunnerHeight = 0.05f;
constexpr float CorrectionStep = 0.33f;  // metres a tick

bool IsFrozenStep() {  // plays that are resolved without being shown move nobody
    KXGameStepManager* steps = Single::GameStep();
    return steps && steps->IsCurrentStep(eGameStep::SimulAllPlay);
}
}  // namespace

KXActor::KXActor(std::shared_ptr<KXPlayerInfo> info, TeamData* teamData, Network::KXNetworkController* network)
    : m_pInfo(std::move(info)), Network(network) {
    m_pObject = CreateObject(m_pInfo.get(), teamData);
    m_pBody = m_pObject ? m_pObject->GetParts(ePlayerMesh::Body) : nullptr;
    if (m_pInfo) m_tTransform.m_eOrderID = m_pInfo->eOrderID;
}
KXActor::~KXActor() = default;

std::unique_ptr<KXPlayerModel> KXActor::CreateObject(KXPlayerInfo* info, TeamData* teamData) {
    if (!info) {
        LogError("선수정보(PlayerInfo)가 없는 선수를 생성하려고 합니다!!");
        return nullptr;
    }
    auto* card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(info->CardUID);
    if (!card) {
        LogError(Format("기본카드(PlayerCard)가 없는 선수를 생성하려고 합니다.(CardID : {0})", info->CardUID));
        return nullptr;
    }
    info->m_pTeamInfo = teamData;
    info->m_pCardData = card;
    info->m_fBPToHitting = Single::Hard()->GetHitBalancePointOfInitialize(info->GetStatToHitPower());
    auto model = std::make_unique<KXPlayerModel>();
    if (!model->CreatePlayer(info)) return nullptr;
    if (SceneObject* body = model->GetParts(ePlayerMesh::Body)) {
        SceneObject* root = Find("KXPlayers");
        body->SetParent(root ? root : Create("KXPlayers"));
        body->name = info->strPlayerName();
        float scale = info->BodySacale();
        body->place.SetLocalScale({scale, scale, scale});
    }
    return model;
}

bool KXActor::IsOfClass(const KXAction& action, const std::type_info& type) { return typeid(action) == type; }
void KXActor::Install(std::unique_ptr<KXAction> action) {
    if (action) Runtime::Current().Retire(std::exchange(Action, std::move(action)));
    m_pAsDefender = dynamic_cast<KXActionDefender*>(Action.get());
    m_pAsHitter = dynamic_cast<KXActionHitter*>(Action.get());
    Action->SetAction(this);
    Action->SetCtrlMode();
}
void KXActor::ChangeActor(KXActor* replaced) {
    if (replaced && Action) Action->ChangeActor(replaced->Action.get());
}

// ---- place

void KXActor::SetPos(Vec3 pos) {
    m_tTransform.m_vBeforePos = m_tTransform.m_vPos;
    m_tTransform.m_vPos = pos;
}
void KXActor::SetBodyPosition(Vec3 pos) {
    if (m_pBody) m_pBody->place.SetPosition(pos);
}
void KXActor::SetPosition(Vec3 pos, bool, bool keepsHeight, bool keepsBodyHeight) {
    if (IsFrozenStep()) return;
    if (keepsBodyHeight) {
        if (m_pBody && Action && Action->BodyBone)
            pos.y += m_pBody->place.Position().y - Action->BodyBone->Position().y;
        if (pos.y < 0.001f) pos.y = GroundHeight;
    } else {
        pos.y = (keepsHeight ? pos.y : GroundHeight) + m_pInfo->GetRevisionHeight();
    }
    SetPos(pos);
    SetBodyPosition(pos);
}
void KXActor::SetPositionToLeadStep(Vec3 pos) {
    pos.y = m_pInfo->GetRevisionHeight() + RunnerHeight;
    SetPos(pos);
    SetBodyPosition(pos);
}
void KXActor::CheckCollisionAddPostition(Vec3 addPos) {
    constexpr int Walls = 2;  // so many can meet in a corner: there the way along one leads into the next
    Vec3 pos = m_tTransform.m_vPos;
    pos.y = GroundHeight;  // lower, as some bodies stand, the ground itself would be in the way
    addPos.y = 0;
    for (int wall = 0; wall <= Walls; ++wall) {
        const auto hit = Single::Physics()->CheckPlayerCollision(pos, pos + addPos, 0.6f);
        const float into = hit ? -Dot(addPos, hit->normal) : 0;
        if (into <= 0) return SetPosition(pos + addPos);
        addPos += hit->normal * into;  // what goes into the surface is taken off: he slides along it
    }
}
void KXActor::SetRunnerPosition(Vec3 pos, bool afterUTurn) {
    if (IsFrozenStep()) return;
    Vec3 lastMove = m_tTransform.m_vPos - m_tTransform.m_vBeforePos;
    pos.y = m_pInfo->GetRevisionHeight() + RunnerHeight;
    SetPos(pos);
    Vec3 move = m_tTransform.m_vPos - m_tTransform.m_vBeforePos;

    bool turns = !(lastMove == Vec3{}) && !(move == lastMove) && !afterUTurn;
    fZRotate = Clamp(turns ? 15 * KXPhysicsKXT::GetAngleToPosition(move, lastMove, true, false) : 0, 0.0f, 14.0f);
    if (!m_bRotateCheck) {
        m_bRotateCheck = true;
        float lean = m_movementXRotate.GetValue();
        m_movementXRotate.Reset(fZRotate > lean ? 0.1f : 0.5f, lean, fZRotate, EaseKind::Linear, true,
                                Call<&KXActor::EndRotate>(this));
    }
    m_movementXRotate.Update();
    SetBodyPosition(pos);
}
void KXActor::ResetMovementXRotate() {
    m_movementXRotate.Reset(0, 0, 0, EaseKind::Linear, true, Call<&KXActor::EndRotate>(this));
}

void KXActor::SetBodyRotation(Quat rotation) {
    if (m_pBody) m_pBody->place.SetRotation(rotation);
}
void KXActor::SetRotation(Quat rotation, bool isRunner) {
    m_tTransform.m_qRot = Quat{0, rotation.y, 0, rotation.w}.Normalized();
    float lean = m_movementXRotate.GetValue();
    bool leans = isRunner && !std::isnan(lean) && lean != 0;
    SetBodyRotation(leans ? m_tTransform.m_qRot * Quat::Around(Axis::Forward, lean) : m_tTransform.m_qRot);
}
void KXActor::SetRotation(Vec3 direction, bool ignoresTurn) {
    direction.y = 0;
    if (direction.x == 0 && direction.z == 0) return;
    const ActionState* state = Action && !ignoresTurn ? Action->GetStateInfo() : nullptr;
    if (state && state->m_fTurn != 0) direction = (Quat::Around(Axis::Up, state->m_fTurn) * direction).Normalized();
    SetRotation(Quat::Look(direction), false);
}
void KXActor::SetRunnerRotation(Vec3 direction) {
    if (direction.x != 0 || direction.z != 0) SetRotation(Quat::Look(direction.Flat()), true);
}
void KXActor::SetLook(Vec3 lookPos) {
    Vec3 direction = (lookPos - m_tTransform.m_vPos).Flat().Normalized();
    if (!(lookPos == Vec3{}) && !(direction == Vec3{})) SetRotation(direction, false);
}
Vec3 KXActor::GetBeforePosition() const {
    return m_tTransform.m_vBeforePos == Vec3{} ? GetPosition(true) : m_tTransform.m_vBeforePos;
}

// ---- shown or hidden

void KXActor::ToggleActor(eActorType type, bool resetsAction, bool shown) {
    if (!m_pObject) return;
    if (!shown) {
        if (Action) Action->RemoveFlowAction();
        m_pObject->SetActive(false);
        EventToDisable.CallBack();
        return;
    }
    m_eActorType = type;
    m_pObject->ToggleOnTo(type);
    if (resetsAction && Action) Action->ResetAnimToNowState(0);
    EventToEnable.CallBack();
}
void KXActor::ToggleActor(eDefensePosition position, bool shown) {
    eActorType type = position == eDefensePosition::CATCHER   ? eActorType::Catcher
                      : position == eDefensePosition::PITCHER ? eActorType::Pitcher
                                                              : eActorType::Defender;
    ToggleActor(type, true, shown);
}
bool KXActor::IsActiveActor() const { return m_pObject && m_pObject->m_bIsActive; }

void KXActor::SetLayer(std::string_view layer) {
    if (m_pBody) m_pBody->SetLayerDown(LayerNamed(layer));
}

// ---- one tick

void KXActor::FrameMove() {
    if (!Action) return;
    Action->FrameMove();
    SetEyeFlicker();
    if (m_fRunnerRevision > 0) ApplyRunnerRevision();
}
void KXActor::ApplyRunnerRevision() {  // the last step may go a little too far
    AddPosition(m_vRunnerRevision * CorrectionStep);
    m_fRunnerRevision = std::max(m_fRunnerRevision - CorrectionStep, 0.0f);
}
void KXActor::SetEyeFlicker() {
    if (m_pObject && m_pObject->m_bIsActive) m_pObject->Blink(!m_pInfo->bEyeCloseManually);
}
bool KXActor::IsOverPitchCount() const {
    return m_pInfo->m_pCardData && m_pInfo->m_pCardData->Mpt <= RecordToPitcher.iPitchCount;
}
void KXActor::Send(const Network::TcpGroupC2C& packet) {
    if (Network) Network->Send(packet);
}

// ---- not called by the game itself

Vec3 KXActor::GetSyncPos() const {
    return GetDirection() * (m_pInfo->GetStatToRunSpeedOfRunner() * KXPvPMgr::Instance()->GetPingTime());
}
