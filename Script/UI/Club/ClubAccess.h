#pragma once
// What all club screens use: the two club models, toasts, requests, and a few look-ups in the design tables.
#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Session/ServerInfo.h"

namespace StaticData {
struct sd_ClubLeague;
}

namespace ClubUI {

using ClientGameData::Records;

using ClientGameData::GameDataManager;
using ClientGameData::Model;
inline ClientGameData::Club& Relations() { return Model<ClientGameData::Club>(); }
inline ClientGameData::ClubGroup& Joined() { return Model<ClientGameData::ClubGroup>(); }
inline bool IsMe(int64_t accountIdx) { return ServerInfo::Instance()->IsThatMe(accountIdx); }
PacketData::eClubRole MyRole();                       // None without a club
bool HasAskedToJoin(int64_t clubIdx);                 // an application of the player's waits there
TimeSpan TimeToNextCardRequest();                     // not positive: he may ask now
int PriceOfNextCardRequest();                         // in gems, for ending that wait
const PacketData::sd_ClubDonation& MyDonationRule();  // of the player's league
int DonationWeight(eCardGrade grade);                 // what one card takes of the day's allowance
int DonatedToday();                                   // in those points

const StaticData::sd_ClubLeague& LeagueOf(int clubLeagueTrophies);
std::string LocationName(PacketData::eLocation location);
std::string Fraction(int64_t part, int64_t whole);  // "3/10"
Records<PacketData::pd_Club> WithoutClosed(Records<PacketData::pd_Club> clubs);

void ShowToast(std::string_view text);
void ShowToast(eString text);
void ShowToast(Network::PacketErrorCode error);

// Asks how the account stands with clubs: its applications and invitations, and the day's donations.
void ReloadRelations(Tracked& screen, std::function<void()> end = {});

// Sends the request of a tap, unless an earlier tap's is still on its way.
template<class R> void SendOnce(R request, Reply<typename R::Ack> reply) {
    if (!ServerInfo::IsWaiting()) ServerInfo::C2S_SendSession(std::move(request), std::move(reply));
}

}  // namespace ClubUI
