#include "Script/Match/Presentation/LegecyAnimationEvent.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

DESCRIBE(LegecyAnimationEvent)

void LegecyAnimationEvent::OnCreate() {
    mAnim = Object().Get<ClipPlayer>();
    if (mAnim) mAnim->firesEvents = false;  // they are fired here
}
void LegecyAnimationEvent::OnEnable() {
    if (!mAnim || !mAnim->playOnEnable) return;
    ClearEvent();
    mDicSkipEvent.clear();
    Set(Default(), LengthOf(Default()), {});
}

// ---- playing

float LegecyAnimationEvent::LengthOf(std::string_view clipName) const { return Clips().Length(clipName); }

void LegecyAnimationEvent::Play(std::string_view animation, float duration, Callback<> onFinish, bool remainEventPlay) {
    const std::string clipName(animation);
    if (remainEventPlay) {
        FireAll();
    } else {
        ClearEvent();
        mDicSkipEvent.clear();
    }
    mQueNextAniInfo.clear();
    Set(clipName, duration, std::move(onFinish));
}
void LegecyAnimationEvent::Play(std::string_view animation, Callback<> onFinish, bool remainEventPlay) {
    if (mAnim) Play(animation, LengthOf(animation), std::move(onFinish), remainEventPlay);
}
Answer<bool> LegecyAnimationEvent::PlayAsync(std::string_view animation, float duration, bool remainEventPlay) {
    Answer<bool> answer;
    Play(animation, duration, {this, "PlayAsync", [answer] { answer.Set(true); }}, remainEventPlay);
    return answer;
}
void LegecyAnimationEvent::PlayQueued(std::string_view clipName, float duration, Callback<> onFinish) {
    if (CurAnimationInfo.IsClear()) {
        Play(clipName, duration, std::move(onFinish), false);
    } else {
        mQueNextAniInfo.push_back({std::string(clipName), duration, std::move(onFinish)});
    }
}
Routine<> LegecyAnimationEvent::IPlay() {
    auto ended = std::make_shared<bool>(false);
    Play(Default(), LengthOf(Default()), {this, "IPlay", [ended] { *ended = true; }}, false);
    while (!*ended) co_await NextFrame();
}
Routine<> LegecyAnimationEvent::IActive() {
    co_await NextFrame();
    Object().SetActive(true);
}

void LegecyAnimationEvent::Set(AnimationInfo info) {
    CurAnimationInfo = std::move(info);
    if (!mAnim) return;
    const std::string clipName = CurAnimationInfo.m_ClipName;
    const ClipEvent* skipStart = nullptr;
    if (const Clip* clip = Clips().Find(clipName))
        for (const ClipEvent& event : clip->events) {
            if (event.method == "Event_SkipStart") {
                skipStart = &event;
            } else if (event.method == "Event_SkipEnd") {
                if (skipStart) mDicSkipEvent.emplace_back(std::exchange(skipStart, nullptr), &event);
            } else {
                mQueAnimationEvent.push_back(&event);
            }
        }
    if (clipName != Default()) mAnim->Stop();
    mAnim->Play(clipName);
    mIsActionOnFinish = false;
    m_Skip = eSkip::None;
    SkipSpeed(1);
}

void LegecyAnimationEvent::OnLate() {
    if (CurAnimationInfo.IsClear() || !mAnim) return;
    if (m_Skip == eSkip::Start && Skip()) {
        m_Skip = eSkip::Ing;
    } else if (m_Skip == eSkip::Ing && SkipEnd()) {
        m_Skip = eSkip::End;
    }
    const std::string clipName = CurAnimationInfo.m_ClipName;
    const ClipState* state = Item(clipName);
    const double time = state ? state->time : 0;
    if (!mQueAnimationEvent.empty() && mQueAnimationEvent.front()->time < time) {  // one a frame
        const ClipEvent* event = mQueAnimationEvent.front();
        mQueAnimationEvent.pop_front();
        PlayEvent(*event);
    }
    if (!state || !mAnim->Playing(clipName) || time > CurAnimationInfo.m_Duration) Finish();
}
void LegecyAnimationEvent::Finish() {
    if (!std::exchange(mIsActionOnFinish, true)) {
        const Callback<> OnFinish = CurAnimationInfo.OnFinish;
        OnFinish();
        if (!mIsActionOnFinish) return;  // it has begun another clip
    }
    FireAll();
    if (mQueNextAniInfo.empty()) {
        CurAnimationInfo.Clear();
    } else {
        AnimationInfo next = std::move(mQueNextAniInfo.front());
        mQueNextAniInfo.pop_front();
        Set(std::move(next));
    }
}

void LegecyAnimationEvent::SetSpeed(std::string_view clipName, float speed) {
    if (ClipState* state = Item(clipName)) state->speed = speed;
}
bool LegecyAnimationEvent::IsPause() const {
    const ClipState* state = Item(Default());
    return state && state->speed == 0;
}
void LegecyAnimationEvent::Sample(float normalizedTime) { Extensions::AnimationSample(mAnim, normalizedTime); }
void LegecyAnimationEvent::Stop() {
    if (mAnim) mAnim->Stop();
}

// ---- hurrying

void LegecyAnimationEvent::SkipSpeed(float speed) {
    SetSpeed(CurAnimationInfo.m_ClipName, speed);
    for (const auto& source : mListAudioSource)
        if (source) source->pitch = speed;
}
bool LegecyAnimationEvent::Skip() {
    const ClipState* state = Item(CurAnimationInfo.m_ClipName);
    for (auto [from, to] : mDicSkipEvent)
        if (state && from->time < state->time && state->time < to->time) {
            SkipSpeed(from->number);
            return true;
        }
    return false;
}
bool LegecyAnimationEvent::SkipEnd() {
    const ClipState* state = Item(CurAnimationInfo.m_ClipName);
    for (size_t i = 0; i < mDicSkipEvent.size(); ++i)
        if (!state || mDicSkipEvent[i].second->time < state->time) {
            SkipSpeed(1);
            mDicSkipEvent.erase(mDicSkipEvent.begin() + static_cast<std::ptrdiff_t>(i));
            return true;
        }
    return false;
}

// ---- events

void LegecyAnimationEvent::PlayEvent(const ClipEvent& animEvent) {
    if (animEvent.method == "Event") {
        OnEvent(animEvent.text);
    } else if (animEvent.method != "Event_Sound") {
        Object().Call(animEvent.method, {animEvent.text, animEvent.number, nullptr});
    }
}
void LegecyAnimationEvent::FireAll() {
    for (const ClipEvent* event : std::exchange(mQueAnimationEvent, {})) PlayEvent(*event);
}
void LegecyAnimationEvent::Event(std::string eventName) {
    Log("Event :: " + eventName);
    const ClipState* state = Item(CurAnimationInfo.m_ClipName);
    if (!state || mQueAnimationEvent.empty() || mQueAnimationEvent.front()->time >= state->time) return;
    mQueAnimationEvent.pop_front();
    OnEvent(eventName);
}
void LegecyAnimationEvent::Fired(std::string functionName) {
    if (!mQueAnimationEvent.empty() && mQueAnimationEvent.front()->method == functionName)
        mQueAnimationEvent.pop_front();
}
void LegecyAnimationEvent::PlaySoundEffect(std::string id) {
    Single::Sound()->PlayOneShotSoundEffect(KXUtil::StringToEnum<eSoundID>(id), &Object(), 1);
}
