#pragma once
// The umpire: owns the balls and the four umpire figures, judges pitches, fouls, outs and safe runners, and counts
// runs.
#include "Script/Framework/KXEvent.h"
#include "Script/Match/Control/Commands.h"

class KXActionHitter;
class KXActionJudge;
class KXActor;
class KXBall;
namespace Tcp::PVP {
struct C2C_AddScore;
struct C2C_CatcherCatch;
}  // namespace Tcp::PVP

class KXJudge : public Tracked {
public:
    KXJudge();
    ~KXJudge() override;

    void Initialize();
    void DestoryJudge();
    void FrameMove();  // every tick
    void Update();     // every frame
    void Pause(bool pause);
    void InitToHitterValue();  // before every pitch

    // ---- balls: a ring handed out one a pitch, and one for predictions
    KXBall* CreateBall();
    KXBall* GetCurrentBall() const;
    const std::vector<std::unique_ptr<KXBall>>& GetListToBall() const { return m_pListBall; }
    KXBall* GetSimulBall() const { return m_pSimulBall.get(); }
    void DisableBall();
    void ResetBallList();

    // ---- the pitch
    void SetHitterSwing(eEnterOrder hitterID, bool isHit, bool isBunt);
    void SetCatcherCatchToPitchBall(eEnterOrder hitterID, Vec3 ballArrivalPos, bool isError);
    bool IsStrikeToPos(Vec3 pos) const;
    static bool IsStrikeToPos(Vec4 rect, Vec3 pos);  // left, bottom, right, top; edges included
    void CheckBallCount();
    void CheckBallCount(const Tcp::PVP::C2C_CatcherCatch& packet);
    void SetFoulBall(eEnterOrder hitterID);
    void CloseHitter();  // ends the batter's turn, and forgets who has scored
    void CancleCloseHitter();
    void SetNotOut(eEnterOrder hitterID);
    bool CheckToNotout(bool isPitchError) const;
    bool IsHitterBuntting() const;
    void SetCatchError(eDefensePosition defenderPosition);
    void ForgetCatchError() { m_bIsCatchError = m_bIsFlyDropped = m_bIsHitFumbled = false; }
    void OnActionEventToDeadBall(eEnterOrder hitterID, eEnterOrder pitcherID);
    void OnStateEventToStrikeOut(eEnterOrder hitterID);
    void OnStateEventToFourBall(eEnterOrder hitterID);
    void OnBallEventToGroundRuleDouble();
    float GetBallSubtractPoint(Vec3 pos) const;
    bool IsSafeBase1ToHitterRunner() const;

    // ---- outs and safe runners
    void SetFlyOut(eEnterOrder runnerID, eDefensePosition defenderPosition);
    void SetForceOut(eEnterOrder runnerID, eDefensePosition defenderPosition, eBASE base);
    void SetTagOut(eEnterOrder runnerID, eDefensePosition defenderPosition, eBASE base);
    void OutRunner(eEnterOrder outRunnerID, eDefensePosition defenderPosition, eBASE outBase, eOutType type);
    // These two only make the commentator speak.
    void SetSafeToTag(eEnterOrder runnerID, eBASE base);
    void SetSafeToForce(eEnterOrder runnerID, eBASE base);
    void OnEventToSafeBase1(eEnterOrder runnerID);
    void OnEventToSafeBase2(eEnterOrder runnerID);
    void OnEventToSafeBase3(eEnterOrder runnerID);
    void OnEventToSafeBaseHome(eEnterOrder runnerID);
    bool IsSafeInfo(eEnterOrder runnerID, eBASE base);  // he has been called safe there already; notes this call

    void JudgeActionControl(eJudge judgeType, eCtrlToJudge command);
    const OrderedMap<eJudge, std::unique_ptr<KXActionJudge>>& Action() const { return m_dicJudges; }

