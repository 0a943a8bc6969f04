#include "Script/Data/Tables/Records/Texts.h"

#include "engine/reflect/Describe.h"

DESCRIBE(LocalizationInfo)
DESCRIBE(BaseLocalizationInfo)
DESCRIBE(Country)
DESCRIBE(TempClass)
