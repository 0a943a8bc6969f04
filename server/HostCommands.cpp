#include "server/HostCommands.h"

#include "Script/Records/Common.h"
#include "server/Economy/Gifts.h"
#include "server/GameServer.h"
#include "server/Transaction.h"

namespace Server {

const char* const HostCommandList =
    "Commands on standard input (ACCOUNT is a number, or # and the tag in the player's profile):\n"
    "  gift ACCOUNT KIND [ID [COUNT]]  as: gift 1 Goods GEM 100, gift 1 Chest Epic_Chest, gift 1 Player 102 5,\n"
    "                                  gift 1 GoldPassTicket, gift 1 PlatinumPassTicket\n"
    "  ban ACCOUNT DAYS                0 days lift a ban\n"
    "  stop\n";

namespace {

using Words = std::vector<std::string_view>;

constexpr int LargestGift = 1'000'000, MostGiftChests = 20, LongestBanDays = 36500;

int NumberIn(std::string_view word, int least, int most) {
    const auto number = ReadInt(word);
    if (!number || *number < least || *number > most)
        throw std::invalid_argument(Format("{0} is no number from {1} to {2}", word, least, most));
    return static_cast<int>(*number);
}

Call& AccountNamed(Transaction& transaction, std::string_view word) {
    const int64_t idx = pd_Common::GetTypedUID(word).value_or(ReadInt(word).value_or(0));
    Call* call = transaction.Open(idx);
    if (!call) throw std::invalid_argument(Format("There is no account {0}", word));
    return *call;
}

void Gift(Call& call, const Words& words) {
    const pe_ItemType kind = ValueOf<pe_ItemType>(words[2], true).value_or(pe_ItemType::None);
    const int most = kind == pe_ItemType::Chest ? MostGiftChests : LargestGift;
    SendHostGift(call, Item(kind, words.size() > 3 ? std::string(words[3]) : "0",
                            words.size() > 4 ? NumberIn(words[4], 1, most) : 1));
}

void Ban(Call& call, const Words& words) {
    call.account.access.bannedUntil = call.now + TimeSpan::Days(NumberIn(words[2], 0, LongestBanDays));
    if (!call.IsBanned()) return;
    const int64_t room = call.account.runningMatch ? call.account.runningMatch->room : 0;
    call.transaction.AfterCommit([&server = call.transaction.server, idx = call.account.idx, room] {
        if (Connection* connection = server.ConnectionOf(idx)) connection->Dismiss(pe_DisconnectType::Invalid);
        server.Matches().Dismiss(room, idx, "The account is banned");
    });
}

}  // namespace

std::string RunHostCommand(GameServer& server, std::string_view line) {
    Words words = Split(Trim(line), ' ');
    std::erase(words, "");
    if (words.size() < 3 || (words[0] != "gift" && words[0] != "ban")) return HostCommandList;
    try {
        server.Transact([&](Transaction& transaction) {
            (words[0] == "gift" ? Gift : Ban)(AccountNamed(transaction, words[1]), words);
        });
        return "done\n";
    } catch (const std::exception& e) {
        return Format("{0}\n", e.what());
    }
}

}  // namespace Server
