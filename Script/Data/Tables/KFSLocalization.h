#pragma once
// The texts of the language that is chosen, by key, and the names under which the game's values are shown. A key
// without a text shows itself.
#include "Script/Data/Tables/Records/Texts.h"
#include "Script/Game.h"

enum class eString : int32_t;
namespace Network {
enum class PacketErrorCode : int32_t;
}
namespace PacketData {
enum class eClubRole : int32_t;
}
namespace StaticData {
struct sd_ClubLeague;
struct sd_LeagueInfo;
}  // namespace StaticData

class KFSLocalization {
public:
    // Without a saved choice the device's language, or else the default one. A choice is saved.
    static eLanguage Language();
    static void Language(eLanguage language);
    static std::vector<eLanguage> Languages();        // those that have texts
    static void Choose(std::string_view language);    // by name; throws when the game has no texts in it
    static bool HasTexts(eLanguage language);         // English stands in for a language without
    static void DefaultLanguage(eLanguage language);  // by the region; counts until the first look at a text
    static void DeviceLanguage(eLanguage language);

    static bool LoadKFS();
    static const LocalizationInfo* GetInfo(std::string_view key);  // or none
    static std::string Get(std::string_view key) { return Get(key, false, false, eLanguage::None); }
    static std::string Get(eString id);
    static std::string Get(std::string_view key, eLanguage language) { return Get(key, false, false, language); }
    // onlyScript: one of the few texts that stand before any table can be read, in that language. All others come in
    // the chosen language, whatever is asked for.
    static std::string Get(std::string_view key, bool onlyScript, bool ignoreHindCorrect, eLanguage language);

    static std::string GetPlayerName(std::string_view playerName);
    static std::string GetUniformName(std::string_view uniformName);
    static std::string GetThrow(eDirection value);
    static std::string GetBatting(eDirectionBatting value);
    static std::string GetPitching(ePitchForm value);
    static std::string GetCardGrade(eCardGrade grade, bool exceptCard);
    static std::string GetChest(eChestType type);
    static std::string GetChest(std::string_view type);
    static std::string GetOrderHitter(eOrderHitters order);
    static std::string GetGoods(eGoodsType type);
    static std::string GetGoods(std::string_view type);
    static std::string GetVexorGroupPosition(eDefensePosition position);
    static std::string GetVexorBasePosition(eBASE base);
    static std::string GetGroupPosition(eGroupPosition position, bool full);
    static std::string GetPitchType(ePitchType type);
    static std::string GetInGamePitchType(ePitchType type, bool full);
    static std::string GetClubRoleName(PacketData::eClubRole role);
    static std::string GetSeasonpassName(int seasonPassIDN);
    static std::string GetLeagueName(const StaticData::sd_LeagueInfo& league);
    static std::string GetClubLeagueName(const StaticData::sd_ClubLeague& league);
    static std::string GetErrorMsg(Network::PacketErrorCode code);

    // Not called by the game itself.
    static void GetSeasonpassNameSplit(int seasonPassIDN, std::string& season, std::string& number);
};
