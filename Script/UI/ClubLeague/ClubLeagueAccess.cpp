#include "Script/UI/ClubLeague/ClubLeagueAccess.h"

#include "Script/Network/Messages/Clubs.h"
#include "Script/UI/Club/PopupClubInfo.h"
#include "engine/ui/Button.h"

namespace Game = Tcp::Session::Game;

namespace ClubUI {

int OwnGroupRank() { return Extensions::Get_ClubGroupRank(League().List_LeagueGroupInfo, OwnClub().club_idx); }

std::shared_ptr<PacketData::pd_ClubLeagueReward> PendingReward() {
    return League().IsReward() ? League().m_LeagueReward : nullptr;
}

void OpenClubCard(Tracked& opener, int64_t clubIdx, int rank) {
    Game::ClubInfoRequest request;
    request.club_idx = clubIdx;
    const auto show = [rank](const Game::ClubInfoRequestAck& answer) {
        if (!answer.club_info) return ShowToast(eString::Club_League_Result_Rank_List_Notice_Disband);
        KXUIManager::Instance()->OpenUI<PopupClubInfo>()->Show(*answer.club_info, answer.club_stats.get(), rank);
    };
    ServerInfo::C2S_SendSession(request, {.owner = &opener, .show = show});
}

Routine<> Wait_OpenInfo(Ref<Button> button, Ref<SceneObject> info) {
    button->SetEnabled(false);
    info->SetActive(true);
    while (info && info->ActiveInTree()) co_await NextFrame();
    if (info) info->SetActive(false);  // its screen may have been hidden instead
    if (button) button->SetEnabled(true);
}

}  // namespace ClubUI
