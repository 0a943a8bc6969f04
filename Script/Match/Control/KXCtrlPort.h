#pragma once
// The way in for whoever plays a side: his orders to batter, runners, pitcher and fielders, and what he may order just
// now. Screens, a bot, a replay and a test give the same orders; the controllers of his side take them and never see
// from whom.
//
// An order acts at once, between two ticks. It is noted with the match ticks before it and with where between two ticks
// it came: the same notes before the same ticks make the same match. Pauses aren't noted, and may lead to another
// match, since after one the players' clips go on at plain speed.
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/MatchEnums.h"

NAMED_ENUM(eCtrlOrder, None = 0, Ready, Swing, Power, Bunt, Aim, BatCursor, BatCursorEnd, GuessArea, BatDirection,
           HitterControl, HitterPower,                                               // the batter
           SkillButton, GuessPitch, SkipStart,                                       // his skill
           Steal, Advance, Turn, AllAdvance, AllTurn,                                // runners
           PitchType, PitchPoint, Release, PickOff, Walk, ChangePitcher,             // the pitcher
           SelectGauge, PressGauge, PitcherPower, LookAtBase,                        // his options
           ChangeHitter, ChangeRunner,                                               // substitutes of the batting side
           Throw, Shift,                                                             // fielders
           PreparePitch, LongLead, Bet, Substitute, GiveUp, ClaimWin, Leave, Emoji,  // a match over the relay
           AdvanceOne, TurnOne, Sliding, Stop, LeftSideStep, RightSideStep,          // the one player, as a runner
           MoveFielder, EndMoveFielder, ThrowGauge,                                  // and as a fielder
           ChangeExercisePlayers, ExerciseLevels, ExercisePitch, ExerciseGuide,      // the practice
           Skip)                                                                     // what only shows

// The ways of batting. The first four are kept for the match, a bunt for one batter.
NAMED_ENUM(eHitterControl, TwoHand = 0, AutoTwoHand, HalfAuto, OneHand, Bunt, BuntDetail)
enum class ePitchGauge : int32_t;

struct CtrlOrder {
    eCtrlOrder eOrder = eCtrlOrder::None;
    int iValue = 0;    // on or off, a base, a player or a pitch
    Vec2 vValue;       // a way on the strike zone
    float fRatio = 0;  // of a tick
    int iTick = 0;
    int iOther = 0;  // the second player of an order that names two
    FIELDS(eOrder, iValue, vValue, fRatio, iTick, iOther)

    bool IsOn() const { return iValue != 0; }
    template<class E> E As() const { return static_cast<E>(iValue); }
};

class KXCtrlPort : public Tracked {
public:
    using Handler = Callback<const CtrlOrder&>;
    KXCtrlPort();

    // ---- orders; false: it isn't the time for this one
    bool Ready() { return Give(eCtrlOrder::Ready); }
    bool Swing(bool bPressed, float fRatio = 0) { return Give(eCtrlOrder::Swing, bPressed, {}, fRatio); }
    bool Power(bool bOn) { return Give(eCtrlOrder::Power, bOn); }
    bool Bunt(bool bOn) { return Give(eCtrlOrder::Bunt, bOn); }  // this batter, from now on
    bool Aim(bool bOn) { return Give(eCtrlOrder::Aim, bOn); }    // he aims himself; the bat helps a little
    bool MoveBat(Vec2 vDrag) { return Give(eCtrlOrder::BatCursor, 0, vDrag); }
    bool MoveBunt(Vec2 vDrag) { return Give(eCtrlOrder::BatCursor, true, vDrag); }  // the bat; MoveBat turns a bunt
    bool HitterControl(eHitterControl eType) { return Give(eCtrlOrder::HitterControl, eType); }
    bool HitterPower() { return Give(eCtrlOrder::HitterPower); }  // on or off, until it is spent
    bool EndMoveBat() { return Give(eCtrlOrder::BatCursorEnd); }
    bool GuessArea(Vec2 vDrag) { return Give(eCtrlOrder::GuessArea, 0, vDrag); }        // moves his guess
    bool BatDirection(Vec2 vDrag) { return Give(eCtrlOrder::BatDirection, 0, vDrag); }  // where he means to hit
    bool SkillButton(bool bOn) { return Give(eCtrlOrder::SkillButton, bOn); }           // arms his next swing
    bool GuessPitch(ePitchType eType) { return Give(eCtrlOrder::GuessPitch, eType); }
    bool SkipStart() { return Give(eCtrlOrder::SkipStart); }  // the shot of his own start motion

    bool Steal(eEnterOrder eRunner) { return Give(eCtrlOrder::Steal, eRunner); }  // or not, after all
    bool Advance(eBASE eBase) { return Give(eCtrlOrder::Advance, eBase); }
    bool Turn(eBASE eBase) { return Give(eCtrlOrder::Turn, eBase); }
    bool AllAdvance() { return Give(eCtrlOrder::AllAdvance); }
    bool AllTurn() { return Give(eCtrlOrder::AllTurn); }

