#include "engine/audio/SoundLayers.h"

#include <stdexcept>

#include "engine/base/Text.h"

namespace engine {

// How an instrument sounds: its overtones, and how a note begins, rings and ends.
struct Timbre {
    std::string_view name;
    float partials[8];
    float rise, fall;  // seconds
    float ring;        // seconds until a plucked or struck note has faded; 0: it holds
    float vibrato;     // part of the pitch
};

namespace {

constexpr Timbre Timbres[] = {
    {"Sine", {1}, 0.004f, 0.03f, 0, 0},
    {"Wood", {1, 0.28f, 0.1f, 0.05f}, 0.002f, 0.02f, 0.18f, 0},
    {"Flute", {1, 0.16f, 0.05f}, 0.05f, 0.09f, 0, 0.004f},
    {"Brass", {1, 0.72f, 0.5f, 0.34f, 0.2f, 0.11f, 0.05f}, 0.045f, 0.11f, 0, 0.002f},
    {"Strings", {1, 0.45f, 0.3f, 0.16f, 0.09f, 0.05f}, 0.14f, 0.3f, 0, 0.003f},
    {"Bell", {1, 0.05f, 0.16f, 0.02f, 0.05f}, 0.003f, 0.3f, 1.3f, 0},
};

struct Vowel {
    char name;
    float formants[3];  // of a shouting man, Hz
};
constexpr Vowel Vowels[] = {
    {'a', {780, 1220, 2550}}, {'e', {600, 1780, 2480}}, {'i', {400, 2050, 2850}},
    {'o', {570, 920, 2450}},  {'u', {410, 820, 2300}},
};

constexpr size_t WaveSize = 1024;
Wave OneWave(const Timbre& timbre) {  // with a square mean of one
    Wave wave(WaveSize + 1);
    float sum = 0;
    for (size_t i = 0; i <= WaveSize; ++i) {
        for (size_t p = 0; p < 8; ++p)
            if (timbre.partials[p] > 0)
                wave[i] += timbre.partials[p] * std::sin(Tau * static_cast<float>((p + 1) * i % WaveSize) / WaveSize);
        sum += i < WaveSize ? wave[i] * wave[i] : 0;
    }
    for (float& value : wave) value /= std::sqrt(sum / WaveSize);
    return wave;
}

float Smooth(float part) { return part <= 0 ? 0 : part >= 1 ? 1 : part * part * (3 - 2 * part); }
float Fading(float part) { return part >= 1 ? 0 : (1 - part) * (1 - part) * (1 - part); }

[[noreturn]] void Wrong(const SoundRecipes::Layer& layer, std::string_view what) {
    throw std::runtime_error(Format("Sounds, line {0}: {1} is wrong", layer.line, what));
}

float NumberIn(const SoundRecipes::Layer& layer, std::string_view text) {
    std::string word(text);
    char* end = nullptr;
    float value = std::strtof(word.c_str(), &end);
    if (word.empty() || *end) Wrong(layer, "\"" + word + "\"");
    return value;
}

// "3200>800" glides, "440" stays.
std::pair<float, float> GlideOf(const SoundRecipes::Layer& layer, float otherwise) {
    if (layer.pitch.empty()) return {otherwise, otherwise};
    std::string_view text = layer.pitch;
    size_t arrow = text.find('>');
    float from = NumberIn(layer, text.substr(0, arrow));
    return {from, arrow == std::string_view::npos ? from : NumberIn(layer, text.substr(arrow + 1))};
}

// "c4", "f#3", "bb4" in Hz.
float NoteIn(const SoundRecipes::Layer& layer, std::string_view text) {
    constexpr int Steps[] = {9, 11, 0, 2, 4, 5, 7};  // a to g above c
    if (text.size() < 2 || text[0] < 'a' || text[0] > 'g') Wrong(layer, "the note \"" + std::string(text) + "\"");
    int step = Steps[text[0] - 'a'];
    size_t at = 1;
    if (text[at] == '#') ++step, ++at;
    if (text[at] == 'b') --step, ++at;
    return 440 * std::pow(2.0f, (static_cast<float>(step) - 9) / 12 + NumberIn(layer, text.substr(at)) - 4);
}

// ---- a voice: pulses of air, shaped by the vowels that it moves through

struct Syllable {
    float formants[3];
    float pitch, loud;
    float at;  // part of the whole
};

const Vowel& VowelNamed(const SoundRecipes::Layer& layer, char name) {
    for (const Vowel& vowel : Vowels)
        if (vowel.name == name) return vowel;
    Wrong(layer, "the vowel");
}

// "a:180 o:240*2": vowels at a pitch, evenly apart or some longer.
std::vector<Syllable> SyllablesOf(const SoundRecipes::Layer& layer) {
    std::vector<Syllable> all;
    float time = 0;
    for (std::string_view word : SplitWords(layer.pitch)) {
        size_t star = word.find('*');
        if (word.size() < 3 || word[1] != ':') Wrong(layer, "the voice");
        Syllable s{};
        std::copy_n(VowelNamed(layer, word[0]).formants, 3, s.formants);
        s.pitch = NumberIn(layer, word.substr(2, star == std::string_view::npos ? star : star - 2));
        s.loud = 1;
        s.at = time;
        time += star == std::string_view::npos ? 1 : NumberIn(layer, word.substr(star + 1));
        all.push_back(s);
    }
    if (all.empty()) Wrong(layer, "the voice");
    float last = all.back().at;
    for (Syllable& s : all) s.at = last > 0 ? s.at / last : 0;
    return all;
}

std::vector<Syllable> Chatter(Grain& chance, float seconds) {  // what nobody understands
    std::vector<Syllable> all;
    int count = std::max(3, static_cast<int>(seconds * 5.5f));
    float pitch = chance.Between(115, 210);
    for (int i = 0; i < count; ++i) {
        Syllable s{};
        std::copy_n(Vowels[static_cast<size_t>(chance.Unit() * 4.99f)].formants, 3, s.formants);
        s.at = static_cast<float>(i) / static_cast<float>(count - 1);
        s.pitch = pitch * (1.12f - 0.25f * s.at) * chance.Between(0.92f, 1.1f);
        s.loud = i % 2 ? chance.Between(0.05f, 0.4f) : chance.Between(0.6f, 1);
        all.push_back(s);
    }
    return all;
}

// How hard a voice is pressed: a shout has its strength in the upper formants, talk in the lowest.
struct Throat {
    float formants[3];  // how loud each is
    float tilt;         // Hz from which on the pulses weaken
    float breath;
};
constexpr Throat Shouting{{0.7f, 1.5f, 1.9f}, 5000, 0.12f}, Cheering{{0.7f, 1.5f, 1.9f}, 5000, 0.5f},
    Talking{{1, 0.95f, 0.6f}, 2300, 0.5f};

// A falling edge once a turn, rounded so that nothing jangles.
float Pulse(float phase, float step) {
    const float saw = 2 * phase - 1;
    if (phase < step) {
        const float t = phase / step;
        return saw - (t + t - t * t - 1);
    }
    if (phase > 1 - step) {
        const float t = (phase - 1) / step;
        return saw - (t * t + t + t + 1);
    }
    return saw;
}

Wave Speak(const std::vector<Syllable>& all, float seconds, int rate, Grain& chance, const Throat& how) {
    Wave wave(static_cast<size_t>(seconds * static_cast<float>(rate)));
    constexpr size_t Control = 32;  // samples between two looks at the syllables
    float tilting = 1 - std::exp(-Tau * how.tilt / static_cast<float>(rate));
    Band throat[3];
    float phase = 0, tilt = 0, wander = 0, sum = 0, step = 0, loud = 0, nextLoud = 0;
    size_t now = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        if (i % Control == 0) {
            float at = static_cast<float>(i) / static_cast<float>(wave.size());
            while (now + 2 < all.size() && all[now + 1].at < at) ++now;
            const Syllable &a = all[now], &b = all[std::min(now + 1, all.size() - 1)];
            float part = b.at > a.at ? Smooth((at - a.at) / (b.at - a.at)) : 0;
            wander += 0.06f * (chance.Noise() - wander);
            float pitch = (a.pitch + (b.pitch - a.pitch) * part) * (1 + 0.05f * wander);
            step = pitch / static_cast<float>(rate);
            for (size_t f = 0; f < 3; ++f) {
                float hertz = a.formants[f] + (b.formants[f] - a.formants[f]) * part;
                throat[f].Tune(hertz, hertz / (70 + 0.06f * hertz), rate);
            }
            loud = nextLoud;
            nextLoud = a.loud + (b.loud - a.loud) * part;
        }
        phase += step;
        if (phase >= 1) phase -= 1;
        float air = Pulse(phase, step) + how.breath * chance.Noise();
        tilt += tilting * (air - tilt);
        float out = 0;
        for (size_t f = 0; f < 3; ++f) out += how.formants[f] * throat[f].Run(tilt);
        float between = static_cast<float>(i % Control) / Control;
        wave[i] = out * (loud + (nextLoud - loud) * between);
        sum += wave[i] * wave[i];
    }
    float gain = 1 / std::max(std::sqrt(sum / static_cast<float>(std::max<size_t>(wave.size(), 1))), 1e-6f);
    auto edge = std::min(wave.size() / 3, static_cast<size_t>(rate) / 12);
    for (size_t i = 0; i < wave.size(); ++i) {
        float left = static_cast<float>(wave.size() - i), edges = static_cast<float>(std::max<size_t>(edge, 1));
        wave[i] *= gain * Smooth(static_cast<float>(i) / edges * 2) * Smooth(left / edges);
    }
    return wave;
}

// ---- a note of an instrument

Wave OneNote(const Timbre& timbre, float hertz, float seconds, int rate) {
    const Wave full = OneWave(timbre), plain = OneWave(Timbres[0]);
    float held = std::max(seconds * 0.92f, timbre.rise);
    Wave made(static_cast<size_t>((held + timbre.fall) * static_cast<float>(rate)));
    float phase = 0, step = 0, dark = 0;
    for (size_t f = 0; f < made.size(); ++f) {
        float t = static_cast<float>(f) / static_cast<float>(rate);
        if (f % 32 == 0) {
            float sway = timbre.vibrato * Smooth((t - 0.12f) / 0.3f) * std::sin(Tau * 5.6f * t);
            step = hertz * (1 + sway) * WaveSize / static_cast<float>(rate);
            dark = timbre.ring > 0 ? Smooth(t / timbre.ring * 2.2f) : 0;  // what rings loses its overtones first
        }
        float loud = Smooth(t / timbre.rise) * (t > held ? Fading((t - held) / timbre.fall) : 1);
        if (timbre.ring > 0) loud *= std::exp(-3.2f * t / timbre.ring);
        auto near = static_cast<size_t>(phase);
        float part = phase - static_cast<float>(near);
        made[f] = std::lerp(std::lerp(full[near], full[near + 1], part), std::lerp(plain[near], plain[near + 1], part),
                            dark) *
                  loud;
        phase += step;
        if (phase >= WaveSize) phase -= WaveSize;
    }
    return made;
}

}  // namespace

