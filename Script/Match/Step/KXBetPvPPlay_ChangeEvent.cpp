#include "Script/Match/Step/KXBetPvPPlay_ChangeEvent.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/Orders.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Teams.h"

namespace {

constexpr float m_eventTimeWait = 1, m_eventTime = 5;  // seconds before a substitution can be skipped, and after that
constexpr std::string_view Skip = "ChangePlayer";

// The camera steps of runners and of fielders stand in the order of their bases and positions.
template<class Place> eCameraStep CameraAt(Place place, Place first, eCameraStep firstCamera) {
    return static_cast<eCameraStep>(static_cast<int>(firstCamera) + static_cast<int>(place) - static_cast<int>(first));
}

}  // namespace

void KXBetPvPPlay_ChangeEvent::InitialStep() {
    Single::Sound()->StopSubBGM();
    Single::StrikeZone()->SetActiveToAll(false);
    StopSkillEfect();
    Ctrl(C::EnterToNewHitter);
    Ctrl(R::CancelStealBase);
    m_inList.clear();
    MoveNextEvent();
}

void KXBetPvPPlay_ChangeEvent::UpdateInPlayerList() {
    KXGameState& state = *Single::GameState();
    for (const auto& [account, comingIn] : state.m_lstInPlayer) {
        const KXTeam& team = *Single::Engine()->GetTeamToUID(account);
        const std::vector<int64_t> leaving = state.m_lstOutPlayer.Get(account);
        for (size_t i = 0; i < std::min(comingIn.size(), leaving.size()); ++i) {
            PanelFacts::Substitution change{team.GetActorToPlayerSeq(leaving[i], false),
                                            team.m_dicBenchPlayer.Get(comingIn[i]), nullptr};
            for (const auto& record : state.m_lstPlayerRecord.Get(account))
                if (record->player_seq == comingIn[i]) change.record = record;
            if (change.pOutgoing && change.pIncoming) m_inList.push_back(change);
        }
    }
    state.m_lstPlayerRecord.Clear();
    state.ChangePlayer();
}

void KXBetPvPPlay_ChangeEvent::MoveNextEvent() {
    UpdateInPlayerList();
    if (m_inList.empty()) return DirectMoveTo(eGameStep::InPlayReady);
    KXActor& player = *m_inList.front().pIncoming;
    KXPvPMgr::Instance()->Facts.cSubstitution = m_inList.front();
    m_inList.pop_front();
    player.Team->m_bIsAttacker ? ShowAttacker(player) : ShowDefender(player);
    WaitInStep(m_eventTimeWait,
               [this] { CreateSkip(Skip, Call<&KXBetPvPPlay_ChangeEvent::MoveNextEvent>(this), true, m_eventTime); });
}

void KXBetPvPPlay_ChangeEvent::ShowAttacker(KXActor& player) {
    KXActionHitter* action = player.GetAction<KXActionHitter>();
    if (!action) return;
    if (&player != Single::Engine()->GetActorToNowHitter()) {
        Ctrl(R::ChangeStretch);
        return SetCamera(CameraAt(action->m_eBaseOfMainSafe(), eBASE::BASE_1, eCameraStep::ChangeRunner_1B),
                         player.Body());
    }
    player.ToggleActor(eActorType::Hitter, true);
    action->SetAnimToEnterHitter();
    SetCamera(action->IsLeftHand() ? eCameraStep::ChangeHitter_Left : eCameraStep::ChangeHitter_Right);
}

void KXBetPvPPlay_ChangeEvent::ShowDefender(KXActor& player) {
    const eDefensePosition position = player.Info()->eDefensePos;
    if (position == eDefensePosition::PITCHER) {
        Ctrl({P::Stretch, P::DisableHUD});
        return SetCamera(player.Info()->IsThrowingLeft() ? eCameraStep::ChangePitcher_LeftHander
                                                         : eCameraStep::ChangePitcher_RightHander);
    }
    if (position == eDefensePosition::CATCHER) {
        Ctrl(P::ToggleOff);
        Single::Engine()->GetActorToNowHitter()->ToggleActor(eActorType::Hitter, false);
        Ctrl(C::PlayerChangeIdle);
        Ctrl(H::DisableHUD);
    } else {
        Ctrl(D::Change_Stretch);
    }
    SetCamera(CameraAt(position, eDefensePosition::CATCHER, eCameraStep::ChangeCatcher), player.Body());
}

void KXBetPvPPlay_ChangeEvent::FinalStep() {
    Single::GameState()->ChangePlayer();  // one that was granted during the last show
    Single::Engine()->GetActorToNowHitter()->ToggleActor(eActorType::Hitter, true);
    KXPvPMgr::Instance()->Facts.cSubstitution.reset();
    DeleteSkip(Skip);
}
