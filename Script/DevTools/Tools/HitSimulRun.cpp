#include "Script/DevTools/Tools/HitSimulRun.h"

namespace {

constexpr int TypeKeyBase = 10;

std::string Heading(std::string_view title) {
    constexpr std::string_view Separator = "/*▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤▤";
    return Format("{0}\n★ {1}\n{0}\n", Separator, title);
}

std::string BannerLine(std::string_view text) { return Format("{0} {1} {0}\n", "♣♣♣♣♣♣♣♣♣♣♣♣♣♣♣♣", text); }

template<class R> std::string Block(const CounterPairs<R>& pairs) {
    return pairs.Text("홈 {0} : {1} 어웨이 {0} : {2}\n");
}

}  // namespace

void HitSimulRun::Add(const BoxScore& game) {
    ++_iRepeatCount;
    i무승부 += game.Away.iRuns == game.Home.iRuns;
    const int extraInnings = game.iInnings - 1;  // a game begins in the ninth
    iExtension_10 += extraInnings == 1;
    iExtension_11 += extraInnings == 2;
    iExtension_12 += extraInnings == 3;
    경기당_타격기록.emplace_back();
    경기당_투구기록.emplace_back();
    AddSide(game.Away, &Vec2::x);
    AddSide(game.Home, &Vec2::y);
    m_homeBatters = game.Home.Batters;
    m_awayBatters = game.Away.Batters;
}

void HitSimulRun::AddSide(const BoxScore::Side& team, float Vec2::*side) {
    for (const BoxScore::Batter& batter : team.Batters) {
        m_pTeamToHitter.Add(side, batter.cRecord);
        경기당_타격기록.back().Add(side, batter.cRecord);
        타입별_타격기록[batter.traits.powerType * TypeKeyBase + batter.traits.swingType].Add(side, batter.cRecord);
    }
    for (const BoxScore::Pitcher& pitcher : team.Pitchers) {
        m_pTeamToPitcher.Add(side, pitcher.cRecord);
        경기당_투구기록.back().Add(side, pitcher.cRecord);
    }
}

std::string HitSimulRun::LineUps() const {
    constexpr size_t Batters = 9;
    std::string text;
    for (size_t i = 0; i < std::min({Batters, m_homeBatters.size(), m_awayBatters.size()}); ++i)
        text += Format("{0}번 타자   홈팀  이름 : {1} 레벨 : {2}   어웨이팀  이름: {3} 레벨: {4}\n", i + 1,
                       m_homeBatters[i].strName, m_homeBatters[i].traits.level, m_awayBatters[i].strName,
                       m_awayBatters[i].traits.level);
    return text;
}

std::string HitSimulRun::Report() const {
    std::string text =
        Format("인게임 밸런스 데이터\n총 경기 횟수 : {0}\n무승부 경기 횟수 : {1}\n", _iRepeatCount, i무승부);
    for (int inning = 10; const int games : {iExtension_10, iExtension_11, iExtension_12})
        text += Format("{0}회 연장 종료 횟수 : {1}\n", inning++, games);
    text += Heading("선수 정보 정보") + LineUps();
    text += Heading("총 타격 정보") + Block(m_pTeamToHitter);
    text += Heading("총 투구 정보") + Block(m_pTeamToPitcher);
    text += Heading("파워, 스윙 타입별 정보");
    for (const auto& [key, batting] : 타입별_타격기록)
        text += BannerLine(Format("파워 : {0}  스윙 : {1}", key / TypeKeyBase, key % TypeKeyBase)) + Block(batting);
    text += Heading("경기당 정보");
    for (size_t game = 0; game < 경기당_타격기록.size(); ++game) {
        text += BannerLine(Format("{0}경기", game + 1));
        text += Heading("타격 정보") + Block(경기당_타격기록[game]);
        text += Heading("투구 정보") + Block(경기당_투구기록[game]);
    }
    return text;
}

std::filesystem::path HitSimulRun::Save(const std::filesystem::path& folder) const {
    const std::filesystem::path reports = folder / "Torvane" / "HitSimulData";
    std::error_code error;  // a folder that can't be made shows when the file is written
    std::filesystem::create_directories(reports, error);
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    const std::string name = Format("HitSimulData_{0}_{1}", local.tm_hour, local.tm_min);
    std::filesystem::path file = reports / (name + ".txt");
    for (int number = 2; std::filesystem::exists(file, error); ++number)
        file = reports / Format("{0}_{1}.txt", name, number);
    return WriteFile(file, Report()) ? file : std::filesystem::path();
}

DESCRIBE(HitSimulRun)
