#include "server/Matches/Scorebook.h"

#include "Script/Data/Tables/SkillTable.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

using Counts = pd_PlayerRecordData;

constexpr int LongestHittingStreak = 7;  // the skill counts no further

bool IsWithin(int value, int low, int high) { return low <= value && value <= high; }

// The challenge begins with the bases loaded, a full count and two outs.
Situation Opening(const MatchMode& mode) {
    Situation opening;
    opening.inning = Rules().LastInning - mode.innings + 1;
    if (!mode.IsChallenge()) return opening;
    opening.balls = Situation::MostBalls;
    opening.strikes = Situation::MostStrikes;
    opening.outs = Situation::OutsAHalf - 1;
    opening.runners = {2, 1, 0};
    opening.batter = 3;
    return opening;
}

bool IsNextHalf(const Situation& before, const Situation& next) {
    return next.batting == before.Fielding() && next.inning == before.inning + (before.batting == Home);
}

int OutsBetween(const Situation& before, const Situation& next) {
    return (next.IsSameHalf(before) ? next.outs : Situation::OutsAHalf) - before.outs;
}

// Whether the match ends when the batting side of this situation makes its third out.
bool EndsWithHalf(const Situation& situation, const MatchMode& mode) {
    if (situation.inning < Rules().LastInning) return false;
    if (situation.batting == Visitors) return situation.runs[Home] > situation.runs[Visitors];
    return situation.runs[Home] != situation.runs[Visitors] || mode.IsRanked() ||
           situation.inning >= Rules().LastExtraInning;
}

}  // namespace

int Situation::RunnerCount() const {
    return static_cast<int>(std::ranges::count_if(runners, [](const auto& runner) { return runner.has_value(); }));
}

Scorebook::Scorebook(const MatchMode& mode, const BySide<MatchTeam>& teams)
    : m_mode(mode), m_teams(teams), m_agreed(Opening(mode)) {
    for (Side side : BothSides)
        for (const MatchPlayer& player : teams[side].players)
            if (player.Skill(eSkillCondition::KeepHittingConPowUp))
                m_sheets[side].hittingStreaks[player.seq] = player.hittingStreak;
}

bool Scorebook::IsInLastInning() const { return m_agreed.inning >= Rules().LastInning; }

bool Scorebook::MayEndInThisHalf() const {
    return IsInLastInning() && (m_agreed.batting == Home || EndsWithHalf(m_agreed, m_mode));
}

// ---- reading snapshots

Scorebook::Play Scorebook::PlayAsSeenBy(Side witness) const {
    const TeamStatistics& own = m_pending[witness][witness];
    if (witness == m_agreed.batting)
        return {own.Total(&Counts::PlateAppearances), own.Total(&Counts::RunsScored), own.Hits(),
                own.Total(&Counts::BasesOnBalls), own.Total(&Counts::AvoidDefenseError)};
    return {own.Total(&Counts::pBattersFaces), own.Total(&Counts::pLosePoint), own.HitsAllowed(),
            own.Total(&Counts::pBasesOnBalls), own.Total(&Counts::DefenseError)};
}

// Whoever was on base or came to bat has scored, is out or is left on base.
int Scorebook::MostOuts(const Play& play) const { return m_agreed.RunnerCount() + play.plateAppearances - play.runs; }

Claim Scorebook::Read(const PVP::C2S_PlayDebugInfo& snapshot, Side witness, PlayFacts facts) const {
    Situation situation;
    situation.inning = snapshot.NowInning;
    situation.batting = snapshot.IsBottom ? Home : Visitors;
    situation.runs = {snapshot.AwayTeamScore, snapshot.HomeTeamScore};
    situation.outs = snapshot.OutCount;
    const char* objection = ObjectionToScore(situation, witness, facts);
    if (snapshot.IsEndGame) {  // the count, the batter and the runners no longer matter
        situation.outs = std::min(situation.outs, Situation::OutsAHalf);
        situation.batter = m_agreed.batter;
        if (!objection) objection = ObjectionToEnd(situation, witness);
    } else {
        situation.balls = snapshot.BallCount;
        situation.strikes = snapshot.StrikeCount;
        if (!objection) objection = ReadPlayers(snapshot, situation);
        if (!objection) objection = ObjectionToPitch(situation, witness);
    }
    if (!objection) objection = ObjectionToMissedPitch(situation, witness, facts);
    return {witness, situation, objection ? objection : ""};
}

