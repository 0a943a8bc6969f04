// The tools that play a match against the computer with steps that no game mode names.
#include "Script/DevTools/Console/DevTool.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXChallenge.h"
#include "Script/Match/Step/KXGameStepManager.h"

class FamilyTool : public DevTool {
public:
    FIELDS_AFTER(DevTool)

    std::string Refusal() const override {
        const KXGameStepManager* steps = Single::GameStep();
        const bool isLocal =
            steps && (steps->IsStepType(eGameStepType::Play) || steps->IsStepType(eGameStepType::HitSimul));
        return isLocal ? "" : "Start a match against the computer.";
    }

protected:
    static void RestartAs(eStepFamily family) {
        Single::GameStep()->OrderFamily(family);
        Single::Engine()->ReStartEngine(true);
    }
};

// Lets the match simulator play both sides.
class MatchSimulator : public FamilyTool {
public:
    eSimulationMode eSimulMode = eSimulationMode::AllPlay;
    eOrderHitters userBatsAs = eOrderHitters::None;  // a skipped match is handed to the user whenever he is up
    FIELDS_AFTER(FamilyTool, eSimulMode, userBatsAs)
    METHODS(Restart, HandOver, TakeOver, ChangeCamera, SaveCameraInfo, LoadCameraInfo)

    void Restart() {
        Choose();
        RestartAs(eStepFamily::Simulation);
    }
    void HandOver() { m_handsOver = true; }  // the running match, before its next pitch
    void TakeOver() {                        // until the sides change; not in a skipped match
        if (!KXGameStepManager::IsSkipSimulation()) Single::GameState()->m_eIntrude = eIntrude::BtnIntrude;
    }
    void ChangeCamera(int view) { Single::Camera()->ChangeCamera(view); }
    void SaveCameraInfo() { Single::Camera()->SaveCameraInfo(); }
    void LoadCameraInfo() { Single::Camera()->LoadCameraInfo(); }

    void OnTick() override {
        KXGameStepManager* steps = Single::GameStep();
        if (!m_handsOver || !steps || !steps->IsCurrentStep(GameSteps::Waiting) || steps->IsSimulationStep()) return;
        m_handsOver = false;
        Choose();
        steps->ChangeStepToDirect(eGameStep::CancleIntrude);
    }

private:
    void Choose() const {
        Single::GameInfo()->m_eSimulMode = eSimulMode;
        Single::GameData()->m_eSelectOnePlayer = userBatsAs;
    }

    bool m_handsOver = false;
};

// Begins the match anew in its last inning, with the user in the field.
class Challenge : public FamilyTool {
public:
    int outs = 0, lead = 1;
    bool onFirst = true, onSecond = true, onThird = false;
    FIELDS_AFTER(FamilyTool, outs, lead, onFirst, onSecond, onThird)
    METHODS(Restart)

    void Restart() {
        ChallengeSituation::Current() = {outs, lead, onFirst, onSecond, onThird};
        RestartAs(eStepFamily::Challenge);
    }
};

// Begins the match anew, with the user as one player of his team.
class OnePlayerMode : public FamilyTool {
public:
    eOrderHitters player = eOrderHitters::Hitter_2;
    FIELDS_AFTER(FamilyTool, player)
    METHODS(Restart)

    void Restart() {
        Single::GameData()->m_eSelectOnePlayer = player;
        RestartAs(eStepFamily::OnePlayer);
    }
};

DESCRIBE(FamilyTool)
DEV_TOOL(MatchSimulator, Match)
DEV_TOOL(Challenge, Match)
DEV_TOOL(OnePlayerMode, Match)
