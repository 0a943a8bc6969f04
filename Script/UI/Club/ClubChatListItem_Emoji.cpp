#include "Script/UI/Club/ClubChatListItem_Emoji.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/UI/Emoji/EmojiCard.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/StateLooks.h"

void ClubChatListItem_Emoji::Refresh() {
    constexpr int FirstEmoji = 1;  // stands for one that this version's table lacks
    Object().Get<StateLooks>()->Set(m_IsMe ? "Own" : "Normal");
    m_ParentEmojiCard->SetSibling(m_IsMe ? 1 : 0);
    ShowSender(*m_NickNameEmoji, OwnName::AsMe);
    if (std::exchange(m_onCard, mInfo) == mInfo) return;  // filling the card again would end its hop

    auto& table = TableOf<EmojiTable>();
    const auto* emoji = table.Get_EmojiInfo(GetInfo<Tcp::Club::Emoji>()->EmojiID);
    if (!mUsedEmojiCard) mUsedEmojiCard = Control_Base::Get<EmojiCard>(m_ParentEmojiCard);
    mUsedEmojiCard->Set(emoji ? emoji : table.Get_EmojiInfo(FirstEmoji), false, eDirection::None, true);
}

void ClubChatListItem_Emoji::PlayEmoji() { mUsedEmojiCard->PlayEmojiAni(true); }

DESCRIBE(ClubChatListItem_Emoji)
