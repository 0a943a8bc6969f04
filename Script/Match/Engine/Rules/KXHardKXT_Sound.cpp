// Commentary that fits what happens. What only sounds draws from the show's dice.
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eSoundID;

namespace {
using SoundList = std::vector<eSoundID>;

eSoundID AnyOf(const SoundList& sounds) {  // one that is listed twice is twice as likely; None of none
    ShowDice dice;
    return KXUtil::RandomN(sounds);
}
void Add(SoundList& sounds, std::initializer_list<eSoundID> more) { sounds.insert(sounds.end(), more); }
}  // namespace

eSoundID KXHardKXT::GetSoundCMToStartGame() { return None; }
eSoundID KXHardKXT::GetSoundCMToChangePitcher() { return SoundCommentary_AD_CHANGE_P_2; }
eSoundID KXHardKXT::GetSoundCMToChangeHitter() { return SoundCommentary_AD_CHANGE_H_2; }
eSoundID KXHardKXT::GetSoundCMToFourBall() { return SoundCommentary_PB_BB_1; }
eSoundID KXHardKXT::GetSoundCMToErrorPitch() { return SoundCommentary_PB_WP_2; }
eSoundID KXHardKXT::GetSoundCMToDeadBall() { return SoundCommentary_PB_HBP_1; }
eSoundID KXHardKXT::GetSoundCMToBunt() { return SoundCommentary_HB_I_G_BT_3; }
eSoundID KXHardKXT::GetSoundCMToBuntFoul() { return SoundCommentary_JD_OUT_3BT_FO_2; }

eSoundID KXHardKXT::GetSoundCMToFormal() {
    return AnyOf({SoundCommentary_AD_INTRO_n_1, SoundCommentary_AD_INTRO_n_2, SoundCommentary_AD_INTRO_n_3,
                  SoundCommentary_AD_INTRO_n_4});
}
eSoundID KXHardKXT::GetSoundCMToSteal() { return AnyOf({SoundCommentary_PB_CS_1, SoundCommentary_PB_CS_2}); }
eSoundID KXHardKXT::GetSoundCMToHomerunA() {
    return AnyOf({SoundCommentary_AD_HOMERUN_5_A, SoundCommentary_AD_HOMERUN_6_A});
}
eSoundID KXHardKXT::GetSoundCMToHomerunB() {
    return AnyOf({SoundCommentary_AD_HOMERUN_6_B, SoundCommentary_AD_HOMERUN_7});
}
eSoundID KXHardKXT::GetSoundCMToTagUp() { return AnyOf({SoundCommentary_AD_TAGUP_1, SoundCommentary_AD_TAGUP_2}); }
eSoundID KXHardKXT::GetSoundToHomerun_EnterHitter() {
    return AnyOf({SoundCommentary_FN_1_1_H_1, SoundCommentary_FN_1_1_H_2});
}
eSoundID KXHardKXT::GetSoundToTripleHits_EnterHitter() {
    return AnyOf({SoundCommentary_FN_1_1_3B_1, SoundCommentary_FN_1_1_3B_2});
}
eSoundID KXHardKXT::GetSoundToDoublePlay_EnterHitter() {
    return AnyOf({SoundCommentary_FN_1_1_D_1, SoundCommentary_FN_1_1_D_2});
}
eSoundID KXHardKXT::GetSoundToDoublePlay() { return AnyOf({SoundCommentary_JD_OUT_DP_1, SoundCommentary_JD_OUT_DP_3}); }
eSoundID KXHardKXT::GetSoundToDoublePlayOfNoFly() {
    return AnyOf({SoundCommentary_JD_OUT_DP_2, SoundCommentary_JD_OUT_DP_3});
}
eSoundID KXHardKXT::GetSoundEndGame() { return AnyOf({SoundCommentary_AD_BROADEND_1, SoundCommentary_AD_BROADEND_2}); }
eSoundID KXHardKXT::GetSound_Steal() { return AnyOf({SoundCommentary_AD_FT_TAG_O_2, SoundCommentary_AD_CS_TAG_O_1}); }
eSoundID KXHardKXT::GetSound_StealThrowerOfCatcher() {
    return AnyOf({SoundCommentary_AD_FT_TAG_O_2, SoundCommentary_AD_CS_TAG_O_1, SoundCommentary_AD_CS_TAG_O_2,
                  SoundCommentary_AD_CS_TAG_O_3});
}
eSoundID KXHardKXT::GetSound_TagOutOfHomeBase() {
    return AnyOf({SoundCommentary_AD_CS_TAG_O_1, SoundCommentary_AD_FT_TAG_O_2, SoundCommentary_AD_FT_TAG_O_3});
}
eSoundID KXHardKXT::GetSound_TagOutOf123Base() {
    return AnyOf({SoundCommentary_JD_OUT_QU_1, SoundCommentary_JD_OUT_QU_2, SoundCommentary_JD_OUT_QU_3});
}
eSoundID KXHardKXT::GetSound_TagOutOfLineBase() {
    return AnyOf({SoundCommentary_JD_OUT_QU_1, SoundCommentary_JD_OUT_QU_3, SoundCommentary_AD_FT_TAG_O_3});
}
eSoundID KXHardKXT::GetSound_ForceOut() {
    return AnyOf({SoundCommentary_JD_OUT_QU_1, SoundCommentary_JD_OUT_QU_2, SoundCommentary_JD_OUT_QU_3});
}
eSoundID KXHardKXT::GetSound_ForceOutOfRelax() {
    return AnyOf({SoundCommentary_JD_OUT_NM_1, SoundCommentary_JD_OUT_NM_2, SoundCommentary_JD_OUT_NM_3});
}

