#include "server/Matches/Settlement.h"

#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/EventTables.h"
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Framework/KXUtil.h"
#include "server/Economy/ChestSlots.h"
#include "server/Economy/Events.h"
#include "server/Economy/PiggyBank.h"
#include "server/GameServer.h"
#include "server/Leagues/ClubLeague.h"
#include "server/Leagues/RankedLeague.h"
#include "server/ServerRules.h"
#include "server/Transaction.h"

namespace Server {
namespace {

using Counts = pd_PlayerRecordData;
using Ending = MatchOutcome::Ending;

bool MayPlayChallenge(const Call& call) {
    const Account& account = call.account;
    const StaticData::sd_EventMode* event = RunningEventMode(call);
    const pd_Lineup* lineup = account.Lineup(eLineupType::EventMode_FullCount);
    if (!event || !IsEntryOpen(call, *event) || !lineup || account.user.UserLevel < Rules().ChallengeUserLevel)
        return false;
    const pd_EventModeData* progress = FindBy(account.events.modes, &pd_EventModeData::event_idn, event->EventIDN);
    if (progress && progress->failed_count >= event->LifeCount) return false;
    return std::ranges::none_of(lineup->slot_player_seqs, [&](int64_t seq) {
        return Table<EventModeTable>().IsBanPlayer(lineup->lineup_idn,
                                                   FindBy(account.cards, &OwnedCard::seq, seq)->idn);
    });
}

// The changes that one match makes to one account.
class Settlement {
public:
    Settlement(Call& call, const Room& room, const MatchOutcome& outcome, RunningMatch match)
        : m_call(call), m_account(call.account), m_room(room), m_outcome(outcome), m_match(std::move(match)),
          m_team(room.Setup().teams[outcome.side]), m_sheet(room.Book().Sheet(outcome.side)) {}

    PVP::EndGameAck Apply() {
        const std::vector<pd_QuestSlot> questsBefore = m_account.quests.slots;
        m_ack.elo_point = m_account.match.elo_point;
        m_ack.total_betting_value = 2 * m_stake;
        m_call.Refund(eGoodsType::GOLD, m_match.stake - m_stake);  // set aside for bets that weren't called
        if (m_outcome.ending == Ending::NotCounted) m_call.Refund(eGoodsType::GOLD, m_stake);
        else if (m_room.Mode().IsFriendly()) CountFriendlyMatch();
        else CountMatch();
        DescribeMatch();
        DescribeProgress(questsBefore);
        return m_ack;
    }

private:
    bool Won() const { return m_outcome.result == pe_GameResult::Win; }
    bool Lost() const { return m_outcome.result == pe_GameResult::Lose; }
    int Runs() const { return m_outcome.ending == Ending::Left ? 0 : m_sheet.score.Runs; }

    // The result screen adds the runs and the win to the client's profile by itself, so the account must follow.
    void CountInProfile() {
        m_account.user.IsPlayStarted = true;
        ++m_account.user.TotalPlayCount;
        if (m_room.Mode().IsRanked()) return;  // its own result screen does not
        m_account.user.ScoreProgress += Runs();
        m_account.user.TotalWinCount += Won();
    }

    void CountFriendlyMatch() {
        if (m_outcome.ending == Ending::PlayedOut) CountInProfile();
    }

    void CountMatch() {
        CountInProfile();
        CountStreaks();
        if (m_outcome.ending != Ending::Left) {
            RecordCards();
            CountStatistics();
            CountHotZones();
        }
        switch (m_room.Mode().kind) {
        case MatchMode::Kind::Trophies: return EndTrophyMatch();
        case MatchMode::Kind::Challenge: return EndChallenge();
        case MatchMode::Kind::Ranked: return EndRankedMatch();
        case MatchMode::Kind::ClubLeague:
            m_account.pass.score_point += Runs();
            return CountClubLeagueMatch(m_call, m_match, m_outcome.result);
        case MatchMode::Kind::Friendly: return;
        }
    }

