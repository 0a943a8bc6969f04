/*
 * Writes today's donations against the daily limit, and the time left until the reset, at each
 * OnLate, so both follow changes while the bubble shows.
 */
#include "Script/UI/Club/DonationAllowance.h"

#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"

using namespace ClubUI;

void DonationAllowance::OnLate() {
    m_LabelDonateCount->SetText(Fraction(DonatedToday(), MyDonationRule().DailyDonation));
    WriteTimeLeft(*m_LabelDonateResetTime, KXUtil::GetTimeSpanThree(Relations().GetDailyDonationTime()));
}

DESCRIBE(DonationAllowance)
