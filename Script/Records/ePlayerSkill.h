#pragma once

#include "engine/reflect/Reflect.h"

namespace PacketData {

// The unique skills of special players.
NAMED_ENUM(ePlayerSkill, OrvelSkillRightPitcher = 100001, TalvanesSkillLeftPitcher, PeloSkillUnderPitcher,
           SorvenkoSkillSidearmPitcher, DunmoreSkillOnBase2or3, VerillaSkillOnBaseAll, TobbSkillPitchFirst,
           QuillSkillStrike2, FarrowSkillStrike0, TamsinSkillAttackInning9 = 100012, ColmSkillLoseScore = 100019,
           NerissaSkillGetBase2or3 = 100022, GarthSkillOnBase2or3 = 100024, PimSkillDefenderNonRunner, OdoSkillHitter1,
           LorcanSkillHitter4, WrennaSkillStealing = 100029, BastinSkillBuntRunSpeed = 110018,
           CobySkillThrowLength = 110021, ElskeSkillRunSpeedByChasingBall, MarlowSkillErrorByLineDrive,
           TaddSkillHighJumpCatch, DrennicSkillThrowAccuracy, PelhamSkillPitchingEye, UgoSkillStealingPerfect,
           SkellanSkillHandThrow, BentoSkillBoundByBunt, CalderSkillOnBase2 = 110031, IlvaneSkillOnFaul,
           OdileSkillRunningToHome, KeppelSkillDiveRoll, WexleySkillPitchingPrediction, CasselSkillNoError,
           OndineSkillPitcherControlUp, VeySkillSuperCatch, HarrowSkillRunningTo1B, TullisSkillIncreasedPower = 110041,
           BrannochSkillUniqueThrowMotion, SorrelSkillContactBuff, TamberlySkillHeadFirst,
           CorwinSkillRunningAcceleration, OberinSkillReduceAdventage, FenwickSkillKeepHittingConPowUp,
           QuorinSkillDashCatch, PerrinSkillPitchSuggest, TildeSkillCurveShot, VelkoSkillThrowSpeed,
           CorvoSkillHomerunCelemony, AshbySkillFastballBuff, MirekSkillTagupSpeed, IlseSkillControlUpByPitchCount,
           OswinSkillBattingGuide, BrisaSkillDefenseAniFast, RudgeSkillRhythmHitting, QuenbySkillPushHitBuff = 110060,
           StroudSkillLookingBuff, VeluSkillFlyoutThrowUp, TavishSkillGunSlinger, OdalysSkillGoldUp, SuviSkill,
           HoltSkillDefenderOnBase2or3 = 200004, BelmarSkillDefenderStrike0 = 200009, KirsiSkillBall0_Pitcher,
           AnoukSkillStrike2ControlArea = 200037, DorinSkillBattingTalent, LisetteSkillTeamThrowUp = 210020,
           FennSkillVelocityByHitAndScore, EsmeeSkillStrike2Control, TraskSkillPitchPercent,
           CosmoSkillGradeKiller = 210025, RolfSkillAutoCheck, SableSkillRunnerAddSliderUp, OttlaSkillStrikeOutBuff,
           PietSkillFoulSpinUp, YolenSkillVelocityUpControlDown, BalthusSkillAngleReduction, RuvikSkill,
           ImreSkill = 110066, TalonSkill, HokuSkill, HeskethSkill = 210033, LevSkill = 110069, OdaSkill, KipSkill,
           DovSkill, FitzSkill = 210034, BrandtSkill = 110073, SigurdSkill, VedaSkill = 210035, BertilSkill = 110075,
           EmaSkill, OskarSkill = 210036, IkeSkill = 110077, ZefSkill, PavoSkill, QuinceSkill, NilsSkill,
           EamonSkill = 210037, TeoSkill = 110082, SolangeSkill, MerritSkill, LucanSkill)

}  // namespace PacketData
