#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/VexorLeague.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/InGame/AfterMatch.h"

namespace {

using Tcp::Session::Game::VexorLeagueLobbyAck;

void GoToLobby() {
    AfterMatch::ChooseScreen(Single::GameInfo()->m_eGameMode);
    Single::Scene()->GoTo(eSceneType::Lobby);
}
void StoreLeagueLobby(const VexorLeagueLobbyAck& answer) {
    using namespace ClientGameData;
    GameDataManager::GetData<VexorLeague>()->m_LobbyAck = std::make_shared<VexorLeagueLobbyAck>(answer);
}

}  // namespace

// The match's screens end with its scene, so they are still there when the league's request fails.
void KXUIManager::OnUIEventGoToOutGame() {
    if (Single::GameInfo()->m_eGameMode != PacketData::eGameMode::VexorLeague) return GoToLobby();
    ServerInfo::C2S_SendSession(Tcp::Session::Game::VexorLeagueLobby{},
                                {.apply = StoreLeagueLobby, .owner = this, .show = [](const auto&) { GoToLobby(); }});
}
