#pragma once
// Base of all that a player on the field does: a table of states, one clip each, whose handlers run in a fixed order in
// every tick. One tick is one frame of a clip at normal speed; frames that a faster clip skips are handed on all the
// same.
#include "Script/Framework/KXEvent.h"
#include "Script/Match/Action/ActionState.h"
#include "Script/Match/Step/StepEvents.h"

class KXActor;
class KXPlayerInfo;
class KXPlayerModel;
enum class eSkillRecord : int32_t;
enum class eCommonEffect : int32_t;
enum class eSoundID : int32_t;
namespace Network {
struct TcpGroupC2C;
}
namespace StaticData {
struct sd_PlayerCard;
}

class KXAction : public Tracked {
public:
    NAMED_ENUM(eStateToCommon, Pose_01 = 0, Pose_02 = 1, MaxState = 2)
    // When: fires as the match enters one of the steps. Contains: as it enters any other.
    NAMED_ENUM(TriggerType, None = 0, Contains = 1, When = 2)
    using DoActionFunc = Callback<>;
    struct TriggerBoard {
        TriggerType TypeTrigger;
        std::vector<eGameStep> Steps;
        DoActionFunc doFunction;
    };
    using FlowActionDelegate = std::function<bool(int stateID)>;       // true when it is done; belongs to the action
    using StateFixedCommonDelegate = bool (KXAction::*)(int stateID);  // false stops this tick's processing
    struct MotionInfo {                                                // one of several clips that are blended
        int eState = 0;
        float fRatio = 0;
    };

    KXAction();
    ~KXAction() override;

    // ---- for the kinds of action
    virtual std::span<const StateRow> States() const = 0;   // their table
    virtual std::string ToClip(const StateRow& row) const;  // the clip of a state for this player
    virtual void SetActionTable();          // takes the rows of the table; a state is made when first asked for
    virtual void ChangeActor(KXAction*) {}  // takes over from another actor's action
    virtual void ResetTic() {}
    virtual void OnEventToEnable() {}
    virtual void OnEventToDisable() {}

    // ---- binding
    bool SetAction(KXActor* actor);
    void Initialize();
    void CreateState(const StateRow& row);
    void AddForPreLoadAnimations(int stateID) { ActionStatesForPreLoad.push_back(stateID); }
    void PreLoadAnimations();
    void SetCtrlMode();
    void SetDefenderCtrlMode();
    void SetHitterCtrlMode();

    void FrameMove();  // one tick

    // ---- states
    void ChangeToState(int stateID, float fadeValue);
    void ResetAnimToNowState(float fadeValue) { SetAnimation(GetStateInfo(), fadeValue); }
    ActionState* GetStateInfo() const { return GetStateInfo(m_iStateID); }
    ActionState* GetStateInfo(int stateID) const;
    bool IsState(int stateID) const { return m_iStateID == stateID; }
    int GetCurrentState() const { return m_iStateID; }

    // ---- clips
    void SetAnimation(ActionState* state, float fadeValue);
    void ChangeToAnimation(std::string_view clipName, float fadeValue);
    void SetDirectAnimation(std::string_view clipName);  // leaves the table: he is in no state then
    void BlendAnimation(const std::vector<MotionInfo>& motions);
    void SetAnimSpeed(float speed) { SetAnimSpeed(m_iStateID, speed); }
    void SetAnimSpeed(int stateID, float speed);
    void ModifyAnimSpeed();
    void ControlActionSpeed(float ratio);
    void SetPlayToSample(int stateID, float time);  // puts him into a state at a time of its clip, without its handlers
    void Pause(bool pause);
    bool AddClip(std::string_view clipName);

