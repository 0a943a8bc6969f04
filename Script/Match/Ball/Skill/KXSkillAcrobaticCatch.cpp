#include "Script/Match/Ball/Skill/KXSkillAcrobaticCatch.h"

#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

void KXSkillAcrobaticCatch::StepListener(KXAction* action, eGameStep, eGameStep next) {
    if (next == eGameStep::HitsPlay && MatchNow::Defends(*action->Info()))
        Single::Coroutine()->Routine(DetectorEvent(action));
}

Routine<> KXSkillAcrobaticCatch::DetectorEvent(Ref<KXAction> action) {
    while (co_await NextMatchTick(action) && MatchNow::IsStep(eGameStep::HitsPlay)) {
        const KXGameState& state = *Single::GameState();
        const KXBall* ball = Single::Engine()->GetCurrentBall();
        const auto* fielder = action->Actor->GetAction<KXActionDefender>();
        if (!fielder || !ball || !ball->IsState(eBallState::HitToFly) ||
            state.GetCatchBallOfFirster() != fielder->GetDefensePos())
            co_return;
        if (state.m_eBookingThrowBase == eBASE::BASE_NONE || fielder->m_bCathchingAction ||
            !state.GetCatchInfo(fielder->GetDefensePos()))
            continue;
        action->PlayEffectTogether(eCommonEffect::FX_Skill_Kip_05);
        action->m_lstActivatedSkill.push_back(action->Info()->Card().Skill1);
        co_return;
    }
}
