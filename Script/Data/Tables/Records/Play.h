#pragma once

// Rows of the tables that play reads: pitches, aim, positions, skills, equipment.

#include "Script/Data/KFS/KFSList.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Game.h"

class KXSkill;

// One added-effect entry.
struct AddEffectData : Record {
    int32_t AddEffectID{};
    std::string Kind, Description;
    int32_t Attribute1ID{}, Attribute2ID{}, Attribute3ID{}, Equipment1ID{}, Equipment2ID{}, Equipment3ID{}, PowerUp{},
        ContactUp{}, RunSpeedUp{}, ThrowingUp{}, DefendUp{}, ControlUp{}, StaminaUp{}, FourseamUp{}, TwoseamUp{},
        ChangeupUp{}, SliderUp{}, CurveUp{}, ForkUp{}, SinkerUp{}, ScrewUp{};
    FIELDS(AddEffectID, Kind, Description, Attribute1ID, Attribute2ID, Attribute3ID, Equipment1ID, Equipment2ID,
           Equipment3ID, PowerUp, ContactUp, RunSpeedUp, ThrowingUp, DefendUp, ControlUp, StaminaUp, FourseamUp,
           TwoseamUp, ChangeupUp, SliderUp, CurveUp, ForkUp, SinkerUp, ScrewUp)

    // Not called by the game itself.
    int32_t GetStatToPitch(ePitchType type) const;  // what it adds to a pitch
};

// One special skill of the skill table, looked up by SkillID.
struct SkillData : Record {
    static constexpr int Trances = 3;  // RandomConPowSpd has two special values for each: its weight and its bonus

    int32_t SkillID{}, SkillEquip{};
    std::string Name, Description;
    eSkillCondition Condition{};
    int32_t BuffTeam{};
    std::string BuffPlayer;
    std::string StatUp;    // what it adds to stats: "POW:5,CON:3"
    std::string Specials;  // the numbers that Condition needs, in its own order; percentages are whole numbers
    eCommonEffect Effect{};
    std::string Icon;
    eIconEffect iconEffect{};
    int32_t PowerUp{}, ContactUp{}, RunSpeedUp{}, ThrowingUp{}, DefendUp{}, ControlUp{}, HealthUp{}, Velocity{},
        Movement{}, Spin{}, Mental{};
    std::vector<int32_t> ListSpecials;  // the numbers in Specials
    std::shared_ptr<KXSkill> Skill;     // what the skill does beyond numbers; none for most
    using Unlisted_ = void;             // the skill's object
    FIELDS(SkillID, SkillEquip, Name, Description, Condition, BuffTeam, BuffPlayer, StatUp, Specials, Effect, Icon,
           iconEffect)
    MORE_FIELDS(PowerUp, ContactUp, RunSpeedUp, ThrowingUp, DefendUp, ControlUp, HealthUp, Velocity, Movement, Spin,
                Mental, ListSpecials)

    int32_t Special(int32_t number) const;  // counted from 1; 0 when there is none
};

// How far pitches miss: the weights of four rings round the aim, innermost first. A card's ControlType is the row.
struct ControlTypeData1 : Record {
    std::vector<float> Circle;
    std::vector<float> CircleAdd;  // what the best control moves to each ring from the next; less control, a part
    FIELDS(Circle, CircleAdd)
};
LIST_COLUMNS(ControlTypeData1, Circle, .Count = 4)
LIST_COLUMNS(ControlTypeData1, CircleAdd, .Count = 4)

// In which direction pitches miss: percent for each eighth of the circle, beginning straight up. A card's ControlType2
// is the row.
struct ControlTypeData2 : Record {
    std::vector<float> ControlDegree;
    FIELDS(ControlDegree)
};
LIST_COLUMNS(ControlTypeData2, ControlDegree, .Count = 8)

// The positions of the fielders and umpires for one runner situation (SafeBase).
struct DefensePosData : Record {
    // The bases taken: 0 none, 1 to 3 that one, 4 first and second, 5 first and third, 6 second and third, 7 all. 13 to
    // 19 are 1 to 7 in matches between two people.
    int32_t SafeBase{};
    Vec3 Pitcher, Catcher;
    Vec3 Base1;  // first baseman
    Vec3 Base2;  // second baseman
    Vec3 Base3;  // third baseman
    Vec3 ShortStop, FielderLeft, FielderCenter, FielderRight;
    Vec3 Judge;   // chief umpire
    Vec3 JudgeL;  // chief umpire for a left-handed batter
    Vec3 Judge1;  // first-base umpire
    Vec3 Judge2;  // second-base umpire
    Vec3 Judge3;  // third-base umpire
    FIELDS(SafeBase, Pitcher, Catcher, Base1, Base2, Base3, ShortStop, FielderLeft, FielderCenter, FielderRight, Judge,
           JudgeL, Judge1, Judge2, Judge3)

