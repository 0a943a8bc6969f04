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
    KXGameStepManager* pStep = Single::GameStep();
    return pStep && pStep->IsCurrentStep(eGameStep::SimulAllPlay);
}
}  // namespace

KXActor::KXActor(std::shared_ptr<KXPlayerInfo> pInfo, TeamData* pTeam, Network::KXNetworkController* network)
    : m_pInfo(std::move(pInfo)), Network(network) {
    m_pObject = CreateObject(m_pInfo.get(), pTeam);
    m_pBody = m_pObject ? m_pObject->GetParts(ePlayerMesh::Body) : nullptr;
    if (m_pInfo) m_tTransform.m_eOrderID = m_pInfo->eOrderID;
}
KXActor::~KXActor() = default;

std::unique_ptr<KXPlayerModel> KXActor::CreateObject(KXPlayerInfo* pInfo, TeamData* pTeam) {
    if (!pInfo) {
        LogError("선수정보(PlayerInfo)가 없는 선수를 생성하려고 합니다!!");
        return nullptr;
    }
    auto* pCard = TableOf<PlayerCardTable>().Get_BasePlayerCardData(pInfo->CardUID);
    if (!pCard) {
        LogError(Format("기본카드(PlayerCard)가 없는 선수를 생성하려고 합니다.(CardID : {0})", pInfo->CardUID));
        return nullptr;
    }
    pInfo->m_pTeamInfo = pTeam;
    pInfo->m_pCardData = pCard;
    pInfo->m_fBPToHitting = Single::Hard()->GetHitBalancePointOfInitialize(pInfo->GetStatToHitPower());
    auto pModel = std::make_unique<KXPlayerModel>();
    if (!pModel->CreatePlayer(pInfo)) return nullptr;
    if (SceneObject* pBody = pModel->GetParts(ePlayerMesh::Body)) {
        SceneObject* pRoot = Find("KXPlayers");
        pBody->SetParent(pRoot ? pRoot : Create("KXPlayers"));
        pBody->name = pInfo->strPlayerName();
        float fScale = pInfo->BodySacale();
        pBody->place.SetLocalScale({fScale, fScale, fScale});
    }
    return pModel;
}

bool KXActor::IsOfClass(const KXAction& action, const std::type_info& type) { return typeid(action) == type; }
void KXActor::Install(std::unique_ptr<KXAction> pAction) {
    if (pAction) Runtime::Current().Retire(std::exchange(Action, std::move(pAction)));
    m_pAsDefender = dynamic_cast<KXActionDefender*>(Action.get());
    m_pAsHitter = dynamic_cast<KXActionHitter*>(Action.get());
    Action->SetAction(this);
    Action->SetCtrlMode();
}
void KXActor::ChangeActor(KXActor* pOriActor) {
    if (pOriActor && Action) Action->ChangeActor(pOriActor->Action.get());
}

// ---- place

void KXActor::SetPos(Vec3 vPos) {
    m_tTransform.m_vBeforePos = m_tTransform.m_vPos;
    m_tTransform.m_vPos = vPos;
}
void KXActor::SetBodyPosition(Vec3 vPos) {
    if (m_pBody) m_pBody->place.SetPosition(vPos);
}
void KXActor::SetPosition(Vec3 vPos, bool, bool bYPosForce, bool customsetYdirection) {
    if (IsFrozenStep()) return;
    if (customsetYdirection) {
        if (m_pBody && Action && Action->BodyBone)
            vPos.y += m_pBody->place.Position().y - Action->BodyBone->Position().y;
        if (vPos.y < 0.001f) vPos.y = GroundHeight;
    } else {
        vPos.y = (bYPosForce ? vPos.y : GroundHeight) + m_pInfo->GetRevisionHeight();
    }
    SetPos(vPos);
    SetBodyPosition(vPos);
}
void KXActor::SetPositionToLeadStep(Vec3 vPos) {
    vPos.y = m_pInfo->GetRevisionHeight() + RunnerHeight;
    SetPos(vPos);
    SetBodyPosition(vPos);
}
void KXActor::CheckCollisionAddPostition(Vec3 vAddPos) {
    constexpr int Walls = 2;  // so many can meet in a corner: there the way along one leads into the next
    Vec3 vNow = m_tTransform.m_vPos;
    vNow.y = GroundHeight;  // lower, as some bodies stand, the ground itself would be in the way
    vAddPos.y = 0;
    for (int iWall = 0; iWall <= Walls; ++iWall) {
        const auto hit = Single::Physics()->CheckPlayerCollision(vNow, vNow + vAddPos, 0.6f);
        const float fInto = hit ? -Dot(vAddPos, hit->normal) : 0;
        if (fInto <= 0) return SetPosition(vNow + vAddPos);
        vAddPos += hit->normal * fInto;  // what goes into the surface is taken off: he slides along it
    }
}
void KXActor::SetRunnerPosition(Vec3 vPos, bool bPass) {
    if (IsFrozenStep()) return;
    Vec3 vPrev = m_tTransform.m_vPos - m_tTransform.m_vBeforePos;
    vPos.y = m_pInfo->GetRevisionHeight() + RunnerHeight;
    SetPos(vPos);
    Vec3 vMove = m_tTransform.m_vPos - m_tTransform.m_vBeforePos;

    bool bTurns = !(vPrev == Vec3{}) && !(vMove == vPrev) && !bPass;
    fZRotate = Clamp(bTurns ? 15 * KXPhysicsKXT::GetAngleToPosition(vMove, vPrev, true, false) : 0, 0.0f, 14.0f);
    if (!m_bRotateCheck) {
        m_bRotateCheck = true;
        float fLean = m_movementXRotate.GetValue();
        m_movementXRotate.Reset(fZRotate > fLean ? 0.1f : 0.5f, fLean, fZRotate, EaseKind::Linear, true,
                                Call<&KXActor::EndRotate>(this));
    }
    m_movementXRotate.Update();
    SetBodyPosition(vPos);
}
void KXActor::ResetMovementXRotate() {
    m_movementXRotate.Reset(0, 0, 0, EaseKind::Linear, true, Call<&KXActor::EndRotate>(this));
}

