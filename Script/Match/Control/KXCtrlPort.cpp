#include "Script/Match/Control/KXCtrlPort.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {
using enum eGameStep;
constexpr uint64_t Steps(std::initializer_list<eGameStep> list) {
    uint64_t iSteps = 0;
    for (eGameStep e : list) iSteps |= uint64_t{1} << static_cast<int>(e);
    return iSteps;
}
constexpr uint64_t Any = ~uint64_t{0};
constexpr uint64_t BeforePitch = Steps({InPlayReady, SelectBallType, SelectBallSpeed});
constexpr uint64_t ToContact = BeforePitch | Steps({ShiftPlay, StartPitch, Pitching});
constexpr uint64_t AtBat = ToContact | Steps({EnterReady, CatcherCatch, DecisionStrike, DecisionBall});
constexpr uint64_t BallInPlay = Steps({StealPlay, CheckPlay, ErrorPlay, HitsPlay});

uint64_t StepsOf(eCtrlOrder eOrder) {
    switch (eOrder) {
    case eCtrlOrder::Swing: return ToContact | Steps({CatcherCatch});
    case eCtrlOrder::BatCursor:
    case eCtrlOrder::BatCursorEnd: return ToContact | Steps({EnterReady});
    case eCtrlOrder::GuessArea: return Steps({EnterReady, InPlayReady, SelectBallType});
    case eCtrlOrder::Power:
    case eCtrlOrder::Bunt:
    case eCtrlOrder::Aim:
    case eCtrlOrder::BatDirection: return AtBat;
    case eCtrlOrder::Steal: return BeforePitch;
    case eCtrlOrder::Advance:
    case eCtrlOrder::Turn:
    case eCtrlOrder::AllAdvance:
    case eCtrlOrder::AllTurn: return BallInPlay;
    case eCtrlOrder::PitchType:
    case eCtrlOrder::PitchPoint:
    case eCtrlOrder::PickOff:
    case eCtrlOrder::Walk:
    case eCtrlOrder::ChangePitcher: return Steps({SelectBallType});
    default: return Any;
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
    Bind(eCtrlOrder::Skip, Call<&KXCtrlPort::OnOrderToSkip>(this));
}

bool KXCtrlPort::IsOpen(eCtrlOrder eOrder) const {
    const KXGameEngineKXT* pEngine = Single::Engine();
    if (!pEngine->m_bIsStartEngin || pEngine->IsPause || !m_arrHandler[static_cast<size_t>(eOrder)]) return false;
    if (eOrder == eCtrlOrder::Skip) return Single::GameStep()->m_cSkip.IsActive();
    if (eOrder == eCtrlOrder::ChangePitcher && pEngine->IsAttackToUser()) return false;
    return (StepsOf(eOrder) >> static_cast<int>(Single::GameStep()->GetCurrentStep()) & 1) != 0;
}
bool KXCtrlPort::Give(CtrlOrder cOrder) {
    if (!IsOpen(cOrder.eOrder)) return false;
    cOrder.fRatio = Clamp01(cOrder.fRatio);
    cOrder.iTick = GetTick();
    m_listNote.push_back(cOrder);
    Single::Timer()->m_fFixedUpdateRatio = cOrder.fRatio;
    const Handler pHandler = m_arrHandler[static_cast<size_t>(cOrder.eOrder)];  // it may bind another
    {
        const MatchDice dice;
        pHandler(cOrder);
    }
    Single::Timer()->m_fFixedUpdateRatio = 0;
    return true;
}
bool KXCtrlPort::DragPitch(Vec2 vDrag) {
    const float fSpeed = Single::HardValue()->f_SpeedToPitchingPointUI;
    return MovePitch({vDrag.x * (Single::Camera()->IsHitterView() ? fSpeed : -fSpeed), vDrag.y * fSpeed});
}

int KXCtrlPort::GetTick() const { return Single::Timer()->FrameCount() - m_iFirstTick; }
size_t KXCtrlPort::Replay(const std::vector<CtrlOrder>& listNote, size_t iNext) {
    for (; iNext < listNote.size() && listNote[iNext].iTick <= GetTick(); ++iNext) Give(listNote[iNext]);
    return iNext;
}

void KXCtrlPort::StartGauge(int iTicks) {
    m_iGaugeFrom = GetTick();
    m_iGaugeTicks = iTicks;
}
float KXCtrlPort::GetGauge() const {
    return m_iGaugeTicks > 0 ? Clamp01(static_cast<float>(GetTick() - m_iGaugeFrom) / static_cast<float>(m_iGaugeTicks))
                             : 0;
}

void KXCtrlPort::OnOrderToSkip(const CtrlOrder&) { Single::GameStep()->m_cSkip.Tap(); }
void KXCtrlPort::OnOrderToChangePitcher(const CtrlOrder& cOrder) {
    const auto eReliever = cOrder.As<eEnterOrder>();
    if (!Single::Engine()->GetTeamToDefense()->m_dicChangeToPitcher.Has(eReliever)) return;
    Single::GameState()->RegeditToChangePitcher(eReliever);
    Single::GameStep()->MoveTo(eGameStep::ChangePitcher);
}