const char* Scorebook::ReadPlayers(const PVP::C2S_PlayDebugInfo& snapshot, Situation& situation) const {
    const MatchTeam& batting = m_teams[situation.batting];
    const std::optional<int> batter = batting.PlaceOf(snapshot.PvPNowHitterSeq);
    if (snapshot.AttackTeamUID != batting.Account()) return "the wrong team bats";
    if (!batter) return "the batter is not in the line-up";
    if (snapshot.PvPNowPitcherSeq != m_teams[situation.Fielding()].Pitcher().seq) return "it names the wrong pitcher";
    situation.batter = *batter;
    for (size_t base = 0; base < situation.runners.size(); ++base) {
        const eEnterOrder orderID = snapshot.SafePlayerOrder.Get(Situation::Bases[base]);
        if (orderID == eEnterOrder::NONE) continue;
        const std::optional<int> runner = PlaceOf(orderID);
        if (!runner || runner == batter || situation.IsOnBase(*runner)) return "a runner can't be on that base";
        situation.runners[base] = runner;
    }
    return nullptr;
}

bool Scorebook::IsPlaySeenAlike() const {
    const auto seenBy = [this](Side witness) {
        const Play play = PlayAsSeenBy(witness);  // the clients may differ on errors
        return std::array{play.plateAppearances, play.runs, play.hits, play.walks};
    };
    return seenBy(Home) == seenBy(Visitors);
}

bool Scorebook::AreRunsReportedBy(Side witness, const Situation& next) const {
    return next.runs[m_agreed.batting] == m_agreed.runs[m_agreed.batting] + PlayAsSeenBy(witness).runs;
}

bool Scorebook::AreOutsReportedBy(Side witness, const Situation& next) const {
    return witness == m_agreed.batting ||
           m_pending[witness][witness].Total(&Counts::pOutCount) == OutsBetween(m_agreed, next);
}

bool Scorebook::IsBatterDoneFor(Side witness) const { return PlayAsSeenBy(witness).plateAppearances > 0; }

const char* Scorebook::ObjectionToScore(const Situation& next, Side witness, PlayFacts facts) const {
    if (next.runs[m_agreed.Fielding()] != m_agreed.runs[m_agreed.Fielding()]) return "the fielding side's score moved";
    if (!AreRunsReportedBy(witness, next)) return "the runs differ from the statistics";
    const Play play = PlayAsSeenBy(witness);
    if (play.plateAppearances > 1) return "more than one batter in a play";
    if (MostOuts(play) < 0) return "more runs than runners";
    if (facts.homered && play.runs != m_agreed.RunnerCount() + 1) return "a home run brings everybody home";
    if (play.hits + play.walks > play.plateAppearances) return "more hits and walks than plate appearances";
    return nullptr;
}

// What can follow a pitch that the batter didn't hit, whatever a client says that has finished the play alone: an out
// on strikes, a walk and steals.
const char* Scorebook::ObjectionToMissedPitch(const Situation& next, Side witness, PlayFacts facts) const {
    const Play play = PlayAsSeenBy(witness);
    const int outs = OutsBetween(m_agreed, next);
    if (facts.pickedOff && play.plateAppearances > 0) return "a turn at bat ends without a pitch";
    if (facts.walked && (outs > 0 || play.hits > 0)) return "a chosen walk is no out and no hit";
    if (!facts.missed && !facts.unanswered) return nullptr;
    const bool goesOn = play.plateAppearances == 0 && next.IsSameHalf(m_agreed);
    if (goesOn && facts.called && !facts.struck && next.strikes > m_agreed.strikes) return "a ball counts as a strike";
    if (play.hits > 0) return "a hit of a missed pitch";
    const bool isThirdStrike = m_agreed.strikes == Situation::MostStrikes && (facts.struck || !facts.missed);
    if (outs > 0 && play.plateAppearances > play.walks && !isThirdStrike) return "an out without a third strike";
    const bool isCallAll = facts.called && !facts.stealing;  // no runner's play has followed
    if ((facts.unanswered || isCallAll) && outs > facts.steals + isThirdStrike) return "more outs than steals";
    const bool isPushedIn = play.walks > 0 && m_agreed.RunnerCount() == std::ssize(m_agreed.runners);
    const bool isOwnRun = witness == m_agreed.batting;
    return isCallAll && isOwnRun && play.runs > facts.steals + isPushedIn ? "a run on a called pitch" : nullptr;
}

