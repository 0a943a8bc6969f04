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
    static void Language(eLanguage eValue);
    static std::vector<eLanguage> Languages();         // those that have texts
    static void Choose(std::string_view strLanguage);  // by name; throws when the game has no texts in it
    static bool HasTexts(eLanguage eValue);            // English stands in for a language without
    static void DefaultLanguage(eLanguage eValue);     // by the region; counts until the first look at a text
    static void DeviceLanguage(eLanguage eValue);

    static bool LoadKFS();
    static const LocalizationInfo* GetInfo(std::string_view key);  // or none
    static std::string Get(std::string_view key) { return Get(key, false, false, eLanguage::None); }
    static std::string Get(eString id);
    static std::string Get(std::string_view key, eLanguage eValue) { return Get(key, false, false, eValue); }
    // onlyScript: one of the few texts that stand before any table can be read, in that language.
    static std::string Get(std::string_view key, bool onlyScript, bool ignoreHindCorrect, eLanguage eValue);

    static std::string GetPlayerName(std::string_view playerName);
    static std::string GetUniformName(std::string_view uniformName);
    static std::string GetThrow(eDirection eValue);
    static std::string GetBatting(eDirectionBatting eValue);
    static std::string GetPitching(ePitchForm eValue);
    static std::string GetCardGrade(eCardGrade eGrade, bool exceptCard);
    static std::string GetChest(eChestType eType);
    static std::string GetChest(std::string_view strType);
    static std::string GetOrderHitter(eOrderHitters eOrder);
    static std::string GetGoods(eGoodsType eType);
    static std::string GetGoods(std::string_view strType);
    static std::string GetVexorGroupPosition(eDefensePosition ePosition);
    static std::string GetVexorBasePosition(eBASE eBase);
    static std::string GetGroupPosition(eGroupPosition ePosition, bool full);
    static std::string GetPitchType(ePitchType eType);
    static std::string GetInGamePitchType(ePitchType eType, bool full);
    static std::string GetClubRoleName(PacketData::eClubRole eRole);
    static std::string GetSeasonpassName(int seasonpass_idn);
    static std::string GetLeagueName(const StaticData::sd_LeagueInfo& league);
    static std::string GetClubLeagueName(const StaticData::sd_ClubLeague& league);
    static std::string GetErrorMsg(Network::PacketErrorCode eCode);

    // Not called by the game itself.
    static void GetSeasonpassNameSplit(int seasonpass_idn, std::string& season, std::string& season_num);
};
