#include "Script/UI/InGame/Hud/KXUIDecisionManager.h"

#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/scene/Loop.h"

namespace {

using T = KXUIDecisionManager;
using enum eDecisionUnit;

// Hits, bounces and errors have no banner.
constexpr struct {
    eDecisionUnit type;
    Ref<KXUIDecision_Unit> T::*unit;
} Slots[] = {{Ball, &T::m_pBall},
             {BaseOnBall, &T::m_pBaseOnBall},
             {DeadBall, &T::m_pHitByPitch},
             {Notout, &T::m_pNotOut},
             {Strike, &T::m_pStrike},
             {StrikeOut, &T::m_pStrikeOut},
             {GroundRuleDouble, &T::m_pGroundDouble},
             {Foul, &T::m_pFoul},
             {Homerun, &T::m_pHomerun},
             {GrandSlam, &T::m_pGrandSlam},
             {InfieldFly, &T::m_pInfieldFly},
             {HitTimming, &T::m_pHitTimming},
             {Out, &T::m_pOut},
             {Safe, &T::m_pSafe},
             {Score, &T::m_pScore},
             {FlyDist, &T::m_pFlyDist},
             {ChangePlayer, &T::m_pChangePlayer}};

constexpr float WithoutTime = 3.5f, LongestFlight = 10;  // seconds

void PlayHomeRunCall() {
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    const bool celebrates = batter && batter->Info()->IsHomerunCelemony();
    Single::Sound()->PlayOneShotSoundReferee(celebrates ? eSoundID::SoundBGM_HomeRun_Second_Corvo
                                                        : eSoundID::SoundBGM_HomeRun_Second);
}

}  // namespace

void KXUIDecisionManager::OnCreate() {
    IngameUI::OnCreate();
    EventManager& events = EventManager::Instance();
    events.AddHandler<KXUIDecisionEvent>(::Call<&KXUIDecisionManager::SetDecision>(this));
    events.AddHandler<OnChangeStepEvent>(::Call<&KXUIDecisionManager::OnChangeStep>(this));
    events.AddHandler<OnMatchMomentEvent>(::Call<&KXUIDecisionManager::OnMatchMoment>(this));
}
bool KXUIDecisionManager::IsWanted() const { return !Single::Camera()->FilmsWinningRun(); }
KXUIDecision_Unit* KXUIDecisionManager::Find(eDecisionUnit type) const {
    for (const auto& slot : Slots)
        if (slot.type == type) return this->*slot.unit;
    return nullptr;
}
KXUIDecision_Unit* KXUIDecisionManager::ShownHomeRun() const {
    return IsActiveUnit(Homerun) ? Find(Homerun) : IsActiveUnit(GrandSlam) ? Find(GrandSlam) : nullptr;
}

void KXUIDecisionManager::SetDecision(const KXUIDecisionEvent& event) {
    KXUIDecision_Unit* unit = Find(event.eUnit);
    if (!unit || m_bIsDecisionUILock || (event.eUnit == Score && Single::GameStep()->IsSimulationStep())) return;
    if (event.eUnit == ChangePlayer && IsStep({eGameStep::ChangeEvent})) return;  // KXUIReplaceEventUI announces it
    const float seconds = event.m_fShowTime > 0 ? event.m_fShowTime : WithoutTime;
    const bool isHomeRun = event.eUnit == Homerun || event.eUnit == GrandSlam;
    if (KXUIDecision_Unit* flying = isHomeRun ? ShownHomeRun() : nullptr) {  // the ball has landed
        flying->SetValue(event);
        return flying->Hold(seconds);
    }
    if (isHomeRun || event.eUnit == ChangePlayer) SetDisableALL();
    for (const auto& slot : Slots)  // one shout at a time stands in the middle
        if (KXUIDecision_Unit* other = this->*slot.unit; unit->jumps && other != unit && other->jumps)
            other->SetActive(false);
    if (!unit->SetValue(event)) return unit->SetActive(false);
    if (event.eUnit == Score) unit->SetActive(false);  // every run jumps in anew
    unit->Show(seconds);
    if (isHomeRun) PlayHomeRunCall();
    if (event.eUnit == Score)
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::SoundEffect_Get_run, &Single::Camera()->Object());
}
void KXUIDecisionManager::SetActive(eDecisionUnit type, bool active) {
    if (KXUIDecision_Unit* unit = Find(type)) unit->SetActive(active);
}
bool KXUIDecisionManager::IsActiveUnit(eDecisionUnit type) const {
    const KXUIDecision_Unit* unit = Find(type);
    return unit && unit->IsActive();
}
void KXUIDecisionManager::SetDisableALL() {
    for (const auto& slot : Slots) SetActive(slot.type, false);
}

