#pragma once
// The rules hub: small questions that all match code asks. Which base comes next, is this an infielder, where does the
// pitcher stand, does the computer's batter swing, which camera fits. It keeps developer overrides and graphics
// options, and changes no match state.
#include "Script/Framework/MatchEnums.h"
#include "Script/Framework/MonoSingleton.h"
#include "Script/Framework/eCameraStep.h"
#include "Script/Match/Engine/Cheats/DevSwitches.h"
#include "Script/Records/Enums.h"

class KXActionDefender;
class KXActor;
class KXPlayerInfo;
enum class eCommonEffect : int32_t;
enum class eSoundID : int32_t;
struct BasicBallInfo;
struct DefensePosData;
struct EquipmentData;
struct KXTodayBatterRecordInfo;
struct RunParam;

class KXHardKXT : public MonoSingleton<KXHardKXT>, public DevSwitches {
public:
    NAMED_ENUM(eEffectType, Hitter = 0, Pitcher)
    using BaseList = std::vector<eBASE>;
    static constexpr float ContactTics = 1.75f;  // from the swing's command to the contact, at speed 1

    void OnInitialize() override;

    // ---- modes
    static bool IsPvPMode();
    static bool IsRealPvPMode();    // against another player
    static bool IsSinglePvPMode();  // against the computer in his place
    static bool IsTutorialMode(PacketData::eGameMode eMode) { return eMode == PacketData::eGameMode::Tutorial; }
    static bool IsTutorialMode();  // the current match's mode
    static PacketData::eGameMode GetParentGameMode(PacketData::eGameMode eMode) { return eMode; }
    static int GetInningCountToMode(eInningMode eMode);
    static const EquipmentData* GetEquipment(int iID);

    // ---- line-up
    static bool IsStartPlayer(eEnterOrder eOrder) { return IsStartingPitcher(eOrder) || IsStartingHitter(eOrder); }
    static bool IsSubPlayer(eEnterOrder eOrder) { return IsBullpenPitcher(eOrder); }
    static bool IsBullpenPitcher(eEnterOrder eOrder) {
        return eOrder >= eEnterOrder::BULLPEN_PITCHER_1 && eOrder <= eEnterOrder::BULLPEN_PITCHER_3;
    }
    static bool IsStartingHitter(eEnterOrder eOrder) {
        return eOrder >= eEnterOrder::STARTTING_HITTER_1 && eOrder <= eEnterOrder::STARTTING_HITTER_9;
    }
    static bool IsStartingPitcher(eEnterOrder eOrder) { return eOrder == eEnterOrder::STARTTING_PITCHER_1; }
    static bool IsPitcher(eEnterOrder eOrder) { return IsStartingPitcher(eOrder) || IsBullpenPitcher(eOrder); }
    static bool IsPitcher(eDefensePosition ePosition) { return ePosition == eDefensePosition::PITCHER; }
    static eEnterOrder GetOrderIDToPitcherSlotID(int iSlotID) {
        return iSlotID == 1 ? eEnterOrder::STARTTING_PITCHER_1 : eEnterOrder::NONE;
    }
    static bool GetBestToHitterOrder(eOrderHitters eOrder) {
        return eOrder >= eOrderHitters::Hitter_3 && eOrder <= eOrderHitters::Hitter_5;
    }
    static eEnterOrder GetEnterOrderToHitterOrder(eOrderHitters eOrder);
    static eEnterOrder GetHitterOrderByEnterOrder(eOrderHitters eHitterOrder) {
        return GetEnterOrderToHitterOrder(eHitterOrder);
    }
    static eOrderHitters GetOrderHitterToEnterOrder(eEnterOrder eOrder);
    static eOrderHitters GetNextHitterOrder(eOrderHitters eOrder);
    static eOrderHitters GetBeforeHitterOrder(eOrderHitters eOrder);
    static eOrderHitters GetRandomHitterOrder();
    static void CheckOrderToPlayerInfo(int iPlayerInfoID, int iPlayerCardID, eEnterOrder eOrderID,
                                       eDefensePosition eDefPos, eGroupPosition eGroupPos);
    static bool CheckOrderToStartPlayer(eEnterOrder eOrderID, eDefensePosition eDefPos, eGroupPosition eGroupPos);
    static bool CheckOrderToSubPlayer(eEnterOrder eOrderID, eGroupPosition eGroupPos);

