#include "Script/UI/Leagues/RankerView.h"

#include "Script/Data/Tables/ClubTables.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/StateLooks.h"

using namespace LeagueUI;
using namespace Tcp::Session::Game;

void RankerView::OpenProfile(int64_t accountIdx, Component& opener) {
    if (ServerInfo::Instance()->IsThatMe(accountIdx))
        return KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_Me();
    if (ServerInfo::IsWaiting()) return;
    OpponentInfo request;
    request.opponent_idx = accountIdx;
    const auto show = [accountIdx, &opener](const OpponentInfoAck& answer) {
        if (opener.Active()) KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_User(answer, accountIdx);
    };
    ServerInfo::C2S_SendSession(request, {.owner = &opener, .show = show});
}

void RankerView::Set(const Entry& entry) {
    Icon_Pic->Set(entry.equip_icon_idn, entry.equip_frame_idn, entry.facebook_platform_id, entry.is_moderate_image);
    m_PlayerNickName->Set(entry.is_buy_pass, entry.nickname, static_cast<int>(entry.PrevRank()), false);

    const auto* league = TableOf<ClubLeagueTable>().Get_LeagueByPoint(entry.clubleague_trophy);
    ShowClub(league && entry.club_logo != PacketData::eClubLogo::None);
    if (!Go_Club->ActiveSelf()) return;
    m_ClubLogo->Set(entry.club_logo, league->League, league->Tire);
    m_ClubName->Set(entry.club_name, league->League);
}

void RankerView::ShowClub(bool shown) const {
    Go_Club->SetActive(shown);
    SetLookIfAny(Object(), shown ? "InClub" : "Alone");
}

void RankerView::SetChampion(const Entry& entry) {
    Set(entry);
    m_PlayerNickName->Set(entry.is_buy_pass, entry.nickname, 1, true);
}

void RankerView::SetNoChampion() {
    constexpr int DefaultFrame = 10001;
    ShowClub(false);
    Icon_Pic->SetFrameIDN(DefaultFrame);
    Icon_Pic->SetDefault();
    m_PlayerNickName->Set(false, "ViveDivuVexor", 1, true);
}

DESCRIBE(RankerView)
