#pragma once
// Shows the running match's counts, runners and developer switches, and lets them be edited. Every field follows the
// match; an edit is written once, and the holds are applied once a tick. Untouched, it changes nothing.
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/Framework/MatchEnums.h"
#include "Script/Records/Enums.h"

struct OnKeyDownEvent;

class KXCtrlGameState : public MatchTool {
public:
    NAMED_ENUM(PitchPos, NONE = 0, ONLYSTRIKE, ONLYBALL)

    static KXCtrlGameState* Instance() { return static_cast<KXCtrlGameState*>(Get("KXCtrlGameState")); }
    static Vec3 DrawPitchPos(PitchPos area);  // with the match's dice

    void OnCreate() override;
    void OnDestroy() override;
    void OnTick() override;
    void OnFrame() override;
    void OnEdited(std::string_view field) override;

    void SetPause(bool pause);
    bool IsPause() const;
    void SetStartDefense();
    void SetStopDefense();
    void SetFrame();
    void SetNextHitter();
    void SetShowDefRunTarget();
    void ResetDefenderSkillRecord();
    void SetInitStep();
    void ChangeHitter(eEnterOrder hitter);
    void ChangeRunner(eEnterOrder runner);  // for the runner on eChangeRunnerBase
    void ChangePitcher(eEnterOrder pitcher);
    eEnterOrder SetBaseToRunner(eEnterOrder runner, eBASE base);  // NONE: he can't run

    // Counts, scores and runners can be edited only in the game mode HitSimul.
    int iInningCount = 0, iStrikeCount = 0, iBallCount = 0, iOutCount = 0;
    bool bStaticCount = false;
    int iAddUserScore = 0, iAddOpponentScore = 0, iCurrentUserScore = 0, iCurrentOpponentScore = 0;
    eHitters NowHitter{}, RunnerToBase1{}, RunnerToBase2{}, RunnerToBase3{};  // an edit waits for the next pitch
    bool bHoldCurrentBase = false, bIsBase1Steal = false, bIsBase2Steal = false, bIsBase3Steal = false;
    float fDecreaseSpeedToTurn = 0;

    bool bErrorPitch = false, bDeadBallPitch = false;
    eBASE eCheckBasePitch{};
    PitchPos PitchTo = PitchPos::NONE;
    Vec3 vPitchPos;
    ePitchType ePitchingType{};
    float fChangeToPitch = 0;

    bool bAutoBatting = false, bAimBatting = false, bAIBatting = false, bAINonBatting = false, bAIBuntting = false;
    bool bAIDoTagUp = false, bDoNotReturn = false, bIsFoulFly = false, bIsFalseSwing = false;
    float fHittingPower = 0, fSwingDelay = 0, fAddDirectionX = 0;
    Vec3 vHittingDirection, vHittingDirectionViewer;

    bool IsNoStatDefense = false, DefenderMistake = false, bThrowError = false;
    float fThrowY_Shortest = 0, fThrowY_Short = 0, fThrowY_Normal = 0, fThrowY_Long = 0, fThrowY_Longest = 0;
    float fInfielderCatchAniTimeScale = 0, fOutfielderCatchAniTimeScale = 0;
    float fInfielderThrowAniTimeScale = 0, fOutfielderThrowAniTimeScale = 0;
    eBASE eThrowBase{};

    int iHomeTeamAILevel = 0, iAwayTeamAILevel = 0, iErrorRatioByElo = 0;
    Vec3 vSkill;
    int iUserTeamLv = 0, iOpponentTeamLv = 0, iUserLv = 0, iOpponentUserLv = 0;
    eUniform UserUnifrom{}, OpponentUnifrom{};
    bool UserUniformIsHome = true, OpponentUniformIsHome = false;

