#include "Script/Match/Control/KXCtrlPort.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/Gauge/PitchGauge.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {
using enum eGameStep;
using namespace GameSteps;

StepSet StepsOf(eCtrlOrder order) {
    switch (order) {
    case eCtrlOrder::Swing: return ToContact | StepSet{CatcherCatch};
    case eCtrlOrder::BatCursor:
    case eCtrlOrder::BatCursorEnd: return ToContact | StepSet{EnterReady};
    case eCtrlOrder::ChangeHitter:
    case eCtrlOrder::ChangeRunner:
    case eCtrlOrder::GuessArea: return Waiting;
    case eCtrlOrder::Power:
    case eCtrlOrder::Bunt:
    case eCtrlOrder::Aim:
    case eCtrlOrder::HitterControl:
    case eCtrlOrder::HitterPower:
    case eCtrlOrder::BatDirection: return AtBat;
    case eCtrlOrder::LongLead:
    case eCtrlOrder::Steal: return BeforePitch;
    case eCtrlOrder::Advance:
    case eCtrlOrder::Turn:
    case eCtrlOrder::AllAdvance:
    case eCtrlOrder::AllTurn:
        return BallInPlay - StepSet{CheckPlay};  // in a pick-off his runners look after themselves
    case eCtrlOrder::AdvanceOne: return BallInPlay | StepSet{StartPitch, Pitching};
    case eCtrlOrder::TurnOne:
    case eCtrlOrder::Sliding:
    case eCtrlOrder::Stop: return BallInPlay;
    case eCtrlOrder::LeftSideStep:
    case eCtrlOrder::RightSideStep: return ToContact;
    case eCtrlOrder::PreparePitch:
    case eCtrlOrder::PitchType:
    case eCtrlOrder::PitchPoint:
    case eCtrlOrder::PickOff:
    case eCtrlOrder::Walk:
    case eCtrlOrder::SelectGauge:
    case eCtrlOrder::PitcherPower:
    case eCtrlOrder::LookAtBase:
    case eCtrlOrder::ChangePitcher: return StepSet{SelectBallType};
    case eCtrlOrder::ChangeExercisePlayers: return StepSet::From(InPlayReady, InPlayEnd);  // from the first pitch on
    default: return Any;
    }
}

// What the orders that the port carries out itself need besides their step.
bool IsPossible(eCtrlOrder order) {
    switch (order) {
    case eCtrlOrder::Skip: return !Single::Engine()->IsPause && Single::GameStep()->m_cSkip.IsActive();
    case eCtrlOrder::ChangePitcher: return !Single::Engine()->IsAttackToUser();
    case eCtrlOrder::ChangeHitter:
    case eCtrlOrder::ChangeRunner: return Single::Engine()->IsAttackToUser();
    default: return true;
    }
}

template<class E> bool Names(int value) { return std::ranges::count(ValuesOf<E>(), static_cast<E>(value)) > 0; }
bool NamesBase(int value) { return Names<eBASE>(value) && static_cast<eBASE>(value) != eBASE::BASE_RELAY; }

// Whether a panel can give these values; notes of a match may hold anything. 0 asks about the kind of order as a whole.
bool IsGivable(const CtrlOrder& order) {
    switch (order.eOrder) {
    case eCtrlOrder::Throw:
    case eCtrlOrder::Advance:
    case eCtrlOrder::Turn:
    case eCtrlOrder::LookAtBase: return NamesBase(order.iValue);
    case eCtrlOrder::ChangeRunner: return NamesBase(order.iOther);
    case eCtrlOrder::Steal:
    case eCtrlOrder::PickOff: return Names<eEnterOrder>(order.iValue);
    case eCtrlOrder::PitchType:
    case eCtrlOrder::PreparePitch:
    case eCtrlOrder::ExercisePitch:
    case eCtrlOrder::GuessPitch: return Names<ePitchType>(order.iValue);
    case eCtrlOrder::HitterControl: return Names<eHitterControl>(order.iValue);
    case eCtrlOrder::SelectGauge: return Names<ePitchGauge>(order.iValue);
    case eCtrlOrder::Shift: return Names<eSimulCtrlShift>(order.iValue);
    default: return true;
    }
}

