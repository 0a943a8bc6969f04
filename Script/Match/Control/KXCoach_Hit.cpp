// What a swing does to the ball. How well it was met, and batter against pitcher, draw the outcome: a hit, a hit made
// sure of, or an out. Only a well-timed ball gets a direction sought for it; the others go foul or along a line by
// themselves.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Ball/Skill/KXSkillDirectionDistanceUp.h"
#include "Script/Match/Ball/Skill/KXSkillGuessHitting.h"
#include "Script/Match/Ball/Skill/KXSkillJustTimingBuff.h"
#include "Script/Match/Ball/Skill/KXSkillOneTimeSwing.h"
#include "Script/Match/Control/KXCtrlPort.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Records/Teams.h"

namespace {
const HardValueTable& Value() { return *Single::HardValue(); }
float Special(const SkillData* pSkill, int iNumber) {
    return pSkill ? static_cast<float>(pSkill->Special(iNumber)) : 0;
}
float Percent(const SkillData* pSkill, int iNumber) { return Special(pSkill, iNumber) * 0.01f; }
bool IsFair(float fDirectionX) { return fDirectionX >= -45 && fDirectionX <= 45; }  // against a depth of 45
}  // namespace

// One swing on its way to its outcome. The order of its steps is the order of the dice.
struct KXCoach::Swing {
    HitData& hit;
    SwingInfo& swing;
    KXActionHitter* pHitter;
    const KXActionPitcher* pPitcher;
    KXPlayerInfo& info = *pHitter->Info();
    const SkillData* pSkill = info.GetSkillData();  // of his first slot
    int& iSkillState = info.SkillRecordInfo.nSkillStateValue;

    float fGapY = 0;      // of the ball above the middle of the area
    float fDepth = 0;     // in the area: -1 at its back, 1 at its front
    float fPenalty = 0;   // for a ball outside the zone
    float fContact = 0;   // batter against pitcher; below 0 he is beaten
    float fAccuracy = 0;  // 1 in the middle of the area
    float fMaxPower = 0;
    float fBallRatio = 1;   // what the pitcher's power leaves of the angle
    bool bBallHit = false;  // it would have been a ball
    bool bLeftCurve = false;

    int SkillID() const { return pSkill ? pSkill->SkillID : -1; }
    bool IsOn(eSkillCondition eCondition) const { return info.IsOnCondition(eCondition); }
    float ToSide() const { return KXMath::Divide(hit.m_vDirection.x, hit.m_vDirection.z) * 45; }
    float Upwards() const { return KXMath::Divide(hit.m_vDirection.y, hit.m_vDirection.z) * 45; }

    void Meet(Vec3 vBallPos, Vec3 vBeforeBallPos, Vec3 vArriveBallPos, float fTicRatio);
    float Measure(Vec2 vModifier);
    float DrawPower(Vec2 vModifier);
    void BendMiss(float fDirectionY, float fPower);
    eHitBalanceType DrawOutcome() const;
    eHitBalanceType Balance(eHitBalanceType eType) const;
    eHitBalanceType Direct(eHitBalanceType eType);
    float DirectionOfWellTimed() const;
    float DirectionOfBadlyTimed() const;
    void ApplySkills();
    void Drift();
};

