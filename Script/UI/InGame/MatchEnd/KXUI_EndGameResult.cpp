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
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->TeamUser() || !engine->TeamOpponent()) return;
    const KXGameState& state = *Single::GameState();
    const bool watched = MatchKinds::Current() == MatchKinds::Watched;
    const bool won = !watched && state.GetOutcomToMyTeam() == eOutcome::Win;
    for (const auto& part : m_pWon) Show(part, won);
    Show(m_pOutcome->Object().Parent(), !won);
    Write(m_pOutcome, KFSLocalization::Get("Ingame_Result_" + (watched ? "Final" : NameOf(state.GetOutcomToMyTeam()))));
    Show(next, !watched);
    Show(again, !watched);
    const auto WhoPlays = [&](bool isHome) {
        return KFSLocalization::Get(!watched && engine->TeamUser()->IsHome() == isHome ? "Ingame_Result_You"
                                                                                       : "Ingame_Result_Computer");
    };
    Write(awayWho, WhoPlays(false));
    Write(homeWho, WhoPlays(true));
    if (m_pResult) {
        m_pResult->SetEmblem(*engine->GetTeamToAway(), *engine->GetTeamToHome());
        m_pResult->SetTotalScore(state.GetTotalScoreToAway(), state.GetTotalScoreToHome());
    }
    if (m_pStep2) m_pStep2->AddEvent(::Call<&KXUI_EndGameResult::OnNext>(this));
}
void KXUI_EndGameResult::OnNext() {
    if (auto* step = dynamic_cast<KXStep_EndGameScore*>(Single::GameStep()->GetCurrentStepClass()))
        step->OnEventToEndStep();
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
