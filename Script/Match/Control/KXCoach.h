#pragma once
// Decides for the computer, and judges every swing: whether the bat meets the ball, and how the ball leaves it. The
// batted ball isn't reckoned from the bat's motion: first its outcome is drawn, then a direction is sought that brings
// it about.
//
// Sources by duty: KXCoach.cpp (the computer's batter), _Area (what a bat reaches), _Hit, _Power and _Place (a swing,
// how hard, and where it falls), _Bunt, _Pitch (pitches and bullpen), _Steal (throws to bases, steals, tag-ups).
#include "Script/Match/Action/HitterRecords.h"

class KXActionDefender;
class KXActionHitter;
class KXActionRunner;
class KXActionPitcher;
class KXActor;
class KXPlayerInfo;
class KXTeam;
namespace PacketData {
struct pd_AIDifficulty;
}

class KXCoach : public Tracked {
public:
    static std::string KeyOfHitData();  // under which the preferences keep the stored hit of this game mode
    KXCoach();
    ~KXCoach() override;
    void Initialize() {}

    static KXTeam* GetTeamToAttack();
    static KXTeam* GetTeamToDefense();

    // ---- the computer's batter
    static eDecisionToPitchBall GetDecisionOfPitchBall(Vec3 vEndPos, float fCatcherStat, bool bIsErrorCatch,
                                                       eDirection eErrorDirection);
    eEnterOrder IsChangeHitter() { return m_eChangeHitter = eEnterOrder::NONE; }  // never sends a pinch hitter
    static bool IsFakeBunt();
    static bool IsBunt();
    static float GetBuntDirection();  // degrees
    bool AutoSwing() { return IsAISwing = IsAutoSwing = true; }
    bool IsSwing();  // decides, and keeps the answer in IsAISwing and IsAutoSwing
    static bool CheckToAutoSwing();
    static bool CheckToAISwing();
    static bool IsPowerOn();

    // ---- what a bat reaches: a box, along the way of the pitch deeper than it is wide
    static Vec3 CalcHittingAreaSize(ePitchType eType, float fStatPitcher, float fStatHitter, bool bPower);
    static Vec3 GetCalcHittingArea();                                                   // for batter and pitch of now
    static void SetCalcHittingArea();                                                   // shown on the strike zone
    static Bounds GetHitAreaBound(SwingInfo& swing, Vec3 vBallPos, float fGuessRatio);  // a guess moves the bat
    static Bounds GetBuntAreaBound();
    // None: the ball is met. The timing runs from -150, far too early, to 150; a fraction of -1: the pitch is over.
    static eDirection3D GetDirToBallInHitArea(const Bounds& pBound, Vec3 vBallPos, Vec3 vBeforeBallPos, float fTicRatio,
                                              bool bIsMistake, float& fHitTiming);
    Vec3 GetBatPosToAI(SwingInfo& swing, Vec3 vBallPos, Vec3 vArriveBallPos) const;
    static Vec2 CalcTraceBatError();  // by which the computer's bat misses the ball

    // ---- swings. The modifier raises direction (x) and power (y), in percent.
    std::shared_ptr<HitData> GetHitData_ReNew(const std::shared_ptr<SwingInfo>& pSwingInfo, Vec3 vBallPos,
                                              Vec3 vBeforeBallPos, Vec3 vArriveBallPos, Vec2 vUpVectorAndPowerModifier,
                                              float fTicRatio);
    static float GetHitDirectionToY_ReNew(float fGap, float fHalfHeight, float& fUpSwing);  // degrees; draws
    static float PowerReductionByBallSkill();
    static float GetXMoveValue(Vec3 vDirection);
    static float GetXMoveValueBySkill(float fXMove, Vec3 vDirection, float fPower);
    static Vec4 GetFoulFlyOutInfo(float fPower, Vec3 vDirection);  // direction, and power in w

    // ---- power: of the batter against the pitcher's spin, and of how near the middle the ball was met
    // Tells, too, whether the pitch was a ball.
    static float GetHitPower_ReNew(Vec3 vArriveBallPos, float fHitLine, float fSideLine, float fStatPower,
                                   float fStatPitchSpin, bool bPower, bool& bBallHit);
    static float GetHitPowerOfRatio_ReNew(float fStatRatio, float fHitRatio);
    static float GetHitPowerModeOfRatio(float fHitRatio);

    // ---- bunts
    static std::shared_ptr<HitData> GetBuntInfo(const std::shared_ptr<SwingInfo>& pSwingInfo, Vec3 vBallPos,
                                                Vec3 vBeforeBallPos, Vec3 vArriveBallPos);
    static float GetHitDirectionToY(float fGap, float fHalfHeight);

