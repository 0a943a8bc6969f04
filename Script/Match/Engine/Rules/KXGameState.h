#pragma once
// The state of a match that belongs to no single player, ball or team: innings, counts, runners and bases, steals, who
// catches the ball in play, substitutions, and what two clients of a match tell each other.
//
// The last regular inning always has the number HardValueTable.i_MaxInning, whatever the length of the match.
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/MatchEnums.h"
#include "Script/Match/Action/States/eStateToDefender.h"
#include "Script/Match/Engine/Rules/CatchInfo.h"
#include "Script/Records/Enums.h"

class KXAction;
class KXActionHitter;
class KXActor;
class KXTeam;
namespace PacketData {
struct pd_JudgeDecision;
struct pd_PlayerRecordInfo;
}  // namespace PacketData

class KXGameState : public Tracked {
public:
    using StealGroup = OrderedMap<eEnterOrder, std::shared_ptr<StealRunInfo>>;
    using BaseMap = OrderedMap<eBASE, eEnterOrder>;  // home, first, second, third; NONE for an empty base

    KXGameState();
    ~KXGameState() override;

    // ---- resets, and the tick
    void InitToStartGame() { InitToStartGame_Common(); }
    void InitToStartInning();
    void InitToStartInning_ScoreBoard();
    void InitToEnterHitter();
    void InitToEnterHitter_ScoreBoard();
    void InitToStartInPlay();
    void InitToStartInPlay_Defender();
    void ForgetPeerPlay();  // before each pitch, between half-innings, and when the match goes on in another mode
    void FrameMove();

    // ---- innings and turns
    void AddInning();
    eInning GetNextInningMode() const;
    void ChangeTurns() { m_bIsUserAttacker = IsUserAttakTurn(); }
    bool IsTopInning() const { return m_eInning == eInning::Top; }
    bool IsBottomInning() const { return m_eInning == eInning::Bottom; }
    bool IsLastInning() const;
    bool IsFirstPitch() const { return m_iPitchCntPerOneHitter == 0; }
    bool IsInningFirstHitterAndNoPitch() const { return m_iHitterCntOfInning == 1 && IsFirstPitch(); }
    bool IsFirstHitterOfGame() const { return m_bIsFirstInning && IsInningFirstHitterAndNoPitch(); }
    bool IsFirstPitcherOfGame() const { return m_bIsFirstInning && m_iHitterCntOfInning == 0 && IsFirstPitch(); }
    bool IsPowerOn() const { return m_bIsUserAttacker && m_ePowerState == eHitterCtrlState::Select; }
    void SetIntrude();
    static PacketData::eStadiumTimeZone GetTimeZone();  // drawn

    // ---- counts
    void AddOutCount(int outCount);
    void AddStrikeCount(eEnterOrder hitterID, int strikeCount, bool isFoul = false);
    void AddBallCount(eEnterOrder hitterID, int ballCount);
    bool IsNoOut() const { return m_iOutCount == 0; }
    bool Is2Out() const { return m_iOutCount == 2; }
    bool Is3Out() const { return m_iOutCount > 2; }
    bool IsFullCount() const { return m_iStrikeCount == 2 && m_iBallCount == 3; }
    bool Is2OutFullCount() const { return Is2Out() && IsFullCount(); }
    bool IsZeroCount(const KXActor* pitcher) const;
    bool IsZeroCount(bool afterSwing) const;  // with afterSwing: before the last change
    bool Is3BallThrowOut() const;             // struck out on three pitches
    bool IsFirstBall(int ballMark) const;     // nothing counted yet, and so many pitches thrown to this batter

    // ---- whether a play may end
    bool CheckToEndCheckPlay() const;
    bool CheckToEndHitsPlay() const;
    bool CheckToEndErrorPlay() const;
    bool CheckToEndStealPlay() const;