std::shared_ptr<HitData> KXCoach::GetHitData_ReNew(const std::shared_ptr<SwingInfo>& pSwingInfo, Vec3 vBallPos,
                                                   Vec3 vBeforeBallPos, Vec3 vArriveBallPos,
                                                   Vec2 vUpVectorAndPowerModifier, float fTicRatio) {
    if (Single::Engine()->IsAttackToUser())
        ++(Single::GameInfo()->m_iHitterControll == static_cast<int>(eHitterControl::AutoTwoHand)
               ? m_iAutoSwingCount
               : m_iControlSwingCount);
    auto pHit = std::make_shared<HitData>();
    HitData& hit = *pHit;
    hit.m_pSwingInfo = pSwingInfo;
    KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (!pHitter || !pPitcher) {
        hit.m_eDirToHitFail = eDirection3D::Front;
        return pHit;
    }
    Swing swing{hit, *pSwingInfo, pHitter, pPitcher};
    swing.Meet(vBallPos, vBeforeBallPos, vArriveBallPos, fTicRatio);
    const float fDirectionY = swing.Measure(vUpVectorAndPowerModifier);
    const float fPower = swing.DrawPower(vUpVectorAndPowerModifier);
    swing.BendMiss(fDirectionY, fPower);
    if (hit.m_eDirToHitFail != eDirection3D::None || CheckMssMode_ReNew(hit)) return pHit;

    hit.m_vDirection = {0, fDirectionY, 45};
    hit.m_fPower = fPower;
    if (swing.Direct(swing.Balance(swing.DrawOutcome())) == eHitBalanceType::FindOut && !IsFair(hit.m_vDirection.x)) {
        const Vec4 vFoul = GetFoulFlyOutInfo(hit.m_fPower, hit.m_vDirection);
        hit.m_vDirection = {vFoul.x, vFoul.y, vFoul.z};
        hit.m_fPower = vFoul.w;
    } else {
        hit.m_vDirection = KXHardKXT::GetBatDirection(hit.m_vDirection);
    }
    hit.m_vDirection.y *= swing.fBallRatio;
    hit.m_fPower *= PowerReductionByBallSkill();
    swing.ApplySkills();
    hit.m_fPower = Clamp(hit.m_fPower, 0.0f, swing.fMaxPower);
    swing.Drift();
    Single::Camera()->SetTraceRotate(Abs(hit.m_vDirection.x));
    StoreHitData(hit, "Swing");
    return pHit;
}

// ---- is the ball met, and how well?

void KXCoach::Swing::Meet(Vec3 vBallPos, Vec3 vBeforeBallPos, Vec3 vArriveBallPos, float fTicRatio) {
    hit.m_vBallPos = vBallPos;
    hit.m_vBeforeBallPos = vBeforeBallPos;
    hit.m_vArriveBallPos = vArriveBallPos;
    const auto Test = [&](float& fTiming) {
        return GetDirToBallInHitArea(hit.m_pAreaBound, vBallPos, vBeforeBallPos, fTicRatio, swing.m_bIsPitcherMistake,
                                     fTiming);
    };
    hit.m_pAreaBound = GetHitAreaBound(swing, vBallPos, 0);
    float fAim = Single::Hard()->m_bAimBatting ? 1.0f : 0.0f;
    if (IsOn(eSkillCondition::GuessHitting))
        if (auto* pGuess = info.GetSkill<KXSkillGuessHitting>()) fAim = pGuess->GetDataOfAimAccurency(pHitter);
    float fTiming = 0;
    if (fAim > 0 && Test(fTiming) == eDirection3D::None) hit.m_pAreaBound = GetHitAreaBound(swing, vBallPos, fAim);
    hit.m_eDirToHitFail = Test(hit.m_fHitTiming);
}

// Gives the vertical direction.
float KXCoach::Swing::Measure(Vec2 vModifier) {
    const Vec3 vBall = hit.m_vBallPos, vCentre = hit.m_pAreaBound.center, vExtents = hit.m_pAreaBound.extents;
    fGapY = vBall.y - vCentre.y;
    const float fDirectionY = GetHitDirectionToY_ReNew(fGapY, vExtents.y, hit.m_fUpSwing);
    fDepth = KXMath::Divide(vBall.z - vCentre.z, vExtents.z);
    fPenalty = Single::Judge()->GetBallSubtractPoint(vBall);
    if (LogWanted())
        KXUtil::LogWarning("봍타입{0}볼에 대한 컨택 마이너스 : {1} HitUpVectorAndPowerModifier ({2}, {3})",
                           NameOf(swing.m_ePitchType), fPenalty, vModifier.x, vModifier.y);

    // A batter who is a little worse counts as a little better, one who is much worse comes nearer. The more his side
    // has scored, the harder it gets.
    constexpr float Lift = 7, ScoreExponent = 2.7f;
    const float fStep = Value().f_RevisionContactStat;
    fContact = (swing.m_fStatContact - swing.m_fStatPitch) * static_cast<float>(Value().i_MaxPlayerStat_Real);
    if (fContact <= Lift)
        fContact +=
            Lift -
            (KXMath::Divide(fContact, fStep) <= -1 ? -fStep : std::fmod(fContact, std::max(std::trunc(fStep), 1.0f)));
    if (!Single::Judge()->IsStrikeToPos(vBall)) fContact -= fPenalty;
    if (const int iScore = Single::GameState()->GetTotalScoreToAttack(); iScore > 1)
        fContact -= Pow(static_cast<float>(iScore - 1), ScoreExponent);
    if (swing.m_bIsPitcherMistake) fContact = Abs(fContact);
    return fDirectionY * (1 + vModifier.x * 0.01f);
}

