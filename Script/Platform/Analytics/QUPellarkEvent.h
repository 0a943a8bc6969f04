#pragma once
// Answers the partner library's calls for its session and match records, and gathers the running match's data for it.
#include "Script/Platform/Analytics/PellarkBusinessLayer.h"

namespace Tcp::PVP {
struct EndGameAck;
}

namespace Platform {

class QUPellarkEvent : public Quillbar::IPellarkBusinessLayerDelegate {
public:
    void ReportInitEvent() override;        // the records ClientInit and ClientInitExtended
    void ReportClientInitEvent() override;  // the record Init
    void ReportSessionEvent(int64_t durationInSeconds) override;
    void ReportMatchEvent(const std::string& matchId, int64_t durationInSeconds) override;  // only with an end reason

    void TakeLineups();
    // Lists of card ids, as texts with or without "player_". Anything but a list is skipped.
    void RemoveFromLineups(const JsonValue& own, const JsonValue& opponents);
    void TakeResult(const Tcp::PVP::EndGameAck& ack);  // takes nothing when a side's score is missing
    void TakeAbandonment(std::string reason);
    void TakePractice();

private:
    struct LineUP {
        std::string player_id, json;
    };
    void TakeClub();

    std::string EndReason, gameMode;
    int userScore = 0, opponentScore = 0, trophies = 0, ExtraInnings = 0;
    std::vector<LineUP> Lineup, OpponentLineup;
    bool OpponentIsBot = false;
    std::optional<std::string> clubID;
};

}  // namespace Platform
