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

    bool CreateTeam(TeamData* teamData);
    bool CreateExercisePlayer(TeamData* teamData, bool withHitters);
    KXActor* CreateActor(eEnterOrder orderID, int64_t playerUID, TeamData* teamData,
                         Network::KXNetworkController* network, bool initializesInfo);
    void DestroyActor();  // frees the players at once: only between two ticks
    void FrameMove();
    void Pause(bool pause);

    // ---- at bat and in the field
    void ChangeAction(bool isAttacker);
    void SetActionAttack();
    void SetActionAttack(eEnterOrder orderID);
    void SetActionAllDefender();
    void SetActionDefender(eDefensePosition position);
    void SetActionDefender(KXActor* actor, eDefensePosition position);
    void ToggleOffToAllActor();
    void SetSingPvPActionAttack();
    void SetSingPvPActionDefender();

    // ---- batters
    KXActor* NowHitter(bool logsError = false) const;
    KXActor* CreateHitter();  // moves on to the next batter, or only returns the substitute who is due
    KXActor* CreateHitter(eOrderHitters order);  // makes this one the batter
    eOrderHitters NextHitter(eOrderHitters order) const;
    eOrderHitters BeforeHitter(eOrderHitters order) const;
    KXActor* GetActorToNextHitter() const;
    void SetKeepHitter(bool keepsHitter) { m_bKeepHitter = keepsHitter; }
    bool IsNowHitter() const { return m_eNowHitter != eOrderHitters::None; }
    eOrderHitters NowOnePlayerHitterOrderID() const { return NextHitter(m_eNowHitter); }

    // ---- all players at once
    void ForEachToEnterActor(const std::function<void(eEnterOrder)>& action);
    void ChangeAnimSpeed(int speed) { ChangeAnimSpeed(static_cast<float>(speed)); }
    void ChangeAnimSpeed(float speed);
    void ChangeControlSpeed(float speed);
    void SetAttributeStatToChangeInning();
    void SetAttributeStatLosingPoint(bool isLosing);
    void SetInitTodayRecord();  // only while it bats: forgets how its batters' last turns ended
    void SetHelth100ToAllPlayer();
    void SetFullHealth();
    // The next three find the best and the worst; an average only of the defence.
    void CalcAvergeThrowSpeed();
    void CalcAvergeDefence();
    void CalcAvergeRunSpeed();

    // ---- look-ups; none when there is no such player
    TeamData* Info() const { return m_pInfo.Get(); }  // none once its table has let go of it
    KXActor* GetActorToOrderID(eEnterOrder orderID) const { return m_dicActorToEnter.Get(orderID); }
    KXActor* GetActorToDefenseID(eDefensePosition position) const { return m_dicActorToDefPos.Get(position); }
    KXActor* GetActorToDefender(eDefensePosition position) const;
    eEnterOrder GetEnterOrderToHitterOrder(eOrderHitters order) const { return m_dicOrderToHitter.Get(order); }
    eOrderHitters GetHitterOrderToEnterOrder(eEnterOrder orderID) const;
    KXActor* GetActorToHitterOrder(eOrderHitters order) const {
        return GetActorToOrderID(GetEnterOrderToHitterOrder(order));
    }
    eEnterOrder GetEnterOderToBeforeHitter() const;
    KXAction* GetAction(eEnterOrder orderID) const;
    KXActionHitter* GetActionToHitter(eEnterOrder orderID) const;
    KXActionHitter* GetActionToHitterOrder(eOrderHitters order) const {
        return GetActionToHitter(GetEnterOrderToHitterOrder(order));
    }
    KXActionDefender* GetActionToDefender(eDefensePosition position) const;
    KXActor* GetActorToPlayerSeq(int64_t playerSeq, bool needsAction) const;
    KXActor* GetDefenderActorToPlayerSeq(int64_t playerSeq, bool needsAction) const;
    KXActor* GetAll_ActorToPlayerSeq(int64_t playerSeq) const;
    KXActor* GetActorToStartPitcher() const;
    KXActor* GetActorToLastPitcher() const;  // he still pitches unless another has batted or run for him
    bool IsPlayer(const KXActor* actor) const;
    bool IsBenchPlayer(const KXActor* actor) const;
    bool HaveSkillConditionInTeam(eSkillCondition condition) const;
    bool IsHome() const;
    Vec3 GetPosToDougOut() const;
    eSimulCtrlShift GetShift() const;  // in which its fielders stand
    Vec3 GetPosToBasicDefender(eDefensePosition position, eSimulCtrlShift shift) const;
    Vec3 GetPosToBasicDefender(eDefensePosition position) const { return GetPosToBasicDefender(position, GetShift()); }
    bool GetCheerHit_Sound() const;        // the crowd wants a hit from the batter who is up
    bool GetCheerHomeRun_Sound() const;    // or a home run
    static constexpr int UserAILevel = 5;  // of the user's own team
    int GetAILevel() const;
    void SetAILevel(int level);

    // ---- substitutions; false, with a log line, when the rules of the match don't allow one
    bool ChangeHitter(KXActor* newHitter);
    bool ChangePitcher(KXActor* newPitcher);
    bool ChangeRunner(eBASE base, KXActor* newRunner);
    // From the bench, in place of the player with that orderID.
    bool ChangeRunner(KXActor* incoming, eEnterOrder orderID);
    bool ChangeDefender(KXActor* incoming, eEnterOrder orderID);
    void ChangeActor(KXActor* actor, KXActor* newActor);  // points the maps to the new one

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
    bool MakeToEnterOrder(TeamData* teamData);
    bool AddEnterOrder(KXActor* actor, eEnterOrder orderID);
    bool AddDefenseOrder(KXActor* actor, eDefensePosition position);
    bool CheckToDefensePosition() const;
    void MakeToHitterOrder();
    void MakeToChangePlayer(TeamData* teamData);
    void MakeSkillInfo(TeamData* teamData);
    void BatAs(KXActor* actor);                    // gives him the batter's action
    bool ExerciseChangeHitter(KXActor* incoming);  // from the practice roster, as often as one likes
    bool ExerciseChangePitcher(KXActor* incoming);
    bool BenchPlayerChangeHitter(KXActor* incoming);
    bool BenchPlayerChangePitcher(KXActor* incoming);
    bool TakeFromBench(KXActor* incoming, KXActor* outgoing);
    KXActor* CurrentHitter() const;  // to be replaced
    void TakePlace(KXActor* incoming, KXActor* outgoing);
    void FollowPitcherChange();  // the batter's states and hitting area depend on the pitcher

    Ref<TeamData> m_pInfo;
    std::vector<std::unique_ptr<KXActor>> m_listActor;  // every actor ever made for this side

