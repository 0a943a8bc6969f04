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
    static bool IsTutorialMode(PacketData::eGameMode mode) { return mode == PacketData::eGameMode::Tutorial; }
    static bool IsTutorialMode();  // the current match's mode
    static int GetInningCountToMode(eInningMode mode);
    static const EquipmentData* GetEquipment(int id);

    // ---- line-up
    static bool IsStartPlayer(eEnterOrder orderID) { return IsStartingPitcher(orderID) || IsStartingHitter(orderID); }
    static bool IsBullpenPitcher(eEnterOrder orderID) {
        return orderID >= eEnterOrder::BULLPEN_PITCHER_1 && orderID <= eEnterOrder::BULLPEN_PITCHER_3;
    }
    static bool IsStartingHitter(eEnterOrder orderID) {
        return orderID >= eEnterOrder::STARTTING_HITTER_1 && orderID <= eEnterOrder::STARTTING_HITTER_9;
    }
    static bool IsStartingPitcher(eEnterOrder orderID) { return orderID == eEnterOrder::STARTTING_PITCHER_1; }
    static bool IsPitcher(eEnterOrder orderID) { return IsStartingPitcher(orderID) || IsBullpenPitcher(orderID); }
    static bool IsPitcher(eDefensePosition position) { return position == eDefensePosition::PITCHER; }
    static eEnterOrder GetOrderIDToPitcherSlotID(int slotID) {
        return slotID == 1 ? eEnterOrder::STARTTING_PITCHER_1 : eEnterOrder::NONE;
    }
    static bool GetBestToHitterOrder(eOrderHitters order) {
        return order >= eOrderHitters::Hitter_3 && order <= eOrderHitters::Hitter_5;
    }
    static eEnterOrder GetEnterOrderToHitterOrder(eOrderHitters order);
    // The same, whatever its name says.
    static eEnterOrder GetHitterOrderByEnterOrder(eOrderHitters hitterOrder) {
        return GetEnterOrderToHitterOrder(hitterOrder);
    }
    static eOrderHitters GetNextHitterOrder(eOrderHitters order);
    static eOrderHitters GetBeforeHitterOrder(eOrderHitters order);

    // ---- positions, pitches, cards
    static eGroupPosition GetGroupPosition(eDefensePosition position);
    static bool IsGroupAndDefensePos(eGroupPosition group, eDefensePosition position);
    static const std::vector<eDefensePosition>& GetListToInFielder();
    static bool IsInFieldDefender(eDefensePosition position) {
        return position >= eDefensePosition::PITCHER && position <= eDefensePosition::SHORTSTOP;
    }
    static bool IsOutFieldDefender(eDefensePosition position) {
        return position >= eDefensePosition::FIELDER_LEFT && position <= eDefensePosition::FIELDER_RIGHT;
    }
    static bool IsFielderID(eDefensePosition defenderPosition) {
        return IsInFieldDefender(defenderPosition) || IsOutFieldDefender(defenderPosition);
    }
    static bool IsPitchTypeBreakingBall(ePitchType type);
    static bool IsBreakingBall(ePitchType type) { return IsPitchTypeBreakingBall(type); }
    static bool IsFastBall(ePitchType type);
    static bool IsSpaceialPitch(ePitchType type);  // a character's own
    static int BaseCradeLv(eCardGrade grade);

    // ---- sizes, delays, the strike area
    static float GetHeightToActor();
    static float GetActorHeightToRatio(float ratio) { return GetHeightToActor() * ratio; }
    static float GetHalfHeightToActor() { return GetHeightToActor() * 0.5f; }
    static float GetSwingDelay();

    // ---- bases
    static eBASE GetNextBase(eBASE base);
    static eBASE GetNextBase(eBASE base, int steps);  // stops at home
    static eBASE GetPreviousBase(eBASE base);
    static int GetBaseDist(eBASE front, eBASE back);             // steps from the back to the front
    static eBASE GetFirstBaseToCompare(eBASE one, eBASE other);  // the one further round, home the furthest
    static const BaseList& GetBaseToOrder();                     // first, second, third, home
    static const BaseList& GetBaseToInverseOrder();
    static const BaseList& GetBaseTo1OUTOrder();  // where to throw first with one out
    static const BaseList& GetBaseTo2OUTOrder();  // and with two
    static Vec3 GetPosToBase(eBASE base, bool isRandom = false);
    static float GetDistToRunnerInTarget() { return 0.7f; }
    static bool IsInPointToPosition(Vec3 point, Vec3 pos) {
        return IsInPointToPosition(point, pos, GetDistToRunnerInTarget());
    }
    static bool IsInPointToPosition(Vec3 point, Vec3 pos, float distance) { return (point - pos).Length() < distance; }
    static bool IsInBaseToPosition(eBASE base, Vec3 pos);

    // ---- steps, mound, dugout
    static bool IsInPlayStep();
    static Vec3 GetPositionToMound();
    static bool IsInGround(Vec3 pos);  // near the mound
    static eDirection GetDirectionToHomeDougOut(eStadium stadiumID);

    // ---- where a pitch leaves the hand; KXHardKXT_Pitch.cpp
    static Vec3 GetPitchPos(ePitchForm formToPitch, eCheckPitchForm formToCheck, eDirection throwDirection,
                            int bodyType);  // from the mound
    static Vec3 GetPositionToStartPitch(ePitchForm formToPitch, eCheckPitchForm formToCheck, eDirection throwDirection,
                                        int bodyType);

    // ---- how the computer pitches, bats and runs; KXHardKXT_AI.cpp
    static float GetPitchSpeedGaugeToAILevel(int aiLevel);  // the same at every level
    static float GetSumAINewBallType(const std::vector<ePitchType>& pitchTypes, int aiLevel);
    // A level for each count; the type of the pitch makes no difference.
    static Vec2 GetPitchPosToAI(ePitchType type, const std::vector<int>& aiLevels);
    static Vec2 GetPitchPos(Vec4 pitchAreaRange);
    static Vec4 GetPitchDirectionToArriveOfType(ePitchType type);
    static bool IsLimitCheckBaseCount(int checkCount) { return checkCount < 1; }
    static bool IsCheckBaseToAILevel(int aiLevel);
    static bool IsCheckBaseToOutCount();
    static bool IsStealAIRunnerState();
    static bool GetStealRandom(eBASE stealBase, float gap, float percent);
    bool IsTagUpToTimeCondition(float defenseTime, float runnerTime) const;
    static bool IsHitterStatToFakeBunt();
    static bool IsScoreCheckToFakeBunt(int attackScore, int defenseScore);
    static bool IsFakeBuntToRunner();
    static float GetBuntPercentToRunnerState();
    static float GetBuntPercentToScore(int attackScore, int defenseScore);
    static float GetBuntPercentToStat(float hitterStat, float pitcherStat);
    static float GetSwingRatioToArrivePos(int aiLevel, Vec3 arrivePos, int strikeAreaAI);
    static float GetSwingRatioS_B(int aiLevel);  // for a pitch that is aimed into the zone and arrives outside
    static float GetSwingRatioB_S(int aiLevel);  // for the opposite
    static float GetSwingBallType(float arriveRatio, ePitchType type, int aiLevel, bool misses);
    static float GetSwingRatioRevision(float arriveRatio, Vec3 arrivePos, int aiLevel);
    // A hit's direction, to the side and upwards (45: at 45 degrees), after the batter's choice of where to hit.
    static Vec3 GetBatDirection(Vec3 ballDirection);
    static float GetHitTimmingGap(const Bounds& bounds, int aiLevel, float pitchControl, Vec3 arrivePos,
                                  int strikeZoneAI, int areaSwingRevisionAILevel, int swingBallTypeAILevel,
                                  ePitchType type);
    static int GetHitBalancePoint();
    static float GetHitBalancePointOfInitialize(float) { return 0; }
    static float GetMaxBalanceToHitPower(float powerStat, float balancePoint);  // the same for every batter

    // ---- fielders, reach and errors; KXHardKXT_Fielding.cpp
    static KXActionDefender* GetNearDefenderToPos(Vec3 pos);
    static KXActionDefender* GetNearDefenderToBase(eBASE base) { return GetNearDefenderToPos(GetPosToBase(base)); }
    static KXActionDefender* GetFastDefenderToPos(Vec3 pos);
    static KXActionDefender* GetFastDefenderToBase(eBASE base) { return GetFastDefenderToPos(GetPosToBase(base)); }
    static float GetDistToCatchBall(float height) { return height * 1.5f; }
    static float GetCatchBallHeightToJump(float height) { return height * 1.32f; }
    static float GetCatchBallHeightToTop(float height) { return height * 0.88f; }
    static float GetCatchBallHeightToBottom(float height) { return height * 0.4f; }
    static float GetDistToDefenderInTarget() { return 0.7f; }
    static float GetDistToStopRunnerInTarget() { return 0.4f; }
    static float GetDistToTagTouchInTarget() { return 1; }
    static bool IsCatchBallOfInDist(Vec3 actorPos, const BasicBallInfo& ballInfo);
    static const DefensePosData* GetPositionToDefender(bool isBasic, eSimulCtrlShift shift);
    static Vec3 GetPositionToDefender(eDefensePosition defenderPosition, bool isBasic, eSimulCtrlShift shift);
    static Vec3 GetPositionToCurDefender(eDefensePosition defenderPosition);
    static Vec3 GetBaseBackUpPos(eOrders order, eBASE base);
    // Drawn anew each time.
    static bool IsDefenseError(float cleanChance, float errorPoint, float health, KXPlayerInfo* info, int moveTics,
                               int catchTics);
    static float GetErrorBalancePoint() { return 1; }
    static float GetPlusThrowError(float health, bool isPitcher);
    static Vec4 GetRunMinMaxGap(float max, float min, bool isOutfielder);
    static Vec4 GetDEFRunMinMaxGap(float max, float min, bool isOutfielder);
    static Vec4 GetThrowMinMaxGap(float max, float min, bool isOutfielder);
    static const std::vector<Vec3>& GetDefErrorMinMaxList(bool isOutfielder);
    static const std::vector<Vec2>& GetDefErrorGapList(bool isOutfielder);
    static const std::vector<Vec3>& GetDefThrowErrorMinMaxList(bool isOutfielder);
    static const std::vector<Vec2>& GetDefThrowErrorGapList(bool isOutfielder);
    static Vec4 GetErrorMinMaxGap(float max, float min, bool isOutfielder);
    static Vec4 GetThrowErrorMinMaxGap(float max, float min, bool isOutfielder);
    static Vec4 GetDelayCatchMinMaxGap(float max, float min);
    static Vec4 GetInfieldCatchinMaxGap(float max, float min);
    static Vec4 GetOutfieldCatchinMaxGap(float max, float min);
    static Vec4 GetInfieldThrowinMaxGap(float max, float min);
    static Vec4 GetOutfieldThrowinMaxGap(float max, float min);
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
    void PlayHitterAuraEffect(bool atStart) const;
    void PlayPitcherAuraEffet(bool atStart) const;
    eCameraStep GetCameraToInPlayReady() const;
    eCameraStep GetCameraToHitOfOnlyHitterView() const;
    eCameraStep GetCameraToFourBallPlay() const;

    // ---- colours and uniforms
    static constexpr float Div255(int color) { return static_cast<float>(color) / 255; }
    static Color ColorRGB(int r, int g, int b) { return {Div255(r), Div255(g), Div255(b), 1}; }
    static Color ColorRGBA(int r, int g, int b, int a) { return {Div255(r), Div255(g), Div255(b), Div255(a)}; }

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
    static eSoundID GetSound_FlyOut(eDefensePosition defenderPosition);
    static eSoundID GetSound_Safe_Steal(bool isRelaxed);
    static eSoundID GetSound_Safe(bool isRelaxed);
    static eSoundID GetSound_MainSafe(bool isRelaxed);
    static eSoundID GetSoundBallCount(int strikes, int balls);
    static eSoundID GetSoundCMToStrikeOut();
    static eSoundID GetSoundCMToAddScore(eEnterOrder runnerID);
    static eSoundID GetSoundCMToHitOfOutFielder();
    static eSoundID GetSoundCMToHits(eDefensePosition position, Vec3 boundPos, float maxHeight);

    // ---- graphics and sound options; KXHardKXT_Options.cpp. True is the full version.
    bool LowGameOptionToEffect() const { return m_LowGameOptionToEffect; }
    bool LowGameOptionToAll() const { return m_bLowGameOptionToAll; }
    static void InitOptionSoundPrefs();
    static void SetVibrationToggleOption(bool vibrates);  // the lobby's options and the match's share it
    static bool IsSilenced(std::string_view slider);      // by the match's options
    static void EndSilence(std::string_view slider);
    static void SetVolume_BGM(float volume);
    static void SetVolume_Commnentary(float volume);
    static void SetVolume_Effect_Referee_cheer_Spectator_WidgetToolsSound(float volume);

    // ---- names of assets and labels; KXHardKXT_Names.cpp. An empty text: there is no such part.
    static std::string_view GetStrToPitchForm(ePitchForm type);
    static std::string_view GetStrToDirection(eDirection direction);
    static std::string GetStrToPitchTypeFileName(ePitchType type);
    static std::string GetStrToPitchType(ePitchType type);
    static std::string GetStrToFullPitchType(ePitchType type);
    static eStadiumCollider GetColliderToString(std::string_view collider);
    static eDefensePosition GetEnumToDefPosition(int positionID);
    static std::vector<std::string> StringSplit(std::string_view origin, std::string_view delimiter);

    // ---- developer overrides: 0, false or none is normal play. Pairs: x the user's side, y the other.
    Vec2 GetPitchPos() const;  // a forced aim; the zero vector: none
    std::optional<float> PitchingStrong() const {
        return m_fPitchingStrong != 0 ? std::optional(m_fPitchingStrong) : std::nullopt;
    }
    float GetStatToPitch() const;
    float GetStatToPitchControll() const;
    std::optional<eDirection> GetDirectionToError(eDirection hitterDirection) const;
    std::optional<eDirection> GetDirectionToDeadBall(eDirection hitterDirection) const;
    bool isDefineHitDirection() const { return vHittingDirection.Length() > 0.01f; }

    // Auras that are shown. No rule reads them, so whoever may only read the hub starts and stops them all the same.
    mutable eCommonEffect m_eHitterActorStartEffect{}, m_eHitterActorStayEffect{};
    mutable eCommonEffect m_eCatcherActorStartEffect{}, m_eCatcherActorStayEffect{};  // the pitcher's
    int InplayReadyCamForHitter = 0, InplayReadyCamForPitcher = 2;
    // True is the full version; of the shadows it is the plain one.
    bool m_bLowGameOptionToAura = true, m_LowGameOptionToEffect = true, m_bLowGameOptionToAll = true,
         m_bLowGameOptionToShadow = false;

