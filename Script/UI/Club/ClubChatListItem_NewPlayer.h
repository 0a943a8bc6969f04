#pragma once
// Tells the club of a member's new card.
#include "Script/UI/Club/ClubChatListItem_Base.h"

class ClubChatListItem_NewPlayer : public ClubChatListItem_Base {
public:
    Ref<PlayerNickName> m_NickNameDonation;
    Ref<SceneObject> m_ParentCard;
    FIELDS_AFTER(ClubChatListItem_Base, m_NickNameDonation, m_ParentCard)

    void Refresh() override;
};
