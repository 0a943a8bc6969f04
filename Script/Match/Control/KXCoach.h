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
    static eDecisionToPitchBall GetDecisionOfPitchBall(Vec3 endPos, float catcherStat, bool isErrorCatch,
                                                       eDirection errorDirection);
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
    static Vec3 CalcHittingAreaSize(ePitchType type, float statPitcher, float statHitter, bool isPowerOn);
    static Vec3 GetCalcHittingArea();                                                 // for batter and pitch of now
    static void SetCalcHittingArea();                                                 // shown on the strike zone
    static Bounds GetHitAreaBound(SwingInfo& swing, Vec3 ballPos, float guessRatio);  // a guess moves the bat
    static Bounds GetBuntAreaBound();
    // None: the ball is met. The timing runs from -150, far too early, to 150; a fraction of -1: the pitch is over.
    static eDirection3D GetDirToBallInHitArea(const Bounds& bounds, Vec3 ballPos, Vec3 beforeBallPos, float ticRatio,
                                              bool isMistake, float& hitTiming);
    Vec3 GetBatPosToAI(SwingInfo& swing, Vec3 ballPos, Vec3 arriveBallPos) const;
    static Vec2 CalcTraceBatError();  // by which the computer's bat misses the ball

    // ---- swings. The modifier raises direction (x) and power (y), in percent.
    std::shared_ptr<HitData> GetHitData_ReNew(const std::shared_ptr<SwingInfo>& swingInfo, Vec3 ballPos,
                                              Vec3 beforeBallPos, Vec3 arriveBallPos, Vec2 upVectorAndPowerModifier,
                                              float ticRatio);
    static float GetHitDirectionToY_ReNew(float gap, float halfHeight, float& upSwing);  // degrees; draws
    static float PowerReductionByBallSkill();
    static float GetXMoveValue(Vec3 direction);
    static float GetXMoveValueBySkill(float xMove, Vec3 direction, float power);
    static Vec4 GetFoulFlyOutInfo(float power, Vec3 direction);  // direction, and power in w

    // ---- power: of the batter against the pitcher's spin, and of how near the middle the ball was met
    // Tells, too, whether the pitch was a ball.
    static float GetHitPower_ReNew(Vec3 arriveBallPos, float hitLine, float sideLine, float statPower,
                                   float statPitchSpin, bool isPowerOn, bool& isOutsideZone);
    static float GetHitPowerOfRatio_ReNew(float statRatio, float hitRatio);
    static float GetHitPowerModeOfRatio(float hitRatio);

    // ---- bunts
    static std::shared_ptr<HitData> GetBuntInfo(const std::shared_ptr<SwingInfo>& swingInfo, Vec3 ballPos,
                                                Vec3 beforeBallPos, Vec3 arriveBallPos);
    static float GetHitDirectionToY(float gap, float halfHeight);

    // ---- where a hit falls, against the places and speeds of the fielders
    static bool CheckMssMode_ReNew(HitData& hit);  // true: it has placed the hit
    static void GetOutSafeBallInfo_ReNew(float directionY, eHitBalanceType type, HitData& hit);
    static void GetOutSafeBallInfo(float directionY, HitData& hit);     // in front of an outfielder
    static float GetHitLen(float radian, float power, float& time);     // metres; seconds in the air
    static float GetHitPower(float length, float radian, float& time);  // 0: out of reach
    static eDefensePosition GetCatchDefender_ReNew(float directionX, float radian, float power);

    // ---- the computer's pitcher
    static ePitchType GetPitchType();
    static ePitchType GetPitchType(const KXActionPitcher* pitcher);
    static Vec2 GetPitchPos(ePitchType type);
    static float GetPitchControll() { return 1; }
    static float GetPitchSpeed();
    static eDirection GetErrorPitchDirection();
    static std::optional<eDirection> CheatDeadBallOrErrorDirection();

    // ---- how far a pitch misses its aim
    static Vec3 GetPitchErrorPosToControll(float control, int ringType, int sectorType);
    static float GetfControlRatio();
    static float GetControllRatioByCatcherSkill(float ratio);
    static float GetDynamicControlRatioByPitcherSkill();
    static void FixPositionToPitch();  // holds the gauge of a pitcher whose control swells and shrinks
    static Vec3 GetPitchDirectionToArrivePos(ePitchType type, float stat);  // how far off the aim it arrives

    // ---- the bullpen
    static eEnterOrder GetChangePitcher();  // NONE: he stays
    static bool IsChangeCondition(const KXActor* pitcher);
    static eEnterOrder ChoiceToBullpenPitcher();
    static eEnterOrder CheckToSubPitcher(const KXActor* pitcher);
    eEnterOrder IsChangeRunner() { return m_eChangeRunner = eEnterOrder::NONE; }  // never sends a pinch runner
    eBASE IsChangeBase() { return m_eChangeBase = eBASE::BASE_NONE; }

    // ---- throws to a base
    eBASE GetCheckBase() const;
    static bool CheckToCheckBaseOfRunner(eBASE base);
    static bool PitcherCheckSteal(eBASE nextBase, const KXActionHitter* runner);

    // ---- steals
    static void SetStealCancle();
    static bool SetStealBooking();
    static bool IsStealBooking();
    static bool IsSteal(const KXActionHitter* runner);
    static float GetPitchTime();  // seconds
    static float GetStealThrowTime(eBASE base);
    static float GetStealRunnerTime(eBASE base, const KXActionRunner* runner);
    static int GetStealTic(eBASE base, const KXActionRunner* runner);  // by which the runner beats the throw

    // ---- tag-ups
    static bool IsTagUpReady(const KXActionRunner* runner);
    static float GetTagupThrowTime(const KXActionRunner* runner);
    static float GetTagupRunnerTime(const KXActionRunner* runner);
    static Vec3 GetPosToBase(eBASE base);

    int m_iAutoSwingCount = 0, m_iControlSwingCount = 0;  // the user's swings, by his control setting
    bool IsAISwing = false, IsAutoSwing = false;
    eEnterOrder m_eChangeHitter = eEnterOrder::NONE;
    eBASE m_eChangeBase = eBASE::BASE_NONE;
    eEnterOrder m_eChangeRunner = eEnterOrder::NONE;

