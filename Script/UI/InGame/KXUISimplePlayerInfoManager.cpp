/*
 * Keeps the tags of the present pitcher and batter up to date. OnFrame fills them when the visit
 * changes, and otherwise four times a second; SetInformation restarts that wait whoever calls it.
 */
#include "Script/UI/InGame/KXUISimplePlayerInfoManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/KXUISimplePlayerInfo.h"

void KXUISimplePlayerInfoManager::OnEnable() {
    if (IsOpen()) SetInformation();
}
void KXUISimplePlayerInfoManager::OnFrame() {
    // Unscaled time, so the tags are also refreshed while the match is slowed down.
    m_untilRefresh -= Time().UnscaledDelta();
    const int visit = Single::GameStep() ? Single::GameStep()->GetVisit() : 0;
    // The exchange must stand first: behind the ||, it would be skipped whenever the wait is over,
    // and the new visit would not be stored.
    if (std::exchange(m_shownVisit, visit) != visit || m_untilRefresh <= 0) SetInformation();
}
void KXUISimplePlayerInfoManager::SetInformation() {
    constexpr float Between = 0.25f;  // seconds: stats change slowly, and are costly to work out
    // Set before the returns below, so that a missing match is not looked for in every frame
    // either.
    m_untilRefresh = Between;
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->TeamUser()) return;
    const KXActor *pPitcher = pEngine->GetActorToPitcher(), *pBatter = pEngine->GetActorToNowHitter(false);
    // The sides stay and the roles change: when the user's team bats, his tag takes the batter.
    userInfo->SetPlayerInfo(pEngine->IsAttackToUser() ? pBatter : pPitcher);
    opponentInfo->SetPlayerInfo(pEngine->IsAttackToUser() ? pPitcher : pBatter);
}

void KXUISimplePlayerInfoManager::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::EnterReady}); });
}

INGAME_UI(KXUISimplePlayerInfoManager)