float KXCoach::Swing::DrawPower(Vec2 vModifier) {
    const Vec3 vOff = hit.m_vBallPos - hit.m_pAreaBound.center, vExtents = hit.m_pAreaBound.extents;
    const float fHitLine = Vec2{vOff.x, vOff.y}.Length(), fSideLine = Vec2{vExtents.x, vExtents.y}.Length();
    fAccuracy = 1 - fHitLine / fSideLine;
    float fPower = GetHitPower_ReNew(hit.m_vArriveBallPos, fHitLine, fSideLine, swing.m_fStatPower,
                                     swing.m_fStatPitchSpin, swing.m_bIsPower, bBallHit);
    fPower *= 1 + vModifier.y * 0.01f;
    if (info.CheckSkillCondition(eSkillCondition::FastballBuff) && KXHardKXT::IsFastBall(swing.m_ePitchType))
        fPower *= 1 + Percent(pSkill, 1);
    if (pPitcher->m_bPowerBall == eBallPower::Ball_AngleReduction) {
        fBallRatio = Percent(pPitcher->Info()->GetSkillData(), 2);
        hit.m_bBatBroken = true;
    }
    if (KXSkill* pObject = info.GetSkillObject())
        fPower *= 1 + 0.01f * static_cast<float>(pObject->GetHitDistanceBySkill(&info));
    fMaxPower = KXHardKXT::GetMaxBalanceToHitPower(swing.m_fStatPower, swing.m_fHitBalancePoint);
    hit.m_bIsPointBalance = fMaxPower != Value().f_HT_MaxPower;
    return Clamp(fPower, 0.0f, fMaxPower);
}

// A curve shot may turn a miss into a hit.
void KXCoach::Swing::BendMiss(float fDirectionY, float fPower) {
    const bool bCurve = info.IsCurveShotSkill(fDirectionY * fBallRatio, fPower);
    bLeftCurve = info.IsLeftCurveShotSkill(fDirectionY * fBallRatio, fPower);
    if (bCurve) {
        const bool bBends = KXUtil::RandomTrue(Percent(pSkill, 3));
        if (bBends) hit.m_eDirToHitFail = eDirection3D::None;
        iSkillState = bBends ? SkillID() : -1;
    } else if (bLeftCurve) {
        bLeftCurve = KXUtil::RandomTrue(Percent(pSkill, 6));
        if (bLeftCurve) {
            hit.m_eDirToHitFail = eDirection3D::None;
        } else {
            iSkillState = -1;
        }
    }
}

// ---- the outcome

eHitBalanceType KXCoach::Swing::DrawOutcome() const {
    if (fContact >= 0) return eHitBalanceType::FindSafe;
    if (pPitcher->m_iPitchingPower == Power::Chosen && pHitter->m_iHitterPower != Power::Chosen)
        return eHitBalanceType::FindOut;
    const float fScore = static_cast<float>(Clamp(Single::GameState()->GetTotalScoreToAttack(), 0, 999));
    const float fChance = (1 - 0.15f * fScore) * (0.8f - 2.396f * (swing.m_fStatPitch - swing.m_fStatContact));
    if (KXUtil::RandomTrue(Clamp(fChance, 0.004f, 0.8f))) return eHitBalanceType::FindSafe_Free;
    // A ball met in the middle has a second chance. The penalty is never 0 or less, so nobody gets it.
    const Vec3 vOff = hit.m_vBallPos - hit.m_pAreaBound.center, vExtents = hit.m_pAreaBound.extents;
    const bool bMiddle = fPenalty <= 0 && Abs(vOff.x) / vExtents.x <= Value().v_HA_HitArea.x &&
                         Abs(vOff.y) / vExtents.y < Value().v_HA_HitArea.y;
    return bMiddle && KXUtil::RandomTrue(Mix(Value().f_HT_FreeHitMin, Value().f_HT_FreeHitMax, fAccuracy))
               ? eHitBalanceType::FindSafe_Free
               : eHitBalanceType::FindOut;
}

