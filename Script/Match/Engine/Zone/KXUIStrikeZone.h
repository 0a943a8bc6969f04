#pragma once
// The strike zone as the match knows it: its rectangle and grids, the pitcher's aim, the bat's cursor, the marks of the
// pitches seen. Screens draw it; the umpire, the batters and the catcher ask it, in a window and without one.
#include "Script/Framework/MatchEnums.h"
#include "Script/Match/Control/Gauge/PitchGauge.h"
#include "Script/Match/Engine/Zone/KXUIPitchingDirection.h"
#include "engine/scene/Routine.h"

class KXBall;
struct EventParamToBall;

NAMED_ENUM(eZoneObject, Zone = 0, DirectionZone, Bat_Normal, Bat_HalfAutoArea, Bat_GuessHitArea, Bat_Power,
           BallMark_Arrive, BallMark_Trace, BallMark_PitchPos, HittingArea, BuntArrow, RootPastBallMark, OberinSkilArea,
           PitchSuggest, HitGuide, HitGuide_Skill, HokuSkillArea1, HokuSkillArea2, PitchingDirection)
NAMED_ENUM(eZoneType, PitchSuggest = 0)
NAMED_ENUM(eHotZone, Plain = 0, Hot, Cold)
NAMED_ENUM(eGuessState, Open = 0, Fixed, Right)  // of the spot that a guessing batter marks

// A pitch that this batter has seen: where it came, and its number.
struct KXUIPastBallMark {
    Vec3 vPos;
    int iPitchCnt = -1;
    bool bActive = false, bStrike = false;
    float fAlpha = 1;

    bool IsBall() const { return bActive && !bStrike; }
    void SetMark(Vec3 position, int number);
};

class KXUIStrikeZone : public Tracked {
public:
    void Initialize();  // at the start of a match
    void FrameMove();   // each tick of the match

    // ---- rectangles: left, bottom, right, top. At scale 1 it is the umpire's zone.
    Vec4 GetSizeToZone(float scale, float xPlus) const { return GetSizeToZone(Vec2{scale + xPlus, scale}, {}); }
    Vec4 GetSizeToZone(Vec2 scale, Vec2 offset) const;
    Vec4 GetRectToLimitToPitcher() const;  // as far as aim and cursor go
    Vec4 GetRectToLimitToHitter() const { return GetRectToLimitToPitcher(); }
    static bool IsAreaToPos(Vec4 rect, Vec3 pos) {
        return rect.x <= pos.x && pos.x <= rect.z && rect.y <= pos.y && pos.y <= rect.w;
    }

    // ---- grids
    Vec4 GetPitchArea(int cell) const;  // 5 x 5 from the top left; the outer ones are smaller
    int GetSwingHotZonePoint() const;   // 3 x 3 from the top left; -1 outside
    int GetBallPoint() const;           // 16 cells around those; -1 in them, or far out

    // ---- where the present pitch arrives
    bool IsCenterBall() const;
    bool IsHighBall() const;
    bool IsLowBall() const;
    bool IsInsideBall() const;  // towards the batter
    bool IsOutsideBall() const;

    // ---- things on the zone
    Vec3 GetPosition(eZoneObject object, bool isLocal = false) const;
    void SetPosition(eZoneObject object, Vec3 pos) { m_arrPos[static_cast<size_t>(object)] = pos; }
    void SetPositionToDefault(eZoneObject object);
    void SetActiveToObject(eZoneObject object, bool active) { m_arrActive[static_cast<size_t>(object)] = active; }
    void SetActiveToAll(bool active) { m_arrActive.fill(active); }
    bool IsObjectActivated(eZoneObject object) const { return m_arrActive[static_cast<size_t>(object)]; }
    static std::span<const Vec4> GetZoneInfo(eZoneType type);

