#include "Script/UI/ClubLeague/ClubLeagueBus.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/UI/Club/PopupClubInfo.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/ClubLeagueRules.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Tween.h"

using namespace ClubUI;
using namespace PacketData;

void ClubLeagueBus::UpdateBus(std::shared_ptr<pd_ClubLeagueGroup> entry) {
    if (!entry) return UpateBusMe();
    mClubGroup = entry;
    const int rank = Extensions::Get_ClubGroupRank(League().List_LeagueGroupInfo, *entry);
    UpdateBus(entry->club_name, static_cast<eClubLogo>(entry->club_thumb), Standing{entry->win_count, rank});
}

void ClubLeagueBus::UpateBusMe() {
    mClubGroup = nullptr;
    UpdateBus(OwnClub().name, OwnClub().logo, std::nullopt);
}

void ClubLeagueBus::UpdateBus(std::string_view clubName, eClubLogo clubLogo, std::optional<Standing> standing) {
    const StaticData::sd_ClubLeague& league = OwnLeague();
    ClubInfo_ClubName->Set(clubName, league.League);
    ClubLogoUI->Set(clubLogo, league.League, league.Tire);
    GoBus->sprite = Format("ClubBus.{0}.{1}", heading, ClubLogoUI->m_logo->sprite);  // painted like the patch
    ButtonScale_ClubInfo->Object().Get<StateLooks>()->Set(standing ? "Ranked" : "Alone");
    if (!standing) return;
    Label_VictoryCount->SetText(Format("{0}", standing->wins));
    m_winsWord->SetText(KFSLocalization::Get(standing->wins == 1 ? "ClubLeague_Win" : "ClubLeague_Wins"));
    Sprite_Rank->sprite = ClubLeagueRules::RankSprite(standing->rank);
}

RoutineHandle ClubLeagueBus::ChangeState(eBusState busState, float delay) {
    if (std::exchange(m_BuState, busState) == busState) return {};
    StopRoutines();
    const bool isParked = busState == eBusState::Wait;
    GoBus->Object().SetActive(isParked);
    GoClubInfo->Object().SetActive(isParked);
    ButtonScale_ClubInfo->SetEnabled(isParked);
    if (busState == eBusState::ComeIn) return Start(Arrive(delay));
    for (Tween* drive : GoBus->Object().GetAll<Tween>()) drive->SetEnabled(false);
    GoBus->Place().SetLocalPosition({});
    GoBus->SetAlpha(1);
    GoClubInfo->Finish();
    return {};
}

Routine<> ClubLeagueBus::Arrive(float delay) {
    constexpr std::string_view SignClip = "ClubLeagueInfo_ComeIn";
    if (delay > 0) co_await Seconds(delay);
    auto& way = *GoBus->Object().Get<TweenPosition>();
    way.from = {comesFrom.x, comesFrom.y, 0};
    GoBus->Object().SetActive(true);
    for (Tween* drive : GoBus->Object().GetAll<Tween>()) {
        drive->Reset();
        drive->PlayForward();
    }
    co_await Seconds(way.duration);
    GoClubInfo->Object().SetActive(true);
    GoClubInfo->Play(SignClip);
    co_await Seconds(GoClubInfo->Length(SignClip));
    ButtonScale_ClubInfo->SetEnabled(true);
}

void ClubLeagueBus::OnClick_Club() {
    if (!ServerInfo::IsWaiting()) League().Set_ClubLeagueRanking(Call<&ClubLeagueBus::OpenCard>(this));
}

void ClubLeagueBus::OpenCard() {
    if (!Active()) return;
    const int64_t clubIdx = mClubGroup ? mClubGroup->club_idx : OwnClub().club_idx;
    const auto listed =
        ClientGameData::FindRecord(League().List_ClubLeagueRanking, &pd_ClubLeagueRanking::club_idx, clubIdx);
    OpenClubCard(*this, clubIdx, listed ? listed->now_rank : PopupClubInfo::Unlisted);
}

DESCRIBE(ClubLeagueBus)
