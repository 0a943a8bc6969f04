/*
 * Checks that OpenAddress refuses other schemes, a blank inside and an empty text but takes HTTPS
 * in capitals, and that the id keeps its 36 characters.
 */
#include "engine/app/Machine.h"
#include "tests/Test.h"

TEST(Machine, OpensOnlySafeAddresses) {
    TestGame game;
    game.errorsWanted = true;
    for (const char* address :
         {"http://example.com", "file:///etc/passwd", "https://a b", "", "javascript:alert(1)", "-https://"})
        EXPECT_FALSE(TheMachine().OpenAddress(address)) << address;
    EXPECT_TRUE(TheMachine().OpenAddress("HTTPS://example.com/?a=b&c"));
    EXPECT_EQ(TheMachine().Id().size(), 36u);
    EXPECT_EQ(TheMachine().Id(), TheMachine().Id());
}
