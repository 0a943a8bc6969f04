#include "Script/App/MatchRun.h"

#include <atomic>
#include <thread>

#include "Script/App/KXSceneManagerKXT.h"
#include "Script/Data/Model/Clubs.h"
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Model/PlayerInfoTable.h"
#include "Script/Data/Model/TeamTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Session/ServerInfo.h"
#include "engine/scene/Loop.h"

namespace {

void StepUntil(const char* strWhat, int64_t iMostTicks, const std::function<bool()>& pDone) {
    for (int64_t i = 0; !pDone(); ++i) {
        if (i == iMostTicks) throw std::runtime_error(Format("The match stands still: {0}", strWhat));
        TheLoop().Step();
    }
}

// All players of the league: batters for the one side, pitchers for the other.
void AddPracticeRoster(int64_t iBatting, int64_t iPitching) {
    constexpr int64_t FirstOfPractice = 10000;  // numbers of the clubs' own players lie below
    PlayerInfoTable::OwnedCards listBatter, listPitcher;
    int64_t iSeq = FirstOfPractice;
    const auto Add = [&](PlayerInfoTable::OwnedCards& list, int iCardID) {
        auto pCard = std::make_shared<PacketData::pd_PlayerData>();
        pCard->player_seq = iSeq++;
        pCard->player_idn = iCardID;
        pCard->player_level = 1;
        list.push_back(std::move(pCard));
    };
    for (const Club& cClub : Clubs()) {
        for (const auto* pList : {&cClub.Batting, &cClub.Bench})
            for (int iCardID : *pList) Add(listBatter, iCardID);
        Add(listPitcher, cClub.Starter);
        for (int iCardID : cClub.Bullpen) Add(listPitcher, iCardID);
    }
    auto* pPlayers = Single::TableData()->GetTable<PlayerInfoTable>();
    pPlayers->AddExerciesPlayer(listBatter, iBatting, 1, true);
    pPlayers->AddExerciesPlayer(listPitcher, iPitching, 1, true);
}

}  // namespace

int FirstInning(int iInnings) { return Single::TableData()->GetTable<HardValueTable>()->i_MaxInning - iInnings + 1; }

void PrepareClubMatch(const MatchOrder& cOrder) {
    auto* pTeams = Single::TableData()->GetTable<TeamTable>();
    pTeams->Initialize();
    Single::TableData()->GetTable<PlayerInfoTable>()->Initialize();
    const TeamData* pVisitors = pTeams->CreateClubTeam(Clubs().at(0).TeamUID);
    const TeamData* pHosts = pTeams->CreateClubTeam(Clubs().at(1).TeamUID);
    if (!pVisitors || !pHosts) throw std::runtime_error("The clubs have no complete teams");
    ServerInfo::Instance()->AccountIdx = pVisitors->TeamUID;
    pTeams->SetHomeAway(*pVisitors, *pHosts, false);
    ServerInfo& cServer = *ServerInfo::Instance();
    cServer.AwayTeamName = cServer.MyTeamName = KFSLocalization::GetUniformName(Clubs().at(0).Uniform);
    cServer.HomeTeamName = cServer.OpponentTeamName = KFSLocalization::GetUniformName(Clubs().at(1).Uniform);
    KXGamePlayData& cGame = *Single::GameInfo();
    cGame.m_eGameMode = cOrder.bPractice ? PacketData::eGameMode::ExerciseMode
                        : cOrder.bPlayed ? PacketData::eGameMode::HitSimul
                                         : PacketData::eGameMode::HitSimul_AI;
    // Left to itself, only the visitors would swing for power at times.
    if (cGame.m_eGameMode == PacketData::eGameMode::HitSimul_AI)
        EncryptedPlayerPrefs::SetInt("eSimulHitModeToValue", static_cast<int>(eSimulCtrlHit::Contact));
    if (cOrder.bPractice) AddPracticeRoster(pVisitors->TeamUID, pHosts->TeamUID);
    cGame.m_eMaxInning = static_cast<eInningMode>(static_cast<int>(eInningMode::Inning_1) + cOrder.iInnings - 1);
}

void StartMatch(const MatchOrder& cOrder) {
    if (!cOrder.strLanguage.empty()) KFSLocalization::Choose(cOrder.strLanguage);
    constexpr int LongestLoad = 100000;  // frames
    Single::Data()->Load(eSceneType::InGame);
    StepUntil("its data doesn't load", LongestLoad,
              [] { return Single::Data()->IsLoadComplate() || (std::this_thread::yield(), false); });
    PrepareClubMatch(cOrder);
    Single::Scene()->GoTo(eSceneType::InGame);
    StepUntil("it doesn't begin", LongestLoad, [] { return Single::GameStep() && Single::Engine()->m_bIsStartEngin; });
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
                BoxScore cBox = PlayMatch(
                    pContent, {cOrder.iSeed + static_cast<uint64_t>(i), cOrder.iInnings, false, cOrder.iFrames});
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
