#pragma once
// Brings players together: by a queue for each mode, by the code of a friendly room, or with the computer when nobody
// else comes. Nothing of this is stored; a search lasts as long as its connection.
#include "Script/Records/Account.h"
#include "server/Matches/MatchMode.h"

namespace Server {

class GameServer;

class Matchmaker {
public:
    enum class Invitation { Open, Unknown, Cancelled };
    using Pings = std::vector<std::shared_ptr<pd_ServerInfo>>;
    struct FriendlyRoom {
        std::string code;
        int64_t host;
        const MatchMode* mode;
        double endsAt, hostSeenAt;  // on the transport's clock
        Pings hostsPings;
        std::optional<int64_t> guest{};
        bool cancelled = false;  // kept, to tell a late guest so
        std::optional<SharedMatch> shared{};
    };

    explicit Matchmaker(GameServer& server) : m_server(server) {}

    // An account waits for one thing at a time: these three end what it waited for before.
    void Search(int64_t account, const MatchMode& mode);
    void PlayComputer(int64_t account, eAIMatchPickHomeAway side);  // in the mode of its search, else for trophies
    std::string OpenFriendlyRoom(int64_t host, const MatchMode& mode, Pings pings);  // returns its code

    bool IsSearching(int64_t account) const;
    bool CancelSearch(int64_t account);  // false when there was none
    Invitation JoinFriendlyRoom(int64_t guest, const std::string& code);
    bool CloseFriendlyRoom(int64_t host);       // false when he had none open
    FriendlyRoom* WaitingRoomOf(int64_t host);  // or none
    // The next step removes the entry from its club's feed, unless its match has been played to the end.
    void WithdrawFromFeed(SharedMatch shared) { m_withdrawn.push_back(shared); }

    // Makes the rooms that are due and tells their players. No transaction may be open.
    void Step();

private:
    struct Searcher {
        int64_t account;
        const MatchMode* mode;
        double computerAt;  // from when on the computer will do
        std::optional<Side> side;
    };

    void PairSearchers();
    void StartFriendlyMatches();
    // With one player, against the computer. Returns those who may not play; a room is made only when there are none.
    std::vector<int64_t> StartMatch(const MatchMode& mode, const std::vector<int64_t>& players,
                                    std::optional<Side> firstPlayersSide, std::optional<SharedMatch> shared = {});
    void CancelWithdrawn();
    void TellCancelled(int64_t account);

    GameServer& m_server;
    std::vector<Searcher> m_searchers;  // the longest waiting first
    std::vector<FriendlyRoom> m_friendlyRooms;
    std::vector<SharedMatch> m_withdrawn;
};

}  // namespace Server
