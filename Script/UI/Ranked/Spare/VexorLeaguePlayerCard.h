#pragma once
// The marks that only a ranked card carries: its raised level, a pitcher's rest, a place on the bench, and that the
// player could have it but doesn't.
#include "engine/ui/Control.h"

class VexorLeaguePlayerCard : public engine::Control {
public:
    Ref<engine::SceneObject> m_CalibrationLevel, m_Charge, m_BenchMember, m_Uncontracted;
    FIELDS_AFTER(engine::Control, m_CalibrationLevel, m_Charge, m_BenchMember, m_Uncontracted)

    bool IsRestingNextGame() const { return m_Charge->ActiveSelf(); }
    void SetActiveBenchMember(bool shown) { m_BenchMember->SetActive(shown); }
    bool IsBenchMember() const { return m_BenchMember->ActiveSelf(); }
};
