/*
 * Switches the screen between its three pages and registers a sample of each. A page is switched
 * on before it is filled, since enabling the counter or disabling the board resets what they show
 * or how they count. The samples open the screen once the match stands at EnterReady, then use the
 * same public methods as the game.
 */
#include "Script/UI/Challenge/HomerunChallengeUI.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/InGame/IngameUI.h"
#include "engine/scene/Loop.h"

// All pages go off before the wanted one goes on, so a page that is already up is switched off and
// on again.
void HomerunChallengeUI::ShowOnly(Component& page) {
    for (SceneObject* any : {&counter->Object(), &board->Object(), &prize->Object()}) any->SetActive(false);
    page.Object().SetActive(true);
}

void HomerunChallengeUI::ShowResult(const KXChallengeHomerunBonusManager::Reward& reward) {
    ShowOnly(*board);
    board->setReward(reward);
}

void HomerunChallengeUI::ShowPrize(int equipmentID) {
    ShowOnly(*prize);
    prize->SetEquipment(equipmentID);
    prize->FlickerStart();
}

namespace {

HomerunChallengeUI& Open() {
    IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({eGameStep::EnterReady}); });
    return *KXUIManager::Instance()->OpenUI<HomerunChallengeUI>();
}

void SampleCounter() {
    HomerunChallengeUI& screen = Open();
    screen.ShowCounter();
    screen.counter->setCurrentBall(3, 10);
    screen.counter->ActiveBonusPanel(eChallengeHitBonus::PowerUP);
}

// Steps the loop by whole ticks, so that counting or flickering has moved on before the sample
// ends.
void Wait(float seconds) { TheLoop().Steps(ToInt(seconds / Clock::TickLength)); }

void SampleResult() {
    constexpr float Counting = 3;  // seconds
    KXGameState& state = *Single::GameState();
    state.m_iCHMaxHomerun = 6;
    state.m_iCHMaxComboHomerun = 3;
    state.m_iCHMaxToFly = 138;
    state.m_iCHTotalScore = 1240;
    // The 1700 coins are the sum of the distance bonus 1500 and the streak bonus 200; the other
    // two records stay unlit, and the boost of 1 lights the hot-time mark.
    Open().ShowResult({0, 1500, 0, 200, 1700, 12480, 1});
    Wait(Counting);
}

void SamplePrize() {
    constexpr float Flickering = 0.5f;  // seconds
    Open().ShowPrize(1);
    Wait(Flickering);
}

}  // namespace

DESCRIBE(HomerunChallengeUI)
SAMPLE("HomerunChallengeUI", SampleCounter, ScreenSample::Stage::Match)
SAMPLE("HomerunChallengeUI.result", SampleResult, ScreenSample::Stage::Match)
SAMPLE("HomerunChallengeUI.prize", SamplePrize, ScreenSample::Stage::Match)