    // ---- positions, pitches, cards
    static eGroupPosition GetGroupPosition(eDefensePosition ePosition);
    static bool IsGroupToPitcher(eGroupPosition eGroup) { return eGroup == eGroupPosition::Pitcher; }
    static bool IsGroupAndDefensePos(eGroupPosition eGroup, eDefensePosition ePosition);
    static const std::vector<eDefensePosition>& GetListToInFielder();
    static bool IsInFieldDefender(eDefensePosition ePosition) {
        return ePosition >= eDefensePosition::PITCHER && ePosition <= eDefensePosition::SHORTSTOP;
    }
    static bool IsOutFieldDefender(eDefensePosition ePosition) {
        return ePosition >= eDefensePosition::FIELDER_LEFT && ePosition <= eDefensePosition::FIELDER_RIGHT;
    }
    static bool IsFielderID(eDefensePosition eDefPos) {
        return IsInFieldDefender(eDefPos) || IsOutFieldDefender(eDefPos);
    }
    static bool IsPitchTypeBreakingBall(ePitchType eType);
    static bool IsBreakingBall(ePitchType eType) { return IsPitchTypeBreakingBall(eType); }
    static bool IsFastBall(ePitchType eType);
    static bool IsPitchTypeFastBAll(ePitchType eType) { return IsFastBall(eType); }
    static bool IsSpaceialPitch(ePitchType eType);  // a character's own
    static int BaseCradeLv(eCardGrade eGrade);

    // ---- sizes, delays, the strike area
    static float GetHeightToActor();
    static float GetActorHeightToRatio(float fRatio) { return GetHeightToActor() * fRatio; }
    static float GetHalfHeightToActor() { return GetHeightToActor() * 0.5f; }
    static float GetSwingDelay();
    static Vec4 GetStrikeAreaToSize(int iArea);  // left, bottom, right, top
    static int GetAreaIndexToPos(Vec3 vPos, int iAi);
    static float GetPitchSpeedToView(ePitchType eType, float fSpeedRatio);
    static void CheckerViewSpeed();

    // ---- bases
    static eBASE GetNextBase(eBASE eBase);
    static eBASE GetNextBase(eBASE eBase, int iJumping);  // stops at home
    static eBASE GetPreviousBase(eBASE eBase);
    static int GetBaseDist(eBASE eFront, eBASE eBack);  // steps from the back to the front
    static eBASE GetFirstBaseToCompare(eBASE eBase1, eBASE eBase2);
    static eDirectionToDepth GetDirToBase(eBASE eFromBase, eBASE eToBase) {
        return eFromBase < eToBase ? eDirectionToDepth::Front : eDirectionToDepth::Back;
    }
    static const BaseList& GetBaseToOrder();  // first, second, third, home
    static const BaseList& GetBaseToInverseOrder();
    static const BaseList& GetBaseTo1OUTOrder();
    static const BaseList& GetBaseTo2OUTOrder();
    static Vec3 GetAddAdvancePosToBase(eBASE eBase);
    static Vec3 GetPosToBase(eBASE eBase, bool bRandom = false);
    static Vec3 GetPosToNextBase(eBASE eBase) { return GetPosToBase(GetNextBase(eBase)); }
    static float GetDistToRunnerInTarget() { return 0.7f; }
    static bool IsInPointToPosition(Vec3 vPoint, Vec3 vPos) {
        return IsInPointToPosition(vPoint, vPos, GetDistToRunnerInTarget());
    }
    static bool IsInPointToPosition(Vec3 vPoint, Vec3 vPos, float fDist) { return (vPoint - vPos).Length() < fDist; }
    static bool IsInBaseToPosition(eBASE eBase, Vec3 vPos);
    static eBASE GetBaseToPosition(Vec3 vPos);

    // ---- steps, mound, dugout
    static bool IsInPlayStep();
    static bool IsOutPlayStep();
    static bool IsPossibleChangePlayerStep();
    static Vec3 GetPositionToMound();
    static bool IsInGround(Vec3 vPos);  // near the mound
    static eDirection GetDirectionToHomeDougOut(eStadium eStadiumID);
    static eStadium GetStadiumID(eCLUB eClub);

    // ---- where a pitch leaves the hand; KXHardKXT_Pitch.cpp
    static Vec3 GetPitchPos(ePitchForm eFormToPitch, eCheckPitchForm eFormToCheck, eDirection eThrowDirection,
                            int iBodyType);  // from the mound
    static Vec3 GetPositionToStartPitch(ePitchForm eFormToPitch, eCheckPitchForm eFormToCheck,
                                        eDirection eThrowDirection, int iBodyType);

