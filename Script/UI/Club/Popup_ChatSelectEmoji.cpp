#include "Script/UI/Club/Popup_ChatSelectEmoji.h"

#include "Script/Data/Tables/SocialTables.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Emoji/EmojiCard.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "engine/ui/Widget.h"

Answer<int> Popup_ChatSelectEmoji::Show() {
    std::vector<const StaticData::sd_EmojiData*> owned;
    for (int id : ClientGameData::Require(ServerInfo::Instance()->m_ConnectAck->emoji_info).emoji_idns)
        if (const auto* emoji = TableOf<EmojiTable>().Get_EmojiInfo(id)) owned.push_back(emoji);
    constexpr size_t PerRow = 6;
    constexpr int OneRow = 266, MoreRows = 336;  // the sheet's height; more rows scroll
    sheet->SetHeight(owned.size() > PerRow ? MoreRows : OneRow);
    m_Emojis->Fill<Widget>(owned.size(), [&](Widget& cell, size_t index) {
        auto* card = cell.Object().GetDown<EmojiCard>();
        if (!card) card = Control_Base::Get<EmojiCard>(&cell.Object());
        card->Set(owned[index], false, Call<&Popup_ChatSelectEmoji::OnSelect_Emoji>(this));
    });
    return NewAnswer();
}

void Popup_ChatSelectEmoji::OnSelect_Emoji(EmojiCard& card) { Finish(card.IDN()); }

DESCRIBE(Popup_ChatSelectEmoji)
SCREEN(Popup_ChatSelectEmoji, [](Popup_ChatSelectEmoji& popup) { popup.Show(); })
