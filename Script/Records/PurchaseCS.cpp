#include "Script/Records/PurchaseCS.h"

#include "engine/reflect/Describe.h"

DESCRIBE(PurchaseCS)
