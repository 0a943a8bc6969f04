#include "Script/Match/Action/KXAction.h"

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/EventManager.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/PvpLog.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

KXAction::KXAction() = default;
KXAction::~KXAction() {
    if (!EventManager::IsNull())
        EventManager::Instance().RemoveHandler<OnChangeStepEvent>(Call<&KXAction::StepChecker>(this));
}

// ---- binding

bool KXAction::SetAction(KXActor* pActor) {
    if (!pActor) {
        LogError("파라미터 디버그필요!! 선수 액션 설정에 필요한 정보가 없습니다.!!");
        return false;
    }
    Actor = pActor;
    SceneObject* pBody = Body();
    m_pAnimation = pBody ? pBody->Get<ClipPlayer>() : nullptr;
    Initialize();

    if (pBody) {
        auto Bone = [pBody](std::string_view strName) {
            SceneObject* pBone = pBody->Below(strName);
            return &(pBone ? pBone : pBody)->place;
        };
        HandBone = Bone("Bip01 Prop1");
        HandBoneSpine1 = Bone("Bip01 Spine1");
        BodyBone = Bone("Bip01");
        LFingerBone = Bone("Bip01 L Finger1");
        RFingerBone = Bone("Bip01 R Finger1");
        LFootBone = Bone("f_L_Foot");
        RFootBone = Bone("f_R_Foot");
    }
    SetActionTable();

    pActor->EventToEnable.Clear();
    pActor->EventToDisable.Clear();
    pActor->EventToEnable.Add(Call<&KXAction::OnEventToEnable>(this));
    pActor->EventToDisable.Add(Call<&KXAction::OnEventToDisable>(this));
    PreLoadAnimations();
    return true;
}

void KXAction::Initialize() {
    TimeScale = 1;
    m_iStateID = 0;
    m_iBeforeStateID = -1;
    m_bIsPause = false;
    EventManager::Instance().RemoveHandler<OnChangeStepEvent>(Call<&KXAction::StepChecker>(this));
    EventManager::Instance().AddHandler<OnChangeStepEvent>(Call<&KXAction::StepChecker>(this));
}

std::string KXAction::ToClip(const StateRow& row) const {
    return ClipOfHand(row.clip, Info() && Info()->IsThrowingLeft());
}

void KXAction::SetActionTable() {
    struct Old : Tracked {
        std::vector<StateSlot> listSlot;
    };
    auto pOld = std::make_unique<Old>();  // one of the states may be in its handler
    pOld->listSlot = std::move(m_dicState);
    Runtime::Current().Retire(std::move(pOld));
    m_dicState.clear();
    m_dicState.reserve(States().size());
    ActionStatesForPreLoad.clear();
    m_fRunClipSpeed = Info() ? Info()->GetStatToRunSpeedOfRunner() / 7 : 1;
    for (const StateRow& row : States())
        if (!row.absent) CreateState(row);
}

void KXAction::CreateState(const StateRow& row) {
    const auto index = static_cast<size_t>(row.id);
    if (index >= m_dicState.size()) m_dicState.resize(index + 1);
    m_dicState[index] = {&row, nullptr};
}

std::unique_ptr<ActionState> KXAction::MakeState(const StateRow& row) const {
    auto pState = std::make_unique<ActionState>();
    pState->pRow = &row;
    pState->m_iStateID = row.id;
    pState->m_strAnimClip = ToClip(row);
    pState->pClip = Clips().Find(pState->m_strAnimClip);
    if (!pState->pClip) LogOnce(Level::Error, Format("애니메이션이 없답니다(ClipName : {0})", pState->m_strAnimClip));
    pState->iMaxFrame = pState->pClip ? pState->pClip->frames : 0;
    pState->bHasSounds = TableOf<AnimationSoundTable>().m_Data->Has(pState->m_strAnimClip);
    pState->bHasEffects = TableOf<AnimationEffectTable>().m_Data->Has(pState->m_strAnimClip);
    pState->m_fTimeScale = GetAnimSpeed(pState->m_strAnimClip);
    pState->m_eUpdatetype = row.update;
    pState->m_bAniPass = row.aniPass;
    pState->YdirectionModify = row.keepHeight;
    pState->m_vHeadRotate = row.head;
    pState->m_fTurn = row.turn;
    pState->m_fBeforeEndOfInterpolation = row.endEarly;
    return pState;
}

