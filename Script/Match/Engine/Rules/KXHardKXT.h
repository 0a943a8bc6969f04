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
struct UniformInfoData;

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
    static int GetInningCountToMode(eInningMode eMode);
    static const EquipmentData* GetEquipment(int iID);

    // ---- line-up
    static bool IsStartPlayer(eEnterOrder eOrder) { return IsStartingPitcher(eOrder) || IsStartingHitter(eOrder); }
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
    // The same, whatever its name says.
    static eEnterOrder GetHitterOrderByEnterOrder(eOrderHitters eHitterOrder) {
        return GetEnterOrderToHitterOrder(eHitterOrder);
    }
    static eOrderHitters GetNextHitterOrder(eOrderHitters eOrder);
    static eOrderHitters GetBeforeHitterOrder(eOrderHitters eOrder);

    // ---- positions, pitches, cards
    static eGroupPosition GetGroupPosition(eDefensePosition ePosition);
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
    static bool IsSpaceialPitch(ePitchType eType);  // a character's own
    static int BaseCradeLv(eCardGrade eGrade);

    // ---- sizes, delays, the strike area
    static float GetHeightToActor();
    static float GetActorHeightToRatio(float fRatio) { return GetHeightToActor() * fRatio; }
    static float GetHalfHeightToActor() { return GetHeightToActor() * 0.5f; }
    static float GetSwingDelay();

    // ---- bases
    static eBASE GetNextBase(eBASE eBase);
    static eBASE GetNextBase(eBASE eBase, int iJumping);  // stops at home
    static eBASE GetPreviousBase(eBASE eBase);
    static int GetBaseDist(eBASE eFront, eBASE eBack);  // steps from the back to the front
    static eBASE GetFirstBaseToCompare(eBASE eBase1, eBASE eBase2);
    static const BaseList& GetBaseToOrder();  // first, second, third, home
    static const BaseList& GetBaseToInverseOrder();
    static const BaseList& GetBaseTo1OUTOrder();
    static const BaseList& GetBaseTo2OUTOrder();
    static Vec3 GetPosToBase(eBASE eBase, bool bRandom = false);
    static float GetDistToRunnerInTarget() { return 0.7f; }
    static bool IsInPointToPosition(Vec3 vPoint, Vec3 vPos) {
        return IsInPointToPosition(vPoint, vPos, GetDistToRunnerInTarget());
    }
    static bool IsInPointToPosition(Vec3 vPoint, Vec3 vPos, float fDist) { return (vPoint - vPos).Length() < fDist; }
    static bool IsInBaseToPosition(eBASE eBase, Vec3 vPos);

    // ---- steps, mound, dugout
    static bool IsInPlayStep();
    static Vec3 GetPositionToMound();
    static bool IsInGround(Vec3 vPos);  // near the mound
    static eDirection GetDirectionToHomeDougOut(eStadium eStadiumID);

    // ---- where a pitch leaves the hand; KXHardKXT_Pitch.cpp
    static Vec3 GetPitchPos(ePitchForm eFormToPitch, eCheckPitchForm eFormToCheck, eDirection eThrowDirection,
                            int iBodyType);  // from the mound
    static Vec3 GetPositionToStartPitch(ePitchForm eFormToPitch, eCheckPitchForm eFormToCheck,
                                        eDirection eThrowDirection, int iBodyType);

    // ---- how the computer pitches, bats and runs; KXHardKXT_AI.cpp
    static float GetPitchSpeedGaugeToAILevel(int iAILevel);  // the same at every level
    static float GetSumAINewBallType(const std::vector<ePitchType>& listPitchType, int iAILevel);
    // A level for each count; the type of the pitch makes no difference.
    static Vec2 GetPitchPosToAI(ePitchType eType, const std::vector<int>& listAILevel);
    static Vec2 GetPitchPos(Vec4 vPitchAreaRange);
    static Vec4 GetPitchDirectionToArriveOfType(ePitchType eType);
    static bool IsLimitCheckBaseCount(int iCheckCount) { return iCheckCount < 1; }
    static bool IsCheckBaseToAILevel(int iAILevel);
    static bool IsCheckBaseToOutCount();
    static bool IsStealAIRunnerState();
    static bool GetStealRandom(eBASE eStaealBase, float fGap, float percent_success);
    bool IsTagUpToTimeCondition(float fDefenseTime, float fRunnerTime) const;
    static bool IsHitterStatToFakeBunt();
    static bool IsScoreCheckToFakeBunt(int iScoreAttack, int iScoreDefense);
    static bool IsFakeBuntToRunner();
    static float GetBuntPercentToRunnerState();
    static float GetBuntPercentToScore(int iAttacker, int iDefender);
    static float GetBuntPercentToStat(float fHitter, float fPitcher);
    static float GetSwingRatioToArrivePos(int iAILevel, Vec3 vArrivePos, int iStrikeAreaAI);
    static float GetSwingRatioS_B(int iAILevel);
    static float GetSwingRatioB_S(int iAILevel);
    static float GetSwingBallType(float fArriveRatio, ePitchType eType, int iAILevel, bool bMissSwing);
    static float GetSwingRatioRevision(float fArriveRatio, Vec3 vArrivePos, int iAILevel);
    // A hit's direction, to the side and upwards (45: at 45 degrees), after the batter's choice of where to hit.
    static Vec3 GetBatDirection(Vec3 vBallDirection);
    static float GetHitTimmingGap(const Bounds& pBound, int iAILevel, float fPitchControll, Vec3 vArrivePos,
                                  int iAIStrikzeZoneAI, int iAreaSwingRevisionAILevel, int iSwingBallTypeAILevel,
                                  ePitchType eType);
    static int GetHitBalancePoint();
    static float GetHitBalancePointOfInitialize(float) { return 0; }
    static float GetMaxBalanceToHitPower(float fPowerStat, float fBalancePoint);  // the same for every batter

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
    static const DefensePosData* GetPositionToDefender(bool bIsBasic, eSimulCtrlShift eShift);
    static Vec3 GetPositionToDefender(eDefensePosition eDefPos, bool bIsBasic, eSimulCtrlShift eShift);
    static Vec3 GetPositionToCurDefender(eDefensePosition eDefPos);
    static Vec3 GetBaseBackUpPos(eOrders eOrder, eBASE eBase);
    static bool IsDefenseError(float fError, float fErrorPoint, float fHealth, KXPlayerInfo* cInfo, int tic_move,
                               int tic_ball_catch);
    static float GetErrorBalancePoint() { return 1; }
    static float GetPlusThrowError(float fHealth, bool bPitcher);
    static Vec4 GetRunMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static Vec4 GetDEFRunMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static Vec4 GetThrowMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static const std::vector<Vec3>& GetDefErrorMinMaxList(bool isOutfielder);
    static const std::vector<Vec2>& GetDefErrorGapList(bool isOutfielder);
    static const std::vector<Vec3>& GetDefThrowErrorMinMaxList(bool isOutfielder);
    static const std::vector<Vec2>& GetDefThrowErrorGapList(bool isOutfielder);
    static Vec4 GetErrorMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static Vec4 GetThrowErrorMinMaxGap(float fMax, float fMin, bool isOutfielder);
    static Vec4 GetDelayCatchMinMaxGap(float fMax, float fMin);
    static Vec4 GetInfieldCatchinMaxGap(float fMax, float fMin);
    static Vec4 GetOutfieldCatchinMaxGap(float fMax, float fMin);
    static Vec4 GetInfieldThrowinMaxGap(float fMax, float fMin);
    static Vec4 GetOutfieldThrowinMaxGap(float fMax, float fMin);
    static eSimulCtrlShift SetAIToShift() { return eSimulCtrlShift::Base; }

    // ---- auras and cameras; KXHardKXT_Show.cpp
    bool EmptyHitterStartEffect() const { return m_eHitterActorStartEffect == eCommonEffect{}; }
    bool EmptyHitterStayEffect() const { return m_eHitterActorStayEffect == eCommonEffect{}; }
    bool EmptyPitcherStartEffet() const { return m_eCatcherActorStartEffect == eCommonEffect{}; }
    bool EmptyPitcherStayEffet() const { return m_eCatcherActorStayEffect == eCommonEffect{}; }
    void StopHitterActorStartEffect() const { StopRemembered(m_eHitterActorStartEffect); }
    void StopHitterActorStayEffect() const { StopRemembered(m_eHitterActorStayEffect); }
    void StopPitcherActorStartEffect() const { StopRemembered(m_eCatcherActorStartEffect); }
    void StopPitcherActorStayEffect() const { StopRemembered(m_eCatcherActorStayEffect); }
    void StopEffects() const;
    void PlayHitterAuraEffect(bool bStartEffect) const;
    void PlayPitcherAuraEffet(bool bStartEffect) const;
    eCameraStep GetCameraToInPlayReady() const;
    eCameraStep GetCameraToHitOfOnlyHitterView() const;
    eCameraStep GetCameraToFourBallPlay() const;

    // ---- colours and uniforms
    static constexpr float Div255(int iColor) { return static_cast<float>(iColor) / 255; }
    static Color ColorRGB(int iR, int iG, int iB) { return {Div255(iR), Div255(iG), Div255(iB), 1}; }
    static Color ColorRGBA(int iR, int iG, int iB, int iA) { return {Div255(iR), Div255(iG), Div255(iB), Div255(iA)}; }

    // ---- commentary that fits; KXHardKXT_Sound.cpp
    static eSoundID GetSoundCMToStartGame();
    static eSoundID GetSoundCMToChangePitcher();
    static eSoundID GetSoundCMToChangeHitter();
    static eSoundID GetSoundCMToFourBall();
    static eSoundID GetSoundCMToErrorPitch();
    static eSoundID GetSoundCMToDeadBall();
    static eSoundID GetSoundCMToBunt();
    static eSoundID GetSoundCMToBuntFoul();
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
    static eSoundID GetSoundCMToStrikeOut();
    static eSoundID GetSoundCMToAddScore(eEnterOrder eHomeInRunner);
    static eSoundID GetSoundCMToHitOfOutFielder();
    static eSoundID GetSoundCMToHits(eDefensePosition eCatcher, Vec3 vBoundPos, float fMaxHeight);

    // ---- graphics and sound options; KXHardKXT_Options.cpp. True is the full version.
    bool LowGameOptionToEffect() const { return m_LowGameOptionToEffect; }
    bool LowGameOptionToAll() const { return m_bLowGameOptionToAll; }
    static void InitOptionSoundPrefs();
    static void SetVibrationToggleOption(bool iVibration);  // the lobby's options and the match's share it
    static bool IsSilenced(std::string_view strSlider);     // by the match's options
    static void EndSilence(std::string_view strSlider);
    static void SetVolume_BGM(float fValume);
    static void SetVolume_Commnentary(float fValume);
    static void SetVolume_Effect_Referee_cheer_Spectator_WidgetToolsSound(float fValume);

    // ---- names of assets and labels; KXHardKXT_Names.cpp. An empty text: there is no such part.
    static std::string_view GetStrToPitchForm(ePitchForm eType);
    static std::string_view GetStrToDirection(eDirection pDirection);
    static std::string GetStrToPitchTypeFileName(ePitchType eType);
    static std::string GetStrToPitchType(ePitchType ePitching);
    static std::string GetStrToFullPitchType(ePitchType ePitching);
    static eStadiumCollider GetColliderToString(std::string_view strCollider);
    static eDefensePosition GetEnumToDefPosition(int iPositionID);
    static std::vector<std::string> StringSplit(std::string_view origin, std::string_view delimiter);

    // ---- developer overrides: 0, false or none is normal play. Pairs: x the user's side, y the other.
    Vec2 GetPitchPos() const;  // a forced aim; the zero vector: none
    std::optional<float> PitchingStrong() const {
        return m_fPitchingStrong != 0 ? std::optional(m_fPitchingStrong) : std::nullopt;
    }
    float GetStatToPitch() const;
    float GetStatToPitchControll() const;
    std::optional<eDirection> GetDirectionToError(eDirection eHitterDir) const;
    std::optional<eDirection> GetDirectionToDeadBall(eDirection eHitterDir) const;
    bool isDefineHitDirection() const { return vHittingDirection.Length() > 0.01f; }

    // Auras that are shown. No rule reads them, so whoever may only read the hub starts and stops them all the same.
    mutable eCommonEffect m_eHitterActorStartEffect{}, m_eHitterActorStayEffect{};
    mutable eCommonEffect m_eCatcherActorStartEffect{}, m_eCatcherActorStayEffect{};  // the pitcher's
    int InplayReadyCamForHitter = 0, InplayReadyCamForPitcher = 2;
    bool m_bLowGameOptionToAura = true, m_LowGameOptionToEffect = true, m_bLowGameOptionToAll = true,
         m_bLowGameOptionToShadow = false;

