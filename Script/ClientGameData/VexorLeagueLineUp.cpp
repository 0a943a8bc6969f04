#include "Script/ClientGameData/VexorLeagueLineUp.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

using namespace Tcp::Session::Game;

namespace {

using Bench = OrderedMap<int32_t, int64_t>;
using Squad = VexorLeagueLineUpSetAll;

struct BenchGroup {
    eGroupPosition position;
    Bench pd_VexorLeagueBenchSlot::*stored;
    Bench Squad::*sent;
    int32_t (*limit)();  // of an automatic squad
};
constexpr BenchGroup BenchGroups[] = {
    {eGroupPosition::Pitcher, &pd_VexorLeagueBenchSlot::pitcher_seqs, &Squad::benche_pitcher_seqs,
     GameConfig::PitcherBenchSlotLimit},
    {eGroupPosition::Catcher, &pd_VexorLeagueBenchSlot::catcher_seqs, &Squad::benche_catcher_seqs,
     GameConfig::CatcherBenchSlotLimit},
    {eGroupPosition::InFielder, &pd_VexorLeagueBenchSlot::infield_seqs, &Squad::benche_infield_seqs,
     GameConfig::InFielderBenchSlotLimit},
    {eGroupPosition::OutFielder, &pd_VexorLeagueBenchSlot::outfield_seqs, &Squad::benche_outfield_seqs,
     GameConfig::OutFielderBenchSlotLimit},
};

// The highest owned cards of a group that are not in use yet, `count` at most. They are added to those in use.
std::vector<int64_t> TakeHighest(eGroupPosition position, int count, std::vector<int64_t>& inUse) {
    auto cards = Model<PlayersBaseInfo>().GetPlayerDataByPosition(position);
    std::ranges::stable_sort(cards, std::greater(), &PlayerInfo::Level);
    std::vector<int64_t> taken;
    for (const auto& card : cards) {
        const int64_t seq = card->m_pd_PlayerData->player_seq;
        if (std::ssize(taken) < count && !Contains(inUse, seq)) taken.push_back(inUse.emplace_back(seq));
    }
    return taken;
}

}  // namespace

void VexorLeagueLineUp::SetData(const VexorLeagueLobbyAck& answer) {
    PlayCount = answer.play_count;
    LineUp = answer.vexorleague_lineup;
    BenchSlot = answer.vexorleague_bench;
    PrevUsedPlayerSeq = answer.used_pitchers_seq;
    available_bench_slots = answer.available_bench_slots;
}

int64_t VexorLeagueLineUp::StartPitchIerSeq() const {
    const auto index = static_cast<size_t>(StartPitcherIndex());
    return LineUp && index < LineUp->slot_pitcher_seqs.size() ? LineUp->slot_pitcher_seqs[index] : 0;
}

Bench VexorLeagueLineUp::GetBenchPlayerSeqs() const {
    Bench all;
    if (BenchSlot)
        for (const BenchGroup& group : BenchGroups)
            for (const auto& [slot, seq] : (*BenchSlot).*group.stored) all.Set(slot, seq);
    return all;
}

void VexorLeagueLineUp::SetLineup(const Squad& request, pd_Lineup& stored) {
    if (!request.lineup) throw std::invalid_argument("The squad has no line-up");
    const bool sameSlots = stored.slot_player_seqs == request.lineup->slot_player_seqs;
    const bool sameOrder = stored.hitter_player_seqs == request.lineup->hitter_player_seqs;
    const bool sameRotation = Require(LineUp).slot_pitcher_seqs == request.extra_pitcher_seqs;
    const bool sameBench = std::ranges::all_of(BenchGroups, [&](const BenchGroup& group) {
        return std::ranges::is_permutation(Require(BenchSlot).*group.stored, request.*group.sent);
    });
    KXUtil::Log("{0}, {1}, {2}, {3}", sameSlots, sameOrder, sameRotation, sameBench);
    if (sameSlots && sameOrder && sameRotation && sameBench) return;

    stored.slot_player_seqs = request.lineup->slot_player_seqs;
    stored.hitter_player_seqs = request.lineup->hitter_player_seqs;
    StoreSquad(request);
    ServerInfo::C2S_Send(request);
}

void VexorLeagueLineUp::AutoCreateLineupAll(const pd_Lineup& lineup) {
    if (lineup.slot_player_seqs.empty()) throw std::invalid_argument("The line-up has no pitcher");
    Squad squad;
    squad.lineup = std::make_shared<pd_Lineup>(lineup);
    std::vector<int64_t> inUse = lineup.slot_player_seqs;
    squad.extra_pitcher_seqs = TakeHighest(eGroupPosition::Pitcher, RotationSize - 1, inUse);
    squad.extra_pitcher_seqs.insert(squad.extra_pitcher_seqs.begin(), lineup.slot_player_seqs.front());

    auto slot = available_bench_slots.begin();
    for (const BenchGroup& group : BenchGroups)
        for (int64_t seq : TakeHighest(group.position, group.limit(), inUse))
            if (slot != available_bench_slots.end()) (squad.*group.sent).Set(*slot++, seq);
    StoreSquad(squad);
    ServerInfo::C2S_Send(squad);
}

void VexorLeagueLineUp::StoreSquad(const Squad& squad) {
    Require(LineUp).slot_pitcher_seqs = squad.extra_pitcher_seqs;
    for (const BenchGroup& group : BenchGroups) Require(BenchSlot).*group.stored = squad.*group.sent;
}

}  // namespace ClientGameData