// ---- the count before a pitch

eSoundID KXHardKXT::GetSoundBallCount(int strikes, int balls) {
    static const SoundList Counts[3][4] = {
        {
            {SoundCommentary_FN_1_1_00_1, SoundCommentary_FN_1_0_00_1, SoundCommentary_FN_0_0_00_1,
             SoundCommentary_FN_0_0_00_2, SoundCommentary_FN_0_0_00_3},
            {SoundCommentary_FN_1_1_01_1, SoundCommentary_FN_1_0_01_1, SoundCommentary_FN_0_0_01_1,
             SoundCommentary_FN_0_0_01_2, SoundCommentary_FN_0_0_01_3},
            {SoundCommentary_FN_1_0_02_1, SoundCommentary_FN_1_0_02_2, SoundCommentary_FN_0_0_02_1,
             SoundCommentary_FN_0_0_02_2, SoundCommentary_FN_0_0_02_3, SoundCommentary_FN_1_1_02_1},
            {SoundCommentary_FN_1_0_03_1, SoundCommentary_FN_0_0_03_1, SoundCommentary_FN_0_0_03_2,
             SoundCommentary_FN_0_0_03_3},
        },
        {
            {SoundCommentary_FN_1_1_10_1, SoundCommentary_FN_1_0_10_1, SoundCommentary_FN_0_0_10_1,
             SoundCommentary_FN_0_0_10_2, SoundCommentary_FN_0_0_10_3},
            {SoundCommentary_FN_1_1_11_1, SoundCommentary_FN_1_0_11_1, SoundCommentary_FN_0_0_11_1,
             SoundCommentary_FN_0_0_11_2, SoundCommentary_FN_0_0_11_3},
            {SoundCommentary_FN_1_1_12_1, SoundCommentary_FN_1_0_12_1, SoundCommentary_FN_0_0_12_1,
             SoundCommentary_FN_0_0_12_2, SoundCommentary_FN_0_0_12_3},
            {SoundCommentary_FN_1_1_13_1, SoundCommentary_FN_0_0_13_1},
        },
        {
            {SoundCommentary_FN_1_0_20_1, SoundCommentary_FN_0_0_20_2, SoundCommentary_FN_0_0_20_3},
            {SoundCommentary_FN_1_1_21_1, SoundCommentary_FN_1_0_21_1, SoundCommentary_FN_0_0_21_1,
             SoundCommentary_FN_0_0_21_2},
            {SoundCommentary_FN_1_1_22_1, SoundCommentary_FN_0_0_22_2},
            {SoundCommentary_FN_1_1_23_1, SoundCommentary_FN_0_0_23_1},
        },
    };
    bool known = strikes >= 0 && strikes < 3 && balls >= 0 && balls < 4;
    return known ? AnyOf(Counts[strikes][balls]) : None;
}

// ---- by what has happened

