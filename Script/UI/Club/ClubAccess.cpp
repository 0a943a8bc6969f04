/*
 * Answers the club screens' common questions from the two club models and the design tables, and
 * wraps their toasts and the reload of relations. Nothing is cached here: each call reads the
 * models as they are, so a screen sees new data after a reload by asking again.
 */
#include "Script/UI/Club/ClubAccess.h"

#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/UI/Framework/PopupManager.h"

using namespace PacketData;

namespace ClubUI {

// A player who isn't among the members of the joined club has no entry, which gives None.
eClubRole MyRole() {
    const auto me = Joined().MyClubMemberInfo();
    return me ? me->role : eClubRole::None;
}

bool HasAskedToJoin(int64_t clubIdx) {
    return ClientGameData::FindRecord(Relations().List_ClubJoinRequest, &pd_Club::club_idx, clubIdx) != nullptr;
}

// Measured against the server's time, not the device's clock.
TimeSpan TimeToNextCardRequest() { return Relations().m_ResetCardRequestTime - ServerInfo::ServerTime(); }
// The price follows the minutes left, so it is worked out anew at each call.
int PriceOfNextCardRequest() { return pd_Common::GetPriceResetCardRequest(TimeToNextCardRequest().TotalMinutes()); }

// Needs a row for the player's league tier, as the pointer is dereferenced directly.
const sd_ClubDonation& MyDonationRule() {
    return *TableOf<ClubDonationTable>().GetClubDonation(Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier());
}

// A grade without a rule weighs 0, so it takes nothing from the allowance.
int DonationWeight(eCardGrade grade) {
    const sd_ClubDonationByCard* rule = TableOf<ClubDonationTable>().GetClubDonationByCard(grade);
    return rule ? rule->DailyDonation : 0;
}

int DonatedToday() {
    // Has to come before the counts are read, or yesterday's cards would still weigh on today.
    Relations().GetDailyDonationTime();  // clears the counts once the day is over
    return Relations().m_DailyCardDonateCount.GetPoint(
        DonationWeight(eCardGrade::Common), DonationWeight(eCardGrade::Rare), DonationWeight(eCardGrade::Epic));
}

const StaticData::sd_ClubLeague& LeagueOf(int clubLeagueTrophies) {
    return *TableOf<ClubLeagueTable>().Get_LeagueByPoint(clubLeagueTrophies);
}

// A location that the country table lacks is shown by its enum name.
std::string LocationName(eLocation location) {
    const Country* country = TableOf<CountryTable>().Get(NameOf(location));
    return country ? KFSLocalization::Get(country->LocalKey) : NameOf(location);
}

std::string Fraction(int64_t part, int64_t whole) { return Format("{0}/{1}", part, whole); }

// The list is taken by value, so a caller that passes a copy keeps its closed clubs.
Records<pd_Club> WithoutClosed(Records<pd_Club> clubs) {
    std::erase_if(clubs, [](const auto& club) { return club->type == eClubType::Closed; });
    return clubs;
}

void ReloadRelations(Tracked& screen, std::function<void()> end) {
    // The answer goes into the shared model and not to the screen, which reads it from there.
    const auto apply = [](const Tcp::Session::Game::ClubLobbyAck& answer) { Relations().SetData(answer); };
    ServerInfo::C2S_SendSession(Tcp::Session::Game::ClubLobby(),
                                {.apply = apply, .owner = &screen, .end = std::move(end)});
}

void ShowToast(std::string_view text) { PopupManager::Instance()->Open_Popup_Toast(text); }
void ShowToast(eString text) { ShowToast(Extensions::Get(text)); }
void ShowToast(Network::PacketErrorCode error) { PopupManager::Instance()->Open_Popup_Toast(error); }

}  // namespace ClubUI
