#pragma once
// One side of a match: the players of its line-up, bench and bullpen, the batting order, and what they act as.
#include "Script/Game.h"

class KXAction;
class KXActionDefender;
class KXActionHitter;
class KXActor;
class KXPlayerInfo;
struct TeamData;
namespace Network {
class KXNetworkController;
}

class KXTeam : public Tracked {
public:
    KXTeam();
    ~KXTeam() override;

    bool CreateTeam(TeamData* pTeamData);
    bool CreateExercisePlayer(TeamData* pTeamData, bool bHitter);
    KXActor* CreateActor(eEnterOrder eEnterOrder, int64_t iPlayerUID, TeamData* pTeamData,
                         Network::KXNetworkController* pNetwork, bool bInfoInit);
    void DestroyActor();  // frees the players at once: only between two ticks
    void FrameMove();
    void Pause(bool bPause);

    // ---- at bat and in the field
    void ChangeAction(bool IsAttacker);
    void SetActionAttack();
    void SetActionAttack(eEnterOrder eOrder);
    void SetActionAllDefender();
    void SetActionDefender(eDefensePosition ePosition);
    void SetActionDefender(KXActor* pActor, eDefensePosition ePosition);
    void ToggleOffToAllActor();
    void SetSingPvPActionAttack();
    void SetSingPvPActionDefender();

    // ---- batters
    KXActor* NowHitter(bool bErrorLog = false) const;
    KXActor* CreateHitter();
    KXActor* CreateHitter(eOrderHitters eOrder);
    eOrderHitters NextHitter(eOrderHitters eOrder) const;
    eOrderHitters BeforeHitter(eOrderHitters eOrder) const;
    KXActor* GetActorToNextHitter() const;
    void SetKeepHitter(bool bKeepHitter) { m_bKeepHitter = bKeepHitter; }
    bool IsNowHitter() const { return m_eNowHitter != eOrderHitters::None; }
    eOrderHitters NowOnePlayerHitterOrderID() const { return NextHitter(m_eNowHitter); }

    // ---- all players at once
    void ForEachToEnterActor(const std::function<void(eEnterOrder)>& pAction);
    void ChangeAnimSpeed(int iSpeed) { ChangeAnimSpeed(static_cast<float>(iSpeed)); }
    void ChangeAnimSpeed(float fSpeed);
    void ChangeControlSpeed(float fSpeed);
    void SetAttributeStatToChangeInning();
    void SetAttributeStatLosingPoint(bool bLosing);
    void SetInitTodayRecord();
    void SetHelth100ToAllPlayer();
    void SetFullHealth();
    void CalcAvergeThrowSpeed();
    void CalcAvergeDefence();
    void CalcAvergeRunSpeed();

    // ---- look-ups; none when there is no such player
    TeamData* Info() const { return m_pInfo.Get(); }  // none once its table has let go of it
    KXActor* GetActorToOrderID(eEnterOrder eOrder) const { return m_dicActorToEnter.Get(eOrder); }
    KXActor* GetActorToDefenseID(eDefensePosition ePosition) const { return m_dicActorToDefPos.Get(ePosition); }
    KXActor* GetActorToDefender(eDefensePosition ePosition) const;
    eEnterOrder GetEnterOrderToHitterOrder(eOrderHitters eOrder) const { return m_dicOrderToHitter.Get(eOrder); }
    eOrderHitters GetHitterOrderToEnterOrder(eEnterOrder eOrder) const;
    KXActor* GetActorToHitterOrder(eOrderHitters eOrder) const {
        return GetActorToOrderID(GetEnterOrderToHitterOrder(eOrder));
    }
    eEnterOrder GetEnterOderToBeforeHitter() const;
    KXAction* GetAction(eEnterOrder eOrder) const;
    KXActionHitter* GetActionToHitter(eEnterOrder eOrder) const;
    KXActionHitter* GetActionToHitterOrder(eOrderHitters eOrder) const {
        return GetActionToHitter(GetEnterOrderToHitterOrder(eOrder));
    }
    KXActionDefender* GetActionToDefender(eDefensePosition ePosition) const;
    KXActor* GetActorToPlayerSeq(int64_t iPlayerSeq, bool bActionCheck) const;
    KXActor* GetDefenderActorToPlayerSeq(int64_t iPlayerSeq, bool bCheckAction) const;
    KXActor* GetAll_ActorToPlayerSeq(int64_t iPlayerSeq) const;
    KXActor* GetActorToStartPitcher() const;
    KXActor* GetActorToLastPitcher() const;  // he still pitches unless another has batted or run for him
    bool IsPlayer(const KXActor* pActor) const;
    bool IsBenchPlayer(const KXActor* pActor) const;
    bool HaveSkillConditionInTeam(eSkillCondition eCondition) const;
    bool IsHome() const;
    Vec3 GetPosToDougOut() const;
    eSimulCtrlShift GetShift() const;  // in which its fielders stand
    Vec3 GetPosToBasicDefender(eDefensePosition ePosition, eSimulCtrlShift eShift) const;
    Vec3 GetPosToBasicDefender(eDefensePosition ePosition) const {
        return GetPosToBasicDefender(ePosition, GetShift());
    }
    bool GetCheerHit_Sound() const;
    bool GetCheerHomeRun_Sound() const;
    int GetAILevel() const;
    void SetAILevel(int iLevel);