    // ---- where a hit falls, against the places and speeds of the fielders
    static bool CheckMssMode_ReNew(HitData& hit);  // true: it has placed the hit
    static void GetOutSafeBallInfo_ReNew(float fDirectionY, eHitBalanceType eType, HitData& hit);
    static void GetOutSafeBallInfo(float fDirectionY, HitData& hit);       // in front of an outfielder
    static float GetHitLen(float fRadian, float fPower, float& fTime);     // metres; seconds in the air
    static float GetHitPower(float fLength, float fRadian, float& fTime);  // 0: out of reach
    static eDefensePosition GetCatchDefender_ReNew(float fDirectionX, float fRadian, float fPower);

    // ---- the computer's pitcher
    static ePitchType GetPitchType();
    static ePitchType GetPitchType(const KXActionPitcher* pPitcher);
    static Vec2 GetPitchPos(ePitchType eType);
    static float GetPitchControll() { return 1; }
    static float GetPitchSpeed();
    static eDirection GetErrorPitchDirection();
    static std::optional<eDirection> CheatDeadBallOrErrorDirection();

    // ---- how far a pitch misses its aim
    static Vec3 GetPitchErrorPosToControll(float fControl, int iControlType, int iControlType2);
    static float GetfControlRatio();
    static float GetControllRatioByCatcherSkill(float fRatio);
    static float GetDynamicControlRatioByPitcherSkill();
    static void FixPositionToPitch();
    static Vec3 GetPitchDirectionToArrivePos(ePitchType eType, float fStat);

    // ---- the bullpen
    static eEnterOrder GetChangePitcher();  // NONE: he stays
    static bool IsChangeCondition(const KXActor* pPitcher);
    static eEnterOrder ChoiceToBullpenPitcher();
    static eEnterOrder CheckToSubPitcher(const KXActor* pPitcher);
    eEnterOrder IsChangeRunner() { return m_eChangeRunner = eEnterOrder::NONE; }  // never sends a pinch runner
    eBASE IsChangeBase() { return m_eChangeBase = eBASE::BASE_NONE; }

    // ---- throws to a base
    eBASE GetCheckBase() const;
    static bool CheckToCheckBaseOfRunner(eBASE eBase);
    static bool PitcherCheckSteal(eBASE eNextBase, const KXActionHitter* pRunner);

    // ---- steals
    static void SetStealCancle();
    static bool SetStealBooking();
    static bool IsStealBooking();
    static bool IsSteal(const KXActionHitter* pRunner);
    static float GetPitchTime();  // seconds
    static float GetStealThrowTime(eBASE eBase);
    static float GetStealRunnerTime(eBASE eBase, const KXActionRunner* pRunner);
    static int GetStealTic(eBASE eBase, const KXActionRunner* pRunner);  // by which the runner beats the throw

    // ---- tag-ups
    static bool IsTagUpReady(const KXActionRunner* pRunner);
    static float GetTagupThrowTime(const KXActionRunner* pRunner);
    static float GetTagupRunnerTime(const KXActionRunner* pRunner);
    static Vec3 GetPosToBase(eBASE eBase);

    int m_iAutoSwingCount = 0, m_iControlSwingCount = 0;  // the user's swings, by his control setting
    bool IsAISwing = false, IsAutoSwing = false;
    eEnterOrder m_eChangeHitter = eEnterOrder::NONE;
    eBASE m_eChangeBase = eBASE::BASE_NONE;
    eEnterOrder m_eChangeRunner = eEnterOrder::NONE;

private:
    struct Swing;
    static bool IsMssMode();  // the computer bats, and its level places hits outright
    static const PacketData::pd_AIDifficulty& LevelsOf(const KXTeam* pTeam);  // of the computer that plays it
    static void StoreHitData(const HitData& hit, std::string_view strKind);
    static bool IsForced(std::string_view strKind);
    template<class T> static const T* RowOf(const std::vector<T>& rows, int iIndex) {  // or none
        return iIndex >= 0 && static_cast<size_t>(iIndex) < rows.size() ? &rows[static_cast<size_t>(iIndex)] : nullptr;
    }

public:
    // Not called by the game itself: an earlier hit model, and that of a home-run challenge; _Uncalled.
    static bool CheckMssMode(HitData& hit);
    static float GetHitPower(Vec3 vArrivePos, float fHitLine, float fSideLine, float fStatPower, float fStatPitchSpin,
                             bool bPower, bool bHit);
    static float GetHitPowerOfRatio(float fStatRatio, float fHitRatio);
    static eDefensePosition GetSafeCatchDefender(float fDirectionX, float fAngle);
    static float GetHitDirectionToYOfSpecial(float fDirectionY, ePitchType eType);
    static float GetHitPowerToChallengeHit(float fHitLine, float fSideLine, float fStatPower, float fStatContact,
                                           float fStatPitch, bool bPower);
    static float GetHitPowerToChallengeHitOfRatio(float fStatRatio, float fHitRatio);
    static bool IsFoulDirectionX(float fDirectionX) { return fDirectionX < -45 || fDirectionX > 45; }
    static void GetOutSafeBallInfo(float fDirectionY, eHitBalanceType eType, HitData& hit, bool bOneHit);
};
