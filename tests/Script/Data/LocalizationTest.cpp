#include "Script/Data/Tables/KFSLocalization.h"

#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/Ids/eString.h"
#include "engine/data/Preferences.h"
#include "tests/Script/Data/TableContent.h"

TEST(Localization, ChoosesAndKeepsTheLanguage) {
    using enum eLanguage;
    const struct {
        eLanguage saved, device, region, wanted, kept;
    } cases[] = {{None, English, Korean, Korean, Korean},    {None, Hindi, English, English, English},
                 {None, Korean, English, Korean, Korean},    {None, Spanish, Korean, English, None},
                 {Korean, English, English, Korean, Korean}, {Japanese, Korean, English, English, Japanese},
                 {None, None, English, English, English}};
    for (const auto& c : cases) {
        TestGame game;
        if (c.saved != None) ThePreferences().Set("Language", NameOf(c.saved));
        KFSLocalization::DefaultLanguage(c.region);
        KFSLocalization::DeviceLanguage(c.device);
        EXPECT_EQ(KFSLocalization::Language(), c.wanted);
        EXPECT_EQ(ThePreferences().Text("Language", "None"), NameOf(c.kept));
    }
}

TEST(Localization, Texts) {
    TableContent content;
    content
        .Sheet<LocalizationInfo>(
            "Localization_English", "A",
            {"KEY=Common_Gold Value=Gold", "KEY=Common_League Value=League~{0}", "KEY=S11_subtitle Value=Upper"})
        .Sheet<LocalizationInfo>("Localization_English", "B",
                                 {"KEY=Common_SEASON_4 Value=Season~4", "KEY=Club_League_Rank_NameNo3 Value=Gold~{0}"})
        .Sheet<LocalizationInfo>("Localization_Korean", "A", {"KEY=Common_Gold Value=골드"});
    TestGame game(1, content.Make());
    game.errorsWanted = true;
    StaticData::sd_LeagueInfo league;
    league.LeagueIDN = 10;
    StaticData::sd_ClubLeague club;
    club.League = eClubLeague::Gold;
    club.Tire = 4;
    std::string season, number;
    KFSLocalization::GetSeasonpassNameSplit(4, season, number);
    const std::pair<std::string, std::string> cases[] = {
        {KFSLocalization::Get(eString::Common_Gold), "Gold"},
        {KFSLocalization::Get("Unknown"), "Unknown"},
        {KFSLocalization::Get(""), ""},
        {KFSLocalization::GetGoods(eGoodsType::CASH), "CASH"},
        {KFSLocalization::GetGoods("GOLD"), "Gold"},
        {KFSLocalization::GetChest(eChestType::Free_Chest), "Free_Chest"},
        {KFSLocalization::GetThrow(eDirection::None), ""},
        {KFSLocalization::GetLeagueName(league), "League 10"},
        {KFSLocalization::GetClubLeagueName(club), "Gold IV"},
        {season + "|" + number, "Season |4"}};
    for (const auto& [found, wanted] : cases) EXPECT_EQ(found, wanted);
    EXPECT_TRUE(game.Logged("Key is null"));

    KFSLocalization::Language(eLanguage::Korean);
    EXPECT_EQ(KFSLocalization::Get("Common_Gold"), "골드");
    EXPECT_EQ(KFSLocalization::Get("Common_League"), "Common_League");
    KFSLocalization::Language(eLanguage::Italian);  // no file
    EXPECT_EQ(KFSLocalization::Get("Common_Gold"), "Gold");
}

TEST(Localization, EveryTextOfTheGameIsThere) {
    TestGame game;
    std::string missing;
    for (eString id : ValuesOf<eString>()) {
        const std::string key = NameOf(id);
        if (id != eString::None && !key.starts_with("Test") && !KFSLocalization::GetInfo(key)) missing += key + " ";
    }
    EXPECT_EQ(missing, "");
}