// An order draws from the match's dice, from wherever it is given.
struct MatchDice {
    Runtime& runtime = Runtime::Current();
    Random* before = std::exchange(runtime.dice, &runtime.matchDice);
    ~MatchDice() { runtime.dice = before; }
};
}  // namespace

KXCtrlPort::KXCtrlPort() : m_iFirstTick(Single::Timer()->FrameCount()) {
    Bind(eCtrlOrder::ChangePitcher, Call<&KXCtrlPort::OnOrderToChangePitcher>(this));
    Bind(eCtrlOrder::ChangeHitter, Call<&KXCtrlPort::OnOrderToChangeAttacker>(this));
    Bind(eCtrlOrder::ChangeRunner, Call<&KXCtrlPort::OnOrderToChangeAttacker>(this));
    Bind(eCtrlOrder::Skip, Call<&KXCtrlPort::OnOrderToSkip>(this));
}

bool KXCtrlPort::IsOpen(const CtrlOrder& order) const {
    const KXGameEngineKXT* engine = Single::Engine();
    if (!engine->m_bIsStartEngin || (engine->IsPausedByMenu() && order.eOrder != eCtrlOrder::Leave)) return false;
    if (!m_arrHandler[static_cast<size_t>(order.eOrder)] || !IsPossible(order.eOrder) || !IsGivable(order))
        return false;
    return Single::GameStep()->IsCurrentStep(StepsOf(order.eOrder)) && (!m_pGate || m_pGate(order));
}
bool KXCtrlPort::Give(CtrlOrder order) {
    if (!IsOpen(order)) return false;
    order.fRatio = Clamp01(order.fRatio);
    order.iTick = GetTick();
    m_listNote.push_back(order);
    onOrder.Raise(order);
    const Handler handler = m_arrHandler[static_cast<size_t>(order.eOrder)];  // it may bind another
    const MatchDice dice;
    handler(order);
    return true;
}
bool KXCtrlPort::DragPitch(Vec2 way) { return MovePitch({Single::Camera()->IsHitterView() ? way.x : -way.x, way.y}); }

int KXCtrlPort::GetTick() const { return Single::Timer()->FrameCount() - m_iFirstTick; }
size_t KXCtrlPort::Replay(const std::vector<CtrlOrder>& notes, size_t next) {
    for (; next < notes.size() && notes[next].iTick <= GetTick(); ++next) Give(notes[next]);
    return next;
}

void KXCtrlPort::OnOrderToSkip(const CtrlOrder&) {
    Single::Camera()->ForceSkipFade();
    Single::GameStep()->m_cSkip.Tap();
}
void KXCtrlPort::OnOrderToChangePitcher(const CtrlOrder& order) {
    const auto relieverID = order.As<eEnterOrder>();
    if (!Single::Engine()->GetTeamToDefense()->m_dicChangeToPitcher.Has(relieverID)) return;
    Single::GameState()->RegeditToChangePitcher(relieverID);
    Single::GameStep()->MoveTo(eGameStep::ChangePitcher);
}
void KXCtrlPort::OnOrderToChangeAttacker(const CtrlOrder& order) {
    const auto substituteID = order.As<eEnterOrder>();
    const auto base = static_cast<eBASE>(order.iOther);
    KXGameState& state = *Single::GameState();
    if (!Single::Engine()->GetTeamToAttack()->m_dicChangeToHitter.Has(substituteID)) return;
    if (order.eOrder == eCtrlOrder::ChangeHitter) {
        state.RegeditToChangeHitter(substituteID);
        Single::GameStep()->MoveTo(eGameStep::ChangeHitter);
    } else if (state.IsMainSafeRunner(base)) {
        state.RegeditToChangeRunner(base, substituteID);
        Single::GameStep()->MoveTo(eGameStep::ChangeRunner);
    }
}
