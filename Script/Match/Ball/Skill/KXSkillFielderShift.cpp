#include "Script/Match/Ball/Skill/KXSkillFielderShift.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {
constexpr eSkillRecord Chosen = eSkillRecord::ShiftInfo;  // the shift plus 1; 0 before his first choice
}

eStateToCatcher KXSkillFielderShift::ExchangeActionBySkill(KXActionCatcher* catcher, eStateToCatcher state) {
    const bool getsReady =
        state == eStateToCatcher::Catcher_Skill_Osric_Ready || state == eStateToCatcher::ReadyToCatch;
    if (!getsReady || !IsUserFielding()) return state;
    if (const int chosen = RecordOf(catcher).GetSkillRecord(Chosen); chosen > 0)
        Single::GameState()->m_eSimulCtrlShiftMode = static_cast<eSimulCtrlShift>(chosen - 1);
    Controls().OpenShift({catcher, "CallBackEffect", [catcher] { CallBackEffect(catcher); }});
    return state;
}

void KXSkillFielderShift::CallBackEffect(KXAction* catcher) {
    using enum eCommonEffect;
    // Left and right cross over: the arrows are named as the pitcher's camera sees them.
    constexpr std::pair<eSimulCtrlShift, eCommonEffect> Arrows[] = {
        {eSimulCtrlShift::Back, Fx_Skill_Quince_Arrow_Back},
        {eSimulCtrlShift::Front, Fx_Skill_Quince_Arrow_Front},
        {eSimulCtrlShift::Right, Fx_Skill_Quince_Arrow_Left},
        {eSimulCtrlShift::Left, Fx_Skill_Quince_Arrow_Right},
    };
    const eSimulCtrlShift chosen = Single::GameState()->m_eSimulCtrlShiftMode;
    RecordOf(catcher).SetSkillRecord(Chosen, static_cast<int>(chosen) + 1);
    for (const auto& [shift, arrow] : Arrows) {
        catcher->StopSkillEffect(arrow);
        if (shift == chosen) catcher->PlayEffectTogether(arrow);
    }
}
