#include "engine/audio/Audio.h"

#include <cmath>

#include "engine/scene/Loop.h"
#include "engine/scene/World.h"

DESCRIBE(engine::AudioSource)
DESCRIBE(engine::Listener)

namespace engine {

Audio& TheAudio() { return Runtime::Current().Service<Audio>(); }

Audio::Audio(Runtime& runtime) {
    runtime.Service<Loop>().draw.Add({nullptr, "Audio", [this] { Step(); }});
}
Audio::~Audio() = default;

void Audio::Use(std::unique_ptr<AudioDevice> device) {
    for (Voice& voice : m_voices) Silence(voice);
    m_device = std::move(device);
}

void Audio::PlayAt(std::shared_ptr<const Sound> sound, Vec3 place, float volume, float pitch) {
    if (!sound) return;
    Voice& voice = m_voices.emplace_back();
    voice.sound = std::move(sound);
    voice.place = place;
    voice.volume = volume;
    voice.pitch = pitch;
}

void Audio::Step() {
    double seconds = Time().UnscaledDelta();
    for (Voice& voice : m_voices) {
        const AudioSource* source = voice.source.Get();
        bool loop = voice.main && source && source->loop;
        if (voice.source.Dead()) voice.time = INFINITY;
        if (std::exchange(voice.played, !voice.paused))
            voice.time += seconds * voice.pitch * (source ? source->pitch : 1);
        double length = voice.sound->length;
        if (loop && length > 0 && voice.time >= length) voice.time = std::fmod(voice.time, length);
        if (m_device && voice.time < length) Hear(voice, source);
    }
    std::erase_if(m_voices, [this](Voice& voice) {
        bool ended = !(voice.time < voice.sound->length);
        if (ended) Silence(voice);
        return ended;
    });
}

void Audio::Hear(Voice& voice, const AudioSource* source) {
    bool loop = voice.main && source && source->loop;
    if (!voice.heard) voice.heard = m_device->Start(voice.sound, voice.time, loop);
    if (!voice.heard) return;
    static const AudioSource alone = [] {  // how a sound without a source is heard
        AudioSource s;
        s.spatial = 1;
        return s;
    }();
    const AudioSource& how = source ? *source : alone;
    Vec3 place = source ? source->Place().Position() : voice.place;
    if (m_listener) place = m_listener->Place().Rotation().Inverse() * (place - m_listener->Place().Position());
    float distance = place.Length();
    float fade = 1 - Clamp01((distance - how.minDistance) / std::max(how.maxDistance - how.minDistance, 1e-3f));
    float sides = how.spatial * (1 - Clamp01(how.spread / 360));
    float volume = voice.volume * (source ? source->volume : 1) * Mix(1, fade, how.spatial);
    m_device->Set(voice.heard, place.Normalized() * sides, volume, voice.pitch * how.pitch, loop, voice.paused);
}

void Audio::Silence(Voice& voice) {
    if (m_device && voice.heard) m_device->Stop(voice.heard);
    voice.heard = 0;
}

Audio::Voice* Audio::MainOf(const AudioSource* source) {
    for (Voice& voice : m_voices)
        if (voice.main && voice.source.Get() == source) return &voice;
    return nullptr;
}

void Audio::End(const AudioSource* source, bool oneShotsToo) {
    std::erase_if(m_voices, [&](Voice& voice) {
        bool ended = voice.source.Get() == source && source && (voice.main || oneShotsToo);
        if (ended) Silence(voice);
        return ended;
    });
}

// ---- sources

void AudioSource::OnCreate() {
    if (!clip && !sound.empty()) clip = Sound::FromContent(sound);
}
void AudioSource::OnEnable() {
    if (playOnEnable) Play();
}

void AudioSource::Play(float from) {
    Audio& audio = TheAudio();
    if (Audio::Voice* voice = audio.MainOf(this); voice && voice->paused && voice->sound == clip) {
        voice->paused = false;
        return;
    }
    audio.End(this, false);
    if (!clip || !Active()) return;
    Audio::Voice& voice = audio.m_voices.emplace_back();
    voice.source = this;
    voice.sound = clip;
    voice.time = from;
    voice.main = true;
}
void AudioSource::Pause() {
    if (Audio::Voice* voice = TheAudio().MainOf(this)) voice->paused = true;
}
void AudioSource::Stop() { TheAudio().End(this, true); }

void AudioSource::OneShot(std::shared_ptr<const Sound> shot, float shotVolume, float shotPitch) {
    if (!shot || !Active()) return;
    Audio::Voice& voice = TheAudio().m_voices.emplace_back();
    voice.source = this;
    voice.sound = std::move(shot);
    voice.volume = shotVolume;
    voice.pitch = shotPitch;
}

bool AudioSource::Playing() const {
    for (const Audio::Voice& voice : TheAudio().m_voices)
        if (voice.source.Get() == this && !voice.paused) return true;
    return false;
}
float AudioSource::Seconds() const {
    const Audio::Voice* voice = TheAudio().MainOf(this);
    return voice ? static_cast<float>(voice->time) : 0;
}

void Listener::OnEnable() { TheAudio().m_listener = this; }

}  // namespace engine
