#include "Script/UI/Ranked/Vexor_PitcherIcon.h"

#include "Script/UI/Widgets/OptionalParts.h"

void Vexor_PitcherIcon::Set(int slotNum, bool isNextMatch) {
    Write(num, slotNum);
    nextMatch->SetActive(isNextMatch);
}

DESCRIBE(Vexor_PitcherIcon)
