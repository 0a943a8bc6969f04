#pragma once
// Plays all that the game gives to be heard: music on two channels, the umpire, cheers and the crowd on one each, and
// effects at objects and places. A channel uses its four sources in turn. It lives for the whole run.
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/MatchEnums.h"
#include "Script/Framework/MonoSingleton.h"
#include "Script/Match/Presentation/SoundDecisionController.h"

namespace engine {
class AudioSource;
struct Sound;
}  // namespace engine

// Raised when an effect begins, so that a replay can play it again.
struct PlaySoundEventInfo {
    eEffectSoundPlayType m_ePlayType{};
    eSoundID m_eSoundID{};
    SceneObject* m_pTarget = nullptr;  // none for a point
    float m_fVolume = 1;
    Vec3 m_v3Point;
};
struct StopSoundEventInfo {
    eEffectSoundStopType m_eStopType{};
    SceneObject* m_pTarget = nullptr;
};

class SoundManagerKXT : public MonoSingleton<SoundManagerKXT> {
public:
    enum class ePlaySequence { None = 0, First, Second, Third, Fourth, Max };
    using Clip = std::shared_ptr<const Sound>;

    SoundManagerKXT();
    ~SoundManagerKXT() override;
    void Initialize();                        // once a run: reads the volumes
    void ShiftListener(SceneObject* target);  // it hears from there; none: from the manager
    void PrepareAll();                        // reads every clip on a worker thread, so that none stalls a frame

    // ---- music
    void PlaySoundMainBGM(eSoundID id, bool fades = true, float volume = 1, bool isRestart = false);
    void PlaySoundMainBGM(eSoundID id, Clip clip);  // a screen's own
    void PlaySoundPrevMainBGM();
    void StopMainBGM();
    void PauseMainBGM(bool isReset = true);  // with reset it begins anew afterwards
    void UnPauseMainBGM();
    AudioSource* GetMainBGM() const;

    // Over the main music; the listed sounds are held back while it is heard.
    void PlaySoundSubBGM(eSoundID id, bool fades = true, float volume = 1, float pitch = 1,
                         std::vector<eSoundID> heldBack = {});
    void StopSubBGM();
    bool IsPlayingSubBGM(eSoundID id) const;
    float GetVolumeSubBGM(eSoundID id) const;
    void SetPitchPlayingSubBGM(eSoundID id, float pitch);
    void SetVolumePlayingSubBGM(eSoundID id, float volume);
    bool IsInhibitSound(eSoundID id) const;

    // ---- people
    void PlayOneShotSoundReferee(eSoundID id, bool fades = false, float volume = 1);
    void PlayOneShotSoundCheer(eSoundID id, bool fades = false, float volume = 1);
    void PlayOneShotSoundSpectator(eSoundID id, bool fades = false, float volume = 1);
    void HoldBreath(bool held);  // the crowd falls quiet, or murmurs on
    // With `interrupts` the line cuts in. Otherwise it waits for the commentator to finish, in place of any line that
    // waited before, and is dropped when its moment has passed. The umpire's calls silence him.
    void PlayOneShotSoundCommentary(eSoundID id, bool fades = false, float volume = 1, bool interrupts = false);
    void PlayQueuedSoundCommentary(const std::vector<eSoundID>& ids, bool fades = false, float volume = 1);
    bool StopCommentary();  // always false
    bool IsPlayCommentary() const;

    // ---- effects; the answer is the clip's length with its delay in seconds, 0 when nothing plays
    float PlayOneShotSoundEffect(eSoundID id, SceneObject* target, float volume = 1);
    float PlayOneShotSoundEffect(eSoundID id, Clip clip, SceneObject* target, float volume = 1);
    void PlayOneShotSoundEffect(eSoundID id, Vec3 point, float volume = 1, float pitch = 1);
    float PlaySoundEffect_OneShot(eSoundID id, SceneObject* target);
    float GetLength(eSoundID id);

    // ---- all channels
    void Hush(float seconds);  // music and crowd fall silent for so long
    void AllStop();

    // ---- volumes, 0 to 1, kept on the device; muting leaves them as they are
    float GetVolume(eSoundType type);
    void SetVolume(eSoundType type, float volume);
    void CheckAllVolume();
    void SetWidgetToolsSoundVolume();  // of the screens' own clicks: they follow the cheers
    void CheckSoundMute();
    void SetSoundMute(bool muted);
    void SetSoundRefereeMute(bool muted);
    bool IsPlayableSound(eSoundType type) const;

    // ---- what a step of the match calls for
    void CheckSoundDecision(eSoundType type, eGameStep step, SceneObject* target = nullptr);
    void CheckSoundListDecision(eSoundType type, eGameStep step);

    SoundDecisionController m_cSoundDecisionController;
    Ref<SceneObject> Listener, m_goAudioSourceList;
    eSoundID CurruentBGM = eSoundID::None, PrevBGM = eSoundID::None;
    OrderedMap<eSoundID, std::vector<eSoundID>> List_BlockSound;  // by sub music
    KXEvent<PlaySoundEventInfo> EventToPlay;
    KXEvent<StopSoundEventInfo> EventToStop;

