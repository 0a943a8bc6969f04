#include "Script/App/MatchRun.h"

#include <atomic>
#include <thread>

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Tutorial/TutorialMatch.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "engine/scene/Loop.h"

namespace {

constexpr int LongestLoad = 100000;  // frames

void StepUntil(const char* what, int64_t mostTicks, const std::function<bool()>& done) {
    for (int64_t i = 0; !done(); ++i) {
        if (i == mostTicks) throw std::runtime_error(Format("The match stands still: {0}", what));
        TheLoop().Step();
    }
}

void EnterMatch() {
    Single::Scene()->GoTo(eSceneType::InGame);
    StepUntil("it doesn't begin", LongestLoad, [] { return Single::GameStep() && Single::Engine()->m_bIsStartEngin; });
}
}  // namespace

void LoadMatchData() {
    Single::Data()->Load(eSceneType::InGame);
    StepUntil("its data doesn't load", LongestLoad, [] {
        if (Single::Data()->IsLoadComplate()) return true;
        std::this_thread::yield();
        return false;
    });
    Single::Data()->ThrowIfFailed();
}

void StartMatch(const MatchOrder& order) {
    if (!order.strLanguage.empty()) KFSLocalization::Choose(order.strLanguage);
    LoadMatchData();
    PrepareClubMatch(order);
    EnterMatch();
    if (order.adjust) order.adjust();
}

void StartTutorialMatch() {
    LoadMatchData();
    PrepareTutorialMatch();
    EnterMatch();
}

BoxScore ResultOf(const MatchRadio& radio, const MatchOrder& order) {
    BoxScore box;
    ReadBoxScore(box, FirstInning(order.iInnings));
    box.Away.LeftOnBase = radio.m_listLeftOnBase[0];
    box.Home.LeftOnBase = radio.m_listLeftOnBase[1];
    box.iTicks = radio.m_iTicks;
    box.iState = radio.m_iState;
    return box;
}

BoxScore PlayMatch(std::shared_ptr<const Content> content, const MatchOrder& order, const MatchRadio::Teller& tell) {
    Runtime runtime(std::move(content), order.iSeed);
    Runtime::Use use(runtime);
    struct End {
        ~End() { TheLoop().Quit(); }
    } atEnd;
    StartMatch(order);
    Single::Camera()->SetEnabled(false);  // nobody watches, and the cameras decide nothing
    MatchRadio radio(FirstInning(order.iInnings), tell);
    const KXGameStepManager* steps = Single::GameStep();
    constexpr int LongestMatch = 1000000;  // ticks
    const int64_t last = order.iFrames ? Time().Frame() + order.iFrames : INT64_MAX;
    StepUntil("it finds no end", LongestMatch, [&] {
        radio.FrameMove();
        return steps->IsCurrentStep(eGameStep::EndGame) || Time().Frame() >= last;
    });
    if (!steps->IsCurrentStep(eGameStep::EndGame)) return ResultOf(radio, order);
    TheLoop().Steps(4);  // the last records are written on the way out
    return ResultOf(radio, order);
}

std::vector<BoxScore> PlayMatches(const std::shared_ptr<const Content>& content, MatchOrder order, int matches,
                                  const std::function<void(const BoxScore&)>& done) {
    std::vector<std::optional<BoxScore>> boxes(static_cast<size_t>(matches));
    std::atomic<int> next = 0;
    std::mutex lock;
    size_t told = 0;
    std::exception_ptr failure;
    auto work = [&] {
        for (int i; (i = next++) < matches;) {
            try {
                MatchOrder own = order;
                own.iSeed += static_cast<uint64_t>(i);
                BoxScore box = PlayMatch(content, own);
                std::lock_guard hold(lock);
                boxes[static_cast<size_t>(i)] = std::move(box);
                for (; told < boxes.size() && boxes[told]; ++told) done(*boxes[told]);
            } catch (const std::exception& error) {
                std::lock_guard hold(lock);
                if (!failure)
                    failure = std::make_exception_ptr(std::runtime_error(
                        Format("seed {0}: {1}", order.iSeed + static_cast<uint64_t>(i), error.what())));
                next = matches;  // no further match begins
            }
        }
    };
    std::vector<std::thread> threads;
    const int count = std::clamp(static_cast<int>(std::thread::hardware_concurrency()), 1, matches);
    for (int i = 0; i < count; ++i) threads.emplace_back(work);
    for (std::thread& thread : threads) thread.join();
    if (failure) std::rethrow_exception(failure);

    std::vector<BoxScore> results;
    for (auto& box : boxes) results.push_back(std::move(*box));
    return results;
}
