#pragma once
// A notice in a club's feed: who has joined, left, or changed his role.
#include "Script/UI/Club/ClubChatListItem_Base.h"

class ComplexWidget;
namespace engine {
class Widget;
}

class ClubChatListItem_Noti : public ClubChatListItem_Base {
public:
    Ref<ComplexWidget> m_ComplexWidget;
    Ref<Widget> m_Pill;  // behind the line, and as wide
    FIELDS_AFTER(ClubChatListItem_Base, m_ComplexWidget, m_Pill)

    void Refresh() override;
};
