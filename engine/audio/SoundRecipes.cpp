#include "engine/audio/SoundRecipes.h"

#include <atomic>
#include <stdexcept>
#include <thread>

#include "engine/audio/SoundLayers.h"
#include "engine/base/Text.h"

namespace engine {

namespace {

constexpr int FullRate = 44100, LongRate = 22050;  // what lasts is murmur and music, without sharp sounds
constexpr float Long = 4;                          // seconds
constexpr float Highest = 0.92f, Round = 0.6f;     // sample; from where on peaks are rounded
constexpr float MostRounded = 1.7f;                // so far may a peak stand above the highest

std::vector<std::string> Cells(std::string_view line) {
    std::vector<std::string> cells;
    for (size_t at = 0; at <= line.size();) {
        size_t end = std::min(line.find('\t', at), line.size());
        cells.emplace_back(line.substr(at, end - at));
        at = end + 1;
    }
    return cells;
}

struct Row {
    std::vector<std::string> cells;
    int line;
    float Number(size_t cell, float otherwise) const {
        if (cell >= cells.size() || cells[cell].empty()) return otherwise;
        char* end = nullptr;
        float value = std::strtof(cells[cell].c_str(), &end);
        if (*end) throw std::runtime_error(Format("Sounds, line {0}: \"{1}\" is no number", line, cells[cell]));
        return value;
    }
    std::string Text(size_t cell) const { return cell < cells.size() ? cells[cell] : std::string(); }
};

// The loudest tenth of a second.
float Loudness(const SoundMix& mix) {
    size_t window = static_cast<size_t>(mix.rate) / 10;
    float most = 0;
    for (const Wave& side : mix.sides)
        for (size_t at = 0; at < side.size(); at += window / 2) {
            float sum = 0;
            for (size_t i = at; i < std::min(at + window, side.size()); ++i) sum += side[i] * side[i];
            most = std::max(most, std::sqrt(sum / static_cast<float>(window)));
        }
    return most;
}

Sound Finish(SoundMix& mix, const SoundRecipes::Recipe& recipe) {
    float peak = 1e-6f;
    for (const Wave& side : mix.sides)
        for (float value : side) peak = std::max(peak, std::abs(value));
    float gain =
        std::min(std::pow(10.0f, recipe.level / 20) / std::max(Loudness(mix), 1e-6f), MostRounded * Highest / peak);
    auto Rounded = [](float value) {
        float size = std::abs(value), room = Highest - Round;
        return size <= Round ? value : std::copysign(Round + room * std::tanh((size - Round) / room), value);
    };

    Sound sound;
    sound.name = recipe.name;
    sound.rate = mix.rate;
    sound.channels = recipe.wide ? 2 : 1;
    sound.length = static_cast<float>(mix.frames) / static_cast<float>(mix.rate);
    sound.samples.resize(mix.frames * static_cast<size_t>(sound.channels));
    size_t fade =
        recipe.loops ? 0 : std::min(mix.frames / 4, static_cast<size_t>(mix.rate) / 25);  // no click at the end
    for (size_t i = 0; i < mix.frames; ++i) {
        size_t left = mix.frames - i;
        float end = left < fade ? static_cast<float>(left) / static_cast<float>(fade) : 1;
        for (size_t c = 0; c < static_cast<size_t>(sound.channels); ++c)
            sound.samples[i * static_cast<size_t>(sound.channels) + c] =
                static_cast<int16_t>(std::lrint(Rounded(mix.sides[c][i] * gain) * end * 32767));
    }
    return sound;
}

}  // namespace

SoundRecipes::SoundRecipes(std::string_view text, const Musicians& band) : m_band(band) {
    int number = 0;
    for (size_t at = 0; at < text.size();) {
        size_t end = std::min(text.find('\n', at), text.size());
        std::string_view line = text.substr(at, end - at);
        at = end + 1;
        Row row{Cells(line), ++number};
        if (line.empty() || line[0] == '#') continue;
        if (!row.cells[0].empty()) {
            std::string how = row.Text(3);
            m_recipes.push_back({.name = row.cells[0],
                                 .seconds = row.Number(1, 0),
                                 .level = row.Number(2, -18),
                                 .beat = row.Number(4, 0.5f),
                                 .loops = how.find("loops") != std::string::npos,
                                 .wide = how.find("wide") != std::string::npos,
                                 .layers = {}});
        } else if (m_recipes.empty()) {
            throw std::runtime_error(Format("Sounds, line {0}: a layer without a sound", number));
        } else {
            m_recipes.back().layers.push_back({.kind = row.Text(1),
                                               .pitch = row.Text(4),
                                               .from = row.Number(2, 0),
                                               .length = row.Number(3, 0),
                                               .loud = row.Number(5, 1),
                                               .rise = row.Number(6, 0.004f),
                                               .fall = row.Number(7, 0),
                                               .many = row.Number(8, 0),
                                               .line = number});
        }
    }
    for (Recipe& recipe : m_recipes) {
        const Layer first = recipe.layers.empty() ? Layer() : recipe.layers.front();
        if (recipe.seconds <= 0 && first.kind == "Band") recipe.seconds = band.Seconds(first.pitch);
        if (recipe.seconds <= 0) throw std::runtime_error(Format("Sounds: how long is {0}?", recipe.name));
    }
}

std::vector<std::string> SoundRecipes::Names() const {
    std::vector<std::string> names;
    for (const Recipe& recipe : m_recipes) names.push_back(recipe.name);
    return names;
}

const SoundRecipes::Recipe* SoundRecipes::Find(std::string_view name) const {
    for (const Recipe& recipe : m_recipes)
        if (recipe.name == name) return &recipe;
    return nullptr;
}

Sound SoundRecipes::Make(std::string_view name) const {
    const Recipe* recipe = Find(name);
    if (!recipe) throw std::runtime_error(Format("Sounds: there is no recipe for {0}", name));
    SoundMix mix(*recipe, recipe->seconds > Long ? LongRate : FullRate);
    for (const Layer& layer : recipe->layers) {
        if (layer.kind == "Band") {
            mix.Add(m_band.Play(layer.pitch, mix.rate, recipe->loops), layer, layer.loud);
            continue;
        }
        if (layer.kind != "Sound") {
            mix.Add(layer);
            continue;
        }
        const Recipe* other = Find(layer.pitch);
        if (!other || other >= recipe)
            throw std::runtime_error(Format("Sounds, line {0}: no sound above has this name", layer.line));
        mix.Add(Make(layer.pitch), layer, layer.loud / std::pow(10.0f, other->level / 20));
    }
    return Finish(mix, *recipe);
}

int CookSounds(std::string_view text, const Musicians& band, const std::filesystem::path& folder) {
    SoundRecipes recipes(text, band);
    std::filesystem::create_directories(folder);
    std::vector<std::string> names = recipes.Names();  // the long ones first, so that all cores end together
    std::stable_sort(names.begin(), names.end(),
                     [&](auto& a, auto& b) { return recipes.Seconds(a) > recipes.Seconds(b); });
    std::atomic<size_t> next = 0;
    std::exception_ptr failure;
    std::mutex lock;
    auto cook = [&] {
        for (size_t i; (i = next++) < names.size();) {
            try {
                if (!WriteFile(folder / (names[i] + ".wav"), ToWav(recipes.Make(names[i]))))
                    throw std::runtime_error("The sound " + names[i] + " can't be written");
            } catch (...) {
                std::lock_guard hold(lock);
                failure = std::current_exception();
                next = names.size();
            }
        }
    };
    std::vector<std::thread> cooks(std::clamp(std::thread::hardware_concurrency(), 1u, 8u));
    for (std::thread& thread : cooks) thread = std::thread(cook);
    for (std::thread& thread : cooks) thread.join();
    if (failure) std::rethrow_exception(failure);
    return static_cast<int>(names.size());
}

}  // namespace engine
