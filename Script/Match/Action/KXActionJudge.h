#pragma once
// An umpire on the field: shows the calls, watches the play, and runs to where he sees it. He decides nothing.
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/States/eStateToJudge.h"

class KXActionJudge : public KXAction {
public:
    KXActionJudge(eJudge type, SceneObject* object);

    void SetAnimToEnter();
    void SetAnimToIdleOfBasicPos();
    void SetAnimToIdleOfReady();
    void SetAnimToIdleOfLookAround() { ChangeToState(eStateToJudge::Idle_LookAround); }
    void SetAnimToIdleOfStand();
    void SetAnimToOut();
    void SetAnimToSafe();
    void SetAnimToStrike();
    void SetAnimToStrikeOut();
    void SetAnimToError();
    void SetAnimToDeadBall();
    void SetAnimToRunOfDogout();
    void SetToggleToCamera();  // whom the camera would see from behind steps aside
    void SetActive(bool shown);
    bool IsActive() const override { return m_pObject && m_pObject->ActiveInTree(); }

    void SetPosition(Vec3 pos);
    Vec3 GetPosition() const { return m_pObject->place.Position(); }
    void SetRotation(Quat rotation);
    Quat GetRotation() const { return m_pObject->place.Rotation(); }
    void SetLook(Vec3 lookPos);

    bool IsState(eStateToJudge state) const { return eJudgeState == state; }
    bool IsStateToStand() const { return IsState(eStateToJudge::Idle_Stand) || IsState(eStateToJudge::ReadyToStand); }
    bool IsStateToReady() const { return IsState(eStateToJudge::Idle_Ready) || IsState(eStateToJudge::StandToReady); }
    bool IsStateToDecision() const;  // he shows a call
    bool IsChief() const { return m_eJudgeType == eJudge::Chief; }

    const eJudge m_eJudgeType;
    bool m_bIsMoveAI = false;                               // goes where he sees the play
    eStateToJudge eJudgeState = eStateToJudge::Idle_Stand;  // asked for last
    bool m_bCheatPlayAction = false;                        // a developer asks for eJudgeState at the next tick
    void CheckCheatPlayAction() {
        if (std::exchange(m_bCheatPlayAction, false)) ChangeToState(eJudgeState);
    }

    // ---- for the table of states
    std::span<const StateRow> States() const override;
    std::string ToClip(const StateRow& row) const override { return std::string(row.clip); }
    void OnEndAnimToSafe(int, int) { SetAnimToIdleOfStand(); }
    void OnEndAnimToDeadBall(int, int) { SetAnimToIdleOfStand(); }
    void OnEndAnimToStrike(int, int) { SetAnimToIdleOfStand(); }
    void OnEndAnimToStrikeOut(int, int) { SetAnimToIdleOfStand(); }
    void OnEndAnimToReadyToStand(int, int) { ChangeToState(eStateToJudge::Idle_Stand); }
    void OnEndAnimToStandToReady(int, int) { ChangeToState(eStateToJudge::Idle_Ready); }
    void OnFixedUpdateToReadyIdle(int stateID);
    void OnFixedUpdateToStandIdle(int stateID);
    void OnFixedUpdateToRun(int stateID);
    void OnFixedUpdateToRunDugout(int stateID);

private:
    void ChangeToState(eStateToJudge state);  // with the next tick
    void StandAtPost();
    void WatchPlay();
    bool IsPlayAtBase() const;
    Vec3 GetDistPosToOutPlay() const;             // where he sees a play at his base
    bool MoveToPosition(Vec3 goal, float speed);  // true when he is there
    static Vec3 BallInView();

    SceneObject* m_pObject;

public:
    // Not called by the game itself.
    void PlayAction() override { ChangeToState(eStateToJudge::Idle_Stand); }
};
