#pragma once
// The replay of a home run: how many ticks are recorded, and which of them is shown now. The picture keeps what was
// seen; the match goes on while it plays, watched or not.
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/MonoSingleton.h"

class KXFrameReplayKXT : public MonoSingleton<KXFrameReplayKXT> {
public:
    void Initialize();
    void StartRecord(float timeToRecord);  // stops by itself after five seconds, unless 0 is passed
    void StopRecord();
    bool IsRecord() const { return m_bIsRecording; }
    int GetRecordTic() const { return m_iTicToRecord; }
    int RecordCount() const { return m_iRecords; }  // that have begun since the start of the run

    void SetPlay(bool fromStart, Callback<> eventToEndPlay = {});  // the handler is called once, at its end
    void StartPlayMode();
    void StopPlayMode();
    bool IsPlayMode() const { return m_bIsPlayMode; }
    int PlayCount() const { return m_iPlays; }  // how often it has begun from the first tick
    void SetIgnoreToActor(int64_t playerSeq, bool ignored);
    void SetIgnoreToJudge(eJudge type, bool ignored);
    // These are shown as they stand now, not as they were recorded.
    const std::vector<int64_t>& IgnoredActors() const { return m_listIgnoredActor; }
    const std::vector<eJudge>& IgnoredJudges() const { return m_listIgnoredJudge; }

    void OnTick() override;
    int Order() const override { return 10; }  // after the match, so that it records the finished tick

    int m_iTicToRecord = 0;
    bool m_bIsRecording = false, m_bIsPlayMode = false;
    float m_fTicToPlay = 0, m_fPlaySpeed = 1;
    KXEvent<> EventToEndPlay;
    std::vector<Callback<>> m_AddEventToEndPlay;

private:
    void Rewind();

    int m_iRecords = 0, m_iPlays = 0;
    std::vector<int64_t> m_listIgnoredActor;
    std::vector<eJudge> m_listIgnoredJudge;

public:
    // Not called by the game itself.
    void SetPlay(int startTic, float playSpeed);
    void SetStop() { m_fPlaySpeed = 0; }
    void SetSpeedUp(float speed) { m_fPlaySpeed += speed; }
    void SetSpeedDown(float speed) { m_fPlaySpeed += speed; }  // pass a speed below 0
    void SetFastFront() { m_fPlaySpeed = 10; }
    void SetFastBack() { m_fPlaySpeed = 10; }  // also plays forwards
    bool CheckToStopGame() const;
};

extern template class MonoSingleton<KXFrameReplayKXT>;
