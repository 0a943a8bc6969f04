#include "tests/Script/Peer/RelayMatch.h"

#include "server/GameServer.h"
#include "server/Matches/Relay.h"

using PacketData::eGameMode;

namespace {

constexpr LinkQuality Perfect, Usual{.delay = 0.05, .jitter = 0.02}, Bad{.delay = 0.15, .jitter = 0.1, .stalls = true};

void ExpectNoRepair(RelayMatch& match) {
    const auto& tally = match.server.Game().Matches().Tally();
    EXPECT_EQ(tally.repairs, 0) << tally.lastRepair;
    EXPECT_EQ(tally.malformed, 0) << tally.lastMalformed;
}

void ExpectAgreement(eGameMode mode, uint64_t seed, LinkQuality link) {
    SCOPED_TRACE(Format("{0}, seed {1}, delay {2}", mode, seed, link.delay));
    RelayMatch match(2, seed, link);
    match.Search(mode);
    ASSERT_TRUE(match.PlayToLobby());
    const RelayClient &first = *match.clients[0], &second = *match.clients[1];
    ExpectNoRepair(match);
    EXPECT_FALSE(first.finalScore.empty());
    EXPECT_EQ(first.finalScore, second.finalScore);
    EXPECT_EQ(first.meetings, second.meetings);
}

}  // namespace

TEST(OverTheRelay, APlayerAloneMeetsTheComputerAndReturnsToTheLobby) {
    RelayMatch match(1, 1, Usual);
    match.Search(eGameMode::PvP);
    ASSERT_TRUE(match.PlayToLobby());
    ExpectNoRepair(match);
    EXPECT_FALSE(match.clients[0]->finalScore.empty());
}

TEST(OverTheRelay, TwoClientsAgreeBeforeEveryPitch) {
    ExpectAgreement(eGameMode::PvP, 1, Perfect);
    ExpectAgreement(eGameMode::PvP, 2, Usual);
    ExpectAgreement(eGameMode::PvP, 3, Bad);
}

TEST(OverTheRelay, APlayerWhoseLinkIsCutComesBackIntoTheMatch) {
    RelayMatch match(2, 4, Usual);
    match.Search(eGameMode::PvP);
    RelayClient &first = *match.clients[0], &second = *match.clients[1];
    ASSERT_TRUE(match.Until([&] { return first.meetings.size() > 2 && first.lastStep == "Pitching"; }, 300));
    first.host->Cut();
    ASSERT_TRUE(match.PlayToLobby());
    EXPECT_GE(first.holds, 1);
    EXPECT_EQ(first.meetings.back(), second.meetings.back());
    EXPECT_EQ(first.finalScore, second.finalScore);
}

// Run by hand: many seeds on each kind of link.
TEST(OverTheRelay, DISABLED_ManySeeds) {
    for (uint64_t seed = 10; seed < 16; ++seed)
        for (const LinkQuality& link : {Perfect, Usual, Bad}) ExpectAgreement(eGameMode::PvP, seed, link);
}