private:
    // ---- sizes, delays, the strike area
    static int GetAreaIndexToPos(Vec3 vPos, int iAi);

    // ---- how the computer pitches, bats and runs; KXHardKXT_AI.cpp
    static Vec4 GetPitch(ePitchType eType, int iAILevel);
    static float GetTagUpGapTimeToAILevel(int iAILevel);
    static bool IsBuntToNowHitter();
    static eDirection GetDirectionToHitterHand();
    static float GetSwingRevisionValue(Vec3 vArrivePos, int iAILevel);
    static int GetHitZoneIndex(int iAILevel, float fPitchControll, Vec3 vArrivePos, int iStrikeZoneAI,
                               int iAreaSwingRevisionAILevel, int iSwingBallTypeAILevel, ePitchType eType);
    static float GetNoHitSwingRatioRevision(float fArriveRatio, Vec3 vArrivePos, int iAILevel,
                                            int iAreaSwingRevisionAILevel, int iSwingBallTypeAILevel, ePitchType eType);
    static float GetNoHitSwingRevisionValue(Vec3 vArrivePos, int iAILevel, int iAreaSwingRevisionAILevel);

    // ---- fielders, reach and errors; KXHardKXT_Fielding.cpp
    static Vec4 GetMinMaxGap(float fMax, float fMin, const std::vector<Vec3>& lMM, const std::vector<Vec2>& lGap);

    // ---- auras and cameras; KXHardKXT_Show.cpp
    void SaveHitterEffectData(eCommonEffect _eHitterEffect, bool bEffect) const {
        (bEffect ? m_eHitterActorStartEffect : m_eHitterActorStayEffect) = _eHitterEffect;
    }
    void SavePitcherEffectData(eCommonEffect _eHitterEffect, bool bEffect) const {
        (bEffect ? m_eCatcherActorStartEffect : m_eCatcherActorStayEffect) = _eHitterEffect;
    }
    static eCommonEffect CheckHitterGrade(eCardGrade _CardGrad, int _iLevel, bool bStartEffect, eEffectType _type);

    // ---- graphics and sound options; KXHardKXT_Options.cpp. True is the full version.
    void InitGameOptionToLow();
    void SetGameOptionToAura();
    void SetGameOptionToEffect();
    void SetGameOptionToAll();
    void SetGameOptionToShadow();
    static void InitEncryptedSoundValue();
    static void SetMuteToggleOption(bool iMute);

    static void StopRemembered(eCommonEffect& eEffect);

