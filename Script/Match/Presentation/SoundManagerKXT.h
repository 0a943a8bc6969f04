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
    void Initialize();                         // once a run: reads the volumes
    void ShiftListener(SceneObject* pTarget);  // it hears from there; none: from the manager
    void PrepareAll();                         // reads every clip on a worker thread, so that none stalls a frame

    // ---- music
    void PlaySoundMainBGM(eSoundID eID, bool bIsFade = true, float fVolume = 1, bool isRestart = false);
    void PlaySoundMainBGM(eSoundID eID, Clip pClip);  // a screen's own
    void PlaySoundPrevMainBGM();
    void StopMainBGM();
    void PauseMainBGM(bool isReset = true);  // with reset it begins anew afterwards
    void UnPauseMainBGM();
    AudioSource* GetMainBGM() const;

    // Over the main music; the listed sounds are held back while it is heard.
    void PlaySoundSubBGM(eSoundID eID, bool bIsFade = true, float fVolume = 1, float fPitch = 1,
                         std::vector<eSoundID> eSoundIDs = {});
    void StopSubBGM();
    bool IsPlayingSubBGM(eSoundID eID) const;
    float GetVolumeSubBGM(eSoundID eID) const;
    void SetPitchPlayingSubBGM(eSoundID eID, float pitch);
    void SetVolumePlayingSubBGM(eSoundID eID, float volume);
    bool IsInhibitSound(eSoundID eID) const;

    // ---- people
    void PlayOneShotSoundReferee(eSoundID eID, bool bIsFade = false, float fVolume = 1);
    void PlayOneShotSoundCheer(eSoundID eID, bool bIsFade = false, float fVolume = 1);
    void PlayOneShotSoundSpectator(eSoundID eID, bool bIsFade = false, float fVolume = 1);
    void HoldBreath(bool bHeld);  // the crowd falls quiet, or murmurs on
    // With `bIsPlay` the line cuts in. Otherwise it waits for the commentator to finish, in place of any line that
    // waited before, and is dropped when its moment has passed. The umpire's calls silence him.
    void PlayOneShotSoundCommentary(eSoundID eID, bool bIsFade = false, float fVolume = 1, bool bIsPlay = false);
    void PlayQueuedSoundCommentary(const std::vector<eSoundID>& listID, bool bIsFade = false, float fVolume = 1);
    bool StopCommentary();
    bool IsPlayCommentary() const;

    // ---- effects; the answer is the clip's length with its delay in seconds, 0 when nothing plays
    float PlayOneShotSoundEffect(eSoundID eID, SceneObject* pTarget, float fVolume = 1);
    float PlayOneShotSoundEffect(eSoundID eID, Clip pClip, SceneObject* pTarget, float fVolume = 1);
    void PlayOneShotSoundEffect(eSoundID eID, Vec3 vPoint, float fVolume = 1, float fPitch = 1);
    float PlaySoundEffect_OneShot(eSoundID eID, SceneObject* pTarget);
    float GetLength(eSoundID eID);

    // ---- all channels
    void Hush(float seconds);  // music and crowd fall silent for so long
    void AllStop();

    // ---- volumes, 0 to 1, kept on the device; muting leaves them as they are
    float GetVolume(eSoundType eType);
    void SetVolume(eSoundType eType, float fVolume);
    void CheckAllVolume();
    void SetWidgetToolsSoundVolume();  // of the screens' own clicks: they follow the cheers
    void CheckSoundMute();
    void SetSoundMute(bool bIsMute);
    void SetSoundRefereeMute(bool bIsMute);
    bool IsPlayableSound(eSoundType eType) const;

    // ---- what a step of the match calls for
    void CheckSoundDecision(eSoundType eType, eGameStep eStep, SceneObject* pTarget = nullptr);
    void CheckSoundListDecision(eSoundType eType, eGameStep eStep);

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
    void OnAppPause(bool bPaused) override;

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
        ePlaySequence eStandBy = ePlaySequence::None, ePlaying = ePlaySequence::None;
        float fElapsed = 0, fRate = 1;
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

    Cue& CueOf(eSoundID eID);                                    // reads its clip at first use
    const Cue* Find(eSoundID eID, std::string_view strMissing);  // none, with that line, when it has no row
    Channel& ChannelOf(eSoundType eType) { return m_listChannel[static_cast<size_t>(eType)]; }
    const Channel& ChannelOf(eSoundType eType) const { return m_listChannel[static_cast<size_t>(eType)]; }
    Line* LineOf(eSoundType eType, ePlaySequence eSequence);
    Line* Playing(eSoundType eType) { return LineOf(eType, ChannelOf(eType).ePlaying); }
    const Line* SubLine(eSoundID eID) const;
    AudioSource* SourceOf(eSoundType eType, ePlaySequence eSequence);
    void PlayOneShot(const Request& request, std::string_view strMissing);
    void PlayAfterDelay(const Request& request);
    void Play(const Request& request);
    void QueueRemark(const Request& request, double patience);
    void SpeakNextRemark();
    void Stop(eSoundType eType);
    void Fade(Line& line, float fSeconds, bool bIn);
    void Mix(eSoundType eType, float fSeconds);
    float Heard(eSoundType eType) const;  // its volume, 0 while muted
    bool IsEffectAllowed(eSoundID eID) const;
    bool Begins(Cue& cue, eSoundID eID);             // false when the same has only just begun
    float Wait(eSoundID eID, const Cue& cue) const;  // seconds until it may be heard
    void StartInTime(eSoundID eID, const Cue& cue, std::function<void()> Start);
    AudioSource* IdleSource(SceneObject& cTarget) const;
    float PlayOnTarget(eSoundID eID, Cue& cue, SceneObject* pTarget, float fVolume);
    void SilenceCommentator(eSoundID eCall);
    void SendEventToPlay(eEffectSoundPlayType eType, eSoundID eID, SceneObject* pTarget, float fVolume, Vec3 vPoint);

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
    void PlayOneShotSoundCheer(eSoundID eID, SceneObject* pTarget, float fVolume = 1);
    void PlayOneShotSoundCheer(eCLUB eClub, int iInning);
    void PlayLoopSoundCheer(eSoundID eID, SceneObject* pTarget, float fVolume = 1);
    void StopLoopSoundCheer(SceneObject* pTarget);
    static std::string GetCheerClubToString(eCLUB eClub) {
        return SoundDecisionController::GetCheerClubToString(eClub);
    }
    void PlayLoopSoundEffect(eSoundID eID, SceneObject* pTarget, float fVolume = 1);
    AudioSource* PlaySoundEffect_Loop(eSoundID eID, SceneObject* pTarget, float fVolume = 1);
    void StopLoopSoundEffect(SceneObject* pTarget);
    void AllStop(ePlaySequence eSequence);
    void AllPause();
    void AllPause(ePlaySequence eSequence);
    void SetAllVolume(float fVolume);
    void SetMainBGMVolume(float fVolume) { SetVolume(eSoundType::SoundMainBGM, fVolume); }
};

extern template class MonoSingleton<SoundManagerKXT>;
