// Registers the ranked mode's classes that differ from their base only in their template.
#include "Script/UI/Ranked/Control_VexorSelectPlayerCard.h"
#include "Script/UI/Ranked/VexorBatterOrder.h"
#include "Script/UI/Ranked/VexorPlayerLvInfoUI.h"

DESCRIBE(Control_VexorSelectPlayerCard)
DESCRIBE(VexorBatterOrder)
DESCRIBE(VexorPlayerLvInfoUI)
