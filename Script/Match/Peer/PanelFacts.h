#pragma once
// What the panels of a two-player match show. Steps and message handlers write it, and panels read it; no step calls a
// panel. A step stores an answer through KXBaseGameStep::InThisVisit, and clears it when it is no longer to be shown.
#include "Script/Framework/Enums/PvP.h"
#include "Script/Game.h"

class KXActor;
namespace Tcp::PVP {
struct EndGameAck;
struct EndInningAck;
struct EnterHitterAck;
struct EnterPitcherAck;
}  // namespace Tcp::PVP

struct PanelFacts {
    struct Substitution {
        Ref<KXActor> pLeaves, pComesIn;
    };

    void SetPvPWait(bool bOn, std::string strText = {}, ePvPWaitType eType = ePvPWaitType::None) {
        eWait = bOn ? eType : ePvPWaitType::None;
        strWait = bOn ? std::move(strText) : std::string();
    }

    ePvPWaitType eWait = ePvPWaitType::None;  // None: the match waits for nobody
    std::string strWait;
    std::shared_ptr<const Tcp::PVP::EnterPitcherAck> pEnterPitcher;  // the record of the player who walks up
    std::shared_ptr<const Tcp::PVP::EnterHitterAck> pEnterHitter;
    std::shared_ptr<const Tcp::PVP::EndInningAck> pEndInning;
    std::shared_ptr<const Tcp::PVP::EndGameAck> pEndGame;
    std::optional<Substitution> cSubstitution;  // the one that is being shown
};
