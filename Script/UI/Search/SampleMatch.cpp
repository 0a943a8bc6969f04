#include "Script/UI/Search/SampleMatch.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/VexorLeagueLineUp.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/Cards.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "engine/scene/Loop.h"

using namespace Tcp::Session::Game;
using ClientGameData::GameDataManager;

namespace SampleMatch {

namespace {

void StepUntil(bool (*done)()) {
    constexpr int MostFrames = 3000;
    for (int frame = 0; !done(); ++frame) {
        if (frame == MostFrames) throw std::runtime_error("The sample match does not begin");
        TheLoop().Step();
    }
}

void StoreSquad(const VexorLeagueLobbyAck& lobby) {
    auto& lineUps = *GameDataManager::GetData<ClientGameData::LineUpInfo>();
    auto& squad = *GameDataManager::GetData<ClientGameData::VexorLeagueLineUp>();
    squad.SetData(lobby);
    pd_Lineup& ranked = *lineUps.GetLineup(eLineupType::VexorLeague, true);
    ranked = *lineUps.GetLineup(lineUps.SelectedLineup());
    ranked.lineup_idn = eLineupType::VexorLeague;
    squad.AutoCreateLineupAll(ranked);
}

}  // namespace

void PrepareRankedSquad() {
    ServerInfo::C2S_SendSession(VexorLeagueLobby(), {.apply = StoreSquad});
    StepUntil([] { return !ServerInfo::IsWaiting(); });
}

void Enter(eGameMode mode) {
    if (mode == eGameMode::VexorLeague) PrepareRankedSquad();
    MatchAdd request;
    request.matching_type = mode;
    ServerInfo::C2S_SendSession(request);
    StepUntil([] { return Single::Scene()->IsCurrentScene(eSceneType::InGame) && !Single::Scene()->IsLoading(); });
}

}  // namespace SampleMatch
