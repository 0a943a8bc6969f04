// The computer's batter: whether he swings, with how much power, and whether he bunts.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Simulation/KXSimulator.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/Teams.h"

using PacketData::eGameMode;

KXCoach* Single::Coach() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine ? pEngine->Coach() : nullptr;
}

KXCoach::KXCoach() = default;
KXCoach::~KXCoach() = default;

KXTeam* KXCoach::GetTeamToAttack() { return Single::Engine()->GetTeamToAttack(); }
KXTeam* KXCoach::GetTeamToDefense() { return Single::Engine()->GetTeamToDefense(); }
const PacketData::pd_AIDifficulty& KXCoach::LevelsOf(const KXTeam* pTeam) {
    static const PacketData::pd_AIDifficulty Plain;
    const TeamData* pInfo = pTeam ? pTeam->Info() : nullptr;
    return pInfo && pInfo->AI ? *pInfo->AI : Plain;
}

// ---- what a developer has stored of the last hit. A text with "Load" makes the next batter swing or bunt.

std::string KXCoach::KeyOfHitData() { return NameOf(Single::GameInfo()->m_eGameMode) + "HitDataInfo"; }
void KXCoach::StoreHitData(const HitData& hit, std::string_view strKind) {
    if (!Single::Hard()->m_bStoreHits) return;
    const Vec3 v = hit.m_vDirection;
    EncryptedPlayerPrefs::SetString(KeyOfHitData(),
                                    Format("{0}/{1}/{2}/{3}/{4}", v.x, v.y, v.z, hit.m_fPower, strKind));
}
bool KXCoach::IsForced(std::string_view strKind) {
    if (!Single::Hard()->m_bStoreHits || KXHardKXT::IsPvPMode()) return false;
    const std::string strStored = EncryptedPlayerPrefs::GetString(KeyOfHitData());
    return strStored.find("Load") != std::string::npos && strStored.find(strKind) != std::string::npos;
}

// ---- the call of a pitch that nobody hit

eDecisionToPitchBall KXCoach::GetDecisionOfPitchBall(Vec3 vEndPos, float, bool bIsErrorCatch,
                                                     eDirection eErrorDirection) {
    using enum eDecisionToPitchBall;
    if (const auto eForced = Single::Simulator()->m_ePitchDecision; eForced != None) return eForced;
    if (eErrorDirection == eDirection::None) return Single::Judge()->IsStrikeToPos(vEndPos) ? Strike : Ball;
    const KXGameState* pState = Single::GameState();
    return pState->m_iBallCount == 3 || bIsErrorCatch || !pState->IsRunner() ? CatchErrorBall : Error;
}

// ---- bunts

bool KXCoach::IsFakeBunt() {
    const KXGameState* pState = Single::GameState();
    return pState->m_iStrikeCount <= 1 && pState->IsNoOut() && KXHardKXT::IsFakeBuntToRunner() &&
           KXHardKXT::IsScoreCheckToFakeBunt(pState->GetTotalScoreToAttack(), pState->GetTotalScoreToDefense()) &&
           KXHardKXT::IsHitterStatToFakeBunt();
}
bool KXCoach::IsBunt() {
    if (IsForced("Bunt")) return true;
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (!pHitter || !pPitcher) return false;
    if (Single::Hard()->m_bAiBuntting) return true;
    const KXGameState* pState = Single::GameState();
    if (KXHardKXT::GetBestToHitterOrder(pHitter->Info()->eHitterOrderID) || pState->m_iStrikeCount > 1 ||
        !pState->IsNoOut())
        return false;
    const float fRunners = KXHardKXT::GetBuntPercentToRunnerState();
    if (fRunners == 0) return false;
    const float fScore =
        KXHardKXT::GetBuntPercentToScore(pState->GetTotalScoreToAttack(), pState->GetTotalScoreToDefense());
    if (fScore == 0) return false;
    const float fStat = KXHardKXT::GetBuntPercentToStat(pHitter->Info()->ViewRunSpeed(),
                                                        pPitcher->Info()->GetViewStatToHighPitchStat());
    return KXUtil::RandomTrue(Clamp01(fRunners + fScore + fStat));
}
float KXCoach::GetBuntDirection() { return KXUtil::RandomRange(-60.0f, 0.0f); }

