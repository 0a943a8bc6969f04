// What becomes of a swing or a bunt. A copy of the pitched ball is moved to the contact, the coach answers with power
// and direction, and the copy flies on to the end: everything is known before the swing shows.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkillUpgradeKnuckle.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {
// A hit that a developer has stored as "Load/x/y/z/power" is played once.
std::shared_ptr<HitData> TakeStoredHit() {
    if (!Single::Hard()->m_bStoreHits || KXHardKXT::IsPvPMode()) return nullptr;
    const std::string key = KXCoach::KeyOfHitData();
    const std::string stored = EncryptedPlayerPrefs::GetString(key);
    if (!stored.starts_with("Load/")) return nullptr;
    const std::vector<std::string> fields = KXHardKXT::StringSplit(stored, "/");
    std::array<float, 4> numbers{};
    for (size_t i = 0; i < numbers.size(); ++i) {
        const std::optional<double> value = i + 1 < fields.size() ? ReadFloat(fields[i + 1]) : std::nullopt;
        if (!value) return nullptr;
        numbers[i] = static_cast<float>(*value);
    }
    EncryptedPlayerPrefs::SetString(key, "RePlay" + stored);
    auto hit = std::make_shared<HitData>();
    hit->m_vDirection = {numbers[0], numbers[1], numbers[2]};
    hit->m_fPower = numbers[3];
    return hit;
}

// In the tutorial every hit is the same.
HitData TutorialHit(bool userBats) {
    HitData hit;
    if (userBats) {
        hit.m_fPower = 50;
        hit.m_vDirection = {5, 15, 25};
    } else {
        hit.m_fPower = 29;
        hit.m_vDirection = {-11, 10, 45};
        hit.m_vBallPos = {0, 0.78f, 0};
    }
    return hit;
}

// Flies the copy to the end, and notes the outcome.
void Fly(KXBall* ballCopy, HitInfo& info) {
    if (info.m_fPower != 0) {
        ballCopy->SetHitToOnlySimul(info);
        const HitFlyBallInfo& flight = ballCopy->HitFlyInfo();
        info.m_eDecision = flight.HitDecision();
        info.m_pSimulInfo = flight.m_pSimulInfo.DeepCopy();
        info.m_vHitPos = flight.GetFlyHistory(0).m_vPos;
    }
    ballCopy->SetActive(false);
}
}  // namespace

// ---- swings

std::shared_ptr<SwingInfo> KXActionHitter::MakeToSwingInfo(const SwingInfo& swing) const {
    auto copy = std::make_shared<SwingInfo>(swing);
    copy->m_fStatContact = Info()->GetStatToAddHitContact();
    copy->m_fStatPower = Info()->GetStatToAddHitPower();
    copy->m_fSwingReadyTic = KXHardKXT::ContactTics / Single::Hard()->fSwingTic;
    copy->m_eDirToBatting = GetDirectionToHand();
    copy->m_fHitBalancePoint = Info()->m_fBPToHitting;
    return copy;
}

