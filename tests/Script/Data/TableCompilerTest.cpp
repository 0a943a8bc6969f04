#include "Script/Data/KFS/TableCompiler.h"

#include "Script/Data/KFS/KFSReader.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "engine/base/Hash.h"
#include "tests/TemporaryFolder.h"
#include "tests/Test.h"

namespace {

class TableCompilerTest : public testing::Test {
protected:
    TableCompilerTest() {
        Put("Manifest.tsv",
            "File\tSheet\tRecord\nLevels\tPrices\tsd_CardUpgrade\nLevels\tShards\tStaticData.sd_ExchangeEliteShard\n");
        Put("ManifestLobby.tsv", "File\tSheet\tRecord\nWords\t*\tTempClass\n");
        Put("References.tsv", "Column\tRule\tOf\tWhen\n");
        Put("Levels/Prices.tsv",
            "CardGrade\tCardLv\tUpgCondition\tItemType\tUpgPrice\tUpgExp\n# remark\nRare\t1\t2\tGOLD\t5\t0\n");
        Put("Levels/Shards.tsv", "CardGrade\tExchangeShard\nRare\t5\nEpic\t25\n");
        Put("Words/Words.tsv", "Name\n007\ntwo\\nlines\n");
    }
    void Put(const std::string& path, std::string_view text) { ASSERT_TRUE(WriteFile(folder.path / path, text)); }
    std::string Mistakes() {
        const KFS::TableCompiler tables(folder.path);
        std::string all;
        for (const std::string& mistake : tables.Mistakes())
            all += Replace(mistake, folder.path.string() + "/", "") + "\n";
        return all;
    }

    const TemporaryFolder folder;
};

}  // namespace

TEST_F(TableCompilerTest, WritesWhatChanged) {
    EXPECT_EQ(Mistakes(), "");
    KFS::TableCompiler tables(folder.path);
    EXPECT_EQ(tables.Write(folder.path), 2);
    EXPECT_EQ(tables.Write(folder.path), 0);
    Put("Words/Words.tsv", "Name\nother\n");
    EXPECT_EQ(KFS::TableCompiler(folder.path).Write(folder.path), 1);

    KFS::KFSReader file("Levels", *ReadFile(folder.path / "KFS/Levels.kfs"));
    auto shards = file.GetTableInfo("Shards").Deserialize<StaticData::sd_ExchangeEliteShard>();
    ASSERT_EQ(shards.size(), 2u);
    EXPECT_EQ(shards[1].CardGrade, eCardGrade::Epic);
    EXPECT_EQ(shards[1].ExchangeShard, 25);
}

TEST_F(TableCompilerTest, NamesEveryWrongCell) {
    Put("Levels/Prices.tsv",
        "CardGrade\tCardLv\tCondition\tItemType\tUpgPrice\tUpgExp\nrare\t40000\t2\tGOLD\t\t0\nRare\t1\n");
    Put("Words/Words.tsv", "Name\n");
    Put("Levels/Forgotten.tsv", "Name\nx\n");
    EXPECT_EQ(Mistakes(), "Levels/Prices.tsv:3: has 2 cells for 6 columns\n"
                          "Levels/Prices.tsv:1: Condition: is no column of StaticData.sd_CardUpgrade\n"
                          "Levels/Prices.tsv:1: UpgCondition: is missing\n"
                          "Levels/Prices.tsv:2: CardGrade: \"rare\" is not a member of eCardGrade\n"
                          "Levels/Prices.tsv:2: CardLv: \"40000\" is not a whole number of 16 bits\n"
                          "Levels/Prices.tsv:2: UpgPrice: \"\" is not a whole number of 32 bits\n"
                          "Words/Words.tsv:1: has no rows\n"
                          "Levels/Forgotten.tsv:1: is named by no manifest\n");
}

TEST_F(TableCompilerTest, Rules) {
    Put("Levels/Shards.tsv", "CardGrade\tExchangeShard\nRare\t5\nRare\t0\nEpic\t7\n");
    const std::string at = "Levels/Shards.tsv:";
    struct Case {
        std::string rule, mistakes;
    };
    for (const Case& c : {
             Case{"Levels.Shards.CardGrade\tunique\t\t",
                  at + "3: CardGrade: Rare stands in Levels/Shards.tsv:2 already\n"},
             Case{"Levels.Shards.CardGrade\tunique\t\tnot Rare", ""},
             Case{"Levels.Shards.CardGrade\tin\tLevels.Prices.CardGrade or Common\t",
                  at + "4: CardGrade: Epic is not in Levels.Prices.CardGrade or Common\n"},
             Case{"Levels.Shards.ExchangeShard\tin\tLevels.Prices.UpgPrice\tnot 0",
                  at + "4: ExchangeShard: 7 is not in Levels.Prices.UpgPrice\n"},
             Case{"Levels.Shards.ExchangeShard\tin\tLevels.Prices.UpgPrice\tCardGrade=Rare",
                  at + "3: ExchangeShard: 0 is not in Levels.Prices.UpgPrice\n"},
             Case{"Levels.Shards.ExchangeShard\tbetween\t0,6\t", at + "4: ExchangeShard: 7 is not between 0,6\n"},
             Case{"Levels.Shards.ExchangeShard\trow of\tLevels.Shards\tnot 5",
                  at + "4: ExchangeShard: 7 is no row of Levels.Shards\n"},
             Case{"Levels.Shards.CardGrade\thas\teCardGrade\tnot Invalid,Common",
                  at + "1: CardGrade: lacks Legendary\n"},
             Case{"Levels.CardGrade\thas\tLevels.Shards.ExchangeShard\tnot 5,0", at + "1: CardGrade: lacks 7\n"},
             Case{"Levels.Prices.CardLv,UpgCondition,UpgExp\tunique in row\t\t", ""},
             Case{"Levels.Prices.UpgPrice\tat most\tUpgCondition\t",
                  "Levels/Prices.tsv:3: UpgPrice: 5 is above UpgCondition\n"},
             Case{"Levels.Shards.CardGrade\tsheet\tLevels.{0}\tnot Rare; ExchangeShard=7",
                  at + "4: CardGrade: there is no sheet Levels.Epic\n"},
             Case{"Levels.Shards.Grade\tunique\t\t", "References.tsv:2: there is no column Levels.Shards.Grade\n"},
             Case{"Levels.Prices.CardGrade\tlike\t\t", "References.tsv:2: there is no rule like\n"},
         }) {
        Put("References.tsv", "Column\tRule\tOf\tWhen\n" + c.rule + "\n");
        EXPECT_EQ(Mistakes(), c.mistakes) << c.rule;
    }
}
