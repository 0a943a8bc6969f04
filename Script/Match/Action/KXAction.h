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
    NAMED_ENUM(TriggerType, None = 0, Contains = 1, When = 2)
    using DoActionFunc = Callback<>;
    struct TriggerBoard {
        TriggerType TypeTrigger;
        std::vector<eGameStep> Steps;
        DoActionFunc doFunction;
    };
    using FlowActionDelegate = std::function<bool(int iStateID)>;       // true when it is done; belongs to the action
    using StateFixedCommonDelegate = bool (KXAction::*)(int iStateID);  // false stops this tick's processing
    struct MotionInfo {                                                 // one of several clips that are blended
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
    bool SetAction(KXActor* pActor);
    void Initialize();
    void CreateState(const StateRow& row);
    void AddForPreLoadAnimations(int iState) { ActionStatesForPreLoad.push_back(iState); }
    void PreLoadAnimations();
    void SetCtrlMode();
    void SetDefenderCtrlMode();
    void SetHitterCtrlMode();

    void FrameMove();  // one tick

    // ---- states
    void ChangeToState(int iStateID, float fFadeValue);
    void ResetAnimToNowState(float fFadeValue) { SetAnimation(GetStateInfo(), fFadeValue); }
    ActionState* GetStateInfo() const { return GetStateInfo(m_iStateID); }
    ActionState* GetStateInfo(int iStateID) const;
    bool IsState(int iStateID) const { return m_iStateID == iStateID; }
    int GetCurrentState() const { return m_iStateID; }

    // ---- clips
    void SetAnimation(ActionState* pState, float fFadeValue);
    void ChangeToAnimation(std::string_view strClip, float fFadeValue);
    void SetDirectAnimation(std::string_view strClip);
    void BlendAnimation(const std::vector<MotionInfo>& listMotion);
    void SetAnimSpeed(float fSpeed) { SetAnimSpeed(m_iStateID, fSpeed); }
    void SetAnimSpeed(int iStateID, float fSpeed);
    void ModifyAnimSpeed();
    void ControlActionSpeed(float fRatio);
    void SetPlayToSample(int iStateID, float fTime);
    void Pause(bool bPause);
    bool AddClip(std::string_view strClip);

    // ---- timing; without an id: of the current state
    float GetAnimMaxPlayTime(int iStateID) const;  // seconds
    int GetMaxFrame(int iStateID) const;           // the end frame
    int GetMaxFrame() const { return GetMaxFrame(m_iStateID); }
    int GetMaxTic(int iStateID) const;
    int GetMaxTic() const { return GetMaxTic(m_iStateID); }
    float GetAnimPlayBack(int iStateID) const;  // 0 to 1
    float GetAnimPlayTime(int iStateID) const { return GetAnimMaxPlayTime(iStateID) * GetAnimPlayBack(iStateID); }
    float GetAnimPlayTime() const { return GetAnimPlayTime(m_iStateID); }
    int GetFrame(int iStateID) const;
    int GetFrame() const { return GetFrame(m_iStateID); }
    int GetFrameToLeft() const { return GetMaxFrame() - GetFrame(); }
    int GetTicToLeft() const;
    int GetFrameToFixedTic(int iTic) const;
    float GetAnimPlayBackFromTic(int iStateID) const;
    float GetAnimPlayTimeFromTic(int iStateID) const {
        return GetAnimMaxPlayTime(iStateID) * GetAnimPlayBackFromTic(iStateID);
    }
    int GetFrameFromTic(int iStateID) const;
    int GetFrameFromTic() const { return GetFrameFromTic(m_iStateID); }
    int GetAnimPlayCountFromTic(int iStateID) const;
    int GetAnimPlayCountFromTic() const { return GetAnimPlayCountFromTic(m_iStateID); }
    float GetInterpolation(int iStateID) const;
    bool IsEndAnim(int iStateID) const;
    bool IsEndAnim() const { return IsEndAnim(m_iStateID); }
    bool IsLoopAnim() const;
    float GetAnimSpeed(std::string_view strClip) const;

    // ---- flow actions: only the first of the queue runs in a tick
    void AddFlowAction(FlowActionDelegate pAction) { m_FlowActions.push_back(std::move(pAction)); }
    void RemoveFlowAction() { m_FlowActions.clear(); }
    bool IsFlowAction() const { return !m_FlowActions.empty(); }

    // ---- what runs once when the match leaves or enters steps
    void AddTrigger(TriggerType type_trigger, std::vector<eGameStep> steps, DoActionFunc dofuction);
    void StepChecker(const OnChangeStepEvent& evt);

    // ---- where he stands, on the ground
    bool IsInBase(eBASE eBaseID, Vec3 vPos) const;
    bool IsInBase(eBASE eBaseID, const KXActor* pActor) const;
    bool IsInBase(eBASE eBaseID) const { return IsInBase(eBaseID, Actor); }
    eBASE GetInBase() const;
    eBASE GetInBase(Vec3 vPos) const;
    bool IsInAllBase() const;
    bool IsInPoint(Vec3 vPoint) const;
    bool IsInPoint(Vec3 vPoint, float fDist) const;
    static bool IsInPoint(Vec3 vPoint, Vec3 vPos, float fDist) { return Distance(vPoint.Flat(), vPos.Flat()) < fDist; }

    // ---- the actor
    void ToggleActor(eActorType eType, bool bToggle);
    void ToggleActor(eDefensePosition ePosition, bool bToggle);
    virtual bool IsActive() const;
    bool IsCurrentAction() const;  // false once his actor has been given another
    static KXAction* OnePlayer();  // whom the user steers alone; none outside the one-player mode
    bool IsOnePlayer() const { return this == OnePlayer(); }
    void Send(const Network::TcpGroupC2C& packet);
    KXPlayerInfo* Info() const;
    KXPlayerModel* Model() const;
    SceneObject* Body() const;
    Transform* GetThrowFinger() const { return HandBone; }
    static std::string ToClipName(eStateToCommon eStateID, const StaticData::sd_PlayerCard& card);

    // ---- skills that show or change an action; KXAction_Skill.cpp
    bool IsActivatedSkill(int iSkillID) const;
    bool IsActiveSkill(eSkillCondition condition) const;  // switched on in this play, while the ball is in it
    int SkillRecord(eSkillRecord key) const;              // a counter of his skills
    void SkillRecord(eSkillRecord key, int value);
    // Whether his skill's effect is on for the trigger; shows it too, unless bIconCheck.
    bool CheckSkillEffect(eEffectActive eType, bool bIconCheck = false);
    void StopSkillEffect();  // all of the player's skills
    void StopSkillEffect(eEffectActive eType);
    void StopSkillEffect(eCommonEffect effect_common);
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
    bool m_bOneEffectCheck = true, m_bIsPause = false;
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
    void UpdateToState(ActionState* pState);
    bool UpdateFrames(ActionState* pState);
    bool IsEndOfTic(const ActionState* pState) const;
    void FillFrames(int iBefore, int iNow, int iMax);
    void PlayAnimationEvents(const ActionState* pState, bool bSound);
    void InterpolatePosition(const ActionState* pState);
    ClipState* PlayingClip(const ActionState* pState) const;
    float& LatestAnimationSpeed(const Clip* pClip);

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
    bool CheckExceptionToStateMachine(int iStateID) const { return GetStateInfo(iStateID) != nullptr; }
    bool CheckExceptionToAnimation() const { return m_pAnimation != nullptr; }
    void CrossfadeAnimation(std::string_view strName, float fBlend);
    void PlayAnimation(std::string_view strName);
    float GetAnimAccPlayTime(int iStateID) const;  // grows over loops
    float GetAnimAccPlayTime() const { return GetAnimAccPlayTime(m_iStateID); }
    int GetAnimPlayCount() const;
    eBASE GetInBase(float fDist) const;
    bool IsInPoint(Vec3 vPoint, Vec3 vPos) const;
    Transform* tBody() const { return Body() ? &Body()->place : nullptr; }
};