std::shared_ptr<HitInfo> KXActionHitter::MakeToHitInfo(const std::shared_ptr<SwingInfo>& swingInfo) {
    if (!swingInfo) return nullptr;
    SwingInfo& swing = *swingInfo;
    KXBall* ballCopy = Single::Engine()->GetSimulBall(Single::Judge()->GetCurrentBall());

    // A contact after the recorded pitch is the hit model's to judge: it is told by a fraction of -1.
    const int addedFrames = static_cast<int>(swing.m_fSwingReadyTic);
    const PitchBallInfo& pitch = ballCopy->PitchInfo();
    KXBall* ball = Single::Judge()->GetCurrentBall();
    const int framesPastPlate = ball && ball->IsState(eBallState::PitchFly) ? ball->HitFlyInfo().m_iFrame : 0;
    float ratio = swing.m_fTickPart;
    if (pitch.m_iFrame + framesPastPlate + addedFrames > pitch.GetPastLastFrame() + 1) {
        ratio = -1;
    } else {
        ballCopy->AddMoveToPitchFrame(addedFrames);
    }
    const Vec3 ballPos = ballCopy->GetNextInterpolationPostion(swing.m_fSwingReadyTic, swing.m_fTickPart);
    const Vec3 beforeBallPos = ballCopy->GetPosition(), arriveBallPos = ballCopy->GetArrivePosToPitch();
    swing.m_vBatPos = Single::Coach()->GetBatPosToAI(swing, ballPos, arriveBallPos);

    auto info = std::make_shared<HitInfo>();
    info->m_pHitData = TakeStoredHit();
    if (!info->m_pHitData)
        info->m_pHitData = Single::Coach()->GetHitData_ReNew(swingInfo, ballPos, beforeBallPos, arriveBallPos,
                                                             ballCopy->GetHitUpVectorAndPowerModifier(), ratio);
    info->m_eDirSwing = KXUtil::GetDirectionNineToPos(Single::StrikeZone()->GetRectToLimitToHitter(),
                                                      {swing.m_vBatPos.x, swing.m_vBatPos.y});

    const KXHardKXT* hard = Single::Hard();
    HitData& hit = *info->m_pHitData;
    if (!hard->bIsFalseSwing()) hit.m_vDirection = ApplyCheatHitDirection(hit.m_vDirection);
    if (hard->bIsFoulFly()) {
        const Vec4 foul = Single::Coach()->GetFoulFlyOutInfo(hit.m_fPower, hit.m_vDirection);
        hit.m_vDirection = {foul.x, foul.y, foul.z};
        hit.m_fPower = foul.w;
    }
    if (hit.m_fPower != 0 && hard->isDefineHitDirection()) {
        hit.m_vDirection = hard->vHittingDirection;
        if (hard->m_fHittingPower > 0) hit.m_fPower = hard->m_fHittingPower;
    }
    if (KXHardKXT::IsTutorialMode()) hit = TutorialHit(Single::GameState()->m_bIsUserAttacker);
    if (const float push = GetXQuenbyMoveValue(hit.m_vDirection, hit.m_fPower); push != 0) hit.fX = hit.fX2 = push;
    GetPowerbySkill(hit.m_fPower);

    info->m_fPower = hit.m_fPower;
    info->m_vDirection = hit.m_vDirection.Normalized();
    info->m_vHitPos = hard->isDefineHitDirection() ? Vec3{0, 0.78f, 0} : hit.m_vBallPos;
    Fly(ballCopy, *info);
    info->m_pSwingInfo = swingInfo;
    return info;
}

float KXActionHitter::GetXQuenbyMoveValue(Vec3 direction, float& power) {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(true);
    if (!hitter) return 0;
    KXPlayerInfo* info = hitter->Info();
    const SkillData* skill = info->GetSkillData();
    const float angle = KXPhysicsKXT::GetAngleToPosition(Vec3{direction.x, 0, direction.z});
    if (!skill || !info->IsCurvePowerfulPush(angle)) return 0;
    const bool showsSkill = KXUtil::RandomTrue(static_cast<float>(skill->Special(1)) / 100);
    info->SkillRecordInfo.nSkillStateValue = showsSkill ? skill->SkillID : -1;
    const float push = KXUtil::RandomRange(2.0f, 3.0f);
    power *= 1 + static_cast<float>(skill->Special(2)) * 0.01f;
    switch (info->eBattingHand()) {
    case eDirectionBatting::Left: return -push;
    case eDirectionBatting::Right: return push;
    default: return 0;
    }
}

