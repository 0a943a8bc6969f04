// Bunts, hits by a pitch, walks.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Data/Rules/HardValueTable.h"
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
int BuntCell(int column, int row) {
    static constexpr int Columns[] = {3, 0, 6}, Rows[] = {2, 0, 1};
    return Columns[column] + Rows[row];
}
int TunedFrame(int frame) { return KXTimerKXT::GetRevisionAbility(static_cast<float>(frame)); }
}  // namespace

// ---- showing bunt

bool KXActionHitter::SetAnimToBuntReady() {
    if (IsStateToSwing() || IsStateToDeadBall() || IsStateToLooking()) return false;
    if (IsStateToBunt() || IsStateToBuntReady()) return true;
    const bool starts = IsStateToHitterReady(), isFree = IsStateToIdle() || IsStateToSwingReady(),
               cancels = IsStateToBuntCancel();
    if (!starts && !isFree && !cancels) return false;
    m_pHitterInfo.m_bIsBunt = true;
    m_pHitterInfo.m_bIsPower = false;
    if (isFree) ChangeToState(BuntReady, 0);  // his own start ends there by itself
    if (cancels) SetAnimToBuntIdle(eBASE::BASE_2, 0.1f);
    return true;
}
std::optional<eStateToHitter> KXActionHitter::GetStateToBunt(eBASE base) {
    switch (base) {
    case eBASE::BASE_1: return BuntIdle1B;
    case eBASE::BASE_2: return BuntIdle2B;
    case eBASE::BASE_3: return BuntIdle3B;
    default: return std::nullopt;
    }
}
void KXActionHitter::SetAnimToBuntIdle(eBASE base, float fadeValue) {
    if (const auto state = GetStateToBunt(base)) ChangeToState(*state, fadeValue);
}
void KXActionHitter::OnEndAnimToBuntReady(int, int) { ChangeToState(Bunt_CCenter, 0.2f); }

// The stance follows the bat's cursor: nine stances on a grid over the zone, of which the four around it are blended.
void KXActionHitter::OnFixedUpdateToBuntBatTrace(int) {
    SetAnimBuntBatTrace(Single::StrikeZone()->GetPosition(eZoneObject::Bat_Normal));
}
void KXActionHitter::SetAnimBuntBatTrace(Vec3 batPos) { BlendAnimation(GetBuntMotionListToInStrikeZone(batPos)); }
std::vector<KXActionHitter::KXBuntMotionInfo> KXActionHitter::GetBuntMotionListToInStrikeZone(Vec3 batPos) const {
    const Vec4 zone = Single::StrikeZone()->GetSizeToZone(Single::HardValue()->f_LimitUnitToStrikeSize, 0.6f);
    const float width = (zone.z - zone.x) / 2, height = (zone.w - zone.y) / 2;
    const float x = Info()->eBattingHand() == eDirectionBatting::Left ? -batPos.x : batPos.x, y = batPos.y;
    if (width == 0 || height == 0 || std::isnan(x) || std::isnan(y)) return {};

    const bool isUpper = y >= zone.y + height, isLeft = x <= zone.x + width;
    const int column = isLeft ? 0 : 1, row = isUpper ? 1 : 0;  // the quarter's left column and lower row
    const float right = (x - (zone.x + width * static_cast<float>(column))) / width;
    const float up = (y - (zone.y + height * static_cast<float>(row))) / height;
    auto Stance = [](int column, int row, float ratio) {
        return KXBuntMotionInfo{static_cast<int>(Bunt_CCenter) + BuntCell(column, row), ratio};
    };
    std::vector<KXBuntMotionInfo> motions{
        Stance(column, row + 1, up * (1 - right)), Stance(column, row, (1 - up) * (1 - right)),
        Stance(column + 1, row + 1, up * right), Stance(column + 1, row, (1 - up) * right)};
    std::stable_sort(motions.begin(), motions.end(), KXBuntMotionInfoComparer());
    return motions;
}

// ---- the bunt