    // ---- how the computer pitches, bats and runs; KXHardKXT_AI.cpp
    static float GetPitchSpeedGaugeToAILevel(int iAILevel);
    static float GetSumAINewBallType(const std::vector<ePitchType>& listPitchType, int iAILevel);
    static Vec2 GetPitchPosToAI(ePitchType eType, const std::vector<int>& listAILevel);
    static Vec4 GetPitch(ePitchType eType, int iAILevel);
    static Vec2 GetPitchPos(Vec4 vPitchAreaRange);
    static Vec2 GetPitchPos(int iAreaID, int iSectorID) { return GetPitchPos(GetPitchSector(iAreaID, iSectorID)); }
    static Vec2 GetPitchPosToAILevel(int iAILevel) { return GetPitchPos(GetPitchSector(GetPitchAreaID(iAILevel), -1)); }
    static int GetPitchAreaID(int iAILevel);
    static int GetPitchAreaIDToTutorial(int iAILevel);
    static int GetPitchAreaIDToChallengeHit(int iAILevel);
    static Vec4 GetPitchSector(int iAreaID, int iSector);
    static Vec4 GetHomerunToPitch(ePitchType eType);
    static Vec4 GetPitchDirectionToArriveOfType(ePitchType eType);
    static bool IsLimitCheckBaseCount(int iCheckCount) { return iCheckCount < 1; }
    static bool IsCheckBaseToAILevel(int iAILevel, float fAdd);
    static bool IsBaseCheckToRunnerState();
    static bool IsCheckBaseToOutCount();
    static bool IsBaseCheckToTimeCondition(float fDefenseTime, float fRunnerTime) {
        return IsStealToTimeCondition(fDefenseTime, fRunnerTime);
    }
    static bool IsStealAIRunnerState();
    static float GetPitchTimeToSteal();
    static float GetStealGapTimeToAILevel(int iAILevel);
    static bool IsStealToTimeCondition(float fDefenseTime, float fRunnerTime);
    static float GetScoreRatioToSteal(int iAttacker, int iDefender);
    static bool GetStealRandom(eBASE eStaealBase, float fGap, float percent_success);
    static float GetTagUpGapTimeToAILevel(int iAILevel);
    bool IsTagUpToTimeCondition(float fDefenseTime, float fRunnerTime) const;
    static bool IsHitterStatToFakeBunt();
    static bool IsScoreCheckToFakeBunt(int iScoreAttack, int iScoreDefense);
    static bool IsFakeBuntToRunner();
    static float GetBuntPercentToRunnerState();
    static int IsBuntPercentToRunnerState();
    static float GetBuntPercentToScore(int iAttacker, int iDefender);
    static float GetBuntPercentToStat(float fHitter, float fPitcher);
    static bool IsBuntToNowHitter();
    static eDirection GetDirectionToHitterHand();
    static float GetSwingRatioToArrivePos(int iAILevel, Vec3 vArrivePos, int iStrikeAreaAI);
    static float GetSwingRatioS_B(int iAILevel);
    static float GetSwingRatioB_S(int iAILevel);
    static float GetSwingBallType(float fArriveRatio, ePitchType eType, int iAILevel, bool bMissSwing);
    static float GetSwingRevisionValue(Vec3 vArrivePos, int iAILevel);
    static float GetSwingRatioRevision(float fArriveRatio, Vec3 vArrivePos, int iAILevel);
    static int GetHitZoneIndex(int iAILevel, float fPitchControll, Vec3 vArrivePos, int iStrikeZoneAI,
                               int iAreaSwingRevisionAILevel, int iSwingBallTypeAILevel, ePitchType eType);
    static float GetNoHitSwingRatioRevision(float fArriveRatio, Vec3 vArrivePos, int iAILevel,
                                            int iAreaSwingRevisionAILevel, int iSwingBallTypeAILevel, ePitchType eType);
    static float GetNoHitSwingRevisionValue(Vec3 vArrivePos, int iAILevel, int iAreaSwingRevisionAILevel);
    static float GetHitTimmingGap(const Bounds& pBound, int iAILevel, float fPitchControll, Vec3 vArrivePos,
                                  int iAIStrikzeZoneAI, int iAreaSwingRevisionAILevel, int iSwingBallTypeAILevel,
                                  ePitchType eType);
    static int GetAILearningHitZoneIndex(float fAILearningHitSwing);
    static int GetHitBalancePoint();
    static float GetHitBalancePointOfInitialize(float) { return 0; }
    static float GetMaxBalanceToHitPower(float fPowerStat, float fBalancePoint);

