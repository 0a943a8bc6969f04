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
    Decision CheckAIToBookingThrow(eBASE eBase);  // the base that the user has chosen
    bool CheckAIToBookingThrow();                 // that base is one to run to
    Decision CheckAIToTagOut(eBASE eBase);
    Decision CheckAIToOverRunOfOutField(bool bForceRelay);
    Decision CheckAIToOutFieldRunOfIn();
    bool CheckExceptionToCatchedAction() const;  // he has the ball, and the inning goes on
    bool CheckToEndRunAnimOfTagRun() const;
    static eEnterOrder GetRunnerToForceOutOfNoFly(eBASE eBase);
    static int GetTicToRunnerTurn(eBASE eBase, eEnterOrder eRunner);

private:
    // "Open": nothing is decided and no throw is held back.
    static bool IsOpen(const Decision& decision) { return !decision.bCheckOK && !decision.bThrowWait; }
    bool GetAutoCatchedAction();
    bool GetAutoCatchedActionToCheckPlay();
    static bool CheckExceptionToFoulCatchedAction();

    // ---- runners
    static eEnterOrder GetRunnerToForceOut(eBASE eBase);
    static eEnterOrder GetRunnerToForceOutOfFlyOut(eBASE eBase);
    static KXActionHitter* RunnerToForce(eBASE eBase, eEnterOrder& eRunner);
    static bool IsTagBase(eBASE eBase);
    static KXActionHitter* GetRunnerToTag(eBASE eBase, int& iTicRunner, bool bStopCheck);
    static KXActionHitter* GetRunnerToTagLeft(eBASE eBase);
    static KXActionHitter* GetRunnerToTagRight(eBASE eBase);
    bool IsOppositeDirection(const KXActionHitter* pRunner) const;

    // ---- fielders
    static KXActionDefender* GetDefenderToBaseCover(eBASE eBase);
    static KXActionDefender* GetDefenderToCatcherOfTagRunThrow(Vec3 vRunnerPos, Vec3 vRunnerTarget);
    KXActionDefender* GetBroadCaster();                        // the relay man
    bool MustRelay(eBASE eBase) const;                         // too far for a throw by himself
    std::optional<eStateToDefender> MotionTo(Vec3 vThrowPos);  // none, with an error line, when no motion fits
    // The first form chooses the motion; false when none fits.
    bool AimAt(Decision& decision, eBASE eBase, eThrowAim eAim, const KXActionDefender* pReceiver);
    static void AimAt(Decision& decision, eBASE eBase, eThrowAim eAim, const KXActionDefender* pReceiver,
                      eStateToDefender eMotion);

    // ---- tags and force-outs
    Decision CheckAIToRunningTag();
    Decision CheckAIToBaseTag(eBASE eBase);
    static int GetMaxFrameToTaggin() { return 9; }
    static int GetMinFrameToTaggin() { return 5; }
    bool DecideBooking(Decision& decision);
    bool ForceByHimself(Decision& decision, eBASE eBase, eEnterOrder eRunner) const;
    Decision CheckAIToForceOutOfNear();
    Decision CheckAIToForceOut(eBASE eBase);
    Decision CheckAIToEngGameHomeThrow(bool bOutCheckPass);
    bool ForcePass(const std::vector<eBASE>& listBase, Decision& best, bool bLaterWins);  // true: certain
    bool TagPass(const std::vector<eBASE>& listBase, Decision& last, bool bStopAtWait);
    Decision OutByOutCount();
    Decision CheckAIToOutThrow();

    // ---- runners who go too far
    Decision CheckAIToOverRun();
    Decision CheckAIToOverRun(eBASE eBase);
    Decision CheckAIToOverRunAdd(eBASE eBase);
    Decision CheckAIToCheckPlay();
    Decision CheckAIToCheckPlay(eBASE eBase) { return CheckAIToOverRun(eBase); }
    Decision OverRunOrRelay();  // the throw at him, over the relay man when it is a long one
    eBASE FindOverRun(std::span<const OverRunRow> rows) const;
    eBASE GetOverRunThrowBaseToRunner() const;
    eBASE GetOverRunThrowBaseToRunner12() const;
    eBASE GetOverRunThrowBaseToRunner13() const;
    eBASE GetOverRunThrowBaseToRunner23() const;

    bool CheckExceptionToTagRun() const;
    void ActivateThrowSkills(bool bAcrobaticAsks);
    Decision KeepBall(Decision decision);

    KXActionDefender& m_fielder;
    bool m_bGuides = false;  // only asks

public:
    // Not called by the game itself.
    bool IsSameOrder(const KXAction* pAction) const;
    bool IsSameOrder(const KXActor* pActor) const;
    static KXActionDefender* GetDefenderToActor(const KXActor* pActor);
    static eBASE GetBaseToOverRun();
    static eBASE GetBaseToFirstRuningRunner();
    static bool IsFlyOutRun(int iRun) { return iRun >= 31 && iRun <= 34; }
};