    // ---- pitching
    void AddPositionToPitch(Vec2 delta);
    void SetPitchGauge(ePitchGauge type);  // of the next pitch
    ePitchGauge GetPitchGauge() const { return m_iSelctGage; }
    void SetGaugeInfo(const KXPlayerInfo& pitcher, Callback<float> onSpeed, Callback<float> onControl);  // starts it
    const PitchGauge* Gauge() const { return m_pGauge.get(); }  // none before the pitch is chosen
    void PitchGaugePress(float tickPart);
    void PitchGaugeRelease(float tickPart = 0);
    float GetControllSize() const;  // of the gauge: scales how far a pitch misses
    // Where the batting side hits well or badly, by the cells of GetSwingHotZonePoint.
    void SetHotZone(bool visible);
    eHotZone GetHotZone(int cell) const { return m_arrHotZone.at(static_cast<size_t>(cell)); }
    // The control area shows how far his pitches may miss; its scale is 1 for a control of about 160.
    void SetBallControllArea();  // before a pitch: by the pitcher's control alone
    void SetControlArea();       // lets it grow or shrink by what his own and the catcher's skills do
    void SetPitchingArea(float ratio);
    static void HoldPitchingArea();  // he has started the pitch: an area that swells and shrinks stands still
    float GetControlAreaScale() const;
    bool IsControlAreaOutlined() const { return m_outlined; }           // the catcher's skill has made it smaller
    static bool CheckPitcherSkill();                                    // true: with two strikes he doesn't miss at all
    void SetSuggestImgSize(float radius) { m_suggestRadius = radius; }  // metres around the catcher's spot
    float GetSuggestImgSize() const { return m_suggestRadius; }
    void CloseDirectingPitchTypeEvent() { m_PitchingDirection.DisablePitchDirection(); }

    // ---- the spot that a guessing batter marks
    void InitGuessHitAreaPosition() { SetPosition(eZoneObject::Bat_GuessHitArea, GetPosition(eZoneObject::Zone)); }
    void SetGuessHitEclipseSize(float x, float y);               // in the skill's units of 3 mm
    Vec2 GetGuessHitEclipseSize() const { return m_guessSize; }  // metres across and high
    void SetGuessHittingColor(eGuessState state) { m_guessState = state; }
    eGuessState GetGuessState() const { return m_guessState; }
    static bool IsInsideEllipse(Vec2 point, float width, float height);  // the border counts

    // ---- batting
    void SetBatStat(float statPower) { m_shownPower = statPower; }  // the cursor takes the batter's colour
    float GetShownPower() const { return m_shownPower; }
    void SetSizeToHittingArea(Vec3 size) { m_vHittingArea = size; }
    Vec3 GetSizeToHittingArea() const { return m_vHittingArea; }
    void SetActiveOnToPitcher();  // what who pitches sees of the zone
    void SetActiveOnToHitter();   // what who bats sees
    void SetActiveOnToHitterWeapon();
    void SetPositionToBat(Vec3 pos, eDirection side);  // the cursor, and the hitting area with it
    void AddPositionToBat(Vec2 delta, eDirection side);
    void AddPositionToGuessedStrikeZone(Vec2 delta);
    void SetPoweBat(bool on);
    void SetHalfAuto(bool on);                       // he aims, and the bat leaves his aim by a little
    void SetAutoTraceBat(bool on, eDirection side);  // the bat follows the pitch by itself
    void SetBunt(bool on);
    void AddRotateToBuntArrow(float turn);
    static float GetScaleToBat();           // the cursor of who makes better contact is larger; 0.8 is common
    static float GetScaleToHalfAutoArea();  // 3 is common
    float GetRotationToBat() const { return m_fBatAngle; }  // degrees: low and high pitches tilt the bat
    // The ring that shuts when it is time to swing, and then stays shut as long as a swing may meet the ball: from 5
    // down to 1; none when there is nothing to time. `tickPart`: how much of the next tick has passed.
    std::optional<float> GetHitGuide(float tickPart) const;
    bool IsShowGuidedBall() const;  // in the practice by its switch, else in the first three leagues
    bool IsTierUnder(int value) const { return value >= MyTier; }  // or the same
    static bool HasBattingGuide();  // the batter's skill shows him that ring in any league, and a bolder one
    bool IsBallToSee() const;       // the umpire will call a ball if he lets it pass, and he is told
    Bounds GetBoundToHittingArea() const { return {GetPosition(eZoneObject::HittingArea), m_vHittingArea * 0.5f}; }
    float GetBuntDirection() const { return m_fBuntDirection; }
    float GetBuntFan() const;  // degrees within which a bunt leaves the bat
    static Color GetColorToStatUI(float stat, int alpha);
    Vec3 GetAIHitterContactPos() const { return m_vAIContact; }  // zero: none

