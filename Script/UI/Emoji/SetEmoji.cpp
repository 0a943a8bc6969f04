#include "Script/UI/Emoji/SetEmoji.h"

#include "Script/UI/Emoji/EmojiCard.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/DotScrollView.h"
#include "engine/scene/Template.h"

void SetEmoji::Focus(bool isNew) {
    EmojiScreen::Focus(isNew);
    m_confirm->SetEnabled(false);
}

void SetEmoji::ShowCollection(std::vector<int> ids) {
    std::ranges::sort(ids, {}, [](int id) { return std::pair(!IsOwned(id), std::to_string(id)); });
    while (m_lstEmojiCard.size() < ids.size())
        m_lstEmojiCard.emplace_back(Instantiate(Load<Template>(EmojiCard::Path), m_collection)->Get<EmojiCard>());
    std::vector<SceneObject*> shown;
    for (size_t i = 0; i < m_lstEmojiCard.size(); ++i) {
        m_lstEmojiCard[i]->Object().SetActive(i < ids.size());
        if (i >= ids.size()) continue;
        Fill(*m_lstEmojiCard[i], ids[i]);
        shown.push_back(&m_lstEmojiCard[i]->Object());
    }
    m_pages->OnGetItemList = [shown] { return shown; };
    m_pages->Repostion();
}

void SetEmoji::OnEquipped() { m_confirm->SetEnabled(true); }

void SetEmoji::OnConfirm() {
    m_confirm->SetEnabled(false);
    Send();
}

DESCRIBE(SetEmoji)
SCREEN(SetEmoji, [](SetEmoji& screen) { screen.Set(); })