    // ---- scores
    // What goes with a run: who turned the match, its record, sound and call. KXRecorder::WriteRecordToAddScore, which
    // it calls, adds the run itself to the team's score.
    void AddScoreCount(eEnterOrder runnerID, int score);
    void SetScoreCount(KXTeam* team, eEnterOrder orderID, int score);  // adds to the team's score, without a record
    int GetTotalScoreToAttack() const;
    int GetTotalScoreToDefense() const;
    int GetTotalScoreToHome() const;
    int GetTotalScoreToAway() const;
    int GetTotalScoreToUser() const;
    int GetTotalScoreToOpponent() const;
    int GetDiffScore() const;
    int GetDiffScore(bool isAttacker) const;  // that side's lead; below 0 when it trails
    bool IsSameScore() const { return GetTotalScoreToAttack() == GetTotalScoreToDefense(); }
    bool IsWinToAttacker() const { return GetTotalScoreToAttack() > GetTotalScoreToDefense(); }
    bool IsLoseToAttacker() const { return GetTotalScoreToAttack() < GetTotalScoreToDefense(); }
    bool IsWinToHome() const { return GetTotalScoreToHome() > GetTotalScoreToAway(); }
    bool IsLoseToHome() const { return GetTotalScoreToHome() < GetTotalScoreToAway(); }
    bool IsWinToMyTeam() const { return GetTotalScoreToUser() > GetTotalScoreToOpponent(); }
    bool IsLoseToMyTeam() const { return GetTotalScoreToUser() < GetTotalScoreToOpponent(); }
    eOutcome GetOutcomToMyTeam() const { return Outcome(GetTotalScoreToUser(), GetTotalScoreToOpponent()); }
    bool IsWelcomeEnd() const;  // to be celebrated: the user has won, or anybody in a match that he only watches
    bool IsWinLoseToMyTeam(int64_t teamUID, bool isLead, int gap) const;  // it leads, or trails, by at least `gap`
    bool IsByeHit() const { return IsLastInning() && IsBottomInning() && IsTurnAround(); }  // the winning run is in

    // ---- the end of the game
    bool IsEndGameOfEndInning() const;
    bool IsAllSkipEndGameOfEndInning() const { return Is3Out() && IsEndGameOfEndInning(); }
    bool IsEndGameOfPlaying() const;  // a winning run in the last half

    // ---- runners. Main safe: the base a runner holds and returns to. Safe: that he stands on. Line: that he has left.
    void InitToRunnerInfo();
    void AddRunner(eBASE base, eEnterOrder runnerID);
    void DelRunner(eEnterOrder orderID);
    void SetMainSafeBase(eBASE base, eEnterOrder runnerID);
    void SetSafeBase(eBASE base, eEnterOrder runnerID);
    void SetLeaveBase(eBASE base, eEnterOrder runnerID);
    bool ChangeRunnerState(eEnterOrder oldID, eEnterOrder newID);
    void SetLastBase();