// ---- the mix

SoundMix::SoundMix(const SoundRecipes::Recipe& recipe, int mixRate)
    : rate(mixRate), frames(static_cast<size_t>(std::lround(recipe.seconds * static_cast<float>(mixRate)))),
      m_recipe(recipe), m_chance(1) {
    for (char letter : recipe.name) m_chance = Grain(m_chance.state + static_cast<uint8_t>(letter));
    for (int i = 0; i < Sides(); ++i) sides[static_cast<size_t>(i)].resize(frames);
}

void SoundMix::Add(const SoundRecipes::Layer& layer) {
    using Kind = void (SoundMix::*)(const SoundRecipes::Layer&);
    static constexpr std::pair<std::string_view, Kind> Kinds[] = {
        {"Air", &SoundMix::Air},   {"Shout", &SoundMix::Shout}, {"Mute", &SoundMix::Mute},
        {"Room", &SoundMix::Room}, {"Echo", &SoundMix::Echo},   {"Soften", &SoundMix::Soften}};
    for (const auto& [name, kind] : Kinds)
        if (name == layer.kind) return (this->*kind)(layer);
    if (layer.kind == "Dirt") return Bits(layer, 0.002f, 0.006f);
    if (layer.kind == "Claps") return Bits(layer, 0.012f, 0.028f);
    if (layer.kind == "Crowd") return Crowd(layer, false);
    if (layer.kind == "Choir") return Crowd(layer, true);
    for (const Timbre& timbre : Timbres)
        if (timbre.name == layer.kind) {
            bool hertz = !layer.pitch.empty() && layer.pitch[0] >= '0' && layer.pitch[0] <= '9';
            return hertz ? Tone(layer, timbre) : Tune(layer, timbre);
        }
    Wrong(layer, "\"" + layer.kind + "\"");
}