// The computer's level may help or hold back the user's side.
eHitBalanceType KXCoach::Swing::Balance(eHitBalanceType eType) const {
    const PacketData::pd_AIDifficulty& level = LevelsOf(Single::Engine()->GetTeamToOpponent());
    const KXGameState* pState = Single::GameState();
    constexpr int Off = -1, LeastMargin = -998;
    if (Single::Engine()->IsAttackToUser()) {
        const bool bHelps =
            level.OpponentTeamHitBalance != Off && level.GainOpponentScore > pState->GetTotalScoreToUser();
        return bHelps && KXUtil::RandomRange(0, 100) <= level.OpponentTeamHitBalance ? eHitBalanceType::FindForceSafe
                                                                                     : eType;
    }
    if (level.MyTeamOutBalance != Off)
        return KXUtil::RandomRange(0, 100) <= level.MyTeamOutBalance ? eHitBalanceType::FindOut : eType;
    if (level.MSS < LeastMargin) return eType;
    if (pState->GetTotalScoreToAttack() - pState->GetTotalScoreToDefense() <= level.MSS)
        return eHitBalanceType::FindSafe;
    return KXUtil::RandomTrue(0.7f) ? eHitBalanceType::FindOut : eType;
}

// ---- the direction

// Seen from the batter, the angle between the ball and its way: the earlier it is met, the more he pulls it.
float KXCoach::Swing::DirectionOfWellTimed() const {
    const bool bRight = swing.m_eDirToBatting == eDirection::Right;
    const Vec3 vBatter{bRight ? -1.0f : 1.0f, 0, 0};
    Vec3 vWay = (hit.m_vBallPos - hit.m_vBeforeBallPos).Flat().Normalized();
    if (vWay == Vec3{}) vWay = -Axis::Forward;
    const float fAngle = KXPhysicsKXT::GetAngleToPosition((hit.m_vBallPos - vBatter).Flat().Normalized(), vWay, true);
    const float fSpread = Single::Timer()->GameSpeed() * (KXUtil::RandomTrue(0.5f) ? 15.0f : -15.0f);
    return -Clamp(fAngle + (bRight ? -90.0f : 90.0f) + KXUtil::RandomRange(0.0f, fSpread), -45.0f, 45.0f);
}
// From a foul line on, the further the ball was from the well-timed part of the area.
float KXCoach::Swing::DirectionOfBadlyTimed() const {
    const float fHalf = hit.m_pAreaBound.extents.z, fGood = fHalf * Value().v_HT_HitsRatio.z, fBad = fHalf - fGood;
    const float fOff = hit.m_vBallPos.z - hit.m_pAreaBound.center.z;
    if (fDepth == 0) return 0;
    const float fX = fDepth < 0 ? -90 * (-0.5f + 0.5f * KXMath::Divide(fOff + fGood, fBad))
                                : -90 * (0.5f + 0.5f * KXMath::Divide(fOff - fGood, fBad));
    return swing.m_eDirToBatting == eDirection::Right ? fX : -fX;
}

eHitBalanceType KXCoach::Swing::Direct(eHitBalanceType eType) {
    if (fDepth < Value().v_HT_HitsRatio.y || fDepth >= Value().v_HT_HitsRatio.z) {
        hit.m_vDirection.x = DirectionOfBadlyTimed();
        return eType;
    }
    hit.m_vDirection.x = DirectionOfWellTimed();
    constexpr float StrongPower = 50;  // from here on a hit takes care of itself
    if (eType == eHitBalanceType::FindSafe && hit.m_fPower < StrongPower &&
        KXUtil::RandomTrue(fAccuracy * info.Card().ForcedHitProbability + Value().f_HT_FindHItBalance)) {
        eType = eHitBalanceType::FindForceSafe;
    }
    bool bJustTimed = false;
    if (IsOn(eSkillCondition::JustTimingBuff)) {
        iSkillState = 0;
        auto* pTiming = info.GetSkill<KXSkillJustTimingBuff>();
        bJustTimed = pTiming && pTiming->GetRatioOfGaugeActiveCondition(&info, ToSide());
    }
    if ((eType == eHitBalanceType::FindForceSafe || eType == eHitBalanceType::FindOut) && !bJustTimed) {
        const float fDirectionY = GetHitDirectionToY_ReNew(fGapY, hit.m_pAreaBound.extents.y, hit.m_fUpSwing);
        GetOutSafeBallInfo_ReNew(fDirectionY, eType, hit);
        if (LogWanted()) KXUtil::LogWarning("eFindType : {0}", NameOf(eType));
    }
    return eType;
}