void KXAction::PreLoadAnimations() {
    for (int iState : ActionStatesForPreLoad)
        if (ActionState* pState = GetStateInfo(iState)) AddClip(pState->m_strAnimClip);
}

void KXAction::SetCtrlMode() {
    SetDefenderCtrlMode();
    SetHitterCtrlMode();
}
namespace {
eActionCtrlMode ModeOfSide(bool bUserDecides) {
    const KXHardKXT* pHard = Single::Hard();
    if (pHard->IsRealPvPMode()) return bUserDecides ? eActionCtrlMode::PvPMN : eActionCtrlMode::PvPAI;
    return pHard->IsSinglePvPMode() ? eActionCtrlMode::PvPMN : eActionCtrlMode::Single;
}
}  // namespace
void KXAction::SetDefenderCtrlMode() { m_eDefenderCtrlMode = ModeOfSide(!Single::Engine()->IsAttackToUser()); }
void KXAction::SetHitterCtrlMode() { m_eHitterCtrlMode = ModeOfSide(Single::Engine()->IsAttackToUser()); }

// ---- one tick

ActionState* KXAction::GetStateInfo(int iStateID) const {
    auto index = static_cast<size_t>(iStateID);
    if (index >= m_dicState.size()) return nullptr;
    const StateSlot& slot = m_dicState[index];
    if (!slot.pState && slot.pRow) slot.pState = MakeState(*slot.pRow);
    return slot.pState.get();
}

void KXAction::FrameMove() {
    if (m_bIsPause || !IsActive()) return;
    ActionState* pState = GetStateInfo();
    if (!pState) return;
    ResetTic();
    m_iCurFixedTic = ++pState->m_iFixedTic;
    UpdateFrames(pState);
    if (pState->m_eUpdatetype != eStateUpdate::POSITION) {
        AnimMovePos();
    } else {
        InterpolatePosition(pState);
    }
    UpdateToState(pState);
}

void KXAction::FillFrames(int iBefore, int iNow, int iMax) {
    FramsLast.clear();
    if (iBefore < iNow) {
        for (int i = iBefore + 1; i <= std::min(iMax, iNow); ++i) FramsLast.push_back(i);
    } else if (iBefore > iNow) {  // the clip has wrapped
        for (int i = iBefore + 1; i <= iMax; ++i) FramsLast.push_back(i);
        for (int i = 0; i <= iNow; ++i) FramsLast.push_back(i);
    }
}

bool KXAction::UpdateFrames(ActionState* pState) {
    int iMax = pState->iMaxFrame;
    if (m_pAnimation) {
        pState->m_iBeforeFrame = pState->m_iFrame;
        pState->m_iFrame = IsEndAnim() ? iMax : GetFrame();
        FillFrames(pState->m_iBeforeFrame, pState->m_iFrame, iMax);
        return true;
    }
    FramsLast.clear();
    if (!pState->pClip || (pState->pClip->wrap != Wrap::Loop && GetAnimPlayCountFromTic() > 0)) return false;
    pState->m_iBeforeFrameFromTic = pState->m_iFrameFromTic;
    pState->m_iFrameFromTic = GetFrameFromTic();
    FillFrames(pState->m_iBeforeFrameFromTic, pState->m_iFrameFromTic, iMax);
    return true;
}

void KXAction::PlayAnimationEvents(const ActionState* pState, bool bSound) {
    if (!(bSound ? pState->bHasSounds : pState->bHasEffects)) return;
    int iStateID = m_iStateID;
    for (size_t i = 0; i < FramsLast.size() && m_iStateID == iStateID; ++i) {
        int iFrame = FramsLast[i];
        if (bSound) {
            if (auto* pSounds = TableOf<AnimationSoundTable>().GetAnimationSound(pState->m_strAnimClip, iFrame))
                for (const AnimationSoundData* pCue : *pSounds)
                    Single::Sound()->PlayOneShotSoundEffect(pCue->SoundKey, Body(), 1);
        } else if (auto* pEffects = TableOf<AnimationEffectTable>().GetAnimationEffect(pState->m_strAnimClip, iFrame)) {
            for (const AnimationEffectData* pCue : *pEffects) {
                if (pCue->Play) {
                    Single::Effect()->PlayCommonEffect(pCue->EffectKey, Body());
                } else {
                    Single::Effect()->StopCommonEffect(pCue->EffectKey, Body());
                }
            }
        }
    }
}

