#pragma once
// Chooses who meets whom in a batting practice: a wheel of pitchers and a wheel of batters, each with the details of
// its chosen player. The practice is paused meanwhile.
#include "Script/Network/Messages/Cards.h"
#include "Script/UI/InGame/PausingPopup.h"

class ExercisePlayerDetails;
class KXUIExercisePlayerWheel;

class KXUIExerciseSelectPlayer : public PausingPopup {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - ExerciseSelectPlayer",
                                            .UIType = eUIType::Modeless,
                                            .depthGroup = PopupGroup};
    void OpenSample() override;
    void OnFrame() override;

    void OpenExerciseSelectPlayerPopup();
    void Close() { ClosePopup(); }
    void Ok();

    Ref<KXUIExercisePlayerWheel> m_pPitcherWheel, m_pHitterWheel;
    Ref<ExercisePlayerDetails> m_pPitcherDetails, m_pHitterDetails;
    FIELDS(m_pPitcherWheel, m_pHitterWheel, m_pPitcherDetails, m_pHitterDetails)
    METHODS(Close, Ok)

private:
    using RecordAck = Tcp::Session::Game::RequestPlayerRecordAck;
    // The season records of one wheel's players, kept for the whole practice.
    struct RecordCache {
        bool includesPitching;
        OrderedMap<int64_t, RecordAck> byPlayerSeq{};
        int64_t lastAsked = 0;
    };

    ePauseReason Reason() const override;
    void ShowChosen();
    void RecordRefresh(const KXUIExercisePlayerWheel& wheel, RecordCache& cache);

    RecordCache dicRequestHitterPlayerRecordAck{.includesPitching = false};
    RecordCache dicRequestPitcherPlayerRecordAck{.includesPitching = true};
};
