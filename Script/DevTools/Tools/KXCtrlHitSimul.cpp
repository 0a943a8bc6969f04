#include "Script/App/MatchRun.h"
#include "Script/App/StartOptions.h"
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Rules/Clubs.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/DevTools/Tools/HitSimulRun.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {

constexpr size_t Batters = 9;

KXPlayerInfo& BatterOf(const KXTeam& team, size_t index) {
    return *team.GetActorToHitterOrder(static_cast<eOrderHitters>(index + 1))->Info();
}

void ChageLv(const std::vector<Vec2>& levels) {
    for (size_t i = 0; i < std::min(levels.size(), Batters); ++i) {
        KXTeam::ChangeLevel(BatterOf(*Single::TeamUser(), i), static_cast<int>(levels[i].x), 0);
        KXTeam::ChangeLevel(BatterOf(*Single::TeamOpponent(), i), static_cast<int>(levels[i].y), 0);
    }
}

MatchOrder NinthInning(uint64_t seed, std::string clubs) {
    return {.iSeed = seed, .iInnings = 1, .clubs = std::move(clubs)};
}

std::string PlayFromCommandLine(std::shared_ptr<const Content> content, const StartOptions& options) {
    HitSimulRun run;
    PlayMatches(content, NinthInning(options.seed ? options.seed : 1, options.clubs), options.matches,
                [&](const BoxScore& game) { run.Add(game); });
    const std::filesystem::path file = run.Save(options.data);
    if (file.empty()) throw std::runtime_error("The report can't be written.");
    return run.Report() + Format("Written: {0}\n", file.string());
}

}  // namespace

// Lets the computer play many games from the top of the ninth, beside whatever this game shows, and writes a balance
// report. They are played with this game's balance table. The same seed gives the same report.
class KXCtrlHitSimul : public DevTool {
public:
    int iRepeatCount = 1;
    int iSpeed = 2;  // games that are played at once
    int seed = 1;
    std::string clubs;         // "USER,OPPONENT"; empty: the first two
    std::vector<Vec2> listLv;  // by batting order: x the level of the user's player, y the opponent's; none: their own
    int i현재진행중 = 0;       // the number of the game that is being played
    bool bStop = false;        // the run is complete
    HitSimulRun run;
    FIELDS_AFTER(DevTool, iRepeatCount, iSpeed, seed, clubs, listLv)
    MORE_FIELDS(i현재진행중, bStop, run)
    METHODS(SimulHit, StopSimul, PlaySimul, Save, SetLevelMax, ReReadHardValue)

    // Takes the clubs and the levels of the running match, if there is one.
    void OnCreate() override {
        const KXTeam *user = Single::TeamUser(), *opponent = Single::TeamOpponent();
        if (!user || !opponent) return;
        const Club *own = FindClub(user->Info()->TeamUID), *other = FindClub(opponent->Info()->TeamUID);
        if (own && other) clubs = own->Name + "," + other->Name;
        for (size_t i = 0; i < Batters; ++i)
            listLv.push_back({static_cast<float>(BatterOf(*user, i).GetLevel(false)),
                              static_cast<float>(BatterOf(*opponent, i).GetLevel(false))});
    }

    DevEntries Entries() override {
        DevEntries entries = DevTool::Entries();
        run.m_pTeamToHitter.AddEntries(entries, "m_pTeamToHitter", this);
        run.m_pTeamToPitcher.AddEntries(entries, "m_pTeamToPitcher", this);
        return entries;
    }

    void SimulHit() {
        StopRoutines();
        run = {};
        bStop = m_isPaused = false;
        Start(PlayRun());
    }
    void StopSimul() { m_isPaused = true; }  // once the games that are being played have ended
    void PlaySimul() { m_isPaused = false; }

    void Save() {
        if (const auto file = run.Save(Folder(eFolder::Persistent)); !file.empty()) Log("Written: " + file.string());
    }

    void SetLevelMax() { listLv.assign(Batters, {TopCardLevel, TopCardLevel}); }

    void ReReadHardValue() {
        if (HardValueTable* balance = MatchCheats::Balance()) balance->LoadJson(balance->m_strFileName);
    }

private:
    Answer<std::vector<BoxScore>> PlayNextGames() const {
        MatchOrder order = NinthInning(static_cast<uint64_t>(seed + run._iRepeatCount), clubs);
        order.adjust = [levels = listLv, balance = HardValues(*Single::HardValue())] {
            static_cast<HardValues&>(*MatchCheats::Balance()) = balance;
            ChageLv(levels);
        };
        const int count = std::max(std::min(iSpeed, iRepeatCount - run._iRepeatCount), 1);
        return Work([content = Runtime::Current().SharedContent(), order, count] {
            return PlayMatches(content, order, count, [](const BoxScore&) {});
        });
    }

    Routine<> PlayRun() {
        try {
            do {
                while (m_isPaused) co_await NextFrame();
                i현재진행중 = run._iRepeatCount + 1;
                const std::vector<BoxScore> games = co_await PlayNextGames();
                for (const BoxScore& game : games) run.Add(game);
            } while (run._iRepeatCount < iRepeatCount);
        } catch (const std::runtime_error& failure) {
            LogWarning(Format("The simulation has stopped: {0}", failure.what()));
        }
        Save();
        bStop = true;
    }

    bool m_isPaused = false;
};

DEV_TOOL(KXCtrlHitSimul, Test, PlayFromCommandLine)
