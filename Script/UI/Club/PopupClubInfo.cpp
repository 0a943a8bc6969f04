/*
 * Fills a club's card from its record, its optional weekly stats and its rank, then hands out the
 * answer that the opener waits for.
 */
#include "Script/UI/Club/PopupClubInfo.h"

#include "Script/Records/GameConfig.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubHead.h"
#include "Script/UI/Club/ClubRules.h"
#include "Script/UI/Widgets/OptionalParts.h"

using namespace PacketData;

Answer<ClubInfoEvent> PopupClubInfo::Show(const pd_Club& club, const pd_ClubStats* stats, int rank) {
    // A rate of 0 and missing stats look the same: both read "-".
    const auto percent = [](int rate) { return rate == 0 ? "-" : Format("{0}%", rate); };
    m_Head->Set(club);
    m_LabelMemberCount->SetText(ClubUI::Fraction(club.member_count, GameConfig::ClubMemberMaxCount()));
    m_LabelParticipation->SetText(percent(stats ? ClubRules::ParticipationRate(*stats, club.member_count) : 0));
    m_LabelWinRate->SetText(percent(stats ? ClubRules::WinRate(*stats) : 0));
    Go_1st->SetActive(rank == 1);
    Go_2nd->SetActive(rank == 2);
    Go_3th->SetActive(rank == 3);
    // Unlisted is the largest int, so it lands here too, with "-" in place of a number; rank 4
    // shows "4".
    Go_OtherRank->SetActive(rank > 3);
    Write(m_LabelRank, rank == Unlisted ? "-" : std::to_string(rank));
    return NewAnswer();
}

DESCRIBE(PopupClubInfo)
