#include "Script/UI/InGame/Substitution/KXUIReplaceEventUI.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Substitution/KXUIInGame_ReplaceSet.h"
#include "Script/UI/Widgets/OptionalParts.h"

namespace {

std::string PlaceOf(const KXActor& player) {
    if (!player.Team->m_bIsAttacker) return KFSLocalization::GetVexorGroupPosition(player.Info()->eDefensePos);
    for (const eBASE base : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        if (MatchFacts::AttackerAt(base) == &player) return KFSLocalization::GetVexorBasePosition(base);
    return KFSLocalization::GetVexorBasePosition(eBASE::BASE_HOME);
}

}  // namespace

bool KXUIReplaceEventUI::IsWanted() const { return Facts().cSubstitution.has_value(); }

void KXUIReplaceEventUI::Present(bool shown) {
    const KXActor* incoming = shown ? Facts().cSubstitution->pIncoming.Get() : nullptr;
    if (std::exchange(m_shown, incoming) == incoming) return;
    Object().SetActive(false);  // the next substitution slides in anew
    if (incoming) Set(*incoming, *Facts().cSubstitution->pOutgoing);
}

void KXUIReplaceEventUI::Set(const KXActor& incoming, const KXActor& outgoing) {
    Object().SetActive(true);
    MatchFacts::ShowCard(*m_inPlayerCard, *incoming.Info());
    MatchFacts::ShowCard(*m_outPlayerCard, *outgoing.Info());
    Write(m_labelPosition, PlaceOf(incoming));
}

void KXUIReplaceEventUI::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}) && !Single::TeamUser()->m_bIsAttacker; });
    const KXTeam& team = *Single::TeamUser();
    Port().Substitute(KXUIInGame_ReplaceSet::BenchOf(team, eGroupPosition::Pitcher).at(0)->Info()->CardUID,
                      team.GetActorToDefender(eDefensePosition::PITCHER)->Info()->CardUID);
    IngameUI::OpenSample();
}

INGAME_UI_ON(KXUIReplaceEventUI, Ranked)
