// The record of the batter's appearance, and the bat that changes hands.
#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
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
    if (Actor->RecordToHitter.IsHit()) Actor->RecordToHitter.eSafeBase = eBase;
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
void KXActionHitter::SetFrontRunner() {
    const KXGameState* pState = Single::GameState();
    const eEnterOrder eOrder = Info()->eOrderID;
    eBASE eBase = pState->GetBaseToLinePlayer(eOrder);
    if (eBase == eBASE::BASE_NONE) eBase = pState->GetBaseToSafePlayer(eOrder);
    m_eMyFrontRunner = pState->GetMyFrontBase(eBase);
}

// ---- the bat

void KXActionHitter::SetEventFrameToBatChangeTwo() {
    const char* strHand = Info()->eBattingHand() == eDirectionBatting::Left ? "Bip01 L Hand" : "Bip01 R Hand";
    auto Hand = [strHand](int iFrame, Vec3 vPos, Vec3 vRotate) { return BoneInfo{iFrame, strHand, vPos, vRotate}; };
    auto Prop = [](int iFrame) { return BoneInfo{iFrame, "Bip01 Prop1", {}, {}}; };
    auto Add = [this](std::string strClip, std::vector<BoneInfo> list) {
        m_dicEventFrameToBatChangeTwo.emplace_back(std::move(strClip), ParentBoneChangeInfo(std::move(list)));
    };
    m_dicEventFrameToBatChangeTwo.clear();

    Add("HitterR_Fourball", {Hand(25, {-0.1046f, 0.0055f, -0.2225f}, {-5.619f, -2.918f, -51.086f}), Prop(76)});
    Add("HitterR_Deadball", {Prop(32)});
    Add("HitterR_LookingOther_Out", {Hand(44, {0.17f, 0.137f, -0.277f}, {10.693f, -40.978f, -74.367f})});
    Add("HitterR_SwingAirInside_Out", {Hand(1, {-0.108f, 0.013f, -0.178f}, {-5.969f, -4.037f, -51.24f})});
    Add("HitterR_SwingAirOutside_Out", {Hand(44, {-0.108f, 0.013f, -0.178f}, {-5.969f, -4.037f, -51.24f})});
    Add("HitterR_SwingAirMidside_Out", {Hand(86, {0.002f, 0.052f, -0.145f}, {3.712f, -27.305f, -85.928f})});
    Add("HitterL_Fourball", {Hand(1, {-0.108f, 0.006f, 0.188f}, {-3.397f, -177.344f, -131.771f}), Prop(61)});
    Add("HitterL_Deadball", {Hand(1, {-0.108f, 0.006f, 0.188f}, {-3.397f, -177.344f, -131.771f}), Prop(20)});
    Add("HitterL_LookingOther_Out", {Hand(44, {0.16f, 0.137f, 0.286f}, {13.12f, -141.2f, -104.324f})});
    Add("HitterL_SwingAirInside_Out", {Hand(1, {-0.109f, 0.006f, 0.188f}, {-5.946f, -176.161f, -127.747f})});
    Add("HitterL_SwingAirOutside_Out", {Hand(44, {-0.109f, 0.006f, 0.188f}, {-5.946f, -176.161f, -127.747f})});
    Add("HitterL_SwingAirMidside_Out", {Hand(86, {-0.008f, 0.054f, 0.125f}, {3.417f, -145.863f, -88.694f})});
    for (int i = static_cast<int>(eStateToHitter::HomerunInCenter);
         i <= static_cast<int>(eStateToHitter::HomerunOutLow); ++i)
        for (bool bLeft : {false, true}) Add(ClipOfHand(Rows()[static_cast<size_t>(i)].clip, bLeft), {Prop(23)});
}

void KXActionHitter::ChangeParentBoneToBat(int iStateID, int iFrame) {
    const ActionState* pState = GetStateInfo(iStateID);
    if (!pState || !Model()) return;
    for (auto& [strClip, change] : m_dicEventFrameToBatChangeTwo)
        if (strClip == pState->m_strAnimClip && change.GetFream() == iFrame) {
            Model()->ChangeParentBone(ePlayerMesh::Bat, change.GetBoneInfo());
            return;
        }
}
