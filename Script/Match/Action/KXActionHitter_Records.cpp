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
bool IsOutWithoutAdvance(const KXActionHitter* pOutRunner) {
    return pOutRunner && KXHardKXT::GetBaseDist(pOutRunner->m_eBaseOfMainSafe(), pOutRunner->m_eBaseOfSafe()) < 1;
}
}  // namespace

void KXActionHitter::SetHitterSafeBase(eBASE eBase) {
    const bool bMayGain = !Actor->RecordToHitter.IsHitOut() && !Single::GameState()->Is3Out();
    if (bMayGain && Actor->RecordToHitter.IsHit()) Actor->RecordToHitter.eSafeBase = eBase;
}
void KXActionHitter::SetSacrificeFly() {
    if (!Single::Judge()->m_bIsRunnerOut && Actor->RecordToHitter.IsHit()) Actor->RecordToHitter.IsSacrificeFly = true;
}
void KXActionHitter::SetSacrificeBunt() {
    if (!Single::Judge()->m_bIsRunnerOut && Actor->RecordToHitter.IsBuntHit)
        Actor->RecordToHitter.IsSacrificeBunt = true;
}
void KXActionHitter::CancleSacrificeFly(const KXActionHitter* pOutRunner) {
    if (IsOutWithoutAdvance(pOutRunner) && pOutRunner->Info()->eOrderID != Info()->eOrderID)
        Actor->RecordToHitter.IsSacrificeFly = false;
}
void KXActionHitter::CancleSacrificeBunt(const KXActionHitter* pOutRunner) {
    if (IsOutWithoutAdvance(pOutRunner) && pOutRunner->Info()->eOrderID != Info()->eOrderID)
        Actor->RecordToHitter.IsSacrificeBunt = false;
}
void KXActionHitter::SetFrontRunnerOut(const KXActionHitter* pOutRunner) {
    if (IsOutWithoutAdvance(pOutRunner)) Actor->RecordToHitter.IsOutToFrontRunner = true;
}
