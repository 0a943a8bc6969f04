#include "tools/SoundFontBand.h"

#include <fluidsynth.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <set>

#include "engine/audio/SoundLayers.h"

using namespace engine;

namespace {

using Note = Scores::Note;
using Player = Scores::Player;
using Sides = std::array<Wave, 2>;

constexpr int BendRange = 24;                           // semitones
constexpr double Rings = 4;                             // seconds, after the last bar
constexpr double LateTones = 0.006, LateDrums = 0.002;  // seconds: nobody plays quite on the beat

struct Event {
    int64_t frame;
    enum Kind { End, Bend, Begin } kind;  // in this order within a frame
    int channel, key, value;
};

// Notes from a score, as what a synthesiser has to do at which frame of the sound.
class Performance {
public:
    Performance(const Scores::Piece& piece, int rate) : m_rate(rate) {
        for (const Note& note : piece.notes) Add(note, piece.players[note.player]);
        std::ranges::stable_sort(events, {}, [](const Event& event) { return std::pair(event.frame, event.kind); });
    }
    std::vector<Event> events;

private:
    void Add(const Note& note, const Player& player) {
        constexpr int Straight = 8192;
        constexpr double Shortest = 0.03, Uneven = 4;
        const double late = (player.Drums() ? LateDrums : LateTones) * m_chance.Noise() - player.early;
        const double from = std::max(note.at + late, 0.0), length = std::max(note.length, Shortest);
        const int channel = player.Drums() ? note.kit : static_cast<int>(note.player);
        const int strength = static_cast<int>(std::lround(note.strength + Uneven * m_chance.Noise()));
        Put(from, Event::Bend, channel, 0, Straight);
        Put(from, Event::Begin, channel, note.key, std::clamp(strength, 1, 127));
        Put(from + length, Event::End, channel, note.key, 0);
        if (note.until == note.key) return;
        constexpr double SlideFrom = 0.15, SlideFor = 0.6, Step = 0.01;  // parts of the note
        for (double at = SlideFrom; at <= 1; at += Step) {
            const double way = std::min((at - SlideFrom) / SlideFor, 1.0), eased = way * way * (3 - 2 * way);
            const double bend = (Straight - 1) * eased / BendRange * (note.until - note.key);
            Put(from + length * at, Event::Bend, channel, 0, Straight + static_cast<int>(std::lround(bend)));
        }
    }
    void Put(double seconds, Event::Kind kind, int channel, int key, int value) {
        events.push_back({std::llround(seconds * m_rate), kind, channel, key, value});
    }

    const int m_rate;
    Grain m_chance{1};
};

// The library's synthesiser with a piece's players in their seats.
class Synthesiser {
public:
    Synthesiser(const Scores::Piece& piece, const std::string& soundFont, int rate) {
        fluid_settings_t* settings = m_settings.get();
        fluid_settings_setnum(settings, "synth.sample-rate", rate);
        fluid_settings_setint(settings, "synth.midi-channels", 64);
        fluid_settings_setint(settings, "synth.chorus.active", 0);
        fluid_settings_setint(settings, "synth.dynamic-sample-loading", 1);  // only what the piece needs
        fluid_settings_setnum(settings, "synth.reverb.room-size", 0.45);
        fluid_settings_setnum(settings, "synth.reverb.damp", 0.5);
        fluid_settings_setnum(settings, "synth.reverb.width", 0.8);
        fluid_settings_setnum(settings, "synth.reverb.level", 0.7);
        m_synth.reset(new_fluid_synth(settings));
        m_font =
            std::filesystem::exists(soundFont) ? fluid_synth_sfload(m_synth.get(), soundFont.c_str(), 0) : FLUID_FAILED;
        if (m_font == FLUID_FAILED) throw std::runtime_error("The band's instruments can't be read: " + soundFont);
        std::set<std::pair<size_t, int>> seats;  // player and kit
        for (const Note& note : piece.notes) seats.emplace(note.player, note.kit);
        for (const auto& [player, kit] : seats) Seat(piece.players[player], static_cast<int>(player), kit);
    }

