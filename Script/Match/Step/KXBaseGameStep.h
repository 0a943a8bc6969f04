#pragma once
// One phase of a match. A step moves nobody itself: it sends commands to the controllers and waits for what comes of
// them.
#include "Script/Framework/eCameraStep.h"
#include "Script/Match/Control/Commands.h"
#include "Script/Match/Control/KXActorCtrlArgs.h"
#include "Script/Match/Step/StepEvents.h"

class KXAction;
class KXBall;
struct EventParamToBall;

class KXBaseGameStep : public Tracked {
public:
    eGameStep m_eStep = eGameStep::None;
    bool m_bIsExitStep = false;  // past the point from which it can only leave

    virtual void ReadyStep() {}    // at the moment a move to it is asked for
    virtual void CancelReady() {}  // another move has taken the place of that one: ends what ReadyStep has begun
    virtual void InitialStep() {}
    virtual void FrameMove(int) {}  // each tick; the first is 1
    virtual void FinalStep() {}     // the current step is already the next one
    virtual void Pause() {}
    virtual void Resume() {}

    // ---- commands, in the order of the list
    static void CtrlExecute(eActorType type, int command, const KXActorCtrlArgs* args = nullptr);
    template<class E> static void Ctrl(std::initializer_list<E> list) {
        for (E command : list) Ctrl(command);
    }
    template<class E> static void Ctrl(E command) { CtrlExecute(RoleOf(command), static_cast<int>(command)); }
    template<class E> static void Ctrl(E command, const KXActorCtrlArgs& args) {
        CtrlExecute(RoleOf(command), static_cast<int>(command), &args);
    }
    // To all but these.
    static void CtrlToDefender(eCtrlToDefender command, std::initializer_list<eDefensePosition> excepted);
    static void CtrlToJudge(std::initializer_list<eJudge> judges, eCtrlToJudge command);
    static void CtrlToAllJudge(eCtrlToJudge command);

protected:
    // ---- moving on
    static void MoveTo(eGameStep step);                  // at the step machine's next tick
    static void DirectMoveTo(eGameStep step);            // at once
    virtual void GoOn(eGameStep step) { MoveTo(step); }  // with what this step has decided

    // ---- the current ball
    static KXBall* Ball();
    static SceneObject* BallObject();
    static void InitBallState();  // reset for the next play, and hidden

    // ---- waits in match time. One ends once: by its time or by a tap, whichever comes first; time 0 waits for the tap
    // alone. The id is kept as a view, so it has to be a constant.
    void CreateSkip(std::string_view id, Callback<> handler, bool withPanel, float seconds);
    static void DeleteSkip(std::string_view id);                 // then a tap ends no other wait, either
    static bool IsCreateSkip(std::string_view id);               // false for one that waits for the tap alone
    void WaitInStep(float delay, std::function<void()> action);  // dropped when the step has been left meanwhile

    // Wraps the handler of an answer so that it runs only while the step that asked has not been left.
    template<class Handler> static auto InThisVisit(Handler handler) {
        return [visit = GetVisit(), handler = std::move(handler)](auto&&... args) {
            if (GetVisit() == visit) handler(args...);
        };
    }

    // ---- what is seen
    static void SetCamera(eCameraStep step, SceneObject* target = nullptr);
    static void SetCameraToNewPitcher();  // from the side that shows his face
    static void SetCameraToNewHitter();
    static bool IsBattingLeft();
    static bool IsDugoutLeft();  // of the fielding team
    static void ShowDecision(eDecisionUnit unit, float time, KXActor* actor = nullptr, float distance = 0);
    static void ShowUIToFlyDist();  // how far the batted ball has come, until it lands
    static void Announce(eMatchMoment moment);
    static void SetHUD(bool on);  // the displays above runners, pitcher and fielders
    static void DisableAllHUD();  // the batter's too
    static void StartSpectatorAnimation();
    static void StopSpectatorAnimation();

    // ---- skills that show themselves now
    static void CheckSkillEffect(std::initializer_list<eEffectActive> list);  // batter and pitcher
    static void CheckRunSkillEffect(std::initializer_list<eEffectActive> list);
    static void CheckDefenderSkillEffect(eEffectActive trigger);
    static void StopHitterSkillEffect();
    static void StopPitcherSkillEffect();
    static void StopCurrentActorSkillEffect();
    static void StopSkillEfect();  // everybody's
    static void StopDefenderSkillEffect(eEffectActive trigger);

private:
    static int GetVisit();  // -1 outside a match

protected:
    // Not called by the game itself.
    static void CheckSkillEffectCatcher(std::initializer_list<eEffectActive> list);
};
