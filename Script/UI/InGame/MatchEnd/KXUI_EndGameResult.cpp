#include "Script/UI/InGame/MatchEnd/KXUI_EndGameResult.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXStep_Inning.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameResultController.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameResultManager_Step2.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Loop.h"

void KXUI_EndGameResult::OnEnable() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->TeamUser() || !pEngine->TeamOpponent()) return;
    const KXGameState& cState = *Single::GameState();
    const bool bWatched = MatchKinds::Current() == MatchKinds::Watched;
    const bool bWon = !bWatched && cState.GetOutcomToMyTeam() == eOutcome::Win;
    for (const auto& cPart : m_pWon) Show(cPart, bWon);
    Show(m_pOutcome->Object().Parent(), !bWon);
    Write(m_pOutcome,
          KFSLocalization::Get("Ingame_Result_" + (bWatched ? "Final" : NameOf(cState.GetOutcomToMyTeam()))));
    Show(next, !bWatched);
    Show(again, !bWatched);
    const auto WhoPlays = [&](bool bHome) {
        return KFSLocalization::Get(!bWatched && pEngine->TeamUser()->IsHome() == bHome ? "Ingame_Result_You"
                                                                                        : "Ingame_Result_Computer");
    };
    Write(awayWho, WhoPlays(false));
    Write(homeWho, WhoPlays(true));
    if (m_pResult) {
        m_pResult->SetEmblem(*pEngine->GetTeamToAway(), *pEngine->GetTeamToHome());
        m_pResult->SetTotalScore(cState.GetTotalScoreToAway(), cState.GetTotalScoreToHome());
    }
    if (m_pStep2) m_pStep2->AddEvent(::Call<&KXUI_EndGameResult::OnNext>(this));
}
void KXUI_EndGameResult::OnNext() {
    if (auto* pStep = dynamic_cast<KXStep_EndGameScore*>(Single::GameStep()->GetCurrentStepClass()))
        pStep->OnEventToEndStep();
}
void KXUI_EndGameResult::OnClick_Play() {
    Single::Hard()->StopEffects();
    Single::Camera()->ForceSkipFade();
    Single::Engine()->ReStartEngine(true);
}

namespace {
void PlayToResult() {
    const auto& result = *KXUIManager::Instance()->GetUI<KXUI_EndGameResult>();
    for (int tick = 0; tick < 600 && !result.Active(); ++tick) TheLoop().Step();
}
}  // namespace

void KXUI_EndGameResult::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::EnterReady}); });
    Single::GameStep()->ChangeStepToDirect(eGameStep::EndGame);
    PlayToResult();
}

INGAME_UI(KXUI_EndGameResult)
SAMPLE(
    "KXUI_EndGameResult.played",
    [] {
        IngameUI::PlaySampleUntil([] { return false; });
        PlayToResult();
    },
    ScreenSample::Stage::Match)