void SoundMix::Add(const Sound& sound, const SoundRecipes::Layer& layer, float loud) {
    auto channels = static_cast<size_t>(sound.channels);
    size_t length = sound.samples.size() / channels, first = Frames(layer.from);
    Shape shape = ShapeOf(layer);
    float speed = static_cast<float>(sound.rate) / static_cast<float>(rate);
    for (size_t i = 0; first + i < frames; ++i) {
        float at = static_cast<float>(i) * speed;
        size_t near = static_cast<size_t>(at);
        if (near >= length && !m_recipe.loops) break;
        float now = layer.fall > 0 ? loud * shape.At(i) : loud;
        for (int side = 0; side < Sides(); ++side) {
            auto c = std::min(static_cast<size_t>(side), channels - 1);
            Put(side, first + i, static_cast<float>(sound.samples[near % length * channels + c]) / 32768 * now);
        }
    }
}

SoundMix::Shape SoundMix::ShapeOf(const SoundRecipes::Layer& layer) const {
    size_t first = std::min(Frames(layer.from), frames);
    if (m_recipe.loops && layer.length <= 0) {
        size_t melt = std::min(static_cast<size_t>(rate) * 2, frames / 4);
        return {frames + melt, melt, melt, true};
    }
    size_t length = layer.length > 0 ? Frames(layer.length) : frames - first;
    size_t rise = std::min(Frames(layer.rise), length);
    return {length, rise, layer.fall > 0 ? std::min(Frames(layer.fall), length - rise) : length - rise, false};
}