private:
    // ---- sizes, delays, the strike area
    static int GetAreaIndexToPos(Vec3 pos, int aiLevel);

    // ---- how the computer pitches, bats and runs; KXHardKXT_AI.cpp
    static Vec4 GetPitch(ePitchType type, int aiLevel);
    static float GetTagUpGapTimeToAILevel(int aiLevel);
    static bool IsBuntToNowHitter();
    static eDirection GetDirectionToHitterHand();
    static float GetSwingRevisionValue(Vec3 arrivePos, int aiLevel);
    // Drawn: 1 swings in time, 2 a little off, 3 far off.
    static int GetHitZoneIndex(int aiLevel, float pitchControl, Vec3 arrivePos, int strikeZoneAI,
                               int areaSwingRevisionAILevel, int swingBallTypeAILevel, ePitchType type);
    static float GetNoHitSwingRatioRevision(float arriveRatio, Vec3 arrivePos, int aiLevel,
                                            int areaSwingRevisionAILevel, int swingBallTypeAILevel, ePitchType type);
    static float GetNoHitSwingRevisionValue(Vec3 arrivePos, int aiLevel, int areaSwingRevisionAILevel);

    // ---- fielders, reach and errors; KXHardKXT_Fielding.cpp
    static Vec4 GetMinMaxGap(float max, float min, const std::vector<Vec3>& minMaxRows,
                             const std::vector<Vec2>& gapRows);

    // ---- auras and cameras; KXHardKXT_Show.cpp
    void SaveHitterEffectData(eCommonEffect effect, bool atStart) const {
        (atStart ? m_eHitterActorStartEffect : m_eHitterActorStayEffect) = effect;
    }
    void SavePitcherEffectData(eCommonEffect effect, bool atStart) const {
        (atStart ? m_eCatcherActorStartEffect : m_eCatcherActorStayEffect) = effect;
    }
    static eCommonEffect CheckHitterGrade(eCardGrade grade, int level, bool atStart, eEffectType type);

    // ---- graphics and sound options; KXHardKXT_Options.cpp. True is the full version.
    void InitGameOptionToLow();
    void SetGameOptionToAura();
    void SetGameOptionToEffect();
    void SetGameOptionToAll();
    void SetGameOptionToShadow();
    static void InitEncryptedSoundValue();
    static void SetMuteToggleOption(bool muted);

    static void StopRemembered(eCommonEffect& effect);

