#pragma once
// A card's season record, which is asked of the server once. A pitcher's panel flips between his pitches and his
// record.
#include "Script/Network/Messages/Cards.h"
#include "engine/ui/Screen.h"

class PlayerCardInfo_RecordnPitching : public ScreenPart {
public:
    Ref<SceneObject> go_Pitching, go_Record, m_figures, m_noRecord;
    std::vector<Ref<SceneObject>> labels_pitcher, labels_hitter;  // four rows each, with a label "Value"
    FIELDS_AFTER(ScreenPart, go_Pitching, go_Record, m_figures, m_noRecord, labels_pitcher, labels_hitter)
    METHODS(OnClick_Change)

    void Set(bool isPitcher, int64_t playerSeq);  // 0: a card that isn't owned has no record
    void OnClick_Change();
    void OnClick_RecordRefresh();

private:
    using Answer = Tcp::Session::Game::RequestPlayerRecordAck;
    void SetPlayerRecord(const Answer& record);
    void ShowSide(bool showsPitching);
    Routine<> Flip();

    bool IsPitch = false;
    int64_t PlayerSeq = 0;
    OrderedMap<int64_t, Answer> dicRequestPlayerRecordAck;
    RoutineHandle m_flip;
};