float SoundMix::Shape::At(size_t frame) const {
    auto part = [](size_t a, size_t b) { return static_cast<float>(a) / static_cast<float>(std::max<size_t>(b, 1)); };
    if (bed) {
        if (frame < rise) return std::sin(Tau / 4 * part(frame, rise));
        return frame + fall < length ? 1 : std::cos(Tau / 4 * part(frame + fall - length, fall));
    }
    if (frame < rise) return Smooth(part(frame, rise));
    return frame + fall < length ? 1 : Fading(part(frame + fall - length, fall));
}

void SoundMix::Lay(const Wave& wave, float from, float loud, float side, float speed) {
    if (wave.size() < 2) return;
    size_t first = Frames(std::max(from, 0.0f));
    float skipped = from < 0 ? -from * static_cast<float>(rate) * speed : 0;
    float angle = (side + 1) * Tau / 8, gains[] = {std::cos(angle) * 1.414f * loud, std::sin(angle) * 1.414f * loud};
    if (Sides() == 1) gains[0] = loud;
    float at = skipped, last = static_cast<float>(wave.size() - 1);
    size_t end = m_recipe.loops ? SIZE_MAX : frames;
    for (size_t i = first; at < last && i < end; ++i, at += speed) {
        auto near = static_cast<size_t>(at);
        float value = wave[near] + (wave[near + 1] - wave[near]) * (at - static_cast<float>(near));
        for (int s = 0; s < Sides(); ++s) Put(s, i, value * gains[s]);
    }
}

// ---- noise

