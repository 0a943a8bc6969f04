#include "Script/App/BoxScore.h"

#include <numeric>

#include "Script/Data/Model/Clubs.h"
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

template<class List, class Field> int SumOf(const List& list, Field pField) {
    int iSum = 0;
    for (const auto& item : list) iSum += item.cRecord.*pField;
    return iSum;
}
bool IsPitcher(eEnterOrder eOrder) { return eOrder < eEnterOrder::STARTTING_HITTER_1; }
std::string PositionOf(eDefensePosition ePosition) {
    static constexpr std::string_view Short[] = {"-", "P", "C", "1B", "2B", "3B", "SS", "LF", "CF", "RF", "DH"};
    const auto i = static_cast<size_t>(ePosition);
    return std::string(Short[i < std::size(Short) ? i : 0]);
}

void ReadSide(BoxScore::Side& cSide, const KXTeam& cTeam, int iFirstInning) {
    const TeamData& cInfo = *cTeam.Info();
    const Club* pClub = FindClub(cInfo.TeamUID);
    cSide.strName = pClub ? pClub->Name : Format("Team {0}", cInfo.TeamUID);
    const KXGameState& cState = *Single::GameState();
    const bool bBatted = !cTeam.IsHome() || cState.IsBottomInning();  // in the last inning
    for (int i = iFirstInning; i < cState.m_iInningCount + (bBatted ? 1 : 0); ++i) {
        const TeamRecordInfo* pInning = cInfo.dicRecordInfo.Find(i);
        cSide.Innings.push_back(pInning ? pInning->iScore : 0);
    }
    cSide.iRuns = cInfo.iTotalScore;
    cSide.iHits = cInfo.iTotalHits;
    cSide.iErrors = cInfo.iTotalErrors;
    cSide.iHomeruns = cInfo.iTotalHomeRuns;
    cSide.iWalks = cInfo.iTotalBasesOnBalls;
    cSide.iStrikeOuts = cInfo.iTotalStrikeOuts;
    cSide.iSteals = cInfo.iTotalSteals;
    for (const auto& [eOrder, pActor] : cTeam.m_dicActorToEnter) {
        const KXPlayerInfo& cPlayer = *pActor->Info();
        const std::string strName = KFSLocalization::GetPlayerName(cPlayer.strPlayerName());
        if (!IsPitcher(eOrder)) {
            auto Figure = [&](eReadRecordToBatter e) {
                return ToInt(KXRecorder::GetTodayRecordOfHitter(e, &cPlayer.ServerBatterRecord));
            };
            cSide.Batters.push_back({strName,
                                     PositionOf(cInfo.GetDefensePosition(eOrder)),
                                     cPlayer.ServerBatterRecord,
                                     Figure(eReadRecordToBatter::Atbat),
                                     Figure(eReadRecordToBatter::Hits),
                                     {cPlayer.GetLevel(false), cPlayer.Card().PowerType, cPlayer.Card().SwingType}});
        } else if (cPlayer.ServerPitcherRecord.iBatters_faces > 0 || cPlayer.ServerPitcherRecord.iOutcount > 0 ||
                   pActor->RecordToPitcher.iPitchCount > 0) {
            cSide.Pitchers.push_back({strName, cPlayer.ServerPitcherRecord, pActor->RecordToPitcher.iPitchCount});
        }
    }
}

template<class... A> void Line(std::string& strText, std::string_view strForm, const A&... cValue) {
    strText += Format(strForm, cValue...) + "\n";
}
void Write(std::string& strText, const BoxScore::Side& cSide) {
    Line(strText, "\n{0,-20} AB  R  H RBI 2B 3B HR BB SO SB", cSide.strName);
    for (const auto& [strName, strPosition, r, iAtBats, iHits, traits] : cSide.Batters)
        Line(strText, "{0,-3}{1,-16}{2,4}{3,3}{4,3}{5,4}{6,3}{7,3}{8,3}{9,3}{10,3}{11,3}", strPosition, strName,
             iAtBats, r.iRuns_score, iHits, r.iAtbats, r.iDouble_hits, r.iTriple_hits, r.iHomerun_hits,
             r.iBases_on_balls, r.iStrike_outs, r.iSteal_bases);
    Line(strText, "{0,-20} IP  H  R ER BB SO HR  pitches", "");
    for (const auto& [strName, r, iPitches] : cSide.Pitchers)
        Line(strText, "P  {0,-16}{1,4}{2,3}{3,3}{4,3}{5,3}{6,3}{7,3}{8,9}", strName,
             Format("{0}.{1}", r.iOutcount / 3, r.iOutcount % 3), r.iHits, r.iLosePoint, r.iEarned_runs,
             r.iBases_on_balls, r.iStrike_outs, r.iHomerun_hits, iPitches);
}

}  // namespace

