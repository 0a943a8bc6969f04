#pragma once
// What a player has done in this match: his counters, the outcome of each plate appearance, his mood, and what his
// skills remember.
#include <map>

#include "Script/Game.h"

namespace PacketData {
struct pd_PlayerRecordData;
}

struct BatterPlayerRecordInfo {
    // iHits counts singles alone, iAtbats the runs batted in, iAvoidDefenseError the errors that gained him a base.
    int iNoInningChange_appearances = 0, iPlaycount = 0, iPlate_appearances = 0;
    int iHits = 0, iDouble_hits = 0, iTriple_hits = 0, iHomerun_hits = 0;
    int iBases_on_balls = 0, iStrike_outs = 0, iSteal_bases = 0, iSteal_2bases = 0, iSteal_3bases = 0;
    int iSacrifice_fly = 0, iSacrifice_bunt = 0, iRuns_score = 0, iAtbats = 0, iDeadballs = 0;
    int iDefenseError = 0, iAvoidDefenseError = 0, iDoublePlay = 0, iDoublePlayHit = 0, iFlyOut = 0, iBoundOut = 0;
    int FlyOutCatch = 0, OutAssist = 0, DoubleOutPlay = 0, TripleOutPlay = 0, FielderisChoice = 0;
    int Out = 0, StealOut = 0, CheckOut = 0, NiceCatchOut = 0, iLongHit = 0;

    BatterPlayerRecordInfo() = default;
    explicit BatterPlayerRecordInfo(const PacketData::pd_PlayerRecordData* data);  // none leaves all at 0
    void Initialize() { *this = {}; }
    bool operator==(const BatterPlayerRecordInfo&) const = default;
};

struct PitcherPlayerRecordInfo {
    int iLosePoint = 0, iPlaycount = 0, iOutcount = 0;
    int iHits = 0, iHomerun_hits = 0, iBases_on_balls = 0, iStrike_outs = 0, pDoubleOutPlay = 0;
    int iEarned_runs = 0, pLosePoint = 0, iBatters_faces = 0, iWins = 0, iSaves = 0, iHolds = 0, iLoses = 0,
        iDeadballs = 0;
    int pPitching1Count = 0, pPitching2Count = 0, pPitching3Count = 0, pPitching4Count = 0, pPitching5Count = 0,
        pPitching6Count = 0;
    int pCheckOut = 0;

    PitcherPlayerRecordInfo() = default;
    explicit PitcherPlayerRecordInfo(const PacketData::pd_PlayerRecordData* data);
    // The counters that a summary shows: the pitches by type and what the fielders did are left at 0.
    explicit PitcherPlayerRecordInfo(const PitcherPlayerRecordInfo* other);
    void Initialize() { *this = PitcherPlayerRecordInfo(); }
    bool operator==(const PitcherPlayerRecordInfo&) const = default;
};

struct KXTodayBatterRecordInfo {  // one plate appearance
    int iPlateAppearances = 0;    // the count it belongs to
    bool bIsHits = false, bIsDoubleHits = false, bIsTripleHits = false, bIsHomerunHits = false, bIsSacrificeHit = false;
    bool bIsFlyOut = false, bIsBoundOut = false, bIsDoublePlay = false, bIsDoublePlayHit = false, bIsStrikeOuts = false;
    bool bIsBasesOnBalls = false, bIsDeadballs = false, bIsError = false;
    bool bIsByeHit = false, bIsByeHR = false;  // ended the match
    bool bIsFirtBallHit = false, bIs4HomerunHit = false;
    bool bIsSet = false;  // something was recorded

    void Initialize() { *this = {}; }
};

struct KXMentalInfo {
    int iContinuityStrikeOut = 0;  // the pitcher's strike-outs in a row
    int iAccumStrikeOut = 0;       // and in the match
    eMentalState eMentalStatel = eMentalState::Normal;

    void ResetMentalCount() { *this = {}; }
};

// The counters that skills keep on a player, by the names that the skills give them.
enum class eSkillRecord : int32_t {
    hit,         // of the match
    steal,       // of the match
    hit_bertil,  // the two bonuses of StealUpAfterHit, once the other client's record has set them
    steal_bertil,
    timing_gauge,         // width of the batter's timing window
    onetime_swing_count,  // armed swings in this plate appearance
    Swing_Pressed,        // 1 while the user holds the button
    Trance,               // what it adds
    StrikeOutBuff,        // per cent
    DirectionDistanceUp,
    DirectionDistanceUp_Dir,  // drawn: 1 left, 2 centre, 3 right
    ShiftInfo,                // the catcher's choice plus 1; 0 before his first
    Active_UpgradeKnuckle,    // which row of pitches the present one completes
    OutfielderSpeedUp,        // per cent
    Hesketh_Braced,           // 1 once the pitcher has braced himself; effects can't be asked, they may be switched off
    Ike_Charged,              // 1 while a charged swing is ready
    Ike_Step,                 // of the charge, 1 to 3
    Ike_Charging,             // ticks
    RuvikPitcher,             // the bonus that his arrow has shown, as a pitcher and as a batter
    RuvikHitter,
    Zef_ThrowSkill,  // 1 after a jumping catch: his throw goes farther
    Zef_SpeedUP,     // 1 after a jumping catch: he runs faster
    Count
};

