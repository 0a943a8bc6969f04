#pragma once
// A recommended or found club.
#include "Script/UI/Club/ClubRow.h"

class ClubListItem : public ClubRow {
public:
    Ref<SceneObject> m_GoSelected, m_GoRequested;
    FIELDS_AFTER(ClubRow, m_GoSelected, m_GoRequested)
    METHODS(OnClick_Item)

    void Set(std::shared_ptr<PacketData::pd_Club> club, Callback<ClubListItem&> onClick, bool selected);
    void OnClick_Item() { Callback{OnClickItem}(*this); }  // a copy: the handler fills the row anew

private:
    Callback<ClubListItem&> OnClickItem;
};
