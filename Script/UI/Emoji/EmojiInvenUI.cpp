#include "Script/UI/Emoji/EmojiInvenUI.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/Single.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Emoji/EmojiCard.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"

namespace {

PlayerPrefsInfo::NewItem& Unseen() { return ServerInfo::Instance()->NewItem(); }

}  // namespace

void EmojiInvenUI::Focus(bool isNew) {
    EmojiScreen::Focus(isNew);
    if (!isNew) return;
    Set();
    m_emojiGrid->ScrollToStart();
}

void EmojiInvenUI::ShowCollection(std::vector<int> ids) {
    const auto isNew = [](int id) { return std::ranges::count(Unseen().ListEmoji, id) > 0; };
    std::ranges::sort(ids, std::greater(), [&](int id) { return std::tuple(IsOwned(id), isNew(id), id); });
    const auto& emojis = TableOf<EmojiTable>().Data();
    const auto owned = std::ranges::count_if(emojis, [](const auto& row) { return IsOwned(row.first); });
    m_collected->SetText(Format(KFSLocalization::Get("Emoji_Collected"), owned, emojis.Size()));
    Widget& list = *m_emojiGrid->Object().Get<Widget>();
    list.Stretch();
    Grid& grid = *m_emojiGrid->items->Object().Get<Grid>();
    grid.maxPerLine = list.Width() / ToInt(grid.cellWidth);  // more on a wide screen
    m_emojiGrid->Fill<EmojiCard>(ids.size(), [&](EmojiCard& card, size_t i) {
        Fill(card, ids[i]);
        card.SetActive_New(isNew(ids[i]));
    });
}

void EmojiInvenUI::OnEmojiCardClick(EmojiCard& card) {
    if (std::erase(Unseen().ListEmoji, card.IDN()) > 0) PlayerPrefsInfo::SetInfoByAccout(Unseen());
    card.SetActive_New(false);
    EmojiScreen::OnEmojiCardClick(card);
}

DESCRIBE(EmojiInvenUI)
SCREEN(EmojiInvenUI)