    std::vector<eEnterOrder> GetRunnerInfo() const { return m_pRunners; }
    int GetRunnerCount() const { return static_cast<int>(m_pRunners.size()); }
    bool IsRunner() const { return !m_pRunners.empty(); }
    bool IsRunner(eBASE base) const { return IsSafeRunner(base) || IsLineRunner(base); }
    bool IsRunner(eEnterOrder orderID) const;
    eEnterOrder GetPlayerToMainSafeBase(eBASE base) const { return m_dicMainSafeInfo.Get(base); }
    eEnterOrder GetPlayerToSafeBase(eBASE base) const { return m_dicSafeInfo.Get(base); }
    eEnterOrder GetPlayerToLineBase(eBASE base) const { return m_dicLineInfo.Get(base); }
    eEnterOrder GetPlayerToLastBase(eBASE base) const { return m_dicLastBaseInfo.Get(base); }
    eBASE GetBaseToMainSafePlayer(eEnterOrder runnerID) const { return BaseOf(m_dicMainSafeInfo, runnerID); }
    eBASE GetBaseToSafePlayer(eEnterOrder orderID) const { return BaseOf(m_dicSafeInfo, orderID); }
    eBASE GetBaseToLinePlayer(eEnterOrder orderID) const { return BaseOf(m_dicLineInfo, orderID); }
    KXActionHitter* GetActionToMainSafeBase(eBASE base) const { return ActionOf(GetPlayerToMainSafeBase(base)); }
    KXActionHitter* GetActionToSafeBase(eBASE base) const { return ActionOf(GetPlayerToSafeBase(base)); }
    KXActionHitter* GetActionToLineBase(eBASE base) const { return ActionOf(GetPlayerToLineBase(base)); }
    bool IsMainSafeRunner(eBASE base) const { return GetPlayerToMainSafeBase(base) != eEnterOrder::NONE; }
    bool IsSafeRunner(eBASE base) const { return GetPlayerToSafeBase(base) != eEnterOrder::NONE; }
    bool IsLineRunner(eBASE base) const { return GetPlayerToLineBase(base) != eEnterOrder::NONE; }
    bool IsSafeRunner() const { return GetSafeBaseState() != eSafeBase::None; }
    bool IsSafeRunner(eEnterOrder orderID) const { return GetBaseToSafePlayer(orderID) != eBASE::BASE_NONE; }
    bool IsRunningRunner(eEnterOrder orderID) const { return GetBaseToLinePlayer(orderID) != eBASE::BASE_NONE; }
    bool IsRunningRunner() const;  // one whose run isn't a free advance
    int GetLineBaseCount() const;
    bool IsMainSafeToBase1() const { return IsMainSafeRunner(eBASE::BASE_1); }
    bool IsMainSafeToBase2() const { return IsMainSafeRunner(eBASE::BASE_2); }
    bool IsMainSafeToBase3() const { return IsMainSafeRunner(eBASE::BASE_3); }
    bool IsMainSafeToBase12() const { return IsMainSafeToBase1() && IsMainSafeToBase2(); }
    bool IsMainSafeToBase13() const { return IsMainSafeToBase1() && IsMainSafeToBase3(); }
    bool IsMainSafeToOnlyBase1() const { return GetMainSafeBaseState() == eSafeBase::Base_1; }
    bool IsMainSafeToOnlyBase12() const { return GetMainSafeBaseState() == eSafeBase::Base_1_2; }
    bool IsMainSafeToALL() const { return GetMainSafeBaseState() == eSafeBase::Base_All; }
    bool IsPullBase() const { return IsMainSafeToALL(); }
    bool IsEmptyToMainSafe() const { return GetMainSafeBaseState() == eSafeBase::None; }
    eSafeBase GetMainSafeBaseState() const { return Occupied(m_dicMainSafeInfo); }
    eSafeBase GetSafeBaseState() const { return Occupied(m_dicSafeInfo); }
    int PitcherMainSafeToRunnerCount() const;  // 0 none, 1 to 3 one runner, 4 to 6 two, 7 bases loaded
    int GeMainSafeToRunnerCount();             // the same for the fielders' places; kept in m_iShiftIndex
    eBASE GetBaseOfFirstSafe() const;
    eBASE GetBaseOfFirstLine() const;
    eEnterOrder GetPlayerOfFirst() const;  // the lead runner
    KXActionHitter* GetPlayerOfFirstAction() const { return ActionOf(GetPlayerOfFirst()); }
    eBASE GetGoalBaseOfFirster() const;      // the base that the lead runner stands on, or the next on his way
    eBASE GetGoalBaseOfFirstRunner() const;  // the next base of the foremost runner between two bases
    eBASE GetBaseOfFirstSteal() const;       // the foremost base that a runner steals
    // Whether somebody is there, is coming or comes back; the second leaves out who is coming, and the batter at home.
    bool IsWhoRunnerOfTargetBase(eBASE base, eEnterOrder exceptID) const;
    bool IsFrontRunnerOfTargetBase(eBASE base, eEnterOrder exceptID) const;
    bool IsForceBase() const;
    bool IsForceBase(eBASE base) const;
    // Whether there are at least as many runners as bases, from the one before (after) `base` to endBase.
    bool IsFullRunnerToPreviousBase(eBASE base, eBASE endBase) const;
    bool IsFullRunnerToNextBase(eBASE base, eBASE endBase) const;