int BoxScore::Side::Sum(int Batting::*pField) const { return SumOf(Batters, pField); }
int BoxScore::Side::Sum(int Pitching::*pField) const { return SumOf(Pitchers, pField); }
int BoxScore::Side::AtBats() const {
    return std::accumulate(Batters.begin(), Batters.end(), 0, [](int i, const Batter& c) { return i + c.iAtBats; });
}
int BoxScore::Side::Pitches() const {
    return std::accumulate(Pitchers.begin(), Pitchers.end(), 0, [](int i, const Pitcher& c) { return i + c.iPitches; });
}

void ReadBoxScore(BoxScore& cBox, int iFirstInning) {
    const KXGameEngineKXT& cEngine = *Single::Engine();
    ReadSide(cBox.Away, *cEngine.GetTeamToAway(), iFirstInning);
    ReadSide(cBox.Home, *cEngine.GetTeamToHome(), iFirstInning);
    cBox.iInnings = std::max(0, Single::GameState()->m_iInningCount - iFirstInning + 1);  // 0 before the first pitch
}
std::string BoxScore::Final() const {
    return Format("final {0}-{1} innings={2} ticks={3} state={4:x16}", Away.iRuns, Home.iRuns, iInnings, iTicks,
                  iState);
}
std::string BoxScore::Text() const {
    std::string strText;
    strText += Format("\n{0,-14}", "");
    for (int i = 1; i <= iInnings; ++i) strText += Format("{0,3}", i);
    strText += "    R  H  E\n";
    for (const Side* pSide : {&Away, &Home}) {
        strText += Format("{0,-14}", pSide->strName);
        for (size_t i = 0; i < static_cast<size_t>(iInnings); ++i)
            strText += i < pSide->Innings.size() ? Format("{0,3}", pSide->Innings[i]) : std::string("  x");
        Line(strText, "  {0,3}{1,3}{2,3}", pSide->iRuns, pSide->iHits, pSide->iErrors);
    }
    Write(strText, Away);
    Write(strText, Home);
    return strText;
}

std::string LeagueFigures(const std::vector<BoxScore>& listMatch) {
    const double dGames = 2.0 * static_cast<double>(listMatch.size());
    auto PerGame = [&](auto Read) {
        double dSum = 0;
        for (const BoxScore& cBox : listMatch)
            for (const BoxScore::Side* pSide : {&cBox.Away, &cBox.Home}) dSum += static_cast<double>(Read(*pSide));
        return dSum / dGames;
    };
    auto Batters = [&](int Batting::*pField) {
        return PerGame([=](const BoxScore::Side& c) { return c.Sum(pField); });
    };
    auto Pitchers = [&](int Pitching::*pField) {
        return PerGame([=](const BoxScore::Side& c) { return c.Sum(pField); });
    };
    const double dHits = PerGame([](const auto& c) { return c.iHits; });
    const std::pair<std::string_view, double> listFigure[] = {
        {"runs", PerGame([](const auto& c) { return c.iRuns; })},
        {"hits", dHits},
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
        {"batting average", dHits / PerGame([](const auto& c) { return c.AtBats(); })},
        {"pitches a plate appearance",
         PerGame([](const auto& c) { return c.Pitches(); }) / Pitchers(&Pitching::iBatters_faces)},
    };
    std::string strText = Format("a team and game, over {0} matches\n", listMatch.size());
    for (const auto& [strName, dValue] : listFigure) Line(strText, "{0,-28}{1,8:F3}", strName, dValue);
    return strText;
}
