#pragma once
// Plays the scores with the recorded instruments of a sound font.
#include <mutex>

#include "engine/audio/Scores.h"
#include "engine/audio/SoundRecipes.h"

class SoundFontBand : public engine::Musicians {
public:
    SoundFontBand(std::string_view scores, std::string soundFont);
    float Seconds(std::string_view piece) const override { return static_cast<float>(Find(piece).seconds); }
    engine::Sound Play(std::string_view piece, int rate, bool loops) const override;  // the same at every call

private:
    const engine::Scores::Piece& Find(std::string_view name) const;
    engine::Scores m_scores;
    std::string m_soundFont;
    mutable std::mutex m_lock;  // all synthesisers of the library share one store of samples
};
