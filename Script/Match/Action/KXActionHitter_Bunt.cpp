// Bunts, hits by a pitch, walks.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eStateToHitter;

namespace {
// The place of a state among the nine of its kind, by column (left, centre, right) and row (low, centre, high).
int BuntCell(int iColumn, int iRow) {
    static constexpr int Columns[] = {3, 0, 6}, Rows[] = {2, 0, 1};
    return Columns[iColumn] + Rows[iRow];
}
int TunedFrame(int iFrame) { return KXTimerKXT::GetRevisionAbility(static_cast<float>(iFrame)); }
}  // namespace

// ---- showing bunt

bool KXActionHitter::SetAnimToBuntReady() {
    if (IsStateToSwing() || IsStateToDeadBall() || IsStateToLooking()) return false;
    if (IsStateToBunt() || IsStateToBuntReady()) return true;
    const bool bStarts = IsStateToHitterReady(), bFree = IsStateToIdle() || IsStateToSwingReady(),
               bCancels = IsStateToBuntCancel();
    if (!bStarts && !bFree && !bCancels) return false;
    m_pHitterInfo.m_bIsBunt = true;
    m_pHitterInfo.m_bIsPower = false;
    if (bFree) ChangeToState(BuntReady, 0);  // his own start ends there by itself
    if (bCancels) SetAnimToBuntIdle(eBASE::BASE_2, 0.1f);
    return true;
}
std::optional<eStateToHitter> KXActionHitter::GetStateToBunt(eBASE eBase) {
    switch (eBase) {
    case eBASE::BASE_1: return BuntIdle1B;
    case eBASE::BASE_2: return BuntIdle2B;
    case eBASE::BASE_3: return BuntIdle3B;
    default: return std::nullopt;
    }
}
void KXActionHitter::SetAnimToBuntIdle(eBASE eBase, float fFadeValue) {
    if (const auto eState = GetStateToBunt(eBase)) ChangeToState(*eState, fFadeValue);
}
void KXActionHitter::OnEndAnimToBuntReady(int, int) { ChangeToState(Bunt_CCenter, 0.2f); }

// The stance follows the bat's cursor: nine stances on a grid over the zone, of which the four around it are blended.
void KXActionHitter::OnFixedUpdateToBuntBatTrace(int) {
    SetAnimBuntBatTrace(Single::StrikeZone()->GetPosition(eZoneObject::Bat_Normal));
}
void KXActionHitter::SetAnimBuntBatTrace(Vec3 vBatPos) { BlendAnimation(GetBuntMotionListToInStrikeZone(vBatPos)); }
std::vector<KXActionHitter::KXBuntMotionInfo> KXActionHitter::GetBuntMotionListToInStrikeZone(Vec3 vBatPos) const {
    const Vec4 vZone = Single::StrikeZone()->GetSizeToZone(Single::HardValue()->f_LimitUnitToStrikeSize, 0.6f);
    const float fWidth = (vZone.z - vZone.x) / 2, fHeight = (vZone.w - vZone.y) / 2;
    const float fX = Info()->eBattingHand() == eDirectionBatting::Left ? -vBatPos.x : vBatPos.x, fY = vBatPos.y;
    if (fWidth == 0 || fHeight == 0 || std::isnan(fX) || std::isnan(fY)) return {};

    const bool bUpper = fY >= vZone.y + fHeight, bLeft = fX <= vZone.x + fWidth;
    const int iColumn = bLeft ? 0 : 1, iRow = bUpper ? 1 : 0;  // the quarter's left column and lower row
    const float fRight = (fX - (vZone.x + fWidth * static_cast<float>(iColumn))) / fWidth;
    const float fUp = (fY - (vZone.y + fHeight * static_cast<float>(iRow))) / fHeight;
    auto Stance = [](int iColumn, int iRow, float fRatio) {
        return KXBuntMotionInfo{static_cast<int>(Bunt_CCenter) + BuntCell(iColumn, iRow), fRatio};
    };
    std::vector<KXBuntMotionInfo> listMotion{
        Stance(iColumn, iRow + 1, fUp * (1 - fRight)), Stance(iColumn, iRow, (1 - fUp) * (1 - fRight)),
        Stance(iColumn + 1, iRow + 1, fUp * fRight), Stance(iColumn + 1, iRow, (1 - fUp) * fRight)};
    std::stable_sort(listMotion.begin(), listMotion.end(), KXBuntMotionInfoComparer());
    return listMotion;
}

// ---- the bunt

