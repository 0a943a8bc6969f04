#include "Script/Match/Ball/Skill/KXSkillBattingGuide.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

using enum eGameStep;

namespace {

bool StillBats(const KXAction* action) {
    const KXActionHitter* batter = Single::Engine()->GetActionToNowHitter();
    return batter == action && batter->GetStateToHitter() < eStateToHitter::MaxHitterState &&
           Single::Camera()->IsInplayReady() && !batter->IsStateToFourBall() && !Single::Judge()->m_bIsStrikeOut;
}

}  // namespace

void KXSkillBattingGuide::StepListener(KXAction* action, eGameStep, eGameStep next) {
    if (IsBeforePitch(next) && IsNowHitter(action->Info()) &&
        !Single::Effect()->IsPlayEffect(eCommonEffect::FX_Skill_Oswin_01_1))
        Single::Coroutine()->Routine(DuringHitter(action));
}

Routine<> KXSkillBattingGuide::DuringHitter(Ref<KXAction> action) {
    constexpr float ScreenEffectScale = 2;
    do {
        action->PlayEffectOnce(eCommonEffect::FX_Skill_Oswin_01_1);
        if (action->Info()->IsUser() && !Single::Effect()->IsPlayEffect(eCommonEffect::FX_Skill_Oswin_02)) {
            if (Single::Camera()->IsInplayReadyForHitter()) EventManager::Instance().TriggerEvent(OnRadialBlurEvent());
            KXAction::PlayScreenEffect(eCommonEffect::FX_Skill_Oswin_02, ScreenEffectScale);
        }
    } while (co_await NextMatchTick(action) && StillBats(action));
    KXAction::StopEffect(eCommonEffect::FX_Skill_Oswin_01_1);
    KXAction::StopEffect(eCommonEffect::FX_Skill_Oswin_02);
}
