#pragma once
// What the ranked squad has beyond its line-up: the three rotation pitchers and the bench.
#include "Script/ClientGameData/BaseData.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Rankings.h"

namespace Tcp::Session::Game {
struct VexorLeagueLineUpSetAll;
struct VexorLeagueLobbyAck;
}  // namespace Tcp::Session::Game

namespace ClientGameData {

class VexorLeagueLineUp : public BaseData {
public:
    static constexpr int RotationSize = 3;

    using BaseData::SetData;
    void SetData(const Tcp::Session::Game::VexorLeagueLobbyAck& answer);

    int StartPitcherIndex() const { return PlayCount % RotationSize; }
    int64_t StartPitchIerSeq() const;  // 0 without one
    bool IsRestingNextGamePitcher(int64_t seq) const { return Contains(PrevUsedPlayerSeq, seq); }
    bool IsEmptyBenchSlot() const { return GetBenchPlayerSeqs().Empty(); }
    bool IsEmptyStartPitcher() const { return !LineUp || LineUp->slot_pitcher_seqs.empty(); }
    OrderedMap<int32_t, int64_t> GetBenchPlayerSeqs() const;  // of all four groups, by bench slot

    // Stores the request's squad here and in the stored ranked line-up, and sends it when anything has changed.
    void SetLineup(const Tcp::Session::Game::VexorLeagueLineUpSetAll& request, PacketData::pd_Lineup& stored);
    // Builds rotation and bench around the line-up from the highest cards, stores and sends them.
    void AutoCreateLineupAll(const PacketData::pd_Lineup& lineup);

    std::shared_ptr<PacketData::pd_VexorLeagueLineup> LineUp;        // or none
    std::shared_ptr<PacketData::pd_VexorLeagueBenchSlot> BenchSlot;  // or none
    int PlayCount = 0;
    std::vector<int64_t> PrevUsedPlayerSeq;
    std::vector<int32_t> available_bench_slots;

private:
    void StoreSquad(const Tcp::Session::Game::VexorLeagueLineUpSetAll& squad);
};

}  // namespace ClientGameData
