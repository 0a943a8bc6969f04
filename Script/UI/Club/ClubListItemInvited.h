#pragma once
// A club that has invited the player, with the buttons that accept and deny.
#include "Script/UI/Club/ClubRow.h"

class ClubListItemInvited : public ClubRow {
public:
    enum class eEvent { None = 0, Select, Accept, Deny };
    using Action = Callback<ClubListItemInvited&, eEvent>;

    Ref<Label> m_LabelTime;  // the invitation's age
    FIELDS_AFTER(ClubRow, m_LabelTime)
    METHODS(OnClick_Item, OnClick_Accept, OnClick_Deny)

    void Set(std::shared_ptr<PacketData::pd_Club> club, Action onClick);
    void OnClick_Item() { ActionOnClick(*this, eEvent::Select); }
    void OnClick_Accept() { ActionOnClick(*this, eEvent::Accept); }
    void OnClick_Deny() { ActionOnClick(*this, eEvent::Deny); }

private:
    Action ActionOnClick;
};
