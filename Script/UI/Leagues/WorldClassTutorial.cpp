#include "Script/UI/Leagues/WorldClassTutorial.h"

#include "Script/Records/SampleWorld.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/Spotlight.h"
#include "Script/UI/Leagues/LeagueInfoMain.h"

void WorldClassTutorial::Set(LeagueInfoMain& leagueInfo) {
    Clear_Target();
    Start(IPlay_Tutorial(&leagueInfo));
}

Routine<> WorldClassTutorial::IPlay_Tutorial(Ref<LeagueInfoMain> leagueInfo) {
    co_await PlayStep(Step_MaterLeagueOpen);
    co_await PlayStep(Step_RankInfo);
    if (leagueInfo) Set_Target(co_await leagueInfo->IScroll_TuorialWorldClass_LeagueInfo());
    co_await PlayStep(Step_WorldClassInfo);
    if (leagueInfo) Set_Target(co_await leagueInfo->IScroll_TuorialWorldClass_Reward());
    co_await PlayStep(Step_WorldClassReward);
    Hide();
}

// A page that is touched in its first second goes at once, but the next one waits for that second's end.
Routine<> WorldClassTutorial::PlayStep(StepUI pages) {
    constexpr double LeastSeconds = 1;
    for (const Ref<SceneObject>& page : pages) {
        m_page = page;
        page->SetActive(true);
        co_await Seconds(LeastSeconds);
        while (m_page) co_await NextFrame();
    }
}

void WorldClassTutorial::OnClick_Touch() {
    Clear_Target();
    if (const Ref<SceneObject> page = std::exchange(m_page, {})) page->SetActive(false);
}

// One hole in the dim around all the targets.
void WorldClassTutorial::Set_Target(const std::vector<Ref<SceneObject>>& targets) {
    constexpr float HeaderHeight = 88, FootHeight = 88;
    const Rect screen = light->LocalRect();
    float left = screen.width, right = 0;
    for (const auto& target : targets) {
        const Bounds bounds = WidgetBounds(*target, &light->Object());
        left = std::min(left, bounds.Min().x - screen.x);
        right = std::max(right, bounds.Max().x - screen.x);
    }
    light->PointAt(Rect{left, HeaderHeight, right - left, screen.height - HeaderHeight - FootHeight});
}

void WorldClassTutorial::Clear_Target() { light->PointAt(nullptr); }

void WorldClassTutorial::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    OnClick_Touch();
}

DESCRIBE(WorldClassTutorial)
SAMPLE("WorldClassTutorial", [] {
    SampleWorld::Enter(SampleWorld::Scene::WorldClass);
    LeagueInfoMain& road = *KXUIManager::Instance()->OpenUI<LeagueInfoMain>();
    KXUIManager::Instance()->OpenUI<WorldClassTutorial>()->Set(road);
})
