#include "Script/UI/InGame/MatchEnd/KXUIEndInning_InningInfo.h"

#include "Script/UI/Widgets/OptionalParts.h"

void KXUIEndInning_InningInfo::SetInning(eInning half) {
    Show(m_pTop, half == eInning::Top);
    Show(m_pBottom, half == eInning::Bottom);
}

DESCRIBE(KXUIEndInning_InningInfo)
