#pragma once
// The wardrobe: every uniform on offer, to be tried on, worn or bought.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Uniforms/UniformInvenItem.h"
#include "Script/UI/Uniforms/Uniform_BaseUI.h"

class ListBox;

class UniformInvenUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/UniformInven/UniformInven", .IsCheckBackKey = true};
    using ItemData = UniformInvenItem::ItemData;

    static Uniform_BaseUI::eButtonState ButtonOf(const ItemData& item, bool holdsPass);

    const std::vector<ItemData>& Items() const { return m_items; }  // in the order of the shelf
    void OnSelectUniform(int id);

    void OnCreate() override;
    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<Uniform_BaseUI> UniformBase;
    Ref<ListBox> m_shelf;
    FIELDS(UniformBase, m_shelf)

private:
    void Update_List();
    void ShowShelf();
    void ShowSelected();
    ItemData* Find(int id);
    void OnBuy();
    void OnBought(int id);
    void OnEquip(int id);
    void Celebrate(int id);

    std::vector<ItemData> m_items;
    int mSelectUniformID = 0;  // its id; it outlasts another screen's visit
};