void KXAction::UpdateToState(ActionState* pState) {
    const StateRow& row = *pState->pRow;
    const int iStateID = m_iStateID;
    auto IsCurrent = [&] { return m_iStateID == iStateID; };
    auto RunFrames = [&] {
        if (!row.frame) return true;
        for (size_t i = 0; i < FramsLast.size() && IsCurrent(); ++i) {
            m_iLastUpdateFrame = FramsLast[i];
            (this->*row.frame)(iStateID, m_iLastUpdateFrame);
        }
        return IsCurrent();
    };

    PlayAnimationEvents(pState, true);
    PlayAnimationEvents(pState, false);

    if (!m_FlowActions.empty()) {
        // An empty entry keeps its place: the action may put another queue in place of the one that it stands in.
        FlowActionDelegate pFlow = std::exchange(m_FlowActions.front(), {});
        const bool bDone = pFlow(iStateID), bSameQueue = !m_FlowActions.empty() && !m_FlowActions.front();
        if (bSameQueue && bDone) m_FlowActions.erase(m_FlowActions.begin());
        if (bSameQueue && !bDone) m_FlowActions.front() = std::move(pFlow);
        if (!IsCurrent()) return;
    }
    if (m_OnFixedCommon && !(this->*m_OnFixedCommon)(iStateID)) return;
    if (!RunFrames()) return;
    if (row.fixed) {
        (this->*row.fixed)(iStateID);
        if (!IsCurrent()) return;
    }
    if (!IsEndOfTic(pState)) return;

    // The end of the clip: effects that belong to it, then the frames that no tick has handed on yet. When the clip has
    // wrapped there are none.
    const bool bWrapped = pState->m_iFrame < pState->m_iBeforeFrame;
    FramsLast.assign(1, -1);
    PlayAnimationEvents(pState, false);
    if (!bWrapped) {
        FillFrames(std::min(m_iLastUpdateFrame, pState->iMaxFrame), pState->iMaxFrame, pState->iMaxFrame - 1);
        if (!RunFrames()) return;
    }
    const int iReached = bWrapped ? pState->iMaxFrame : pState->m_iFrame;
    if (row.end) (this->*row.end)(iStateID, pState->m_iBeforeFrame);
    if (IsCurrent()) return;
    FillFrames(iReached, pState->iMaxFrame, pState->iMaxFrame - 1);  // an early end has cut these off
    PlayAnimationEvents(pState, false);
}

bool KXAction::IsEndOfTic(const ActionState* pState) const {
    if (IsEndAnim() || pState->m_iFrame < pState->m_iBeforeFrame) return true;
    if (pState->m_fBeforeEndOfInterpolation == 0) return false;
    auto fMax = static_cast<float>(pState->iMaxFrame);
    int iEarly = ToInt(fMax - pState->m_fBeforeEndOfInterpolation * fMax);
    return std::any_of(FramsLast.begin(), FramsLast.end(), [=](int iFrame) { return iFrame >= iEarly; });
}

// ---- movement

void KXAction::AnimMovePos() {
    ActionState* pState = GetStateInfo();
    if (!Actor || !pState || !pState->IsAnimMoveInfo() || IsEndAnim()) return;
    float fFrame = GetAnimPlayBack(m_iStateID) * GetAnimMaxPlayTime(m_iStateID) *
                   static_cast<float>(Single::Timer()->GetAnimationFramePerSecond());
    int iLast = pState->GetCntToAnimMoveInfo() - 1;
    int iFrom = Clamp(ToInt(fFrame), 0, iLast);
    Vec3 vFrom = pState->GetAnimMovePos(iFrom), vTo = pState->GetAnimMovePos(std::min(iFrom + 1, iLast));
    Vec3 vTarget = vFrom + (vTo - vFrom) * std::fmod(fFrame, 1.0f);
    Vec3 vDelta = vTarget - pState->m_vAccumPos;
    pState->m_vAccumPos = vTarget;
    // The tracks are made for a body that faces home plate from the mound.
    float fTurn = KXPhysicsKXT::GetRadianToPositon(-Axis::Forward, Actor->GetDirection());
    float fCos = Cos(fTurn), fSin = Sin(fTurn);
    Actor->CheckCollisionAddPostition({vDelta.x * fCos + vDelta.z * fSin, vDelta.y, vDelta.z * fCos - vDelta.x * fSin});
}

