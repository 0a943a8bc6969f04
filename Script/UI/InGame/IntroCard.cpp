#include "Script/UI/InGame/IntroCard.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/KXUtil.h"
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
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Sprite.h"

DESCRIBE(IntroCard)

using ClientGameData::GameDataManager;

void IntroCard::Set(const KXTeam& team) {
    MatchFacts::SetName(nickName, team);
    MatchFacts::SetPatch(picture, team);
    for (const Component* ofAccount : std::initializer_list<const Component*>{frame, logo})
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
        SetAccount(login->user_info->UseThumbIDN, login->user_info->UseFrameIDN,
                   own->IsJoin() ? own->m_ClubInfo.get() : nullptr);
        const auto* season = GameDataManager::GetData<ClientGameData::SeasonInfo>()->MatchInfo();
        if (season) Write(points, Format("{0:n0}", season->elo_point));
        if (points) Show(points->Object().Parent(), season != nullptr);
    } else if (record) {
        SetAccount(record->thumb_idn, record->frame_idn, record->club_info.get());
    }
}

void IntroCard::SetAccount(int pictureId, int frameId, const PacketData::pd_ClubInfoBase* member) const {
    const auto* profiles = Single::TableData()->GetTable<ProfileTable>();
    if (const auto* chosen = profiles->Get_ProfileData(pictureId)) picture->sprite = chosen->ProfileName;
    if (const auto* chosen = profiles->Get_ProfileData(frameId)) {
        Show(&frame->Object(), true);
        KXUtil::Set_FrameSprite(chosen, frame);
    }
    const auto* league =
        member ? Single::TableData()->GetTable<ClubLeagueTable>()->Get_LeagueByPoint(member->clubleague_trophy)
               : nullptr;
    if (!league) return;
    Write(club, Harmless(member->name));
    Show(&logo->Object(), true);
    logo->Set(member->logo, league->League, league->Tire);
}
