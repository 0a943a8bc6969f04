#pragma once
// The match engine: owns the objects of the match that is played, builds them, and moves them on every tick in a fixed
// order: clock, state, the user's team, the opponent's, steps, umpire.
#include "Script/Framework/MonoSingleton.h"

class KXAction;
class KXActionCatcher;
class KXActionDefender;
class KXActionHitter;
class KXActionPitcher;
class KXActor;
class KXActorCtrlManager;
class KXBall;
class KXCoach;
class KXGameState;
class KXGameStepManager;
class KXJudge;
class KXRecorder;
class KXSimulator;
class KXTeam;

// Why a match stands still. Several reasons may hold at once; the match goes on when the last one has ended.
enum class ePauseReason {
    Option,            // the user has opened the options
    ChangePlayer,      // the user chooses a substitute, or the players of his practice
    Lesson,            // the tutorial explains something
    PeerThrow,         // a fielder waits for the other client's throw
    PeerCatch,         // a fielder waits for the other client's error draws
    PeerChangePlayer,  // the opponent chooses a substitute
    Notice,            // a popup that ends the match is open
    Developer,         // a developer's tool
};

class KXGameEngineKXT : public MonoSingleton<KXGameEngineKXT> {
public:
    KXGameEngineKXT();
    ~KXGameEngineKXT() override;

    static KXGameEngineKXT* Living() { return IsNull() ? nullptr : Instance(); }  // null outside a match

    std::string StartEngine();  // returns an error message, or an empty text on success
    // Plays again; false: a team could not be built and the match has stopped. New teams may only be asked for between
    // two ticks, since the old players are freed at once.
    bool ReStartEngine(bool recreatesTeams);
    bool IsSafeEngine() const { return m_bIsStartEngin && !IsPause; }

    void OnTick() override;
    void OnFrame() override;
    void OnDestroy() override;
    void DoDestroy() override;
    int Order() const override { return -10; }

    // ---- pause
    void Pause(bool pause, ePauseReason reason);  // begins or ends this reason and leaves the others alone
    void ResumeAll();
    void ResumeFromPeer();  // no fielder waits for the other client any longer
    bool IsPausedFor(ePauseReason reason) const;
    bool IsPausedByMenu() const;                            // the user's own pause, in which he gives no orders
    void StandStill(int tics) { m_iStandstillTic = tics; }  // from the next tick on, whatever else pauses it
    // For a scene in which only the players stand still. A pause of the match that ends meanwhile doesn't end this.
    void PauseToTeam(bool pause);
    void PauseToJudge(bool pause);
    void PauseToTimer(bool pause);
    bool IsPvPAttackDelay();  // advances a counter, so call it once a tick
    void ReSetPvPDelay();

    // ---- turns and players
    void ChangeTurns();
    void SetActorAction();
    void SetCtrlModes();  // who decides for the players, by the present table of steps
    void ToggleOffToAllActor();
    void SetFullHealth();
    void SetIngameProductionSpeed(float speed);
    void ExtractionStandardMinMaxGap();  // derives this match's stat range from the two teams
    void ReSetBalance();
    bool CheckDuplicationPlayer() const;

    // ---- the match's objects; none outside a match
    KXGameState* GameState() const { return m_KXGameState.get(); }
    KXGameStepManager* GameStep() const { return m_KXGameStep.get(); }
    KXJudge* Judge() const { return m_KXJudge.get(); }
    KXCoach* Coach() const { return m_KXCoach.get(); }
    KXRecorder* Recorder() const { return m_KXRecorder.get(); }
    KXSimulator* Simulator() const { return m_KXSimulator.get(); }
    KXActorCtrlManager* ActorCtrl() const { return m_KXActorCtrl.get(); }
    KXTeam* TeamUser() const { return m_KXTeamUser.get(); }
    KXTeam* TeamOpponent() const { return m_KXTeamOpponent.get(); }

