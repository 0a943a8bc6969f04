#include "Script/Match/Tutorial/TutorialMatch.h"

#include "Script/Data/Tables/CustomTeamTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/ServerInfo.h"
#include "engine/data/Preferences.h"

namespace {

constexpr int64_t OpponentUID = -1;  // no account has it

// The user's team is looked up by his account index, so the rows' own ids won't do.
const TeamData& CreateTeam(eCustomTeamType type, int64_t teamUID) {
    const auto* row = TableOf<CustomTeamTable>().Get(type);
    if (!row) throw std::runtime_error(Format("There is no custom team {0}", type));
    PacketData::CustomTeam team = *row;
    team.TeamUID = teamUID;
    const TeamData& created = *TableOf<TeamTable>().CreateTeam(team);
    TableOf<PlayerInfoTable>().AddPlayers(team);
    return created;
}

}  // namespace

void PrepareTutorialMatch() {
    ThePreferences().Set("BanerOpenTime", 0);
    Platform::Analytics::SendEvent("iT_loading_in");
    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::Tutorial;
    TeamTable& teams = TeamTable::Emptied();
    const TeamData& me = CreateTeam(eCustomTeamType::Tutorial_Me, Single::Login()->AccountIdx);
    teams.SetHomeAway(me, CreateTeam(eCustomTeamType::Tutorial_You, OpponentUID), true);
}

void SendTutorialProgress(eTutorialStep progress) {
    const auto login = Single::Login()->m_ConnectAck;
    if (!login) return;
    Tcp::Session::Game::TutorialProgressUpdate request;
    request.tutorial_progress = login->user_info->TutorialProgress = static_cast<int32_t>(progress);
    ServerInfo::C2S_Send(request);
}

void LeaveTutorialMatch(eTutorialStep progress) {
    SendTutorialProgress(progress);
    Single::Scene()->GoTo(eSceneType::Lobby);
}
