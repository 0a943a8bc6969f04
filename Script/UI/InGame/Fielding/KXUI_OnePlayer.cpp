#include "Script/UI/InGame/Fielding/KXUI_OnePlayer.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXActorOPMNCtrl.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/ui/Widget.h"

using Fielder = KXActorOPMNCtrl_Defender;
using Runner = KXActorOPMNCtrl_Runner;

bool KXUI_OnePlayer::IsWanted() const { return Runner::Selected() || Fielder::Selected(); }

void KXUI_OnePlayer::OnCreate() {
    IngameUI::OnCreate();
    stick->eventStickDirection.Add(::Call<&KXUI_OnePlayer::OnStick>(this));
    stick->eventTouchEnd.Add(::Call<&KXUI_OnePlayer::OnStickEnd>(this));
}

void KXUI_OnePlayer::OnDisable() {
    if (m_bAdvance && Single::ActorCtrl()) OnEventToAadvanceOnePlayerUp();
}

void KXUI_OnePlayer::OnTick() {
    if (m_isGaugeStarted && m_cThrwoGaugeMgr->IsRunning()) m_cThrwoGaugeMgr->Tick(Clock::TickLength);
}

void KXUI_OnePlayer::OnFrame() {
    if (!Single::ActorCtrl()) return;
    const bool throws = Port().IsOpen(eCtrlOrder::ThrowGauge);
    Show(running, Runner::Selected() && Port().IsOpen(eCtrlOrder::AdvanceOne));
    Show(leading, Runner::Selected() && Port().IsOpen(eCtrlOrder::LeftSideStep));
    Show(throwing, throws);
    stick->Object().SetActive(!throws && Port().IsOpen(eCtrlOrder::MoveFielder));
    if (!throws) {
        m_cThrwoGaugeMgr.reset();
        m_isGaugeStarted = false;
        return;
    }
    if (!m_cThrwoGaugeMgr) SetThrowGage();
    const float part = m_isGaugeStarted ? m_cThrwoGaugeMgr->Needle(Time().TickPart()) : 0;
    needle->place.SetLocalPosition({(part - 0.5f) * KXUIPitchGaugeManager::Length, 0, 0});
}

// The better he fields than his team, the wider the window.
void KXUI_OnePlayer::SetThrowGage() {
    constexpr float MostGap = 50, UsualHealth = 60, HealthAtMost = 20;
    const KXPlayerInfo& fielder = *Fielder::Selected()->Info();
    const float gap = fielder.GetNotNoamllizeStatToDefense() - Single::Engine()->TeamUser()->m_fAvergeDefence;
    m_cThrwoGaugeMgr.emplace(Clamp(gap, -MostGap, MostGap) / MostGap * HealthAtMost + UsualHealth);
    window->SetWidth(m_cThrwoGaugeMgr->WindowWidth());
    Show(m_pBaseNone, KXHardKXT::IsOutFieldDefender(fielder.eDefensePos));
}

void KXUI_OnePlayer::OnEventToBaseDown(eBASE base) {
    if (!m_cThrwoGaugeMgr) return;
    if (std::exchange(m_isGaugeStarted, true)) return m_cThrwoGaugeMgr->SetPressPitch(TouchRatio());
    Port().Throw(base);
    const auto give = [this](Fielder::eGaugeResult result) {
        return Callback<float>(this, "ThrowGauge", [result](float value) {
            Port().Give(eCtrlOrder::ThrowGauge, result, {value, 0});
        });
    };
    m_cThrwoGaugeMgr->SetGaugeInfo(give(Fielder::eGaugeResult::Speed), give(Fielder::eGaugeResult::Control));
}

void KXUI_OnePlayer::OnEventToBaseUp() {
    if (m_isGaugeStarted) m_cThrwoGaugeMgr->SetReleasePitch(TouchRatio());
}

void KXUI_OnePlayer::OnStick(Vec2 direction) { Port().Give(eCtrlOrder::MoveFielder, 0, direction); }
void KXUI_OnePlayer::OnStickEnd() { Port().Give(eCtrlOrder::EndMoveFielder); }

// ---- samples

namespace {

void StartOnePlayer(eOrderHitters player) {
    Single::GameData()->m_eSelectOnePlayer = player;
    Single::GameStep()->OrderFamily(eStepFamily::OnePlayer);
    Single::Engine()->ReStartEngine(false);
}

}  // namespace

void KXUI_OnePlayer::OpenSample() {
    const KXActor* shortstop = Single::Engine()->TeamUser()->GetActorToDefenseID(eDefensePosition::SHORTSTOP);
    StartOnePlayer(shortstop->Info()->eHitterOrderID);
    PlaySampleUntil([] { return Port().IsOpen(eCtrlOrder::ThrowGauge); });
    Object().SetActive(true);
}

INGAME_UI(KXUI_OnePlayer)
SAMPLE(
    "KXUI_OnePlayer.running",
    [] {
        StartOnePlayer(eOrderHitters::Hitter_1);
        IngameUI::PlaySampleUntil([] { return Runner::Selected() && IngameUI::IsStep({eGameStep::HitsPlay}); });
    },
    ScreenSample::Stage::Match)
