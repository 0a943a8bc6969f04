#pragma once
// Sources play sounds, one listener hears them. What plays is reckoned in frame time, so that it is the same with and
// without a device; the device only makes it heard.
#include <memory>
#include <vector>

#include "engine/audio/Sound.h"
#include "engine/scene/Component.h"

namespace engine {

// What makes sounds heard. Voices are its own numbers, 0 for none.
class AudioDevice {
public:
    virtual ~AudioDevice() = default;
    virtual int Start(const std::shared_ptr<const Sound>& sound, double from, bool loop) = 0;
    // The place is seen from the listener: x right, y up, z ahead; the middle without a place.
    virtual void Set(int voice, Vec3 place, float volume, float pitch, bool loop, bool paused) = 0;
    virtual void Stop(int voice) = 0;
    virtual void Pause(bool /*paused*/) {}  // all at once
};
std::unique_ptr<AudioDevice> OpenAudioDevice();  // none when the machine has none

class AudioSource : public Component {
public:
    std::shared_ptr<const Sound> clip;
    float volume = 1, pitch = 1;
    float spatial = 0;  // 0: heard everywhere alike; 1: from its place, fading evenly up to maxDistance
    float spread = 0;   // degrees over which a near sound is widened
    float minDistance = 1, maxDistance = 500;
    bool loop = false, playOnEnable = false;
    std::string sound;  // content's name of the clip
    FIELDS(sound, volume, pitch, spatial, spread, minDistance, maxDistance, loop, playOnEnable)

    void Play(float from = 0);  // seconds into the clip; after a pause it goes on instead
    void Pause();
    void Stop();                                                                          // one-shots too
    void OneShot(std::shared_ptr<const Sound> sound, float volume = 1, float pitch = 1);  // over what plays
    bool Playing() const;
    float Seconds() const;  // into the clip

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { Stop(); }

private:
    friend class Audio;
};

class Listener : public Component {
public:
    FIELDS()
    void OnEnable() override;
};

class Audio {
public:
    explicit Audio(Runtime& runtime);
    ~Audio();
    void Use(std::unique_ptr<AudioDevice> device);  // none: nothing is heard
    bool Heard() const { return m_device != nullptr; }
    void Pause(bool paused) {  // while the game is in the background
        if (m_device) m_device->Pause(paused);
    }
    void PlayAt(std::shared_ptr<const Sound> sound, Vec3 place, float volume, float pitch = 1);

private:
    friend class AudioSource;
    friend class Listener;
    struct Voice {
        Ref<AudioSource> source;  // none: at its own place
        std::shared_ptr<const Sound> sound;
        double time = 0;              // seconds into the sound
        float volume = 1, pitch = 1;  // beside the source's own
        Vec3 place;
        bool main = false, paused = false;  // main: the source's clip; else a one-shot
        bool played = false;                // since the last step
        int heard = 0;                      // the device's number for it; 0: not started there
    };
    void Step();
    void Hear(Voice& voice, const AudioSource* source);
    void Silence(Voice& voice);
    Voice* MainOf(const AudioSource* source);
    void End(const AudioSource* source, bool oneShotsToo);

    std::vector<Voice> m_voices;
    std::unique_ptr<AudioDevice> m_device;
    Ref<Listener> m_listener;
};

Audio& TheAudio();
inline void PlayAt(std::shared_ptr<const Sound> sound, Vec3 place, float volume, float pitch = 1) {
    TheAudio().PlayAt(std::move(sound), place, volume, pitch);
}

}  // namespace engine
