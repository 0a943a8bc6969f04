#include "Script/UI/InGame/Substitution/KXUIInGame_Lineup.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/DrawShift.h"

void KXUIInGame_Lineup::OnEnable() {
    Release_MyTeamLineup();
    Release_OpponentTeamLineup();
}

void KXUIInGame_Lineup::SetLineup(const KXTeam& team) {
    constexpr float Dimmed = 0.6f;
    m_goLineUp->SetActive(true);
    m_goLineUp->Get<DrawShift>()->Enter(0);
    MatchFacts::SetName(teamName, team);
    for (size_t i = 0; i < slots.size(); ++i) {
        const Slot& slot = slots[i];
        const KXActor* batter = team.GetActorToHitterOrder(static_cast<eOrderHitters>(i + 1));
        if (!batter) continue;
        const KXPlayerInfo& info = *batter->Info();
        MatchFacts::ShowCard(*slot.card, info);
        Write(slot.con, ToInt(info.ViewContact()));
        Write(slot.pow, ToInt(info.ViewPower()));
        Write(slot.spd, ToInt(info.ViewRunSpeed()));
        const bool isUp = team.m_bIsAttacker && batter == team.NowHitter();
        Show(slot.nowHitter, isUp);
        Write(slot.num, static_cast<int>(i + 1));
        slot.num->SetAlpha(isUp ? 1 : Dimmed);
    }
}

void KXUIInGame_Lineup::Press_MyTeamLineup() {
    m_goMyClick->SetActive(true);
    SetLineup(*Single::TeamUser());
}

void KXUIInGame_Lineup::Press_OpponentTeamLineup() {
    m_goOpponentClick->SetActive(true);
    SetLineup(*Single::TeamOpponent());
}

void KXUIInGame_Lineup::Release_MyTeamLineup() { Release(*m_goMyClick); }
void KXUIInGame_Lineup::Release_OpponentTeamLineup() { Release(*m_goOpponentClick); }

void KXUIInGame_Lineup::Release(SceneObject& pressedLook) {
    pressedLook.SetActive(false);
    m_goLineUp->SetActive(IsClickLineup());
}

void KXUIInGame_Lineup::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}); });
    Press_MyTeamLineup();
}

DESCRIBE(KXUIInGame_Lineup::Slot)
INGAME_UI_ON(KXUIInGame_Lineup, Ranked)