// ---- swings

bool KXCoach::IsSwing() {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    if (!pHitter) return false;
    if (IsForced("Swing") && !Single::GameStep()->IsCurrentStep(eGameStep::IntentionFourBall)) {
        IsAISwing = true;
    } else {
        if (pHitter->IsStateToBunt()) return false;
        IsAISwing = CheckToAISwing();
    }
    IsAutoSwing = CheckToAutoSwing();
    return IsAISwing || IsAutoSwing;
}
bool KXCoach::CheckToAutoSwing() {
    const KXHardKXT* pHard = Single::Hard();
    return !pHard->m_bAiNonSwing && (pHard->m_bAutoSwing || Single::GameInfo()->m_eGameMode == eGameMode::Tutorial);
}

// Whether the batter lets a pitch go that is thrown with special power.
static bool IsTakenForItsPower(eBallPower ePower, Vec3 vEndPos) {
    constexpr float WiderZone = 1.15f;  // in which he can't risk it with two strikes
    if (ePower != eBallPower::PowerBall && ePower != eBallPower::Ball_AngleReduction) return false;
    if (Single::GameState()->m_iStrikeCount == 2 &&
        KXJudge::IsStrikeToPos(Single::StrikeZone()->GetSizeToZone(WiderZone, 0), vEndPos))
        return false;
    return KXUtil::RandomTrue(ePower == eBallPower::PowerBall ? 0.98f : 0.1f);
}

bool KXCoach::CheckToAISwing() {
    if (Single::GameInfo()->m_eGameMode == eGameMode::Tutorial) return true;
    if (Single::Hard()->m_bAiNonSwing) return false;
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    if (!pBall || !pHitter) return false;
    const Vec3 vEndPos = pBall->GetEndPosToPitch(), vArrivePos = pBall->GetArrivePosToPitch();
    const bool bEndStrike = Single::Judge()->IsStrikeToPos(vEndPos),
               bArriveStrike = Single::Judge()->IsStrikeToPos(vArrivePos);
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (pPitcher && IsTakenForItsPower(pPitcher->m_bPowerBall, vEndPos)) return false;

    const PacketData::pd_AIDifficulty& level = LevelsOf(GetTeamToAttack());
    float fRatio = KXHardKXT::GetSwingRatioToArrivePos(level.SwingArrivePos, vArrivePos, level.StrikeZoneArea);
    if (bEndStrike && !bArriveStrike) fRatio += fRatio * KXHardKXT::GetSwingRatioS_B(level.i_SwingS_B);
    if (!bEndStrike && bArriveStrike) fRatio += fRatio * KXHardKXT::GetSwingRatioB_S(level.i_SwingB_S);
    fRatio = KXHardKXT::GetSwingBallType(fRatio, pBall->PitchInfo().PitchType(), level.i_SwingBallType, false);
    if (const int iSame = pHitter->m_iSamePitchTypeCount; iSame > 0) {
        const std::vector<float>* pUp = RowOf(Single::HardValue()->l_SameBallTypeSwingUp, level.i_SameBallTypeSwingUp);
        if (pUp && !pUp->empty()) fRatio += fRatio * (*pUp)[std::min(static_cast<size_t>(iSame), pUp->size()) - 1];
    }
    fRatio = KXHardKXT::GetSwingRatioRevision(fRatio, vArrivePos, level.l_SwingRevision);
    return KXUtil::RandomTrue(pPitcher && pPitcher->m_pPitchInfo.m_bIsMistake ? 1 : fRatio);
}

bool KXCoach::IsPowerOn() {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (pPitcher && pPitcher->m_pPitchInfo.m_bIsMistake) return true;
    if (!Single::Engine()->IsAttackToUser()) return false;
    switch (Single::GameState()->m_eSimulHitMode) {
    case eSimulCtrlHit::Power: return KXUtil::RandomTrue(0.5f);
    case eSimulCtrlHit::Medium: return KXUtil::RandomTrue(0.1f);
    default: return false;
    }
}