eSoundID KXHardKXT::GetSoundCMToStrikeOut() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!hitter) return None;
    if (!hitter->IsDoSwing()) return AnyOf({SoundCommentary_PB_LK_1, SoundCommentary_PB_LK_2});
    SoundList sounds;
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (pitcher && IsPitchTypeBreakingBall(pitcher->m_pPitchInfo.m_ePitchType))
        sounds.push_back(SoundCommentary_PB_SK_2);
    Add(sounds, {SoundCommentary_PB_SK_1, SoundCommentary_PB_SK_1, SoundCommentary_PB_SK_1, SoundCommentary_PB_SK_3});
    return AnyOf(sounds);
}
eSoundID KXHardKXT::GetSoundToDoubleHits_EnterHitter() {
    SoundList sounds;
    if (Single::GameState()->IsWinToAttacker()) Add(sounds, {SoundCommentary_FN_1_0_2B_2, SoundCommentary_FN_1_0_2B_1});
    Add(sounds, {SoundCommentary_FN_1_1_2B_1, SoundCommentary_FN_1_1_2B_2, SoundCommentary_FN_1_1_2B_3});
    return AnyOf(sounds);
}
eSoundID KXHardKXT::GetSoundToStrikeOut_EnterHitter() {
    SoundList sounds;
    if (Single::GameState()->IsLoseToAttacker()) Add(sounds, {SoundCommentary_FN_1_1_K_2, SoundCommentary_FN_1_1_K_3});
    sounds.insert(sounds.end(), 4, SoundCommentary_FN_1_1_K_1);
    Add(sounds, {SoundCommentary_FN_1_0_K_1, SoundCommentary_FN_1_0_K_2});
    return AnyOf(sounds);
}
eSoundID KXHardKXT::GetSound_FlyOut(eDefensePosition defenderPosition) {
    switch (defenderPosition) {
    case eDefensePosition::BASE1: return SoundCommentary_CB_I_G_1B_2;
    case eDefensePosition::BASE2: return SoundCommentary_CB_I_G_2B_2;
    case eDefensePosition::BASE3: return SoundCommentary_CB_I_G_3B_2;
    case eDefensePosition::SHORTSTOP: return SoundCommentary_CB_I_G_SS_2;
    case eDefensePosition::FIELDER_LEFT:
        return AnyOf({SoundCommentary_CB_O_OUT_F_LF_1, SoundCommentary_CB_O_OUT_F_LF_2});
    case eDefensePosition::FIELDER_CENTER:
        return AnyOf({SoundCommentary_CB_O_OUT_F_CF_1, SoundCommentary_CB_O_OUT_F_CF_2});
    case eDefensePosition::FIELDER_RIGHT:
        return AnyOf({SoundCommentary_CB_O_OUT_F_RF_1, SoundCommentary_CB_O_OUT_F_RF_2});
    default: return SoundCommentary_CB_I_G_ALL_2;
    }
}
eSoundID KXHardKXT::GetSound_Safe_Steal(bool isRelaxed) {
    if (isRelaxed) {
        return AnyOf({SoundCommentary_AD_FT_TAG_S_1, SoundCommentary_AD_CS_TAG_S_1, SoundCommentary_AD_CS_TAG_S_2,
                      SoundCommentary_AD_FT_TAG_S_2});
    }
    return AnyOf({SoundCommentary_JD_SAFE_QU_1, SoundCommentary_JD_SAFE_QU_2, SoundCommentary_AD_CS_TAG_S_1,
                  SoundCommentary_AD_CS_TAG_S_2, SoundCommentary_AD_FT_TAG_S_2});
}
eSoundID KXHardKXT::GetSound_Safe(bool isRelaxed) {
    return isRelaxed
               ? AnyOf({SoundCommentary_AD_FT_TAG_S_1, SoundCommentary_JD_SAFE_NM_1, SoundCommentary_JD_SAFE_NM_2})
               : AnyOf({SoundCommentary_JD_SAFE_QU_1, SoundCommentary_JD_SAFE_QU_2});
}
eSoundID KXHardKXT::GetSound_MainSafe(bool isRelaxed) {
    return isRelaxed ? GetSound_Safe(true) : SoundCommentary_JD_SAFE_QU_1;
}

eSoundID KXHardKXT::GetSoundCMToAddScore(eEnterOrder runnerID) {
    int scores = Single::GameState()->m_iScoreCountToOneHitter;
    switch (Single::GameStep()->GetCurrentStep()) {
    case eGameStep::FourBallPlay:
    case eGameStep::IntentionFourBall:
    case eGameStep::DeadBallPlay: return AnyOf({SoundCommentary_AP_BB_1P_1, SoundCommentary_AP_BB_1P_2});
    case eGameStep::HitsPlay:
        switch (scores) {
        case 1: return AnyOf({SoundCommentary_AP_1P_1, SoundCommentary_AP_1P_2, SoundCommentary_AP_1P_3});
        case 2: return AnyOf({SoundCommentary_AP_2P_1, SoundCommentary_AP_2P_2, SoundCommentary_AP_2P_3});
        case 3: return AnyOf({SoundCommentary_AP_3P_1, SoundCommentary_AP_3P_2, SoundCommentary_AP_3P_3});
        case 4: return AnyOf({SoundCommentary_AP_4P_1, SoundCommentary_AP_4P_2});
        default: return None;
        }
    case eGameStep::HomeRunAction: {  // called once, for the batter himself
        const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
        if (!hitter || hitter->Info()->eOrderID != runnerID) return None;
        switch (scores) {
        case 1: return AnyOf({SoundCommentary_AD_1HR_1, SoundCommentary_AD_1HR_2});
        case 2: return AnyOf({SoundCommentary_AD_2HR_1, SoundCommentary_AD_2HR_2});
        case 3: return AnyOf({SoundCommentary_AD_3HR_1, SoundCommentary_AD_3HR_2});
        case 4: return AnyOf({SoundCommentary_AD_4HR_1, SoundCommentary_AD_4HR_2});
        default: return None;
        }
    }
    default: return None;
    }
}

