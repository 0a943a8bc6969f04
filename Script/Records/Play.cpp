#include "Script/Records/Play.h"

#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_SwingData)
DESCRIBE(PacketData::pd_HitData)
DESCRIBE(PacketData::pd_SkillStateInfo)
DESCRIBE(PacketData::pd_CatchBallInfo)
DESCRIBE(PacketData::pd_HitFlyHistory)
DESCRIBE(PacketData::pd_ThrowActionInfo)
DESCRIBE(PacketData::pd_RunParam)
DESCRIBE(PacketData::pd_CheckAIResultToCatchedAction)
DESCRIBE(PacketData::pd_JudgeDecision)
DESCRIBE(PacketData::pd_PitchResult)
DESCRIBE(PacketData::pd_BaseInfo)