void KXActionHitter::SetAnimToBunttingOfMN(float statToPitch) {
    SetAnimToBunttingOfAI(Single::StrikeZone()->GetBuntDirection(), statToPitch);
}
void KXActionHitter::SetAnimToBunttingOfAI(float buntDirection, float statToPitch) {
    SetAnimToBuntting(CreateBuntInfo(buntDirection, statToPitch));
}
std::shared_ptr<HitInfo> KXActionHitter::CreateBuntInfo(float buntDirection, float statToPitch) {
    return MakeToBuntInfo(MakeToBuntSwingInfo(buntDirection, statToPitch));
}
void KXActionHitter::SetAnimToBuntting(const std::shared_ptr<HitInfo>& hitInfo) {
    if (!hitInfo) return;
    m_pHitInfo = hitInfo;
    m_pHitterInfo.m_bIsDoSwing = true;
    m_pHitterInfo.m_bIsDoHit = hitInfo->m_eDecision != eDecisionToHit::None;
    Single::Judge()->SetHitterSwing(Info()->eOrderID, m_pHitterInfo.m_bIsDoHit, true);
    Info()->SkillRecordInfo.ResetContinuousLookAt();
    if (const auto state = GetStateToBuntting()) ChangeToState(*state, 0.3f);
}
std::optional<eStateToHitter> KXActionHitter::GetStateToBuntting() {
    const KXBall* ball = Single::Judge()->GetCurrentBall();
    if (!ball) return std::nullopt;
    const Vec3 pos = ball->GetArrivePosToPitch();
    const Vec4 zone = Single::StrikeZone()->GetSizeToZone(1, 0);
    auto Third = [](float value, float from, float to) {
        const float third = (to - from) / 3;
        return value < from + third ? 0 : value < from + third * 2 ? 1 : 2;
    };
    return static_cast<eStateToHitter>(static_cast<int>(BuntHit_CCenter) +
                                       BuntCell(Third(pos.x, zone.x, zone.z), Third(pos.y, zone.y, zone.w)));
}
void KXActionHitter::OnFrameUpdateToBuntHit(int, int frame) {
    if (!m_pHitInfo || !m_pHitInfo->m_pSimulInfo || frame != TunedFrame(Single::HardValue()->i_HT_BunttingFrame))
        return;
    KXBall* ball = Single::Judge()->GetCurrentBall();
    if (ball && ball->IsStates({eBallState::Pitch, eBallState::PitchFly})) {
        ball->SetHitToNoSimul(m_pHitInfo, *m_pHitInfo->m_pSimulInfo);
        ball->FrameMove();
    }
    if (m_pHitInfo->m_pHitData->m_bBatBroken) BrokenBat();
}

void KXActionHitter::SetAnimBuntCancel() {
    const bool showsBunt = IsStateToBuntReady() || IsStateToBuntIdle();
    if (showsBunt || IsStateToHitterReady()) m_pHitterInfo.m_bIsBunt = false;  // else his own start would end in a bunt
    if (showsBunt) ChangeToState(BuntCancel, 0.1f);
}
void KXActionHitter::OnEndAnimToBuntCancel(int stateID, int) {
    if (IsArrivedAtCatcher() || IsDoSwing()) {  // the ready stance would give him a second swing at this pitch
        SetAnimToHitterIdle(GetInterpolation(stateID));
    } else {
        ReadyToSwing(GetInterpolation(stateID));
    }
}

// ---- hit by a pitch

void KXActionHitter::SetAnimToDeadBall(eEnterOrder pitcherID) {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    ChangeToState(pitcher ? pitcher->m_eDeadBallAction : DeadBall_Body, 0.2f);
    Single::Judge()->OnActionEventToDeadBall(Info()->eOrderID, pitcherID);
}
void KXActionHitter::OnEnterToDeadBall(int, int) {
    if (KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter())
        hitter->PlaySound(eSoundID::SoundEffect_Sound_deadball, 2);
    SetFace(eFaceExpression::Angry);
}
void KXActionHitter::OnFrameUpdateToDeadBall(int, int frame) {
    if (frame != TunedFrame(Single::HardValue()->i_HT_DeadBallFrame) - 2) return;
    if (KXBall* ball = Single::Judge()->GetCurrentBall()) ball->SetDeadBall();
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