class KXSkillRecordInfo {
public:
    NAMED_ENUM(TranceType, NONE = -1, BEAR = 0, EAGLE = 1, WOLF = 2, MAX = 3)
    NAMED_ENUM(StepThrowSkill, BeforeStep = 0, ActiveAvailable, SkillActivated, SkillUnAvailable)

    void Reset();  // keeps the counters of eSkillRecord, the effects and what a skill set for the whole match

    int GetSkillRecord(eSkillRecord record) const { return SkillDatas[static_cast<size_t>(record)]; }
    void SetSkillRecord(eSkillRecord record, int value) { SkillDatas[static_cast<size_t>(record)] = value; }
    void IncreaseSkillRecord(eSkillRecord record) { ++SkillDatas[static_cast<size_t>(record)]; }
    float GetActionRunSpeedByBuff() const {
        return static_cast<float>(GetSkillRecord(eSkillRecord::OutfielderSpeedUp)) * 0.01f;
    }

    void SetSameBallType(ePitchType type);                // the pitcher throws
    ePitchType GetBeforePitchType(int before = 0) const;  // 0: the last pitch; None beyond the first
    void ClearBeforePitchType() { eBeforePitchType.clear(); }
    void ResetSameBallInfo();
    void BallTypeReceived(ePitchType type) { ++ePitchTypesReceived[type]; }  // the batter saw it
    void ResetPitchTypes();
    // One pitch behind: the last one is not among them.
    bool ContainPitchTypeAfterEnter(ePitchType type) const { return ePitchTypes.contains(type); }
    bool ContainPitchTypeReceivedAfterEnter(ePitchType type) const { return ePitchTypesReceived.contains(type); }

    void AddStrikeOut();
    void ResetStrikeOut() { iContinuityStrikeOut = 0; }
    void SetDoubleOut() { iDoubleOutBuffCount = 3; }
    void SetHitBuff() { iHitBuffCount = 1; }
    void SetErrorBuff() { iErrorBuffCount = 1; }
    void Pitching();  // one pitch uses up one of each
    void AddFoulCount(bool isBunt);
    void AddContinuousLookAt() { ++iContinuousLookAt; }
    void ResetContinuousLookAt() { iContinuousLookAt = 0; }
    void ResetToEnter();
    void SetContinuousHitCount(bool adds);  // not in practice nor in friendly matches

    int iContinuityStrikeOut = 0, iContinuityMaxStrikeOut = 0;
    int iStrikeOutBuffCount = 0, iDoubleOutBuffCount = 0, iHitBuffCount = 0;  // pitches left; fall below 0
    bool bBeforeHitterHomerun = false, bSpinUpByScore = false, bChangePitcher = false;
    int iErrorBuffCount = 0, iSameBallCount = 0;
    bool bVelocityByHitAndScore = false;
    int iContinuityFoul = 0;
    bool bIncreaseFoulCount = false;
    int iContinuousHitCount = 0, iContinuousLookAt = 0;
    int nSkillStateValue = -1;  // -1: no skill at work; else its id, or a number that this skill keeps here
    int iCountStrikeAsPitcher = 0, iCountBallAsHitter = 0, iStrikeOutCountAsPitcher = 0, iFoulCountAsHitter = 0;
    int iDefaultStatStrikeStrikeout = 0, iDefaultStatBallFaul = 0, iDefaultStatMaximum = 60;
    int StartInning = 0;  // innings since the match's first when the pitcher came
    std::vector<int> listSkillStateBuffValue;
    TranceType iTypeTrance = TranceType::NONE;
    std::vector<ePitchType> eBeforePitchType;  // thrown, in order
    std::map<ePitchType, int> ePitchTypes, ePitchTypesReceived;
    ePitchType ePitchTypeSittingOn = ePitchType::None, eSpinUp = ePitchType::None;
    std::string iCustomIcon;
    std::array<int, static_cast<size_t>(eSkillRecord::Count)> SkillDatas{};
    std::map<eSkillCondition, Ref<SceneObject>> SkillEffectContainer;  // where a skill's lasting effect shows
    bool SkillActivatedAfterInningStart = false;
    Vec3 mPosReceived;                                        // GuessHitting: the spot that he has marked
    int Randomvalue = 0;                                      // DirectionDistanceUp: the seed of this plate appearance
    int mFrameHold = 0;                                       // ControlGauge: the match tick of the hold; 0 before it
    StepThrowSkill stepCurrent = StepThrowSkill::BeforeStep;  // JustTimingBuff: the window of his throw

    // Not called by the game itself.
    void SetVelocityByHitAndScore(bool value) { bVelocityByHitAndScore = value; }
};