private:
    struct Swing;
    static bool IsMssMode();  // the computer bats, and its level places hits outright
    static const PacketData::pd_AIDifficulty& LevelsOf(const KXTeam* team);  // of the computer that plays it
    static void StoreHitData(const HitData& hit, std::string_view kind);
    static bool IsForced(std::string_view kind);
    template<class T> static const T* RowOf(const std::vector<T>& rows, int index) {  // or none
        return index >= 0 && static_cast<size_t>(index) < rows.size() ? &rows[static_cast<size_t>(index)] : nullptr;
    }

public:
    // Not called by the game itself: an earlier hit model, and that of a home-run challenge; _Uncalled.
    static bool CheckMssMode(HitData& hit);
    static float GetHitPower(Vec3 arrivePos, float hitLine, float sideLine, float statPower, float statPitchSpin,
                             bool isPowerOn, bool isHit);
    static float GetHitPowerOfRatio(float statRatio, float hitRatio);
    static eDefensePosition GetSafeCatchDefender(float directionX, float angle);
    static float GetHitDirectionToYOfSpecial(float directionY, ePitchType type);
    static float GetHitPowerToChallengeHit(float hitLine, float sideLine, float statPower, float statContact,
                                           float statPitch, bool isPowerOn);
    static float GetHitPowerToChallengeHitOfRatio(float statRatio, float hitRatio);
    static bool IsFoulDirectionX(float directionX) { return directionX < -FoulLine || directionX > FoulLine; }
    static void GetOutSafeBallInfo(float directionY, eHitBalanceType type, HitData& hit, bool oneHitScores);
};
