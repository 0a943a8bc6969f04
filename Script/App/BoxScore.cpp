#include "Script/App/BoxScore.h"

#include <numeric>

#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"

namespace {

using Batting = BatterPlayerRecordInfo;
using Pitching = PitcherPlayerRecordInfo;

template<class List, class Field> int SumOf(const List& list, Field field) {
    int sum = 0;
    for (const auto& item : list) sum += item.cRecord.*field;
    return sum;
}
bool IsPitcher(eEnterOrder orderID) { return orderID < eEnterOrder::STARTTING_HITTER_1; }
std::string PositionOf(eDefensePosition position) {
    static constexpr std::string_view Short[] = {"-", "P", "C", "1B", "2B", "3B", "SS", "LF", "CF", "RF", "DH"};
    const auto i = static_cast<size_t>(position);
    return std::string(Short[i < std::size(Short) ? i : 0]);
}

void ReadSide(BoxScore::Side& side, const KXTeam& team, int firstInning) {
    const TeamData& info = *team.Info();
    const Club* club = FindClub(info.TeamUID);
    side.strName = club ? club->Name : Format("Team {0}", info.TeamUID);
    const KXGameState& state = *Single::GameState();
    const bool batted = !team.IsHome() || state.IsBottomInning();  // in the last inning
    for (int i = firstInning; i < state.m_iInningCount + (batted ? 1 : 0); ++i) {
        const TeamRecordInfo* inning = info.dicRecordInfo.Find(i);
        side.Innings.push_back(inning ? inning->iScore : 0);
    }
    side.iRuns = info.iTotalScore;
    side.iHits = info.iTotalHits;
    side.iErrors = info.iTotalErrors;
    side.iHomeruns = info.iTotalHomeRuns;
    side.iWalks = info.iTotalBasesOnBalls;
    side.iStrikeOuts = info.iTotalStrikeOuts;
    side.iSteals = info.iTotalSteals;
    for (const auto& [orderID, actor] : team.m_dicActorToEnter) {
        const KXPlayerInfo& player = *actor->Info();
        const std::string name = KFSLocalization::GetPlayerName(player.strPlayerName());
        if (!IsPitcher(orderID)) {
            auto Figure = [&](eReadRecordToBatter e) {
                return ToInt(KXRecorder::GetTodayRecordOfHitter(e, &player.ServerBatterRecord));
            };
            side.Batters.push_back({name,
                                    PositionOf(info.GetDefensePosition(orderID)),
                                    player.ServerBatterRecord,
                                    Figure(eReadRecordToBatter::Atbat),
                                    Figure(eReadRecordToBatter::Hits),
                                    {player.GetLevel(false), player.Card().PowerType, player.Card().SwingType}});
        } else if (player.ServerPitcherRecord.iBatters_faces > 0 || player.ServerPitcherRecord.iOutcount > 0 ||
                   actor->RecordToPitcher.iPitchCount > 0) {
            side.Pitchers.push_back({name, player.ServerPitcherRecord, actor->RecordToPitcher.iPitchCount});
        }
    }
}

template<class... A> void Line(std::string& text, std::string_view form, const A&... value) {
    text += Format(form, value...) + "\n";
}
void Write(std::string& text, const BoxScore::Side& side) {
    Line(text, "\n{0,-20} AB  R  H RBI 2B 3B HR BB SO SB", side.strName);
    for (const auto& [name, position, r, atBats, hits, traits] : side.Batters)
        Line(text, "{0,-3}{1,-16}{2,4}{3,3}{4,3}{5,4}{6,3}{7,3}{8,3}{9,3}{10,3}{11,3}", position, name, atBats,
             r.iRuns_score, hits, r.iAtbats, r.iDouble_hits, r.iTriple_hits, r.iHomerun_hits, r.iBases_on_balls,
             r.iStrike_outs, r.iSteal_bases);
    Line(text, "{0,-20} IP  H  R ER BB SO HR  pitches", "");
    for (const auto& [name, r, pitches] : side.Pitchers)
        Line(text, "P  {0,-16}{1,4}{2,3}{3,3}{4,3}{5,3}{6,3}{7,3}{8,9}", name,
             Format("{0}.{1}", r.iOutcount / 3, r.iOutcount % 3), r.iHits, r.iLosePoint, r.iEarned_runs,
             r.iBases_on_balls, r.iStrike_outs, r.iHomerun_hits, pitches);
}

}  // namespace

