// What becomes of a swing or a bunt. A copy of the pitched ball is moved to the contact, the coach answers with power
// and direction, and the copy flies on to the end: everything is known before the swing shows.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/KXBall.h"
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
    const std::string strKey = KXCoach::KeyOfHitData();
    const std::string strStored = EncryptedPlayerPrefs::GetString(strKey);
    if (!strStored.starts_with("Load/")) return nullptr;
    const std::vector<std::string> fields = KXHardKXT::StringSplit(strStored, "/");
    std::array<float, 4> numbers{};
    for (size_t i = 0; i < numbers.size(); ++i) {
        const std::optional<double> value = i + 1 < fields.size() ? ReadFloat(fields[i + 1]) : std::nullopt;
        if (!value) return nullptr;
        numbers[i] = static_cast<float>(*value);
    }
    EncryptedPlayerPrefs::SetString(strKey, "RePlay" + strStored);
    auto pHit = std::make_shared<HitData>();
    pHit->m_vDirection = {numbers[0], numbers[1], numbers[2]};
    pHit->m_fPower = numbers[3];
    return pHit;
}

// In the tutorial every hit is the same.
HitData TutorialHit(bool bUserBats) {
    HitData hit;
    if (bUserBats) {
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
void Fly(KXBall* pCopy, HitInfo& info) {
    if (info.m_fPower != 0) {
        pCopy->SetHitToOnlySimul(info);
        const HitFlyBallInfo& flight = pCopy->HitFlyInfo();
        info.m_eDecision = flight.HitDecision();
        info.m_pSimulInfo = flight.m_pSimulInfo.DeepCopy();
        info.m_vHitPos = flight.GetFlyHistory(0).m_vPos;
    }
    pCopy->SetActive(false);
}
}  // namespace

// ---- swings

std::shared_ptr<SwingInfo> KXActionHitter::MakeToSwingInfo(const SwingInfo& swing) const {
    auto pSwing = std::make_shared<SwingInfo>(swing);
    pSwing->m_fStatContact = Info()->GetStatToAddHitContact();
    pSwing->m_fStatPower = Info()->GetStatToAddHitPower();
    pSwing->m_fSwingReadyTic = KXHardKXT::ContactTics / Single::Hard()->fSwingTic;
    pSwing->m_eDirToBatting = GetDirectionToHand();
    pSwing->m_fHitBalancePoint = Info()->m_fBPToHitting;
    return pSwing;
}

std::shared_ptr<HitInfo> KXActionHitter::MakeToHitInfo(const std::shared_ptr<SwingInfo>& pSwingInfo) {
    if (!pSwingInfo) return nullptr;
    SwingInfo& swing = *pSwingInfo;
    KXBall* pCopy = Single::Engine()->GetSimulBall(Single::Judge()->GetCurrentBall());

    // A contact after the recorded pitch is the hit model's to judge: it is told by a fraction of -1.
    const int iAddFrame = static_cast<int>(swing.m_fSwingReadyTic);
    const PitchBallInfo& pitch = pCopy->PitchInfo();
    KXBall* pBall = Single::Judge()->GetCurrentBall();
    const int iPastPlate = pBall && pBall->IsState(eBallState::PitchFly) ? pBall->HitFlyInfo().m_iFrame : 0;
    float fRatio = swing.m_fTickPart;
    if (pitch.m_iFrame + iPastPlate + iAddFrame > pitch.GetPastLastFrame() + 1) {
        fRatio = -1;
    } else {
        pCopy->AddMoveToPitchFrame(iAddFrame);
    }
    const Vec3 vBallPos = pCopy->GetNextInterpolationPostion(swing.m_fSwingReadyTic, swing.m_fTickPart);
    const Vec3 vBeforeBallPos = pCopy->GetPosition(), vArriveBallPos = pCopy->GetArrivePosToPitch();
    swing.m_vBatPos = Single::Coach()->GetBatPosToAI(swing, vBallPos, vArriveBallPos);

    auto pInfo = std::make_shared<HitInfo>();
    pInfo->m_pHitData = TakeStoredHit();
    if (!pInfo->m_pHitData)
        pInfo->m_pHitData = Single::Coach()->GetHitData_ReNew(pSwingInfo, vBallPos, vBeforeBallPos, vArriveBallPos,
                                                              pCopy->GetHitUpVectorAndPowerModifier(), fRatio);
    pInfo->m_eDirSwing = KXUtil::GetDirectionNineToPos(Single::StrikeZone()->GetRectToLimitToHitter(),
                                                       {swing.m_vBatPos.x, swing.m_vBatPos.y});

    const KXHardKXT* pHard = Single::Hard();
    HitData& hit = *pInfo->m_pHitData;
    if (!pHard->bIsFalseSwing()) hit.m_vDirection = ApplyCheatHitDirection(hit.m_vDirection);
    if (pHard->bIsFoulFly()) {
        const Vec4 vFoul = Single::Coach()->GetFoulFlyOutInfo(hit.m_fPower, hit.m_vDirection);
        hit.m_vDirection = {vFoul.x, vFoul.y, vFoul.z};
        hit.m_fPower = vFoul.w;
    }
    if (hit.m_fPower != 0 && pHard->isDefineHitDirection()) {
        hit.m_vDirection = pHard->vHittingDirection;
        if (pHard->m_fHittingPower > 0) hit.m_fPower = pHard->m_fHittingPower;
    }
    if (KXHardKXT::IsTutorialMode()) hit = TutorialHit(Single::GameState()->m_bIsUserAttacker);
    if (const float fPush = GetXQuenbyMoveValue(hit.m_vDirection, hit.m_fPower); fPush != 0) hit.fX = hit.fX2 = fPush;
    GetPowerbySkill(hit.m_fPower);

    pInfo->m_fPower = hit.m_fPower;
    pInfo->m_vDirection = hit.m_vDirection.Normalized();
    pInfo->m_vHitPos = pHard->isDefineHitDirection() ? Vec3{0, 0.78f, 0} : hit.m_vBallPos;
    Fly(pCopy, *pInfo);
    pInfo->m_pSwingInfo = pSwingInfo;
    return pInfo;
}

float KXActionHitter::GetXQuenbyMoveValue(Vec3 dir, float& power) {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(true);
    if (!pHitter) return 0;
    KXPlayerInfo* pInfo = pHitter->Info();
    const SkillData* pSkill = pInfo->GetSkillData();
    const float fAngle = KXPhysicsKXT::GetAngleToPosition(Vec3{dir.x, 0, dir.z});
    if (!pSkill || !pInfo->IsCurvePowerfulPush(fAngle)) return 0;
    const bool bShows = KXUtil::RandomTrue(static_cast<float>(pSkill->Special(1)) / 100);
    pInfo->SkillRecordInfo.nSkillStateValue = bShows ? pSkill->SkillID : -1;
    const float fPush = KXUtil::RandomRange(2.0f, 3.0f);
    power *= 1 + static_cast<float>(pSkill->Special(2)) * 0.01f;
    switch (pInfo->eBattingHand()) {
    case eDirectionBatting::Left: return -fPush;
    case eDirectionBatting::Right: return fPush;
    default: return 0;
    }
}

float KXActionHitter::GetPowerbySkill(float& power) const {
    power *= 1 + Info()->GetStealingSkillHitPower();
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (pPitcher && pPitcher->m_bPowerBall == eBallPower::KnuckleBallUpGraded &&
        pPitcher->Info()->SkillRecordInfo.GetSkillRecord(eSkillRecord::Active_UpgradeKnuckle) == 5) {
        if (const SkillData* pSkill = pPitcher->Info()->GetSkillData())
            power *= 1 + static_cast<float>(pSkill->Special(5)) * 0.01f;
    }
    return power;
}

int KXActionHitter::GetSwingTiming() const {
    // The hitting area reaches half its depth to either side of the plate. Drawn from the whole of it, a swing meets
    // every other ball so early that the hit leaves exactly along a foul line; up to here they spread over the field.
    constexpr float ReachOfArea = 0.35f;
    constexpr int Latest = 2;  // frames before the pitch ends
    int iEarliest = 5;
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (pPitcher && pBall) {
        const Vec3 vArea = Single::Coach()->CalcHittingAreaSize(pPitcher->m_pPitchInfo.m_ePitchType,
                                                                pPitcher->Info()->GetStatToPitch(),
                                                                Info()->GetStatToHitContact(), IsPowerOn());
        const std::vector<PitchPastInfo>& path = pBall->PitchInfo().m_dicPastPitchInfo;
        iEarliest = 0;
        for (auto frame = path.rbegin(); frame != path.rend() && frame->m_vPosition.z <= vArea.z * ReachOfArea; ++frame)
            ++iEarliest;
    }
    return KXUtil::RandomRange(Latest, std::max(iEarliest, Latest));
}

void KXActionHitter::SetHitBalancePoint() {
    KXPlayerInfo* pInfo = Info();
    pInfo->m_fBPToHitting += static_cast<float>(KXHardKXT::GetHitBalancePoint());
    if (!m_pHitInfo || !m_pHitInfo->m_pHitData) return;
    const bool bUsed = m_pHitInfo->m_pHitData->m_bIsPointBalance;
    if (!bUsed && pInfo->m_bIsOnBPLimite) pInfo->m_fBPToHitting = 0;
    pInfo->m_bIsOnBPLimite = bUsed;
}

// ---- bunts

std::shared_ptr<SwingInfo> KXActionHitter::MakeToBuntSwingInfo(float fBuntDirection, float fStatToPitch) const {
    auto pSwing = std::make_shared<SwingInfo>();
    pSwing->m_fStatPitch = fStatToPitch;
    pSwing->m_fBuntDirection = fBuntDirection;
    pSwing->m_eDirToBatting = GetDirectionToHand();
    pSwing->m_vBatPos = Single::StrikeZone()->GetPosition(eZoneObject::Bat_Normal);
    pSwing->m_fStatContact = Info()->GetStatToHitContact();
    pSwing->m_fStatPower = Info()->GetStatToHitPower();
    pSwing->m_fStatPitchSpin = Info()->GetStatToPitchBallSpin();  // his own: a bunt's spin is not the pitcher's
    return pSwing;
}

std::shared_ptr<HitInfo> KXActionHitter::MakeToBuntInfo(const std::shared_ptr<SwingInfo>& pSwingInfo) {
    if (!pSwingInfo) return nullptr;
    KXBall* pCopy = Single::Engine()->GetSimulBall(Single::Judge()->GetCurrentBall());
    pCopy->AddMoveToPitchFrame(0);  // it meets the ball where it is

    auto pInfo = std::make_shared<HitInfo>();
    pInfo->m_bIsBunt = true;
    pInfo->m_pHitData = TakeStoredHit();
    if (!pInfo->m_pHitData)
        pInfo->m_pHitData = Single::Coach()->GetBuntInfo(pSwingInfo, pCopy->GetPosition(), pCopy->GetBeforePosition(),
                                                         pCopy->GetArrivePosToPitch());
    HitData& hit = *pInfo->m_pHitData;
    hit.m_vDirection = ApplyCheatHitDirection(hit.m_vDirection);
    pInfo->m_fPower = hit.m_fPower;
    pInfo->m_vDirection = hit.m_vDirection;
    if (hit.m_eDirToHitFail == eDirection3D::None) Info()->IsBuntRunSpeed();
    Fly(pCopy, *pInfo);
    return pInfo;
}