    // ---- substitutions; false, with a log line, when the rules of the match don't allow one
    bool ChangeHitter(KXActor* pChangeHitter);
    bool ChangePitcher(KXActor* pChangePitcher);
    bool ChangeRunner(eBASE eChangeBase, KXActor* pChangeRunner);
    // From the bench, in place of the player with that order.
    bool ChangeRunner(KXActor* comesIn, eEnterOrder order);
    bool ChangeDefender(KXActor* comesIn, eEnterOrder order);
    void ChangeActor(KXActor* pActor, KXActor* pNewActor);  // points the maps to the new one

    // ---- for the developer's tools; KXTeam_Cheats.cpp
    void SwapDefensPos(eDefensePosition one, eDefensePosition other);  // their actions stay
    void SetCheatSkill();                                              // all players get those of DevSwitches::m_vSkill
    void CheatPlayerLv(int level);
    void CheatUserLv(int userLevel);
    void CheatPlayerUnifrom(std::string_view uniform, bool isHome);
    static void ChangeLevel(KXPlayerInfo& player, int level, int userLevel);  // computes his stats anew from his card
    std::optional<bool> m_wearsHomeSet;                                       // none: by the side that it plays

    std::unique_ptr<Network::KXNetworkController> Network;
    OrderedMap<eEnterOrder, KXActor*> m_dicActorToEnter;  // walked in its order of insertion, tick after tick
    OrderedMap<eDefensePosition, KXActor*> m_dicActorToDefPos;
    OrderedMap<eOrderHitters, eEnterOrder> m_dicOrderToHitter;
    OrderedMap<eEnterOrder, KXActor*> m_dicChangeToHitter, m_dicChangeToPitcher;
    OrderedMap<int64_t, KXActor*> m_dicBenchPlayer, m_dicChangeToExercise;
    std::vector<KXActor*> m_ChangeToExerciseList;  // by card grade
    std::vector<int64_t> m_lstUsedPlayer;          // who has left the game
    std::vector<KXActor*> m_lstPitcher;            // who has pitched, in their order
    eOrderHitters m_eNowHitter = eOrderHitters::None, m_eBeforeHitter = eOrderHitters::None;
    float m_fAvergeDefence = 0;
    float m_fBestThrowSpeed = 0, m_fBestRunSpeed = 0, m_fBestDefence = 0, m_fBsetPower = 0;
    float m_fWorstThrowSpeed = 3.4028235e38f, m_fWorstRunSpeed = 3.4028235e38f, m_fWorstDefence = 3.4028235e38f;
    bool m_bKeepHitter = false;  // the batter comes up again
    bool m_bIsAttacker = false, m_bIsPause = false;

private:
    bool MakeToEnterOrder(TeamData* pTeamData);
    bool AddEnterOrder(KXActor* pActor, eEnterOrder eOrder);
    bool AddDefenseOrder(KXActor* pActor, eDefensePosition ePosition);
    bool CheckToDefensePosition() const;
    void MakeToHitterOrder();
    void MakeToChangePlayer(TeamData* pTeamData);
    void MakeSkillInfo(TeamData* pTeamData);
    void BatAs(KXActor* pActor);               // gives him the batter's action
    bool ExerciseChangeHitter(KXActor* pNew);  // from the practice roster, as often as one likes
    bool ExerciseChangePitcher(KXActor* pNew);
    bool BenchPlayerChangeHitter(KXActor* comesIn);
    bool BenchPlayerChangePitcher(KXActor* comesIn);
    bool TakeFromBench(KXActor* comesIn, KXActor* leaves);
    KXActor* CurrentHitter() const;  // to be replaced
    void TakePlace(KXActor* pNew, KXActor* pOld);
    void FollowPitcherChange();  // the batter's states and hitting area depend on the pitcher

    Ref<TeamData> m_pInfo;
    std::vector<std::unique_ptr<KXActor>> m_listActor;  // every actor ever made for this side

public:
    // Not called by the game itself.
    void SetActionDefender(eEnterOrder eOrder);
    void ToggleOffToDefenderOfNotInGround();
    void ModelVisible(bool bVisible);
    bool IsKeepHitter() const { return m_bKeepHitter; }
    void SetStartHelthToAllPlayer();
    bool IsStartPitcher(eEnterOrder eOrder) const;
    bool IsActorToOrderID(eEnterOrder eOrder) const { return m_dicActorToEnter.Has(eOrder); }
    bool IsActorToDefendsePos(eDefensePosition ePosition) const { return m_dicActorToDefPos.Has(ePosition); }
    bool IsHitterOrderTo(eOrderHitters eOrder) const { return m_dicOrderToHitter.Has(eOrder); }
    KXActionDefender* GetActionToDefender(eEnterOrder eOrder) const;
    KXActionDefender* GetActionToDefenterOrder(eOrderHitters eOrder) const {
        return GetActionToDefender(GetEnterOrderToHitterOrder(eOrder));
    }
    KXActor* GetPitcherActorToPlayerSeq(int64_t iPlayerSeq, bool bCheckAction) const;
    KXActor* GetActorToWinPitcher() const;
    KXActor* GetActorToLosePitcher() const;
    KXActor* GetActorToSavePitcher() const;
    std::vector<KXActor*> GetActorToHoldPitchers() const;
    bool ExistBenchPlayer(eGroupPosition eGroup) const;
    static bool IsNoneToEnterOrder(eEnterOrder eOrder) { return eOrder == eEnterOrder::NONE; }
    static bool IsNoneToHitterOrder(eOrderHitters eOrder) { return eOrder == eOrderHitters::None; }
    static bool IsNoneToDefensePos(eDefensePosition ePosition) { return ePosition == eDefensePosition::NONE; }
    Vec3 GetPosToCorverDefender(eDefensePosition ePosition, eSimulCtrlShift eShift) const;
    bool GetCheerWhistle_Sound() const { return false; }
};