const char* Scorebook::ObjectionToPitch(const Situation& next, Side witness) const {
    const Play play = PlayAsSeenBy(witness);
    if (!IsWithin(next.balls, 0, Situation::MostBalls) || !IsWithin(next.strikes, 0, Situation::MostStrikes) ||
        !IsWithin(next.outs, 0, Situation::OutsAHalf - 1))
        return "a count is out of range";
    if (!next.IsSameHalf(m_agreed)) {
        if (!IsNextHalf(m_agreed, next)) return "the half is neither the same nor the next";
        Situation ended = m_agreed;
        ended.runs = next.runs;
        if (EndsWithHalf(ended, m_mode)) return "the match is over";
        return Situation::OutsAHalf - m_agreed.outs > MostOuts(play) ? "the half ends without its outs" : nullptr;
    }
    if (play.plateAppearances == 0 && next.balls + next.strikes > m_agreed.balls + m_agreed.strikes + 1)
        return "a pitch counts twice";
    if (play.plateAppearances == 0 && (next.balls < m_agreed.balls || next.strikes < m_agreed.strikes))
        return "the count goes back";
    const int outs = next.outs - m_agreed.outs;
    if (outs < 0 || MostOuts(play) != next.RunnerCount() + outs) return "runners, outs and runs don't add up";
    return nullptr;
}

const char* Scorebook::ObjectionToEnd(const Situation& last, Side witness) const {
    if (!last.IsSameHalf(m_agreed)) return "the match ends in another half";
    if (IsInLastInning() && last.batting == Home && last.runs[Home] > last.runs[Visitors]) return nullptr;
    if (last.outs < Situation::OutsAHalf || !EndsWithHalf(last, m_mode)) return "the match is not over";
    return last.outs - m_agreed.outs > MostOuts(PlayAsSeenBy(witness)) ? "more outs than runners" : nullptr;
}

// ---- agreeing

pd_ScoreInfo Scorebook::ScoreWithPending(Side team, Side witness) const {
    const Play play = PlayAsSeenBy(witness);
    pd_ScoreInfo score = m_sheets[team].score;
    if (team != m_agreed.batting) {
        score.Errors += play.errors;
        return score;
    }
    score.Runs += play.runs;
    score.InningScore[m_agreed.inning] += play.runs;
    score.Hits += play.hits;
    score.BaseonBalls += play.walks;
    return score;
}

void Scorebook::Agree(const Claim& claim, Confirmed confirmed, PlayFacts facts) {
    const Side batting = m_agreed.batting, fielding = m_agreed.Fielding();
    const Play play = PlayAsSeenBy(claim.witness);
    // Each side knows its own players best, so that a team's hits are those of its batters.
    const auto witnessOf = [&](Side team) { return confirmed == Confirmed::ByOpponent ? team : claim.witness; };
    const auto reportOn = [&](Side team) -> const TeamStatistics& { return m_pending[witnessOf(team)][team]; };
    for (Side side : BothSides) {
        m_sheets[side].score = ScoreWithPending(side, witnessOf(side));
        m_sheets[side].statistics.Add(reportOn(side));
    }
    NoteBatting(reportOn(batting), play.runs);
    NoteFielding(reportOn(fielding), facts);
    if (facts.pitched) NotePitch(play, reportOn(batting), claim.situation, facts);

    m_sheets[batting].nextBatter = (m_agreed.batter + play.plateAppearances) % MatchTeam::Batters;
    m_agreed = claim.situation;
    ForgetPending();
    std::erase_if(m_drawnSkills[batting], [&](const auto& drawn) { return !IsInPlay(batting, drawn.player_seq); });
}

