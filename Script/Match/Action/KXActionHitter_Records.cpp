// The record of the batter's appearance.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {
// A runner who was put out before he had gained a base.
bool IsOutWithoutAdvance(const KXActionHitter* outRunner) {
    return outRunner && KXHardKXT::GetBaseDist(outRunner->m_eBaseOfMainSafe(), outRunner->m_eBaseOfSafe()) < 1;
}
}  // namespace

void KXActionHitter::SetHitterSafeBase(eBASE base) {
    const bool mayGain = !Actor->RecordToHitter.IsHitOut() && !Single::GameState()->Is3Out();
    if (mayGain && Actor->RecordToHitter.IsHit()) Actor->RecordToHitter.eSafeBase = base;
}
void KXActionHitter::SetSacrificeFly() {
    if (!Single::Judge()->m_bIsRunnerOut && Actor->RecordToHitter.IsHit()) Actor->RecordToHitter.IsSacrificeFly = true;
}
void KXActionHitter::SetSacrificeBunt() {
    if (!Single::Judge()->m_bIsRunnerOut && Actor->RecordToHitter.IsBuntHit)
        Actor->RecordToHitter.IsSacrificeBunt = true;
}
void KXActionHitter::CancleSacrificeFly(const KXActionHitter* outRunner) {
    if (IsOutWithoutAdvance(outRunner) && outRunner->Info()->eOrderID != Info()->eOrderID)
        Actor->RecordToHitter.IsSacrificeFly = false;
}
void KXActionHitter::CancleSacrificeBunt(const KXActionHitter* outRunner) {
    if (IsOutWithoutAdvance(outRunner) && outRunner->Info()->eOrderID != Info()->eOrderID)
        Actor->RecordToHitter.IsSacrificeBunt = false;
}
void KXActionHitter::SetFrontRunnerOut(const KXActionHitter* outRunner) {
    if (IsOutWithoutAdvance(outRunner)) Actor->RecordToHitter.IsOutToFrontRunner = true;
}
