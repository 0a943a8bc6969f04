#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <fcntl.h>
#include <unistd.h>

#include <unordered_map>

#include "engine/audio/Audio.h"
#include "engine/base/Log.h"

namespace engine {

namespace {

class OpenAlDevice : public AudioDevice {
public:
    OpenAlDevice(ALCdevice* device, ALCcontext* context) : m_device(device), m_context(context) {
        constexpr float Whole = 1.7f;  // a sound from the middle is shared out to both sides, so there is room
        alListenerf(AL_GAIN, Whole);
    }
    ~OpenAlDevice() override {
        for (auto& [voice, sound] : m_voices) {
            auto name = static_cast<ALuint>(voice);
            alDeleteSources(1, &name);
        }
        for (auto& [sound, buffer] : m_buffers) alDeleteBuffers(1, &buffer.name);
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(m_context);
        alcCloseDevice(m_device);
    }

    int Start(const std::shared_ptr<const Sound>& sound, double from, bool loop) override {
        Buffer& buffer = m_buffers[sound.get()];
        if (!buffer.name) {
            buffer.sound = sound;
            alGenBuffers(1, &buffer.name);
            alBufferData(buffer.name, sound->channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
                         sound->samples.data(), static_cast<ALsizei>(sound->samples.size() * 2), sound->rate);
        }
        alGetError();
        ALuint voice = 0;
        alGenSources(1, &voice);
        if (alGetError() != AL_NO_ERROR || !voice) return 0;  // all its voices sound already
        alSourcei(voice, AL_BUFFER, static_cast<ALint>(buffer.name));
        alSourcei(voice, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcef(voice, AL_ROLLOFF_FACTOR, 0);  // distance is in the volume
        alSourcei(voice, AL_LOOPING, loop);
        alSourcef(voice, AL_SEC_OFFSET, static_cast<float>(from));
        m_voices[static_cast<int>(voice)] = sound.get();
        return static_cast<int>(voice);
    }
    void Set(int voice, Vec3 place, float volume, float pitch, bool loop, bool paused) override {
        auto name = static_cast<ALuint>(voice);
        alSource3f(name, AL_POSITION, place.x, place.y, -place.z);
        alSourcef(name, AL_GAIN, std::max(volume, 0.0f));
        alSourcef(name, AL_PITCH, Clamp(pitch, 0.05f, 8.0f));
        alSourcei(name, AL_LOOPING, loop);
        ALint state = 0;
        alGetSourcei(name, AL_SOURCE_STATE, &state);
        if (paused && state == AL_PLAYING) alSourcePause(name);
        if (!paused && (state == AL_INITIAL || state == AL_PAUSED)) alSourcePlay(name);
    }
    void Stop(int voice) override {
        auto name = static_cast<ALuint>(voice);
        alSourceStop(name);
        alDeleteSources(1, &name);
        m_voices.erase(voice);
    }
    void Pause(bool paused) override {
        const char* name = paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
        if (auto* call = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(m_device, name))) call(m_device);
    }

private:
    struct Buffer {
        ALuint name = 0;
        std::shared_ptr<const Sound> sound;
    };
    ALCdevice* m_device;
    ALCcontext* m_context;
    std::unordered_map<const Sound*, Buffer> m_buffers;
    std::unordered_map<int, const Sound*> m_voices;
};

// The libraries for sound write a dozen lines of their own to the terminal when a machine has no sound device.
ALCdevice* OpenQuietly() {
    const int terminal = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, STDERR_FILENO);
    ALCdevice* device = alcOpenDevice(nullptr);
    dup2(terminal, STDERR_FILENO);
    close(nowhere);
    close(terminal);
    return device;
}

}  // namespace

std::unique_ptr<AudioDevice> OpenAudioDevice() {
    ALCdevice* device = OpenQuietly();
    ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (!context || !alcMakeContextCurrent(context)) {
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
        LogError("There is no sound device, so nothing is heard.");
        return nullptr;
    }
    return std::make_unique<OpenAlDevice>(device, context);
}

}  // namespace engine
