// The commands that the developer console offers (DebugConsole_Server.cpp): a tree of categories, commands and their
// parameters. A server without the developer option refuses them.
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Records/Cheats.h"
#include "Script/Records/ServerTime.h"
#include "server/Economy/Cards.h"
#include "server/Economy/Seasons.h"
#include "server/GameServer.h"
#include "server/Handlers.h"

namespace Server {
namespace {

using Param = std::shared_ptr<pd_CheatParamInfo>;
using Params = std::vector<Param>;
using Chosen = std::span<const std::string>;  // the parameters' names, of which the tree has checked each

Param Choice(std::string name, std::string title = {}, Params next = {}) {
    const Param param = std::make_shared<pd_CheatParamInfo>();
    param->title = title.empty() ? name : std::move(title);
    param->name = std::move(name);
    param->param_list = std::move(next);
    return param;
}

// ---- the commands

Params GoodsChoices(const Account&) {
    Params list;
    for (const eGoodsType type : {eGoodsType::GOLD, eGoodsType::GEM, eGoodsType::SHARD})
        list.push_back(Choice(NameOf(type), {}, {Choice("100"), Choice("1000"), Choice("100000")}));
    return list;
}
void GiveGoods(Call& call, Chosen chosen) {
    call.Grant({Item(ValueOf<eGoodsType>(chosen[0]).value(), ReadInt(chosen[1]).value())});
}

Params TrophyChoices(const Account&) {
    Params list;
    for (const auto& league : Table<LeagueInfoTable>().Get_LeagueInfoList())
        list.push_back(
            Choice(std::to_string(league.CutLine), Format("{0} (league {1})", league.CutLine, league.LeagueIDN)));
    return list;
}
void SetTrophies(Call& call, Chosen chosen) {
    call.account.match.elo_point = static_cast<int32_t>(ReadInt(chosen[0]).value());
}

Params CardChoices(const Account& account) {
    Params levels;
    for (int level = 1; level <= TopCardLevel; ++level) levels.push_back(Choice(std::to_string(level)));
    Params list;
    for (const OwnedCard& card : account.cards)
        list.push_back(Choice(std::to_string(card.seq), CardRow(card.idn).PlayerName, levels));
    return list;
}
void SetCardLevel(Call& call, Chosen chosen) {
    OwnCard(call.account, ReadInt(chosen[0]).value()).level = static_cast<int32_t>(ReadInt(chosen[1]).value());
}

Params ClockChoices(const Account&) {
    return {Choice("1", "1 hour"), Choice("24", "1 day"), Choice("168", "1 week"), Choice("720", "30 days")};
}
void MoveClock(Call& call, Chosen hours) {
    const DateTime time = call.now + TimeSpan::Hours(static_cast<double>(ReadInt(hours[0]).value()));
    SeasonAt(time);  // throws when none runs then
    call.transaction.AfterCommit([time] { ServerClock::Instance().Set(time); });
}

struct Command {
    const char *category, *name;
    pe_CheatMoveTo moveTo;  // a login is needed where a reconnection doesn't renew all that has changed
    bool isAsked;           // the client asks for the choices, since they depend on the account
    Params (*choices)(const Account&);
    void (*run)(Call&, Chosen);  // throws before it changes anything, or not at all
};
constexpr Command Commands[] = {
    {"Account", "Goods", pe_CheatMoveTo::Reconnect, false, GoodsChoices, GiveGoods},
    {"Account", "Trophies", pe_CheatMoveTo::Login, false, TrophyChoices, SetTrophies},
    {"Account", "Card level", pe_CheatMoveTo::Reconnect, true, CardChoices, SetCardLevel},
    {"Server", "Clock forward", pe_CheatMoveTo::Login, false, ClockChoices, MoveClock},
};

// ---- the requests

void RequireDeveloper(const Exchange& exchange) {
    if (!exchange.IsDeveloper()) throw Bad("Server commands are off");
}

// The command that a path begins with: category, command, parameters.
const Command& CommandAt(const std::vector<std::string>& path) {
    for (const Command& command : Commands)
        if (path.size() >= 2 && path[0] == command.category && path[1] == command.name) return command;
    throw Bad("There is no such command");
}

Chosen ParamsOf(const std::vector<std::string>& path) { return Chosen(path).subspan(2); }

// The last of the chosen parameters, with the choices that follow it. Refuses one that isn't offered.
Param ParamAt(const Command& command, const Account& account, Chosen chosen) {
    Param param = Choice(command.name, {}, command.choices(account));
    for (const std::string& name : chosen) {
        param = std::static_pointer_cast<pd_CheatParamInfo>(param->Select(name));
        if (!param) throw Bad(Format("{0} doesn't take {1}", command.name, name));
    }
    return param;
}

RequestCheatInfoAck Handle(Exchange& exchange, const RequestCheatInfo&) {
    RequireDeveloper(exchange);
    RequestCheatInfoAck ack;
    for (const Command& command : Commands) {
        if (ack.cheats.empty() || ack.cheats.back()->name != command.category) {
            const auto& category = ack.cheats.emplace_back(std::make_shared<pd_CheatCategoryInfo>());
            category->name = category->title = command.category;
        }
        const auto& info = ack.cheats.back()->commands.emplace_back(std::make_shared<pd_CheatCommandInfo>());
        info->name = info->title = command.name;
        info->MoveTo = command.moveTo;
        info->RequestParam = command.isAsked;
        if (!command.isAsked) info->param_list = command.choices(exchange.Caller().account);
    }
    return ack;
}

RequestCheatParamInfoAck Handle(Exchange& exchange, const RequestCheatParamInfo& request) {
    RequireDeveloper(exchange);
    const Command& command = CommandAt(request.executes);
    RequestCheatParamInfoAck ack;
    ack.param_list = ParamAt(command, exchange.Caller().account, ParamsOf(request.executes))->param_list;
    return ack;
}

CheatAck Handle(Exchange& exchange, const Cheat& request) {
    RequireDeveloper(exchange);
    Call& call = exchange.Caller();
    CheatAck ack;
    try {
        const Command& command = CommandAt(request.executes);
        const Chosen chosen = ParamsOf(request.executes);
        if (!ParamAt(command, call.account, chosen)->CanExecute()) throw Bad("A parameter is missing");
        command.run(call, chosen);
        ack.success = true;
    } catch (const std::exception& e) {
        ack.error = e.what();
    }
    return ack;
}

}  // namespace

void AddDevCommandHandlers(HandlerTable& table) {
    table.Add<RequestCheatInfo>(Handle);
    table.Add<RequestCheatParamInfo>(Handle);
    table.Add<Cheat>(Handle);
}

}  // namespace Server
