#include "Script/UI/Club/ClubListItemInvited.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Records/ServerTime.h"
#include "engine/ui/Label.h"

void ClubListItemInvited::Set(std::shared_ptr<PacketData::pd_Club> club, Action onClick) {
    ActionOnClick = std::move(onClick);
    const TimeSpan age = std::max(ServerTime() - club->dt, TimeSpan::Seconds(1));
    m_LabelTime->SetText(Format(KFSLocalization::Get("Club_Invited_Ago"), KXUtil::GetTimeSpanOne(age)));
    ShowClub(std::move(club));
}

DESCRIBE(ClubListItemInvited)