// ---- batted balls

eSoundID KXHardKXT::GetSoundCMToHitOfOutFielder() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball) return None;
    if (Abs(KXPhysicsKXT::GetAngleToPosition(ball->GetBoundPos(0))) > 40) return SoundCommentary_CB_O_HIT_L_3;
    SoundList sounds;
    const KXGameState* state = Single::GameState();
    eDefensePosition position = state->GetCatchBallOfFirster();
    if (const CatchBallInfo* catchInfo = state->GetCatchInfo(position)) {
        const int Long = KXTimerKXT::GetRevisionAbility(34);  // ticks of flight
        if (std::abs(catchInfo->m_pBallHistory->m_iTic - ball->HitFlyInfo().m_iFrame) > Long) {
            if (catchInfo->m_pBallHistory->m_vPos.z > GetPositionToCurDefender(position).z + 2)
                sounds.push_back(SoundCommentary_CB_O_HIT_g_1);
            if (ball->GetMaxHitHeight() >= 20) sounds.push_back(SoundCommentary_CB_O_HIT_F_4);
            Add(sounds, {SoundCommentary_CB_O_HIT_L_1, SoundCommentary_CB_O_HIT_L_2});
        } else {
            sounds.push_back(SoundCommentary_CB_O_HIT_g_2);
        }
    }
    Add(sounds, {SoundCommentary_CB_O_HIT_F_2, SoundCommentary_CB_O_HIT_F_3});
    return AnyOf(sounds);
}
// By degrees off the centre line and by metres.
eSoundID KXHardKXT::GetSoundCMToHits(eDefensePosition position, Vec3 boundPos, float maxHeight) {
    const float angle = KXPhysicsKXT::GetAngleToPosition(boundPos), aside = Abs(angle), distance = boundPos.Length();
    const bool isRight = angle > 0, isHigh = maxHeight > 18;
    const bool isAtLine = aside > 35, isBetween = aside > 10 && aside < 35, isCentral = aside < 10;
    SoundList sounds;
    if (position == eDefensePosition::BASE2) sounds.push_back(SoundCommentary_HB_I_L_2B_1);
    if (position == eDefensePosition::SHORTSTOP) sounds.push_back(SoundCommentary_HB_I_L_SS_1);
    if (distance < 50 && isHigh && distance > 30) {
        sounds.push_back(isRight ? SoundCommentary_HB_O_F_RM_2 : SoundCommentary_HB_O_F_LM_2);
    } else if (distance < 50) {
        if (isAtLine && isRight) Add(sounds, {SoundCommentary_HB_I_L_1B_1, SoundCommentary_HB_I_L_1B_2});
        if (isAtLine && !isRight) Add(sounds, {SoundCommentary_HB_I_L_3B_1, SoundCommentary_HB_I_L_3B_2});
        if (isBetween && isRight) Add(sounds, {SoundCommentary_HB_I_L_12B_1, SoundCommentary_HB_I_L_1B_2});
        if (isBetween && !isRight) Add(sounds, {SoundCommentary_HB_I_L_SS3B_1, SoundCommentary_HB_I_L_SS3B_3});
        if (isCentral) sounds.push_back(SoundCommentary_HB_I_L_SS2B_1);
    } else if (distance > 50 && distance < 80) {
        if (isAtLine && isRight) Add(sounds, {SoundCommentary_HB_I_L_1B_1, SoundCommentary_HB_I_L_1B_2});
        if (isAtLine && !isRight) Add(sounds, {SoundCommentary_HB_I_L_3B_1, SoundCommentary_HB_I_L_SS3B_3});
        if (isBetween && isHigh) sounds.push_back(isRight ? SoundCommentary_HB_O_F_RM_2 : SoundCommentary_HB_O_F_LM_2);
        if (isBetween) sounds.push_back(isRight ? SoundCommentary_HB_O_F_RM_3 : SoundCommentary_HB_O_F_LM_3);
        if (isCentral) sounds.push_back(SoundCommentary_HB_I_L_SS2B_1);
    } else if (distance > 80) {
        if (isAtLine) sounds.push_back(isRight ? SoundCommentary_HB_O_F_RD_1 : SoundCommentary_HB_O_F_LD_1);
        if (isBetween) sounds.push_back(isRight ? SoundCommentary_HB_O_F_RM_1 : SoundCommentary_HB_O_F_LM_1);
        if (isCentral) sounds.push_back(SoundCommentary_HB_O_F_CD_1);
        sounds.push_back(SoundCommentary_HB_O_F_DEP_2);
    }
    return AnyOf(sounds);
}