    bool Pitch(ePitchType eType) { return Give(eCtrlOrder::PitchType, eType); }  // throws it
    // Without it the gauge ends by itself.
    bool Release(float fRatio = 0) { return Give(eCtrlOrder::Release, 0, {}, fRatio); }
    bool MovePitch(Vec2 vWay) { return Give(eCtrlOrder::PitchPoint, 0, vWay); }  // metres, as the batter's side sees it
    bool DragPitch(Vec2 vWay);                                                   // metres, as the camera sees it
    bool PickOff(eEnterOrder eRunner) { return Give(eCtrlOrder::PickOff, eRunner); }
    bool SelectGauge(ePitchGauge eType) { return Give(eCtrlOrder::SelectGauge, eType); }  // for this pitch
    bool PressGauge(float fRatio = 0) { return Give(eCtrlOrder::PressGauge, 0, {}, fRatio); }
    bool PitcherPower() { return Give(eCtrlOrder::PitcherPower); }
    bool LookAtBase(eBASE eBase) { return Give(eCtrlOrder::LookAtBase, eBase); }  // none: back at the batter
    bool Walk() { return Give(eCtrlOrder::Walk); }
    bool ChangePitcher(eEnterOrder eReliever) { return Give(eCtrlOrder::ChangePitcher, eReliever); }
    bool ChangeHitter(eEnterOrder eBench) { return Give(eCtrlOrder::ChangeHitter, eBench); }
    bool ChangeRunner(eBASE eBase, eEnterOrder eBench) {
        return Give(CtrlOrder{
            .eOrder = eCtrlOrder::ChangeRunner, .iValue = static_cast<int>(eBench), .iOther = static_cast<int>(eBase)});
    }

    bool Throw(eBASE eBase) { return Give(eCtrlOrder::Throw, eBase); }  // before the ball is fielded, too
    bool Shift(eSimulCtrlShift eShift) { return Give(eCtrlOrder::Shift, eShift); }
    // The practice; see PracticeOrders.h. Who pitches and who bats from now on, by their cards; 0 keeps the present
    // one.
    bool ChangeExercisePlayers(int iPitcherCard, int iHitterCard) {
        return Give(
            CtrlOrder{.eOrder = eCtrlOrder::ChangeExercisePlayers, .iValue = iPitcherCard, .iOther = iHitterCard});
    }
    bool ExerciseLevels(int iPitcher, int iHitter) {  // of the two who play now
        return Give(CtrlOrder{.eOrder = eCtrlOrder::ExerciseLevels, .iValue = iPitcher, .iOther = iHitter});
    }
    bool ExercisePitch(ePitchType eType) { return Give(eCtrlOrder::ExercisePitch, eType); }  // None: any
    bool ExerciseGuide(bool bOn) { return Give(eCtrlOrder::ExerciseGuide, bOn); }
    // A match over the relay; see PeerOrders.h.
    bool PreparePitch(ePitchType eType) { return Give(eCtrlOrder::PreparePitch, eType); }  // thrown when his time is up
    bool LongLead(bool bOn) { return Give(eCtrlOrder::LongLead, bOn); }  // of the runners who will steal
    bool Bet() { return Give(eCtrlOrder::Bet); }
    bool Substitute(int iCardIn, int iCardOut) {
        return Give(CtrlOrder{.eOrder = eCtrlOrder::Substitute, .iValue = iCardIn, .iOther = iCardOut});
    }
    bool GiveUp() { return Give(eCtrlOrder::GiveUp); }
    bool ClaimWin() { return Give(eCtrlOrder::ClaimWin); }
    bool Leave() { return Give(eCtrlOrder::Leave); }
    bool Emoji(int iSlot) { return Give(eCtrlOrder::Emoji, iSlot); }
    bool Skip() { return Give(eCtrlOrder::Skip); }

    bool Give(CtrlOrder cOrder);
    template<class T = int> bool Give(eCtrlOrder eOrder, T value = {}, Vec2 vValue = {}, float fRatio = 0) {
        return Give(CtrlOrder{eOrder, static_cast<int>(value), vValue, fRatio, 0});
    }
    // Whether Give would take it now. Panels hide or grey their buttons by this alone.
    bool IsOpen(const CtrlOrder& cOrder) const;
    template<class T = int> bool IsOpen(eCtrlOrder eOrder, T value = {}) const {
        return IsOpen(CtrlOrder{.eOrder = eOrder, .iValue = static_cast<int>(value)});
    }
    // A mode's own restrictions: the gate is asked about every order that would otherwise be open. A question about a
    // kind of order as a whole has the value 0.
    using Gate = std::function<bool(const CtrlOrder&)>;
    void SetGate(Gate pAllows) { m_pGate = std::move(pAllows); }
    bool IsAllowed(eCtrlOrder eOrder) const { return !m_pGate || m_pGate({.eOrder = eOrder}); }  // by the gate alone

    // ---- for the controllers: the newest binding holds, until its owner ends
    void Bind(eCtrlOrder eOrder, Handler pHandler) { m_arrHandler[static_cast<size_t>(eOrder)] = std::move(pHandler); }
    void Unbind(std::initializer_list<eCtrlOrder> list) {
        for (eCtrlOrder e : list) Bind(e, {});
    }

    // ---- what the orders do to the screens
    Event<const CtrlOrder&> onOrder;   // that has been taken, before it acts
    KXEvent<eEnterOrder> EventToFail;  // with the runner who can't follow

    // ---- the notes of this match
    int GetTick() const;
    const std::vector<CtrlOrder>& Notes() const { return m_listNote; }

private:
    void OnOrderToChangePitcher(const CtrlOrder& cOrder);
    void OnOrderToChangeAttacker(const CtrlOrder& cOrder);
    void OnOrderToSkip(const CtrlOrder& cOrder);

    std::array<Handler, static_cast<size_t>(eCtrlOrder::Skip) + 1> m_arrHandler;
    Gate m_pGate;
    std::vector<CtrlOrder> m_listNote;
    int m_iFirstTick = 0;

public:
    // Not called by the game itself.
    // Before a tick: gives what is due of another match's notes, and answers which is the next.
    size_t Replay(const std::vector<CtrlOrder>& listNote, size_t iNext);
};
