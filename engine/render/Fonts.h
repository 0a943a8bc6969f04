#pragma once
// Shaped text in every script the game speaks. Widths are the same with and without a window.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Files.h"
#include "engine/base/Math.h"

namespace engine {

enum class Face : uint8_t { Display, Shout, Text, Bold };  // titles, buttons, names, numbers; shouts; sentences

class Fonts {
public:
    Fonts();
    ~Fonts();

    // Sizes are those of the letters' square, in any unit; the answer has the same.
    float Width(std::string_view text, Face face, float size);
    float CapHeight(Face face, float size);
    // Lines that fit: broken at blanks, between ideographs, and where the text breaks itself.
    std::vector<std::string> Wrap(std::string_view text, Face face, float size, float width);

    // One line drawn in white, for a given size in pixels.
    struct Picture {
        int width = 0, height = 0;
        float left = 0, baseline = 0;  // where the text's start and its baseline lie in the picture
        std::vector<uint8_t> cover;    // 0 to 255 a pixel
    };
    Picture Draw(std::string_view text, Face face, int pixels, int outline = 0);

    std::string language = "English";  // of the texts, as Fonts.tsv names it: picks the form of ideographs

private:
    struct File;
    struct Run;
    struct FileList {
        std::vector<File*> open;
        std::vector<std::pair<std::string, int>> closed;  // path and index; the next one is last
    };
    File* Open(const std::string& path, int index);
    bool OpenNext(FileList& list);
    FileList& Files(Face face);
    std::vector<Run> Runs(std::string_view text, Face face);

    std::vector<std::unique_ptr<File>> m_files;
    std::unordered_map<std::string, FileList> m_lists;  // by face and language
    std::unordered_map<std::string, float> m_widths;    // at the size of measuring
};

Fonts& TheFonts();

}  // namespace engine
