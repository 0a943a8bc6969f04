// The console's page of server commands: the tree that the server offers, one level at a time.
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/DevTools/Console/DebugConsole.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Records/Cheats.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "engine/ui/Label.h"

using namespace PacketData;
using namespace Tcp::Session::Game;

namespace {

// Titles of game content are keys of its texts.
std::string TitleOf(const pd_CheatInfoBase& node) {
    return KFSLocalization::GetInfo(node.title) ? KFSLocalization::Get(node.title) : node.title;
}

// Renews what the command has changed behind the client's back.
void Follow(pe_CheatMoveTo moveTo) {
    if (moveTo == pe_CheatMoveTo::Login) KXUtil::MoveToLogin();
    if (moveTo == pe_CheatMoveTo::Reconnect) ServerInfo::ServerGame()->SimulateLoss("A server command");
}

}  // namespace

void DebugConsole::ShowServer() {
    if (!ServerInfo::CanSend() || !GameConfig::IsDevOption())
        return ShowEntries("Server: commands need a server with its developer option", {});
    ShowEntries("Server", {});
    ServerInfo::C2S_SendSession(
        RequestCheatInfo(),
        {.owner = this, .show = [this](const RequestCheatInfoAck& answer) {
             DevEntries entries;
             for (const auto& category : answer.cheats)
                 for (const auto& command : category->commands)
                     entries.push_back(DevEntry::Command(
                         Format("{0}: {1}", TitleOf(*category), TitleOf(*command)),
                         [this, command, path = Path{category->name, command->name}] { Choose(command, path); }));
             ShowEntries("Server", std::move(entries));
         }});
}

void DebugConsole::Choose(const Command& command, const Path& path) {
    if (command->CanExecute()) return Execute(command, path);
    if (!command->RequestParam) return ShowParams(command, path, command->param_list);
    RequestCheatParamInfo request;
    request.executes = path;
    ServerInfo::C2S_SendSession(request,
                                {.owner = this, .show = [this, command, path](const RequestCheatParamInfoAck& answer) {
                                     ShowParams(command, path, answer.param_list);
                                 }});
}

void DebugConsole::ShowParams(const Command& command, const Path& path, const Params& params) {
    DevEntries entries;
    for (const auto& param : params) {
        Path longer = path;
        longer.push_back(param->name);
        entries.push_back(DevEntry::Command(TitleOf(*param), [this, command, param, longer] {
            if (param->CanExecute()) Execute(command, longer);
            else ShowParams(command, longer, param->param_list);
        }));
    }
    ShowEntries(Format("Server: {0}", Join(path, " / ")), std::move(entries));
}

void DebugConsole::Execute(const Command& command, const Path& path) {
    Cheat request;
    request.executes = path;
    ServerInfo::C2S_SendSession(request, {.owner = this, .show = [this, command, path](const CheatAck& answer) {
                                              heading->SetText(Format("Server: {0}: {1}", Join(path, " / "),
                                                                      answer.success ? "done" : answer.error));
                                              if (answer.success) Follow(command->MoveTo);
                                          }});
}
