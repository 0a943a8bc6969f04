#pragma once
// What a fielder does with the ball that he holds: an ordered list of checks, of which the first that finds something
// wins. A check answers a decision, which the fielder's SetAnimToCatchedAction carries out.
// Each question whether a fielder of the computer may act yet (GetAutoCatchedAction) counts his throw delay down, so
// their number and order decide when he throws.
#include "Script/Match/Action/DefenderRecords.h"

class KXAction;
class KXActionDefender;
class KXActionHitter;
class KXActor;
struct OverRunRow;

class HeldBallChoice {
public:
    using Decision = CheckAIResultToCatchedAction;

    explicit HeldBallChoice(KXActionDefender& fielder) : m_fielder(fielder) {}

    // ---- all that he could do
    Decision CheckAIToCatchedAction();
    Decision CheckAIIdleOfWithBallToCatchedAction();   // while he stands: he also touches a runner who runs past
    Decision CheckAIToNotTagRunCatchedAction();        // from a catch on his feet
    std::optional<Decision> CheckAIToTuzlamaAction();  // while he carries the ball in; none: he may not act
    Decision CheckToTagRunOfThrow();                   // while he runs at a runner
    // The computer's throw for an out, without its delay. Panels ask for it: it changes nothing.
    Decision GuideCheckAIToOutThrow();

    // ---- single checks
    Decision CheckAIToBookingThrow(eBASE base);  // the base that the user has chosen
    bool CheckAIToBookingThrow();                // that base is one to run to
    Decision CheckAIToTagOut(eBASE base);
    Decision CheckAIToOverRunOfOutField(bool mustRelay);
    Decision CheckAIToOutFieldRunOfIn();
    bool CheckExceptionToCatchedAction() const;  // he has the ball, and the inning goes on
    bool CheckToEndRunAnimOfTagRun() const;
    static eEnterOrder GetRunnerToForceOutOfNoFly(eBASE base);
    static int GetTicToRunnerTurn(eBASE base, eEnterOrder runnerID);

private:
    // "Open": nothing is decided and no throw is held back.
    static bool IsOpen(const Decision& decision) { return !decision.bCheckOK && !decision.bThrowWait; }
    bool GetAutoCatchedAction();
    bool GetAutoCatchedActionToCheckPlay();
    static bool CheckExceptionToFoulCatchedAction();

    // ---- runners
    static eEnterOrder GetRunnerToForceOut(eBASE base);
    static eEnterOrder GetRunnerToForceOutOfFlyOut(eBASE base);
    static KXActionHitter* RunnerToForce(eBASE base, eEnterOrder& runnerID);
    static bool IsTagBase(eBASE base);
    static KXActionHitter* GetRunnerToTag(eBASE base, int& runnerTics, bool onlyRunning);
    static KXActionHitter* GetRunnerToTagLeft(eBASE base);   // coming from the base before, or stopped on that way
    static KXActionHitter* GetRunnerToTagRight(eBASE base);  // coming back to it, or stopped beyond it
    bool IsOppositeDirection(const KXActionHitter* runner) const;

    // ---- fielders
    static KXActionDefender* GetDefenderToBaseCover(eBASE base);
    static KXActionDefender* GetDefenderToCatcherOfTagRunThrow(Vec3 runnerPos, Vec3 runnerTarget);
    KXActionDefender* GetBroadCaster();                       // the relay man
    bool MustRelay(eBASE base) const;                         // too far for a throw by himself
    std::optional<eStateToDefender> MotionTo(Vec3 throwPos);  // none, with an error line, when no motion fits
    // The first form chooses the motion; false when none fits.
    bool AimAt(Decision& decision, eBASE base, eThrowAim aim, const KXActionDefender* receiver);
    static void AimAt(Decision& decision, eBASE base, eThrowAim aim, const KXActionDefender* receiver,
                      eStateToDefender motion);

    // ---- tags and force-outs
    Decision CheckAIToRunningTag();
    Decision CheckAIToBaseTag(eBASE base);
    static int GetMaxFrameToTaggin() { return 9; }
    static int GetMinFrameToTaggin() { return 5; }
    bool DecideBooking(Decision& decision);
    bool ForceByHimself(Decision& decision, eBASE base, eEnterOrder runnerID) const;
    Decision CheckAIToForceOutOfNear();
    Decision CheckAIToForceOut(eBASE base);
    Decision CheckAIToEngGameHomeThrow(bool ignoresOuts);
    bool ForcePass(const std::vector<eBASE>& bases, Decision& best, bool laterWins);  // true: certain
    bool TagPass(const std::vector<eBASE>& bases, Decision& last, bool stopAtWait);
    Decision OutByOutCount();
    Decision CheckAIToOutThrow();

    // ---- runners who go too far
    Decision CheckAIToOverRun();
    Decision CheckAIToOverRun(eBASE base);
    Decision CheckAIToOverRunAdd(eBASE base);
    Decision CheckAIToCheckPlay();
    Decision CheckAIToCheckPlay(eBASE base) { return CheckAIToOverRun(base); }
    Decision OverRunOrRelay();  // the throw at him, over the relay man when it is a long one
    eBASE FindOverRun(std::span<const OverRunRow> rows) const;
    eBASE GetOverRunThrowBaseToRunner() const;
    eBASE GetOverRunThrowBaseToRunner12() const;
    eBASE GetOverRunThrowBaseToRunner13() const;
    eBASE GetOverRunThrowBaseToRunner23() const;

    bool CheckExceptionToTagRun() const;
    void ActivateThrowSkills(bool acrobaticWaits);
    Decision KeepBall(Decision decision);

    KXActionDefender& m_fielder;
    bool m_bGuides = false;  // only asks

public:
    // Not called by the game itself.
    bool IsSameOrder(const KXAction* action) const;
    bool IsSameOrder(const KXActor* actor) const;
    static KXActionDefender* GetDefenderToActor(const KXActor* actor);
    static eBASE GetBaseToOverRun();
    static eBASE GetBaseToFirstRuningRunner();
    static bool IsFlyOutRun(int run) { return run >= 31 && run <= 34; }
};
