#include "Script/Platform/Bridge/StoreProducts.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/LoginRecord.h"

namespace Platform::StoreProducts {

OrderedMap<std::string, double> TablePrices() {
    OrderedMap<std::string, double> prices;
    const auto add = [&prices](const auto& row) {
        // By way of its text, so that 4.99 in single precision does not become 4.98999977.
        if (!row.InAppID().empty() && !SameIgnoringCase(row.InAppID(), "none"))
            prices.Add(row.InAppID(), ReadFloat(ShortText(row.Price)).value_or(0));
    };
    std::ranges::for_each(TableOf<ShopInfoTable>().Get_PassItemList(), add);
    for (const auto& [id, package] : TableOf<ShopInfoTable>().Get_PackageDictionary()) add(package);
    std::ranges::for_each(TableOf<ShopInfoTable>().Get_ShopItemList(), add);
    std::ranges::for_each(TableOf<ShopInfoTable>().Get_ExternalPackageList(), add);
    std::ranges::for_each(*TableOf<PiggyBankTable>().m_Data, add);
    return prices;
}

std::string DisplayName(std::string_view inAppID) {
    const auto& ack = Single::Login()->m_ConnectAck;
    return TableOf<ShopInfoTable>().Get_InAppProductName(inAppID, ack ? ack->promotion_idn : 0);
}

std::string NameOnSheet(std::string_view inAppID) {
    if (std::string name = DisplayName(inAppID); !name.empty()) return name;
    if (TableOf<PiggyBankTable>().Get(inAppID)) return KFSLocalization::Get("TestStore_PiggyBank");
    const auto* pass = TableOf<ShopInfoTable>().Get_PassItem(inAppID);
    return KFSLocalization::Get(pass && pass->Category == PacketData::ePassCategory::GrowthFundLeague
                                    ? eString::Event_Promotion_TP_Buy_Title
                                    : eString::Event_Promotion_LV_Top_Title);
}

}  // namespace Platform::StoreProducts
