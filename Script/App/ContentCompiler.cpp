#include "Script/App/ContentCompiler.h"

#include <cstdio>
#include <exception>

#include "Script/Data/KFS/TableCompiler.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/CustomTeamTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXJson.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Records/Teams.h"
#include "Script/UI/Framework/TemplateCheck.h"
#include "engine/scene/Loop.h"
#include "server/ServerRules.h"

namespace {

std::vector<std::string> BalanceMistakes(const std::filesystem::path& file) {
    const auto bytes = ReadFile(file);
    if (!bytes) return {file.string() + ": can't be read"};
    std::vector<std::string> mistakes;
    try {
        mistakes = HardValueTable::Mistakes(JsonValue::Parse(AsText(*bytes)));
    } catch (const DataError& e) {
        mistakes = {e.what()};
    }
    for (std::string& mistake : mistakes) mistake = file.string() + ": " + mistake;
    return mistakes;
}

// A computer team's level without a row in the balance file would read as zeros, and the team would hardly swing.
std::vector<std::string> LevelMistakes(const std::filesystem::path& content, const std::filesystem::path& output) {
    constexpr size_t TimingRowsALevel = 7, RevisionsALevel = 3;
    Runtime runtime(std::make_shared<const Content>(std::vector{content, output}), 1);
    Runtime::Use use(runtime);
    HardValueTable balance;
    const KXJson json("HardValueTable");
    balance.LoadJsonTable(&json, {});
    std::vector<std::string> mistakes;
    for (const auto& team : TableOf<CustomTeamTable>().m_Data) {
        const auto check = [&](const char* column, const std::vector<int>& levels, size_t rows) {
            for (const int level : levels)
                if (level < 1 || static_cast<size_t>(level) > rows)
                    mistakes.push_back(Format("CustomTeam: team {0}, column {1}: the balance file has no level {2}",
                                              team.TeamUID, column, level));
        };
        const auto listed = KXUtil::Get_StringtoList;
        check("Swing_Revision_AIDifficulty", listed(team.Swing_Revision_AIDifficulty), balance.l_StrikeZoneArea.size());
        check("SwingS_B_AIDifficulty", listed(team.SwingS_B_AIDifficulty), balance.l_SwingS_B_AI.size());
        check("SwingB_S_AIDifficulty", listed(team.SwingB_S_AIDifficulty), balance.l_SwingB_S_AI.size());
        check("StrikeZoneArea_AIDifficulty", {team.StrikeZoneArea_AIDifficulty}, balance.l_StrikeZoneArea.size());
        check("AreaSwingRevisionAILevel_AIDifficulty", {team.AreaSwingRevisionAILevel_AIDifficulty},
              balance.l_SwingRevision_Area.at(0).size() / RevisionsALevel);
        check("SwingArrivePos_AIDifficulty", {team.SwingArrivePos_AIDifficulty}, balance.l_SwingArrivePos_AI.size());
        check("HittingTimming_AIDifficulty", {team.HittingTimming_AIDifficulty},
              balance.l_HittingTimming_AI.size() / TimingRowsALevel);
        check("PitchNewType_AIDifficulty", listed(team.PitchNewType_AIDifficulty), balance.l_PitchNewTypeAI.size());
        check("BallCountPitch", listed(team.BallCountPitch), balance.l_PitchPosAI.size());
        check("SwingBallType_AIDifficulty", listed(team.SwingBallType_AIDifficulty), balance.l_SwingBallType.size());
        check("SameBallTypeSwingUp_AIDifficulty", listed(team.SameBallTypeSwingUp_AIDifficulty),
              balance.l_SameBallTypeSwingUp.size());
        check("SameBallTypeMissSwingUp_AIDifficulty", listed(team.SameBallTypeMissSwingUp_AIDifficulty),
              balance.l_SameBallTypeMissSwingUp.size());
    }
    TheLoop().Quit();
    return mistakes;
}

// Needs the compiled tables, for the keys of the texts.
std::vector<std::string> ScreenMistakes(const std::filesystem::path& content, const std::filesystem::path& output) {
    ShowLog(Level::Assertion);
    Runtime runtime(std::make_shared<const Content>(std::vector{content, output}), 1);
    Runtime::Use use(runtime);
    KFSLocalization::Choose("English");
    std::vector<std::string> mistakes = TemplateMistakes();
    TheLoop().Quit();
    for (std::string& mistake : mistakes)
        if (std::filesystem::exists(content / mistake.substr(0, mistake.find(':'))))
            mistake = (content / mistake).string();
    return mistakes;
}

bool Report(const std::vector<std::string>& mistakes) {
    for (const std::string& mistake : mistakes) std::fprintf(stderr, "%s\n", mistake.c_str());
    if (!mistakes.empty()) std::fprintf(stderr, "Mistakes in the content: %zu\n", mistakes.size());
    return !mistakes.empty();
}

}  // namespace

int CompileContent(const std::filesystem::path& content, const std::filesystem::path& output) {
    try {
        const KFS::TableCompiler tables(content / "Tables");
        std::vector<std::string> mistakes = BalanceMistakes(content / "JSons" / "HardValueTable.json");
        mistakes.insert(mistakes.end(), tables.Mistakes().begin(), tables.Mistakes().end());
        if (Report(mistakes)) return 1;
        std::printf("%d table files written\n", tables.Write(output));
        Server::ServerRulesTable().GetPreparation()(Content({output}));  // throws when a rule is missing or unfit
        if (Report(LevelMistakes(content, output)) || Report(ScreenMistakes(content, output))) return 1;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
    return 0;
}
