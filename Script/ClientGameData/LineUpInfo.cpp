#include "Script/ClientGameData/LineUpInfo.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

using namespace Tcp::Session::Game;

namespace {

constexpr int SlotCount = 9;

bool IsSound(const pd_Lineup& lineup, const PlayersBaseInfo& cards) {
    const std::vector<int64_t>& slots = lineup.slot_player_seqs;
    if (slots.size() != SlotCount || !std::ranges::is_permutation(slots, lineup.hitter_player_seqs)) return false;
    int slot = 0;  // of the card that is checked
    return std::ranges::all_of(slots, [&](int64_t seq) {
        const auto card = cards.GetPlayerDataBySeq(seq);
        return card && card->Table() && card->Table()->GroupPosition == pd_Lineup::LineupPosition(slot++) &&
               std::ranges::count(slots, seq) == 1;
    });
}

// Puts the first owned cards of each position group on the field.
void Repair(pd_Lineup& lineup, const PlayersBaseInfo& cards) {
    std::vector<int64_t> slots;
    OrderedMap<eGroupPosition, size_t> taken;
    for (int slot = 0; slot < SlotCount; ++slot) {
        const eGroupPosition group = pd_Lineup::LineupPosition(slot);
        const auto candidates = cards.GetPlayerDataByPosition(group);
        const size_t next = taken[group]++;
        if (next >= candidates.size()) {
            LogError(Format("The line-up {0} can't be repaired: too few cards of {1}", lineup.lineup_idn, group));
            return;
        }
        slots.push_back(candidates[next]->m_pd_PlayerData->player_seq);
    }
    lineup.slot_player_seqs = lineup.hitter_player_seqs = slots;
}

}  // namespace

void LineUpInfo::SetData(ConnectAck& answer) {
    const PlayersBaseInfo& cards = Model<PlayersBaseInfo>();
    for (const auto& lineup : answer.lineup)
        if (!IsSound(*lineup, cards)) Repair(*lineup, cards);
}

Records<pd_Lineup>& LineUpInfo::List() const { return Login().lineup; }

std::shared_ptr<pd_Lineup> LineUpInfo::GetLineup(eLineupType idn, bool autoCreate) {
    auto lineup = FindRecord(List(), &pd_Lineup::lineup_idn, idn);
    if (lineup || !autoCreate || List().empty()) return lineup;
    lineup = std::make_shared<pd_Lineup>(*List().front());
    lineup->lineup_idn = idn;
    List().push_back(lineup);
    LineupSet request;
    request.lineup = std::make_shared<pd_Lineup>(*lineup);
    ServerInfo::C2S_Send(request);
    return lineup;
}

eLineupType LineUpInfo::SelectedLineup() const { return Model<UserInfo>().Data().SelectedLineupIDN; }

bool LineUpInfo::IsContainLineupBySeq(eLineupType type, int64_t playerSeq) const {
    const auto lineup = FindRecord(List(), &pd_Lineup::lineup_idn, type);
    return lineup && Contains(lineup->slot_player_seqs, playerSeq);
}

bool LineUpInfo::IsContainLineupByIdn(eLineupType type, int cardID) const {
    const auto card = Model<PlayersBaseInfo>().GetPlayerDataByIdn(cardID);
    return card && IsContainLineupBySeq(type, card->m_pd_PlayerData->player_seq);
}

}  // namespace ClientGameData