    // ---- steals: credited once all who ran together stand on a base
    void ClearStealInfo();
    void RemoveStealRunner(eEnterOrder runnerID);
    void FailSteal(eEnterOrder runnerID);  // for all who ran together with him
    void FrameMoveToSteal();
    bool IsStealBooking() const;
    void SpendLongLead();  // one of the user's, if a runner of his has taken one

    // ---- who catches the ball in play. A fake catcher goes for a ball that he will just miss.
    using CatchInfo = std::shared_ptr<CatchBallInfo>;
    void InitCatchInfo();
    void AddCatchInfo(eDefensePosition defenderPosition, int ticToDefender, int ticToStatOfWait,
                      const HitFlyHistory& ballHistory, float length);
    void AddFakeCatchInfo(eDefensePosition defenderPosition, int ticToDefender, int ticToStatOfWait,
                          const HitFlyHistory& ballHistory, float length, bool stops);
    CatchBallInfo* GetCatchInfo(eDefensePosition defenderPosition) const {
        return Candidate(dicCatchBallInfo, defenderPosition);
    }
    CatchBallInfo* GetFakeCatchInfo(eDefensePosition defenderPosition) const {
        return Candidate(dicFakeCatchBallInfo, defenderPosition);
    }
    Vec3 GetCatchPos(eDefensePosition defenderPosition) const;
    bool IsFlyCatchMan() const { return m_pFlyCatchInfo != nullptr; }
    bool IsFlyCatchMan(eDefensePosition defenderPosition) const {
        return m_pFlyCatchInfo && m_pFlyCatchInfo->m_eDefPos == defenderPosition;
    }
    eDefensePosition GetBoundCatchMan() const {
        return m_pBoundCatchInfo ? m_pBoundCatchInfo->m_eDefPos : eDefensePosition::NONE;
    }
    eDefensePosition GetCatchBallOfFirster() const { return Firster() ? Firster()->m_eDefPos : eDefensePosition::NONE; }
    bool IsCatchBallToFirster(eDefensePosition defenderPosition) const {
        return Firster() && Firster()->m_eDefPos == defenderPosition;
    }
    Vec3 GetCatchPosOfFirster() const;
    const HitFlyHistory* GetCatchHistoryToFirster() const {
        return Firster() ? Firster()->m_pBallHistory.get() : nullptr;
    }
    float GetCatchBallSpeedOfFirster() const;
    bool IsCatchErrorOfFirster() const;
    bool IsMistakeFlyOut() const;  // caught just after its first bounce: runners may take it for an out
    void ResetFakeCatcher(eDefensePosition position);
    void ExceptionFakeCatch();

    static Vec4 CalculateFlyErrorDirection();
    Vec3 CalculateLowErrorDirection() const;
    float CalculateErrorPassThroughPercent() const;
    void AddCatchError() { ++m_dicCatchError[m_iInningCount]; }

    // ---- who backs up which base, in order of arrival, and the base chosen for the next throw
    using BackUpList = std::vector<eEnterOrder>;
    void AddBaseBackUp(eBASE base, eEnterOrder orderID);
    void DelBaseBackUp(eEnterOrder orderID);
    eBASE GetBaseBackUp(eEnterOrder orderID) const;
    bool IsFullBackUp(eBASE base) const { return GetBackUpList(base) && GetBackUpList(base)->size() >= 2; }
    eOrders GetOrderToBackUp(eEnterOrder orderID) const;

