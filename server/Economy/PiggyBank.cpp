#include "server/Economy/PiggyBank.h"

#include "Script/Data/Tables/OfferTables.h"
#include "server/Economy/Payments.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

const PiggyBankRow& SizeOf(const PiggyBank& bank) {
    return *FindRow(RuleSheets().piggyBanks, &PiggyBankRow::PiggyBankIDN, bank.idn);
}

bool IsFull(const PiggyBank& bank) { return bank.points >= SizeOf(bank).Points; }

void OpenBank(Call& call, int32_t idn) {
    PiggyBank& bank = call.account.offers.piggyBank;
    bank.idn = idn;
    bank.points = 0;
    bank.endsAt = call.now + TimeSpan::Days(Rules().PiggyBankDays);
}

}  // namespace

void StartPiggyBank(Call& call) { OpenBank(call, RuleSheets().piggyBanks->front().PiggyBankIDN); }

void AdvancePiggyBank(Call& call) {
    OfferState& offers = call.account.offers;
    if (call.IsDue(offers.piggyBank.endsAt)) {
        if (IsFull(offers.piggyBank)) offers.lapsedPiggyBank = offers.piggyBank;
        OpenBank(call, offers.piggyBank.idn);
        call.news.piggyBankRenewed = true;
    }
    if (offers.lapsedPiggyBank && !HonoursPayment(call, offers.lapsedPiggyBank->endsAt)) offers.lapsedPiggyBank.reset();
}

void FillPiggyBank(Call& call) {
    PiggyBank& bank = call.account.offers.piggyBank;
    const int64_t capacity = SizeOf(bank).Points, wins = Rules().PiggyBankWins;
    bank.points = std::min(bank.points + (capacity + wins - 1) / wins, capacity);
}

std::shared_ptr<pd_PiggyBankInfo> PiggyBankInfo(const Account& account) {
    const PiggyBank& bank = account.offers.piggyBank;
    const StaticData::sd_PiggyBank& product = *Table<PiggyBankTable>().Get(bank.idn);
    auto info = std::make_shared<pd_PiggyBankInfo>();
    info->piggybank_idn = bank.idn;
    info->expired_time = bank.endsAt;
    info->charge_type = eGoodsType::GOLD;
    info->charge_multiple = SizeOf(bank).Multiple;
    info->current_charge_point = bank.points;
    info->total_charge_point = SizeOf(bank).Points;
    info->currency_type = product.CurrencyType;
    info->price = product.Price;
    info->aosInappID = product.AosInappID;
    info->iosInappID = product.IosInappID;
    return info;
}

std::optional<Results> BreakPiggyBank(Call& call, int32_t bankIdn) {
    OfferState& offers = call.account.offers;
    const PiggyBank bank = offers.lapsedPiggyBank.value_or(offers.piggyBank);
    if (bank.idn != bankIdn || !IsFull(bank)) return std::nullopt;
    const PiggyBankRow& size = SizeOf(bank);
    const int64_t gathered = offers.lapsedPiggyBank ? offers.piggyBank.points : 0;  // since the paid one ran out
    offers.lapsedPiggyBank.reset();
    // The next one in the list, or the last one again.
    OpenBank(call, &size == &RuleSheets().piggyBanks->back() ? bank.idn : std::next(&size)->PiggyBankIDN);
    offers.piggyBank.points = gathered;
    return call.Grant({{eGoodsType::GOLD, bank.points * size.Multiple}});
}

}  // namespace Server
