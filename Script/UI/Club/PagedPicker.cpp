/*
 * Keeps a pool of item objects that grows to the largest count asked for; a smaller count switches
 * the surplus off instead of destroying it.
 */
#include "Script/UI/Club/PagedPicker.h"

#include "Script/UI/Widgets/DotScrollView.h"
#include "engine/scene/Template.h"

std::vector<SceneObject*> PagedPicker::ShowItems(size_t count) {
    m_selected = nullptr;
    m_SelectFrame->SetActive(false);
    while (m_items.size() < count) m_items.push_back(Instantiate(*m_DotScrollView->m_PrefabItem, &Object()));
    for (size_t i = 0; i < m_items.size(); ++i) m_items[i]->SetActive(i < count);
    std::vector<SceneObject*> shown = m_items;
    shown.resize(count);
    // The callback holds its own copy of the list, so it stays valid after this call returns.
    m_DotScrollView->OnGetItemList = [shown] { return shown; };
    m_DotScrollView->Repostion();
    return shown;
}

void PagedPicker::Select(SceneObject& item) {
    m_selected = &item;
    m_SelectFrame->SetActive(false);  // it takes the item's size when it is enabled
    m_SelectFrame->SetParent(&item, false);
    m_SelectFrame->SetActive(true);
    // With 4 columns and 2 rows, the item at index 9 is on page 9 / 8 = 1, the second.
    const auto index = static_cast<int>(std::ranges::find(m_items, &item) - m_items.begin());
    m_DotScrollView->ShowPage(index / (m_DotScrollView->columns * m_DotScrollView->rows));
}

DESCRIBE(PagedPicker)