// A home run is shouted while ball and batter are still in the picture.
void KXUIDecisionManager::OnMatchMoment(const OnMatchMomentEvent& event) {
    constexpr size_t LoadedBases = 3;  // beside the batter, who may be a runner already
    if (event.eMoment != eMatchMoment::HomeRunFlies || ShownHomeRun()) return;
    std::vector<eEnterOrder> onBase = Single::GameState()->GetRunnerInfo();
    if (const KXActor* batter = Single::Engine()->GetActorToNowHitter(false))
        std::erase(onBase, batter->m_pInfo->eOrderID);
    KXUIDecisionEvent shout;
    shout.eUnit = onBase.size() == LoadedBases ? GrandSlam : Homerun;
    shout.m_fShowTime = LongestFlight;
    SetDecision(shout);
}
void KXUIDecisionManager::OnChangeStep(const OnChangeStepEvent& event) {
    constexpr StepSet Entrances{eGameStep::EnterPitcher, eGameStep::EnterHitter, eGameStep::ChangeRunner};
    SetDecisionToLock(event.NextStep == eGameStep::SimulAllSkip);
    SetActive(FlyDist, false);
    // The result opens with the first of these steps where two players meet, else with the second.
    if (event.NextStep == eGameStep::EndGame || event.NextStep == eGameStep::EndGameScore ||
        event.NextStep == eGameStep::ChangeInning)
        SetDisableALL();
    if (KXUIDecision_Unit* shout = GameSteps::HomeRunFlight.Has(event.NextStep) ? nullptr : ShownHomeRun())
        shout->Fade();
    if (event.NextStep == eGameStep::EnterHitter) {  // a cut: neither a call nor the score stands over the next batter
        SetActive(Score, false);
        for (const auto& slot : Slots)
            if (KXUIDecision_Unit* unit = this->*slot.unit; unit && unit->jumps) unit->SetActive(false);
    }
    // Nor over the next pitch, except in batting practice, where that follows too soon to read it.
    if (event.NextStep == eGameStep::InPlayReady && !Single::GameStep()->IsStepType(eGameStepType::ExerciseMode))
        SetActive(Foul, false);
    // The banner of a substitution ends with the entrance, unless that is too brief to read it.
    if (Entrances.Has(event.BeforeStep) && !Single::GameStep()->IsStepType(eGameStepType::HitSimul))
        SetActive(ChangePlayer, false);
}

// ---- samples

namespace {
void ShowSample(KXUIDecisionManager& calls, eDecisionUnit type) {
    KXUIDecisionEvent event;
    event.eUnit = type;
    event.m_fFlyDistance = 128;
    event.m_eChangePlayerType = eActorType::Pitcher;
    event.m_pChangePlayerTo = Single::Engine()->GetActorToPitcher();
    event.m_pChangePlayerFrom = Single::Engine()->GetActorToNowHitter(false);
    calls.SetDecision(event);
}
}  // namespace

void KXUIDecisionManager::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::CatcherCatch, eGameStep::HitsPlay}); });
    ShowSample(*this, StrikeOut);
    ShowSample(*this, Score);
}

INGAME_UI(KXUIDecisionManager)
SAMPLE(
    "KXUIDecisionManager.homeRun",
    [] {
        IngameUI::PlaySampleUntil([] { return IngameUI::IsStep(GameSteps::HomeRunFlight); });
        ShowSample(*KXUIManager::Instance()->GetUI<KXUIDecisionManager>(), GrandSlam);
    },
    ScreenSample::Stage::Match)
INGAME_STATE(KXUIDecisionManager, substitution, eGameStep::EnterHitter, [](T& calls) {
    ShowSample(calls, ChangePlayer);
    TheLoop().Steps(static_cast<int>(1.5f / Clock::TickLength));
})