    // ---- timing; without an id: of the current state
    float GetAnimMaxPlayTime(int stateID) const;  // seconds
    int GetMaxFrame(int stateID) const;           // the end frame
    int GetMaxFrame() const { return GetMaxFrame(m_iStateID); }
    int GetMaxTic(int stateID) const;
    int GetMaxTic() const { return GetMaxTic(m_iStateID); }
    float GetAnimPlayBack(int stateID) const;  // 0 to 1
    float GetAnimPlayTime(int stateID) const { return GetAnimMaxPlayTime(stateID) * GetAnimPlayBack(stateID); }
    float GetAnimPlayTime() const { return GetAnimPlayTime(m_iStateID); }
    int GetFrame(int stateID) const;
    int GetFrame() const { return GetFrame(m_iStateID); }
    int GetFrameToLeft() const { return GetMaxFrame() - GetFrame(); }
    int GetTicToLeft() const;
    int GetFrameToFixedTic(int tics) const;
    float GetAnimPlayBackFromTic(int stateID) const;
    float GetAnimPlayTimeFromTic(int stateID) const {
        return GetAnimMaxPlayTime(stateID) * GetAnimPlayBackFromTic(stateID);
    }
    int GetFrameFromTic(int stateID) const;
    int GetFrameFromTic() const { return GetFrameFromTic(m_iStateID); }
    int GetAnimPlayCountFromTic(int stateID) const;
    int GetAnimPlayCountFromTic() const { return GetAnimPlayCountFromTic(m_iStateID); }
    float GetInterpolation(int stateID) const;
    bool IsEndAnim(int stateID) const;
    bool IsEndAnim() const { return IsEndAnim(m_iStateID); }
    bool IsLoopAnim() const;
    float GetAnimSpeed(std::string_view clipName) const;

    // ---- flow actions: only the first of the queue runs in a tick
    void AddFlowAction(FlowActionDelegate action) { m_FlowActions.push_back(std::move(action)); }
    void RemoveFlowAction() { m_FlowActions.clear(); }
    bool IsFlowAction() const { return !m_FlowActions.empty(); }

    // ---- what runs once when the match leaves or enters steps
    void AddTrigger(TriggerType type, std::vector<eGameStep> steps, DoActionFunc call);
    void StepChecker(const OnChangeStepEvent& evt);

    // ---- where he stands, on the ground
    bool IsInBase(eBASE baseID, Vec3 pos) const;
    bool IsInBase(eBASE baseID, const KXActor* actor) const;
    bool IsInBase(eBASE baseID) const { return IsInBase(baseID, Actor); }
    eBASE GetInBase() const;
    eBASE GetInBase(Vec3 pos) const;
    bool IsInAllBase() const;
    bool IsInPoint(Vec3 point) const;
    bool IsInPoint(Vec3 point, float distance) const;
    static bool IsInPoint(Vec3 point, Vec3 pos, float distance) {
        return Distance(point.Flat(), pos.Flat()) < distance;
    }

    // ---- the actor
    void ToggleActor(eActorType type, bool shown);
    void ToggleActor(eDefensePosition position, bool shown);
    virtual bool IsActive() const;
    bool IsCurrentAction() const;  // false once his actor has been given another
    static KXAction* OnePlayer();  // whom the user steers alone; none outside the one-player mode
    bool IsOnePlayer() const { return this == OnePlayer(); }
    void Send(const Network::TcpGroupC2C& packet);
    KXPlayerInfo* Info() const;
    KXPlayerModel* Model() const;
    SceneObject* Body() const;
    Transform* GetThrowFinger() const { return HandBone; }
    static std::string ToClipName(eStateToCommon stateID, const StaticData::sd_PlayerCard& card);

    // ---- skills that show or change an action; KXAction_Skill.cpp
    bool IsActivatedSkill(int skillID) const;
    bool IsActiveSkill(eSkillCondition condition) const;  // switched on in this play, while the ball is in it
    int SkillRecord(eSkillRecord key) const;              // a counter of his skills
    void SkillRecord(eSkillRecord key, int value);
    // Whether his skill's effect is on for the trigger; shows it too, unless onlyAsks.
    bool CheckSkillEffect(eEffectActive type, bool onlyAsks = false);
    void StopSkillEffect();  // all of the player's skills
    void StopSkillEffect(eEffectActive type);
    void StopSkillEffect(eCommonEffect effect);
    void SetRuvikEffect();  // shows how much the calls have gained him, on the mound or at the plate