void SoundMix::Air(const SoundRecipes::Layer& layer) {
    auto [low, high] = GlideOf(layer, 1000);
    Shape shape = ShapeOf(layer);
    size_t first = shape.bed ? 0 : Frames(layer.from);
    float sharpness = layer.many > 0 ? layer.many : 0.8f;
    constexpr size_t Control = 32;
    for (int side = 0; side < Sides(); ++side) {
        Band band;
        float gain = 0, turn = m_chance.Between(0, Tau);
        for (size_t i = 0; i < shape.length; ++i) {
            if (i % Control == 0) {
                float part = static_cast<float>(i) / static_cast<float>(shape.length);
                float hertz = low * std::pow(high / low, part);
                band.Tune(hertz, sharpness, rate);
                gain = layer.loud * 1.732f * std::sqrt(static_cast<float>(rate) * sharpness / (Tau / 2 * hertz));
                if (shape.bed) {  // slow waves that come round with the sound
                    float round = Tau * static_cast<float>(i % frames) / static_cast<float>(frames);
                    gain *= 1 + 0.16f * std::sin(7 * round + turn) + 0.12f * std::sin(4 * round + 2 * turn);
                }
            }
            Put(side, first + i, band.Run(m_chance.Noise()) * gain * shape.At(i));
        }
    }
}

void SoundMix::Bits(const SoundRecipes::Layer& layer, float shortest, float longest) {
    auto [low, high] = GlideOf(layer, 1200);
    Shape shape = ShapeOf(layer);
    size_t first = shape.bed ? 0 : Frames(layer.from);
    std::vector<Wave> bits(10);
    for (Wave& bit : bits) {
        float seconds = m_chance.Between(shortest, longest);
        bit.resize(Frames(seconds * 4));
        Band band;
        band.Tune(low * std::pow(high / low, m_chance.Unit()), 1.4f, rate);
        for (size_t i = 0; i < bit.size(); ++i) {
            float t = static_cast<float>(i) / static_cast<float>(rate);
            bit[i] = band.Run(m_chance.Noise()) * Smooth(t / 0.001f) * std::exp(-t / seconds) * 4;
        }
    }
    float each = layer.many > 0 ? layer.many : 10;
    size_t length = std::min(shape.length, frames);
    for (float at = 0; static_cast<size_t>(at) < length;
         at += static_cast<float>(rate) * m_chance.Between(0.2f, 1.8f) / each) {
        auto frame = static_cast<size_t>(at);
        float near = m_chance.Unit(), loud = layer.loud * (0.25f + near * near) * (shape.bed ? 1 : shape.At(frame));
        Lay(bits[static_cast<size_t>(m_chance.Unit() * 9.99f)],
            static_cast<float>(first + frame) / static_cast<float>(rate), loud, m_chance.Between(-0.8f, 0.8f),
            m_chance.Between(0.85f, 1.15f));
    }
}

// ---- tones and tunes

void SoundMix::Tone(const SoundRecipes::Layer& layer, const Timbre& timbre) {
    auto [low, high] = GlideOf(layer, 440);
    Shape shape = ShapeOf(layer);
    Wave wave = OneWave(timbre), made(shape.length);
    float phase = 0, step = 0;
    for (size_t i = 0; i < shape.length; ++i) {
        float part = static_cast<float>(i) / static_cast<float>(shape.length),
              seconds = static_cast<float>(i) / static_cast<float>(rate);
        if (i % 32 == 0)
            step = low * std::pow(high / low, part) * (1 + timbre.vibrato * 2 * std::sin(Tau * 5.4f * seconds)) *
                   WaveSize / static_cast<float>(rate);
        auto near = static_cast<size_t>(phase);
        made[i] = (wave[near] + (wave[near + 1] - wave[near]) * (phase - static_cast<float>(near))) * shape.At(i);
        phase = std::fmod(phase + step, static_cast<float>(WaveSize));
    }
    Lay(made, layer.from, layer.loud, 0);
}

