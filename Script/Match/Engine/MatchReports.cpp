#include "Script/Match/Engine/MatchReports.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamTable.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/RunningMatch.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"

namespace MatchReports {

namespace {

using Platform::RunningMatch;

constexpr float AutoSwingShare = 0.7f, MixSwingShare = 0.3f;  // above these shares of automatic swings
constexpr int FirstMatchProgress = 19;                        // the tutorial's last step

RunningMatch::Side SideOf(const KXTeam& team, int runs) {
    RunningMatch::Side side{{}, runs, team.Info() && team.Info()->TeamUID < 0};
    const auto add = [&side](const auto& actors) {
        for (const auto& [place, actor] : actors)
            if (actor) side.cards.push_back({actor->Info()->iCardUID(), actor->Info()->GetLevel(true)});
    };
    add(team.m_dicActorToEnter);
    add(team.m_dicBenchPlayer);
    return side;
}

std::optional<RunningMatch> ReadMatch() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !Single::GameState()) return {};
    const KXTeam *user = Single::TeamUser(), *opponent = Single::TeamOpponent();
    if (!user || !user->Info() || !opponent || !opponent->Info()) return {};  // over, and its teams let go
    const KXGameState& state = *Single::GameState();
    const KXActionPitcher* pitcher = engine->m_bIsStartEngin ? engine->GetActionToPitcher() : nullptr;
    return RunningMatch{.mode = Single::GameInfo()->m_eGameMode,
                        .isFriendly = Single::GameInfo()->FriendlyMode,
                        .user = SideOf(*user, state.GetTotalScoreToUser()),
                        .opponent = SideOf(*opponent, state.GetTotalScoreToOpponent()),
                        .inning = state.m_iInningCount,
                        .startingInning = state.m_iInningBegin,
                        .isTopHalf = state.IsTopInning(),
                        .isPitcherLeftHanded = pitcher ? std::optional(pitcher->IsLeftHand()) : std::nullopt};
}

}  // namespace

void OnEngineStarted() {
    Runtime::Current().Service<RunningMatch::Source>().read = ReadMatch;
    Platform::Analytics::CustomEvent("SetLineup");
}

void OnPvPGameEnd() {
    const auto& login = Single::Login()->m_ConnectAck;
    if (!login || !login->user_info) return;
    const KXCoach& coach = *Single::Coach();
    const int swings = std::max(1, coach.m_iAutoSwingCount + coach.m_iControlSwingCount);
    const float share = static_cast<float>(coach.m_iAutoSwingCount) / static_cast<float>(swings);
    const char* style = share > AutoSwingShare  ? " AutoSwing "
                        : share > MixSwingShare ? " MixSwing "
                                                : " ControlSwing ";
    const int tier = ClientGameData::Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier();
    Platform::Analytics::SendEvent(style + std::to_string(tier));
    if (!KXPvPMgr::Instance()->IsRestart && login->user_info->TutorialProgress == FirstMatchProgress)
        Platform::Analytics::SendEvent("finish_first_match");
}

}  // namespace MatchReports
