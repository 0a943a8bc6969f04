#include "Script/UI/Search/SampleMatch.h"

#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Ranked/RankedSquad.h"
#include "engine/scene/Loop.h"

using namespace Tcp::Session::Game;

namespace SampleMatch {

namespace {

void StepUntil(bool (*done)()) {
    constexpr int MostFrames = 3000;
    for (int frame = 0; !done(); ++frame) {
        if (frame == MostFrames) throw std::runtime_error("The sample match does not begin");
        TheLoop().Step();
    }
}

}  // namespace

void PrepareRankedSquad() {
    ServerInfo::C2S_SendSession(VexorLeagueLobby(), {.apply = RankedSquad::Prepare});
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
