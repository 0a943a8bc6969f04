// The computer's batter: whether he swings, with how much power, and whether he bunts.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Rules/HardValueTable.h"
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
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine ? engine->Coach() : nullptr;
}

KXCoach::KXCoach() = default;
KXCoach::~KXCoach() = default;

KXTeam* KXCoach::GetTeamToAttack() { return Single::Engine()->GetTeamToAttack(); }
KXTeam* KXCoach::GetTeamToDefense() { return Single::Engine()->GetTeamToDefense(); }
const PacketData::pd_AIDifficulty& KXCoach::LevelsOf(const KXTeam* team) {
    static const PacketData::pd_AIDifficulty Plain;
    const TeamData* info = team ? team->Info() : nullptr;
    return info && info->AI ? *info->AI : Plain;
}

// ---- what a developer has stored of the last hit. A text with "Load" makes the next batter swing or bunt.

std::string KXCoach::KeyOfHitData() { return NameOf(Single::GameInfo()->m_eGameMode) + "HitDataInfo"; }
void KXCoach::StoreHitData(const HitData& hit, std::string_view kind) {
    if (!Single::Hard()->m_bStoreHits) return;
    const Vec3 v = hit.m_vDirection;
    EncryptedPlayerPrefs::SetString(KeyOfHitData(), Format("{0}/{1}/{2}/{3}/{4}", v.x, v.y, v.z, hit.m_fPower, kind));
}
bool KXCoach::IsForced(std::string_view kind) {
    if (!Single::Hard()->m_bStoreHits || KXHardKXT::IsPvPMode()) return false;
    const std::string stored = EncryptedPlayerPrefs::GetString(KeyOfHitData());
    return stored.find("Load") != std::string::npos && stored.find(kind) != std::string::npos;
}

// ---- the call of a pitch that nobody hit

eDecisionToPitchBall KXCoach::GetDecisionOfPitchBall(Vec3 endPos, float, bool isErrorCatch, eDirection errorDirection) {
    using enum eDecisionToPitchBall;
    if (const auto forced = Single::Simulator()->m_ePitchDecision; forced != None) return forced;
    if (errorDirection == eDirection::None) return Single::Judge()->IsStrikeToPos(endPos) ? Strike : Ball;
    const KXGameState* state = Single::GameState();
    return state->m_iBallCount == 3 || isErrorCatch || !state->IsRunner() ? CatchErrorBall : Error;
}

// ---- bunts

bool KXCoach::IsFakeBunt() {
    const KXGameState* state = Single::GameState();
    return state->m_iStrikeCount <= 1 && state->IsNoOut() && KXHardKXT::IsFakeBuntToRunner() &&
           KXHardKXT::IsScoreCheckToFakeBunt(state->GetTotalScoreToAttack(), state->GetTotalScoreToDefense()) &&
           KXHardKXT::IsHitterStatToFakeBunt();
}
bool KXCoach::IsBunt() {
    if (IsForced("Bunt")) return true;
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!hitter || !pitcher) return false;
    if (Single::Hard()->m_bAiBuntting) return true;
    const KXGameState* state = Single::GameState();
    if (KXHardKXT::GetBestToHitterOrder(hitter->Info()->eHitterOrderID) || state->m_iStrikeCount > 1 ||
        !state->IsNoOut())
        return false;
    const float byRunners = KXHardKXT::GetBuntPercentToRunnerState();
    if (byRunners == 0) return false;
    const float byScore =
        KXHardKXT::GetBuntPercentToScore(state->GetTotalScoreToAttack(), state->GetTotalScoreToDefense());
    if (byScore == 0) return false;
    const float byStat =
        KXHardKXT::GetBuntPercentToStat(hitter->Info()->ViewRunSpeed(), pitcher->Info()->GetViewStatToHighPitchStat());
    return KXUtil::RandomTrue(Clamp01(byRunners + byScore + byStat));
}
float KXCoach::GetBuntDirection() { return KXUtil::RandomRange(-60.0f, 0.0f); }

