#include "engine/app/Machine.h"
#include "engine/app/Options.h"
#include "tests/Test.h"

TEST(Machine, OpensOnlySafeAddresses) {
    TestGame game;
    for (const char* address :
         {"http://example.com", "file:///etc/passwd", "https://a b", "", "javascript:alert(1)", "-https://"})
        EXPECT_FALSE(TheMachine().OpenAddress(address)) << address;
    EXPECT_TRUE(TheMachine().OpenAddress("HTTPS://example.com/?a=b&c"));
    EXPECT_EQ(TheMachine().Id().size(), 36u);
    EXPECT_EQ(TheMachine().Id(), TheMachine().Id());
}

TEST(Options, SayWhatIsWrong) {
    const std::pair<std::vector<std::string>, std::string> cases[] = {
        {{"--wide"}, "There is no option --wide."},
        {{"--headless", "7"}, "There is no option 7."},
        {{"--frames"}, "--frames needs a value"},
        {{"--frames", "0"}, "--frames can't take \"0\""},
        {{"--innings", "10"}, "--innings can't take \"10\""},
        {{"--size", "1280"}, "--size can't take \"1280\""}};
    for (const auto& [arguments, why] : cases) {
        std::string message;
        EXPECT_FALSE(ReadOptions(arguments, message));
        EXPECT_TRUE(message.starts_with(why)) << message;
        EXPECT_NE(message.find("--headless "), std::string::npos);  // the list follows
    }
    std::string message;
    const auto options = ReadOptions({"--headless", "--size", "640x360", "--seed", "9"}, message);
    ASSERT_TRUE(options) << message;
    EXPECT_TRUE(options->headless && options->width == 640 && options->height == 360 && options->seed == 9);
}