    // ---- effects and sounds on his body. Effects can be switched off, so none of this may decide play.
    void PlayEffect(eCommonEffect effect);
    void PlayEffectTogether(eCommonEffect effect, Callback<> endAction = {});  // with its companions
    bool PlayEffectOnce(eCommonEffect effect);  // the same, unless it plays already; true when it starts now
    static void PlayScreenEffect(eCommonEffect effect, float scale);  // around the plate, until it is stopped
    static void StopEffect(eCommonEffect effect);
    static void PreLoadEffect(eCommonEffect effect);
    void PlaySound(eSoundID sound, float volume = 1);

    KXActor* Actor = nullptr;
    // Bones that play reads; one that the body lacks is the body itself.
    Transform *HandBone = nullptr, *BodyBone = nullptr, *LFingerBone = nullptr, *RFingerBone = nullptr,
              *RFootBone = nullptr, *LFootBone = nullptr, *HandBoneSpine1 = nullptr;

    float TimeScale = 1;
    Vec3 m_vPosOrigin, m_vDirectionOrigin = Axis::Forward;  // at the last change of state
    float m_vRatioMove = 1;
    int m_iStateID = 0, m_iBeforeStateID = -1;
    int m_iLastUpdateFrame = 0, m_iCurFixedTic = 0;
    Vec3 m_vPosAdjust;
    StateFixedCommonDelegate m_OnFixedCommon = nullptr;
    bool m_bOneEffectCheck = true;  // a skill that shows itself only once has yet to do so
    bool m_bIsPause = false;
    eActionCtrlMode m_eDefenderCtrlMode = eActionCtrlMode::Single, m_eHitterCtrlMode = eActionCtrlMode::Single;
    std::vector<int> m_lstActivatedSkill;
    float fActionSpeedRatio = 1;

protected:
    void AnimMovePos();
    Ref<ClipPlayer> m_pAnimation;

private:
    bool ShowSkillEffect(eCommonEffect effect);
    void ShowRuvikLevel();
    std::unique_ptr<ActionState> MakeState(const StateRow& row) const;
    void UpdateToState(ActionState* state);
    bool UpdateFrames(ActionState* state);
    bool IsEndOfTic(const ActionState* state) const;
    void FillFrames(int before, int now, int max);
    void PlayAnimationEvents(const ActionState* state, bool isSound);
    void InterpolatePosition(const ActionState* state);
    ClipState* PlayingClip(const ActionState* state) const;
    float& LatestAnimationSpeed(const Clip* clip);

    struct StateSlot {
        const StateRow* pRow = nullptr;
        mutable std::unique_ptr<ActionState> pState;
    };
    std::vector<StateSlot> m_dicState;  // by id
    float m_fRunClipSpeed = 1;          // by his legs, as they were when the table was set
    std::vector<FlowActionDelegate> m_FlowActions;
    std::vector<TriggerBoard> mTriggerTable;
    std::vector<int> ActionStatesForPreLoad;
    std::vector<std::pair<const Clip*, float>> m_LatestAnimationSpeed;
    std::vector<int> FramsLast;  // refilled by every computation: use it before the next

public:
    // Not called by the game itself.
    virtual void PlayAction() {}
    bool CheckExceptionToStateMachine(int stateID) const { return GetStateInfo(stateID) != nullptr; }
    bool CheckExceptionToAnimation() const { return m_pAnimation != nullptr; }
    void CrossfadeAnimation(std::string_view name, float blend);
    void PlayAnimation(std::string_view name);
    float GetAnimAccPlayTime(int stateID) const;  // grows over loops
    float GetAnimAccPlayTime() const { return GetAnimAccPlayTime(m_iStateID); }
    int GetAnimPlayCount() const;
    eBASE GetInBase(float distance) const;
    bool IsInPoint(Vec3 point, Vec3 pos) const;
    Transform* tBody() const { return Body() ? &Body()->place : nullptr; }
};
