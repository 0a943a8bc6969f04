#include "server/Matches/MatchTeam.h"

#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Cards.h"
#include "server/Economy/Offers.h"
#include "server/Economy/Seasons.h"
#include "server/Leagues/RankedLeague.h"
#include "server/Matches/ComputerTeam.h"
#include "server/Transaction.h"

namespace Server {
namespace {

// The level at which the owner's client plays the card: within the mode's range, or boosted.
int LevelOf(const Call& call, const OwnedCard& card, const MatchMode& mode) {
    if (mode.levels == MatchMode::Levels::Equal) return GameConfig::PvPFriendlyMatchLevel();
    for (const pd_PlayerLevelBoosting& boost : FeaturedCardsOf(call).levelBoosts)
        if (boost.player_idn == card.idn && boost.started_at <= call.now && call.now < boost.GetEndTime())
            return call.account.HighestCardLevel();
    if (mode.levels == MatchMode::Levels::Own) return card.level;
    return std::max<int>(card.level, GameConfig::VexorLeaguePlayerMinLevel());
}

pd_TeamInfo ProfileOf(const Call& call) {
    const Account& account = call.account;
    pd_TeamInfo profile;
    profile.account_idx = account.idx;
    profile.player_level = account.user.UserLevel;
    profile.nickname = account.user.NickName;
    profile.elo_point = account.match.elo_point;
    profile.uniform_idn = account.user.UseUniformIDN;
    profile.thumb_idn = account.user.UseThumbIDN;
    profile.frame_idn = account.user.UseFrameIDN;
    profile.is_goldenpass = account.pass.is_goldenpass && !HasSeasonEnded(call);
    profile.equip_emoji = account.emojis.equip_emoji;
    profile.refuse_invitation = account.user.RefuseInvitation;
    profile.wc_prev_data = Shared(account.worldRank);
    if (const ClubCall* own = call.transaction.OpenClub(account.club.idx)) profile.club_info = Shared(own->club.info);
    profile.ai_info = Shared(StandInSkill());
    return profile;
}

}  // namespace

const StaticData::sd_PlayerCard& MatchPlayer::Card() const { return CardRow(idn); }

const SkillData* MatchPlayer::Skill(eSkillCondition condition) const {
    const SkillData* skill = Table<SkillTable>().Get_SkillData(Card().Skill1);
    return skill && skill->Condition == condition ? skill : nullptr;
}

pd_PlayerGlobalSkill MatchPlayer::SkillValues(int first, int second) const {
    pd_PlayerGlobalSkill values;
    values.player_seq = seq;
    values.player_idn = idn;
    values.skill_idn = Card().Skill1;
    values.skill_value1 = first;
    values.skill_value2 = second;
    return values;
}

MatchTeam MatchTeam::Of(const Call& call, const MatchMode& mode) {
    const Server::Account& account = call.account;
    MatchTeam team;
    team.profile = ProfileOf(call);
    team.hotZones = account.hotZones;
    team.lineup = mode.IsRanked()      ? NextRankedLineup(account)
                  : mode.IsChallenge() ? *account.Lineup(eLineupType::EventMode_FullCount)
                                       : account.SelectedLineup();
    std::vector<int64_t> squad = team.lineup.slot_player_seqs;
    if (mode.IsRanked()) std::ranges::copy(BenchPlayers(account.ranked.bench), std::back_inserter(squad));
    for (const OwnedCard& card : account.cards)
        if (Contains(squad, card.seq))
            team.players.push_back({card.seq, card.idn, LevelOf(call, card, mode), card.statistics,
                                    mode.IsFriendly() ? 0 : card.hittingStreak});
    return team;
}

const MatchPlayer* MatchTeam::Player(int64_t seq) const { return FindBy(players, &MatchPlayer::seq, seq); }

const MatchPlayer& MatchTeam::Batter(int place) const {
    return *Player(lineup.hitter_player_seqs.at(static_cast<size_t>(place)));
}

std::optional<int> MatchTeam::PlaceOf(int64_t seq) const {
    const std::vector<int64_t>& order = lineup.hitter_player_seqs;
    const auto found = std::ranges::find(order, seq);
    return found == order.end() ? std::nullopt : std::optional(static_cast<int>(found - order.begin()));
}

std::vector<ePitchType> MatchTeam::PitchTypes() const {
    const StaticData::sd_PlayerCard& card = Pitcher().Card();
    std::vector<ePitchType> types = {card.PitchSlot1, card.PitchSlot2, card.PitchSlot3, card.PitchSlot4};
    const MatchPlayer* partner = FindBy(players, &MatchPlayer::idn, card.Pitch5Value);
    if (card.Pitch5Condition == eOpenConditionPitchType::None ||
        (card.Pitch5Condition == eOpenConditionPitchType::Player && partner && PlaceOf(partner->seq)))
        types.push_back(card.PitchSlot5);
    std::erase(types, ePitchType::None);
    return types;
}

bool MatchTeam::CanSubstitute(int64_t incoming, int64_t outgoing) const {
    return Player(incoming) && !PlaceOf(incoming) && !Contains(replaced, incoming) && PlaceOf(outgoing) &&
           Player(incoming)->Card().GroupPosition == Player(outgoing)->Card().GroupPosition;
}

void MatchTeam::Substitute(int64_t incoming, int64_t outgoing) {
    std::ranges::replace(lineup.slot_player_seqs, outgoing, incoming);
    std::ranges::replace(lineup.hitter_player_seqs, outgoing, incoming);
    replaced.push_back(outgoing);
}

pd_TeamInfo MatchTeam::Info() const {
    pd_TeamInfo info = profile;
    info.lineup = Shared(lineup);
    info.hotzone_info = Shared(hotZones);
    info.hotzone_info->swing_data.resize(pd_HotZoneData::Cells);
    info.hotzone_info->hit_data.resize(pd_HotZoneData::Cells);
    for (const MatchPlayer& player : players) {
        pd_PlayerInfo card;
        card.Data = std::make_shared<pd_PlayerData>();
        card.Data->player_seq = player.seq;
        card.Data->player_idn = player.idn;
        card.Data->player_level = static_cast<int16_t>(player.level);
        card.Stats = Shared(CalcStatPlayer(player.Card(), player.level, profile.player_level));
        info.players.push_back(Shared(card));
        info.players_batting_average.Set(player.seq, static_cast<float>(AverageOf(player.career)));
    }
    return info;
}

std::optional<int> PlaceOf(eEnterOrder orderID) {
    if (orderID < eEnterOrder::STARTTING_HITTER_1 || orderID > eEnterOrder::STARTTING_HITTER_9) return std::nullopt;
    return static_cast<int>(orderID) - static_cast<int>(eEnterOrder::STARTTING_HITTER_1);
}

eEnterOrder OrderIDOf(int place) {
    return static_cast<eEnterOrder>(static_cast<int>(eEnterOrder::STARTTING_HITTER_1) + place);
}

}  // namespace Server
