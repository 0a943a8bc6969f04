#pragma once
// Follows a match from outside, as a listener at the radio would: tells what happens, keeps a hash over its course and
// counts the runners who are left on base. It changes nothing.
#include "Script/Match/Players/PlayerRecords.h"
#include "Script/Match/Step/StepEvents.h"

class MatchRadio : public Tracked {
public:
    using Teller = std::function<void(std::string_view)>;
    MatchRadio(int firstInning, Teller teller);  // without a teller it keeps the figures only
    ~MatchRadio() override;

    void FrameMove();  // after every tick of the match

    uint64_t m_iState = 14695981039346656037u;
    int64_t m_iTicks = 0;
    std::vector<int> m_listLeftOnBase[2];  // visitors, home; by inning

private:
    void OnStep(const OnChangeStepEvent& event);
    void OnDecision(const KXUIDecisionEvent& event);
    void StartBatter();
    void EndBatter();
    void EndHalf();
    template<class... A> void Tell(std::string_view form, const A&... value) const {
        if (m_pTell) m_pTell(Format(form, value...));
    }

    Teller m_pTell;
    Ref<KXActor> m_pHitter;
    BatterPlayerRecordInfo m_cBefore;  // his record when he came up
    int m_iFirstInning;
    int m_iHalf = 0;  // inning * 2, plus 1 for its second half; 0 between two halves
    int m_iCame = 0;  // at the start of the half: the runners on base less TurnsLessRuns()
};
