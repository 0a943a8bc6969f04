#pragma once
// An emoji with its sender's name beside it: the player's own at the right, others' at the left.
#include "Script/UI/Club/ClubChatListItem_Base.h"

class EmojiCard;

class ClubChatListItem_Emoji : public ClubChatListItem_Base {
public:
    Ref<PlayerNickName> m_NickNameEmoji;
    Ref<SceneObject> m_ParentEmojiCard;
    FIELDS_AFTER(ClubChatListItem_Base, m_NickNameEmoji, m_ParentEmojiCard)

    void Refresh() override;
    void PlayEmoji();  // with its sound

private:
    Ref<EmojiCard> mUsedEmojiCard;
    std::shared_ptr<Tcp::Club::ChatBase> m_onCard;  // the entry whose emoji the card shows
};