// ---- skills of the batter

void KXCoach::Swing::ApplySkills() {
    using enum eSkillCondition;
    if (const int iDrawn = info.SkillRecordInfo.GetSkillRecord(eSkillRecord::DirectionDistanceUp_Dir);
        iDrawn >= 1 && IsOn(DirectionDistanceUp)) {
        // Left, centre or right; the outer sectors reach out to 55 degrees.
        const auto Bound = [](float fAngle) { return Abs(fAngle) > 30 ? fAngle * 1.2222222f : fAngle; };
        const float fAngle = Atan2(hit.m_vDirection.x, hit.m_vDirection.z) * RadToDeg;
        const float fFrom = static_cast<float>(iDrawn - 2) * 30 - 15;
        auto* pDistance = info.GetSkill<KXSkillDirectionDistanceUp>();
        if (pDistance && Bound(fFrom) < fAngle && fAngle < Bound(fFrom + 30)) {
            hit.m_fPower *= pDistance->GetPowerSkillActivate(pHitter);
            hit.m_bDistanceUp = true;
        }
    }
    if (auto* pGuess = info.GetSkill<KXSkillGuessHitting>(); pGuess && !bBallHit && IsOn(GuessHitting)) {
        iSkillState = SkillID();
        if (const float fLeast = pGuess->GetMinAngle(&info); Upwards() < fLeast)
            hit.m_vDirection.y = fLeast * hit.m_vDirection.z / 45;  // 45 deep, unless placed beside a fielder
        hit.m_fPower = std::max(pGuess->GetMinPower(&info), hit.m_fPower);
    }
    if (auto* pOneTime = info.GetSkill<KXSkillOneTimeSwing>(); pOneTime && !bBallHit && IsOn(OneTimeSwing)) {
        iSkillState = SkillID();
        hit.m_fPower = std::max(pOneTime->GetMinPower(&info), hit.m_fPower);
    }
    if (auto* pTiming = info.GetSkill<KXSkillJustTimingBuff>(); pTiming && IsOn(JustTimingBuff)) {
        constexpr float LeastPower = 35;
        iSkillState = 0;
        if (pTiming->GetRatioOfGaugeActiveCondition(&info, ToSide())) {
            iSkillState = SkillID();
            swing.m_fStatContact = info.GetStatToAddHitContact();
            swing.m_fStatPower = info.GetStatToAddHitPower();
            hit.m_fPower *= pTiming->GetPowerSkillActivate(pHitter);
            if (!bBallHit) hit.m_fPower = std::max(hit.m_fPower, LeastPower);
        }
    }
    if (bLeftCurve) iSkillState = info.IsLeftCurveShotSkill(Upwards(), hit.m_fPower) ? SkillID() : -1;
}

float KXCoach::PowerReductionByBallSkill() {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    const SkillData* pSkill = pPitcher ? pPitcher->Info()->GetSkillData() : nullptr;
    if (!pSkill) return 1;
    switch (pPitcher->m_bPowerBall) {
    case eBallPower::PowerBall: return Percent(pSkill, 2);
    case eBallPower::Ball_AngleReduction: return Percent(pSkill, 3);
    case eBallPower::Ball_ControlUpBallPowerDown: {
        const int iRunner = KXPlayerInfo::RunnerExist();
        return iRunner >= 1 ? 1 + Percent(pSkill, 2 * iRunner) : 1;
    }
    default: return 1;
    }
}

// ---- the drift of a flying ball to the side

