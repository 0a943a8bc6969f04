/*
 * Checks how command-line words become start options, and that the commands in the readme name
 * options that exist. Both tests pass the Table() of a fresh StartOptions on: ReadOptions fills
 * the options and returns a message, empty when it took everything, while OptionList returns the
 * text that lists the options.
 */
#include <regex>

#include "Script/App/StartOptions.h"
#include "tests/Test.h"

TEST(Options, SayWhatIsWrong) {
    const std::pair<std::vector<std::string>, std::string> cases[] = {
        {{"--wide"}, "There is no option --wide."},
        {{"--headless", "7"}, "There is no option 7."},
        {{"--frames"}, "--frames needs a value"},
        {{"--frames", "0"}, "--frames can't take \"0\""},
        {{"--innings", "10"}, "--innings can't take \"10\""},
        {{"--size", "1280"}, "--size can't take \"1280\""}};
    for (const auto& [arguments, why] : cases) {
        StartOptions options;
        const std::string message = ReadOptions(options.Table(), arguments);
        EXPECT_TRUE(message.starts_with(why)) << message;
        EXPECT_NE(message.find("--headless "), std::string::npos);  // the list follows
    }
    StartOptions options;
    EXPECT_EQ(ReadOptions(options.Table(), {"--headless", "--size", "640x360", "--seed", "9"}), "");
    EXPECT_TRUE(options.headless && options.width == 640 && options.height == 360 && options.seed == 9);
}

TEST(Options, AllThatTheReadmeShowsExist) {
    const auto readme = ReadFile(std::filesystem::path(README));
    ASSERT_TRUE(readme);
    const std::string text(AsText(*readme));
    // Group 1 keeps the blank before each word: "./play --seed 9" gives " --seed 9".
    const std::regex command(R"(\./play((?: [^ `\n]+)*))");  // ends at a backtick, two blanks or the line's end
    int commands = 0;
    for (std::sregex_iterator match(text.begin(), text.end(), command), end; match != end; ++match, ++commands) {
        const std::string line = (*match)[1];
        StartOptions options;
        const std::string help = OptionList(options.Table());
        // The blanks around the word make it match as a whole, so --frame wouldn't pass for
        // --frames.
        for (std::string_view word : Split(line, ' '))
            if (word.starts_with("--")) EXPECT_NE(help.find(Format("  {0} ", word)), help.npos) << "./play" << line;
    }
    // Without this, a readme in which nothing matches would pass.
    EXPECT_GT(commands, 0);
}