    // ---- substitutions that wait to be carried out
    void RegeditToChangeHitter(eEnterOrder newID);
    void RegeditToChangePitcher(eEnterOrder newID);
    void RegeditToChangeRunner(eBASE base, eEnterOrder newID);
    void RegeditToChangeExerciseHitter(KXActor* hitter);
    void RegeditToChangeExercisePitcher(KXActor* pitcher);
    void RemoveChangePlayer(eEnterOrder orderID, bool isAttacking) { Changes(isAttacking).Remove(orderID); }
    KXActor* GetActorToChangeHitter() const;
    KXActor* GetActorToChangePitcher() const;
    bool IsChangeHitter() const { return GetActorToChangeHitter() != nullptr; }
    bool IsChangePitcher() const { return GetActorToChangePitcher() != nullptr; }
    KXActor* GetActorToChangeRunner() const { return m_pChangeRunner.Get(); }
    eBASE GetBaseToChangeRunner() const { return m_eChangeBase; }
    bool IsChangeRunner() const { return m_eChangeBase != eBASE::BASE_NONE; }
    KXActor* GetActorToChangeOriRunner() const;
    void ChangePlayer();  // registers what the server announced and hands it to the current step

    // ---- the home-run challenge
    bool SelectBonus();  // draws one when this pitch has a bonus
    // The setters return true for a new best.
    bool SetFlyScore(float distance);
    bool SetHumerun();
    bool SetComboHumerun();
    void InitToNoHomerun_ChallengeHit() { m_iCHCurComboHomerun = 0; }
    bool SetScoreToTotal();
    int GetBonusToPower() const { return m_eBonus == eChallengeHitBonus::PowerUP ? 5 : 0; }
    int GetBonusToContact() const { return m_eBonus == eChallengeHitBonus::ContactUP ? 10 : 0; }
    void WriteSuperLeguePoint(eWriteRecordToBatter record, const KXActor* runner);

    // ---- snapshots of the simulated plays
    std::unique_ptr<KXGameState> DeepCopy() const;
    void CopyTo(const KXGameState* source);  // from the source into this one

    eInning m_eInning = eInning::None;
    int m_iInningCount = 0, m_iInningBegin = 0;
    bool m_bIsFirstInning = false;  // from the start of the game until its first change of sides
    bool m_bIsUserAttacker = false;
    eIntrude m_eIntrude = eIntrude::none;
    eSimulCtrlPitch m_eSimulPitchMode{};  // how the computer's side plays
    eSimulCtrlHit m_eSimulHitMode{};
    eSimulCtrlChange m_eSimulChangeMode{};
    eSimulCtrlShift m_eSimulCtrlShiftMode{};    // of the user's defence
    eSimulCtrlShift m_eAISimulCtrlShiftMode{};  // of the computer's, or of the other client's
    eSimulCtrlDefender m_eSimulCtrlDefnederMode{};
    eSimulCtrlRunner m_eSimulCtrlRunnerMode{};

    Ref<KXActor> m_pChangeHitter, m_pChangeRunner, m_pChangePitcher;
    OrderedMap<eEnterOrder, Ref<KXActor>> m_dicChangeAttackerPlayer, m_dicChangeDefenderPlayer;  // by who leaves
    eBASE m_eChangeBase = eBASE::BASE_NONE;
    OrderedMap<int64_t, std::vector<int64_t>> m_lstInPlayer, m_lstOutPlayer;  // by team; item for item
    OrderedMap<int64_t, std::vector<std::shared_ptr<PacketData::pd_PlayerRecordInfo>>> m_lstPlayerRecord;

    int m_iCHMaxPitchCount = 10, m_iCHPitchCount = 0;
    eChallengeHitBonus m_eBonus = eChallengeHitBonus::None;
    std::vector<int> m_pBonusTimming;
    int m_iCHCurFlyScore = 0, m_iCHCurComboHomerun = 0, m_iCHTotalScore = 0;
    int m_iCHMaxHomerun = 0, m_iCHMaxComboHomerun = 0, m_iCHMaxToFly = 0;
    int m_iBestScore = 0, m_iBestHomerun = 0, m_iBestFly = 0, m_iBestComboHomerun = 0;
    int m_iDefenderCount = 5, m_iEnterInning = 0;  // both for KXSimulator::IsDefenderMode
    float m_fNotPass = 1;
    int m_iPvPCheckCount = 5, m_iPvPStealCount = 5, m_iPvPIntentionFourBall = 3;  // left to the user
    bool m_bStealLong = false;    // who means to steal takes a long lead
    bool m_bInningStart = false;  // a half has begun, and the runners whom it may begin with aren't placed yet
    int m_iShiftIndex = 0;
    bool m_bDetailBunt = false;  // the user bunts by leading the bat to the ball
    int m_iHitterCntOfInning = 0;
    eHitterCtrlState m_eAutoState{}, m_ePowerState{}, m_eBuntState{};
    eHitterCtrlState m_eKeepAutoState{}, m_eKeepPowerState{};
    bool m_bIsLastOnBase = false;  // somebody was on base when the latest pitch was made ready