    void CountStreaks() {
        int32_t& wins = m_account.match.winning;
        wins = Won() ? wins + 1 : 0;
        m_account.losingStreak = Lost() ? m_account.losingStreak + 1 : 0;
        m_account.user.TotalWinStreak = std::max(m_account.user.TotalWinStreak, wins);
        m_call.Count(eAchievementCondition::WinningStreak, wins);
        m_call.Count(eAchievementCondition::Wins, Won());
        m_call.Count(eQuestCondition::Wins, Won());
    }

    void RecordCards() {
        for (OwnedCard& card : m_account.cards) {
            if (!m_team.PlaceOf(card.seq) && !Contains(m_team.replaced, card.seq)) continue;
            ++card.statistics.play_count;
            AddCounts(card.statistics, m_sheet.statistics.Of(card.seq));
            card.hittingStreak = m_sheet.hittingStreaks.Get(card.seq);
            if (card.seq == m_team.Pitcher().seq) {
                card.statistics.pWins += Won();
                card.statistics.pLoses += Lost();
            }
            m_call.Count(eQuestCondition::Use_Player_Win, Won(), card.idn);
        }
    }

    void CountStatistics() {
        using Achievement = eAchievementCondition;
        const TeamStatistics& team = m_sheet.statistics;
        const auto countBoth = [&](eQuestCondition quest, Achievement achievement, int amount) {
            m_call.Count(quest, amount);
            m_call.Count(achievement, amount);
        };
        countBoth(eQuestCondition::Score, Achievement::ScorePoint, Runs());
        countBoth(eQuestCondition::Hit, Achievement::Hits, team.Hits());
        countBoth(eQuestCondition::Homerun, Achievement::HomeRuns, team.Total(&Counts::HomerunHits));
        countBoth(eQuestCondition::StrikeOut, Achievement::StrikeOut, team.Total(&Counts::pStrikeOut));
        m_call.Count(Achievement::TwoBaseHit, team.Total(&Counts::DoubleHits));
        m_call.Count(Achievement::ThreeBaseHit, team.Total(&Counts::TripleHits));
        m_call.Count(Achievement::StolenBase, team.Total(&Counts::StealBases));
        m_call.Count(Achievement::Error, team.Total(&Counts::DefenseError));
        for (const auto& [feat, times] : m_sheet.feats) m_call.Count(feat, times);

        const pd_ScoreInfo& allowed = m_room.Book().Sheet(Other(m_outcome.side)).score;
        const int reachedBase =
            allowed.Hits + allowed.BaseonBalls + m_sheet.score.Errors + team.Total(&Counts::pDeadballs);
        if (Won() && m_outcome.ending == Ending::PlayedOut && reachedBase + allowed.Runs == 0 &&
            !m_room.Mode().IsChallenge())
            m_call.Count(Achievement::PerfectGame);
    }

    void CountHotZones() {
        pd_HotZoneData& zones = m_account.hotZones;
        zones.swing_data.resize(pd_HotZoneData::Cells);
        zones.hit_data.resize(pd_HotZoneData::Cells);
        for (const auto& [cell, swings] : m_sheet.swings) zones.swing_data[static_cast<size_t>(cell)] += swings;
        for (const auto& [cell, hits] : m_sheet.swingHits) zones.hit_data[static_cast<size_t>(cell)] += hits;
    }

    void EndTrophyMatch() {
        m_account.pass.score_point += Runs();
        if (Won()) {
            PayVictoryGold();
            GiveVictoryChest();
            FillPiggyBank(m_call);
            UseTrophyBoost();
        }
        // The result screen counts the boost up from the total that it is sent.
        const int change = Won() ? Rules().TrophiesForWin : Lost() ? -Rules().TrophiesForLoss : 0;
        m_ack.elo_point = std::max(m_account.match.elo_point + change, 0);
        m_account.match.elo_point = m_ack.elo_point + m_ack.trophy_boost_add_elo_point;
    }

