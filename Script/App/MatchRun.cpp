#include "Script/App/MatchRun.h"

#include <atomic>
#include <thread>

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Tutorial/TutorialMatch.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "engine/scene/Loop.h"

namespace {

constexpr int LongestLoad = 100000;  // frames

void StepUntil(const char* strWhat, int64_t iMostTicks, const std::function<bool()>& pDone) {
    for (int64_t i = 0; !pDone(); ++i) {
        if (i == iMostTicks) throw std::runtime_error(Format("The match stands still: {0}", strWhat));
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
    StepUntil("its data doesn't load", LongestLoad,
              [] { return Single::Data()->IsLoadComplate() || (std::this_thread::yield(), false); });
    Single::Data()->ThrowIfFailed();
}

void StartMatch(const MatchOrder& cOrder) {
    if (!cOrder.strLanguage.empty()) KFSLocalization::Choose(cOrder.strLanguage);
    LoadMatchData();
    PrepareClubMatch(cOrder);
    EnterMatch();
    if (cOrder.adjust) cOrder.adjust();
}

void StartTutorialMatch() {
    LoadMatchData();
    PrepareTutorialMatch();
    EnterMatch();
}

BoxScore ResultOf(const MatchRadio& cRadio, const MatchOrder& cOrder) {
    BoxScore cBox;
    ReadBoxScore(cBox, FirstInning(cOrder.iInnings));
    cBox.Away.LeftOnBase = cRadio.m_listLeftOnBase[0];
    cBox.Home.LeftOnBase = cRadio.m_listLeftOnBase[1];
    cBox.iTicks = cRadio.m_iTicks;
    cBox.iState = cRadio.m_iState;
    return cBox;
}

BoxScore PlayMatch(std::shared_ptr<const Content> pContent, const MatchOrder& cOrder, const MatchRadio::Teller& pTell) {
    Runtime cRuntime(std::move(pContent), cOrder.iSeed);
    Runtime::Use cUse(cRuntime);
    struct End {
        ~End() { TheLoop().Quit(); }
    } cEnd;
    StartMatch(cOrder);
    Single::Camera()->SetEnabled(false);  // nobody watches, and the cameras decide nothing
    MatchRadio cRadio(FirstInning(cOrder.iInnings), pTell);
    const KXGameStepManager* pStep = Single::GameStep();
    constexpr int LongestMatch = 1000000;  // ticks
    const int64_t iLast = cOrder.iFrames ? Time().Frame() + cOrder.iFrames : INT64_MAX;
    StepUntil("it finds no end", LongestMatch, [&] {
        cRadio.FrameMove();
        return pStep->IsCurrentStep(eGameStep::EndGame) || Time().Frame() >= iLast;
    });
    if (!pStep->IsCurrentStep(eGameStep::EndGame)) return ResultOf(cRadio, cOrder);
    TheLoop().Steps(4);  // the last records are written on the way out
    return ResultOf(cRadio, cOrder);
}

std::vector<BoxScore> PlayMatches(const std::shared_ptr<const Content>& pContent, MatchOrder cOrder, int iMatches,
                                  const std::function<void(const BoxScore&)>& pDone) {
    std::vector<std::optional<BoxScore>> listBox(static_cast<size_t>(iMatches));
    std::atomic<int> iNext = 0;
    std::mutex cLock;
    size_t iTold = 0;
    std::exception_ptr pFailure;
    auto Work = [&] {
        for (int i; (i = iNext++) < iMatches;) {
            try {
                MatchOrder order = cOrder;
                order.iSeed += static_cast<uint64_t>(i);
                BoxScore cBox = PlayMatch(pContent, order);
                std::lock_guard cHold(cLock);
                listBox[static_cast<size_t>(i)] = std::move(cBox);
                for (; iTold < listBox.size() && listBox[iTold]; ++iTold) pDone(*listBox[iTold]);
            } catch (const std::exception& error) {
                std::lock_guard cHold(cLock);
                if (!pFailure)
                    pFailure = std::make_exception_ptr(std::runtime_error(
                        Format("seed {0}: {1}", cOrder.iSeed + static_cast<uint64_t>(i), error.what())));
                iNext = iMatches;
            }
        }
    };
    std::vector<std::thread> listThread;
    const int iThreads = std::clamp(static_cast<int>(std::thread::hardware_concurrency()), 1, iMatches);
    for (int i = 0; i < iThreads; ++i) listThread.emplace_back(Work);
    for (std::thread& cThread : listThread) cThread.join();
    if (pFailure) std::rethrow_exception(pFailure);

    std::vector<BoxScore> listResult;
    for (auto& cBox : listBox) listResult.push_back(std::move(*cBox));
    return listResult;
}