    BaseMap m_dicMainSafeInfo, m_dicSafeInfo, m_dicLineInfo, m_dicLastBaseInfo;
    eEnterOrder m_eHomeInRunner = eEnterOrder::NONE, m_eTurnAroundRunner = eEnterOrder::NONE;
    int m_iTurnAroundRunBase = 0;  // how many bases that runner was from home
    StealGroup m_dicStealRunnerInfo;
    std::vector<std::unique_ptr<StealGroup>> m_pStealGroupInfo;
    std::vector<eEnterOrder> m_pRunners;
    int m_iPitchCntPerOneHitter = 0;

    bool m_bIsDefensive = false, m_bIsInFieldFly = false;
    eBASE m_eBookingThrowBase = eBASE::BASE_NONE;
    int m_iTime_FirstTimeBookingThrowBase = 0;  // the tick of the user's first order to throw; 0: none in this play
    CatchInfo m_pFlyCatchInfo, m_pBoundCatchInfo, m_pFlyFakeCatchInfo, m_pBoundFakeCatchInfo;
    OrderedMap<eDefensePosition, CatchInfo> dicCatchBallInfo, dicFakeCatchBallInfo;

    int m_iOutCount = 0, m_iStrikeCount = 0, m_iBallCount = 0;
    int m_iBeforeStrikeCount = 0, m_iBeforeBallCount = 0;
    int m_iOutCountToOneHitter = 0, m_iScoreCountToOneHitter = 0;
    bool m_bIsSamePoint = false;                             // the score was level when the play began
    int m_iTimeOutCount = 0;                                 // substitutions that the user has made
    KXEvent<eEnterOrder> EventToStrikeOut, EventToFourBall;  // with the batter
    PacketData::GameGiveupType GameEndType = PacketData::GameGiveupType::None;

    std::vector<float> StartDegreeSplitedAsFourAngle;
    Vec4 vPvPFlyError, PvPLowError;  // the directions of a catch error, agreed on by both clients

    // What the two clients have noted of each other's fielding: ForgetPeerPlay clears it.
    bool PvPCatchInfo = false;
    bool bWaitCatch = false;  // a replaying fielder waits for the other client's catch
    OrderedMap<eDefensePosition, eStateToDefender> PvPDicCatchMotion;
    OrderedMap<eEnterOrder, std::shared_ptr<PacketData::pd_JudgeDecision>> PvPDicJudgeDecision, PvPEarlyJudgeDecision;
    OrderedMap<eDefensePosition, bool> PvPEarlyCatch;

    OrderedMap<int, int> m_dicCatchError;  // by inning

private:
    // ---- resets, and the tick
    void InitToStartGame_Common();
    void InitToStartInning_Attacker();
    void InitToEnterHitter_Defender() { m_iPitchCntPerOneHitter = 0; }
    void InitToStartInPlay_Common();
    void InitToStartInPlay_Attacker();
    void InitToStartInPlay_ChallengeHit();
    void FrameMove_Defender();  // the deadline of the peer's umpire decisions

    // ---- innings and turns
    int GetNextInningCount(eInning inningMode) const { return m_iInningCount + (inningMode == eInning::Top ? 1 : 0); }
    bool IsUserAttakTurn() const;

    // ---- scores
    void PlaySoundToScore(eEnterOrder runnerID);
    void ShowUIToScore(eEnterOrder runnerID);
    bool IsTurnAround() const { return m_eTurnAroundRunner != eEnterOrder::NONE && m_iTurnAroundRunBase != 0; }

