#include "Script/Match/Engine/KXFrameReplayKXT.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"

KXFrameReplayKXT* Single::FrameReplay() { return KXFrameReplayKXT::Instance(); }

namespace {
constexpr std::string_view StopEvent = "StopRecord";
constexpr float LongestRecord = 5;  // seconds
}  // namespace

void KXFrameReplayKXT::Initialize() {
    m_iTicToRecord = 0;
    m_fTicToPlay = 0;
    m_fPlaySpeed = 1;
    m_bIsRecording = m_bIsPlayMode = false;
    m_listIgnoredActor.clear();
    m_listIgnoredJudge.clear();
}
void KXFrameReplayKXT::StartRecord(float timeToRecord) {
    Initialize();
    ++m_iRecords;
    m_bIsRecording = true;
    Single::Timer()->DelTimeEvent(StopEvent);  // that of an earlier record would cut this one short
    if (timeToRecord != 0)
        Single::Timer()->AddTimeEvent(StopEvent, Call<&KXFrameReplayKXT::StopRecord>(this), LongestRecord);
}
void KXFrameReplayKXT::StopRecord() {
    m_bIsRecording = false;
    Single::Timer()->DelTimeEvent(StopEvent);
}

void KXFrameReplayKXT::SetPlay(bool fromStart, Callback<> eventToEndPlay) {
    if (!m_bIsPlayMode) StartPlayMode();
    if (fromStart) Rewind();
    m_fPlaySpeed = 1;
    if (eventToEndPlay) m_AddEventToEndPlay.push_back(std::move(eventToEndPlay));
}
void KXFrameReplayKXT::StartPlayMode() {
    if (m_iTicToRecord == 0) {
        KXUtil::Log("녹화된 기록이 없습니다!!");
    } else {
        m_bIsPlayMode = true;
    }
}
void KXFrameReplayKXT::Rewind() {
    m_fTicToPlay = 0;
    ++m_iPlays;
}
void KXFrameReplayKXT::StopPlayMode() { m_bIsPlayMode = false; }
void KXFrameReplayKXT::SetIgnoreToActor(int64_t playerSeq, bool ignored) {
    std::erase(m_listIgnoredActor, playerSeq);
    if (ignored) m_listIgnoredActor.push_back(playerSeq);
}
void KXFrameReplayKXT::SetIgnoreToJudge(eJudge type, bool ignored) {
    if (ignored) m_listIgnoredJudge.push_back(type);
}

// Over once it has passed the end, and at once when there is nothing to show.
void KXFrameReplayKXT::OnTick() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->IsSafeEngine()) return;
    if (m_bIsRecording) ++m_iTicToRecord;
    if (m_bIsPlayMode) {
        m_fTicToPlay += m_fPlaySpeed;
        if (m_fTicToPlay < 0) m_fTicToPlay = static_cast<float>(m_iTicToRecord);
        if (m_fTicToPlay <= static_cast<float>(m_iTicToRecord)) return;
        Rewind();
    }
    if (m_AddEventToEndPlay.empty()) return;
    for (Callback<>& handler : std::exchange(m_AddEventToEndPlay, {})) EventToEndPlay.Add(std::move(handler));
    const KXEvent<> ended = std::exchange(EventToEndPlay, {});
    ended.CallBack();
}

// ---- not called by the game itself

void KXFrameReplayKXT::SetPlay(int startTic, float playSpeed) {
    if (!m_bIsPlayMode) StartPlayMode();
    m_fTicToPlay = static_cast<float>(startTic);
    m_fPlaySpeed = playSpeed;
}
bool KXFrameReplayKXT::CheckToStopGame() const { return Single::Engine()->IsPause; }

template class MonoSingleton<KXFrameReplayKXT>;