    // ---- fielders, reach and errors; KXHardKXT_Fielding.cpp
    static KXActionDefender* GetNearDefenderToPos(Vec3 vPos);
    static KXActionDefender* GetNearDefenderToBase(eBASE eBase) { return GetNearDefenderToPos(GetPosToBase(eBase)); }
    static KXActionDefender* GetFastDefenderToPos(Vec3 vPos);
    static KXActionDefender* GetFastDefenderToBase(eBASE eBase) { return GetFastDefenderToPos(GetPosToBase(eBase)); }
    static float GetDistToCatchBall(float fHeight) { return fHeight * 1.5f; }
    static float GetCatchBallHeightToJump(float fHeight) { return fHeight * 1.32f; }
    static float GetCatchBallHeightToTop(float fHeight) { return fHeight * 0.88f; }
    static float GetCatchBallHeightToBottom(float fHeight) { return fHeight * 0.4f; }
    static float GetDistToDefenderInTarget() { return 0.7f; }
    static float GetDistToStopRunnerInTarget() { return 0.4f; }
    static float GetDistToTagTouchInTarget() { return 1; }
    static bool IsCatchBallOfInDist(Vec3 vActorPos, const BasicBallInfo& cBallInfo);
    static eDefensePosition DebugBreakPointToDefPos(eDefensePosition ePosition);
    static const DefensePosData* GetPositionToDefender(bool bIsBasic, eSimulCtrlShift eShift);
    static Vec3 GetPositionToDefender(eDefensePosition eDefPos, bool bIsBasic, eSimulCtrlShift eShift);
    static Vec3 GetPositionToCurDefender(eDefensePosition eDefPos);
    static Vec3 GetBaseBackUpPos(eOrders eOrder, eBASE eBase);
    static bool IsDefenseError(float fError, float fErrorPoint, float fHealth, KXPlayerInfo* cInfo, int tic_move,
                               int tic_ball_catch);
    static float GetErrorValue(float error_origin, eCatchBallHeight height, float speed_ball);
    static float GetErrorBalancePoint() { return 1; }
    static float GetErrorBalancePointOfState(float fDefendStat);
    static float GetPlusThrowError(float fHealth, bool bPitcher);
    static Vec4 GetMinMaxGap(float fMax, float fMin, const std::vector<Vec3>& lMM, const std::vector<Vec2>& lGap);
    static Vec4 GetRunMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static Vec4 GetDEFRunMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static Vec4 GetThrowMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static Vec4 GetErrorMinMaxGap(float fMax, float fMin);
    static Vec4 GetErrorMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static Vec4 GetThrowErrorMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static Vec4 GetDelayCatchMinMaxGap(float fMax, float fMin);
    static Vec4 GetInfieldCatchinMaxGap(float fMax, float fMin);
    static Vec4 GetOutfieldCatchinMaxGap(float fMax, float fMin);
    static Vec4 GetInfieldThrowinMaxGap(float fMax, float fMin);
    static Vec4 GetOutfieldThrowinMaxGap(float fMax, float fMin);
    static const std::vector<Vec3>& GetDefErrorMinMaxList(bool isOutfielder);
    static const std::vector<Vec2>& GetDefErrorGapList(bool isOutfielder);
    static const std::vector<Vec3>& GetDefThrowErrorMinMaxList(bool isOutfielder);
    static const std::vector<Vec2>& GetDefThrowErrorGapList(bool isOutfielder);
    static eSimulCtrlShift SetAIToShift() { return eSimulCtrlShift::Base; }
    static int GetStatToRealContact(const KXActor* pHitter);
    static int GetPitcherToStat();
    static int GetPitcherToStatMaxMin(bool bMaxMin);
    static bool GetHitterToBetterStat(const KXActor* pHitter);
    static bool GetPitcherToBetterStat(const KXActor* pHitter);
    static bool GetSimilarToStat(const KXActor* pHitter);
    static eSimulCtrlShift GetAiToShiftNoRunner(const KXActor* pHitter);
    static eSimulCtrlShift GetAiToShiftBase1_12_13_All(const KXActor* pHitter, int iOutCount);
    static eSimulCtrlShift GetAiToShiftBase2(const KXActor* pHitter, int iOutCount);
    static eSimulCtrlShift GetAiToShiftBase3_23(const KXActor* pHitter, int iOutCount);