    void OnInitialize() override;
    void OnFinalize() override;
    void OnStart() override { CheckSoundMute(); }
    void OnFrame() override;
    void OnAppPause(bool paused) override;

private:
    using enum eSoundType;
    static constexpr size_t Types = static_cast<size_t>(eSoundType::Max);
    struct Cue {  // a row of the sound table with its clip
        Clip pClip;
        std::vector<Clip> listTake;  // more recordings of the same, heard in turn with it
        size_t iTake = 0;
        float fDelay = 0;
        bool bLoop = false, bKnown = false, bRead = false;
        double dStarted = -1;  // frame time
    };
    struct Line {  // one source of a channel
        Ref<AudioSource> pSource;
        eSoundID eID{};
        float fVolume = 1, fFade = 1, fFadeSpeed = 0;  // what was asked for; 0 to 1, and its change a second
    };
    struct Channel {
        std::array<Line, 4> listLine;
        ePlaySequence eStandBy = ePlaySequence::None;  // the line that begins next
        ePlaySequence ePlaying = ePlaySequence::None;
        float fElapsed = 0;  // seconds since the latest began
        float fRate = 1;     // part of its volume that is left to it
        bool bInFade = false;
    };
    struct Request {
        eSoundType eType;
        eSoundID eID;
        bool bIsFade;
        float fVolume, fPitch = 1;
        bool isRestart = false;
    };
    struct Remark {  // a line of commentary that has not begun
        Request request;
        double from;      // frame time at which it may begin
        double patience;  // seconds that it may begin later
    };

    Cue& CueOf(eSoundID id);                                 // reads its clip at first use
    const Cue* Find(eSoundID id, std::string_view missing);  // none, with that line, when it has no row
    Channel& ChannelOf(eSoundType type) { return m_listChannel[static_cast<size_t>(type)]; }
    const Channel& ChannelOf(eSoundType type) const { return m_listChannel[static_cast<size_t>(type)]; }
    Line* LineOf(eSoundType type, ePlaySequence sequence);
    Line* Playing(eSoundType type) { return LineOf(type, ChannelOf(type).ePlaying); }
    const Line* SubLine(eSoundID id) const;
    AudioSource* SourceOf(eSoundType type, ePlaySequence sequence);
    void PlayOneShot(const Request& request, std::string_view missing);
    void PlayAfterDelay(const Request& request);
    void Play(const Request& request);
    void QueueRemark(const Request& request, double patience);
    void SpeakNextRemark();
    void Stop(eSoundType type);
    void Fade(Line& line, float seconds, bool fadesIn);
    void Mix(eSoundType type, float seconds);
    float Heard(eSoundType type) const;  // its volume, 0 while muted
    bool IsEffectAllowed(eSoundID id) const;
    bool Begins(Cue& cue, eSoundID id);             // false when the same has only just begun
    float Wait(eSoundID id, const Cue& cue) const;  // seconds until it may be heard
    void StartInTime(eSoundID id, const Cue& cue, std::function<void()> start);
    AudioSource* IdleSource(SceneObject& target) const;
    float PlayOnTarget(eSoundID id, Cue& cue, SceneObject* target, float volume);
    void SilenceCommentator(eSoundID call);
    void SendEventToPlay(eEffectSoundPlayType type, eSoundID id, SceneObject* target, float volume, Vec3 point);

    std::array<Channel, Types> m_listChannel;
    std::array<float, Types> m_listVolume{};
    std::array<bool, Types> m_listMute{};
    std::vector<Cue> m_listCue;
    std::vector<Remark> m_remarks;  // in the order in which they are spoken
    // Frame times: until when music and crowd are silent and the commentator keeps quiet; of the last contact.
    double m_dHushedUntil = -1, m_dCalledUntil = -1, m_dBatHit = -1;
    bool m_bSoundManagerInitialized = false, m_bBreathHeld = false;

public:
    // Not called by the game itself.
    bool IsPlayingMainBGM() const;
    void PlayOneShotSoundCheer(eSoundID id, SceneObject* target, float volume = 1);
    void PlayOneShotSoundCheer(eCLUB club, int inning);
    void PlayLoopSoundCheer(eSoundID id, SceneObject* target, float volume = 1);
    void StopLoopSoundCheer(SceneObject* target);
    static std::string GetCheerClubToString(eCLUB club) { return SoundDecisionController::GetCheerClubToString(club); }
    void PlayLoopSoundEffect(eSoundID id, SceneObject* target, float volume = 1);
    AudioSource* PlaySoundEffect_Loop(eSoundID id, SceneObject* target, float volume = 1);
    void StopLoopSoundEffect(SceneObject* target);
    void AllStop(ePlaySequence sequence);
    void AllPause();
    void AllPause(ePlaySequence sequence);
    void SetAllVolume(float volume);
    void SetMainBGMVolume(float volume) { SetVolume(eSoundType::SoundMainBGM, volume); }
};

extern template class MonoSingleton<SoundManagerKXT>;