float KXActionHitter::GetPowerbySkill(float& power) const {
    constexpr int TCK = static_cast<int>(KXSkillUpgradeKnuckle::BallSequence::TCK);
    power *= 1 + Info()->GetStealingSkillHitPower();
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (pitcher && pitcher->m_bPowerBall == eBallPower::KnuckleBallUpGraded &&
        pitcher->Info()->SkillRecordInfo.GetSkillRecord(eSkillRecord::Active_UpgradeKnuckle) == TCK) {
        if (const SkillData* skill = pitcher->Info()->GetSkillData())
            power *= 1 + static_cast<float>(skill->Special(TCK)) * 0.01f;
    }
    return power;
}

int KXActionHitter::GetSwingTiming() const {
    // The hitting area reaches half its depth to either side of the plate. Drawn from the whole of it, a swing meets
    // every other ball so early that the hit leaves exactly along a foul line; up to here they spread over the field.
    constexpr float ReachOfArea = 0.35f;
    constexpr int Latest = 2;  // frames before the pitch ends
    int earliest = 5;
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (pitcher && ball) {
        const Vec3 area =
            Single::Coach()->CalcHittingAreaSize(pitcher->m_pPitchInfo.m_ePitchType, pitcher->Info()->GetStatToPitch(),
                                                 Info()->GetStatToHitContact(), IsPowerOn());
        const std::vector<PitchPastInfo>& path = ball->PitchInfo().m_dicPastPitchInfo;
        earliest = 0;
        for (auto frame = path.rbegin(); frame != path.rend() && frame->m_vPosition.z <= area.z * ReachOfArea; ++frame)
            ++earliest;
    }
    return KXUtil::RandomRange(Latest, std::max(earliest, Latest));
}

void KXActionHitter::SetHitBalancePoint() {
    KXPlayerInfo* info = Info();
    info->m_fBPToHitting += static_cast<float>(KXHardKXT::GetHitBalancePoint());
    if (!m_pHitInfo || !m_pHitInfo->m_pHitData) return;
    const bool used = m_pHitInfo->m_pHitData->m_bIsPointBalance;
    if (!used && info->m_bIsOnBPLimite) info->m_fBPToHitting = 0;
    info->m_bIsOnBPLimite = used;
}

// ---- bunts

std::shared_ptr<SwingInfo> KXActionHitter::MakeToBuntSwingInfo(float buntDirection, float statToPitch) const {
    auto swing = std::make_shared<SwingInfo>();
    swing->m_fStatPitch = statToPitch;
    swing->m_fBuntDirection = buntDirection;
    swing->m_eDirToBatting = GetDirectionToHand();
    swing->m_vBatPos = Single::StrikeZone()->GetPosition(eZoneObject::Bat_Normal);
    swing->m_fStatContact = Info()->GetStatToHitContact();
    swing->m_fStatPower = Info()->GetStatToHitPower();
    swing->m_fStatPitchSpin = Info()->GetStatToPitchBallSpin();  // his own: a bunt's spin is not the pitcher's
    return swing;
}

std::shared_ptr<HitInfo> KXActionHitter::MakeToBuntInfo(const std::shared_ptr<SwingInfo>& swingInfo) {
    if (!swingInfo) return nullptr;
    KXBall* ballCopy = Single::Engine()->GetSimulBall(Single::Judge()->GetCurrentBall());
    ballCopy->AddMoveToPitchFrame(0);  // it meets the ball where it is

    auto info = std::make_shared<HitInfo>();
    info->m_bIsBunt = true;
    info->m_pHitData = TakeStoredHit();
    if (!info->m_pHitData)
        info->m_pHitData = Single::Coach()->GetBuntInfo(swingInfo, ballCopy->GetPosition(),
                                                        ballCopy->GetBeforePosition(), ballCopy->GetArrivePosToPitch());
    HitData& hit = *info->m_pHitData;
    hit.m_vDirection = ApplyCheatHitDirection(hit.m_vDirection);
    info->m_fPower = hit.m_fPower;
    info->m_vDirection = hit.m_vDirection;
    if (hit.m_eDirToHitFail == eDirection3D::None) Info()->IsBuntRunSpeed();
    Fly(ballCopy, *info);
    return info;
}
