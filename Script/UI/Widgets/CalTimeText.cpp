#include "Script/UI/Widgets/CalTimeText.h"

#include "Script/Data/Rules/Economy.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Widgets/OptionalParts.h"

void CalTimeText::Set(DateTime end, Callback<> onEnd, Callback<int32_t, double> onPrice) {
    m_end = end;
    m_onEnd = std::move(onEnd);
    m_onPrice = std::move(onPrice);
    m_endIsDue = true;
}

void CalTimeText::OnFrame() {
    if (!m_endIsDue) return;
    const TimeSpan left = m_end - ServerTime();
    if (left.ticks > 0) {
        Write(label, KXUtil::GetTimeSpanThree(left));
        return m_onPrice(GetChestCostByCompleteTime(m_end), left.TotalSeconds());
    }
    m_endIsDue = false;
    std::exchange(m_onEnd, {})();
}

DESCRIBE(CalTimeText)
