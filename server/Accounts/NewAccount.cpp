#include "server/Accounts/NewAccount.h"

#include "Script/Records/Common.h"
#include "server/Economy/Adverts.h"
#include "server/Economy/Attendance.h"
#include "server/Economy/ChestSlots.h"
#include "server/Economy/DailyShop.h"
#include "server/Economy/Gifts.h"
#include "server/Economy/PiggyBank.h"
#include "server/Economy/Quests.h"
#include "server/Economy/Seasons.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

void GrantStartItems(Call& call) {
    const ServerRules& rules = Rules();
    Items items = {{eGoodsType::GEM, rules.StartGems},
                   {eGoodsType::GOLD, rules.StartGold},
                   {pe_ItemType::Frame, rules.StartFrame}};
    const auto add = [&](pe_ItemType type, const std::vector<int32_t>& idns) {
        for (int32_t idn : idns) items.emplace_back(type, idn);
    };
    add(pe_ItemType::Player, rules.StartLineup);
    add(pe_ItemType::Player, rules.StartBench);
    add(pe_ItemType::Uniform, rules.StartUniforms);
    add(pe_ItemType::Icon, rules.StartPictures);
    add(pe_ItemType::Emoji, rules.StartEmojis);
    call.GrantMerged(items);
    call.account.achievements.counts.Clear();  // none of this was earned
}

void SetStartLineups(Account& account) {
    pd_Lineup lineup;
    for (int32_t idn : Rules().StartLineup) lineup.slot_player_seqs.push_back(account.Card(idn)->seq);
    std::vector<int64_t>& batters = lineup.hitter_player_seqs = lineup.slot_player_seqs;
    std::rotate(batters.begin(), batters.begin() + 1, batters.end());  // the pitcher bats last
    for (eLineupType type : {eLineupType::League1, eLineupType::League2, eLineupType::League3}) {
        lineup.lineup_idn = type;
        account.lineups.push_back(lineup);
    }
    account.user.SelectedLineupIDN = eLineupType::League1;
}

}  // namespace

void FillNewAccount(Call& call) {
    Account& account = call.account;
    account.joinedAt = call.now;
    account.nextDayAt = call.Horizon().Date() + TimeSpan::Days(1);
    account.access.termsAccepted = true;  // at the prompt before the first login
    account.user.NickName = "Team" + pd_Common::GetTag(account.idx);
    account.user.UserLevel = 1;
    account.user.UseUniformIDN = Rules().StartUniforms.front();
    account.user.UseThumbIDN = Rules().StartPictures.front();
    account.user.UseFrameIDN = Rules().StartFrame;
    account.user.WeeklyShopExpiredAt = pd_Common::GetNextWeekday(account.nextDayAt, pd_Common::Monday);
    account.emojis.equip_emoji = Rules().StartEmojis;

    GrantStartItems(call);
    SetStartLineups(account);
    StartChestSlots(call);
    StartQuests(call);
    StartSeason(call);
    StartAttendance(call);
    StartDailyShop(call);
    StartPiggyBank(call);
    RenewAdvertLadder(call);
    SendGift(call, "Welcome");
}

}  // namespace Server
