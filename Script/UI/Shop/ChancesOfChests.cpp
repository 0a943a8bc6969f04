#include "Script/UI/Shop/ChancesOfChests.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Framework/KXUtil.h"

namespace {

std::string LineOf(const StaticData::sd_RewardChest& chest) {
    std::string line;
    for (const eCardGrade grade : {eCardGrade::Common, eCardGrade::Rare, eCardGrade::Epic, eCardGrade::Legendary})
        line += Format("{0}{1} {2}%", line.empty() ? "" : ", ", KFSLocalization::Get(Format("Common_Grade_{0}", grade)),
                       static_cast<double>(chest.GetRate(grade)) / chest.RatePerPercent);
    return line;
}

}  // namespace

std::string ChancesOfChests() {
    const int league = ClientGameData::Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier();
    std::string chests;
    for (const PacketData::pd_ShopItemInfo& item : TableOf<ShopInfoTable>().Get_ShopItemList()) {
        if (item.GiveItemType != eGoodsType::None) continue;
        const auto type = KXUtil::StringToEnum<eChestType>(item.ShopItem);
        chests += Format("\n\n[b]{0}[/b]\n{1}", KFSLocalization::GetChest(type),
                         LineOf(TableOf<RewardBoxTable>().Get_RewardBoxInfo(type, league)));
    }
    return chests;
}
