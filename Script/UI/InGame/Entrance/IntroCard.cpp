#include "Script/UI/InGame/Entrance/IntroCard.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Teams.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Sprite.h"

using ClientGameData::GameDataManager;
using ClientGameData::Model;

void IntroCard::Set(const KXTeam& team) {
    MatchFacts::SetName(nickName, team);
    MatchFacts::SetPatch(picture, team);
    Show(&picture->Object(), true);
    for (const Component* ofAccount : std::initializer_list<const Component*>{icon, logo})
        Show(&ofAccount->Object(), false);
    Write(club, "");
    if (points) Show(points->Object().Parent(), false);

    const auto& login = Single::Login()->m_ConnectAck;
    const auto& record = team.Info()->m_pd_TeamInfo;
    if (MatchFacts::ClubOf(team)) {
        const bool isPlayer = MatchFacts::IsUser(team) && MatchKinds::Current() != MatchKinds::Watched;
        Write(club, KFSLocalization::Get(isPlayer ? "Ingame_Result_You" : "Ingame_Result_Computer"));
    } else if (MatchFacts::IsUser(team) && login && login->user_info) {
        const auto* own = GameDataManager::GetData<ClientGameData::ClubGroup>();
        SetAccount(own->IsJoin() ? own->m_ClubInfo.get() : nullptr);
        icon->Set_Me();
        const auto* season = Model<ClientGameData::SeasonInfo>().MatchInfo();
        if (season) Write(points, Format("{0:n0}", season->elo_point));
        if (points) Show(points->Object().Parent(), season != nullptr);
    } else if (record) {
        SetAccount(record->club_info.get());
        icon->Set(record->thumb_idn, record->frame_idn, record->facebook_platform_id, record->is_moderate_image);
    }
}

void IntroCard::SetAccount(const PacketData::pd_ClubInfoBase* member) const {
    Show(&picture->Object(), false);
    Show(&icon->Object(), true);
    const auto* league = member ? TableOf<ClubLeagueTable>().Get_LeagueByPoint(member->clubleague_trophy) : nullptr;
    if (!league) return;
    Write(club, Harmless(member->name));
    Show(&logo->Object(), true);
    logo->Set(member->logo, league->League, league->Tire);
}

DESCRIBE(IntroCard)