// ---- not called by the game itself

eSoundID KXHardKXT::GetSoundCMToPostSeason(ePostSeson round) {
    switch (round) {
    case ePostSeson::WildCard: return SoundCommentary_AD_INTRO_Wild_1;
    case ePostSeson::SemiPlayOff: return SoundCommentary_AD_INTRO_SPO_1;
    case ePostSeson::PlayOff: return SoundCommentary_AD_INTRO_PO_1;
    case ePostSeson::KoreaSeries: return SoundCommentary_AD_INTRO_KS_1;
    case ePostSeson::None: break;
    }
    return None;
}

eSoundID KXHardKXT::GetSoundCMToInFielderThrowing(eBASE throwBase) {
    switch (throwBase) {
    case eBASE::BASE_HOME:
        return AnyOf({SoundCommentary_TB_I_HOME_ALL_QU_1, SoundCommentary_TB_I_HOME_ALL_QU_2,
                      SoundCommentary_TB_I_HOME_ALL_QU_3});
    case eBASE::BASE_1: return SoundCommentary_TB_I_1B_ALL_NM_1;
    case eBASE::BASE_2:
        return AnyOf({SoundCommentary_TB_I_2B_ALL_QU_1, SoundCommentary_TB_I_2B_ALL_QU_2,
                      SoundCommentary_TB_I_2B_ALL_QU_3, SoundCommentary_TB_I_2B_ALL_QU_4});
    case eBASE::BASE_3:
        return AnyOf(
            {SoundCommentary_TB_I_3B_ALL_QU_1, SoundCommentary_TB_I_3B_ALL_QU_2, SoundCommentary_TB_I_3B_ALL_QU_3});
    default: return None;
    }
}
eSoundID KXHardKXT::GetSoundCMToOutFielderThrowing(eDefensePosition thrower, eBASE throwBase) {
    auto ByThrower = [thrower](eSoundID left, eSoundID center, eSoundID right) {
        return thrower == eDefensePosition::FIELDER_LEFT     ? left
               : thrower == eDefensePosition::FIELDER_CENTER ? center
               : thrower == eDefensePosition::FIELDER_RIGHT  ? right
                                                             : None;
    };
    switch (throwBase) {
    case eBASE::BASE_NONE:
        return AnyOf({SoundCommentary_TB_O_IN_1, SoundCommentary_TB_O_IN_2, SoundCommentary_TB_O_IN_3,
                      SoundCommentary_TB_O_IN_4, SoundCommentary_TB_O_IN_5});
    case eBASE::BASE_HOME:
        return AnyOf(
            {SoundCommentary_TB_O_ALL_HOME_1, SoundCommentary_TB_O_ALL_HOME_2, SoundCommentary_TB_O_ALL_HOME_3});
    case eBASE::BASE_1: return SoundCommentary_TB_O_ALL_1B_1;
    case eBASE::BASE_2:
        return ByThrower(SoundCommentary_TB_O_LF_2B_1, SoundCommentary_TB_O_CF_2B_1, SoundCommentary_TB_O_RF_2B_1);
    case eBASE::BASE_3:
        return ByThrower(SoundCommentary_TB_O_LF_3B_1, SoundCommentary_TB_O_CF_3B_1, SoundCommentary_TB_O_RF_3B_1);
    default: return None;
    }
}
eSoundID KXHardKXT::GetSoundCMToAgainThrowing(eBASE throwBase) {  // the second throw of a double play
    switch (throwBase) {
    case eBASE::BASE_HOME: return SoundCommentary_TB_I_HOME_ALL_DP_1;
    case eBASE::BASE_1: return SoundCommentary_TB_I_ALL_DP_1;
    case eBASE::BASE_2: return SoundCommentary_TB_I_2B_ALL_DP_1;
    case eBASE::BASE_3: return SoundCommentary_TB_I_3B_ALL_DP_1;
    default: return None;
    }
}
