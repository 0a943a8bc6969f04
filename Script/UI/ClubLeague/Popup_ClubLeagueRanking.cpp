#include "Script/UI/ClubLeague/Popup_ClubLeagueRanking.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/Control_ClubLeagueRanking.h"
#include "Script/UI/Kit/KeyedList.h"

using namespace ClubUI;

void Popup_ClubLeagueRanking::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    const auto& clubs = League().List_ClubLeagueRanking;
    mListRanking->Show<Control_ClubLeagueRanking>(clubs, [](auto& row, const auto& club, size_t) { row.Set(*club); });
    mListRanking->ScrollToStart();

    // The club's record has its rank as of the login; the list, just fetched, is newer.
    const auto listed =
        ClientGameData::FindRecord(clubs, &PacketData::pd_ClubLeagueRanking::club_idx, OwnClub().club_idx);
    PacketData::pd_ClubInfoBase own = OwnClub();
    if (listed) own.clubleague_ranking = listed->now_rank;
    MyClubLeagueRanking->Set(own);
}

DESCRIBE(Popup_ClubLeagueRanking)