public:
    // Not called by the game itself.
    void SetActionDefender(eEnterOrder orderID);
    void ToggleOffToDefenderOfNotInGround();
    void ModelVisible(bool visible);
    bool IsKeepHitter() const { return m_bKeepHitter; }
    void SetStartHelthToAllPlayer();
    bool IsStartPitcher(eEnterOrder orderID) const;
    bool IsActorToOrderID(eEnterOrder orderID) const { return m_dicActorToEnter.Has(orderID); }
    bool IsActorToDefendsePos(eDefensePosition position) const { return m_dicActorToDefPos.Has(position); }
    bool IsHitterOrderTo(eOrderHitters order) const { return m_dicOrderToHitter.Has(order); }
    KXActionDefender* GetActionToDefender(eEnterOrder orderID) const;
    KXActionDefender* GetActionToDefenterOrder(eOrderHitters order) const {
        return GetActionToDefender(GetEnterOrderToHitterOrder(order));
    }
    KXActor* GetPitcherActorToPlayerSeq(int64_t playerSeq, bool needsAction) const;
    KXActor* GetActorToWinPitcher() const;
    KXActor* GetActorToLosePitcher() const;
    KXActor* GetActorToSavePitcher() const;
    std::vector<KXActor*> GetActorToHoldPitchers() const;
    bool ExistBenchPlayer(eGroupPosition group) const;
    static bool IsNoneToEnterOrder(eEnterOrder orderID) { return orderID == eEnterOrder::NONE; }
    static bool IsNoneToHitterOrder(eOrderHitters order) { return order == eOrderHitters::None; }
    static bool IsNoneToDefensePos(eDefensePosition position) { return position == eDefensePosition::NONE; }
    Vec3 GetPosToCorverDefender(eDefensePosition position, eSimulCtrlShift shift) const;
    bool GetCheerWhistle_Sound() const { return false; }
};
