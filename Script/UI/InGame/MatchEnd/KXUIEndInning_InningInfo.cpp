#include "Script/UI/InGame/MatchEnd/KXUIEndInning_InningInfo.h"

#include "Script/UI/Widgets/OptionalParts.h"

void KXUIEndInning_InningInfo::SetInning(eInning eHalf) {
    Show(m_pTop, eHalf == eInning::Top);
    Show(m_pBottom, eHalf == eInning::Bottom);
}

DESCRIBE(KXUIEndInning_InningInfo)
