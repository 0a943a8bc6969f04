#include "Script/App/TeamSheet.h"

#include "Script/Data/Rules/Clubs.h"
#include "tests/Test.h"

// Whoever plays for a club has a name, a place and a text for every skill, in each language that the game ships with.
TEST(TeamSheets, HaveTextsForAll) {
    std::vector<std::string> clubs;
    {
        TestGame game;
        for (const Club& club : Clubs()) clubs.push_back(club.Name);
    }
    for (std::string_view language : {"English", "Korean"})
        for (const std::string& club : clubs) {
            const std::string sheet = TeamSheet(TestContent(), club, language);
            EXPECT_EQ(sheet.find('_'), std::string::npos) << sheet;  // the key of a missing text
            EXPECT_GE(std::count(sheet.begin(), sheet.end(), '\n'), 20) << sheet;
        }
    const std::string all = TeamSheet(TestContent(), "ALL");
    for (const std::string& club : clubs) EXPECT_NE(all.find("\n" + club), std::string::npos);
    EXPECT_THROW(TeamSheet(TestContent(), "Nobodies"), std::runtime_error);
    EXPECT_THROW(TeamSheet(TestContent(), clubs[0], "Frisian"), std::runtime_error);
}
