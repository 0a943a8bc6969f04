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

StepSet StepsOf(eCtrlOrder eOrder) {
    switch (eOrder) {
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
bool IsPossible(eCtrlOrder eOrder) {
    switch (eOrder) {
    case eCtrlOrder::Skip: return !Single::Engine()->IsPause && Single::GameStep()->m_cSkip.IsActive();
    case eCtrlOrder::ChangePitcher: return !Single::Engine()->IsAttackToUser();
    case eCtrlOrder::ChangeHitter:
    case eCtrlOrder::ChangeRunner: return Single::Engine()->IsAttackToUser();
    default: return true;
    }
}

template<class E> bool Names(int iValue) { return std::ranges::count(ValuesOf<E>(), static_cast<E>(iValue)) > 0; }
bool NamesBase(int iValue) { return Names<eBASE>(iValue) && static_cast<eBASE>(iValue) != eBASE::BASE_RELAY; }

// Whether a panel can give these values; notes of a match may hold anything. 0 asks about the kind of order as a whole.
bool IsGivable(const CtrlOrder& cOrder) {
    switch (cOrder.eOrder) {
    case eCtrlOrder::Throw:
    case eCtrlOrder::Advance:
    case eCtrlOrder::Turn:
    case eCtrlOrder::LookAtBase: return NamesBase(cOrder.iValue);
    case eCtrlOrder::ChangeRunner: return NamesBase(cOrder.iOther);
    case eCtrlOrder::Steal:
    case eCtrlOrder::PickOff: return Names<eEnterOrder>(cOrder.iValue);
    case eCtrlOrder::PitchType:
    case eCtrlOrder::PreparePitch:
    case eCtrlOrder::ExercisePitch:
    case eCtrlOrder::GuessPitch: return Names<ePitchType>(cOrder.iValue);
    case eCtrlOrder::HitterControl: return Names<eHitterControl>(cOrder.iValue);
    case eCtrlOrder::SelectGauge: return Names<ePitchGauge>(cOrder.iValue);
    case eCtrlOrder::Shift: return Names<eSimulCtrlShift>(cOrder.iValue);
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

bool KXCtrlPort::IsOpen(const CtrlOrder& cOrder) const {
    const KXGameEngineKXT* pEngine = Single::Engine();
    if (!pEngine->m_bIsStartEngin || (pEngine->IsPausedByMenu() && cOrder.eOrder != eCtrlOrder::Leave)) return false;
    if (!m_arrHandler[static_cast<size_t>(cOrder.eOrder)] || !IsPossible(cOrder.eOrder) || !IsGivable(cOrder))
        return false;
    return Single::GameStep()->IsCurrentStep(StepsOf(cOrder.eOrder)) && (!m_pGate || m_pGate(cOrder));
}
bool KXCtrlPort::Give(CtrlOrder cOrder) {
    if (!IsOpen(cOrder)) return false;
    cOrder.fRatio = Clamp01(cOrder.fRatio);
    cOrder.iTick = GetTick();
    m_listNote.push_back(cOrder);
    onOrder.Raise(cOrder);
    const Handler pHandler = m_arrHandler[static_cast<size_t>(cOrder.eOrder)];  // it may bind another
    const MatchDice dice;
    pHandler(cOrder);
    return true;
}
bool KXCtrlPort::DragPitch(Vec2 vWay) {
    return MovePitch({Single::Camera()->IsHitterView() ? vWay.x : -vWay.x, vWay.y});
}

int KXCtrlPort::GetTick() const { return Single::Timer()->FrameCount() - m_iFirstTick; }
size_t KXCtrlPort::Replay(const std::vector<CtrlOrder>& listNote, size_t iNext) {
    for (; iNext < listNote.size() && listNote[iNext].iTick <= GetTick(); ++iNext) Give(listNote[iNext]);
    return iNext;
}

void KXCtrlPort::OnOrderToSkip(const CtrlOrder&) {
    Single::Camera()->ForceSkipFade();
    Single::GameStep()->m_cSkip.Tap();
}
void KXCtrlPort::OnOrderToChangePitcher(const CtrlOrder& cOrder) {
    const auto eReliever = cOrder.As<eEnterOrder>();
    if (!Single::Engine()->GetTeamToDefense()->m_dicChangeToPitcher.Has(eReliever)) return;
    Single::GameState()->RegeditToChangePitcher(eReliever);
    Single::GameStep()->MoveTo(eGameStep::ChangePitcher);
}
void KXCtrlPort::OnOrderToChangeAttacker(const CtrlOrder& cOrder) {
    const auto eBench = cOrder.As<eEnterOrder>();
    const auto eBase = static_cast<eBASE>(cOrder.iOther);
    KXGameState& state = *Single::GameState();
    if (!Single::Engine()->GetTeamToAttack()->m_dicChangeToHitter.Has(eBench)) return;
    if (cOrder.eOrder == eCtrlOrder::ChangeHitter) {
        state.RegeditToChangeHitter(eBench);
        Single::GameStep()->MoveTo(eGameStep::ChangeHitter);
    } else if (state.IsMainSafeRunner(eBase)) {
        state.RegeditToChangeRunner(eBase, eBench);
        Single::GameStep()->MoveTo(eGameStep::ChangeRunner);
    }
}