    // ---- runners. Main safe: the base a runner holds and returns to. Safe: that he stands on. Line: that he has left.
    void RemoveMainSafeInfo(eEnterOrder runnerID) { Remove(m_dicMainSafeInfo, runnerID); }
    void RemoveSafeInfo(eEnterOrder runnerID) { Remove(m_dicSafeInfo, runnerID); }
    void RemoveLineInfo(eEnterOrder runnerID) { Remove(m_dicLineInfo, runnerID); }

    // ---- steals: credited once all who ran together stand on a base
    bool IsStealInfo() const { return !m_dicStealRunnerInfo.Empty() && !m_pStealGroupInfo.empty(); }
    void SetStealRunnerToLeave(eBASE base, eEnterOrder runnerID);
    void SetStealRunnerToSafe(eBASE base, eEnterOrder runnerID);
    bool SetStealRunnerToInInfo(eBASE base, eEnterOrder runnerID);
    bool SetStealRunnerToRunningGroup(eEnterOrder runnerID);
    bool SetStealRunnerToNewGroup(eEnterOrder runnerID);
    std::vector<StealGroup*> GetGroupToRunRunner();
    bool IsRunAllRunner(const StealGroup& group) const;
    std::vector<StealGroup*> GetGroupsToInRunner(eEnterOrder runnerID);
    static bool IsSafeGroupToAllRunner(const StealGroup& group);
    static bool IsSafeGroupToAllRunner(const std::vector<StealGroup*>& groups);
    bool IsStolen(eEnterOrder runnerID, const StealRunInfo& info);
    std::vector<eEnterOrder> ProcessWriteStealRecord();
    void RemoveStealRunnerList(const std::vector<eEnterOrder>& runnerIDs);
    void RemoveSafeGroup();

    // ---- who catches the ball in play
    static CatchInfo CreateCatchInfo(eDefensePosition defenderPosition, int ticToDefender, int ticToStatOfWait,
                                     const HitFlyHistory& ballHistory, float length, bool stops);
    // The first two tell the camera as well.
    void SetFastCatchInfoToFly(const CatchInfo& catchInfo);
    void SetFastCatchInfoToBound(const CatchInfo& catchInfo);
    void SetFastFakeCatchInfoToFly(const CatchInfo& catchInfo);
    void SetFastFakeCatchInfoToBound(const CatchInfo& catchInfo);

    // ---- who backs up which base, in order of arrival, and the base chosen for the next throw
    void InitBaseBackUpInfo();
    const BackUpList* GetBackUpList(eBASE base) const { return m_dicBaseBackUpInfo.Find(base); }
    void InitThrowBase();

    // ---- substitutions that wait to be carried out
    void RegeditToChangePlayer(eEnterOrder outgoingID, KXActor* incoming, bool isAttacking);
    bool IsChangePlayer(eEnterOrder orderID, bool isAttacking) const { return Changes(isAttacking).Has(orderID); }
    KXActor* GetChangePlayer(eEnterOrder orderID, bool isAttacking) const;
    bool IsDefenderChange() const;
    bool IsRunnerChange() const;

    // ---- the home-run challenge
    int GetBonusToScore() const { return m_eBonus == eChallengeHitBonus::FlyScoreX2 ? m_iCHCurFlyScore : 0; }
    int GetComboHomerunScore() const { return m_iCHCurComboHomerun ? 100 * (m_iCHCurComboHomerun - 1) : 0; }

    using ActorMap = OrderedMap<eEnterOrder, Ref<KXActor>>;
    static eOutcome Outcome(int mine, int theirs);
    static void Remove(BaseMap& bases, eEnterOrder runnerID);
    static eBASE BaseOf(const BaseMap& bases, eEnterOrder runnerID);
    static eSafeBase Occupied(const BaseMap& bases);
    static KXActionHitter* ActionOf(eEnterOrder runnerID);
    bool IsBallHeld() const;
    template<class Step> bool IsFullRunner(eBASE base, eBASE endBase, Step getStep) const;
    const CatchBallInfo* Firster() const { return m_pFlyCatchInfo ? m_pFlyCatchInfo.get() : m_pBoundCatchInfo.get(); }
    static CatchBallInfo* Candidate(const OrderedMap<eDefensePosition, CatchInfo>& byPosition,
                                    eDefensePosition defenderPosition);
    ActorMap& Changes(bool isAttacking) { return isAttacking ? m_dicChangeAttackerPlayer : m_dicChangeDefenderPlayer; }
    const ActorMap& Changes(bool isAttacking) const {
        return isAttacking ? m_dicChangeAttackerPlayer : m_dicChangeDefenderPlayer;
    }
    void RegisterServerChanges();