void SoundMix::Tune(const SoundRecipes::Layer& layer, const Timbre& timbre) {
    std::vector<std::string_view> words = SplitWords(layer.pitch);
    if (words.empty()) Wrong(layer, "the tune");
    float end = layer.length > 0 ? layer.from + layer.length : m_recipe.seconds, side = layer.many;
    float time = layer.from;
    for (size_t i = 0; time < end - 0.01f; i = (i + 1) % words.size()) {  // again until the layer ends
        std::string_view word = words[i];
        if (word == "|") continue;
        if (word == "." && i + 1 == words.size()) break;  // once only
        size_t star = word.find('*');
        float seconds = m_recipe.beat * (star == std::string_view::npos ? 1 : NumberIn(layer, word.substr(star + 1)));
        if (seconds <= 0) Wrong(layer, "a length");
        word = word.substr(0, star);
        if (word != "-")
            for (std::string_view note : Split(word, '+'))
                Lay(OneNote(timbre, NoteIn(layer, note), seconds, rate), time, layer.loud, side);
        time += seconds;
    }
}

// ---- people

// "220 260>300*2 -": syllables at a pitch or gliding, some longer, and rests. The mute opens and closes on each.
void SoundMix::Mute(const SoundRecipes::Layer& layer) {
    constexpr float Closed = 480, Open = 1750, Sharpness = 3.5f;  // of the mute's resonance, Hz
    constexpr float Rise = 0.02f, Fall = 0.045f;                  // seconds
    constexpr int Partials = 12;
    const auto lengthOf = [&](std::string_view word) {
        const size_t star = word.find('*');
        return star == word.npos ? 1 : NumberIn(layer, word.substr(star + 1));
    };
    const std::vector<std::string_view> words = SplitWords(layer.pitch);
    float beats = 0;
    for (std::string_view word : words) beats += lengthOf(word);

    Wave made;
    Band mute;
    for (std::string_view word : words) {
        const float seconds = layer.length * lengthOf(word) / beats;
        const size_t first = made.size(), count = Frames(seconds);
        made.resize(first + count);
        if (word[0] == '-') continue;
        SoundRecipes::Layer syllable = layer;
        syllable.pitch = word.substr(0, word.find('*'));
        const auto [from, to] = GlideOf(syllable, 0);
        const float widest = Open * m_chance.Between(0.75f, 1);
        float phase = 0;
        for (size_t i = 0; i < count; ++i) {
            const float part = static_cast<float>(i) / static_cast<float>(count), time = part * seconds;
            const float scoop = 0.94f + 0.06f * Smooth(time / (3 * Rise));  // the lips slide up into the note
            phase = std::fmod(phase + (from + (to - from) * Smooth(part)) * scoop / static_cast<float>(rate), 1.0f);
            mute.Tune(Closed + (widest - Closed) * std::sin(Tau / 2 * std::pow(part, 0.7f)), Sharpness, rate);
            float lips = 0;
            for (int p = 1; p <= Partials; ++p)
                lips += std::sin(Tau * phase * static_cast<float>(p)) / std::sqrt(static_cast<float>(p));
            made[first + i] = mute.Run(lips) * Smooth(time / Rise) * Smooth((seconds - time) / Fall);
        }
    }
    Lay(made, layer.from, layer.loud, 0);
}

void SoundMix::Shout(const SoundRecipes::Layer& layer) {
    float seconds = layer.length > 0 ? layer.length : m_recipe.seconds - layer.from;
    Lay(Speak(SyllablesOf(layer), seconds, rate, m_chance, Shouting), layer.from, layer.loud, 0);
}

