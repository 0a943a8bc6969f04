// The effect of a player's first skill: shown on his body while the skill is on, at the moments that its row names.
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {
const CommonEffectData* RowOf(eCommonEffect eEffect) {
    return Single::TableData()->GetTable<CommonEffectTable>()->GetCommonEffectData(eEffect);
}
const CommonEffectData* RowOfSkill(const KXPlayerInfo* pInfo) {
    const SkillData* pSkill = pInfo->GetSkillData();
    return pSkill ? RowOf(pSkill->Effect) : nullptr;
}
bool IsShowingStep() {
    using enum eGameStep;
    return Single::GameStep()->IsCurrentStep({EnterReady, InPlayReady, SelectBallType, SelectBallSpeed, StartPitch,
                                              Pitching, CatcherCatch, StealPlay, CheckPlay, HitsPlay, FoulPlay});
}
void Stop(const CommonEffectData& row) {
    Single::Effect()->StopCommonEffect(row.GetCommonEffectType());
    for (eCommonEffect eTogether : row.GetTogetherEffect()) Single::Effect()->StopCommonEffect(eTogether);
}
}  // namespace

bool KXAction::CheckSkillEffect(eEffectActive eType, bool bIconCheck) {
    const CommonEffectData* pRow = RowOfSkill(Info());
    if (!pRow || pRow->Effect_Active == eEffectActive::Activate_Ball || pRow->Effect_Active != eType ||
        !IsShowingStep())
        return false;
    const bool bFielding = eType == eEffectActive::Activate_Defend || eType == eEffectActive::Activate_DefendRun;
    if (bFielding && Actor->Team.Get() != Single::Engine()->GetTeamToDefense()) return false;
    const bool bOn = eType == eEffectActive::Always || Info()->IsOnConditionSkillEffect(Info()->Card().Skill1);
    if (bOn && !bIconCheck && !Single::Effect()->IsPlayEffect(pRow->GetCommonEffectType()))
        PlayEffectTogether(pRow->GetCommonEffectType());
    return bOn;
}
void KXAction::StopSkillEffect(eEffectActive eType) {
    const CommonEffectData* pRow = RowOfSkill(Info());
    if (pRow && pRow->Effect_Active == eType) Stop(*pRow);
}
void KXAction::StopSkillEffect() {
    const CommonEffectData* pRow = RowOfSkill(Info());
    if (pRow && pRow->Effect_Active != eEffectActive::Always && !pRow->IsPassInPlayReadyEffect()) Stop(*pRow);
}
void KXAction::StopSkillEffect(eCommonEffect effect_common) {
    if (const CommonEffectData* pRow = RowOf(effect_common)) Stop(*pRow);
}
void KXAction::PlayEffectTogether(eCommonEffect effect) {
    const CommonEffectData* pRow = RowOf(effect);
    if (!pRow || !Body()) return;
    auto Play = [this](const CommonEffectData& row) {
        SceneObject* pDummy = row.DummyPath.empty() ? nullptr : Body()->Below(row.DummyPath);
        Single::Effect()->PlayCommonEffect(row.GetCommonEffectType(), pDummy ? pDummy : Body());
    };
    Play(*pRow);
    for (eCommonEffect eTogether : pRow->GetTogetherEffect())
        if (const CommonEffectData* pTogether = RowOf(eTogether)) Play(*pTogether);
}

bool KXAction::IsActiveSkill(eSkillCondition condition) const {
    if (m_lstActivatedSkill.empty()) return false;
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!pBall || !(pBall->IsHitFlyBall() || pBall->IsAttach())) return false;
    for (int iSkill : m_lstActivatedSkill)
        if (const SkillData* pSkill = Info()->GetSkillData(iSkill); pSkill && pSkill->Condition == condition)
            return true;
    return false;
}
