/*
 * Runs the registered tests and builds, on first request, the one content that test games share by
 * default.
 */
#include "tests/Test.h"

std::shared_ptr<const Content> engine::TestContent() {
    static const auto content =
        std::make_shared<const Content>(std::vector<std::filesystem::path>{BUILT_CONTENT, CONTENT});
    return content;
}

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    ShowLog(Level::Assertion);
    return RUN_ALL_TESTS();
}