    // ---- auras and cameras; KXHardKXT_Show.cpp
    bool EmptyHitterStartEffect() const { return m_eHitterActorStartEffect == eCommonEffect{}; }
    bool EmptyHitterStayEffect() const { return m_eHitterActorStayEffect == eCommonEffect{}; }
    bool EmptyPitcherStartEffet() const { return m_eCatcherActorStartEffect == eCommonEffect{}; }
    bool EmptyPitcherStayEffet() const { return m_eCatcherActorStayEffect == eCommonEffect{}; }
    void StopHitterActorStartEffect() { StopRemembered(m_eHitterActorStartEffect); }
    void StopHitterActorStayEffect() { StopRemembered(m_eHitterActorStayEffect); }
    void StopPitcherActorStartEffect() { StopRemembered(m_eCatcherActorStartEffect); }
    void StopPitcherActorStayEffect() { StopRemembered(m_eCatcherActorStayEffect); }
    void StopEffects();
    void PlayHitterAuraEffect(bool bStartEffect);
    void PlayPitcherAuraEffet(bool bStartEffect);
    void SaveHitterEffectData(eCommonEffect _eHitterEffect, bool bEffect) {
        (bEffect ? m_eHitterActorStartEffect : m_eHitterActorStayEffect) = _eHitterEffect;
    }
    void SavePitcherEffectData(eCommonEffect _eHitterEffect, bool bEffect) {
        (bEffect ? m_eCatcherActorStartEffect : m_eCatcherActorStayEffect) = _eHitterEffect;
    }
    static eCommonEffect CheckHitterGrade(eCardGrade _CardGrad, int _iLevel, bool bStartEffect, eEffectType _type);
    static eCommonEffect CheckCollectionLvEffect(eCardGrade _CardGrad, int _iLevel, bool bStartEffect,
                                                 eEffectType _type);
    eCameraStep GetCameraToInPlayReady() const;
    eCameraStep GetCameraToHitOfOnlyHitterView() const;
    eCameraStep GetCameraToFourBallPlay() const;

    // ---- colours and uniforms
    static constexpr float Div255(int iColor) { return static_cast<float>(iColor) / 255; }
    static constexpr float Div255(float fColor) { return fColor / 255; }
    static Color ColorRGB(int iR, int iG, int iB) { return {Div255(iR), Div255(iG), Div255(iB), 1}; }
    static Color ColorRGBA(int iR, int iG, int iB, int iA) { return {Div255(iR), Div255(iG), Div255(iB), Div255(iA)}; }
    static Vec4 RGB(int iR, int iG, int iB, int iW) {
        return {Div255(iR), Div255(iG), Div255(iB), static_cast<float>(iW)};
    }
    static Vec4 RGB(Vec3 vColor) { return {vColor.x / 255, vColor.y / 255, vColor.z / 255, 0}; }
    static std::string GetUniformMaterial(std::string_view sUniform);
    static std::string GetCapMaterial(std::string_view sUniform);
    static Vec4 GetColorToName(std::string_view sUniform, bool bIsHome);
    static Vec4 GetColorToBackNumOfIn(std::string_view sUniform, bool bIsHome);
    static Vec4 GetColorToBackNumOfCenter(std::string_view sUniform, bool bIsHome);
    static Vec4 GetColorToBackNumOfOut(std::string_view sUniform, bool bIsHome);
    static Vec4 GetNameUV(eBodyType eType);
    static Vec4 GetNumUV(eBodyType eType);

