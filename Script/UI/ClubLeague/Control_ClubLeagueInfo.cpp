#include "Script/UI/ClubLeague/Control_ClubLeagueInfo.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/Control_ClubStadiumBase.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Widgets/OptionalParts.h"

void Control_ClubLeagueInfo::Set(const StaticData::sd_ClubLeague& league) {
    mClubLeagueData = &league;
    ClubTrophy->Set(league.League, league.Tire);
    Write(Label_LeaguePoint, league.CutLine);
    Write(Label_LeagueName, KFSLocalization::GetClubLeagueName(league));
    Go_OwnLeague->SetActive(&league == &ClubUI::OwnLeague());
}

void Control_ClubLeagueInfo::OnLate() {
    constexpr float Margin = 20;
    const bool isNear = std::abs(BG_Widget->GetPanel()->Outside(*BG_Widget).x) <= Margin;
    if (!isNear) Empty();
    else if (mClubLeagueData && !mStadum) Fill();
}

void Control_ClubLeagueInfo::Fill() {
    mStadum = Control_ClubStadiumBase::Get(mClubLeagueData->League, mClubLeagueData->Tire, *Parent_Stadium);
    mList_LeagueReward = Control_ClubLeagueReward::TakeRows(*Grid_LeagueReward, mClubLeagueData->ClubLeagueUIDN);
    Animation->Play("ComeIn");
}

void Control_ClubLeagueInfo::Empty() {
    Control_ClubLeagueReward::ReturnRows(mList_LeagueReward);
    Control_ClubStadiumBase::Return(mStadum);
}

DESCRIBE(Control_ClubLeagueInfo)