    // ---- marks of the pitches that this batter has seen
    void InitToPastBallMark();
    void AddPastBallMark(Vec3 pos);
    const KXUIPastBallMark* GetPastBallMark(int index) const;
    int BallMarkCount() const;
    int GetMarkCount() const;
    void CheckBallMark();  // shows for a moment where the pitch will arrive
    void OnEventToCreateBall(KXBall* ball);
    void OnBallEventToEndPitching(const EventParamToBall& pitch);
    void OnBallEventToStartPitching();
    void OnBallEventToPitching(const EventParamToBall& pitch);

    int m_iPastBallMarkIdx = 0;  // of the latest; the first pitch is 1
    std::vector<KXUIPastBallMark> m_pPastBallMarks;
    KXUIPastBallMark m_pBallPassMark;
    Vec3 m_vFirstBatPos;       // where the bat was when the pitch began
    int MyTier = 1;            // of the league: beginners see more
    bool m_bGuideBall = true;  // a practice can do without
    Vec3 m_vBatTraceError;     // by which a bat that follows the pitch by itself misses it
    bool m_bPowerBat = false;  // the cursor of a power swing
    bool m_bBunt = false, m_bHalfAuto = false, m_bAutoTraceBat = false;
    eBatDirection m_eBatDirection = eBatDirection::None;  // where the batter means to hit
    static Vec2 WayOf(eBatDirection direction);           // -1, 0 or 1 to the right and upwards
    KXUIPitchingDirection m_PitchingDirection;

private:
    void TraceBat(Vec3 ballPos, Vec3 startPos, Vec3 arrivalPos);
    void HidePassMark() { m_pBallPassMark.bActive = false; }
    Routine<> MoveControlArea(float target);
    void ReadThePitch();  // batters with an eye for it

    Vec2 m_vCentre{0, 0.7f}, m_vHalf{0.223f, 0.27f};
    std::array<Vec3, 19> m_arrPos{};
    std::array<bool, 19> m_arrActive{};
    Vec3 m_vHittingArea, m_vAIContact;
    ePitchGauge m_iSelctGage = ePitchGauge::CircleSpeed;
    std::unique_ptr<PitchGauge> m_pGauge;
    std::array<eHotZone, 9> m_arrHotZone{};
    float m_fBuntDirection = 0;  // degrees
    float m_fBuntTurn = 0, m_fBatAngle = 0;
    bool m_bFirstBallCheck = false;
    float mRatioFloat = 1;  // scale of the control area, without the skill that lets it swell and shrink
    float m_suggestRadius = 0;
    bool m_outlined = false;
    Vec2 m_guessSize;
    eGuessState m_guessState = eGuessState::Open;
    float m_shownPower = 0;

public:
    // Not called by the game itself.
    int GetPitchAreaPoint(Vec2 pos) const;        // 5 x 5: column + 5 * row, from the top
    int GetSwingAreaPoint(bool isPitcher) const;  // 0 to 6; 7 outside
    void SetAIHitterContactPos(Vec3 pos) { m_vAIContact = pos; }
};