    int m_iMinCatchTime = INT32_MAX;  // ticks
    OrderedMap<eBASE, BackUpList> m_dicBaseBackUpInfo;

    // Points of the league mode.
    struct KXSuperLeaguePoint {
        OrderedMap<eWriteRecordToBatter, int> dicSuperPoint;
        KXSuperLeaguePoint() { Reset(); }
        void Reset();
        int GetAccumPoint() const { return 0; }
    };
    KXSuperLeaguePoint m_cSuperLeaguePoint;

public:
    // Not called by the game itself.
    void InitToStartGame_ChallengeHit() {}
    void InitToStartGame_LegendTeam() {}
    void InitToStartGame_Attacker();
    void FrameMove_Attacker() { FrameMoveToSteal(); }
    void SelectTurns(bool isUserAttacker) { m_bIsUserAttacker = isUserAttacker; }
    bool IsAutoOn() const { return m_bIsUserAttacker && m_eAutoState == eHitterCtrlState::Select; }
    void CheckIntrudePlay() {}
    bool IsIntrudePlay() const;
    bool IsPlayGame() const;
    bool Is1Out() const { return m_iOutCount == 1; }
    eOutcome GetOutcomToHome() const { return Outcome(GetTotalScoreToHome(), GetTotalScoreToAway()); }
    bool IsWinnerTeam(int64_t teamUID) const;
    bool CheckToSave(int diffScore, int runnerCount) const;
    bool IsEndGameOfChallengeHit() const { return m_iCHPitchCount >= m_iCHMaxPitchCount; }
    void SetHomeInRunner(eEnterOrder orderID) { m_eHomeInRunner = orderID; }
    bool IsLineRunner() const { return GetLineBaseCount() > 0; }
    eBASE GetBaseOfFirstMainSafe() const { return GetBaseToMainSafePlayer(GetPlayerOfFirst()); }
    eBASE GetGoalSafeBaseOfFirstRunner() const;
    eEnterOrder GetMyFrontBase(eBASE base) const;
    void RemoveGroup(const std::vector<StealGroup*>& groups);
    Vec3 GetFakeCatchPos(eDefensePosition defenderPosition) const;
    bool IsBoundCatchMan() const { return m_pBoundCatchInfo != nullptr; }
    bool IsBoundCatchMan(eDefensePosition defenderPosition) const {
        return m_pBoundCatchInfo && m_pBoundCatchInfo->m_eDefPos == defenderPosition;
    }
    eDefensePosition GetFlyCatchMan() const {
        return m_pFlyCatchInfo ? m_pFlyCatchInfo->m_eDefPos : eDefensePosition::NONE;
    }
    bool IsCatchBallToFirster2(eDefensePosition defenderPosition) const {
        return !Firster() || Firster()->m_eDefPos == defenderPosition;
    }
    bool IsFakeCatchBallToFirster(eDefensePosition defenderPosition) const;
    void RegeditToChangeExerciseHitter();
    void RegeditToChangeExercisePitcher();
    bool IsChangePlayer() const { return !m_dicChangeAttackerPlayer.Empty() || !m_dicChangeDefenderPlayer.Empty(); }
    eEnterOrder GetEnterOrderFromChangePlayers(const KXActor* actor, bool isAttacking) const;
    int GetFlyScore() const { return m_iCHCurFlyScore; }
    KXSuperLeaguePoint& GetSuperLeaguePoint() { return m_cSuperLeaguePoint; }
};
