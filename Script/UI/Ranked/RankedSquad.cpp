#include "Script/UI/Ranked/RankedSquad.h"

#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/UI/Ranked/RankedAccess.h"

using namespace Ranked;
using ClientGameData::LineUpInfo;
using PacketData::eLineupType;
using PacketData::pd_Lineup;
using Tcp::Session::Game::VexorLeagueLineUpSetAll;

namespace {

using enum eGroupPosition;
constexpr eGroupPosition BoardGroups[] = {Pitcher,   Pitcher,   Pitcher,    Catcher,    InFielder, InFielder,
                                          InFielder, InFielder, OutFielder, OutFielder, OutFielder};

pd_Lineup& StoredLineUp() { return *Model<LineUpInfo>().GetLineup(eLineupType::VexorLeague, true); }

eGroupPosition GroupOfOwned(int64_t seq) {
    const auto card = Cards().GetPlayerDataBySeq(seq);
    return card && card->Table() ? card->Table()->GroupPosition : None;
}

}  // namespace

void RankedSquad::Prepare(const Tcp::Session::Game::VexorLeagueLobbyAck& answer) {
    LineUpInfo& lineUps = Model<LineUpInfo>();
    ClientGameData::VexorLeagueLineUp& roster = Roster();
    roster.SetData(answer);
    const bool isNew = !lineUps.GetLineup(eLineupType::VexorLeague);
    if (isNew) {
        auto copy = std::make_shared<pd_Lineup>(*lineUps.GetLineup(lineUps.SelectedLineup(), true));
        copy->lineup_idn = eLineupType::VexorLeague;
        lineUps.List().push_back(std::move(copy));
    }
    KXUtil::Log("{0}, {1}, {2}", roster.IsEmptyBenchSlot(), roster.IsEmptyStartPitcher(), roster.PlayCount);
    if (isNew || roster.IsEmptyBenchSlot() || roster.IsEmptyStartPitcher()) roster.AutoCreateLineupAll(StoredLineUp());
}

Squad RankedSquad::Load() {
    Squad squad{StoredLineUp().slot_player_seqs, StoredLineUp().hitter_player_seqs};
    for (const auto& [slot, seq] : Roster().GetBenchPlayerSeqs()) squad.bench[slot] = seq;
    if (Roster().IsEmptyStartPitcher() || squad.slots.empty()) return squad;
    squad.rotation = Roster().LineUp->slot_pitcher_seqs;
    const int64_t starter = Roster().StartPitchIerSeq(), previous = std::exchange(squad.slots.front(), starter);
    std::ranges::replace(squad.batting, previous, starter);
    return squad;
}

void RankedSquad::Save(const Squad& squad) {
    VexorLeagueLineUpSetAll request;
    if (Check_Lineup(squad, GroupOfOwned, request) && Check_Bench(squad, GroupOfOwned, request))
        Roster().SetLineup(request, StoredLineUp());
}

bool RankedSquad::MaySwap(const Squad& squad, const Player& first, const Player& second) {
    if (!squad.IsOnBoard(first.seq) && !squad.IsOnBoard(second.seq))
        return squad.Holds(first.seq) || squad.Holds(second.seq);
    const int64_t starter = squad.slots.front();
    return first.group == second.group && !(first.seq == starter && second.rests) &&
           !(second.seq == starter && first.rests);
}

bool RankedSquad::Check_Lineup(const Squad& squad, const GroupOf& groupOf, VexorLeagueLineUpSetAll& request) {
    if (!std::ranges::equal(squad.Board(), BoardGroups, {}, groupOf)) return false;
    for (const int64_t seq : squad.slots)
        if (!Contains(squad.batting, seq)) KXUtil::Log("{0}", seq);
    if (!std::ranges::is_permutation(squad.slots, squad.batting)) return false;
    request.lineup = std::make_shared<pd_Lineup>();
    request.lineup->lineup_idn = eLineupType::VexorLeague;
    request.lineup->slot_player_seqs = squad.slots;
    request.lineup->hitter_player_seqs = squad.batting;
    request.extra_pitcher_seqs = squad.rotation;
    return true;
}

bool RankedSquad::Check_Bench(const Squad& squad, const GroupOf& groupOf, VexorLeagueLineUpSetAll& request) {
    for (const auto& [slot, seq] : squad.bench) {
        if (squad.IsOnBoard(seq)) return false;
        switch (groupOf(seq)) {
        case Pitcher: request.benche_pitcher_seqs.Set(slot, seq); break;
        case Catcher: request.benche_catcher_seqs.Set(slot, seq); break;
        case InFielder: request.benche_infield_seqs.Set(slot, seq); break;
        case OutFielder: request.benche_outfield_seqs.Set(slot, seq); break;
        default: break;
        }
    }
    return true;
}
