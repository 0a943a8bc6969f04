#include "Script/Match/Peer/PacketLog.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Play.h"

using namespace Tcp::PVP;

namespace PacketLog {

namespace {

template<class M> const M* As(const Record& message) { return dynamic_cast<const M*>(&message); }

// The type's name without its namespace and without the prefix that tells its direction.
std::string ShortName(const Record& message) {
    constexpr size_t Prefix = std::string_view("C2C_").size();
    const std::string fullName = FullName(typeid(message));
    return fullName.substr(fullName.find_last_of(".:") + 1 + Prefix);
}

std::string FielderTargets(const C2C_DefenderTargetPos& message) {
    std::string text;
    for (const auto& target : message.list)
        if (const KXActor* fielder =
                Single::GameState() ? Single::Engine()->GetActorToDefender(target->iSeqId, true) : nullptr)
            text +=
                Format("/{0}/{1}/{2}", fielder->Info()->strPlayerName(), target->vTargetPos.x, target->vTargetPos.z);
    return text;
}

std::string Details(const Record& message) {
    const auto mode = [](bool isSingle) { return std::string("/SingleMode:") + (isSingle ? "True" : "False"); };
    if (const auto* ready = As<C2S_InplayReady>(message)) return mode(ready->SingleMode);
    if (const auto* ready = As<S2C_InplayReady>(message)) return mode(ready->SingleMode);
    if (const auto* entered = As<C2C_CurrentGameStep>(message)) return Format("/{0}", entered->eStep);
    if (const auto* targets = As<C2C_DefenderTargetPos>(message)) return FielderTargets(*targets);
    if (const auto* change = As<C2C_ChangeCatcher>(message)) return Format("/{0}", change->eDefender);
    if (const auto* route = As<C2C_RenewDest>(message))
        return Format("/{0}/{1}/{2}", route->iPass, route->eNext, route->eDest);
    if (const auto* thrown = As<C2C_ThrowInfo>(message); thrown && thrown->ThrowInfo)
        return Format("/{0}/{1}", thrown->ThrowInfo->m_eThrowerDefPos, thrown->ThrowInfo->m_eThrowCatchDefPos);
    if (const auto* call = As<C2C_JudgeDecision>(message); call && call->pDecision)
        return Format("/{0}", call->pDecision->eDecision);
    std::string text;
    if (const auto* stops = As<C2C_FlowActionToSlowStopRunAim>(message))
        for (const auto& stop : stops->list) text += Format("/{0}", stop->eDefender);
    return text;
}

std::string Line(std::string_view direction, std::string_view colour, const Record& message) {
    const std::string text = Format("[{0}]{1}{2}{3}[-]", colour, direction, ShortName(message), Details(message));
    const auto* relayed = As<Network::TcpGroupC2C>(message);
    if (!relayed) return text;
    const int64_t tick = Single::GameState() ? Single::Engine()->m_lFixedUpdateCount : 0;
    return text + Format("/[FFFFFF]{0}[-]/[FF0000]{1}[-]/[00FFFF]{2}[-]/[FFFF00]{3}[-]", relayed->sendindex,
                         relayed->sendFiexdFrame, tick, relayed->SendPing);
}

}  // namespace

std::string Sent(const Record& message) {
    const auto* relayed = As<Network::TcpGroupC2C>(message);
    const bool isForOpponent = relayed && !Single::Login()->IsThatMe(relayed->account_idx);  // the computer plays him
    return Line("Send", isForOpponent ? "009900" : "55FF55", message);
}

std::string Received(const Record& message) { return Line("Recv", "FFFF55", message); }

}  // namespace PacketLog
