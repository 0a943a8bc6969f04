#pragma once
// The layers that a recipe can name, and what they are mixed in.
#include <array>
#include <cmath>
#include <cstdint>

#include "engine/audio/SoundRecipes.h"

namespace engine {

constexpr float Tau = 6.2831853f;

struct Grain {  // of chance: quick, and the same everywhere
    uint32_t state;
    explicit Grain(uint32_t seed) : state(seed * 2654435761u | 1) {}
    float Unit() {
        state ^= state << 13, state ^= state >> 17, state ^= state << 5;
        return static_cast<float>(state >> 8) * (1.0f / 16777216);
    }
    float Between(float low, float high) { return low + (high - low) * Unit(); }
    float Noise() { return Between(-1, 1); }
};

// Lets through what is around a frequency; Low what is below it. (A state variable filter.)
struct Band {
    void Tune(float hertz, float sharpness, int rate) {
        float g = std::tan(Tau / 2 * std::min(hertz / static_cast<float>(rate), 0.45f));
        k = 1 / sharpness;
        a1 = 1 / (1 + g * (g + k));
        a2 = g * a1;
        a3 = g * a2;
    }
    float Run(float in) {
        float v3 = in - s2, v1 = a1 * s1 + a2 * v3, v2 = s2 + a2 * s1 + a3 * v3;
        s1 = 2 * v1 - s1;
        s2 = 2 * v2 - s2;
        low = v2;
        return k * v1;
    }
    float Low(float in) {
        Run(in);
        return low;
    }
    float k = 1, a1 = 0, a2 = 0, a3 = 0, s1 = 0, s2 = 0, low = 0;
};

using Wave = std::vector<float>;

class SoundMix {
public:
    SoundMix(const SoundRecipes::Recipe& recipe, int rate);
    void Add(const SoundRecipes::Layer& layer);  // what it names
    void Add(const Sound& sound, const SoundRecipes::Layer& layer, float loud);

    int rate;
    size_t frames;
    std::array<Wave, 2> sides;  // the second is empty unless the sound is wide

private:
    struct Shape {  // how loud a layer is over its time
        size_t length, rise, fall;
        bool bed;  // lasts as long as a sound that loops: its end melts into its beginning
        float At(size_t frame) const;
    };
    size_t Frames(float seconds) const { return static_cast<size_t>(seconds * static_cast<float>(rate)); }
    Shape ShapeOf(const SoundRecipes::Layer& layer) const;
    void Put(int side, size_t frame, float value) {  // what passes the end of a sound that loops goes on at its start
        if (frame >= frames) {
            if (!m_recipe.loops) return;
            frame %= frames;
        }
        sides[static_cast<size_t>(side)][frame] += value;
    }
    void Lay(const Wave& wave, float from, float loud, float side, float speed = 1);  // side: -1 left to 1 right
    int Sides() const { return m_recipe.wide ? 2 : 1; }

    void Air(const SoundRecipes::Layer& layer);  // a band of noise
    void Tone(const SoundRecipes::Layer& layer, const struct Timbre& timbre);
    void Tune(const SoundRecipes::Layer& layer, const struct Timbre& timbre);
    void Bits(const SoundRecipes::Layer& layer, float shortest, float longest);  // many short bits of noise
    void Shout(const SoundRecipes::Layer& layer);
    void Mute(const SoundRecipes::Layer& layer);  // a trumpet that talks through its mute
    void Crowd(const SoundRecipes::Layer& layer, bool together);
    void Room(const SoundRecipes::Layer& layer);  // around all that stands before it
    void Echo(const SoundRecipes::Layer& layer);
    void Soften(const SoundRecipes::Layer& layer);

    const SoundRecipes::Recipe& m_recipe;
    Grain m_chance;
};

}  // namespace engine