void KXCoach::Swing::Drift() {
    hit.fX = hit.fX2 = GetXMoveValueBySkill(GetXMoveValue(hit.m_vDirection), hit.m_vDirection, hit.m_fPower);
    if (const float fForced = Single::Hard()->m_fAddDirectionX; fForced != 0) hit.fX = hit.fX2 = fForced;
}
float KXCoach::GetXMoveValue(Vec3 vDirection) {
    if (Single::Hard()->isDefineHitDirection()) return 0;
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    const bool bLeft = pHitter && pHitter->Info()->eBattingHand() == eDirectionBatting::Left;
    // From, to, chance of none, and the height up to which none may be.
    const Vec4 vMove = bLeft ? Value().v_L_Hand_XMove : Value().v_R_Hand_XMove;
    return vDirection.y <= vMove.w && KXUtil::RandomTrue(vMove.z) ? 0 : KXUtil::RandomRange(vMove.x, vMove.y);
}
float KXCoach::GetXMoveValueBySkill(float fXMove, Vec3 vDirection, float fPower) {
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    if (!pHitter || pHitter->Info()->SkillRecordInfo.nSkillStateValue < 0) return fXMove;
    const KXPlayerInfo* pInfo = pHitter->Info();
    float fToRight = 0;  // of a left-handed batter
    if (pInfo->IsCurveShotSkill(vDirection.y, fPower)) {
        fToRight = -4;
    } else if (pInfo->CheckSkillCondition(eSkillCondition::LeftCurveShot)) {
        fToRight = pInfo->GetCurveValueByLeftCurveShotSkill(vDirection);
    } else {
        return fXMove;
    }
    switch (pInfo->eBattingHand()) {
    case eDirectionBatting::Left: return fToRight;
    case eDirectionBatting::Right: return -fToRight;
    default: return fXMove;
    }
}

// ---- vertical directions

namespace {
struct Band {
    float fAngle = 0, fCap = 0;
};
float CapOf(Vec3) { return 0; }
float CapOf(Vec4 v) { return v.w; }
// Rows from, to, angle, and a cap: between this row's angle and the next one's, since a row is a tenth wide.
template<class Row> Band BandOf(const std::vector<Row>& rows, float fGap, float fHalfHeight) {
    const float fAt = Clamp(KXMath::Divide(fGap, fHalfHeight), -1.0f, 1.0f);
    for (size_t i = 0; i < rows.size(); ++i) {
        if (fAt < rows[i].x || fAt >= rows[i].y) continue;
        const float fAngle = rows[i].z, fNext = rows[std::min(i + 1, rows.size() - 1)].z;
        return {fAngle + (fNext - fAngle) * 10 * (fAt - rows[i].x), CapOf(rows[i])};
    }
    return {};
}
}  // namespace

float KXCoach::GetHitDirectionToY(float fGap, float fHalfHeight) {
    return BandOf(Value().l_BT_DirectionY, fGap, fHalfHeight).fAngle;
}
float KXCoach::GetHitDirectionToY_ReNew(float fGap, float fHalfHeight, float& fUpSwing) {
    const Band band = BandOf(Value().l_BT_NewDirectionY, fGap, fHalfHeight);
    fUpSwing = 0;
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    const std::vector<float>* pChances =
        pHitter ? RowOf(Value().l_SwingAngle, pHitter->Info()->Card().SwingType - 1) : nullptr;
    if (!pChances) return band.fAngle;
    constexpr int Step = 10;  // degrees that each further chance adds
    const float fDrawn = KXUtil::RandomRange(0.0f, 1.0f);
    float fSum = 0;
    for (int i = 0; const float fChance : *pChances) {
        if (fDrawn <= (fSum += fChance)) {
            if (i > 0) fUpSwing = static_cast<float>(KXUtil::RandomRange(Step * (i - 1), Step * i));
            break;
        }
        ++i;
    }
    fUpSwing = std::min(fUpSwing, band.fCap);
    return band.fAngle + fUpSwing;
}

Vec4 KXCoach::GetFoulFlyOutInfo(float, Vec3 vDirection) {
    std::vector<Vec4> listFoul = Value().l_HitFoulFlyOut;
    std::erase_if(listFoul, [&](Vec4 v) { return KXMath::Sign(v.x) != KXMath::Sign(vDirection.x); });
    return KXUtil::RandomN(listFoul);
}
