#include "Script/UI/InGame/Hud/KXUISimplePlayerInfoManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfo.h"

void KXUISimplePlayerInfoManager::OnEnable() {
    if (IsOpen()) SetInformation();
}
void KXUISimplePlayerInfoManager::OnFrame() {
    m_untilRefresh -= Time().UnscaledDelta();
    const int visit = Single::GameStep() ? Single::GameStep()->GetVisit() : 0;
    const bool newStep = std::exchange(m_shownVisit, visit) != visit;
    if (newStep || m_untilRefresh <= 0) SetInformation();
    if (newStep && visit != 0 && Single::Engine()->IsDefenderToUser()) NotePitch();
}
void KXUISimplePlayerInfoManager::SetInformation() {
    constexpr float Between = 0.25f;  // seconds: stats change slowly, and are costly to work out
    m_untilRefresh = Between;
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->TeamUser()) return;
    const KXActor *pitcher = engine->GetActorToPitcher(), *batter = engine->GetActorToNowHitter(false);
    const bool isBatting = engine->IsAttackToUser();
    const bool isNewPitcher = (isBatting ? opponentInfo : userInfo)->SetPlayerInfo(pitcher, false);
    (isBatting ? userInfo : opponentInfo)->SetPlayerInfo(batter, isNewPitcher);
}
// While the user pitches, the batter's tag hears of each pitch as it is chosen and as it flies.
void KXUISimplePlayerInfoManager::NotePitch() const {
    const ePitchType type = MatchNow::Pitch();
    if (IsStep({eGameStep::StartPitch})) opponentInfo->ChagePitchType(type, false);
    if (!IsStep({eGameStep::Pitching})) return;
    opponentInfo->ChagePitchType(type, true);
    opponentInfo->RealChagePitchType();
}

void KXUISimplePlayerInfoManager::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::EnterReady}); });
}

INGAME_UI(KXUISimplePlayerInfoManager)