// At bat or on base. What a batter has drawn helps him as a runner, too.
bool Scorebook::IsInPlay(Side side, int64_t player) const {
    const auto place = m_teams[side].PlaceOf(player);
    return place && (place == m_sheets[side].nextBatter || (side == m_agreed.batting && m_agreed.IsOnBase(*place)));
}

void Scorebook::NoteBatting(const TeamStatistics& batters, int runs) {
    using enum eAchievementCondition;
    if (batters.Total(&Counts::PlateAppearances) == 0) return;
    TeamSheet& sheet = m_sheets[m_agreed.batting];
    if (int* streak = sheet.hittingStreaks.Find(m_teams[m_agreed.batting].Batter(m_agreed.batter).seq))
        *streak = batters.Hits() > 0 ? std::min(*streak + 1, LongestHittingStreak) : 0;

    const bool homered = batters.Total(&Counts::HomerunHits) > 0;
    if (std::exchange(sheet.lastBatterHomered, homered) && homered) ++sheet.feats[BackToBack];
    if (homered && runs > 1) ++sheet.feats[runs == 2 ? TwoRunHomeRuns : runs == 3 ? ThreeRunHomeRuns : GrandHomeRuns];
}

void Scorebook::NoteFielding(const TeamStatistics& fielders, PlayFacts facts) {
    using enum eAchievementCondition;
    const MatchTeam& team = m_teams[m_agreed.Fielding()];
    TeamSheet& sheet = m_sheets[m_agreed.Fielding()];
    if (facts.pitched) ++sheet.pitches[team.Pitcher().seq];
    if (fielders.Total(&Counts::pStrikeOut) > 0 && !facts.swung) ++sheet.feats[LookingStrikeOut];
    if (const int outs = fielders.Total(&Counts::pOutCount); outs > 1)
        ++sheet.feats[outs == 2 ? DoublePlay : TriplePlay];
    for (const MatchPlayer& player : team.players)
        if (fielders.Of(player.seq).OutAssist > 0 && player.Card().GroupPosition == eGroupPosition::OutFielder)
            ++sheet.feats[OutFielderAssist];
}

void Scorebook::NotePitch(const Play& play, const TeamStatistics& batters, const Situation& next, PlayFacts facts) {
    const bool endsTurn = play.plateAppearances > 0, goesOn = !endsTurn && next.IsSameHalf(m_agreed);
    // Against the computer no client reports a foul. But it alone is neither a miss nor the end of the turn at bat.
    const bool isFoul = facts.fouled || !(facts.missed || endsTurn);
    if (facts.swung && !isFoul && facts.swingCell >= 0) {
        ++m_sheets[m_agreed.batting].swings[facts.swingCell];
        m_sheets[m_agreed.batting].swingHits[facts.swingCell] += std::min(play.hits, 1);
    }
    m_skillNotes.Add({.batter = m_teams[m_agreed.batting].Batter(m_agreed.batter).seq,
                      .pitcher = m_teams[m_agreed.Fielding()].Pitcher().seq,
                      .inning = m_agreed.inning - Opening(m_mode).inning + 1,
                      .type = facts.pitch,
                      .swung = facts.swung,
                      .armed = facts.armed,
                      .strikes = goesOn && !facts.fouled ? next.strikes - m_agreed.strikes : 0,
                      .balls = goesOn ? next.balls - m_agreed.balls : std::min(play.walks, 1),
                      .runsHome = facts.staysInPark && batters.Total(&Counts::HomerunHits) > 0,
                      .endsTurn = endsTurn});
}

void Scorebook::SetRuns(Side side, int runs) {
    m_sheets[side].score.InningScore = {{m_agreed.inning, runs}};
    m_sheets[side].score.Runs = m_agreed.runs[side] = runs;
}

// ---- skills