void KXAction::InterpolatePosition(const ActionState* pState) {
    // One tick is one step of the move, so the actor stands at its end.
    if (Actor) Actor->SetPosition(Actor->m_vNextPos, false, false, pState->YdirectionModify);
}

// ---- states

// The developers' log follows the batting side and the fielder who holds the ball.
static void LogState(const KXActor& actor, const StateRow& state) {
    const auto* fielder = actor.GetAction<KXActionDefender>();
    if (!fielder || fielder->IsHaveBall())
        PvpLog::SetPvpPack(Format("{0}/{1}", state.name, actor.Info()->strPlayerName()));
}

void KXAction::ChangeToState(int iStateID, float fFadeValue) {
    ActionState* pNew = GetStateInfo(iStateID);
    if (!pNew || iStateID == m_iStateID) return;
    if (Actor && PvpLog::IsPvPLogWrite()) LogState(*Actor, *pNew->pRow);
    ActionState* pOld = GetStateInfo();
    auto CallOld = [&](StateRow::Event StateRow::*column) {
        if (pOld && pOld->pRow->*column) (this->*(pOld->pRow->*column))(iStateID, pOld->m_iFrame);
    };
    auto CallNew = [&](StateRow::Event StateRow::*column) {
        if (pNew->pRow->*column) (this->*(pNew->pRow->*column))(iStateID, pNew->m_iFrame);
    };
    const int iOldID = m_iStateID;  // handlers still see the old id

    CallOld(&StateRow::beforeExit);
    pNew->InitToValue();
    m_vRatioMove = 1;
    if (Actor) {
        m_vPosOrigin = Actor->GetPosition();
        m_vDirectionOrigin = Actor->GetDirection();
    }
    CallNew(&StateRow::enterAni);
    SetAnimation(pNew, fFadeValue);
    CallOld(&StateRow::exit);
    if (Actor) Actor->m_vBeforeUpdatePos = Actor->GetPosition();
    CallNew(&StateRow::enter);
    m_iBeforeStateID = iOldID;
    m_iStateID = iStateID;
}

// ---- clips

void KXAction::SetAnimation(ActionState* pState, float fFadeValue) {
    if (!pState || pState->m_bAniPass) return;
    if (ActionState* pNow = GetStateInfo(); pNow && pNow->pRow->change)
        (this->*pNow->pRow->change)(pState->m_iStateID, 0);
    ChangeToAnimation(pState->m_strAnimClip, fFadeValue);
    pState->InitToValue();
    if (m_bIsPause) TimeScale = 0;
    SetAnimSpeed(pState->m_iStateID, TimeScale);
    pState->SetAnimMovePos();
}
void KXAction::ChangeToAnimation(std::string_view strClip, float fFadeValue) {
    if (m_pAnimation && GetStateInfo()) m_pAnimation->CrossFade(strClip, fFadeValue);
}
void KXAction::SetDirectAnimation(std::string_view strClip) {
    if (!m_pAnimation) return;
    m_iStateID = -1;
    m_pAnimation->CrossFade(strClip, 0);
}
void KXAction::BlendAnimation(const std::vector<MotionInfo>& listMotion) {
    if (!m_pAnimation || !GetStateInfo() || listMotion.empty()) return;
    if (ActionState* pFirst = GetStateInfo(listMotion.front().eState))
        m_pAnimation->CrossFade(pFirst->m_strAnimClip, 0.5f);
    for (const MotionInfo& motion : listMotion)
        if (ActionState* pState = GetStateInfo(motion.eState))
            m_pAnimation->Blend(pState->m_strAnimClip, motion.fRatio, 0.3f);
}
bool KXAction::AddClip(std::string_view strClip) {
    if (!m_pAnimation || m_pAnimation->Has(strClip)) return true;
    if (m_pAnimation->Add(strClip)) return true;
    LogOnce(Level::Error, Format("애니메이션이 없답니다(ClipName : {0})", strClip));
    return false;
}

