#pragma once
// Plays an object's clips one after the other: each with an action at its end, its events fired in order, and stretches
// that a touch may hurry through.
#include <deque>

#include "Script/Game.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/audio/Audio.h"

struct AnimationInfo {
    std::string m_ClipName;            // empty: no clip
    float m_Duration = 3.4028235e38f;  // seconds; a looping clip ends then
    Callback<> OnFinish;
    bool IsClear() const { return m_ClipName.empty(); }
    void Clear() { *this = {}; }
};

class LegecyAnimationEvent : public Component {
public:
    enum class eSkip { None = 0, Start, Ing, End };

    // remainEventPlay: the events that the clip before has left are fired first, else dropped.
    void Play(std::string_view animation, float duration, Callback<> onFinish, bool remainEventPlay);
    void Play(std::string_view animation, Callback<> onFinish, bool remainEventPlay = false);
    void Play(std::string_view animation, bool remainEventPlay = false) {
        Play(animation, Callback<>{}, remainEventPlay);
    }
    void Play(const char* animation) { Play(std::string_view(animation)); }  // or it would count as `true`
    void Play(Callback<> onFinish, bool remainEventPlay = false) {
        Play(Default(), std::move(onFinish), remainEventPlay);
    }
    void Play(bool remainEventPlay = false) { Play(Default(), Callback<>{}, remainEventPlay); }

    void Pause() { SetSpeed(Default(), 0); }
    void Resume() { SetSpeed(Default(), 1); }
    bool IsPause() const;
    void SetSkip() { m_Skip = eSkip::Start; }
    void ClearEvent() { mQueAnimationEvent.clear(); }
    ClipState* Item(std::string_view name) const { return mAnim ? mAnim->State(name) : nullptr; }
    void Set(std::string_view clipName, float duration, Callback<> onFinish) {
        Set({std::string(clipName), duration, std::move(onFinish)});
    }
    void Set(AnimationInfo info);
    void SkipSpeed(float speed);
    void PlayEvent(const ClipEvent& animEvent);

    // Called by name from clips.
    void Event(std::string eventName);
    void Fired(std::string functionName);
    void PlaySoundEffect(std::string id);

    void OnCreate() override;
    void OnEnable() override;
    void OnLate() override;
    FIELDS()
    METHODS(Event, Fired, PlaySoundEffect)

    Ref<ClipPlayer> mAnim;
    AnimationInfo CurAnimationInfo;
    eSkip m_Skip = eSkip::None;
    Callback<const std::string&> OnEvent;
    std::vector<Ref<AudioSource>> mListAudioSource;  // play as fast as the clip

private:
    std::string Default() const { return mAnim ? mAnim->defaultClip : ""; }
    float LengthOf(std::string_view clipName) const;
    void SetSpeed(std::string_view clipName, float speed);
    void FireAll();
    void Finish();
    bool Skip();
    bool SkipEnd();

    std::deque<const ClipEvent*> mQueAnimationEvent;                           // not fired yet
    std::vector<std::pair<const ClipEvent*, const ClipEvent*>> mDicSkipEvent;  // from, to
    std::deque<AnimationInfo> mQueNextAniInfo;
    bool mIsActionOnFinish = false;  // this clip's OnFinish has been called

public:
    // Not called by the game itself.
    Answer<bool> PlayAsync(std::string_view animation, float duration, bool remainEventPlay = false);
    Answer<bool> PlayAsync(bool remainEventPlay = false) {
        return PlayAsync(Default(), LengthOf(Default()), remainEventPlay);
    }
    void PlayQueued(std::string_view clipName, float duration, Callback<> onFinish);
    void PlayQueued(std::string_view clipName, Callback<> onFinish) {
        PlayQueued(clipName, LengthOf(clipName), std::move(onFinish));
    }
    Routine<> IActive();  // shows the object in the next frame
    void Sample(float normalizedTime);
    void Stop();        // the clip's end follows in the next frame
    Routine<> IPlay();  // the default clip, until it has ended
};
