#include "server/Economy/Adverts.h"

#include "Script/Data/Tables/OfferTables.h"
#include "Script/Network/Messages/Rewards.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

using enum eOutGameAdsStatusType;

constexpr struct StepBits {
    eOutGameAdsStatusType unavailable, available, parked, received;
} AdvertSteps[] = {
    {NONE, Step_1_Available, Step_1_Receive, Step_1_Received},
    {Step_2_Unavailable, Step_2_Available, Step_2_Receive, Step_2_Received},
    {Step_3_Unavailable, Step_3_Available, Step_3_Receive, Step_3_Received},
    {Step_4_Unavailable, Step_4_Available, Step_4_Receive, Step_4_Received},
};
constexpr int StepCount = std::ssize(AdvertSteps);

Result TakeStep(Call& call) {
    AdvertLadder& ladder = call.account.adverts;
    const pd_OutGameAdsReward reward = ladder.rewards.at(static_cast<size_t>(ladder.taken++));
    ladder.parked = false;
    const StaticData::sd_OutGameAdsReward& row = *Table<OutGameAdsTable>().GetReward(reward.slot_idn);
    return call.GrantMerged({{row.ItemType, row.ItemDetailType, reward.slot_value}});
}

OutGameAdsInfoGetAck Handle(Call& call, const OutGameAdsInfoGet&) {
    OutGameAdsInfoGetAck ack;
    ack.out_game_ads_infos = AdvertLadderInfo(call.account);
    return ack;
}

OutGameAdsProgressCompleteAck Handle(Exchange& exchange, const OutGameAdsProgressComplete& request) {
    Call& call = exchange.Caller();
    // A developer can act out an advert that ends after midnight.
    if (exchange.IsDeveloper() && request.referenceTime >= call.account.nextDayAt) RenewAdvertLadder(call);

    AdvertLadder& ladder = call.account.adverts;
    const StepBits* open = ladder.taken < StepCount ? &AdvertSteps[ladder.taken] : nullptr;
    OutGameAdsProgressCompleteAck ack;
    if (open && request.change_progress_status == open->received) ack.result = TakeStep(call);
    else if (open && request.change_progress_status == open->parked && !ladder.parked) ladder.parked = true;
    else ack.updateCode = eOutGameAdsUpdateCode::StatusMatchError;
    ack.isUpdateSuccess = ack.updateCode == eOutGameAdsUpdateCode::Success;
    ack.out_game_ads_infos = AdvertLadderInfo(call.account);
    return ack;
}

}  // namespace

void RenewAdvertLadder(Call& call) {
    AdvertLadder& ladder = call.account.adverts = {};
    for (int step = 1; step <= StepCount; ++step) {
        std::vector<AdvertAmountRow> choices;
        for (const AdvertAmountRow& row : RuleSheets().advertAmounts)
            if (Table<OutGameAdsTable>().GetReward(row.RewardIDN)->SlotNo == step) choices.push_back(row);
        const AdvertAmountRow drawn = TakeRandom(choices);
        pd_OutGameAdsReward& reward = ladder.rewards.emplace_back();
        reward.slot_idn = drawn.RewardIDN;  // the client looks the table's row up by it
        reward.slot_value = drawn.Amount;
    }
}

std::shared_ptr<pd_OutGameAdsInfo> AdvertLadderInfo(const Account& account) {
    const AdvertLadder& ladder = account.adverts;
    auto info = std::make_shared<pd_OutGameAdsInfo>();
    for (int step = 0; step < StepCount; ++step) {
        const StepBits& bits = AdvertSteps[step];
        SetBits(info->progress_state, step < ladder.taken   ? bits.received
                                      : step > ladder.taken ? bits.unavailable
                                      : ladder.parked       ? bits.parked
                                                            : bits.available);
    }
    info->expired_at = account.nextDayAt;
    info->rewards = SharedList(ladder.rewards);
    return info;
}

void AddAdvertHandlers(HandlerTable& table) {
    table.Add<OutGameAdsInfoGet>(Handle);
    table.Add<OutGameAdsProgressComplete>(Handle);
}

}  // namespace Server
