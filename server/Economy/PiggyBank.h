#pragma once
// The piggy bank, which won trophy matches fill with gold and a payment breaks open.
#include "server/Call.h"

namespace Server {

void StartPiggyBank(Call& call);
void AdvancePiggyBank(Call& call);  // when its time is over, the same bank starts again empty
void FillPiggyBank(Call& call);     // by one win
std::shared_ptr<pd_PiggyBankInfo> PiggyBankInfo(const Account& account);
// Pays out a full bank of that kind and opens the next; none when the account has no such bank.
std::optional<Results> BreakPiggyBank(Call& call, int32_t bankIdn);

}  // namespace Server