    // ---- runs. Those that the play could still void are pending; who comes home under a fly is held there.
    void SetHomeIn(eEnterOrder runnerID);
    void SetHomeRun(KXActor* hitter);
    // False for one that is out of the air on this client only: the other one's fielder has caught it, and runs count.
    bool IsFoulGrounded() const { return m_bIsFoul && !m_bIsFlyOut; }
    void AddHomeInKeppPlayer(eEnterOrder runnerID);
    bool IsKeepPlayer(eEnterOrder runnerID) const;
    void RemoveKeepPlayer(eEnterOrder runnerID);
    bool IsHomeInPlayer(eEnterOrder runnerID) const;
    bool CheckToKeepScore(eEnterOrder runnerID) const;
    void AddKeepScore(eEnterOrder runnerID);
    void AddScore(eEnterOrder runnerID, int score);
    void AcceptToKeepScore();
    void ClearToKeepScore() { m_pScoreKeepInfo.clear(); }
    void UpdateToKeepScore();
    void UpdateToKeepPlayer();
    static bool CheckToTurnAround(int attackScore, int defenseScore, int addScore);
    static bool CheckToDefeatPitcher(int attackScore, int defenseScore, int addScore);
    void SetAddScore(eEnterOrder runnerID, int score, eGameStep sendStep);
    void PvPAddScore();           // listens for the runs that the other client reports
    bool IsPvPSync() const;       // the other client decides the runs
    bool IsScoredByBoth() const;  // in this play each client counts the runs by itself
    bool IsSendPvP() const;       // this one does, and reports them

    OrderedMap<eJudge, std::unique_ptr<KXActionJudge>> m_dicJudges;
    int m_iIdxToCurrentBall = 0;
    std::unique_ptr<KXBall> m_pSimulBall;
    std::vector<std::unique_ptr<KXBall>> m_pListBall;
    bool m_bIsStrike = false, m_bIsBall = false, m_bIsFourBall = false, m_bIsDeadBall = false;
    bool m_bIsFoul = false, m_bIsThreeBuntFoul = false;
    bool m_bIsKeepHitter = false;  // the batter's turn goes on
    bool m_bIsFlyOut = false, m_bIsForceOut = false, m_bIsTagOut = false, m_bIsStrikeOut = false;
    bool m_bIsNotOut = false;  // uncaught third strike: the batter runs
    bool m_bIsRunnerOut = false;
    int m_iRunnerOutToAllCount = 0, m_iRunnerOutToNoFlyCount = 0;  // outs of the play, strike-outs not counted
    bool m_bIsCatchError = false;
    bool m_bIsFlyDropped = false, m_bIsHitFumbled = false;  // the first fumble: of a fly, or of a hit in the outfield
    std::vector<eEnterOrder> m_pScoreKeepInfo;              // whose runs are pending
    std::vector<eEnterOrder> m_pScoreKeepPlayer;            // who is held at home until the fly is down
    std::vector<eEnterOrder> m_pHomeInPlayer;               // whose runs have counted
    bool m_bIsSwing = false, m_bIsBunt = false, m_bIsHit = false, m_bIsSteal = false;
    bool m_bIsGroundRuleDouble = false, m_bIsHomeRun = false;
    bool m_bIsEndHitterBox = false;  // the batter's turn is over
    bool m_bIsPause = false;
    KXEvent<KXBall*> EventCreateBall, EventDelBall;
    KXEvent<eEnterOrder> EventToFlyOut, EventToForceOut, EventToTagOut;  // with the runner
    KXEvent<eEnterOrder> EventToSafeBase1, EventToSafeBase2, EventToSafeBase3, EventToSafeBaseHome;
    OrderedMap<eEnterOrder, eBASE> DicSafeInfo;

private:
    void CountRunnerOut(KXActionHitter& runner);
    void CreditFielders(eDefensePosition defenderPosition, eOutType type);
    bool IsDoublePlay(eBASE outBase, eOutType type) const;  // this out is its second
    bool IsNiceCatch(eDefensePosition defenderPosition, eBASE outBase, eOutType type) const;
    void PlaySoundToRunnerOut(eEnterOrder outRunnerID, eDefensePosition defenderPosition, eBASE outBase, eOutType type);
    void PlaySoundToRunnerSafe(eEnterOrder runnerID);
};
