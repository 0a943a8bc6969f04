// The queries of the design tables that depend on the logged-in account. The tables declare them and lie below the
// models, so they are defined here; the server calls the forms that take plain values.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/PromotionBanner.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/EventTables.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"

using namespace ClientGameData;

namespace {

int CurrentPromotion() { return Model<PromotionBanner>().PromotionIDN; }
int HighestTier() { return Model<SeasonInfo>().Get_MyHighLeagueTier(); }

}  // namespace

const StaticData::sd_ShopInfoPackageData* ShopInfoTable::Get_PackageData(std::string_view inappid,
                                                                         bool checkPromotion) {
    return Get_PackageData(inappid, checkPromotion ? CurrentPromotion() : 0);
}

std::string ShopInfoTable::Get_InAppProductName(std::string_view inAppID) {
    return Get_InAppProductName(inAppID, CurrentPromotion());
}

bool CustomPackageTable::IsActviePackage_Unlock(const PlayerInfo& p) const {
    return IsActviePackage_Unlock(p.Grade(), p.m_IsNew, HighestTier());
}

bool CustomPackageTable::IsActviePackage_Levelup(const PlayerInfo& p) const {
    return IsActviePackage_Levelup(p.Grade(), p.OriginLevel(), HighestTier());
}

bool EventModeTable::IsBanPlayer(PacketData::eLineupType lineUP, const PacketData::pd_Lineup& lineUp) const {
    return std::ranges::any_of(lineUp.slot_player_seqs, [&](int64_t seq) {
        const auto card = Model<PlayersBaseInfo>().GetPlayerDataBySeq(seq);
        return card && IsBanPlayer(lineUP, card->m_pd_PlayerData->player_idn);
    });
}