    Sides Play(const std::vector<Event>& events, size_t frames) {
        Sides sides{Wave(frames), Wave(frames)};
        int at = 0;
        const auto playTo = [&](int64_t frame) {
            const int count = static_cast<int>(std::min(frame, static_cast<int64_t>(frames))) - at;
            if (count <= 0) return;
            fluid_synth_write_float(m_synth.get(), count, sides[0].data(), at, 1, sides[1].data(), at, 1);
            at += count;
        };
        for (const Event& event : events) {
            playTo(event.frame);
            switch (event.kind) {
            case Event::End: fluid_synth_noteoff(m_synth.get(), event.channel, event.key); break;
            case Event::Bend: fluid_synth_pitch_bend(m_synth.get(), event.channel, event.value); break;
            case Event::Begin: fluid_synth_noteon(m_synth.get(), event.channel, event.key, event.value); break;
            }
        }
        playTo(static_cast<int64_t>(frames));
        return sides;
    }

private:
    void Seat(const Player& player, int channel, int kit) {
        if (player.Drums()) channel = kit;
        const int program = player.Drums() ? kit : player.program;
        fluid_synth_t* synth = m_synth.get();
        fluid_synth_set_channel_type(synth, channel, player.Drums() ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
        if (fluid_synth_program_select(synth, channel, m_font, player.bank, program) != FLUID_OK)
            throw std::runtime_error("The sound font has no instrument for " + player.name);
        enum Control { Volume = 7, Side = 10, Reverb = 91 };
        const auto set = [&](Control control, double value) {
            fluid_synth_cc(synth, channel, control, static_cast<int>(std::lround(value)));
        };
        set(Side, 64 + 63 * player.side);
        set(Volume, 100 * player.loud);
        set(Reverb, 127 * player.room);
        fluid_synth_pitch_wheel_sens(synth, channel, BendRange);
    }

    template<class T> using Owned = std::unique_ptr<T, void (*)(T*)>;
    Owned<fluid_settings_t> m_settings{new_fluid_settings(), delete_fluid_settings};
    Owned<fluid_synth_t> m_synth{nullptr, delete_fluid_synth};
    int m_font = FLUID_FAILED;
};

Sound SoundOf(const Sides& sides, int rate) {
    constexpr float Highest = 0.9f;
    float peak = 1e-6f;
    for (const Wave& side : sides)
        for (float value : side) peak = std::max(peak, std::abs(value));
    Sound sound;
    sound.channels = 2;
    sound.rate = rate;
    sound.samples.reserve(sides[0].size() * 2);
    for (size_t i = 0; i < sides[0].size(); ++i)
        for (const Wave& side : sides)
            sound.samples.push_back(static_cast<int16_t>(std::lrint(side[i] / peak * Highest * 32767)));
    return sound;
}

}  // namespace

SoundFontBand::SoundFontBand(std::string_view scores, std::string soundFont)
    : m_scores(scores), m_soundFont(std::move(soundFont)) {
    for (int level : {FLUID_ERR, FLUID_WARN, FLUID_INFO}) fluid_set_log_function(level, nullptr, nullptr);
}

const Scores::Piece& SoundFontBand::Find(std::string_view name) const {
    const Scores::Piece* piece = m_scores.Find(name);
    if (!piece) throw std::runtime_error("Scores: there is no piece " + std::string(name));
    return *piece;
}

Sound SoundFontBand::Play(std::string_view name, int rate, bool loops) const {
    const Scores::Piece& piece = Find(name);
    const auto length = static_cast<size_t>(std::llround(piece.seconds * rate)),
               whole = length + static_cast<size_t>(Rings * rate);
    std::unique_lock hold(m_lock);
    std::optional<Synthesiser> synthesiser(std::in_place, piece, m_soundFont, rate);
    hold.unlock();
    Sides sides = synthesiser->Play(Performance(piece, rate).events, whole);
    hold.lock();
    synthesiser.reset();
    hold.unlock();

    if (loops)  // what still rings at the end goes on at the beginning
        for (Wave& side : sides) {
            for (size_t i = length; i < whole; ++i) side[(i - length) % length] += side[i];
            side.resize(length);
        }
    return SoundOf(sides, rate);
}
