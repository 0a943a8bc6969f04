/*
 * Writes each text under its relative name into a temporary folder and builds a Content over that
 * folder, ready to be given to a TestGame.
 */
#pragma once
// Content made of a few texts, for one test.
#include <fstream>
#include <map>

#include "tests/TemporaryFolder.h"
#include "tests/Test.h"

namespace engine {

class FilesOf {
public:
    explicit FilesOf(const std::map<std::string, std::string>& files) {
        for (const auto& [name, text] : files) {
            std::filesystem::create_directories((m_folder.path / name).parent_path());
            // Binary mode keeps line ends as given; the unnamed stream closes here, before Content
            // is made.
            std::ofstream(m_folder.path / name, std::ios::binary) << text;
        }
        content = std::make_shared<const Content>(std::vector{m_folder.path});
    }

    std::shared_ptr<const Content> content;

private:
    const TemporaryFolder m_folder;
};

}  // namespace engine