int BoxScore::Side::Sum(int Batting::*field) const { return SumOf(Batters, field); }
int BoxScore::Side::Sum(int Pitching::*field) const { return SumOf(Pitchers, field); }
int BoxScore::Side::AtBats() const {
    return std::accumulate(Batters.begin(), Batters.end(), 0, [](int i, const Batter& c) { return i + c.iAtBats; });
}
int BoxScore::Side::Pitches() const {
    return std::accumulate(Pitchers.begin(), Pitchers.end(), 0, [](int i, const Pitcher& c) { return i + c.iPitches; });
}

void ReadBoxScore(BoxScore& box, int firstInning) {
    const KXGameEngineKXT& engine = *Single::Engine();
    ReadSide(box.Away, *engine.GetTeamToAway(), firstInning);
    ReadSide(box.Home, *engine.GetTeamToHome(), firstInning);
    box.iInnings = std::max(0, Single::GameState()->m_iInningCount - firstInning + 1);  // 0 before the first pitch
}
std::string BoxScore::Final() const {
    return Format("final {0}-{1} innings={2} ticks={3} state={4:x16}", Away.iRuns, Home.iRuns, iInnings, iTicks,
                  iState);
}
std::string BoxScore::Text() const {
    std::string text;
    text += Format("\n{0,-14}", "");
    for (int i = 1; i <= iInnings; ++i) text += Format("{0,3}", i);
    text += "    R  H  E\n";
    for (const Side* side : {&Away, &Home}) {
        text += Format("{0,-14}", side->strName);
        for (size_t i = 0; i < static_cast<size_t>(iInnings); ++i)
            text += i < side->Innings.size() ? Format("{0,3}", side->Innings[i]) : std::string("  x");
        Line(text, "  {0,3}{1,3}{2,3}", side->iRuns, side->iHits, side->iErrors);
    }
    Write(text, Away);
    Write(text, Home);
    return text;
}

std::string LeagueFigures(const std::vector<BoxScore>& matches) {
    const double games = 2.0 * static_cast<double>(matches.size());
    auto PerGame = [&](auto Read) {
        double sum = 0;
        for (const BoxScore& box : matches)
            for (const BoxScore::Side* side : {&box.Away, &box.Home}) sum += static_cast<double>(Read(*side));
        return sum / games;
    };
    auto Batters = [&](int Batting::*field) { return PerGame([=](const BoxScore::Side& c) { return c.Sum(field); }); };
    auto Pitchers = [&](int Pitching::*field) {
        return PerGame([=](const BoxScore::Side& c) { return c.Sum(field); });
    };
    const double hits = PerGame([](const auto& c) { return c.iHits; });
    const std::pair<std::string_view, double> figures[] = {
        {"runs", PerGame([](const auto& c) { return c.iRuns; })},
        {"hits", hits},
        {"doubles", Batters(&Batting::iDouble_hits)},
        {"triples", Batters(&Batting::iTriple_hits)},
        {"home runs", PerGame([](const auto& c) { return c.iHomeruns; })},
        {"walks", Batters(&Batting::iBases_on_balls)},
        {"strike-outs", Batters(&Batting::iStrike_outs)},
        {"errors", PerGame([](const auto& c) { return c.iErrors; })},
        {"steals", PerGame([](const auto& c) { return c.iSteals; })},
        {"double plays", Batters(&Batting::iDoublePlayHit)},
        {"left on base",
         PerGame([](const auto& c) { return std::accumulate(c.LeftOnBase.begin(), c.LeftOnBase.end(), 0); })},
        {"batting average", hits / PerGame([](const auto& c) { return c.AtBats(); })},
        {"pitches a plate appearance",
         PerGame([](const auto& c) { return c.Pitches(); }) / Pitchers(&Pitching::iBatters_faces)},
    };
    std::string text = Format("a team and game, over {0} matches\n", matches.size());
    for (const auto& [name, value] : figures) Line(text, "{0,-28}{1,8:F3}", name, value);
    return text;
}