const pd_PlayerGlobalSkill* Scorebook::DrawSkill(Side side, const MatchPlayer& batter) {
    std::vector<pd_PlayerGlobalSkill>& drawn = m_drawnSkills[side];
    if (const auto* earlier = FindBy(drawn, &pd_PlayerGlobalSkill::player_seq, batter.seq)) return earlier;
    if (batter.Skill(eSkillCondition::SittingOn)) {
        std::vector<ePitchType> types = m_teams[Other(side)].PitchTypes();
        return &drawn.emplace_back(batter.SkillValues(static_cast<int>(TakeRandom(types))));
    }
    if (const SkillData* skill = batter.Skill(eSkillCondition::RandomConPowSpd)) {
        // Each trance has two special values: its weight and its bonus.
        std::vector<int32_t> weights;
        for (int trance = 0; trance < skill->Trances; ++trance) weights.push_back(skill->Special(2 * trance + 1));
        const int trance = static_cast<int>(DrawByWeight(weights));
        return &drawn.emplace_back(batter.SkillValues(trance, skill->Special(2 * trance + 2)));
    }
    return nullptr;
}

std::vector<pd_PlayerGlobalSkill> Scorebook::HittingStreaks(Side side) const {
    std::vector<pd_PlayerGlobalSkill> streaks;
    if (m_mode.IsFriendly()) return streaks;
    for (const auto& [seq, streak] : m_sheets[side].hittingStreaks)
        streaks.push_back(m_teams[side].Player(seq)->SkillValues(streak));
    return streaks;
}

// ---- what clients are told

pd_PlayerRecordData Scorebook::CareerOf(Side side, const MatchPlayer& player) const {
    pd_PlayerRecordData career = player.career;
    AddCounts(career, m_sheets[side].statistics.Of(player.seq));
    return career;
}

// Health keeps its default, because pitching does not tire a pitcher in a client's match either.
pd_PitcherInfo Scorebook::PitcherInfo(Side side) const {
    pd_PitcherInfo info;
    info.PlayerSeq = m_teams[side].Pitcher().seq;
    info.PitchCount = m_sheets[side].pitches.Get(info.PlayerSeq);
    info.StrikeOutTotal = m_sheets[side].statistics.Of(info.PlayerSeq).pStrikeOut;
    return info;
}

PVP::S2C_GameContinueInfo Scorebook::Record() const {
    PVP::S2C_GameContinueInfo record;
    record.m_eSyncStep = eGameStep::InPlayReady;
    record.m_iNowInning = m_agreed.inning;
    record.m_bIsBottom = m_agreed.batting == Home;
    record.m_iAttackTeamUID = m_teams[m_agreed.batting].Account();
    record.m_PvPNowPitcherSeq = m_teams[m_agreed.Fielding()].Pitcher().seq;
    record.m_PvPNowHitterSeq = m_teams[m_agreed.batting].Batter(m_agreed.batter).seq;
    record.m_iBallCount = m_agreed.balls;
    record.m_iStrikeCount = m_agreed.strikes;
    record.m_iOutCount = m_agreed.outs;
    for (size_t base = 0; base < m_agreed.runners.size(); ++base)
        if (m_agreed.runners[base]) record.m_dicSafeInfo[Situation::Bases[base]] = OrderIDOf(*m_agreed.runners[base]);
    record.m_dicMainSafeInfo = record.m_dicSafeInfo;

    for (Side side : BothSides) {
        const MatchTeam& team = m_teams[side];
        record.m_dicUserScoreInfo[team.Account()] = Shared(m_sheets[side].score);
        record.m_dicPitcherInfo[team.Account()] = Shared(PitcherInfo(side));
        if (const auto place = side == m_agreed.batting ? m_agreed.batter : m_sheets[side].nextBatter) {
            pd_HitterInfo batter;
            batter.PlayerSeq = team.Batter(*place).seq;
            record.m_dicHitterInfo[team.Account()] = Shared(batter);
        }
        std::vector<pd_PlayerGlobalSkill> skills = HittingStreaks(side);
        skills.insert(skills.end(), m_drawnSkills[side].begin(), m_drawnSkills[side].end());
        for (const MatchPlayer& player : team.players)
            if (const auto gathered = m_skillNotes.Of(player, m_sheets[side].statistics.Of(player.seq)))
                skills.push_back(*gathered);
        record.player_globalskill[team.Account()] = SharedList(skills);
    }
    return record;
}

}  // namespace Server
