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
    void AddOutCount(int iOutCnt);
    void AddStrikeCount(eEnterOrder eHitter, int iStrikeCnt, bool is_foul = false);
    void AddBallCount(eEnterOrder eHitter, int iBallCnt);
    bool IsNoOut() const { return m_iOutCount == 0; }
    bool Is2Out() const { return m_iOutCount == 2; }
    bool Is3Out() const { return m_iOutCount > 2; }
    bool IsFullCount() const { return m_iStrikeCount == 2 && m_iBallCount == 3; }
    bool Is2OutFullCount() const { return Is2Out() && IsFullCount(); }
    bool IsZeroCount(const KXActor* pPitcher) const;
    bool IsZeroCount(bool bSwing) const;  // with bSwing: before the last change
    bool Is3BallThrowOut() const;         // struck out on three pitches
    bool IsFirstBall(int iBallMark) const;

    // ---- whether a play may end
    bool CheckToEndCheckPlay() const;
    bool CheckToEndHitsPlay() const;
    bool CheckToEndErrorPlay() const;
    bool CheckToEndStealPlay() const;

    // ---- scores
    // What goes with a run: who turned the match, its record, sound and call. KXRecorder::WriteRecordToAddScore, which
    // it calls, adds the run itself to the team's score.
    void AddScoreCount(eEnterOrder eRunner, int iScore);
    void SetScoreCount(KXTeam* pTeam, eEnterOrder eOrderID, int iScore);  // adds to the team's score, without a record
    int GetTotalScoreToAttack() const;
    int GetTotalScoreToDefense() const;
    int GetTotalScoreToHome() const;
    int GetTotalScoreToAway() const;
    int GetTotalScoreToUser() const;
    int GetTotalScoreToOpponent() const;
    int GetDiffScore() const;
    int GetDiffScore(bool bIsAttacker) const;
    bool IsSameScore() const { return GetTotalScoreToAttack() == GetTotalScoreToDefense(); }
    bool IsWinToAttacker() const { return GetTotalScoreToAttack() > GetTotalScoreToDefense(); }
    bool IsLoseToAttacker() const { return GetTotalScoreToAttack() < GetTotalScoreToDefense(); }
    bool IsWinToHome() const { return GetTotalScoreToHome() > GetTotalScoreToAway(); }
    bool IsLoseToHome() const { return GetTotalScoreToHome() < GetTotalScoreToAway(); }
    bool IsWinToMyTeam() const { return GetTotalScoreToUser() > GetTotalScoreToOpponent(); }
    bool IsLoseToMyTeam() const { return GetTotalScoreToUser() < GetTotalScoreToOpponent(); }
    eOutcome GetOutcomToMyTeam() const { return Outcome(GetTotalScoreToUser(), GetTotalScoreToOpponent()); }
    bool IsWelcomeEnd() const;  // nothing is celebrated against the player
    bool IsWinLoseToMyTeam(int64_t iTeamUID, bool bWinCheck, int iGap) const;
    bool IsByeHit() const { return IsLastInning() && IsBottomInning() && IsTurnAround(); }

    // ---- the end of the game
    bool IsEndGameOfEndInning() const;
    bool IsAllSkipEndGameOfEndInning() const { return Is3Out() && IsEndGameOfEndInning(); }
    bool IsEndGameOfPlaying() const;  // a winning run in the last half

    // ---- runners. Main safe: the base a runner holds and returns to. Safe: that he stands on. Line: that he has left.
    void InitToRunnerInfo();
    void AddRunner(eBASE eBase, eEnterOrder eRunner);
    void DelRunner(eEnterOrder eOrderID);
    void SetMainSafeBase(eBASE eBase, eEnterOrder eRunner);
    void SetSafeBase(eBASE eBase, eEnterOrder eRunner);
    void SetLeaveBase(eBASE eBase, eEnterOrder eRunner);
    bool ChangeRunnerState(eEnterOrder eOriPlayer, eEnterOrder eChangePlayer);
    void SetLastBase();

    std::vector<eEnterOrder> GetRunnerInfo() const { return m_pRunners; }
    int GetRunnerCount() const { return static_cast<int>(m_pRunners.size()); }
    bool IsRunner() const { return !m_pRunners.empty(); }
    bool IsRunner(eBASE eBase) const { return IsSafeRunner(eBase) || IsLineRunner(eBase); }
    bool IsRunner(eEnterOrder eOrderID) const;
    eEnterOrder GetPlayerToMainSafeBase(eBASE eBase) const { return m_dicMainSafeInfo.Get(eBase); }
    eEnterOrder GetPlayerToSafeBase(eBASE eBase) const { return m_dicSafeInfo.Get(eBase); }
    eEnterOrder GetPlayerToLineBase(eBASE eBase) const { return m_dicLineInfo.Get(eBase); }
    eEnterOrder GetPlayerToLastBase(eBASE eBase) const { return m_dicLastBaseInfo.Get(eBase); }
    eBASE GetBaseToMainSafePlayer(eEnterOrder EnterPlayer) const { return BaseOf(m_dicMainSafeInfo, EnterPlayer); }
    eBASE GetBaseToSafePlayer(eEnterOrder eOrderID) const { return BaseOf(m_dicSafeInfo, eOrderID); }
    eBASE GetBaseToLinePlayer(eEnterOrder eOrderID) const { return BaseOf(m_dicLineInfo, eOrderID); }
    KXActionHitter* GetActionToMainSafeBase(eBASE eBase) const { return ActionOf(GetPlayerToMainSafeBase(eBase)); }
    KXActionHitter* GetActionToSafeBase(eBASE eBase) const { return ActionOf(GetPlayerToSafeBase(eBase)); }
    KXActionHitter* GetActionToLineBase(eBASE eBase) const { return ActionOf(GetPlayerToLineBase(eBase)); }
    bool IsMainSafeRunner(eBASE eBase) const { return GetPlayerToMainSafeBase(eBase) != eEnterOrder::NONE; }
    bool IsSafeRunner(eBASE eBase) const { return GetPlayerToSafeBase(eBase) != eEnterOrder::NONE; }
    bool IsLineRunner(eBASE eBase) const { return GetPlayerToLineBase(eBase) != eEnterOrder::NONE; }
    bool IsSafeRunner() const { return GetSafeBaseState() != eSafeBase::None; }
    bool IsSafeRunner(eEnterOrder eOrderID) const { return GetBaseToSafePlayer(eOrderID) != eBASE::BASE_NONE; }
    bool IsRunningRunner(eEnterOrder eOrderID) const { return GetBaseToLinePlayer(eOrderID) != eBASE::BASE_NONE; }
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
    eBASE GetGoalBaseOfFirster() const;
    eBASE GetGoalBaseOfFirstRunner() const;
    eBASE GetBaseOfFirstSteal() const;
    bool IsWhoRunnerOfTargetBase(eBASE eBase, eEnterOrder eExceptionRunnder) const;
    bool IsFrontRunnerOfTargetBase(eBASE eBase, eEnterOrder eExceptionRunner) const;
    bool IsForceBase() const;
    bool IsForceBase(eBASE eBase) const;
    bool IsFullRunnerToPreviousBase(eBASE eBase, eBASE eEndBase) const;
    bool IsFullRunnerToNextBase(eBASE eBase, eBASE eEndBase) const;

    // ---- steals: credited once all who ran together stand on a base
    void ClearStealInfo();
    void RemoveStealRunner(eEnterOrder eRunner);
    void FailSteal(eEnterOrder eRunner);  // for all who ran together with him
    void FrameMoveToSteal();
    bool IsStealBooking() const;
    void SpendLongLead();  // one of the user's, if a runner of his has taken one

    // ---- who catches the ball in play
    using CatchInfo = std::shared_ptr<CatchBallInfo>;
    void InitCatchInfo();
    void AddCatchInfo(eDefensePosition eDefPos, int iTicToDefender, int iTicToStatOfWait,
                      const HitFlyHistory& pBallHistory, float fLen);
    void AddFakeCatchInfo(eDefensePosition eDefPos, int iTicToDefender, int iTicToStatOfWait,
                          const HitFlyHistory& pBallHistory, float fLen, bool bStop);
    CatchBallInfo* GetCatchInfo(eDefensePosition eDefPos) const { return Candidate(dicCatchBallInfo, eDefPos); }
    CatchBallInfo* GetFakeCatchInfo(eDefensePosition eDefPos) const { return Candidate(dicFakeCatchBallInfo, eDefPos); }
    Vec3 GetCatchPos(eDefensePosition eDefPos) const;
    bool IsFlyCatchMan() const { return m_pFlyCatchInfo != nullptr; }
    bool IsFlyCatchMan(eDefensePosition eDefPos) const {
        return m_pFlyCatchInfo && m_pFlyCatchInfo->m_eDefPos == eDefPos;
    }
    eDefensePosition GetBoundCatchMan() const {
        return m_pBoundCatchInfo ? m_pBoundCatchInfo->m_eDefPos : eDefensePosition::NONE;
    }
    eDefensePosition GetCatchBallOfFirster() const { return Firster() ? Firster()->m_eDefPos : eDefensePosition::NONE; }
    bool IsCatchBallToFirster(eDefensePosition eDefPos) const { return Firster() && Firster()->m_eDefPos == eDefPos; }
    Vec3 GetCatchPosOfFirster() const;
    const HitFlyHistory* GetCatchHistoryToFirster() const {
        return Firster() ? Firster()->m_pBallHistory.get() : nullptr;
    }
    float GetCatchBallSpeedOfFirster() const;
    bool IsCatchErrorOfFirster() const;
    bool IsMistakeFlyOut() const;  // caught just after its first bounce: runners may take it for an out
    void ResetFakeCatcher(eDefensePosition ePositon);
    void ExceptionFakeCatch();

    static Vec4 CalculateFlyErrorDirection();
    Vec3 CalculateLowErrorDirection() const;
    float CalculateErrorPassThroughPercent() const;
    void AddCatchError() { ++m_dicCatchError[m_iInningCount]; }

    // ---- who backs up which base, in order of arrival, and the base chosen for the next throw
    using BackUpList = std::vector<eEnterOrder>;
    void AddBaseBackUp(eBASE eBase, eEnterOrder eOrderID);
    void DelBaseBackUp(eEnterOrder eOrderID);
    eBASE GetBaseBackUp(eEnterOrder eOrderID) const;
    bool IsFullBackUp(eBASE eBase) const { return GetBackUpList(eBase) && GetBackUpList(eBase)->size() >= 2; }
    eOrders GetOrderToBackUp(eEnterOrder eOrderID) const;

    // ---- substitutions that wait to be carried out
    void RegeditToChangeHitter(eEnterOrder eChangePlayer);
    void RegeditToChangePitcher(eEnterOrder eChangePlayer);
    void RegeditToChangeRunner(eBASE eBase, eEnterOrder eChangePlayer);
    void RegeditToChangeExerciseHitter(KXActor* pHitter);
    void RegeditToChangeExercisePitcher(KXActor* pHitter);
    void RemoveChangePlayer(eEnterOrder eOrder, bool bAttack) { Changes(bAttack).Remove(eOrder); }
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
    bool SelectBonus();
    bool SetFlyScore(float fDistance);
    bool SetHumerun();
    bool SetComboHumerun();
    void InitToNoHomerun_ChallengeHit() { m_iCHCurComboHomerun = 0; }
    bool SetScoreToTotal();
    int GetBonusToPower() const { return m_eBonus == eChallengeHitBonus::PowerUP ? 5 : 0; }
    int GetBonusToContact() const { return m_eBonus == eChallengeHitBonus::ContactUP ? 10 : 0; }
    void WriteSuperLeguePoint(eWriteRecordToBatter eRecord, const KXActor* pRunner);

    // ---- snapshots of the simulated plays
    std::unique_ptr<KXGameState> DeepCopy() const;
    void CopyTo(const KXGameState* pCopy);  // from the copy into this one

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
    int m_iDefenderCount = 5, m_iEnterInning = 0;
    float m_fNotPass = 1;
    int m_iPvPCheckCount = 5, m_iPvPStealCount = 5, m_iPvPIntentionFourBall = 3;  // left to the user
    bool m_bStealLong = false, m_bInningStart = false;
    int m_iShiftIndex = 0;
    bool m_bDetailBunt = false;
    int m_iHitterCntOfInning = 0;
    eHitterCtrlState m_eAutoState{}, m_ePowerState{}, m_eBuntState{};
    eHitterCtrlState m_eKeepAutoState{}, m_eKeepPowerState{};
    bool m_bIsLastOnBase = false;

    BaseMap m_dicMainSafeInfo, m_dicSafeInfo, m_dicLineInfo, m_dicLastBaseInfo;
    eEnterOrder m_eHomeInRunner = eEnterOrder::NONE, m_eTurnAroundRunner = eEnterOrder::NONE;
    int m_iTurnAroundRunBase = 0;  // how many bases that runner was from home
    StealGroup m_dicStealRunnerInfo;
    std::vector<std::unique_ptr<StealGroup>> m_pStealGroupInfo;
    std::vector<eEnterOrder> m_pRunners;
    int m_iPitchCntPerOneHitter = 0;

    bool m_bIsDefensive = false, m_bIsInFieldFly = false;
    eBASE m_eBookingThrowBase = eBASE::BASE_NONE;
    int m_iTime_FirstTimeBookingThrowBase = 0;
    CatchInfo m_pFlyCatchInfo, m_pBoundCatchInfo, m_pFlyFakeCatchInfo, m_pBoundFakeCatchInfo;
    OrderedMap<eDefensePosition, CatchInfo> dicCatchBallInfo, dicFakeCatchBallInfo;

    int m_iOutCount = 0, m_iStrikeCount = 0, m_iBallCount = 0;
    int m_iBeforeStrikeCount = 0, m_iBeforeBallCount = 0;
    int m_iOutCountToOneHitter = 0, m_iScoreCountToOneHitter = 0;
    bool m_bIsSamePoint = false;  // the score was level when the play began
    int m_iTimeOutCount = 0;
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
    int GetNextInningCount(eInning eInningMode) const { return m_iInningCount + (eInningMode == eInning::Top ? 1 : 0); }
    bool IsUserAttakTurn() const;

    // ---- scores
    void PlaySoundToScore(eEnterOrder eHomeInRunner);
    void ShowUIToScore(eEnterOrder eHomeInRunner);
    bool IsTurnAround() const { return m_eTurnAroundRunner != eEnterOrder::NONE && m_iTurnAroundRunBase != 0; }

    // ---- runners. Main safe: the base a runner holds and returns to. Safe: that he stands on. Line: that he has left.
    void RemoveMainSafeInfo(eEnterOrder eRunner) { Remove(m_dicMainSafeInfo, eRunner); }
    void RemoveSafeInfo(eEnterOrder eRunner) { Remove(m_dicSafeInfo, eRunner); }
    void RemoveLineInfo(eEnterOrder eRunner) { Remove(m_dicLineInfo, eRunner); }

    // ---- steals: credited once all who ran together stand on a base
    bool IsStealInfo() const { return !m_dicStealRunnerInfo.Empty() && !m_pStealGroupInfo.empty(); }
    void SetStealRunnerToLeave(eBASE eBase, eEnterOrder eRunner);
    void SetStealRunnerToSafe(eBASE eBase, eEnterOrder eRunner);
    bool SetStealRunnerToInInfo(eBASE eBase, eEnterOrder eRunner);
    bool SetStealRunnerToRunningGroup(eEnterOrder eRunner);
    bool SetStealRunnerToNewGroup(eEnterOrder eRunner);
    std::vector<StealGroup*> GetGroupToRunRunner();
    bool IsRunAllRunner(const StealGroup& pGroup) const;
    std::vector<StealGroup*> GetGroupsToInRunner(eEnterOrder eRunner);
    static bool IsSafeGroupToAllRunner(const StealGroup& dicGroup);
    static bool IsSafeGroupToAllRunner(const std::vector<StealGroup*>& pCheckGroups);
    bool IsStolen(eEnterOrder eRunner, const StealRunInfo& info);
    std::vector<eEnterOrder> ProcessWriteStealRecord();
    void RemoveStealRunnerList(const std::vector<eEnterOrder>& pList);
    void RemoveSafeGroup();

    // ---- who catches the ball in play
    static CatchInfo CreateCatchInfo(eDefensePosition eDefPos, int iTicToDefender, int iTicToStatOfWait,
                                     const HitFlyHistory& pBallHistory, float fLen, bool bStop);
    void SetFastCatchInfoToFly(const CatchInfo& pCatchInfo);
    void SetFastCatchInfoToBound(const CatchInfo& pCatchInfo);
    void SetFastFakeCatchInfoToFly(const CatchInfo& pCatchInfo);
    void SetFastFakeCatchInfoToBound(const CatchInfo& pCatchInfo);

    // ---- who backs up which base, in order of arrival, and the base chosen for the next throw
    void InitBaseBackUpInfo();
    const BackUpList* GetBackUpList(eBASE eBase) const { return m_dicBaseBackUpInfo.Find(eBase); }
    void InitThrowBase();

    // ---- substitutions that wait to be carried out
    void RegeditToChangePlayer(eEnterOrder eChangePlayer, KXActor* pActor, bool bAttack);
    bool IsChangePlayer(eEnterOrder eOrder, bool bAttack) const { return Changes(bAttack).Has(eOrder); }
    KXActor* GetChangePlayer(eEnterOrder eOrder, bool bAttack) const;
    bool IsDefenderChange() const;
    bool IsRunnerChange() const;

    // ---- the home-run challenge
    int GetBonusToScore() const { return m_eBonus == eChallengeHitBonus::FlyScoreX2 ? m_iCHCurFlyScore : 0; }
    int GetComboHomerunScore() const { return m_iCHCurComboHomerun ? 100 * (m_iCHCurComboHomerun - 1) : 0; }

    using ActorMap = OrderedMap<eEnterOrder, Ref<KXActor>>;
    static eOutcome Outcome(int iMine, int iTheirs);
    static void Remove(BaseMap& dicBase, eEnterOrder eRunner);
    static eBASE BaseOf(const BaseMap& dicBase, eEnterOrder eRunner);
    static eSafeBase Occupied(const BaseMap& dicBase);
    static KXActionHitter* ActionOf(eEnterOrder eRunner);
    bool IsBallHeld() const;
    template<class Step> bool IsFullRunner(eBASE eBase, eBASE eEndBase, Step GetStep) const;
    const CatchBallInfo* Firster() const { return m_pFlyCatchInfo ? m_pFlyCatchInfo.get() : m_pBoundCatchInfo.get(); }
    static CatchBallInfo* Candidate(const OrderedMap<eDefensePosition, CatchInfo>& dicInfo, eDefensePosition eDefPos);
    ActorMap& Changes(bool bAttack) { return bAttack ? m_dicChangeAttackerPlayer : m_dicChangeDefenderPlayer; }
    const ActorMap& Changes(bool bAttack) const {
        return bAttack ? m_dicChangeAttackerPlayer : m_dicChangeDefenderPlayer;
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
    void SelectTurns(bool bIsUserAttacker) { m_bIsUserAttacker = bIsUserAttacker; }
    bool IsAutoOn() const { return m_bIsUserAttacker && m_eAutoState == eHitterCtrlState::Select; }
    void CheckIntrudePlay() {}
    bool IsIntrudePlay() const;
    bool IsPlayGame() const;
    bool Is1Out() const { return m_iOutCount == 1; }
    eOutcome GetOutcomToHome() const { return Outcome(GetTotalScoreToHome(), GetTotalScoreToAway()); }
    bool IsWinnerTeam(int64_t iTeamUID) const;
    bool CheckToSave(int iDiffScore, int iRunnerCnt) const;
    bool IsEndGameOfChallengeHit() const { return m_iCHPitchCount >= m_iCHMaxPitchCount; }
    void SetHomeInRunner(eEnterOrder eOrderID) { m_eHomeInRunner = eOrderID; }
    bool IsLineRunner() const { return GetLineBaseCount() > 0; }
    eBASE GetBaseOfFirstMainSafe() const { return GetBaseToMainSafePlayer(GetPlayerOfFirst()); }
    eBASE GetGoalSafeBaseOfFirstRunner() const;
    eEnterOrder GetMyFrontBase(eBASE _eBase) const;
    void RemoveGroup(const std::vector<StealGroup*>& pGroups);
    Vec3 GetFakeCatchPos(eDefensePosition eDefPos) const;
    bool IsBoundCatchMan() const { return m_pBoundCatchInfo != nullptr; }
    bool IsBoundCatchMan(eDefensePosition eDefPos) const {
        return m_pBoundCatchInfo && m_pBoundCatchInfo->m_eDefPos == eDefPos;
    }
    eDefensePosition GetFlyCatchMan() const {
        return m_pFlyCatchInfo ? m_pFlyCatchInfo->m_eDefPos : eDefensePosition::NONE;
    }
    bool IsCatchBallToFirster2(eDefensePosition eDefPos) const { return !Firster() || Firster()->m_eDefPos == eDefPos; }
    bool IsFakeCatchBallToFirster(eDefensePosition eDefPos) const;
    void RegeditToChangeExerciseHitter();
    void RegeditToChangeExercisePitcher();
    bool IsChangePlayer() const { return !m_dicChangeAttackerPlayer.Empty() || !m_dicChangeDefenderPlayer.Empty(); }
    eEnterOrder GetEnterOrderFromChangePlayers(const KXActor* pActor, bool bAttack) const;
    int GetFlyScore() const { return m_iCHCurFlyScore; }
    KXSuperLeaguePoint& GetSuperLeaguePoint() { return m_cSuperLeaguePoint; }
};