    void PayVictoryGold() {
        int gold = KXUtil::GetVictoryGold(m_account.League());
        for (int place = 0; place < MatchTeam::Batters; ++place) {
            const MatchPlayer& player = m_team.Batter(place);
            const SkillData* skill = player.Skill(eSkillCondition::GoldUp);
            if (!skill) continue;
            gold += (gold * skill->Special(1) + 99) / 100;  // percent, rounded up
            m_ack.result_skill_data.push_back(Shared(player.SkillValues(skill->Special(1))));
        }
        m_call.Grant({{eGoodsType::GOLD, gold}});
        m_ack.reward_goods = Shared(Goods(eGoodsType::GOLD, gold));
    }

    void GiveVictoryChest() {
        const eChestType type = Rules().VictoryChests.at(DrawByWeight(Rules().VictoryChestWeights));
        const StaticData::sd_RewardChest& row = Table<RewardBoxTable>().Get_RewardBoxInfo(type, m_account.League());
        pd_RewardSlotData* slot = PutChestInSlot(m_call, row.ChestIDN);
        if (!slot) return;
        slot->origin = Format("{0}_{1}", m_match.room, m_uniqueValue);
        pd_RewardChest chest;
        chest.idn = row.ChestIDN;
        chest.chestType = type;
        chest.coolTime = row.CoolTime;
        m_ack.result_chest.push_back(Shared(chest));
    }

    void UseTrophyBoost() {
        const int boost =
            Table<BoostTable>().Get_TrophyBoost(m_account.pass.seasonpass_idn, m_account.League()).TrophyBoostReward;
        if (m_account.boostedWins == 0 || boost == 0) return;
        --m_account.boostedWins;
        m_ack.trophy_boost_add_elo_point = boost;
    }

    void EndChallenge() {
        const auto* event =
            FindRow(Table<EventModeTable>().m_Schedule, &StaticData::sd_EventMode::EventIDN, m_match.event);
        pd_EventModeData& progress = EventModeProgress(m_account, m_match.event);
        progress.success_count += Won();
        if (Lost() && event && progress.failed_count < event->LifeCount) ++progress.failed_count;
    }

    void EndRankedMatch() {
        if (Lost()) m_ack.capture_betting_value = -m_stake;
        else m_call.Refund(eGoodsType::GOLD, m_stake);
        if (Won()) {
            m_ack.winning_fee = m_stake * Rules().WinningFeePercent / 100;
            m_ack.capture_betting_value = m_stake - m_ack.winning_fee;
            m_call.Grant({{eGoodsType::GOLD, m_ack.capture_betting_value}});
        }
        std::vector<int64_t> pitchers = {m_team.Pitcher().seq};
        for (int64_t seq : m_team.replaced)
            if (m_team.Player(seq)->Card().GroupPosition == eGroupPosition::Pitcher) pitchers.push_back(seq);
        const int points = Won()    ? (IsWinWorthPoints() ? Rules().RankedWinPoints : 0)
                           : Lost() ? -Rules().RankedLossPoints
                                    : 0;
        m_ack.capture_rp =
            CountRankedMatch(m_call, m_match.rankedSeason, points * m_stake / m_room.Setup().entryFee, pitchers);
    }

    // Else one person's second account could give him points by the second.
    bool IsWinWorthPoints() {
        if (m_outcome.ending != Ending::Forfeit || !m_room.WasCutShort()) return true;
        std::vector<int64_t>& quitters = m_account.ranked.quittersToday;
        const int64_t opponent = m_room.Setup().teams[Other(m_outcome.side)].Account();
        if (Contains(quitters, opponent)) return false;
        quitters.push_back(opponent);
        return true;
    }

    void DescribeMatch() {
        m_ack.group_idx = m_match.room;
        m_ack.unique_value = m_uniqueValue;
        m_ack.game_mode = m_room.Mode().id;
        m_ack.game_result = m_outcome.result;
        m_ack.giveup_type = m_outcome.giveUp;
        for (Side side : BothSides)
            m_ack.ScoreInfo[m_room.Setup().teams[side].Account()] = Shared(m_room.Book().Sheet(side).score);
    }