public:
    // Not called by the game itself.
    static PacketData::eGameMode GetParentGameMode(PacketData::eGameMode eMode) { return eMode; }

    static eOrderHitters GetOrderHitterToEnterOrder(eEnterOrder eOrder);
    static eOrderHitters GetRandomHitterOrder();
    static void CheckOrderToPlayerInfo(int iPlayerInfoID, int iPlayerCardID, eEnterOrder eOrderID,
                                       eDefensePosition eDefPos, eGroupPosition eGroupPos);
    static bool CheckOrderToStartPlayer(eEnterOrder eOrderID, eDefensePosition eDefPos, eGroupPosition eGroupPos);
    static bool CheckOrderToSubPlayer(eEnterOrder eOrderID, eGroupPosition eGroupPos);

    static bool IsGroupToPitcher(eGroupPosition eGroup) { return eGroup == eGroupPosition::Pitcher; }

    static Vec4 GetStrikeAreaToSize(int iArea);  // left, bottom, right, top
    static float GetPitchSpeedToView(ePitchType eType, float fSpeedRatio);
    static void CheckerViewSpeed();

    static eDirectionToDepth GetDirToBase(eBASE eFromBase, eBASE eToBase) {
        return eFromBase < eToBase ? eDirectionToDepth::Front : eDirectionToDepth::Back;
    }
    static Vec3 GetAddAdvancePosToBase(eBASE eBase);
    static Vec3 GetPosToNextBase(eBASE eBase) { return GetPosToBase(GetNextBase(eBase)); }
    static eBASE GetBaseToPosition(Vec3 vPos);

    static bool IsOutPlayStep();
    static bool IsPossibleChangePlayerStep();
    static eStadium GetStadiumID(eCLUB eClub);

    static Vec2 GetPitchPos(int iAreaID, int iSectorID) { return GetPitchPos(GetPitchSector(iAreaID, iSectorID)); }
    static Vec2 GetPitchPosToAILevel(int iAILevel) { return GetPitchPos(GetPitchSector(GetPitchAreaID(iAILevel), -1)); }
    static int GetPitchAreaID(int iAILevel);
    static int GetPitchAreaIDToTutorial(int iAILevel);
    static int GetPitchAreaIDToChallengeHit(int iAILevel);
    static Vec4 GetPitchSector(int iAreaID, int iSector);
    static Vec4 GetHomerunToPitch(ePitchType eType);
    static bool IsBaseCheckToRunnerState();
    static bool IsBaseCheckToTimeCondition(float fDefenseTime, float fRunnerTime) {
        return IsStealToTimeCondition(fDefenseTime, fRunnerTime);
    }
    static float GetPitchTimeToSteal();
    static float GetStealGapTimeToAILevel(int iAILevel);
    static bool IsStealToTimeCondition(float fDefenseTime, float fRunnerTime);
    static float GetScoreRatioToSteal(int iAttacker, int iDefender);
    static int IsBuntPercentToRunnerState();
    static int GetAILearningHitZoneIndex(float fAILearningHitSwing);

    static eDefensePosition DebugBreakPointToDefPos(eDefensePosition ePosition);
    static float GetErrorValue(float error_origin, eCatchBallHeight height, float speed_ball);
    static float GetErrorBalancePointOfState(float fDefendStat);
    static Vec4 GetErrorMinMaxGap(float fMax, float fMin);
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

    static constexpr float Div255(float fColor) { return fColor / 255; }
    static Vec4 RGB(int iR, int iG, int iB, int iW) {
        return {Div255(iR), Div255(iG), Div255(iB), static_cast<float>(iW)};
    }
    static Vec4 RGB(Vec3 vColor) { return {vColor.x / 255, vColor.y / 255, vColor.z / 255, 0}; }
    static std::string GetUniformMaterial(std::string_view sUniform, std::string UniformInfoData::*pMaterial);
    static Vec4 GetUniformColor(std::string_view sUniform, Vec3 UniformInfoData::*pColor);
    static Vec4 GetNameUV(eBodyType eType);
    static Vec4 GetNumUV(eBodyType eType);

    static eCommonEffect CheckCollectionLvEffect(eCardGrade _CardGrad, int _iLevel, bool bStartEffect,
                                                 eEffectType _type);

    static eSoundID GetSoundCMToPostSeason(ePostSeson eRound);
    static eSoundID GetSoundCMToInFielderThrowing(eBASE _eThrowBase);
    static eSoundID GetSoundCMToOutFielderThrowing(eDefensePosition _eThrower, eBASE _eThrowBase);
    static eSoundID GetSoundCMToAgainThrowing(eBASE _eThrowBase);
    static bool IsPlaySoundForSimulationMode() { return true; }
    static bool IsStartToCheerSound() { return true; }

    bool LowGameOptionToAura() const { return m_bLowGameOptionToAura; }
    bool LowGameOnlyOptionToAll() const { return m_bLowGameOptionToAll; }
    bool bLowGameOptionToShadow() const { return m_bLowGameOptionToShadow; }

    // A part of a player's look, as its assets are named; empty for a None that means no such part.
    template<class E> static std::string_view GetStrToLook(E eValue) {
        constexpr bool NoneIsNoPart = std::is_same_v<E, eGlassesType> || std::is_same_v<E, eGlassesColor> ||
                                      std::is_same_v<E, eFaceHairType> || std::is_same_v<E, eHomeGround>;
        if (NoneIsNoPart && eValue == E{}) return {};
        for (const EnumRow& row : RowsOf(::engine::EnumKey<E>{}))
            if (row.value == static_cast<int64_t>(eValue)) return row.name;
        return {};
    }
    static std::string_view GetStrToInverseDirection(eDirection pDirection);
    static std::string_view GetStrToSlidingDir(eDirectionToSliding eDirection);
    static std::string GetStrToHitterForm(eHitterForm eForm);
    static std::string GetStrToBodyType(eBodyType eType);
    static std::string_view GetStrToNone() { return "None"; }
    static std::string_view GetStrToNormal() { return "Normal"; }
    static std::string_view GetStrToScale() { return "Scale"; }
    static std::string_view GetPlatformName() { return "AOS"; }
    static std::string_view GetStrToStadium(eStadium) { return "구장명 필요"; }
    static std::string GetStrToWorn(std::string_view szCap, std::string_view szHome, bool UniformInfoData::*pWorn);
    static std::string_view GetStrUniformBodyType(int iBodyType);
    static int GetUniformID(int iYears, int iLegendYears) { return iLegendYears != 0 ? iLegendYears : iYears; }
    std::string GetStrToStadiumFileName(eStadium _eStadiumID) const;
    static std::string ClubToEmblemSpriteName(eCLUB _eClub, bool _bActive);
    static std::string_view GetStrToCatcherAnimFileName(int iCatchingType);
    static eDefensePosition GetEnumToDefPosition(std::string_view strPositionID);
    static std::string GetStrToHitterOrder(eOrderHitters eOrder);
    static std::string_view GetStrToTodayRecord(const KXTodayBatterRecordInfo* pRecord);
    static std::string GetStrToGapType(const KXPlayerInfo* pInfo);
};

extern template class MonoSingleton<KXHardKXT>;