    // ---- commentary that fits; KXHardKXT_Sound.cpp
    static eSoundID GetSoundCMToStartGame();
    static eSoundID GetSoundCMToWildCard();
    static eSoundID GetSoundCMToSemiPlayOff();
    static eSoundID GetSoundCMToPlayOff();
    static eSoundID GetSoundCMToFinalSeries();
    static eSoundID GetSoundCMToChangePitcher();
    static eSoundID GetSoundCMToChangeHitter();
    static eSoundID GetSoundCMToFourBall();
    static eSoundID GetSoundCMToErrorPitch();
    static eSoundID GetSoundCMToDeadBall();
    static eSoundID GetSoundCMToBunt();
    static eSoundID GetSoundCMToBuntFoul();
    static bool IsPlaySoundForSimulationMode() { return true; }
    static bool IsStartToCheerSound() { return true; }
    static eSoundID GetSoundCMToFormal();
    static eSoundID GetSoundCMToSteal();
    static eSoundID GetSoundCMToHomerunA();
    static eSoundID GetSoundCMToHomerunB();
    static eSoundID GetSoundCMToTagUp();
    static eSoundID GetSoundToHomerun_EnterHitter();
    static eSoundID GetSoundToTripleHits_EnterHitter();
    static eSoundID GetSoundToDoublePlay_EnterHitter();
    static eSoundID GetSoundToDoubleHits_EnterHitter();
    static eSoundID GetSoundToStrikeOut_EnterHitter();
    static eSoundID GetSoundToDoublePlay();
    static eSoundID GetSoundToDoublePlayOfNoFly();
    static eSoundID GetSoundEndGame();
    static eSoundID GetSound_Steal();
    static eSoundID GetSound_StealThrowerOfCatcher();
    static eSoundID GetSound_TagOutOfHomeBase();
    static eSoundID GetSound_TagOutOf123Base();
    static eSoundID GetSound_TagOutOfLineBase();
    static eSoundID GetSound_ForceOut();
    static eSoundID GetSound_ForceOutOfRelax();
    static eSoundID GetSound_FlyOut(eDefensePosition eDefPos);
    static eSoundID GetSound_Safe_Steal(bool bisRelax);
    static eSoundID GetSound_Safe(bool bisRelax);
    static eSoundID GetSound_MainSafe(bool bisRelax);
    static eSoundID GetSoundBallCount(int iStrikes, int iBalls);
    static eSoundID GetSoundBallCount_0_0() { return GetSoundBallCount(0, 0); }
    static eSoundID GetSoundBallCount_0_1() { return GetSoundBallCount(0, 1); }
    static eSoundID GetSoundBallCount_0_2() { return GetSoundBallCount(0, 2); }
    static eSoundID GetSoundBallCount_0_3() { return GetSoundBallCount(0, 3); }
    static eSoundID GetSoundBallCount_1_0() { return GetSoundBallCount(1, 0); }
    static eSoundID GetSoundBallCount_1_1() { return GetSoundBallCount(1, 1); }
    static eSoundID GetSoundBallCount_1_2() { return GetSoundBallCount(1, 2); }
    static eSoundID GetSoundBallCount_1_3() { return GetSoundBallCount(1, 3); }
    static eSoundID GetSoundBallCount_2_0() { return GetSoundBallCount(2, 0); }
    static eSoundID GetSoundBallCount_2_1() { return GetSoundBallCount(2, 1); }
    static eSoundID GetSoundBallCount_2_2() { return GetSoundBallCount(2, 2); }
    static eSoundID GetSoundBallCount_2_3() { return GetSoundBallCount(2, 3); }
    static eSoundID GetSoundCMToStrikeOut();
    static eSoundID GetSoundCMToAddScore(eEnterOrder eHomeInRunner);
    static eSoundID GetSoundCMToInFielderThrowing(eBASE _eThrowBase);
    static eSoundID GetSoundCMToOutFielderThrowing(eDefensePosition _eThrower, eBASE _eThrowBase);
    static eSoundID GetSoundCMToAgainThrowing(eBASE _eThrowBase);
    static eSoundID GetSoundCMToHitOfOutFielder();
    static eSoundID GetSoundCMToHits(eDefensePosition eCatcher, Vec3 vBoundPos, float fMaxHeight);

    // ---- graphics and sound options; KXHardKXT_Options.cpp. True is the full version.
    bool LowGameOptionToAura() const { return m_bLowGameOptionToAura; }
    bool LowGameOptionToEffect() const { return m_LowGameOptionToEffect; }
    bool LowGameOptionToAll() const { return m_bLowGameOptionToAll; }
    bool LowGameOnlyOptionToAll() const { return m_bLowGameOptionToAll; }
    bool bLowGameOptionToShadow() const { return m_bLowGameOptionToShadow; }
    void InitGameOptionToLow();
    void SetGameOptionToAura();
    void SetGameOptionToEffect();
    void SetGameOptionToAll();
    void SetGameOptionToShadow();
    static void InitOptionSoundPrefs();
    static void InitEncryptedSoundValue();
    static void SetMuteToggleOption(bool iMute);
    static void SetVibrationToggleOption(bool iVibration);
    static void SetVolume_BGM(float fValume);
    static void SetVolume_Commnentary(float fValume);
    static void SetVolume_Effect_Referee_cheer_Spectator_WidgetToolsSound(float fValume);

