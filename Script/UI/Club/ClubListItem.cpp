#include "Script/UI/Club/ClubListItem.h"

#include "Script/UI/Club/ClubAccess.h"

void ClubListItem::Set(std::shared_ptr<PacketData::pd_Club> club, Callback<ClubListItem&> onClick, bool selected) {
    OnClickItem = std::move(onClick);
    m_GoSelected->SetActive(selected);
    m_GoRequested->SetActive(ClubUI::HasAskedToJoin(club->club_idx));
    ShowClub(std::move(club));
}

DESCRIBE(ClubListItem)
