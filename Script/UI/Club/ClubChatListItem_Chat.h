#pragma once
// A line of chat in a bubble as large as its text: the player's own at the right, others' at the left.
#include "Script/UI/Club/ClubChatListItem_Base.h"

namespace engine {
class Label;
class Strip;
class Widget;
}  // namespace engine

class ClubChatListItem_Chat : public ClubChatListItem_Base {
public:
    Ref<Widget> m_SpriteBack;
    Ref<Strip> m_Heading;  // holds the next two
    Ref<PlayerNickName> m_NickNameChat;
    Ref<Label> m_LabelRole, m_LabelChat;
    FIELDS_AFTER(ClubChatListItem_Base, m_SpriteBack, m_Heading, m_NickNameChat, m_LabelRole, m_LabelChat)

    void Refresh() override;
    void OnFrame() override;

private:
    float m_shownFor = 0;  // seconds, with this age
};