ClipState* KXAction::PlayingClip(const ActionState* pState) const {
    if (!m_pAnimation || !pState || !pState->pClip) return nullptr;
    if (!pState->pPlaying) pState->pPlaying = m_pAnimation->State(pState->m_strAnimClip);
    return pState->pPlaying;
}
float& KXAction::LatestAnimationSpeed(const Clip* pClip) {
    for (auto& [pKnown, fSpeed] : m_LatestAnimationSpeed)
        if (pKnown == pClip) return fSpeed;
    return m_LatestAnimationSpeed.emplace_back(pClip, 1.0f).second;
}

float KXAction::GetAnimSpeed(std::string_view strClip) const {
    for (std::string_view strRun : {"Run_Normal", "run_nomal", "run_spurt"})
        if (strClip.find(strRun) != std::string_view::npos) return m_fRunClipSpeed;
    return 1;
}
void KXAction::SetAnimSpeed(int iStateID, float fSpeed) {
    ActionState* pState = GetStateInfo(iStateID);
    ClipState* pClip = PlayingClip(pState);
    if (!pClip) return;
    LatestAnimationSpeed(pState->pClip) = fSpeed;
    pClip->speed = fActionSpeedRatio * pState->m_fTimeScale * Single::Timer()->GameSpeed() * fSpeed;
    if (fSpeed == 0) {
        m_pAnimation->Sample();
    } else if (!pClip->Playing()) {
        float fKept = pClip->speed;
        m_pAnimation->Play(pState->m_strAnimClip);
        pClip->speed = fKept;
    }
}
void KXAction::ModifyAnimSpeed() {
    ActionState* pState = GetStateInfo();
    ClipState* pClip = PlayingClip(pState);
    if (!pClip) return;
    float fSpeed = LatestAnimationSpeed(pState->pClip);
    pClip->speed = fActionSpeedRatio * pState->m_fTimeScale * Single::Timer()->GameSpeed() * fSpeed;
    if (fSpeed == 0) m_pAnimation->Sample();
}
void KXAction::ControlActionSpeed(float fRatio) {
    if (fRatio == fActionSpeedRatio) return;
    fActionSpeedRatio = fRatio;
    ModifyAnimSpeed();
}
void KXAction::SetPlayToSample(int iStateID, float fTime) {
    ActionState* pState = GetStateInfo(iStateID);
    if (!m_pAnimation || !pState || !AddClip(pState->m_strAnimClip)) return;
    if (iStateID != m_iStateID) {
        m_iStateID = iStateID;
        m_pAnimation->Play(pState->m_strAnimClip);
    }
    pState->m_iFixedTic = Single::Timer()->GetFixedTicToSec(fTime);
    if (ClipState* pClip = PlayingClip(pState)) pClip->time = fTime;
    m_pAnimation->Sample();
}
void KXAction::Pause(bool bPause) {
    ActionState* pState = GetStateInfo();
    if (!m_pAnimation || !pState) return;
    m_bIsPause = bPause;
    ClipState* pClip = PlayingClip(pState);
    if (!pClip) return;
    if (bPause) {
        pState->m_fPauseTime = pClip->time;
    } else {
        pClip->time = pState->m_fPauseTime;
    }
    TimeScale = pClip->speed = bPause ? 0.0f : 1.0f;  // resuming leaves the plain speed until the next change
}

// ---- timing

