#pragma once
// What the club league's screens use beside that of the club screens.
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/UI/Club/ClubAccess.h"

namespace engine {
class Button;
}

namespace ClubUI {

inline ClientGameData::ClubLeague& League() { return Model<ClientGameData::ClubLeague>(); }
inline PacketData::pd_ClubInfoBase& OwnClub() { return *Joined().m_ClubInfo; }
inline const StaticData::sd_ClubLeague& OwnLeague() { return LeagueOf(OwnClub().clubleague_trophy); }
int OwnGroupRank();                                                // in the running league; 0 without a group
std::shared_ptr<PacketData::pd_ClubLeagueReward> PendingReward();  // none too while it could not be fetched

void OpenClubCard(Tracked& opener, int64_t clubIdx, int rank);  // a toast when the club is disbanded

// Shows a panel that the next press closes (a Mono_SpeechBubble), and disables its button for that time.
Routine<> Wait_OpenInfo(Ref<Button> button, Ref<SceneObject> info);

}  // namespace ClubUI
