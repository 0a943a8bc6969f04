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

float LegecyAnimationEvent::LengthOf(std::string_view strClip) const { return Clips().Length(strClip); }

void LegecyAnimationEvent::Play(std::string_view animation, float duration, Callback<> onFinish, bool remainEventPlay) {
    const std::string strClip(animation);
    if (remainEventPlay) {
        FireAll();
    } else {
        ClearEvent();
        mDicSkipEvent.clear();
    }
    mQueNextAniInfo.clear();
    Set(strClip, duration, std::move(onFinish));
}
void LegecyAnimationEvent::Play(std::string_view animation, Callback<> onFinish, bool remainEventPlay) {
    if (mAnim) Play(animation, LengthOf(animation), std::move(onFinish), remainEventPlay);
}
Answer<bool> LegecyAnimationEvent::PlayAsync(std::string_view animation, float duration, bool remainEventPlay) {
    Answer<bool> pAnswer;
    Play(animation, duration, {this, "PlayAsync", [pAnswer] { pAnswer.Set(true); }}, remainEventPlay);
    return pAnswer;
}
void LegecyAnimationEvent::PlayQueued(std::string_view clipName, float duration, Callback<> onFinish) {
    if (CurAnimationInfo.IsClear()) {
        Play(clipName, duration, std::move(onFinish), false);
    } else {
        mQueNextAniInfo.push_back({std::string(clipName), duration, std::move(onFinish)});
    }
}
Routine<> LegecyAnimationEvent::IPlay() {
    auto pEnded = std::make_shared<bool>(false);
    Play(Default(), LengthOf(Default()), {this, "IPlay", [pEnded] { *pEnded = true; }}, false);
    while (!*pEnded) co_await NextFrame();
}
Routine<> LegecyAnimationEvent::IActive() {
    co_await NextFrame();
    Object().SetActive(true);
}

void LegecyAnimationEvent::Set(AnimationInfo info) {
    CurAnimationInfo = std::move(info);
    if (!mAnim) return;
    const std::string strClip = CurAnimationInfo.m_ClipName;
    const ClipEvent* pSkipStart = nullptr;
    if (const Clip* pClip = Clips().Find(strClip))
        for (const ClipEvent& event : pClip->events) {
            if (event.method == "Event_SkipStart") {
                pSkipStart = &event;
            } else if (event.method == "Event_SkipEnd") {
                if (pSkipStart) mDicSkipEvent.emplace_back(std::exchange(pSkipStart, nullptr), &event);
            } else {
                mQueAnimationEvent.push_back(&event);
            }
        }
    if (strClip != Default()) mAnim->Stop();
    mAnim->Play(strClip);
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
    const std::string strClip = CurAnimationInfo.m_ClipName;
    const ClipState* pState = Item(strClip);
    const double fTime = pState ? pState->time : 0;
    if (!mQueAnimationEvent.empty() && mQueAnimationEvent.front()->time < fTime) {  // one a frame
        const ClipEvent* pEvent = mQueAnimationEvent.front();
        mQueAnimationEvent.pop_front();
        PlayEvent(*pEvent);
    }
    if (!pState || !mAnim->Playing(strClip) || fTime > CurAnimationInfo.m_Duration) Finish();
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

void LegecyAnimationEvent::SetSpeed(std::string_view strClip, float fSpeed) {
    if (ClipState* pState = Item(strClip)) pState->speed = fSpeed;
}
bool LegecyAnimationEvent::IsPause() const {
    const ClipState* pState = Item(Default());
    return pState && pState->speed == 0;
}
void LegecyAnimationEvent::Sample(float _normalizeTime) { Extensions::AnimationSample(mAnim, _normalizeTime); }
void LegecyAnimationEvent::Stop() {
    if (mAnim) mAnim->Stop();
}

// ---- hurrying

void LegecyAnimationEvent::SkipSpeed(float speed) {
    SetSpeed(CurAnimationInfo.m_ClipName, speed);
    for (const auto& pSource : mListAudioSource)
        if (pSource) pSource->pitch = speed;
}
bool LegecyAnimationEvent::Skip() {
    const ClipState* pState = Item(CurAnimationInfo.m_ClipName);
    for (auto [pFrom, pTo] : mDicSkipEvent)
        if (pState && pFrom->time < pState->time && pState->time < pTo->time) {
            SkipSpeed(pFrom->number);
            return true;
        }
    return false;
}
bool LegecyAnimationEvent::SkipEnd() {
    const ClipState* pState = Item(CurAnimationInfo.m_ClipName);
    for (size_t i = 0; i < mDicSkipEvent.size(); ++i)
        if (!pState || mDicSkipEvent[i].second->time < pState->time) {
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
    for (const ClipEvent* pEvent : std::exchange(mQueAnimationEvent, {})) PlayEvent(*pEvent);
}
void LegecyAnimationEvent::Event(std::string EventName) {
    Log("Event :: " + EventName);
    const ClipState* pState = Item(CurAnimationInfo.m_ClipName);
    if (!pState || mQueAnimationEvent.empty() || mQueAnimationEvent.front()->time >= pState->time) return;
    mQueAnimationEvent.pop_front();
    OnEvent(EventName);
}
void LegecyAnimationEvent::Fired(std::string functionName) {
    if (!mQueAnimationEvent.empty() && mQueAnimationEvent.front()->method == functionName)
        mQueAnimationEvent.pop_front();
}
void LegecyAnimationEvent::PlaySoundEffect(std::string id) {
    Single::Sound()->PlayOneShotSoundEffect(KXUtil::StringToEnum<eSoundID>(id), &Object(), 1);
}
