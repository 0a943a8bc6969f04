#pragma once
// The marks that only a ranked card carries: its raised level, a pitcher's rest, and a place on the bench.
#include "engine/ui/Control.h"

class VexorLeaguePlayerCard : public engine::Control {
public:
    Ref<engine::SceneObject> m_CalibrationLevel, m_Charge, m_BenchMember;
    FIELDS_AFTER(engine::Control, m_CalibrationLevel, m_Charge, m_BenchMember)

    bool IsRestingNextGame() const { return m_Charge->ActiveSelf(); }
    void SetActiveBenchMember(bool shown) { m_BenchMember->SetActive(shown); }

    // Not called by the game itself.
    bool IsBenchMember() const { return m_BenchMember->ActiveSelf(); }
};