float KXAction::GetAnimMaxPlayTime(int iStateID) const {
    const ActionState* pState = GetStateInfo(iStateID);
    return pState && pState->pClip ? pState->pClip->length : 0;
}
int KXAction::GetMaxFrame(int iStateID) const {
    const ActionState* pState = GetStateInfo(iStateID);
    return pState ? pState->iMaxFrame : 0;
}
int KXAction::GetMaxTic(int iStateID) const { return Single::Timer()->GetFixedTicToAnimFrame(GetMaxFrame(iStateID)); }
float KXAction::GetAnimPlayBack(int iStateID) const {
    const ActionState* pState = GetStateInfo(iStateID);
    const ClipState* pClip = PlayingClip(pState);
    if (!pClip) return 0;
    float fPart = pClip->NormalizedTime();
    if (!pClip->Playing() || (pState->pClip->wrap != Wrap::Loop && fPart > 1)) return 1;
    return fPart - std::floor(fPart);
}
int KXAction::GetFrame(int iStateID) const { return Single::Timer()->GetAnimFrameToSec(GetAnimPlayTime(iStateID)); }
int KXAction::GetTicToLeft() const { return Single::Timer()->GetFixedTicToAnimFrame(GetFrameToLeft()); }
int KXAction::GetFrameToFixedTic(int iTic) const { return Single::Timer()->GetAnimFrameToFixedTic(iTic); }
float KXAction::GetAnimPlayBackFromTic(int iStateID) const {
    const ActionState* pState = GetStateInfo(iStateID);
    if (!pState || pState->iMaxFrame == 0) return 0;
    return static_cast<float>(GetFrameToFixedTic(pState->m_iFixedTic) % pState->iMaxFrame) /
           static_cast<float>(pState->iMaxFrame);
}
int KXAction::GetFrameFromTic(int iStateID) const {
    return Single::Timer()->GetAnimFrameToSec(GetAnimPlayTimeFromTic(iStateID));
}
int KXAction::GetAnimPlayCountFromTic(int iStateID) const {
    const ActionState* pState = GetStateInfo(iStateID);
    return !pState || pState->iMaxFrame == 0 ? 0 : GetFrameToFixedTic(pState->m_iFixedTic) / pState->iMaxFrame;
}
float KXAction::GetInterpolation(int iStateID) const {
    const ActionState* pState = GetStateInfo(iStateID);
    return pState ? pState->m_fBeforeEndOfInterpolation : 0;
}
bool KXAction::IsEndAnim(int iStateID) const {
    const ActionState* pState = GetStateInfo(iStateID);
    if (!pState) return false;
    if (!pState->pClip) return true;
    if (pState->pClip->wrap == Wrap::Loop) return false;
    if (!m_pAnimation) return GetAnimPlayCountFromTic(iStateID) > 0;
    const ClipState* pClip = PlayingClip(pState);
    if (!pClip) return true;
    bool bClamps = pState->pClip->wrap == Wrap::ClampForever && pClip->wrap == Wrap::ClampForever;
    return bClamps ? pClip->NormalizedTime() >= 1 : !pClip->Playing();
}
bool KXAction::IsLoopAnim() const {
    const ActionState* pState = GetStateInfo();
    return pState && pState->pClip && pState->pClip->wrap == Wrap::Loop;
}

// ---- flow actions and triggers

void KXAction::AddTrigger(TriggerType type_trigger, std::vector<eGameStep> steps, DoActionFunc dofuction) {
    if (!steps.empty() && dofuction) mTriggerTable.push_back({type_trigger, std::move(steps), std::move(dofuction)});
}
bool KXAction::IsCurrentAction() const { return Actor && Actor->Action.get() == this; }
void KXAction::StepChecker(const OnChangeStepEvent& evt) {
    if (KXSkill* skill = IsCurrentAction() && Info() ? Info()->GetSkillObject() : nullptr)
        skill->StepListener(this, evt.BeforeStep, evt.NextStep);
    if (mTriggerTable.empty()) return;
    std::vector<TriggerBoard> listFired;
    std::erase_if(mTriggerTable, [&](const TriggerBoard& board) {
        bool bListed = std::find(board.Steps.begin(), board.Steps.end(), evt.NextStep) != board.Steps.end();
        bool bFires = board.TypeTrigger == (bListed ? TriggerType::When : TriggerType::Contains);
        if (bFires) listFired.push_back(board);
        return bFires;
    });
    for (const TriggerBoard& board : listFired) board.doFunction();
}

// ---- where he stands

