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
struct S2C_BettingPointNotify;
}  // namespace Tcp::PVP
namespace PacketData {
struct pd_PlayerRecordInfo;
}

struct PanelFacts {
    struct Substitution {
        Ref<KXActor> pOutgoing, pIncoming;
        std::shared_ptr<const PacketData::pd_PlayerRecordInfo> record;  // of the one who comes in; or none
    };
    enum class SubstitutionRequest { None, Asked, Reserved };  // Reserved: it is granted before the next pitch
    struct OpponentAway {
        int seconds = 0;
        bool mayClaim = false;  // the order ClaimWin now gives the user the match
    };
    struct Emoji {
        int slot = 0;
        int count = 0;  // rises with each one, so that a panel notices the same emoji twice
    };

    void SetPvPWait(bool on, std::string text = {}, ePvPWaitType type = ePvPWaitType::None) {
        eWait = on ? type : ePvPWaitType::None;
        strWait = on ? std::move(text) : std::string();
    }

    ePvPWaitType eWait = ePvPWaitType::None;  // None: the match waits for nobody
    std::string strWait;
    std::shared_ptr<const Tcp::PVP::EnterPitcherAck> pEnterPitcher;  // the record of the player who walks up
    std::shared_ptr<const Tcp::PVP::EnterHitterAck> pEnterHitter;
    std::shared_ptr<const Tcp::PVP::EndInningAck> pEndInning;
    std::shared_ptr<const Tcp::PVP::EndGameAck> pEndGame;
    std::optional<Substitution> cSubstitution;  // the one that is being shown

    std::optional<float> pitchSecondsLeft;     // while the user chooses his pitch
    std::optional<OpponentAway> opponentAway;  // in friendly and ranked matches, which wait for him
    bool opponentGaveUp = false;               // ranked: the match ends in a moment
    float userPing = 0, opponentPing = 0;      // seconds; friendly and ranked matches only
    Emoji userEmoji, opponentEmoji;

    // ---- ranked matches
    std::shared_ptr<const Tcp::PVP::S2C_BettingPointNotify> betting;  // the latest state of the bets
    bool betAsked = false;                                            // the user's bet is not answered yet
    SubstitutionRequest substitutionRequest = SubstitutionRequest::None;
};