    eGameStep NodoubtHomeRunStep{};
    float fPvPSync = 0;
    eOrderHitters OnePlayer{};
    eSimulationMode eSimulMode{};
    eSimulCtrlShift eShift{};
    bool bHeadRotate = true;
    // Stats that replace the players' own: x for the user's team, y for the opponent's, 0 for none.
    Vec2 vPower_XuserYoppo, vContact_XuserYoppo, vRunSpeed_XuserYoppo, vThrowing_XuserYoppo, vDefend_XuserYoppo,
        vControl_XuserYoppo, vStamina_XuserYoppo, vVelocity, vMovement;
    float m_fBaseGaugeSpeed = 0, m_fAddGaugeSpeed = 0, m_fRunnerRunSpeed = 0;
    eRunnerTypeToStop m_eRunnerStopType{};
    eCardGrade m_eEffectAuraGrade{};
    int m_iEffectAuraLeve = 0;
    float fGameSpeed = -1;  // up to 0: the match's own
    bool bBGMSound = true, bEffectSound = true;

    int iRenderFrame = 60;
    eBASE eChangeRunnerBase = eBASE::BASE_1;
    std::vector<eEnterOrder> listChangeHitter, listChangePitcher;  // who may come in

    FIELDS_AFTER(MatchTool, iInningCount, iStrikeCount, iBallCount, iOutCount, bStaticCount, iAddUserScore,
                 iAddOpponentScore, iCurrentUserScore, iCurrentOpponentScore, RunnerToBase1, RunnerToBase2,
                 RunnerToBase3, bHoldCurrentBase, bIsBase1Steal, bIsBase2Steal, bIsBase3Steal, fDecreaseSpeedToTurn,
                 bErrorPitch, bDeadBallPitch, eCheckBasePitch, PitchTo, vPitchPos, ePitchingType, fChangeToPitch,
                 bAutoBatting, bAimBatting, bAIBatting, bAINonBatting, bAIBuntting, bAIDoTagUp, bDoNotReturn,
                 fHittingPower, vHittingDirection, bIsFoulFly, bIsFalseSwing, fSwingDelay, fAddDirectionX,
                 IsNoStatDefense, DefenderMistake, fThrowY_Shortest, fThrowY_Short, fThrowY_Normal, fThrowY_Long,
                 fThrowY_Longest, fInfielderCatchAniTimeScale, fOutfielderCatchAniTimeScale,
                 fInfielderThrowAniTimeScale, fOutfielderThrowAniTimeScale, bThrowError, eThrowBase, iHomeTeamAILevel,
                 iAwayTeamAILevel, iErrorRatioByElo, vSkill, iUserTeamLv, iOpponentTeamLv, iUserLv, iOpponentUserLv,
                 UserUnifrom, OpponentUnifrom, UserUniformIsHome, OpponentUniformIsHome, NodoubtHomeRunStep, fPvPSync,
                 OnePlayer, eSimulMode, eShift, bHeadRotate, vPower_XuserYoppo, vContact_XuserYoppo,
                 vRunSpeed_XuserYoppo, vThrowing_XuserYoppo, vDefend_XuserYoppo, vControl_XuserYoppo,
                 vStamina_XuserYoppo, vVelocity, vMovement, m_fBaseGaugeSpeed, m_fAddGaugeSpeed, m_fRunnerRunSpeed,
                 m_eRunnerStopType, m_eEffectAuraGrade, m_iEffectAuraLeve, fGameSpeed, bBGMSound, bEffectSound,
                 iRenderFrame, eChangeRunnerBase)
    MORE_FIELDS(NowHitter, vHittingDirectionViewer, listChangeHitter, listChangePitcher)
    METHODS(SetPause, SetStartDefense, SetStopDefense, SetFrame, SetNextHitter, SetShowDefRunTarget,
            ResetDefenderSkillRecord, SetInitStep, ChangeHitter, ChangeRunner, ChangePitcher)

private:
    static constexpr eBASE Bases[] = {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3};
    std::array<eHitters*, 3> Runners() { return {&RunnerToBase1, &RunnerToBase2, &RunnerToBase3}; }

    void ReadMatch();
    void WriteCounts() const;
    void PlaceRunners();
    void BookSteals() const;
    void CreateRunTargetObject();
    void ClearRunTargetObject();
    void MoveRunTargets();
    void OnKeyDown(const OnKeyDownEvent& event);

    std::array<bool, 3> m_isRunnerEdited{};                       // and not placed yet
    OrderedMap<eDefensePosition, Ref<SceneObject>> m_runTargets;  // empty while they are not shown
};