    // ---- sides
    bool IsAttackToUser() const;
    bool IsDefenderToUser() const { return !IsAttackToUser(); }
    KXTeam* GetTeamToAttack() const { return IsAttackToUser() ? TeamUser() : TeamOpponent(); }
    KXTeam* GetTeamToDefense() const { return IsAttackToUser() ? TeamOpponent() : TeamUser(); }
    KXTeam* GetTeamToUser() const { return TeamUser(); }
    KXTeam* GetTeamToOpponent() const { return TeamOpponent(); }
    KXTeam* GetTeamToHome() const;
    KXTeam* GetTeamToAway() const;
    bool IsAttackToHome() const;
    bool IsAttackToTeam(int64_t teamUID) const;
    KXTeam* GetTeamToUID(int64_t teamUID) const {
        return IsAttackToTeam(teamUID) ? GetTeamToAttack() : GetTeamToDefense();
    }
    KXTeam* GetTeamToWin() const;
    KXTeam* GetTeamToLose() const;

    // ---- players
    KXActor* GetActorToAttacker(eEnterOrder orderID) const;
    KXActor* GetActorToAttacker(int64_t playerSeq) const;
    KXActionHitter* GetActionToAttacker(eEnterOrder orderID) const;
    KXActionHitter* GetActionToAttacker(eOrderHitters order) const;
    KXAction* GetActionToMyPlayer(eOrderHitters order) const;
    KXActor* GetActorToEnterPlayer(eEnterOrder orderID, bool isUser) const;
    KXActor* GetActorToPlayerSeq(int64_t playerSeq) const;
    KXActor* GetActorToDefender(eEnterOrder orderID) const;
    KXActor* GetActorToDefender(eDefensePosition position) const;
    KXActor* GetActorToDefender(int64_t playerSeq, bool needsAction) const;
    KXActionDefender* GetActionToDefender(eDefensePosition position) const;
    // The middle infielder who relays for him.
    KXActionDefender* GetActionOutToDefender(eDefensePosition position) const;
    KXActor* GetActorToPitcher() const { return GetActorToDefender(eDefensePosition::PITCHER); }
    KXActionPitcher* GetActionToPitcher() const;
    KXActionCatcher* GetActionToCatcher() const;
    KXActor* GetActorToNowHitter(bool logsError = false) const;
    KXActionHitter* GetActionToNowHitter(bool logsError = false) const;
    bool IsNowHitter() const;

    // ---- balls
    KXBall* GetCurrentBall() const;
    KXBall* CreateBall();
    KXBall* GetSimulBall(const KXBall* ball = nullptr);            // a ball for look-ahead: fresh, or a copy of `ball`
    KXBall* GetSaveSimulBall(const KXBall* ball = nullptr) const;  // the same one, as the last look-ahead left it

    bool m_bIsStartEngin = false;  // the match runs
    bool IsPause = false, IsRestart = false;
    int m_iStandstillTic = 0;         // ticks that are still left out
    int m_iPvPDelayCount = 0;         // ticks that this client still has to leave out, for the other one to catch up
    int m_iPvPDelayTic = 15;          // ticks until the next of them
    int64_t m_lFixedUpdateCount = 0;  // ticks since the match began

    std::unique_ptr<KXGameState> m_KXGameState;
    std::unique_ptr<KXGameStepManager> m_KXGameStep;
    std::unique_ptr<KXJudge> m_KXJudge;
    std::unique_ptr<KXCoach> m_KXCoach;
    std::unique_ptr<KXRecorder> m_KXRecorder;
    std::unique_ptr<KXSimulator> m_KXSimulator;
    std::unique_ptr<KXActorCtrlManager> m_KXActorCtrl;
    std::unique_ptr<KXTeam> m_KXTeamUser, m_KXTeamOpponent;

private:
    void FrameMove();
    void ReleaseMatch();
    bool BuildTeams();
    bool IsRelayLost() const;
    void SetPauseReasons(uint32_t reasons);
    void HoldPlayers();

    uint32_t m_iPauseReasons = 0;  // one bit for each
    bool m_bHoldsTeams = false, m_bHoldsJudge = false;

public:
    // Not called by the game itself.
    bool IsReStart() const { return IsRestart; }
    void PauseToEngine(bool pause) { IsPause = pause; }
    void SetPauseToGameStep(bool pause);
    std::string GetGameMode_TeamUID() const;
    bool IsAttackToAway() const;
    KXActor* GetActorToNowPitcher() const { return GetActorToPitcher(); }
};

extern template class MonoSingleton<KXGameEngineKXT>;
