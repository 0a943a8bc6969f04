#pragma once
// Tells how much of the day's allowance for giving cards is used, and when the next day begins. Goes away at the next
// touch or key.
#include "Script/UI/Controls/SpeechBubble.h"

class DonationAllowance : public Mono_SpeechBubble {
public:
    Ref<Label> m_LabelDonateCount, m_LabelDonateResetTime;
    FIELDS_AFTER(Mono_SpeechBubble, m_LabelDonateCount, m_LabelDonateResetTime)

    void OnLate() override;
};
