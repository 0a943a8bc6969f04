#include "Script/ClientGameData/KXUtil_Purchase.h"

#include "Script/ClientGameData/AccountQueries.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/ServerInfo.h"

using namespace ClientGameData;
using namespace PacketData;

namespace {

// The account's frames that the profile screen has yet to show; it deletes the key then.
constexpr std::string_view NewFramesKey = "ALRAM_FRAME_ICON_{0}";

bool Has(eUpdateItem flags, eUpdateItem flag) { return (static_cast<int>(flags) & static_cast<int>(flag)) != 0; }

void AddLooks(const pd_GetItemResult& result, eUpdateItem flags) {
    ConnectAck& account = GameDataManager::StoredAnswer();
    Records<pd_Appearance> gained;
    for (const auto& look : result.add_appearance) {
        gained.push_back(account.appearance_info.emplace_back(std::make_shared<pd_Appearance>(*look)));
        if (look->appearance_type == pe_ItemType::Frame && Has(flags, eUpdateItem::NotiApperance))
            PlayerPrefsInfo::SetKeyByAccount(NewFramesKey, true, {std::to_string(look->appearance_idn)});
    }
    if (!gained.empty() && Has(flags, eUpdateItem::NotiApperance)) ServerInfo::Instance()->Add_NotiApperance(gained);

    if (result.add_emojis.empty()) return;
    std::vector<int32_t>& emojis = Require(account.emoji_info).emoji_idns;
    emojis.insert(emojis.end(), result.add_emojis.begin(), result.add_emojis.end());
    if (Has(flags, eUpdateItem::NotiEmoji)) ServerInfo::Instance()->Add_NotiEmoji(result.add_emojis);
}

}  // namespace

void KXUtil::Update_PurchaseItem(const Results& results, eUpdateItem update) {
    const auto lastWithTotals = std::find_if(
        results.rbegin(), results.rend(), [](const Result& result) { return result && !result->result_goods.empty(); });
    if (lastWithTotals != results.rend())
        Model<Goods>().SetGoodsData((*lastWithTotals)->result_goods, Has(update, eUpdateItem::UpdateGoods));

    PlayersBaseInfo& cards = Model<PlayersBaseInfo>();
    cards.CopyShowList();
    PlayersBaseInfo::Card offeredCard;
    for (const Result& result : results) {
        if (!result) continue;
        for (const auto& reward : result->add_players) {
            const PlayersBaseInfo::Card card = cards.RecruitPlayer(*reward);
            if (IsActviePackage_Unlock(*card)) offeredCard = card;
        }
        AddLooks(*result, update);
        Model<EventPromotion>().Add_PromotionGoods(result->add_event_tokens, false);
        ServerInfo::Instance()->UpdateQuestInfo(result->update_quests);
        if (offeredCard) Model<CustomPackage>().UpdatePackage(*std::exchange(offeredCard, nullptr), true);
    }
}

int KXUtil::GetShardCount(int cardID, int addedCards) {
    const auto card = Model<PlayersBaseInfo>().GetPlayerDataByIdn(cardID, true);
    return SplitCopies(addedCards, card->RemainCardCount()).surplus * TableOf<EliteShardTable>().Count(card->Grade());
}