    void DescribeProgress(const std::vector<pd_QuestSlot>& questsBefore) {
        m_ack.score_chest_count = m_account.user.ScoreChestCount;
        m_ack.score_chest_point = m_account.user.ScoreChestPoint;
        for (const auto& step : Table<NewSeasonPassTable>().Get_NewSeasonPassList(m_account.pass.seasonpass_idn))
            m_ack.seasonpass_max_score = std::max<int64_t>(m_ack.seasonpass_max_score, step->SeasonLP);
        for (const pd_QuestSlot& before : questsBefore) {
            pd_QuestResultData quest;
            quest.quest_seq = before.quest_seq;
            quest.progress_count =
                FindBy(m_account.quests.slots, &pd_QuestSlot::quest_seq, before.quest_seq)->now_progress;
            if (quest.progress_count != before.now_progress) m_ack.update_quests.push_back(Shared(quest));
        }
        const std::vector<int32_t> moved = std::exchange(m_call.news.movedMissions, {});
        for (const pd_EventPromotionQuestData& mission : m_account.events.missions)
            if (Contains(moved, mission.quest_idn)) m_ack.progress_list.push_back(Shared(mission));
    }

    Call& m_call;
    Account& m_account;
    const Room& m_room;
    const MatchOutcome& m_outcome;
    const RunningMatch m_match;
    const int m_stake = m_room.Stake();
    const MatchTeam& m_team;
    const Scorebook::TeamSheet& m_sheet;
    const int64_t m_uniqueValue = m_call.NextSeq();
    PVP::EndGameAck m_ack;
};

}  // namespace

bool MayPlay(const Call& call, const MatchMode& mode) {
    if (call.IsBanned() || call.account.runningMatch) return false;
    switch (mode.kind) {
    case MatchMode::Kind::Trophies:
    case MatchMode::Kind::Friendly: return true;
    case MatchMode::Kind::Challenge: return MayPlayChallenge(call);
    case MatchMode::Kind::Ranked: return MayPlayRanked(call);
    case MatchMode::Kind::ClubLeague: return MayPlayClubLeague(call);
    }
    return false;
}

void EnterMatch(Call& call, const MatchSetup& setup) {
    RunningMatch& match = call.account.runningMatch.emplace();
    match.room = setup.room;
    match.stake = setup.entryFee;
    call.Pay(eGoodsType::GOLD, match.stake);
    if (setup.mode->IsChallenge()) match.event = RunningEventMode(call)->EventIDN;
    if (setup.mode->kind == MatchMode::Kind::ClubLeague) BeginClubLeagueMatch(call, match);
    if (setup.mode->IsRanked()) {
        match.rankedSeason = call.account.ranked.season;
        ++call.account.ranked.matchesToday;
    }
}

PVP::EndGameAck SettleMatch(Call& call, const Room& room, const MatchOutcome& outcome) {
    Account& account = call.account;
    if (account.runningMatch && account.runningMatch->room == room.Setup().room)
        account.lastResult = Shared(Settlement(call, room, outcome, *std::exchange(account.runningMatch, {})).Apply());
    return account.lastResult ? *account.lastResult : PVP::EndGameAck();
}

int NoteDispute(Call& call, int64_t opponent) {
    std::vector<Dispute>& disputes = call.account.disputes;
    const DateTime oldest = call.now - TimeSpan::Days(Rules().DisputeDays);
    std::erase_if(disputes,
                  [&](const Dispute& dispute) { return dispute.opponent == opponent || dispute.at < oldest; });
    Dispute& added = disputes.emplace_back();
    added.opponent = opponent;
    added.at = call.now;
    return static_cast<int>(disputes.size());
}

void ForgetLostMatch(Call& call) {
    std::optional<RunningMatch>& match = call.account.runningMatch;
    if (!match || call.transaction.server.Matches().FindRoom(match->room)) return;
    call.Refund(eGoodsType::GOLD, match->stake);
    match.reset();
}

std::vector<std::shared_ptr<pd_PlayerGlobalSkill>> HittingStreaks(const Account& account) {
    std::vector<pd_PlayerGlobalSkill> streaks;
    for (const OwnedCard& card : account.cards)
        if (const MatchPlayer player{.seq = card.seq, .idn = card.idn};
            player.Skill(eSkillCondition::KeepHittingConPowUp))
            streaks.push_back(player.SkillValues(card.hittingStreak));
    return SharedList(streaks);
}

}  // namespace Server
