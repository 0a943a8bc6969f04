#include "Script/UI/InGame/Substitution/KXUIInGame_ReplaceSet.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Widgets/OptionalParts.h"

namespace {

using Request = PanelFacts::SubstitutionRequest;
constexpr eBASE Places[] = {eBASE::BASE_HOME, eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3};

int SubstitutionsLeft() { return GameConfig::TimeOutCount() - Single::GameState()->m_iTimeOutCount; }

void MarkChosen(const std::vector<Ref<SceneObject>>& buttons, int chosen) {
    for (size_t i = 0; i < buttons.size(); ++i) Show(buttons[i]->Child("On"), static_cast<int>(i) == chosen);
}

void ShowRefusal() {
    PopupManager::Instance()->Open_Popup_Toast(
        KFSLocalization::Get(eString::Vexor_Ingame_ChangeCardResult_Impossible_Desc));
}

}  // namespace

std::vector<const KXActor*> KXUIInGame_ReplaceSet::BenchOf(const KXTeam& team, eGroupPosition group) {
    std::vector<const KXActor*> players;
    for (const auto& [seq, player] : team.m_dicBenchPlayer)
        if (player->Info()->eGroupPosition() == group && std::ranges::count(team.m_lstUsedPlayer, seq) == 0)
            players.push_back(player);
    return players;
}

// The entrances that open a half-inning have the screen to themselves.
bool KXUIInGame_ReplaceSet::IsWanted() const {
    const KXGameState& state = *Single::GameState();
    return !IsStep({eGameStep::EnterPitcher, eGameStep::EnterHitter}) ||
           state.m_iOutCount + state.m_iStrikeCount + state.m_iBallCount > 0;
}

bool KXUIInGame_ReplaceSet::IsExpanded() {
    const auto* panel = KXUIManager::Instance()->GetUI<KXUIInGame_ReplaceSet>();
    return panel && panel->Active() && panel->State() == eUIState::ReplaceBTN_Extension;
}

void KXUIInGame_ReplaceSet::OnFrame() {
    Write(m_timeoutLabel, Format("({0}/{1})", SubstitutionsLeft(), GameConfig::TimeOutCount()));
    const Request request = Facts().substitutionRequest;
    if (request == Request::Reserved) return SetState(eUIState::Reservation);
    if (request == Request::None && (m_awaitsAnswer || m_state == eUIState::Reservation))
        SetState(eUIState::ReplaceBTN);
}

void KXUIInGame_ReplaceSet::SetState(eUIState state) {
    m_state = state;
    m_awaitsAnswer = false;
    Show(m_reservationIcon, state == eUIState::Reservation);
    Show(m_replacePopup, state == eUIState::ReplaceBTN_Extension);
    if (state == eUIState::ReplaceBTN_Extension) Expand();
}

void KXUIInGame_ReplaceSet::OnClickReplaceBTN() {
    if (m_state == eUIState::Reservation) return;
    SubstitutionsLeft() > 0 ? SetState(eUIState::ReplaceBTN_Extension) : ShowRefusal();
}

void KXUIInGame_ReplaceSet::Expand() {
    const bool userBats = Single::TeamUser()->m_bIsAttacker;
    Show(offence, userBats);
    Show(defence, !userBats);
    if (!userBats) return OnClickReplaceBTNByDefPos(eDefensePosition::PITCHER);
    for (size_t i = 0; i < std::size(Places); ++i) Show(ButtonsOffencePos.at(i), MatchFacts::AttackerAt(Places[i]));
    OnClickReplaceBTNByBase(eBASE::BASE_HOME);
}

void KXUIInGame_ReplaceSet::OnClickReplaceBTNByBase(eBASE base) {
    MarkChosen(ButtonsOffencePos, static_cast<int>(base) - static_cast<int>(eBASE::BASE_HOME));
    SetBenchPlayer(MatchFacts::AttackerAt(base));
}

void KXUIInGame_ReplaceSet::OnClickReplaceBTNByDefPos(eDefensePosition position) {
    MarkChosen(ButtonsDefencePos, static_cast<int>(position) - static_cast<int>(eDefensePosition::PITCHER));
    SetBenchPlayer(Single::TeamUser()->GetActorToDefender(position));
}

void KXUIInGame_ReplaceSet::SetBenchPlayer(const KXActor* outgoing) {
    if (!outgoing) return;
    m_leavingCard = outgoing->Info()->CardUID;
    MatchFacts::ShowCard(*m_lineup, *outgoing->Info());
    const auto players = BenchOf(*Single::TeamUser(), outgoing->Info()->eGroupPosition());
    bench->Fill<Control_PlayerCard>(players.size(), [&](Control_PlayerCard& card, size_t i) {
        MatchFacts::ShowCard(card, *players[i]->Info());
        card.SetOnClickCard(Call<&KXUIInGame_ReplaceSet::OnClickBenchPlayer>(this));
    });
    bench->ScrollToStart();
    constexpr float FirstCard = 256, ForEach = 162, Gap = 18;  // units from the sheet's left
    hint->Object().SetActive(players.size() == 1 || players.size() == 2);
    hint->stretch.left = FirstCard + ForEach * static_cast<float>(players.size()) + Gap;
    hint->Stretch();
}

void KXUIInGame_ReplaceSet::OnClickBenchPlayer(Control_PlayerCard& card) {
    if (m_awaitsAnswer) return;
    m_awaitsAnswer = Port().Substitute(card.m_sd_PlayerCard->CardUID, m_leavingCard);
    if (!m_awaitsAnswer) ShowRefusal();
}

void KXUIInGame_ReplaceSet::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}); });
    OnClickReplaceBTN();
}

INGAME_UI_ON(KXUIInGame_ReplaceSet, Ranked)
