#include "engine/render/Fonts.h"

#include <SDL_ttf.h>

#include <boost/interprocess/file_mapping.hpp>
#include <boost/interprocess/mapped_region.hpp>
#include <mutex>

#include "engine/base/Log.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/data/Sheet.h"

namespace engine {
namespace {

constexpr int MeasureSize = 100;  // pixels: widths at other sizes follow in proportion
constexpr size_t MostWidths = 20000;

// The library keeps state of its own, shared by all running games.
std::mutex& LibraryLock() {
    static std::mutex lock;
    return lock;
}

bool IsIdeograph(char32_t c) {
    return (c >= 0x3040 && c <= 0x30ff) || (c >= 0x3400 && c <= 0x9fff) || (c >= 0xf900 && c <= 0xfaff);
}
bool MayNotStart(char32_t c) {
    return std::u32string_view(U"、。，．！？）」』】〉》・ー,.!?:;)").find(c) != std::u32string_view::npos;
}

}  // namespace

struct Fonts::File {
    std::string path;
    int index = 0, size = 0;
    boost::interprocess::mapped_region bytes;  // mapped, since the library reads a few bytes here and there
    TTF_Font *drawn = nullptr, *measured = nullptr;

    TTF_Font* Open(int pixels) const {
        SDL_RWops* source = SDL_RWFromConstMem(bytes.get_address(), static_cast<int>(bytes.get_size()));
        TTF_Font* font = TTF_OpenFontIndexRW(source, 1, pixels, index);
        if (font) TTF_SetFontHinting(font, TTF_HINTING_LIGHT_SUBPIXEL);
        return font;
    }
    TTF_Font* OfSize(int pixels) {
        if (pixels == MeasureSize) return measured;
        if (!drawn) {
            drawn = Open(pixels);
        } else if (size != pixels) {
            TTF_SetFontSize(drawn, pixels);
        }
        size = pixels;
        return drawn ? drawn : measured;
    }
    ~File() {
        if (drawn) TTF_CloseFont(drawn);
        if (measured) TTF_CloseFont(measured);
    }
};

struct Fonts::Run {
    File* file;
    std::string text;
};

Fonts& TheFonts() { return Runtime::Current().Service<Fonts>(); }

Fonts::Fonts() {
    std::lock_guard lock(LibraryLock());
    if (TTF_Init() != 0) LogError(std::string("Fonts can't be used: ") + TTF_GetError());
}

Fonts::~Fonts() {
    std::lock_guard lock(LibraryLock());
    m_files.clear();
    TTF_Quit();  // counted by the library
}

Fonts::File* Fonts::Open(const std::string& path, int index) {
    for (const auto& f : m_files)
        if (f->path == path && f->index == index) return f.get();
    auto file = std::make_unique<File>();
    file->path = path;
    file->index = index;
    try {
        using namespace boost::interprocess;
        file->bytes = mapped_region(file_mapping(path.c_str(), read_only), read_only);
        file->measured = file->Open(MeasureSize);
    } catch (const boost::interprocess::interprocess_exception&) {  // reported below
    }
    if (!file->measured) {
        LogOnce(Level::Warning, "Font " + path + " can't be opened");
        return nullptr;
    }
    return m_files.emplace_back(std::move(file)).get();
}

bool Fonts::OpenNext(FileList& list) {
    while (!list.closed.empty()) {
        const auto [path, index] = std::move(list.closed.back());
        list.closed.pop_back();
        File* file = Open(path, index);
        if (!file) continue;
        list.open.push_back(file);
        return true;
    }
    return false;
}

// Rows of Fonts.tsv: face, language (or * for all), file, number of the face in the file. The first font that has a
// letter draws it. The others stay closed until a letter needs them, since opening a font with ideographs takes long.
Fonts::FileList& Fonts::Files(Face face) {
    static constexpr std::string_view names[] = {"Display", "Shout", "Text", "Bold"};
    const std::string_view name = names[static_cast<size_t>(face)];
    FileList& list = m_lists[std::string(name) + "/" + language];
    if (!list.open.empty()) return list;
    const Sheet sheet(Runtime::Current().GetContent(), "Fonts.tsv");
    for (const bool own : {true, false})  // the language's own forms go before the others', behind the Latin letters
        for (const Sheet::Row& row : sheet) {
            const bool isOwn = row.Text("Language") == "*" || row.Text("Language") == language;
            if (row.Text("Face") != name || own != isOwn) continue;
            list.closed.emplace_back(row.Text("File"), row.Int("Index"));
        }
    std::reverse(list.closed.begin(), list.closed.end());
    if (!OpenNext(list)) LogOnce(Level::Error, "No font for " + std::string(name));
    return list;
}

std::vector<Fonts::Run> Fonts::Runs(std::string_view text, Face face) {
    std::vector<Run> runs;
    FileList& files = Files(face);
    if (files.open.empty()) return runs;
    for (char32_t letter : Decode(text)) {
        const CharKind kind = KindOf(letter);
        File* file = nullptr;
        const bool joins = kind == CharKind::Space || kind == CharKind::Mark || letter == 0x200d || letter == 0x200c;
        if (joins && !runs.empty()) file = runs.back().file;
        for (size_t i = 0; !file && (i < files.open.size() || OpenNext(files)); ++i)
            if (TTF_GlyphIsProvided32(files.open[i]->measured, letter)) file = files.open[i];
        if (!file) file = files.open.front();
        if (runs.empty() || runs.back().file != file) runs.push_back({file, {}});
        runs.back().text += Encode(letter);
    }
    return runs;
}

float Fonts::Width(std::string_view text, Face face, float size) {
    if (text.empty()) return 0;
    std::string key(1, static_cast<char>('0' + static_cast<int>(face)));
    key += text;
    if (auto known = m_widths.find(key); known != m_widths.end()) return known->second * size;
    std::lock_guard lock(LibraryLock());
    int sum = 0;
    for (const Run& run : Runs(text, face)) {
        int width = 0;
        TTF_SizeUTF8(run.file->measured, run.text.c_str(), &width, nullptr);
        sum += width;
    }
    if (m_widths.size() > MostWidths) m_widths.clear();
    const float part = static_cast<float>(sum) / MeasureSize;
    m_widths.emplace(std::move(key), part);
    return part * size;
}

float Fonts::CapHeight(Face face, float size) {
    std::lock_guard lock(LibraryLock());
    const auto& files = Files(face).open;
    int top = 0;
    if (files.empty() || TTF_GlyphMetrics(files.front()->measured, 'H', nullptr, nullptr, nullptr, &top, nullptr) != 0)
        return 0.7f * size;
    return static_cast<float>(top) / MeasureSize * size;
}

std::vector<std::string> Fonts::Wrap(std::string_view text, Face face, float size, float width) {
    std::vector<std::string> lines;
    for (std::string_view paragraph : Split(text, '\n')) {
        const std::u32string letters = Decode(paragraph);
        size_t start = 0, fits = 0;  // the line so far; where it may end
        for (size_t i = 0; i < letters.size(); ++i) {
            const bool end = i + 1 == letters.size();
            const bool mayEnd =
                end || letters[i + 1] == U' ' ||
                ((IsIdeograph(letters[i]) || IsIdeograph(letters[i + 1])) && !MayNotStart(letters[i + 1]));
            if (!mayEnd) continue;
            if (fits > start &&
                Width(Encode(std::u32string_view(letters).substr(start, i + 1 - start)), face, size) > width) {
                lines.push_back(Encode(std::u32string_view(letters).substr(start, fits - start)));
                start = fits;
                while (start < letters.size() && letters[start] == U' ') ++start;
            }
            fits = i + 1;
        }
        lines.push_back(Encode(std::u32string_view(letters).substr(std::min(start, letters.size()))));
    }
    return lines;
}

namespace {

// From the upper edge of a text's surface to its baseline. A letter that is higher than the font's ascent, such as "Å",
// needs more.
int Ascent(TTF_Font* font, std::string_view text) {
    int ascent = TTF_FontAscent(font);
    for (char32_t letter : Decode(text)) {
        int top = 0;
        if (TTF_GlyphMetrics32(font, letter, nullptr, nullptr, nullptr, &top, nullptr) == 0)
            ascent = std::max(ascent, top);
    }
    return ascent;
}

}  // namespace

Fonts::Picture Fonts::Draw(std::string_view text, Face face, int pixels, int outline) {
    struct Part {
        SDL_Surface* surface;
        int x, ascent;
    };
    std::lock_guard lock(LibraryLock());
    std::vector<Part> parts;
    Picture picture;
    int x = 0, above = 0, below = 0;
    for (const Run& run : Runs(text, face)) {
        TTF_Font* font = run.file->OfSize(pixels);
        if (!font) continue;
        TTF_SetFontOutline(font, outline);
        SDL_Surface* surface = TTF_RenderUTF8_Blended(font, run.text.c_str(), SDL_Color{255, 255, 255, 255});
        TTF_SetFontOutline(font, 0);
        if (!surface) continue;
        int advance = 0;
        TTF_SizeUTF8(font, run.text.c_str(), &advance, nullptr);
        const int ascent = Ascent(font, run.text) + outline;
        parts.push_back({surface, x, ascent});
        above = std::max(above, ascent);
        below = std::max(below, surface->h - ascent);
        picture.width = std::max(picture.width, x + surface->w);
        x += advance;
    }
    picture.height = above + below;
    picture.left = static_cast<float>(outline);
    picture.baseline = static_cast<float>(above);
    picture.cover.resize(static_cast<size_t>(picture.width) * static_cast<size_t>(picture.height));
    for (const Part& part : parts) {
        for (int y = 0; y < part.surface->h; ++y) {
            const auto* from = reinterpret_cast<const uint32_t*>(static_cast<const char*>(part.surface->pixels) +
                                                                 static_cast<std::ptrdiff_t>(y) * part.surface->pitch);
            uint8_t* to = &picture.cover[static_cast<size_t>((y + above - part.ascent) * picture.width + part.x)];
            for (int k = 0; k < part.surface->w; ++k) to[k] = std::max(to[k], static_cast<uint8_t>(from[k] >> 24));
        }
        SDL_FreeSurface(part.surface);
    }
    return picture;
}

}  // namespace engine
