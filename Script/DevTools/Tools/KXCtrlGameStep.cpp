#include "Script/DevTools/Console/DevTool.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/Hud/KXUIDecisionManager.h"
#include "Script/UI/InGame/IngameUI.h"

// Shows the match's current step and moves it to another one.
class KXCtrlGameStep : public MatchTool {
public:
    eGameStep eCurrentlStep = eGameStep::StartGame, eCtrlStep = eGameStep::StartGame;
    FIELDS_AFTER(MatchTool, eCtrlStep)
    MORE_FIELDS(eCurrentlStep)
    METHODS(PlayStep, ClearInPlayUI)

    void OnCreate() override {
        OnFrame();
        eCtrlStep = eCurrentlStep;
    }
    void OnFrame() override {
        if (Single::GameStep()) eCurrentlStep = Single::GameStep()->GetCurrentStep();
    }

    void PlayStep() {
        BeforeChangeStep();
        Single::GameStep()->MoveTo(eCtrlStep);
        AfterChangeStep();
    }

    // A panel that is due in the step that follows shows itself again.
    void ClearInPlayUI() {
        ClearInPlayCtrlUI();
        KXUIManager::Instance()->SetActive<KXUIDecisionManager>(false);
        Single::StrikeZone()->SetActiveToAll(false);
    }

private:
    static void ClearInPlayCtrlUI() {
        constexpr std::string_view Controls[] = {
            "KXUIExerciseController",      "KXUI_Defender",   "KXUI_Runner", "KXUIPitcherControllerManager",
            "KXUIHitterControllerManager", "KXUIPastBallInfo"};
        for (BaseUI* screen : KXUIManager::Instance()->GetModelessUI())
            if (auto* panel = dynamic_cast<IngameUI*>(screen);
                panel && std::ranges::count(Controls, TypeOfObject(*panel)->name))
                panel->Present(false);
    }

    void BeforeChangeStep() {
        using enum eGameStep;
        constexpr StepSet WithinPitch{SelectBallType, SelectBallSpeed, StartPitch, Pitching, CatcherCatch};
        constexpr StepSet Entrances{StartGame, ChangeTurns, EnterPitcher, EnterHitter};
        if (WithinPitch.Has(eCtrlStep)) eCtrlStep = InPlayReady;
        if (Entrances.Has(eCtrlStep)) ClearInPlayUI();
    }

    static void AfterChangeStep() { Single::GameStep()->CreateActorCtrl(); }
};

DEV_TOOL(KXCtrlGameStep, Match)
