#include "Script/UI/Ranked/Vexor_PitcherIcon.h"

#include "Script/UI/Widgets/OptionalParts.h"

DESCRIBE(Vexor_PitcherIcon)

void Vexor_PitcherIcon::Set(int slotNum, bool isNextMatch) {
    Write(num, slotNum);
    nextMatch->SetActive(isNextMatch);
}