bool KXAction::IsInBase(eBASE eBaseID, Vec3 vPos) const { return Single::Hard()->IsInBaseToPosition(eBaseID, vPos); }
bool KXAction::IsInBase(eBASE eBaseID, const KXActor* pActor) const {
    return IsInBase(eBaseID, pActor->GetPosition(true));
}
eBASE KXAction::GetInBase() const { return GetInBase(Actor->GetPosition(true)); }
eBASE KXAction::GetInBase(Vec3 vPos) const {
    for (int i = 0; i <= 5; ++i)
        if (IsInBase(static_cast<eBASE>(i), vPos)) return static_cast<eBASE>(i);
    return eBASE::BASE_NONE;
}
bool KXAction::IsInAllBase() const {
    for (eBASE eBaseID : {eBASE::BASE_HOME, eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        if (IsInBase(eBaseID)) return true;
    return false;
}
namespace {
constexpr float InPointDistance = 0.7f;  // metres
}
bool KXAction::IsInPoint(Vec3 vPoint) const { return IsInPoint(vPoint, Actor->GetPosition(), InPointDistance); }
bool KXAction::IsInPoint(Vec3 vPoint, float fDist) const { return IsInPoint(vPoint, Actor->GetPosition(), fDist); }

// ---- the actor

void KXAction::ToggleActor(eActorType eType, bool bToggle) {
    if (Actor) Actor->ToggleActor(eType, true, bToggle);
}
void KXAction::ToggleActor(eDefensePosition ePosition, bool bToggle) {
    if (Actor) Actor->ToggleActor(ePosition, bToggle);
}
bool KXAction::IsActive() const { return !Actor || Actor->IsActiveActor(); }
KXAction* KXAction::OnePlayer() {
    const KXGameStepManager* pStep = Single::GameStep();
    if (!pStep || pStep->GetOrderedFamily() != eStepFamily::OnePlayer) return nullptr;
    return Single::Engine()->GetActionToMyPlayer(Single::GameData()->m_eSelectOnePlayer);
}
void KXAction::Send(const Network::TcpGroupC2C& packet) {
    if (Actor) Actor->Send(packet);
}
KXPlayerInfo* KXAction::Info() const { return Actor ? Actor->m_pInfo.get() : nullptr; }
KXPlayerModel* KXAction::Model() const { return Actor ? Actor->m_pObject.get() : nullptr; }
SceneObject* KXAction::Body() const { return Actor ? Actor->Body() : nullptr; }

std::string KXAction::ToClipName(eStateToCommon eStateID, const StaticData::sd_PlayerCard& card) {
    if (eStateID == eStateToCommon::MaxState) return {};
    std::string strBase = eStateID == eStateToCommon::Pose_01 ? "WorldClass_Pose_01" : "WorldClass_Pose_02";
    for (const std::string& strOwn : {card.PlayerName, NameOf(static_cast<eBodyType>(card.BodyType))}) {
        std::string strClip = Format("{0}_{1}", strBase, strOwn);
        if (Clips().Find(strClip)) return strClip;
    }
    return strBase;
}

bool KXAction::IsActivatedSkill(int iSkillID) const {
    return std::find(m_lstActivatedSkill.begin(), m_lstActivatedSkill.end(), iSkillID) != m_lstActivatedSkill.end();
}

// ---- one state

void ActionState::InitToValue() {
    m_iBeforeFrame = m_iFrame = -1;
    m_iFixedTic = m_iFrameFromTic = m_iBeforeFrameFromTic = 0;
    m_vAccumPos = {};
    m_listAnimMoveInfo = nullptr;
}
void ActionState::SetAnimMovePos() {
    m_listAnimMoveInfo = TableOf<AnimationPositionTable>().GetAniPosData(m_strAnimClip);
}
Vec3 ActionState::GetAnimMovePos(int iFrame) const {
    int iCount = GetCntToAnimMoveInfo();
    return iCount == 0 ? Vec3{} : (*m_listAnimMoveInfo)[static_cast<size_t>(Clamp(iFrame, 0, iCount - 1))].Pos;
}

// ---- not called by the game itself

void KXAction::CrossfadeAnimation(std::string_view strName, float fBlend) {
    if (m_pAnimation) m_pAnimation->CrossFade(strName, fBlend);
}
void KXAction::PlayAnimation(std::string_view strName) {
    if (m_pAnimation) m_pAnimation->Play(strName);
}
float KXAction::GetAnimAccPlayTime(int iStateID) const {
    const ClipState* pClip = PlayingClip(GetStateInfo(iStateID));
    return pClip ? static_cast<float>(pClip->time) : 0;
}
int KXAction::GetAnimPlayCount() const {
    const ClipState* pClip = PlayingClip(GetStateInfo());
    return pClip ? ToInt(pClip->NormalizedTime()) : 0;
}
eBASE KXAction::GetInBase(float fDist) const {
    Vec3 vPos = Actor->GetPosition(true);
    for (eBASE eBaseID : ValuesOf<eBASE>()) {
        if (eBaseID == eBASE::BASE_NONE || eBaseID == eBASE::BASE_RELAY) continue;
        if (Distance(Single::Hard()->GetPosToBase(eBaseID, false).Flat(), vPos) < fDist) return eBaseID;
    }
    return eBASE::BASE_NONE;
}
bool KXAction::IsInPoint(Vec3 vPoint, Vec3 vPos) const { return IsInPoint(vPoint, vPos, InPointDistance); }