    // ---- names of assets and labels; KXHardKXT_Names.cpp. An empty text: there is no such part.
    static std::string_view GetStrToFaceType(eFaceType eType);
    static std::string_view GetStrToHairType(eHairType eType);
    static std::string_view GetStrToGlassesType(eGlassesType eType);
    static std::string_view GetStrToEyeType(eEyeType eType);
    static std::string_view GetStrToMouthType(eMouthType eType);
    static std::string_view GetStrToSkinColor(eSkinColor eColor);
    static std::string_view GetStrToHairColor(eHairColor eColor);
    static std::string_view GetStrToGlassesColor(eGlassesColor eColor);
    static std::string_view GetStrToFaceExpression(eFaceExpression eExpression);
    static std::string_view GetStrToFaceHairType(eFaceHairType eType);
    static std::string_view GetStrToFaceHairColor(eFaceHairColor eColor);
    static std::string_view GetStrToGloveType(eGloveType eType);
    static std::string_view GetStrToGloveHitterType(eGloveHitterType eType);
    static std::string_view GetStrToBatType(eBatType eType);
    static std::string_view GetStrToBatColor(eBatColor eColor);
    static std::string_view GetStrToGloveColor(eGloveColor eColor);
    static std::string_view GetStrToGuardHitterType(eGuardHitterType eType);
    static std::string_view GetStrToGuardHitterColor(eGuardHitterColor eColor);
    static std::string_view GetStrToHomeGround(eHomeGround eHome);
    static std::string_view GetStrToPitchForm(ePitchForm eType);
    static std::string_view GetStrToDirection(eDirection pDirection);
    static std::string_view GetStrToInverseDirection(eDirection pDirection);
    static std::string_view GetStrToSlidingDir(eDirectionToSliding eDirection);
    static std::string GetStrToHitterForm(eHitterForm eForm);
    static std::string GetStrToBodyType(eBodyType eType);
    static std::string GetStrToPitchTypeFileName(ePitchType eType);
    static std::string_view GetStrToNone() { return "None"; }
    static std::string_view GetStrToNormal() { return "Normal"; }
    static std::string_view GetStrToScale() { return "Scale"; }
    static std::string_view GetPlatformName() { return "AOS"; }
    static std::string_view GetStrToStadium(eStadium) { return "구장명 필요"; }
    static std::string GetStrToPitchType(ePitchType ePitching);
    static std::string GetStrToFullPitchType(ePitchType ePitching);
    static std::string GetStrToCap(std::string_view szCap, std::string_view szHome);
    static std::string GetStrToHelmet(std::string_view szCap, std::string_view szHome);
    static std::string GetStrToCuardCatcher(std::string_view szCap, std::string_view szHome);
    static std::string_view GetStrUniformBodyType(int iBodyType);
    static int GetUniformID(int iYears, int iLegendYears) { return iLegendYears != 0 ? iLegendYears : iYears; }
    std::string GetStrToStadiumFileName(eStadium _eStadiumID) const;
    static std::string ClubToEmblemSpriteName(eCLUB _eClub, bool _bActive);
    static std::string_view GetStrToCatcherAnimFileName(int iCatchingType);
    static eStadiumCollider GetColliderToString(std::string_view strCollider);
    static eDefensePosition GetEnumToDefPosition(std::string_view strPositionID);
    static eDefensePosition GetEnumToDefPosition(int iPositionID);
    static std::string GetStrToHitterOrder(eOrderHitters eOrder);
    static std::string_view GetStrToTodayRecord(const KXTodayBatterRecordInfo* pRecord);
    static std::string GetStrToGapType(const KXPlayerInfo* pInfo);
    static std::vector<std::string> StringSplit(std::string_view origin, std::string_view delimiter);

