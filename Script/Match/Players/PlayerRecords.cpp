#include "Script/Match/Players/PlayerRecords.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Records/Cards.h"

BatterPlayerRecordInfo::BatterPlayerRecordInfo(const PacketData::pd_PlayerRecordData* data) {
    if (!data) return;
    iPlaycount = data->play_count;
    iPlate_appearances = data->PlateAppearances;
    iHits = data->Hits;
    iDouble_hits = data->DoubleHits;
    iTriple_hits = data->TripleHits;
    iHomerun_hits = data->HomerunHits;
    iBases_on_balls = data->BasesOnBalls;
    iStrike_outs = data->StrikeOut;
    iSteal_bases = data->StealBases;
    iSteal_2bases = data->Steal2Base;
    iSteal_3bases = data->Steal3Base;
    iSacrifice_fly = data->SacrificeFly;
    iSacrifice_bunt = data->SacrificeBunt;
    iRuns_score = data->RunsScored;
    iAtbats = data->AtBats;
    iDeadballs = data->DeadBalls;
    iDefenseError = data->DefenseError;
    iAvoidDefenseError = data->AvoidDefenseError;
    iDoublePlay = data->DoublePlay;
    iDoublePlayHit = data->DoublePlayHit;
    iFlyOut = data->FlyOut;
    iBoundOut = data->BoundOut;
    FlyOutCatch = data->FlyOutCatch;
    OutAssist = data->OutAssist;
    DoubleOutPlay = data->DoubleOutPlay;
    TripleOutPlay = data->TripleOutPlay;
    FielderisChoice = data->FielderisChoice;
    Out = data->Out;
    StealOut = data->StealOut;
    CheckOut = data->CheckOut;
    NiceCatchOut = data->NiceCatchOut;
    iLongHit = data->iLongHit;
}

PitcherPlayerRecordInfo::PitcherPlayerRecordInfo(const PacketData::pd_PlayerRecordData* data) {
    if (!data) return;
    iLosePoint = data->pLosePoint;
    iPlaycount = data->play_count;
    iOutcount = data->pOutCount;
    iHits = data->pHits;
    iHomerun_hits = data->pHomerunHits;
    iBases_on_balls = data->pBasesOnBalls;
    iStrike_outs = data->pStrikeOut;
    pDoubleOutPlay = data->pDoubleOutPlay;
    iEarned_runs = data->pEarnedRuns;
    iBatters_faces = data->pBattersFaces;
    iWins = data->pWins;
    iSaves = data->pSaves;
    iHolds = data->pHolds;
    iLoses = data->pLoses;
    iDeadballs = data->pDeadballs;
    pPitching1Count = data->pPitching1Count;
    pPitching2Count = data->pPitching2Count;
    pPitching3Count = data->pPitching3Count;
    pPitching4Count = data->pPitching4Count;
    pPitching5Count = data->pPitching5Count;
    pPitching6Count = data->pPitching6Count;
    pCheckOut = data->pCheckOut;
}
PitcherPlayerRecordInfo::PitcherPlayerRecordInfo(const PitcherPlayerRecordInfo* other) {
    if (!other) return;
    *this = *other;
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

void KXSkillRecordInfo::SetSameBallType(ePitchType type) {
    ePitchType before = GetBeforePitchType();
    iSameBallCount = !eBeforePitchType.empty() && type == before ? iSameBallCount + 1 : 0;
    eBeforePitchType.push_back(type);
    ++ePitchTypes[before];
}
ePitchType KXSkillRecordInfo::GetBeforePitchType(int before) const {
    int index = static_cast<int>(eBeforePitchType.size()) - 1 - before;
    return before < 0 || index < 0 ? ePitchType::None : eBeforePitchType[static_cast<size_t>(index)];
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
void KXSkillRecordInfo::SetContinuousHitCount(bool adds) {
    const KXGamePlayData* game = Single::GameInfo();
    if (game && (game->FriendlyMode || game->m_eGameMode == PacketData::eGameMode::ExerciseMode)) return;
    if (!adds) {
        iContinuousHitCount = 0;
    } else if (iContinuousHitCount <= 6) {
        ++iContinuousHitCount;
    }
}