// Many voices from a few: each is heard at another pitch, place and distance.
void SoundMix::Crowd(const SoundRecipes::Layer& layer, bool together) {
    Shape shape = ShapeOf(layer);
    float seconds = static_cast<float>(std::min(shape.length, frames)) / static_cast<float>(rate);
    float voices = layer.many > 0 ? layer.many : 12;
    const bool talks = layer.pitch == "talk";
    std::vector<Wave> phrases(together ? 10 : 24);
    for (Wave& phrase : phrases) {
        float length = together ? seconds * m_chance.Between(0.75f, 1) : m_chance.Between(0.8f, 2);
        std::vector<Syllable> all = talks ? Chatter(m_chance, length) : SyllablesOf(layer);
        for (Syllable& s : all) s.pitch *= m_chance.Between(0.94f, 1.06f);
        phrase = Speak(all, length, rate, m_chance, talks ? Talking : Cheering);
    }
    std::array<Wave, 2> before = sides;
    for (Wave& side : sides) std::fill(side.begin(), side.end(), 0.0f);
    float first = shape.bed ? 0 : layer.from, apart = 1.4f / voices;
    auto One = [&](float at) {
        float near = m_chance.Unit(), loud = layer.loud / std::sqrt(voices) * (0.5f + 1.1f * near * near);
        float speed = m_chance.Unit() < 0.4f ? m_chance.Between(1.25f, 1.6f) : m_chance.Between(0.8f, 1.15f);
        Lay(phrases[static_cast<size_t>(m_chance.Unit() * (static_cast<float>(phrases.size()) - 0.01f))], first + at,
            loud, m_chance.Between(-0.95f, 0.95f), speed);
    };
    if (together) {
        for (int i = 0; i < static_cast<int>(voices); ++i) One(m_chance.Between(0, 0.22f));
    } else {
        for (float at = m_recipe.loops ? 0 : -1.5f; at < seconds; at += apart * m_chance.Between(0.5f, 1.5f)) One(at);
    }
    size_t start = shape.bed ? 0 : Frames(layer.from);
    for (size_t side = 0; side < static_cast<size_t>(Sides()); ++side)
        for (size_t i = 0; i < frames; ++i) {
            float loud = shape.bed ? 1 : i < start || i >= start + shape.length ? 0 : shape.At(i - start);
            sides[side][i] = before[side][i] + sides[side][i] * loud;
        }
}

// ---- what is done to all that stands before it

void SoundMix::Soften(const SoundRecipes::Layer& layer) {
    for (Wave& side : sides) {
        Band band;
        band.Tune(GlideOf(layer, 4000).first, 0.7f, rate);
        size_t warm = m_recipe.loops ? std::min<size_t>(frames, 2000) : 0;
        for (size_t i = frames - warm; i < frames && warm; ++i) band.Low(side[i]);
        for (float& value : side) value = band.Low(value);
    }
}

void SoundMix::Echo(const SoundRecipes::Layer& layer) {
    size_t late = Frames(layer.from);
    for (int s = 0; s < Sides(); ++s) {
        Wave dry = sides[static_cast<size_t>(s)];
        Band band;
        band.Tune(GlideOf(layer, 1500).first, 0.7f, rate);
        for (size_t i = 0; i < dry.size(); ++i) Put(s, i + late, band.Low(dry[i]) * layer.loud);
    }
}

void SoundMix::Room(const SoundRecipes::Layer& layer) {
    constexpr float Walls[] = {0.0297f, 0.0371f, 0.0411f, 0.0437f, 0.0533f, 0.0617f};  // seconds to each and back
    float seconds = layer.length > 0 ? layer.length : 1;
    struct Wall {
        Wave line;
        size_t at = 0;
        float back, dull = 0;
    };
    std::array<Wave, 2> dry = sides;
    for (int s = 0; s < Sides(); ++s) {
        std::vector<Wall> walls;
        for (float wall : Walls) {
            float away = wall * (s ? 1.043f : 1);
            walls.push_back({Wave(Frames(away) + 1), 0, std::pow(10.0f, -3 * away / seconds)});
        }
        auto Hear = [&](size_t frame) {
            float in = Sides() == 2 ? (dry[0][frame] + dry[1][frame]) / 2 : dry[0][frame], out = 0;
            for (size_t w = 0; w < walls.size(); ++w) {
                Wall& wall = walls[w];
                float heard = wall.line[wall.at];
                wall.dull += 0.4f * (heard - wall.dull);
                wall.line[wall.at] = in + wall.dull * wall.back;
                if (++wall.at == wall.line.size()) wall.at = 0;
                out += w % 2 ? -heard : heard;
            }
            return out;
        };
        size_t warm = m_recipe.loops ? std::min(frames, Frames(seconds)) : 0;
        for (size_t i = frames - warm; i < frames && warm; ++i) Hear(i);
        for (size_t i = 0; i < frames; ++i) sides[static_cast<size_t>(s)][i] += Hear(i) * layer.loud * 0.4f;
    }
}

}  // namespace engine