void KXActionHitter::SetAnimToBunttingOfMN(float fStatToPitch) {
    SetAnimToBunttingOfAI(Single::StrikeZone()->GetBuntDirection(), fStatToPitch);
}
void KXActionHitter::SetAnimToBunttingOfAI(float fBuntDirection, float fStatToPitch) {
    SetAnimToBuntting(CreateBuntInfo(fBuntDirection, fStatToPitch));
}
std::shared_ptr<HitInfo> KXActionHitter::CreateBuntInfo(float fBuntDirection, float fStatToPitch) {
    return MakeToBuntInfo(MakeToBuntSwingInfo(fBuntDirection, fStatToPitch));
}
void KXActionHitter::SetAnimToBuntting(const std::shared_ptr<HitInfo>& pHitInfo) {
    if (!pHitInfo) return;
    m_pHitInfo = pHitInfo;
    m_pHitterInfo.m_bIsDoSwing = true;
    m_pHitterInfo.m_bIsDoHit = pHitInfo->m_eDecision != eDecisionToHit::None;
    Single::Judge()->SetHitterSwing(Info()->eOrderID, m_pHitterInfo.m_bIsDoHit, true);
    Info()->SkillRecordInfo.ResetContinuousLookAt();
    if (const auto eState = GetStateToBuntting()) ChangeToState(*eState, 0.3f);
}
std::optional<eStateToHitter> KXActionHitter::GetStateToBuntting() {
    const KXBall* pBall = Single::Judge()->GetCurrentBall();
    if (!pBall) return std::nullopt;
    const Vec3 vPos = pBall->GetArrivePosToPitch();
    const Vec4 vZone = Single::StrikeZone()->GetSizeToZone(1, 0);
    auto Third = [](float fValue, float fFrom, float fTo) {
        const float fThird = (fTo - fFrom) / 3;
        return fValue < fFrom + fThird ? 0 : fValue < fFrom + fThird * 2 ? 1 : 2;
    };
    return static_cast<eStateToHitter>(static_cast<int>(BuntHit_CCenter) +
                                       BuntCell(Third(vPos.x, vZone.x, vZone.z), Third(vPos.y, vZone.y, vZone.w)));
}
void KXActionHitter::OnFrameUpdateToBuntHit(int, int iFrame) {
    if (!m_pHitInfo || !m_pHitInfo->m_pSimulInfo || iFrame != TunedFrame(Single::HardValue()->i_HT_BunttingFrame))
        return;
    KXBall* pBall = Single::Judge()->GetCurrentBall();
    if (pBall && pBall->IsStates({eBallState::Pitch, eBallState::PitchFly})) {
        pBall->SetHitToNoSimul(m_pHitInfo, *m_pHitInfo->m_pSimulInfo);
        pBall->FrameMove();
    }
    if (m_pHitInfo->m_pHitData->m_bBatBroken) BrokenBat();
}

void KXActionHitter::SetAnimBuntCancel() {
    const bool bShows = IsStateToBuntReady() || IsStateToBuntIdle();
    if (bShows || IsStateToHitterReady()) m_pHitterInfo.m_bIsBunt = false;  // else his own start would end in a bunt
    if (bShows) ChangeToState(BuntCancel, 0.1f);
}
void KXActionHitter::OnEndAnimToBuntCancel(int iStateID, int) {
    if (IsArrivedAtCatcher() || IsDoSwing()) {  // the ready stance would give him a second swing at this pitch
        SetAnimToHitterIdle(GetInterpolation(iStateID));
    } else {
        ReadyToSwing(GetInterpolation(iStateID));
    }
}

// ---- hit by a pitch

void KXActionHitter::SetAnimToDeadBall(eEnterOrder ePitcher) {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    ChangeToState(pPitcher ? pPitcher->m_eDeadBallAction : DeadBall_Body, 0.2f);
    Single::Judge()->OnActionEventToDeadBall(Info()->eOrderID, ePitcher);
}
void KXActionHitter::OnEnterToDeadBall(int, int) {
    if (KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter())
        pHitter->PlaySound(eSoundID::SoundEffect_Sound_deadball, 2);
    SetFace(eFaceExpression::Angry);
}
void KXActionHitter::OnFrameUpdateToDeadBall(int, int iFrame) {
    if (iFrame != TunedFrame(Single::HardValue()->i_HT_DeadBallFrame) - 2) return;
    if (KXBall* pBall = Single::Judge()->GetCurrentBall()) pBall->SetDeadBall();
}
void KXActionHitter::OnEndAnimToDeadBall(int, int) {
    SetFace(eFaceExpression::Normal);
    if (Single::GameState()->IsRunner(Info()->eOrderID)) WalkToFirst();  // not in a practice
}

// ---- walk

void KXActionHitter::SetAnimToFourBall(eEnterOrder) {
    ChangeToState(FourBall, 0.2f);
    StopEffect(eCommonEffect::FX_Skill_Suvi_01_1);
}
void KXActionHitter::OnEnterToFourBall(int, int) {
    Info()->SkillRecordInfo.ResetContinuousLookAt();
    StopSkillEffect(eCommonEffect::FX_Skill_Stroud_06);
    StopEffect(eCommonEffect::FX_Skill_Oswin_01_1);
    StopEffect(eCommonEffect::FX_Skill_Oswin_02);
}
void KXActionHitter::OnEndAnimToFourBall(int, int) { WalkToFirst(); }
void KXActionHitter::WalkToFirst() {  // the step cuts it short and puts him on the base
    ToggleActor(eActorType::Runner, true);
    SetAnimRunToSafeAdvanceOfWalk(eBASE::BASE_1, eBASE::BASE_NONE);
}
