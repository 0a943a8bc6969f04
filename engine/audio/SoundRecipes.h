#pragma once
// Makes sounds from recipes: layers of noise, tones, tunes, voices and crowds. The content's recipes are cooked when
// the content is compiled, so that a running game only reads sounds.
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/Sound.h"

namespace engine {

struct Musicians {  // play the pieces that layers of the kind "Band" name
    virtual ~Musicians() = default;
    virtual float Seconds(std::string_view piece) const = 0;
    virtual Sound Play(std::string_view piece, int rate, bool loops) const = 0;  // any thread
};

class SoundRecipes {
public:
    SoundRecipes(std::string_view text, const Musicians& band);  // a mistake throws, with its line
    std::vector<std::string> Names() const;
    float Seconds(std::string_view name) const { return Find(name) ? Find(name)->seconds : 0; }
    Sound Make(std::string_view name) const;  // the same at every call; any thread

    struct Layer {  // as the top of Sounds.tsv explains: what `pitch` and `many` mean depends on the kind
        std::string kind, pitch;
        float from = 0, length = 0, loud = 1, rise = 0, fall = 0, many = 0;
        int line = 0;
    };
    struct Recipe {
        std::string name;
        float seconds = 0, level = 0;  // level: decibels of its loudest tenth of a second
        float beat = 0.5f;             // seconds
        bool loops = false, wide = false;
        std::vector<Layer> layers;
    };

private:
    const Recipe* Find(std::string_view name) const;
    std::vector<Recipe> m_recipes;
    const Musicians& m_band;
};

// Writes NAME.wav for every recipe, on all cores; how many.
int CookSounds(std::string_view recipes, const Musicians& band, const std::filesystem::path& folder);

}  // namespace engine
