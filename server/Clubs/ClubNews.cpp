#include "server/Clubs/ClubNews.h"

#include "Script/Data/Tables/ClubTables.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Records/GameConfig.h"
#include "server/Handlers.h"
#include "server/World/WorldRules.h"

namespace Server {
namespace {

// A gift can be claimed as long as it is stored, because its row never leaves a feed that is open.
ClubClaimGiftAck Handle(Call& call, const ClubClaimGift& request) {
    for (StoredGift& gift : ClubCall::Of(call, eClubRole::Member).club.gifts) {
        if (gift.entry.Seq != request.seq || std::erase(gift.claimants, call.account.idx) == 0) continue;
        if (const sd_ClubGiftData* row = Table<ClubGiftTable>().Get(gift.entry.TableID))
            call.Grant({{row->RewardType, row->RewardValue}});
    }
    ClubClaimGiftAck ack;
    ack.result_goods = call.account.GoodsTotals();
    return ack;
}

}  // namespace

void PostClubGift(Call& buyer, const std::string& product) {
    const sd_ClubGiftData* row = Table<ClubGiftTable>().Get(std::string_view(product));
    ClubCall* own = row ? buyer.transaction.OpenClub(buyer.account.club.idx) : nullptr;
    if (!own) return;
    UpdatePerson(buyer);  // a pass that he has just bought shows in the entry's name
    StoredGift gift;
    gift.entry = own->NewEntry<Channel::ClubGift>(Channel::eChat::Gift, buyer.account.idx);
    gift.entry.Seq = buyer.NextSeq();
    gift.entry.TableID = row->ID;
    gift.entry.ExpireDateTime = buyer.now + TimeSpan::Days(TheWorldRules().NewsDays);
    gift.claimants = own->club.People();
    std::erase(gift.claimants, buyer.account.idx);
    own->club.gifts.push_back(gift);
    KeepNewest(own->club.gifts, TheWorldRules().GiftsKept);

    Channel::S2C_ClubGift notice;
    notice.Gift = Shared(gift.entry);
    own->Tell(notice);
}

void AnnounceLegendaryCard(Call& finder, int32_t card) {
    ClubCall* own = finder.transaction.OpenClub(finder.account.club.idx);
    if (!own) return;
    auto entry = own->NewEntry<Channel::NewPlayerCard>(Channel::eChat::NewPlayerCard, finder.account.idx);
    entry.PlayerIdn = card;
    entry.Condition = eCustomPackageCondition::UnlockLegendaryCard;
    entry.ExpireDateTime = finder.now + TimeSpan::Days(TheWorldRules().NewsDays);
    own->club.newCards.push_back(entry);
    KeepNewest(own->club.newCards, GameConfig::ClubNotiForNewPlayerCardMessageMaxCount());

    Channel::S2C_ClubNewPlayerCard notice;
    notice.newPlayerCard = {Shared(entry)};
    own->Tell(notice);
}

void AddClubGiftHandlers(HandlerTable& table) { table.Add<ClubClaimGift>(Handle); }

}  // namespace Server
