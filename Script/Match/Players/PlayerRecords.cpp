#include "Script/Match/Players/PlayerRecords.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Records/Cards.h"

BatterPlayerRecordInfo::BatterPlayerRecordInfo(const PacketData::pd_PlayerRecordData* pData) {
    if (!pData) return;
    iPlaycount = pData->play_count;
    iPlate_appearances = pData->PlateAppearances;
    iHits = pData->Hits;
    iDouble_hits = pData->DoubleHits;
    iTriple_hits = pData->TripleHits;
    iHomerun_hits = pData->HomerunHits;
    iBases_on_balls = pData->BasesOnBalls;
    iStrike_outs = pData->StrikeOut;
    iSteal_bases = pData->StealBases;
    iSteal_2bases = pData->Steal2Base;
    iSteal_3bases = pData->Steal3Base;
    iSacrifice_fly = pData->SacrificeFly;
    iSacrifice_bunt = pData->SacrificeBunt;
    iRuns_score = pData->RunsScored;
    iAtbats = pData->AtBats;
    iDeadballs = pData->DeadBalls;
    iDefenseError = pData->DefenseError;
    iAvoidDefenseError = pData->AvoidDefenseError;
    iDoublePlay = pData->DoublePlay;
    iDoublePlayHit = pData->DoublePlayHit;
    iFlyOut = pData->FlyOut;
    iBoundOut = pData->BoundOut;
    FlyOutCatch = pData->FlyOutCatch;
    OutAssist = pData->OutAssist;
    DoubleOutPlay = pData->DoubleOutPlay;
    TripleOutPlay = pData->TripleOutPlay;
    FielderisChoice = pData->FielderisChoice;
    Out = pData->Out;
    StealOut = pData->StealOut;
    CheckOut = pData->CheckOut;
    NiceCatchOut = pData->NiceCatchOut;
    iLongHit = pData->iLongHit;
}

PitcherPlayerRecordInfo::PitcherPlayerRecordInfo(const PacketData::pd_PlayerRecordData* pData) {
    if (!pData) return;
    iLosePoint = pData->pLosePoint;
    iPlaycount = pData->play_count;
    iOutcount = pData->pOutCount;
    iHits = pData->pHits;
    iHomerun_hits = pData->pHomerunHits;
    iBases_on_balls = pData->pBasesOnBalls;
    iStrike_outs = pData->pStrikeOut;
    pDoubleOutPlay = pData->pDoubleOutPlay;
    iEarned_runs = pData->pEarnedRuns;
    iBatters_faces = pData->pBattersFaces;
    iWins = pData->pWins;
    iSaves = pData->pSaves;
    iHolds = pData->pHolds;
    iLoses = pData->pLoses;
    iDeadballs = pData->pDeadballs;
    pPitching1Count = pData->pPitching1Count;
    pPitching2Count = pData->pPitching2Count;
    pPitching3Count = pData->pPitching3Count;
    pPitching4Count = pData->pPitching4Count;
    pPitching5Count = pData->pPitching5Count;
    pPitching6Count = pData->pPitching6Count;
    pCheckOut = pData->pCheckOut;
}
PitcherPlayerRecordInfo::PitcherPlayerRecordInfo(const PitcherPlayerRecordInfo* pOther) {
    if (!pOther) return;
    *this = *pOther;
    pDoubleOutPlay = pLosePoint = pCheckOut = 0;
    pPitching1Count = pPitching2Count = pPitching3Count = pPitching4Count = pPitching5Count = pPitching6Count = 0;
}

// ---- what the skills remember

void KXSkillRecordInfo::Reset() {
    iContinuousHitCount = iContinuousLookAt = iContinuityFoul = 0;
    bIncreaseFoulCount = false;
    iErrorBuffCount = iContinuityStrikeOut = iContinuityMaxStrikeOut = 0;
    iStrikeOutBuffCount = iDoubleOutBuffCount = iHitBuffCount = 0;
    bBeforeHitterHomerun = bSpinUpByScore = bChangePitcher = bVelocityByHitAndScore = false;
    iCountBallAsHitter = iStrikeOutCountAsPitcher = iCountStrikeAsPitcher = 0;
    nSkillStateValue = -1;
    iTypeTrance = TranceType::NONE;
    eBeforePitchType.clear();
    listSkillStateBuffValue.clear();
    ResetPitchTypes();
}

void KXSkillRecordInfo::SetSameBallType(ePitchType eType) {
    ePitchType eBefore = GetBeforePitchType();
    iSameBallCount = !eBeforePitchType.empty() && eType == eBefore ? iSameBallCount + 1 : 0;
    eBeforePitchType.push_back(eType);
    ++ePitchTypes[eBefore];
}
ePitchType KXSkillRecordInfo::GetBeforePitchType(int iBefore) const {
    int iIndex = static_cast<int>(eBeforePitchType.size()) - 1 - iBefore;
    return iBefore < 0 || iIndex < 0 ? ePitchType::None : eBeforePitchType[static_cast<size_t>(iIndex)];
}
void KXSkillRecordInfo::ResetSameBallInfo() {
    eBeforePitchType.clear();
    iSameBallCount = 0;
}
void KXSkillRecordInfo::ResetPitchTypes() {
    ePitchTypes.clear();
    ePitchTypesReceived.clear();
}

void KXSkillRecordInfo::AddStrikeOut() {
    iStrikeOutBuffCount = 3;
    ++iContinuityStrikeOut;
    iContinuityMaxStrikeOut = std::max(iContinuityMaxStrikeOut, iContinuityStrikeOut);
}
void KXSkillRecordInfo::Pitching() {
    --iStrikeOutBuffCount;
    --iDoubleOutBuffCount;
    --iHitBuffCount;
    --iErrorBuffCount;
}
void KXSkillRecordInfo::AddFoulCount(bool isBunt) {
    ++iFoulCountAsHitter;
    if (isBunt) return;
    ++iContinuityFoul;
    bIncreaseFoulCount = true;
}
void KXSkillRecordInfo::ResetToEnter() {
    iContinuityFoul = 0;
    bIncreaseFoulCount = false;
    iTypeTrance = TranceType::NONE;
}
void KXSkillRecordInfo::SetContinuousHitCount(bool bAdd) {
    const KXGamePlayData* pGame = Single::GameInfo();
    if (pGame && (pGame->FriendlyMode || pGame->m_eGameMode == PacketData::eGameMode::ExerciseMode)) return;
    if (!bAdd) {
        iContinuousHitCount = 0;
    } else if (iContinuousHitCount <= 6) {
        ++iContinuousHitCount;
    }
}
