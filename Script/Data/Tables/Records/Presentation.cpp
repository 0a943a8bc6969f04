#include "Script/Data/Tables/Records/Presentation.h"

#include "engine/reflect/Describe.h"

DESCRIBE(AnimationEffectData)
DESCRIBE(AniPositionData)
DESCRIBE(AnimationSoundData)
DESCRIBE(CameraViewData)
DESCRIBE(CommonEffectData)
DESCRIBE(KXBodyTypeData)
DESCRIBE(PreLoadResourceData)
DESCRIBE(ResourceTableData)
DESCRIBE(SoundData)
DESCRIBE(StadiumDecorationData)
DESCRIBE(StadiumInfoTableData)
DESCRIBE(UniformInfoData)
