#include "Script/UI/Club/ClubRow.h"

#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Controls/RankColor.h"
#include "engine/ui/Label.h"

void ClubRow::ShowClub(std::shared_ptr<PacketData::pd_Club> club) {
    constexpr int GenerousAbove = 100;  // donation points a week
    m_ClubInfo = club;
    const auto& league = ClubUI::LeagueOf(club->clubleague_trophy);
    m_ClubLogo->Set(club->logo, league.League, league.Tire);
    m_ClubName->Set(club->name, league.League);
    m_ClubTrophy->Set(league.League, league.Tire);
    m_SpriteActvieDonate->color = club->weekly_donations > GenerousAbove ? m_EnableColor : m_DisableColor;
    m_SpriteActvieImmediately->color = club->type == PacketData::eClubType::Open ? m_EnableColor : m_DisableColor;
    m_LabelType->SetText(Extensions::GetClubInvateString(club->type));
    m_LabelDonations->SetText(Format("{0:n0}", club->weekly_donations));
    m_LabelMemberCount->SetText(ClubUI::Fraction(club->member_count, GameConfig::ClubMemberMaxCount()));
    m_LabelRankingPoint->SetText(Format("{0:n0}", club->point));
    m_LabelClubLeaguePoint->SetText(Format("{0:n0}", club->clubleague_trophy));
    m_LabelClubLeaguePoint->Object().Get<ClubLeagueColor>()->SetColor(league.League);
}

DESCRIBE(ClubRow)
