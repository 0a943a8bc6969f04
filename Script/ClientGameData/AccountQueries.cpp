#include "Script/ClientGameData/AccountQueries.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/PromotionBanner.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/EventTables.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"

namespace ClientGameData {

namespace {

int CurrentPromotion() { return Model<PromotionBanner>().PromotionIDN; }
int HighestTier() { return Model<SeasonInfo>().Get_MyHighLeagueTier(); }

}  // namespace

const StaticData::sd_ShopInfoPackageData* Get_PackageData(std::string_view inappid, bool checkPromotion) {
    return TableOf<ShopInfoTable>().Get_PackageData(inappid, checkPromotion ? CurrentPromotion() : 0);
}

std::string Get_InAppProductName(std::string_view inAppID) {
    return TableOf<ShopInfoTable>().Get_InAppProductName(inAppID, CurrentPromotion());
}

bool IsActviePackage_Unlock(const PlayerInfo& p) {
    return TableOf<CustomPackageTable>().IsActviePackage_Unlock(p.Grade(), p.m_IsNew, HighestTier());
}

bool IsActviePackage_Levelup(const PlayerInfo& p) {
    return TableOf<CustomPackageTable>().IsActviePackage_Levelup(p.Grade(), p.OriginLevel(), HighestTier());
}

bool IsBanPlayer(PacketData::eLineupType lineUP, const PacketData::pd_Lineup& lineUp) {
    return std::ranges::any_of(lineUp.slot_player_seqs, [&](int64_t seq) {
        const auto card = Model<PlayersBaseInfo>().GetPlayerDataBySeq(seq);
        return card && TableOf<EventModeTable>().IsBanPlayer(lineUP, card->m_pd_PlayerData->player_idn);
    });
}

}  // namespace ClientGameData
