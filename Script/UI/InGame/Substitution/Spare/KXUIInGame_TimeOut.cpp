#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_TimeOut.h"

#include "engine/ui/Tween.h"

bool KXUIInGame_TimeOut::IsPlayAni() const { return Object().ActiveSelf() && shout->Factor() < 1; }

void KXUIInGame_TimeOut::OnEnable() {
    shout->Reset();
    shout->PlayForward();
}

void KXUIInGame_TimeOut::OnFrame() { Object().SetActive(IsPlayAni()); }

void KXUIInGame_TimeOut::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}); });
    Object().SetActive(true);
}

INGAME_UI_ON(KXUIInGame_TimeOut, Ranked)
