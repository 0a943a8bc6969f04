#pragma once
// What the pickers of patches and regions share: items on pages, and a frame on the chosen one.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class DotScrollView;

class PagedPicker : public ScreenPart {
public:
    Ref<DotScrollView> m_DotScrollView;
    Ref<SceneObject> m_SelectFrame;
    FIELDS_AFTER(ScreenPart, m_DotScrollView, m_SelectFrame)

    // Shows that many items, none of them chosen; those of the last call are used again.
    std::vector<SceneObject*> ShowItems(size_t count);
    void Select(SceneObject& item);  // and turns to its page
    template<class Item> Item* Selected() const { return m_selected ? m_selected->Get<Item>() : nullptr; }

private:
    std::vector<SceneObject*> m_items;  // they end with the picker
    Ref<SceneObject> m_selected;
};