    Vec3 GetPositionToDefensePos(eDefensePosition position) const;
    Vec3 GetPositionToJudgePos(eJudge judge, bool leftBatter) const;
};

// One piece of equipment of the equipment table, looked up by EquipmentID, with its prices and stat bonuses.
struct EquipmentData : Record {
    int32_t EquipmentID{};
    std::string ImageName, EquipmentName, Grade;
    int32_t SellPrice{}, DisarmPrice{};
    std::string Kind, Description;
    int32_t PowerUp{}, ContactUp{}, RunSpeedUp{}, ThrowingUp{}, DefendUp{}, ControlUp{}, StaminaUp{}, FourseamUp{},
        TwoseamUp{}, ChangeupUp{}, SliderUp{}, CurveUp{}, ForkUp{}, SinkerUp{}, ScrewUp{};
    FIELDS(EquipmentID, ImageName, EquipmentName, Grade, SellPrice, DisarmPrice, Kind, Description, PowerUp, ContactUp,
           RunSpeedUp, ThrowingUp, DefendUp, ControlUp, StaminaUp, FourseamUp, TwoseamUp, ChangeupUp, SliderUp, CurveUp,
           ForkUp, SinkerUp, ScrewUp)

    // Not called by the game itself.
    int32_t GetStatToPitch(ePitchType type) const;  // what it adds to a pitch
};

// One point of a pitch's flight path.
struct PitchingPointData : Record {
    int32_t PitchingPoint{};     // number of the point within its table
    Vec3 Position;               // where the point lies, in metres from home
    float SpeedMin{};            // metres a second of the slowest pitch
    float SpeedMax{};            // and of the fastest
    float UISpeedGaugeMin{};     // speed shown on the speed gauge at speed ratio 0, in km/h
    float UISpeedGaugeMax{};     // speed shown at speed ratio 1
    float UISpeedGauge300Max{};  // speed shown at the top of the gauge's range above ratio 1
    float Accelerate{};          // speed change per second while the ball flies on from this point
    // How fast the ball turns towards the next point, in degrees each 0.02 s: at the start and the end of that way, for
    // a slow pitcher (Min) and the fastest (Max). After the first point it starts as the way before has ended.
    float HAngleStartMin{}, HAngleEndMin{}, HAngleStartMax{}, HAngleEndMax{};
    Vec2 HitUpVectorAndPowerModifier;  // percent that a hit goes steeper (x) and harder (y); of the first point only
    Vec2 WarpMin, WarpMax;             // moves the point: WarpMin with full movement, WarpMax with none
    // The ball's direction at the first point; later ones add theirs. Min and Max are mixed by start speed / SpeedMax.
    Vec3 AddDirectionMin, AddDirectionMax;
    std::string Variation;          // "[x from,x to,y from,y to]": moves this point and all later ones by chance
    std::vector<Vec2> m_Variation;  // the pairs of Variation
    Vec3 OffsetPos;                 // how far it is moved in this pitch
    FIELDS(PitchingPoint, Position, SpeedMin, SpeedMax, UISpeedGaugeMin, UISpeedGaugeMax, UISpeedGauge300Max,
           Accelerate, HAngleStartMin, HAngleEndMin, HAngleStartMax, HAngleEndMax, HitUpVectorAndPowerModifier, WarpMin,
           WarpMax, AddDirectionMin, AddDirectionMax, Variation)
    MORE_FIELDS(m_Variation, OffsetPos)

    float GetPitchSpeedToView(float ratio) const;  // what the gauge shows
    float GetGapToSpeed() const;                   // between the slowest and the fastest pitch, at least 1
    float GetRatioToSpeed(float speed) const;      // where a speed lies between them, at least 0
    bool IsAddDirection() const;
    Vec3 GetAddDirection(float ratio) const;
    void CopyToOnlyInfo(const PitchingPointData& source);  // the numbers, but not its own, the variation and the offset

    // Not called by the game itself.
    void InitToInfo();  // empties all but its number
};