public:
    // Not called by the game itself.
    static PacketData::eGameMode GetParentGameMode(PacketData::eGameMode mode) { return mode; }

    static eOrderHitters GetOrderHitterToEnterOrder(eEnterOrder orderID);
    static eOrderHitters GetRandomHitterOrder();
    static void CheckOrderToPlayerInfo(int playerInfoID, int playerCardID, eEnterOrder orderID,
                                       eDefensePosition defenderPosition, eGroupPosition group);
    static bool CheckOrderToStartPlayer(eEnterOrder orderID, eDefensePosition defenderPosition, eGroupPosition group);
    static bool CheckOrderToSubPlayer(eEnterOrder orderID, eGroupPosition group);

    static bool IsGroupToPitcher(eGroupPosition group) { return group == eGroupPosition::Pitcher; }

    static Vec4 GetStrikeAreaToSize(int areaID);  // left, bottom, right, top
    static float GetPitchSpeedToView(ePitchType type, float speedRatio);
    static void CheckerViewSpeed();

    static eDirectionToDepth GetDirToBase(eBASE fromBase, eBASE toBase) {
        return fromBase < toBase ? eDirectionToDepth::Front : eDirectionToDepth::Back;
    }
    static Vec3 GetAddAdvancePosToBase(eBASE base);
    static Vec3 GetPosToNextBase(eBASE base) { return GetPosToBase(GetNextBase(base)); }
    static eBASE GetBaseToPosition(Vec3 pos);

    static bool IsOutPlayStep();
    static bool IsPossibleChangePlayerStep();
    static eStadium GetStadiumID(eCLUB club);

    static Vec2 GetPitchPos(int areaID, int sectorID) { return GetPitchPos(GetPitchSector(areaID, sectorID)); }
    static Vec2 GetPitchPosToAILevel(int aiLevel) { return GetPitchPos(GetPitchSector(GetPitchAreaID(aiLevel), -1)); }
    static int GetPitchAreaID(int aiLevel);
    static int GetPitchAreaIDToTutorial(int aiLevel);
    static int GetPitchAreaIDToChallengeHit(int aiLevel);
    static Vec4 GetPitchSector(int areaID, int sectorID);
    static Vec4 GetHomerunToPitch(ePitchType type);
    static bool IsBaseCheckToRunnerState();
    static bool IsBaseCheckToTimeCondition(float defenseTime, float runnerTime) {
        return IsStealToTimeCondition(defenseTime, runnerTime);
    }
    static float GetPitchTimeToSteal();
    static float GetStealGapTimeToAILevel(int aiLevel);
    static bool IsStealToTimeCondition(float defenseTime, float runnerTime);
    static float GetScoreRatioToSteal(int attackScore, int defenseScore);
    static int IsBuntPercentToRunnerState();
    static int GetAILearningHitZoneIndex(float aiLearningHitSwing);

    static eDefensePosition DebugBreakPointToDefPos(eDefensePosition position);
    static float GetErrorValue(float usualError, eCatchBallHeight height, float ballSpeed);
    static float GetErrorBalancePointOfState(float defendStat);
    static Vec4 GetErrorMinMaxGap(float max, float min);
    static int GetStatToRealContact(const KXActor* hitter);
    static int GetPitcherToStat();
    static int GetPitcherToStatMaxMin(bool isBest);
    static bool GetHitterToBetterStat(const KXActor* hitter);
    static bool GetPitcherToBetterStat(const KXActor* hitter);
    static bool GetSimilarToStat(const KXActor* hitter);
    static eSimulCtrlShift GetAiToShiftNoRunner(const KXActor* hitter);
    static eSimulCtrlShift GetAiToShiftBase1_12_13_All(const KXActor* hitter, int outCount);
    static eSimulCtrlShift GetAiToShiftBase2(const KXActor* hitter, int outCount);
    static eSimulCtrlShift GetAiToShiftBase3_23(const KXActor* hitter, int outCount);

    static constexpr float Div255(float color) { return color / 255; }
    static Vec4 RGB(int r, int g, int b, int w) { return {Div255(r), Div255(g), Div255(b), static_cast<float>(w)}; }
    static Vec4 RGB(Vec3 color) { return {color.x / 255, color.y / 255, color.z / 255, 0}; }
    static std::string GetUniformMaterial(std::string_view uniform, std::string UniformInfoData::*material);
    static Vec4 GetUniformColor(std::string_view uniform, Vec3 UniformInfoData::*color);
    static Vec4 GetNameUV(eBodyType type);
    static Vec4 GetNumUV(eBodyType type);

    static eCommonEffect CheckCollectionLvEffect(eCardGrade grade, int level, bool atStart, eEffectType type);

    static eSoundID GetSoundCMToPostSeason(ePostSeson round);
    static eSoundID GetSoundCMToInFielderThrowing(eBASE throwBase);
    static eSoundID GetSoundCMToOutFielderThrowing(eDefensePosition thrower, eBASE throwBase);
    static eSoundID GetSoundCMToAgainThrowing(eBASE throwBase);
    static bool IsPlaySoundForSimulationMode() { return true; }
    static bool IsStartToCheerSound() { return true; }

    bool LowGameOptionToAura() const { return m_bLowGameOptionToAura; }
    bool LowGameOnlyOptionToAll() const { return m_bLowGameOptionToAll; }
    bool bLowGameOptionToShadow() const { return m_bLowGameOptionToShadow; }

    // A part of a player's look, as its assets are named; empty for a None that means no such part.
    template<class E> static std::string_view GetStrToLook(E value) {
        constexpr bool NoneIsNoPart = std::is_same_v<E, eGlassesType> || std::is_same_v<E, eGlassesColor> ||
                                      std::is_same_v<E, eFaceHairType> || std::is_same_v<E, eHomeGround>;
        if (NoneIsNoPart && value == E{}) return {};
        for (const EnumRow& row : RowsOf(::engine::EnumKey<E>{}))
            if (row.value == static_cast<int64_t>(value)) return row.name;
        return {};
    }
    static std::string_view GetStrToInverseDirection(eDirection direction);
    static std::string_view GetStrToSlidingDir(eDirectionToSliding direction);
    static std::string GetStrToHitterForm(eHitterForm form);
    static std::string GetStrToBodyType(eBodyType type);
    static std::string_view GetStrToNone() { return "None"; }
    static std::string_view GetStrToNormal() { return "Normal"; }
    static std::string_view GetStrToScale() { return "Scale"; }
    static std::string_view GetPlatformName() { return "AOS"; }
    static std::string_view GetStrToStadium(eStadium) { return "구장명 필요"; }
    static std::string GetStrToWorn(std::string_view cap, std::string_view home, bool UniformInfoData::*worn);
    static std::string_view GetStrUniformBodyType(int bodyType);
    static int GetUniformID(int years, int legendYears) { return legendYears != 0 ? legendYears : years; }
    std::string GetStrToStadiumFileName(eStadium stadium) const;
    static std::string ClubToEmblemSpriteName(eCLUB club, bool active);
    static std::string_view GetStrToCatcherAnimFileName(int catchingType);
    static eDefensePosition GetEnumToDefPosition(std::string_view positionID);
    static std::string GetStrToHitterOrder(eOrderHitters order);
    static std::string_view GetStrToTodayRecord(const KXTodayBatterRecordInfo* record);
    static std::string GetStrToGapType(const KXPlayerInfo* info);
};

extern template class MonoSingleton<KXHardKXT>;
