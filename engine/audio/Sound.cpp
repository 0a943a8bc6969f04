#include "engine/audio/Sound.h"

#include <bit>
#include <cstring>

#include "engine/base/Log.h"
#include "engine/base/Runtime.h"

namespace engine {

namespace {
uint32_t Little(std::span<const std::byte> bytes, size_t at, int count) {
    uint32_t value = 0;
    for (int i = 0; i < count; ++i) value |= std::to_integer<uint32_t>(bytes[at + static_cast<size_t>(i)]) << (8 * i);
    return value;
}
}  // namespace

std::shared_ptr<Sound> Sound::FromWav(std::span<const std::byte> bytes) {
    std::string_view text = AsText(bytes);
    if (bytes.size() < 12 || text.substr(0, 4) != "RIFF" || text.substr(8, 4) != "WAVE") return nullptr;
    auto sound = std::make_shared<Sound>();
    bool formed = false;
    for (size_t at = 12; at + 8 <= bytes.size();) {
        std::string_view kind = text.substr(at, 4);
        size_t size = Little(bytes, at + 4, 4), body = at + 8;
        size = std::min(size, bytes.size() - body);
        if (kind == "fmt " && size >= 16) {
            uint32_t form = Little(bytes, body, 2), bits = Little(bytes, body + 14, 2);
            sound->channels = static_cast<int>(Little(bytes, body + 2, 2));
            sound->rate = static_cast<int>(Little(bytes, body + 4, 4));
            // 1: PCM; 0xfffe: an extended header, taken as PCM.
            formed = (form == 1 || form == 0xfffe) && bits == 16 && (sound->channels == 1 || sound->channels == 2) &&
                     sound->rate > 0;
        } else if (kind == "data") {
            if (!formed) return nullptr;
            auto frames = size / 2 / static_cast<size_t>(sound->channels);
            sound->samples.resize(frames * static_cast<size_t>(sound->channels));
            if constexpr (std::endian::native == std::endian::little) {
                std::memcpy(sound->samples.data(), bytes.data() + body, sound->samples.size() * 2);
            } else {
                for (size_t i = 0; i < sound->samples.size(); ++i)
                    sound->samples[i] = static_cast<int16_t>(Little(bytes, body + i * 2, 2));
            }
            sound->length = static_cast<float>(static_cast<double>(frames) / sound->rate);
            return sound;
        }
        at = body + size + size % 2;
    }
    return nullptr;
}

Bytes ToWav(const Sound& sound) {
    auto size = static_cast<uint32_t>(sound.samples.size() * 2), rate = static_cast<uint32_t>(sound.rate);
    auto channels = static_cast<uint32_t>(sound.channels);
    Bytes bytes;
    bytes.reserve(size + 44);
    auto word = [&](std::string_view letters) {
        for (char letter : letters) bytes.push_back(static_cast<std::byte>(letter));
    };
    auto number = [&](uint32_t value, int count) {
        for (int i = 0; i < count; ++i) bytes.push_back(static_cast<std::byte>(value >> (8 * i)));
    };
    // Format 1 (PCM), channels; then the rate, bytes a second, bytes a frame, bits a sample.
    word("RIFF"), number(36 + size, 4), word("WAVEfmt "), number(16, 4), number(1, 2), number(channels, 2);
    number(rate, 4), number(rate * channels * 2, 4), number(channels * 2, 2), number(16, 2);
    word("data"), number(size, 4);
    for (int16_t sample : sound.samples) number(static_cast<uint16_t>(sample), 2);
    return bytes;
}

std::shared_ptr<const Sound> Sound::Prepare(std::string_view path, const Content& content) {
    std::string name(path), file = "Sounds/" + name + ".wav";
    return content.Share<Sound>(file, [&]() -> std::shared_ptr<const Sound> {
        auto bytes = content.Read(file);
        auto read = bytes ? FromWav(*bytes) : nullptr;
        if (read) read->name = name;
        return read;
    });
}

std::shared_ptr<const Sound> Sound::FromContent(std::string_view path) {
    if (path.empty()) return nullptr;
    auto sound = Prepare(path, Runtime::Current().GetContent());
    if (!sound) LogOnce(Level::Warning, "There is no sound " + std::string(path));
    return sound;
}

}  // namespace engine