// ---- swings

bool KXCoach::IsSwing() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!hitter) return false;
    if (IsForced("Swing") && !Single::GameStep()->IsCurrentStep(eGameStep::IntentionFourBall)) {
        IsAISwing = true;
    } else {
        if (hitter->IsStateToBunt()) return false;
        IsAISwing = CheckToAISwing();
    }
    IsAutoSwing = CheckToAutoSwing();
    return IsAISwing || IsAutoSwing;
}
bool KXCoach::CheckToAutoSwing() {
    const KXHardKXT* hard = Single::Hard();
    return !hard->m_bAiNonSwing && (hard->m_bAutoSwing || Single::GameInfo()->m_eGameMode == eGameMode::Tutorial);
}

// Whether the batter lets a pitch go that is thrown with special power.
static bool IsTakenForItsPower(eBallPower power, Vec3 endPos) {
    constexpr float WiderZone = 1.15f;  // in which he can't risk it with two strikes
    if (power != eBallPower::PowerBall && power != eBallPower::Ball_AngleReduction) return false;
    if (Single::GameState()->m_iStrikeCount == 2 &&
        KXJudge::IsStrikeToPos(Single::StrikeZone()->GetSizeToZone(WiderZone, 0), endPos))
        return false;
    return KXUtil::RandomTrue(power == eBallPower::PowerBall ? 0.98f : 0.1f);
}

bool KXCoach::CheckToAISwing() {
    if (Single::GameInfo()->m_eGameMode == eGameMode::Tutorial) return true;
    if (Single::Hard()->m_bAiNonSwing) return false;
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!ball || !hitter) return false;
    const Vec3 endPos = ball->GetEndPosToPitch(), arrivePos = ball->GetArrivePosToPitch();
    const bool endsInZone = Single::Judge()->IsStrikeToPos(endPos),
               arrivesInZone = Single::Judge()->IsStrikeToPos(arrivePos);
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (pitcher && IsTakenForItsPower(pitcher->m_bPowerBall, endPos)) return false;

    const PacketData::pd_AIDifficulty& level = LevelsOf(GetTeamToAttack());
    float ratio = KXHardKXT::GetSwingRatioToArrivePos(level.SwingArrivePos, arrivePos, level.StrikeZoneArea);
    if (endsInZone && !arrivesInZone) ratio += ratio * KXHardKXT::GetSwingRatioS_B(level.i_SwingS_B);
    if (!endsInZone && arrivesInZone) ratio += ratio * KXHardKXT::GetSwingRatioB_S(level.i_SwingB_S);
    ratio = KXHardKXT::GetSwingBallType(ratio, ball->PitchInfo().PitchType(), level.i_SwingBallType, false);
    if (const int sameCount = hitter->m_iSamePitchTypeCount; sameCount > 0) {
        const std::vector<float>* increases =
            RowOf(Single::HardValue()->l_SameBallTypeSwingUp, level.i_SameBallTypeSwingUp);
        if (increases && !increases->empty())
            ratio += ratio * (*increases)[std::min(static_cast<size_t>(sameCount), increases->size()) - 1];
    }
    ratio = KXHardKXT::GetSwingRatioRevision(ratio, arrivePos, level.l_SwingRevision);
    return KXUtil::RandomTrue(pitcher && pitcher->m_pPitchInfo.m_bIsMistake ? 1 : ratio);
}

bool KXCoach::IsPowerOn() {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (pitcher && pitcher->m_pPitchInfo.m_bIsMistake) return true;
    if (!Single::Engine()->IsAttackToUser()) return false;
    switch (Single::GameState()->m_eSimulHitMode) {
    case eSimulCtrlHit::Power: return KXUtil::RandomTrue(0.5f);
    case eSimulCtrlHit::Medium: return KXUtil::RandomTrue(0.1f);
    default: return false;
    }
}
