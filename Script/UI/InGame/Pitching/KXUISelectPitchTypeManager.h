#pragma once
// The pitches of the pitcher, a button each. A press throws.
#include "Script/Framework/Enums/Pitch.h"
#include "engine/ui/Control.h"

class KXUISelectPitchTypeButton;

class KXUISelectPitchTypeManager : public engine::Control {
public:
    std::vector<Ref<KXUISelectPitchTypeButton>> m_pButtons;
    FIELDS_AFTER(engine::Control, m_pButtons)

    void SetPitchButtons(Callback<ePitchType> press, Callback<> release);  // of the present pitcher
    void SelectPitchType(ePitchType type);                                 // lights its button; none: no button
    ePitchType GetCurrent() const { return m_eCurPitchType; }              // the one selected last, else the first
    KXUISelectPitchTypeButton* GetButton(ePitchType type) const;           // or none

private:
    ePitchType m_eCurPitchType = ePitchType::None;
};
