#pragma once

// Table rows that give items in numbered columns.

#include "Script/Game.h"

namespace PacketData {

// One reward item as text; the id may be "None".
struct pd_ProvideItem : Record {
    pe_ItemType itemType{};
    std::string itemIDN, itemCount;
    FIELDS(itemType, itemIDN, itemCount)
};

// One group of reward items, an amount for each id.
struct ProvideItem : Record {
    pe_ItemType itemType{};
    std::vector<std::string> itemIDNs;
    std::vector<int32_t> itemCounts;
    FIELDS(itemType, itemIDNs, itemCounts)
};

struct IProvideItem : Record {
    // Names of the columns; "{0}" stands for the group, counted from 1.
    virtual std::string GetFiledName_Type() const = 0;
    virtual std::string GetFiledName_Idn() const = 0;
    virtual std::string GetFiledName_Count() const = 0;
    virtual int32_t GetTypeCount() const = 0;  // of groups
};

struct AProvideItem : IProvideItem {
    std::vector<std::shared_ptr<pd_ProvideItem>> ProvideItemList;
    std::vector<std::shared_ptr<ProvideItem>> ProvideItems;  // made from the columns by SetProvideItemList
    FIELDS()
    MORE_FIELDS(ProvideItemList, ProvideItems)

    pe_ItemType GetType(int32_t group) const;
    std::string GetItemIdn(int32_t group) const;
    std::string GetItemCount(int32_t group) const;

    // After loading. A group with a damaged amount is reported and left out.
    void SetProvideItemList();
    std::vector<std::shared_ptr<pd_ProvideItem>> Create_pd_ProvideItemList() const;

    // "None", "7", "[1,2]" or a JSON array of texts.
    static std::vector<std::string> Restructure(std::string_view text);

private:
    const Field* Column(const std::string& pattern, int32_t group) const;

public:
    // Not called by the game itself.
    std::shared_ptr<pd_ProvideItem> Create_pd_ProvideItem() const;
};

}  // namespace PacketData
