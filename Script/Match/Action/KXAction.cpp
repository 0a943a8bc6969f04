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

bool KXAction::SetAction(KXActor* actor) {
    if (!actor) {
        LogError("파라미터 디버그필요!! 선수 액션 설정에 필요한 정보가 없습니다.!!");
        return false;
    }
    Actor = actor;
    SceneObject* body = Body();
    m_pAnimation = body ? body->Get<ClipPlayer>() : nullptr;
    Initialize();

    if (body) {
        auto Bone = [body](std::string_view name) {
            SceneObject* bone = body->Below(name);
            return &(bone ? bone : body)->place;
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

    actor->EventToEnable.Clear();
    actor->EventToDisable.Clear();
    actor->EventToEnable.Add(Call<&KXAction::OnEventToEnable>(this));
    actor->EventToDisable.Add(Call<&KXAction::OnEventToDisable>(this));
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
        std::vector<StateSlot> slots;
    };
    auto old = std::make_unique<Old>();  // one of the states may be in its handler
    old->slots = std::move(m_dicState);
    Runtime::Current().Retire(std::move(old));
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
    auto state = std::make_unique<ActionState>();
    state->pRow = &row;
    state->m_iStateID = row.id;
    state->m_strAnimClip = ToClip(row);
    state->pClip = Clips().Find(state->m_strAnimClip);
    if (!state->pClip) LogOnce(Level::Error, Format("애니메이션이 없답니다(ClipName : {0})", state->m_strAnimClip));
    state->iMaxFrame = state->pClip ? state->pClip->frames : 0;
    state->bHasSounds = TableOf<AnimationSoundTable>().m_Data->Has(state->m_strAnimClip);
    state->bHasEffects = TableOf<AnimationEffectTable>().m_Data->Has(state->m_strAnimClip);
    state->m_fTimeScale = GetAnimSpeed(state->m_strAnimClip);
    state->m_eUpdatetype = row.update;
    state->m_bAniPass = row.aniPass;
    state->YdirectionModify = row.keepHeight;
    state->m_vHeadRotate = row.head;
    state->m_fTurn = row.turn;
    state->m_fBeforeEndOfInterpolation = row.endEarly;
    return state;
}

void KXAction::PreLoadAnimations() {
    for (int stateID : ActionStatesForPreLoad)
        if (ActionState* state = GetStateInfo(stateID)) AddClip(state->m_strAnimClip);
}

void KXAction::SetCtrlMode() {
    SetDefenderCtrlMode();
    SetHitterCtrlMode();
}
namespace {
eActionCtrlMode ModeOfSide(bool userDecides) {
    const KXHardKXT* hard = Single::Hard();
    if (hard->IsRealPvPMode()) return userDecides ? eActionCtrlMode::PvPMN : eActionCtrlMode::PvPAI;
    return hard->IsSinglePvPMode() ? eActionCtrlMode::PvPMN : eActionCtrlMode::Single;
}
}  // namespace
void KXAction::SetDefenderCtrlMode() { m_eDefenderCtrlMode = ModeOfSide(!Single::Engine()->IsAttackToUser()); }
void KXAction::SetHitterCtrlMode() { m_eHitterCtrlMode = ModeOfSide(Single::Engine()->IsAttackToUser()); }

// ---- one tick

ActionState* KXAction::GetStateInfo(int stateID) const {
    auto index = static_cast<size_t>(stateID);
    if (index >= m_dicState.size()) return nullptr;
    const StateSlot& slot = m_dicState[index];
    if (!slot.pState && slot.pRow) slot.pState = MakeState(*slot.pRow);
    return slot.pState.get();
}

void KXAction::FrameMove() {
    if (m_bIsPause || !IsActive()) return;
    ActionState* state = GetStateInfo();
    if (!state) return;
    ResetTic();
    m_iCurFixedTic = ++state->m_iFixedTic;
    UpdateFrames(state);
    if (state->m_eUpdatetype != eStateUpdate::POSITION) {
        AnimMovePos();
    } else {
        InterpolatePosition(state);
    }
    UpdateToState(state);
}

void KXAction::FillFrames(int before, int now, int max) {
    FramsLast.clear();
    if (before < now) {
        for (int i = before + 1; i <= std::min(max, now); ++i) FramsLast.push_back(i);
    } else if (before > now) {  // the clip has wrapped
        for (int i = before + 1; i <= max; ++i) FramsLast.push_back(i);
        for (int i = 0; i <= now; ++i) FramsLast.push_back(i);
    }
}

bool KXAction::UpdateFrames(ActionState* state) {
    int max = state->iMaxFrame;
    if (m_pAnimation) {
        state->m_iBeforeFrame = state->m_iFrame;
        state->m_iFrame = IsEndAnim() ? max : GetFrame();
        FillFrames(state->m_iBeforeFrame, state->m_iFrame, max);
        return true;
    }
    FramsLast.clear();
    if (!state->pClip || (state->pClip->wrap != Wrap::Loop && GetAnimPlayCountFromTic() > 0)) return false;
    state->m_iBeforeFrameFromTic = state->m_iFrameFromTic;
    state->m_iFrameFromTic = GetFrameFromTic();
    FillFrames(state->m_iBeforeFrameFromTic, state->m_iFrameFromTic, max);
    return true;
}

void KXAction::PlayAnimationEvents(const ActionState* state, bool isSound) {
    if (!(isSound ? state->bHasSounds : state->bHasEffects)) return;
    int stateID = m_iStateID;
    for (size_t i = 0; i < FramsLast.size() && m_iStateID == stateID; ++i) {
        int frame = FramsLast[i];
        if (isSound) {
            if (auto* sounds = TableOf<AnimationSoundTable>().GetAnimationSound(state->m_strAnimClip, frame))
                for (const AnimationSoundData* cue : *sounds)
                    Single::Sound()->PlayOneShotSoundEffect(cue->SoundKey, Body(), 1);
        } else if (auto* effects = TableOf<AnimationEffectTable>().GetAnimationEffect(state->m_strAnimClip, frame)) {
            for (const AnimationEffectData* cue : *effects) {
                if (cue->Play) {
                    Single::Effect()->PlayCommonEffect(cue->EffectKey, Body());
                } else {
                    Single::Effect()->StopCommonEffect(cue->EffectKey, Body());
                }
            }
        }
    }
}

void KXAction::UpdateToState(ActionState* state) {
    const StateRow& row = *state->pRow;
    const int stateID = m_iStateID;
    auto IsCurrent = [&] { return m_iStateID == stateID; };
    auto RunFrames = [&] {
        if (!row.frame) return true;
        for (size_t i = 0; i < FramsLast.size() && IsCurrent(); ++i) {
            m_iLastUpdateFrame = FramsLast[i];
            (this->*row.frame)(stateID, m_iLastUpdateFrame);
        }
        return IsCurrent();
    };

    PlayAnimationEvents(state, true);
    PlayAnimationEvents(state, false);

    if (!m_FlowActions.empty()) {
        // An empty entry keeps its place: the action may put another queue in place of the one that it stands in.
        FlowActionDelegate flow = std::exchange(m_FlowActions.front(), {});
        const bool done = flow(stateID), isSameQueue = !m_FlowActions.empty() && !m_FlowActions.front();
        if (isSameQueue && done) m_FlowActions.erase(m_FlowActions.begin());
        if (isSameQueue && !done) m_FlowActions.front() = std::move(flow);
        if (!IsCurrent()) return;
    }
    if (m_OnFixedCommon && !(this->*m_OnFixedCommon)(stateID)) return;
    if (!RunFrames()) return;
    if (row.fixed) {
        (this->*row.fixed)(stateID);
        if (!IsCurrent()) return;
    }
    if (!IsEndOfTic(state)) return;

    // The end of the clip: effects that belong to it, then the frames that no tick has handed on yet. When the clip has
    // wrapped there are none.
    const bool wrapped = state->m_iFrame < state->m_iBeforeFrame;
    FramsLast.assign(1, -1);
    PlayAnimationEvents(state, false);
    if (!wrapped) {
        FillFrames(std::min(m_iLastUpdateFrame, state->iMaxFrame), state->iMaxFrame, state->iMaxFrame - 1);
        if (!RunFrames()) return;
    }
    const int reached = wrapped ? state->iMaxFrame : state->m_iFrame;
    if (row.end) (this->*row.end)(stateID, state->m_iBeforeFrame);
    if (IsCurrent()) return;
    FillFrames(reached, state->iMaxFrame, state->iMaxFrame - 1);  // an early end has cut these off
    PlayAnimationEvents(state, false);
}

bool KXAction::IsEndOfTic(const ActionState* state) const {
    if (IsEndAnim() || state->m_iFrame < state->m_iBeforeFrame) return true;
    if (state->m_fBeforeEndOfInterpolation == 0) return false;
    auto max = static_cast<float>(state->iMaxFrame);
    int earlyFrame = ToInt(max - state->m_fBeforeEndOfInterpolation * max);
    return std::any_of(FramsLast.begin(), FramsLast.end(), [=](int frame) { return frame >= earlyFrame; });
}

// ---- movement

void KXAction::AnimMovePos() {
    ActionState* state = GetStateInfo();
    if (!Actor || !state || !state->IsAnimMoveInfo() || IsEndAnim()) return;
    float frame = GetAnimPlayBack(m_iStateID) * GetAnimMaxPlayTime(m_iStateID) *
                  static_cast<float>(Single::Timer()->GetAnimationFramePerSecond());
    int last = state->GetCntToAnimMoveInfo() - 1;
    int fromFrame = Clamp(ToInt(frame), 0, last);
    Vec3 from = state->GetAnimMovePos(fromFrame), to = state->GetAnimMovePos(std::min(fromFrame + 1, last));
    Vec3 target = from + (to - from) * std::fmod(frame, 1.0f);
    Vec3 delta = target - state->m_vAccumPos;
    state->m_vAccumPos = target;
    // The tracks are made for a body that faces home plate from the mound.
    float turn = KXPhysicsKXT::GetRadianToPositon(-Axis::Forward, Actor->GetDirection());
    float cos = Cos(turn), sin = Sin(turn);
    Actor->CheckCollisionAddPostition({delta.x * cos + delta.z * sin, delta.y, delta.z * cos - delta.x * sin});
}

void KXAction::InterpolatePosition(const ActionState* state) {
    // One tick is one step of the move, so the actor stands at its end.
    if (Actor) Actor->SetPosition(Actor->m_vNextPos, false, false, state->YdirectionModify);
}

// ---- states

// The developers' log follows the batting side and the fielder who holds the ball.
static void LogState(const KXActor& actor, const StateRow& state) {
    const auto* fielder = actor.GetAction<KXActionDefender>();
    if (!fielder || fielder->IsHaveBall())
        PvpLog::SetPvpPack(Format("{0}/{1}", state.name, actor.Info()->strPlayerName()));
}

void KXAction::ChangeToState(int stateID, float fadeValue) {
    ActionState* newState = GetStateInfo(stateID);
    if (!newState || stateID == m_iStateID) return;
    if (Actor && PvpLog::IsPvPLogWrite()) LogState(*Actor, *newState->pRow);
    ActionState* oldState = GetStateInfo();
    auto CallOld = [&](StateRow::Event StateRow::*column) {
        if (oldState && oldState->pRow->*column) (this->*(oldState->pRow->*column))(stateID, oldState->m_iFrame);
    };
    auto CallNew = [&](StateRow::Event StateRow::*column) {
        if (newState->pRow->*column) (this->*(newState->pRow->*column))(stateID, newState->m_iFrame);
    };
    const int oldStateID = m_iStateID;  // handlers still see the old id

    CallOld(&StateRow::beforeExit);
    newState->InitToValue();
    m_vRatioMove = 1;
    if (Actor) {
        m_vPosOrigin = Actor->GetPosition();
        m_vDirectionOrigin = Actor->GetDirection();
    }
    CallNew(&StateRow::enterAni);
    SetAnimation(newState, fadeValue);
    CallOld(&StateRow::exit);
    if (Actor) Actor->m_vBeforeUpdatePos = Actor->GetPosition();
    CallNew(&StateRow::enter);
    m_iBeforeStateID = oldStateID;
    m_iStateID = stateID;
}

// ---- clips

void KXAction::SetAnimation(ActionState* state, float fadeValue) {
    if (!state || state->m_bAniPass) return;
    if (ActionState* current = GetStateInfo(); current && current->pRow->change)
        (this->*current->pRow->change)(state->m_iStateID, 0);
    ChangeToAnimation(state->m_strAnimClip, fadeValue);
    state->InitToValue();
    if (m_bIsPause) TimeScale = 0;
    SetAnimSpeed(state->m_iStateID, TimeScale);
    state->SetAnimMovePos();
}
void KXAction::ChangeToAnimation(std::string_view clipName, float fadeValue) {
    if (m_pAnimation && GetStateInfo()) m_pAnimation->CrossFade(clipName, fadeValue);
}
void KXAction::SetDirectAnimation(std::string_view clipName) {
    if (!m_pAnimation) return;
    m_iStateID = -1;
    m_pAnimation->CrossFade(clipName, 0);
}
void KXAction::BlendAnimation(const std::vector<MotionInfo>& motions) {
    if (!m_pAnimation || !GetStateInfo() || motions.empty()) return;
    if (ActionState* first = GetStateInfo(motions.front().eState)) m_pAnimation->CrossFade(first->m_strAnimClip, 0.5f);
    for (const MotionInfo& motion : motions)
        if (ActionState* state = GetStateInfo(motion.eState))
            m_pAnimation->Blend(state->m_strAnimClip, motion.fRatio, 0.3f);
}
bool KXAction::AddClip(std::string_view clipName) {
    if (!m_pAnimation || m_pAnimation->Has(clipName)) return true;
    if (m_pAnimation->Add(clipName)) return true;
    LogOnce(Level::Error, Format("애니메이션이 없답니다(ClipName : {0})", clipName));
    return false;
}

ClipState* KXAction::PlayingClip(const ActionState* state) const {
    if (!m_pAnimation || !state || !state->pClip) return nullptr;
    if (!state->pPlaying) state->pPlaying = m_pAnimation->State(state->m_strAnimClip);
    return state->pPlaying;
}
float& KXAction::LatestAnimationSpeed(const Clip* clip) {
    for (auto& [known, speed] : m_LatestAnimationSpeed)
        if (known == clip) return speed;
    return m_LatestAnimationSpeed.emplace_back(clip, 1.0f).second;
}

float KXAction::GetAnimSpeed(std::string_view clipName) const {
    for (std::string_view run : {"Run_Normal", "run_nomal", "run_spurt"})
        if (clipName.find(run) != std::string_view::npos) return m_fRunClipSpeed;
    return 1;
}
void KXAction::SetAnimSpeed(int stateID, float speed) {
    ActionState* state = GetStateInfo(stateID);
    ClipState* clip = PlayingClip(state);
    if (!clip) return;
    LatestAnimationSpeed(state->pClip) = speed;
    clip->speed = fActionSpeedRatio * state->m_fTimeScale * Single::Timer()->GameSpeed() * speed;
    if (speed == 0) {
        m_pAnimation->Sample();
    } else if (!clip->Playing()) {
        float kept = clip->speed;
        m_pAnimation->Play(state->m_strAnimClip);
        clip->speed = kept;
    }
}
void KXAction::ModifyAnimSpeed() {
    ActionState* state = GetStateInfo();
    ClipState* clip = PlayingClip(state);
    if (!clip) return;
    float speed = LatestAnimationSpeed(state->pClip);
    clip->speed = fActionSpeedRatio * state->m_fTimeScale * Single::Timer()->GameSpeed() * speed;
    if (speed == 0) m_pAnimation->Sample();
}
void KXAction::ControlActionSpeed(float ratio) {
    if (ratio == fActionSpeedRatio) return;
    fActionSpeedRatio = ratio;
    ModifyAnimSpeed();
}
void KXAction::SetPlayToSample(int stateID, float time) {
    ActionState* state = GetStateInfo(stateID);
    if (!m_pAnimation || !state || !AddClip(state->m_strAnimClip)) return;
    if (stateID != m_iStateID) {
        m_iStateID = stateID;
        m_pAnimation->Play(state->m_strAnimClip);
    }
    state->m_iFixedTic = Single::Timer()->GetFixedTicToSec(time);
    if (ClipState* clip = PlayingClip(state)) clip->time = time;
    m_pAnimation->Sample();
}
void KXAction::Pause(bool pause) {
    ActionState* state = GetStateInfo();
    if (!m_pAnimation || !state) return;
    m_bIsPause = pause;
    ClipState* clip = PlayingClip(state);
    if (!clip) return;
    if (pause) {
        state->m_fPauseTime = clip->time;
    } else {
        clip->time = state->m_fPauseTime;
    }
    TimeScale = clip->speed = pause ? 0.0f : 1.0f;  // resuming leaves the plain speed until the next change
}

// ---- timing

float KXAction::GetAnimMaxPlayTime(int stateID) const {
    const ActionState* state = GetStateInfo(stateID);
    return state && state->pClip ? state->pClip->length : 0;
}
int KXAction::GetMaxFrame(int stateID) const {
    const ActionState* state = GetStateInfo(stateID);
    return state ? state->iMaxFrame : 0;
}
int KXAction::GetMaxTic(int stateID) const { return Single::Timer()->GetFixedTicToAnimFrame(GetMaxFrame(stateID)); }
float KXAction::GetAnimPlayBack(int stateID) const {
    const ActionState* state = GetStateInfo(stateID);
    const ClipState* clip = PlayingClip(state);
    if (!clip) return 0;
    float part = clip->NormalizedTime();
    if (!clip->Playing() || (state->pClip->wrap != Wrap::Loop && part > 1)) return 1;
    return part - std::floor(part);
}
int KXAction::GetFrame(int stateID) const { return Single::Timer()->GetAnimFrameToSec(GetAnimPlayTime(stateID)); }
int KXAction::GetTicToLeft() const { return Single::Timer()->GetFixedTicToAnimFrame(GetFrameToLeft()); }
int KXAction::GetFrameToFixedTic(int tics) const { return Single::Timer()->GetAnimFrameToFixedTic(tics); }
float KXAction::GetAnimPlayBackFromTic(int stateID) const {
    const ActionState* state = GetStateInfo(stateID);
    if (!state || state->iMaxFrame == 0) return 0;
    return static_cast<float>(GetFrameToFixedTic(state->m_iFixedTic) % state->iMaxFrame) /
           static_cast<float>(state->iMaxFrame);
}
int KXAction::GetFrameFromTic(int stateID) const {
    return Single::Timer()->GetAnimFrameToSec(GetAnimPlayTimeFromTic(stateID));
}
int KXAction::GetAnimPlayCountFromTic(int stateID) const {
    const ActionState* state = GetStateInfo(stateID);
    return !state || state->iMaxFrame == 0 ? 0 : GetFrameToFixedTic(state->m_iFixedTic) / state->iMaxFrame;
}
float KXAction::GetInterpolation(int stateID) const {
    const ActionState* state = GetStateInfo(stateID);
    return state ? state->m_fBeforeEndOfInterpolation : 0;
}
bool KXAction::IsEndAnim(int stateID) const {
    const ActionState* state = GetStateInfo(stateID);
    if (!state) return false;
    if (!state->pClip) return true;
    if (state->pClip->wrap == Wrap::Loop) return false;
    if (!m_pAnimation) return GetAnimPlayCountFromTic(stateID) > 0;
    const ClipState* clip = PlayingClip(state);
    if (!clip) return true;
    bool clamps = state->pClip->wrap == Wrap::ClampForever && clip->wrap == Wrap::ClampForever;
    return clamps ? clip->NormalizedTime() >= 1 : !clip->Playing();
}
bool KXAction::IsLoopAnim() const {
    const ActionState* state = GetStateInfo();
    return state && state->pClip && state->pClip->wrap == Wrap::Loop;
}

// ---- flow actions and triggers

void KXAction::AddTrigger(TriggerType type, std::vector<eGameStep> steps, DoActionFunc call) {
    if (!steps.empty() && call) mTriggerTable.push_back({type, std::move(steps), std::move(call)});
}
bool KXAction::IsCurrentAction() const { return Actor && Actor->Action.get() == this; }
void KXAction::StepChecker(const OnChangeStepEvent& evt) {
    if (KXSkill* skill = IsCurrentAction() && Info() ? Info()->GetSkillObject() : nullptr)
        skill->StepListener(this, evt.BeforeStep, evt.NextStep);
    if (mTriggerTable.empty()) return;
    std::vector<TriggerBoard> fired;
    std::erase_if(mTriggerTable, [&](const TriggerBoard& board) {
        bool listed = std::find(board.Steps.begin(), board.Steps.end(), evt.NextStep) != board.Steps.end();
        bool fires = board.TypeTrigger == (listed ? TriggerType::When : TriggerType::Contains);
        if (fires) fired.push_back(board);
        return fires;
    });
    for (const TriggerBoard& board : fired) board.doFunction();
}

// ---- where he stands

bool KXAction::IsInBase(eBASE baseID, Vec3 pos) const { return Single::Hard()->IsInBaseToPosition(baseID, pos); }
bool KXAction::IsInBase(eBASE baseID, const KXActor* actor) const { return IsInBase(baseID, actor->GetPosition(true)); }
eBASE KXAction::GetInBase() const { return GetInBase(Actor->GetPosition(true)); }
eBASE KXAction::GetInBase(Vec3 pos) const {
    for (int i = 0; i <= 5; ++i)
        if (IsInBase(static_cast<eBASE>(i), pos)) return static_cast<eBASE>(i);
    return eBASE::BASE_NONE;
}
bool KXAction::IsInAllBase() const {
    for (eBASE baseID : {eBASE::BASE_HOME, eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        if (IsInBase(baseID)) return true;
    return false;
}
namespace {
constexpr float InPointDistance = 0.7f;  // metres
}
bool KXAction::IsInPoint(Vec3 point) const { return IsInPoint(point, Actor->GetPosition(), InPointDistance); }
bool KXAction::IsInPoint(Vec3 point, float distance) const { return IsInPoint(point, Actor->GetPosition(), distance); }

// ---- the actor

void KXAction::ToggleActor(eActorType type, bool shown) {
    if (Actor) Actor->ToggleActor(type, true, shown);
}
void KXAction::ToggleActor(eDefensePosition position, bool shown) {
    if (Actor) Actor->ToggleActor(position, shown);
}
bool KXAction::IsActive() const { return !Actor || Actor->IsActiveActor(); }
KXAction* KXAction::OnePlayer() {
    const KXGameStepManager* steps = Single::GameStep();
    if (!steps || steps->GetOrderedFamily() != eStepFamily::OnePlayer) return nullptr;
    return Single::Engine()->GetActionToMyPlayer(Single::GameData()->m_eSelectOnePlayer);
}
void KXAction::Send(const Network::TcpGroupC2C& packet) {
    if (Actor) Actor->Send(packet);
}
KXPlayerInfo* KXAction::Info() const { return Actor ? Actor->m_pInfo.get() : nullptr; }
KXPlayerModel* KXAction::Model() const { return Actor ? Actor->m_pObject.get() : nullptr; }
SceneObject* KXAction::Body() const { return Actor ? Actor->Body() : nullptr; }

std::string KXAction::ToClipName(eStateToCommon stateID, const StaticData::sd_PlayerCard& card) {
    if (stateID == eStateToCommon::MaxState) return {};
    std::string base = stateID == eStateToCommon::Pose_01 ? "WorldClass_Pose_01" : "WorldClass_Pose_02";
    for (const std::string& own : {card.PlayerName, NameOf(static_cast<eBodyType>(card.BodyType))}) {
        std::string clipName = Format("{0}_{1}", base, own);
        if (Clips().Find(clipName)) return clipName;
    }
    return base;
}

bool KXAction::IsActivatedSkill(int skillID) const {
    return std::find(m_lstActivatedSkill.begin(), m_lstActivatedSkill.end(), skillID) != m_lstActivatedSkill.end();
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
Vec3 ActionState::GetAnimMovePos(int frame) const {
    int count = GetCntToAnimMoveInfo();
    return count == 0 ? Vec3{} : (*m_listAnimMoveInfo)[static_cast<size_t>(Clamp(frame, 0, count - 1))].Pos;
}

// ---- not called by the game itself

void KXAction::CrossfadeAnimation(std::string_view name, float blend) {
    if (m_pAnimation) m_pAnimation->CrossFade(name, blend);
}
void KXAction::PlayAnimation(std::string_view name) {
    if (m_pAnimation) m_pAnimation->Play(name);
}
float KXAction::GetAnimAccPlayTime(int stateID) const {
    const ClipState* clip = PlayingClip(GetStateInfo(stateID));
    return clip ? static_cast<float>(clip->time) : 0;
}
int KXAction::GetAnimPlayCount() const {
    const ClipState* clip = PlayingClip(GetStateInfo());
    return clip ? ToInt(clip->NormalizedTime()) : 0;
}
eBASE KXAction::GetInBase(float distance) const {
    Vec3 pos = Actor->GetPosition(true);
    for (eBASE baseID : ValuesOf<eBASE>()) {
        if (baseID == eBASE::BASE_NONE || baseID == eBASE::BASE_RELAY) continue;
        if (Distance(Single::Hard()->GetPosToBase(baseID, false).Flat(), pos) < distance) return baseID;
    }
    return eBASE::BASE_NONE;
}
bool KXAction::IsInPoint(Vec3 point, Vec3 pos) const { return IsInPoint(point, pos, InPointDistance); }
