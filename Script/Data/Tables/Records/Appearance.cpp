#include "Script/Data/Tables/Records/Appearance.h"

#include "engine/reflect/Describe.h"

DESCRIBE(StaticData::sd_Appearance)
DESCRIBE(StaticData::sd_Badge)
DESCRIBE(StaticData::sd_UniformInfo)
DESCRIBE(StaticData::sd_EmojiData)
