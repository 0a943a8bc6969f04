#pragma once
// Content made of a few texts, for one test.
#include <fstream>
#include <map>

#include "tests/Test.h"

namespace engine {

class FilesOf {
public:
    explicit FilesOf(const std::map<std::string, std::string>& files)
        : m_folder(std::filesystem::temp_directory_path() / ("content-" + NewGuid().Text())) {
        for (const auto& [name, text] : files) {
            std::filesystem::create_directories((m_folder / name).parent_path());
            std::ofstream(m_folder / name, std::ios::binary) << text;
        }
        content = std::make_shared<const Content>(std::vector{m_folder});
    }
    ~FilesOf() { std::filesystem::remove_all(m_folder); }
    std::shared_ptr<const Content> content;

private:
    std::filesystem::path m_folder;
};

}  // namespace engine
