#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplacePlayer.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_Player.h"
#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplacePlayer_Info.h"
#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplacePlayer_PlayerList.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/StateLooks.h"

namespace {

using Need = SubstitutionPlan::Need;
constexpr size_t BattingPlaces = 4, FieldingPlaces = 9;

eBASE BaseOf(size_t place) { return static_cast<eBASE>(static_cast<size_t>(eBASE::BASE_HOME) + place); }
void ShowToastPopup(eString text) { PopupManager::Instance()->Open_Popup_Toast(KFSLocalization::Get(text)); }

}  // namespace

void KXUIInGame_ReplacePlayer::Set(Callback<> onExit, Callback<> onConfirm) {
    Object().SetActive(true);
    m_onExitCallback = std::move(onExit);
    m_onConfirmCallback = std::move(onConfirm);
    ReadTeam();
    size_t first = 0;
    while (first < m_plan.lineUp.size() && m_plan.NeedOf(first) != Need::MustChange) ++first;
    OnSelectPlayer(first < m_plan.lineUp.size() ? first : 0);
    StopRoutines();
    Start(CountDown());
}

void KXUIInGame_ReplacePlayer::ReadTeam() {
    const KXTeam& team = *Single::TeamUser();
    const auto remember = [this](const KXActor* player) -> SubstitutionPlan::Player {
        if (!player) return {};
        m_actors[player->Info()->CardUID] = player;
        return {player->Info()->CardUID, player->Info()->eGroupPosition()};
    };
    m_plan = {};
    m_plan.isBatting = team.m_bIsAttacker;
    m_plan.isPitcherSpent = !m_plan.isBatting && team.GetActorToDefender(eDefensePosition::PITCHER)->IsOverPitchCount();
    for (size_t place = 0; place < (m_plan.isBatting ? BattingPlaces : FieldingPlaces); ++place)
        m_plan.lineUp.push_back(remember(m_plan.isBatting
                                             ? MatchFacts::AttackerAt(BaseOf(place))
                                             : team.GetActorToDefender(SubstitutionPlan::PositionOf(place))));
    for (const auto& [seq, player] : team.m_dicBenchPlayer)
        if (std::ranges::count(team.m_lstUsedPlayer, seq) == 0) m_plan.bench.push_back(remember(player));
    m_usedPlayer.clear();
    for (const int64_t seq : team.m_lstUsedPlayer)
        if (const KXActor* player = team.GetAll_ActorToPlayerSeq(seq)) m_usedPlayer.push_back(player);
}

// ---- choosing

void KXUIInGame_ReplacePlayer::ShowPlaces() {
    for (size_t place = 0; place < m_players.size(); ++place) {
        KXUIInGame_Player& button = *m_players[place];
        const bool isTaken = place < m_plan.lineUp.size() && m_plan.At(place).card != 0;
        Show(&button.Object(), isTaken);
        if (!isTaken) continue;
        button.SetPlayer(*m_actors.at(m_plan.At(place).card)->Info(),
                         m_plan.isBatting ? KFSLocalization::GetVexorBasePosition(BaseOf(place))
                                          : KFSLocalization::GetVexorGroupPosition(SubstitutionPlan::PositionOf(place)),
                         m_plan.NeedOf(place), {this, "OnClickPlace", [this, place] { OnClickPlace(place); }});
        button.SetSelect(place == m_selectedPlace);
    }
    confirm->SetEnabled(!m_plan.substitutes.empty());
}

void KXUIInGame_ReplacePlayer::OnClickPlace(size_t place) {
    using enum eString;
    if (m_plan.NeedOf(place) != Need::CannotChange) return OnSelectPlayer(place);
    ShowToastPopup(m_plan.isBatting ? Vexor_Ingame_CardChange_CardNecssary_Msg_Defence
                   : m_plan.At(place).group == eGroupPosition::Pitcher
                       ? Vexor_Ingame_CardChange_CardNecssary_Msg_Pitcher
                       : Vexor_Ingame_CardChange_CardNecssary_Msg_Position);
}

void KXUIInGame_ReplacePlayer::OnSelectPlayer(size_t place) {
    using Candidate = KXUIInGame_ReplacePlayer_PlayerList::Candidate;
    m_selectedPlace = place;
    ShowPlaces();
    const SubstitutionPlan::Player selected = m_plan.At(place);
    const KXActor &player = *m_actors.at(selected.card), &starter = *m_actors.at(m_plan.lineUp[place].card);
    m_selectedPlayerInfo->Set(player, static_cast<int>(starter.Info()->eHitterOrderID));

    std::vector<Candidate> candidates;
    for (const auto& free : m_plan.FreeBench(selected.group))
        candidates.push_back({m_actors.at(free.card), Candidate::From::Bench});
    for (size_t other = 0; other < m_plan.lineUp.size(); ++other) {
        const SubstitutionPlan::Player mate = m_plan.lineUp[other];
        if (mate.card != selected.card && mate.group == selected.group && (other == place || !m_plan.isBatting))
            candidates.push_back({m_actors.at(mate.card), Candidate::From::LineUp});
    }
    for (const KXActor* used : m_usedPlayer)
        if (used->Info()->eGroupPosition() == selected.group) candidates.push_back({used, Candidate::From::Used});
    m_replacePlayerList->Set(player, std::move(candidates), Call<&KXUIInGame_ReplacePlayer::OnReplacePlayer>(this));
}

void KXUIInGame_ReplacePlayer::OnReplacePlayer(int card) {
    m_plan.Replace(m_selectedPlace, card);
    OnSelectPlayer(m_selectedPlace);
}

// ---- closing

void KXUIInGame_ReplacePlayer::OnClickConfirm() {
    if (m_plan.MayConfirm()) Close(m_onConfirmCallback);
}

void KXUIInGame_ReplacePlayer::OnClickExit() {
    if (m_plan.MayCancel()) Close(m_onExitCallback);
}

Routine<> KXUIInGame_ReplacePlayer::CountDown() {
    constexpr int UrgentSeconds = 10;
    for (int left = GameConfig::VexorLeaguePlayerChangeSeconds(); left > 0; --left) {
        Write(m_timeText, left);
        SetLookIfAny(m_timeText->Object(), left > UrgentSeconds ? "Time30" : "Time10");
        co_await Seconds(1);
    }
    OnTimeOut();
}

void KXUIInGame_ReplacePlayer::OnTimeOut() {
    if (m_plan.MayCancel()) {
        ShowToastPopup(eString::Vexor_Ingame_CardChange_CardNecssary_Msg_Timeout_Cancel);
        return Close(m_onExitCallback);
    }
    m_plan.AutoSet();
    ShowToastPopup(eString::Vexor_Ingame_CardChange_CardNecssary_Msg_Timeout_Auto);
    Close(m_onConfirmCallback);
}

void KXUIInGame_ReplacePlayer::Close(const Callback<>& callback) {
    callback();
    Object().SetActive(false);
}

void KXUIInGame_ReplacePlayer::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}) && !Single::TeamUser()->m_bIsAttacker; });
    Set({}, {});
}

INGAME_UI_ON(KXUIInGame_ReplacePlayer, Ranked)
