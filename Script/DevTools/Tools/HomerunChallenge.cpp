#include "Script/DevTools/Console/DevTool.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/Challenge/HomerunChallengeUI.h"
#include "Script/UI/Framework/KXUIManager.h"

// Turns a batting practice into a home-run challenge of ten pitches. The coins of its result are shown, not paid.
class HomerunChallenge : public DevTool {
public:
    int recordBonus = 100;  // coins
    int equipmentID = 1;
    FIELDS_AFTER(DevTool, recordBonus, equipmentID)
    METHODS(Begin, ShowPrize)

    std::string Refusal() const override {
        const KXGameStepManager* steps = Single::GameStep();
        return steps && steps->IsStepType(eGameStepType::ExerciseMode) ? "" : "Start a batting practice.";
    }

    void Begin() {
        KXGameState& state = *Single::GameState();
        state.m_iCHPitchCount = state.m_iCHCurComboHomerun = state.m_iCHTotalScore = 0;
        state.m_iCHMaxHomerun = state.m_iCHMaxComboHomerun = state.m_iCHMaxToFly = 0;
        state.m_pBonusTimming = {4, 8};
        m_records = {state.m_iBestScore, state.m_iBestFly, state.m_iBestHomerun, state.m_iBestComboHomerun};
        Screen().ShowCounter();
        if (std::exchange(m_listens, true)) return;
        EventManager::Instance().AddHandler<OnChangeStepEvent>(Call<&HomerunChallenge::OnStep>(this));
        EventManager::Instance().AddHandler<KXUIDecisionEvent>(Call<&HomerunChallenge::OnDecision>(this));
    }

    void ShowPrize() {
        if (KXHardKXT::GetEquipment(equipmentID)) Screen().ShowPrize(equipmentID);
    }

private:
    static HomerunChallengeUI& Screen() { return *KXUIManager::Instance()->OpenUI<HomerunChallengeUI>(); }

    void OnDecision(const KXUIDecisionEvent& event) {
        if (event.eUnit != eDecisionUnit::Homerun) return;
        KXGameState& state = *Single::GameState();
        state.SetFlyScore(event.m_fFlyDistance);
        state.SetHumerun();
        state.SetComboHumerun();
    }

    void OnStep(const OnChangeStepEvent& event) {
        const KXGameState& state = *Single::GameState();
        if (event.NextStep == eGameStep::EndGame) return ShowResult();
        if (event.NextStep != eGameStep::InPlayReady) return;
        if (state.m_iCHPitchCount > state.m_iCHMaxPitchCount)
            return Single::GameStep()->ChangeStepToDirect(eGameStep::EndGame);
        Screen().counter->setCurrentBall(state.m_iCHPitchCount, state.m_iCHMaxPitchCount);
        Screen().counter->ActiveBonusPanel(state.m_eBonus);
    }

    void ShowResult() const {
        const KXGameState& state = *Single::GameState();
        const auto bonus = [this](int now, int before) { return now > before ? recordBonus : 0; };
        KXChallengeHomerunBonusManager::Reward reward{
            bonus(state.m_iBestScore, m_records.score), bonus(state.m_iBestFly, m_records.distance),
            bonus(state.m_iBestHomerun, m_records.homeRuns), bonus(state.m_iBestComboHomerun, m_records.streak)};
        reward.rewardGP = reward.userGP = reward.bestScoreBonus + reward.maxHomerunDistanceBonus +
                                          reward.maxHomerunBonus + reward.maxConsecutionHomerunBonus;
        Screen().ShowResult(reward);
    }

    struct {
        int score = 0, distance = 0, homeRuns = 0, streak = 0;
    } m_records;  // when the challenge began
    bool m_listens = false;
};

DEV_TOOL(HomerunChallenge, Practice)