    // ---- developer overrides: 0, false or none is normal play. Pairs: x the user's side, y the other.
    bool IsExistPower(bool bIsUser) const { return GetPower(bIsUser) != 0; }
    bool IsExistContact(bool bIsUser) const { return GetContact(bIsUser) != 0; }
    bool IsExistSpeed(bool bIsUser) const { return GetSpeed(bIsUser) != 0; }
    bool IsExistThrowing(bool bIsUser) const { return GetThrowing(bIsUser) != 0; }
    bool IsExistDefend(bool bIsUser) const { return GetDefend(bIsUser) != 0; }
    bool IsExistControl(bool bIsUser) const { return GetControl(bIsUser) != 0; }
    bool IsExistStamina(bool bIsUser) const { return GetStamina(bIsUser) != 0; }
    bool IsExistVelocity(bool bIsUser) const { return GetVelocity(bIsUser) != 0; }
    bool IsExistMovement(bool bIsUser) const { return GetMovement(bIsUser) != 0; }
    bool IsExistSpin(bool bIsUser) const { return GetSpin(bIsUser) != 0; }
    bool IsExistPitch1(bool bIsUser) const { return GetPitch1(bIsUser) != 0; }
    bool IsExistPitch2(bool bIsUser) const { return GetPitch2(bIsUser) != 0; }
    bool IsExistPitch3(bool bIsUser) const { return GetPitch3(bIsUser) != 0; }
    bool IsExistPitch4(bool bIsUser) const { return GetPitch4(bIsUser) != 0; }
    bool IsExistPitch5(bool bIsUser) const { return GetPitch5(bIsUser) != 0; }
    bool IsExistPitch6(bool bIsUser) const { return GetPitch6(bIsUser) != 0; }
    float GetPower(bool bIsUser) const { return Side(m_vPower, bIsUser); }
    float GetContact(bool bIsUser) const { return Side(m_vContact, bIsUser); }
    float GetSpeed(bool bIsUser) const { return Side(m_vRunSpeed, bIsUser); }
    float GetThrowing(bool bIsUser) const { return Side(m_vThrowing, bIsUser); }
    float GetDefend(bool bIsUser) const { return Side(m_vDefend, bIsUser); }
    float GetControl(bool bIsUser) const { return Side(m_vControl, bIsUser); }
    float GetStamina(bool bIsUser) const { return Side(m_vStamina, bIsUser); }
    float GetVelocity(bool bIsUser) const { return Side(m_vVelocity, bIsUser); }
    float GetMovement(bool bIsUser) const { return Side(m_vMovement, bIsUser); }
    float GetSpin(bool bIsUser) const { return Side(m_vPitchSpinStat, bIsUser); }
    float GetPitch1(bool bIsUser) const { return Side(m_vPitchSlot1Stat, bIsUser); }
    float GetPitch2(bool bIsUser) const { return Side(m_vPitchSlot2Stat, bIsUser); }
    float GetPitch3(bool bIsUser) const { return Side(m_vPitchSlot3Stat, bIsUser); }
    float GetPitch4(bool bIsUser) const { return Side(m_vPitchSlot4Stat, bIsUser); }
    float GetPitch5(bool bIsUser) const { return Side(m_vPitchSlot5Stat, bIsUser); }
    float GetPitch6(bool bIsUser) const { return Side(m_vPitchSlot6Stat, bIsUser); }
    Vec2 GetPitchPos() const;  // a forced aim; the zero vector: none
    std::optional<float> PitchingStrong() const {
        return m_fPitchingStrong != 0 ? std::optional(m_fPitchingStrong) : std::nullopt;
    }
    float GetStatToPitch() const;
    float GetStatToPitchControll() const;
    std::optional<eDirection> GetDirectionToError(eDirection eHitterDir) const;
    std::optional<eDirection> GetDirectionToDeadBall(eDirection eHitterDir) const;
    bool isDefineHitDirection() const { return vHittingDirection.Length() > 0.01f; }
    void SetAutoSwing(bool bOn);  // the three swing switches exclude each other when turned on
    void SetAISwing(bool bOn);
    void SetAINonSwing(bool bOn);

    eCommonEffect m_eHitterActorStartEffect{}, m_eHitterActorStayEffect{};    // auras that are shown
    eCommonEffect m_eCatcherActorStartEffect{}, m_eCatcherActorStayEffect{};  // the pitcher's
    int InplayReadyCamForHitter = 0, InplayReadyCamForPitcher = 2;
    int PitcingType = 1;     // variant of the pitching data, 1 to 5
    float fSwingTic = 1.5f;  // time scale of the batter's swing
    bool m_bLowGameOptionToAura = true, m_LowGameOptionToEffect = true, m_bLowGameOptionToAll = true,
         m_bLowGameOptionToShadow = false;

private:
    static float Side(Vec2 vPair, bool bIsUser) { return bIsUser ? vPair.x : vPair.y; }
    void StopRemembered(eCommonEffect& eEffect);
};

extern template class MonoSingleton<KXHardKXT>;
