#pragma once
// What design tables say about the logged-in account. The tables' own functions of these names take plain values.
#include "Script/Records/Enums.h"

namespace PacketData {
struct pd_Lineup;
}
namespace StaticData {
struct sd_ShopInfoPackageData;
}

namespace ClientGameData {

class PlayerInfo;

// CustomPackageTable: whether an offer runs for a card that was just obtained, or that has reached its level.
bool IsActviePackage_Unlock(const PlayerInfo& p);
bool IsActviePackage_Levelup(const PlayerInfo& p);

bool IsBanPlayer(PacketData::eLineupType lineUP,
                 const PacketData::pd_Lineup& lineUp);       // EventModeTable: any card of it
std::string Get_InAppProductName(std::string_view inAppID);  // ShopInfoTable: under the current promotion

// ---- Not called by the game itself. checkPromotion: the package of the current promotion goes first.
const StaticData::sd_ShopInfoPackageData* Get_PackageData(std::string_view inappid, bool checkPromotion);

}  // namespace ClientGameData
