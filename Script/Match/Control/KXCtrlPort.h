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
    bool Swing(bool pressed, float ratio = 0) { return Give(eCtrlOrder::Swing, pressed, {}, ratio); }
    bool Power(bool on) { return Give(eCtrlOrder::Power, on); }
    bool Bunt(bool on) { return Give(eCtrlOrder::Bunt, on); }  // this batter, from now on
    bool Aim(bool on) { return Give(eCtrlOrder::Aim, on); }    // he aims himself; the bat helps a little
    bool MoveBat(Vec2 drag) { return Give(eCtrlOrder::BatCursor, 0, drag); }
    bool MoveBunt(Vec2 drag) { return Give(eCtrlOrder::BatCursor, true, drag); }  // the bat; MoveBat turns a bunt
    bool HitterControl(eHitterControl type) { return Give(eCtrlOrder::HitterControl, type); }
    bool HitterPower() { return Give(eCtrlOrder::HitterPower); }  // on or off, until it is spent
    bool EndMoveBat() { return Give(eCtrlOrder::BatCursorEnd); }
    bool GuessArea(Vec2 drag) { return Give(eCtrlOrder::GuessArea, 0, drag); }        // moves his guess
    bool BatDirection(Vec2 drag) { return Give(eCtrlOrder::BatDirection, 0, drag); }  // where he means to hit
    bool SkillButton(bool on) { return Give(eCtrlOrder::SkillButton, on); }           // arms his next swing
    bool GuessPitch(ePitchType type) { return Give(eCtrlOrder::GuessPitch, type); }
    bool SkipStart() { return Give(eCtrlOrder::SkipStart); }  // the shot of his own start motion

    bool Steal(eEnterOrder runnerID) { return Give(eCtrlOrder::Steal, runnerID); }  // or not, after all
    bool Advance(eBASE base) { return Give(eCtrlOrder::Advance, base); }
    bool Turn(eBASE base) { return Give(eCtrlOrder::Turn, base); }
    bool AllAdvance() { return Give(eCtrlOrder::AllAdvance); }
    bool AllTurn() { return Give(eCtrlOrder::AllTurn); }

    bool Pitch(ePitchType type) { return Give(eCtrlOrder::PitchType, type); }  // throws it
    // Without it the gauge ends by itself.
    bool Release(float ratio = 0) { return Give(eCtrlOrder::Release, 0, {}, ratio); }
    bool MovePitch(Vec2 way) { return Give(eCtrlOrder::PitchPoint, 0, way); }  // metres, as the batter's side sees it
    bool DragPitch(Vec2 way);                                                  // metres, as the camera sees it
    bool PickOff(eEnterOrder runnerID) { return Give(eCtrlOrder::PickOff, runnerID); }
    bool SelectGauge(ePitchGauge type) { return Give(eCtrlOrder::SelectGauge, type); }  // for this pitch
    bool PressGauge(float ratio = 0) { return Give(eCtrlOrder::PressGauge, 0, {}, ratio); }
    bool PitcherPower() { return Give(eCtrlOrder::PitcherPower); }
    bool LookAtBase(eBASE base) { return Give(eCtrlOrder::LookAtBase, base); }  // none: back at the batter
    bool Walk() { return Give(eCtrlOrder::Walk); }
    bool ChangePitcher(eEnterOrder relieverID) { return Give(eCtrlOrder::ChangePitcher, relieverID); }
    bool ChangeHitter(eEnterOrder substituteID) { return Give(eCtrlOrder::ChangeHitter, substituteID); }
    bool ChangeRunner(eBASE base, eEnterOrder substituteID) {
        return Give(CtrlOrder{.eOrder = eCtrlOrder::ChangeRunner,
                              .iValue = static_cast<int>(substituteID),
                              .iOther = static_cast<int>(base)});
    }

    bool Throw(eBASE base) { return Give(eCtrlOrder::Throw, base); }  // before the ball is fielded, too
    bool Shift(eSimulCtrlShift shift) { return Give(eCtrlOrder::Shift, shift); }
    // The practice; see PracticeOrders.h. Who pitches and who bats from now on, by their cards; 0 keeps the present
    // one.
    bool ChangeExercisePlayers(int pitcherCard, int hitterCard) {
        return Give(
            CtrlOrder{.eOrder = eCtrlOrder::ChangeExercisePlayers, .iValue = pitcherCard, .iOther = hitterCard});
    }
    bool ExerciseLevels(int pitcherLevel, int hitterLevel) {  // of the two who play now
        return Give(CtrlOrder{.eOrder = eCtrlOrder::ExerciseLevels, .iValue = pitcherLevel, .iOther = hitterLevel});
    }
    bool ExercisePitch(ePitchType type) { return Give(eCtrlOrder::ExercisePitch, type); }  // None: any
    bool ExerciseGuide(bool on) { return Give(eCtrlOrder::ExerciseGuide, on); }
    // A match over the relay; see PeerOrders.h.
    bool PreparePitch(ePitchType type) { return Give(eCtrlOrder::PreparePitch, type); }  // thrown when his time is up
    bool LongLead(bool on) { return Give(eCtrlOrder::LongLead, on); }  // of the runners who will steal
    bool Bet() { return Give(eCtrlOrder::Bet); }
    bool Substitute(int cardIn, int cardOut) {
        return Give(CtrlOrder{.eOrder = eCtrlOrder::Substitute, .iValue = cardIn, .iOther = cardOut});
    }
    bool GiveUp() { return Give(eCtrlOrder::GiveUp); }
    bool ClaimWin() { return Give(eCtrlOrder::ClaimWin); }
    bool Leave() { return Give(eCtrlOrder::Leave); }
    bool Emoji(int slot) { return Give(eCtrlOrder::Emoji, slot); }
    bool Skip() { return Give(eCtrlOrder::Skip); }

    bool Give(CtrlOrder order);
    template<class T = int> bool Give(eCtrlOrder order, T value = {}, Vec2 way = {}, float ratio = 0) {
        return Give(CtrlOrder{order, static_cast<int>(value), way, ratio, 0});
    }
    // Whether Give would take it now. Panels hide or grey their buttons by this alone.
    bool IsOpen(const CtrlOrder& order) const;
    template<class T = int> bool IsOpen(eCtrlOrder order, T value = {}) const {
        return IsOpen(CtrlOrder{.eOrder = order, .iValue = static_cast<int>(value)});
    }
    // A mode's own restrictions: the gate is asked about every order that would otherwise be open. A question about a
    // kind of order as a whole has the value 0.
    using Gate = std::function<bool(const CtrlOrder&)>;
    void SetGate(Gate gate) { m_pGate = std::move(gate); }
    bool IsAllowed(eCtrlOrder order) const { return !m_pGate || m_pGate({.eOrder = order}); }  // by the gate alone

    // ---- for the controllers: the newest binding holds, until its owner ends
    void Bind(eCtrlOrder order, Handler handler) { m_arrHandler[static_cast<size_t>(order)] = std::move(handler); }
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
    void OnOrderToChangePitcher(const CtrlOrder& order);
    void OnOrderToChangeAttacker(const CtrlOrder& order);
    void OnOrderToSkip(const CtrlOrder& order);

    std::array<Handler, static_cast<size_t>(eCtrlOrder::Skip) + 1> m_arrHandler;
    Gate m_pGate;
    std::vector<CtrlOrder> m_listNote;
    int m_iFirstTick = 0;

public:
    // Not called by the game itself.
    // Before a tick: gives what is due of another match's notes, and answers which is the next.
    size_t Replay(const std::vector<CtrlOrder>& notes, size_t next);
};