void KXActor::SetBodyRotation(Quat qRotation) {
    if (m_pBody) m_pBody->place.SetRotation(qRotation);
}
void KXActor::SetRotation(Quat qRotation, bool bRunner) {
    m_tTransform.m_qRot = Quat{0, qRotation.y, 0, qRotation.w}.Normalized();
    float fLean = m_movementXRotate.GetValue();
    bool bLeans = bRunner && !std::isnan(fLean) && fLean != 0;
    SetBodyRotation(bLeans ? m_tTransform.m_qRot * Quat::Around(Axis::Forward, fLean) : m_tTransform.m_qRot);
}
void KXActor::SetRotation(Vec3 vDirection, bool bTrunNotCheck) {
    vDirection.y = 0;
    if (vDirection.x == 0 && vDirection.z == 0) return;
    const ActionState* pState = Action && !bTrunNotCheck ? Action->GetStateInfo() : nullptr;
    if (pState && pState->m_fTurn != 0)
        vDirection = (Quat::Around(Axis::Up, pState->m_fTurn) * vDirection).Normalized();
    SetRotation(Quat::Look(vDirection), false);
}
void KXActor::SetRunnerRotation(Vec3 vDirection) {
    if (vDirection.x != 0 || vDirection.z != 0) SetRotation(Quat::Look(vDirection.Flat()), true);
}
void KXActor::SetLook(Vec3 vLookPos) {
    Vec3 vDirection = (vLookPos - m_tTransform.m_vPos).Flat().Normalized();
    if (!(vLookPos == Vec3{}) && !(vDirection == Vec3{})) SetRotation(vDirection, false);
}
Vec3 KXActor::GetBeforePosition() const {
    return m_tTransform.m_vBeforePos == Vec3{} ? GetPosition(true) : m_tTransform.m_vBeforePos;
}

// ---- shown or hidden

void KXActor::ToggleActor(eActorType eType, bool bResetAction, bool bToggle) {
    if (!m_pObject) return;
    if (!bToggle) {
        if (Action) Action->RemoveFlowAction();
        m_pObject->SetActive(false);
        EventToDisable.CallBack();
        return;
    }
    m_eActorType = eType;
    m_pObject->ToggleOnTo(eType);
    if (bResetAction && Action) Action->ResetAnimToNowState(0);
    EventToEnable.CallBack();
}
void KXActor::ToggleActor(eDefensePosition ePosition, bool bToggle) {
    eActorType eType = ePosition == eDefensePosition::CATCHER   ? eActorType::Catcher
                       : ePosition == eDefensePosition::PITCHER ? eActorType::Pitcher
                                                                : eActorType::Defender;
    ToggleActor(eType, true, bToggle);
}
bool KXActor::IsActiveActor() const { return m_pObject && m_pObject->m_bIsActive; }

void KXActor::SetLayer(std::string_view strLayer) {
    if (m_pBody) m_pBody->SetLayerDown(LayerNamed(strLayer));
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
