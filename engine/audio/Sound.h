#pragma once
// Sounds come from content as WAV files with 16 bits a sample.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Files.h"

namespace engine {

struct Sound {
    std::string name;
    int channels = 1, rate = 44100;
    float length = 0;              // seconds
    std::vector<int16_t> samples;  // channels side by side; empty where nothing can be heard

    // Sounds/PATH.wav, shared; none, with one log line, when it is missing or damaged.
    static std::shared_ptr<const Sound> FromContent(std::string_view path);
    // The same for any thread; says nothing.
    static std::shared_ptr<const Sound> Prepare(std::string_view path, const Content& content);
    static std::shared_ptr<Sound> FromWav(std::span<const std::byte> bytes);
};

Bytes ToWav(const Sound& sound);
inline float Length(const Sound* sound) { return sound ? sound->length : 0; }

}  // namespace engine
