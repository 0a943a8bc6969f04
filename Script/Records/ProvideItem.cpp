#include "Script/Records/ProvideItem.h"

#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_ProvideItem)
DESCRIBE(PacketData::ProvideItem)
DESCRIBE(PacketData::AProvideItem)

namespace PacketData {

namespace {

constexpr std::string_view NoItem = "None";

// The texts of a JSON array of texts.
std::vector<std::string> QuotedTexts(std::string_view text) {
    std::vector<std::string> texts;
    bool inside = false;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '"') {
            inside = !inside;
            if (inside) texts.emplace_back();
        } else if (inside) {
            if (text[i] == '\\' && i + 1 < text.size()) ++i;
            texts.back() += text[i];
        }
    }
    return texts;
}

}  // namespace

const Field* AProvideItem::Column(const std::string& pattern, int32_t group) const {
    const TypeInfo* type = TypeOf(*this);
    return type ? type->FieldNamed(Replace(pattern, "{0}", std::to_string(group))) : nullptr;
}

pe_ItemType AProvideItem::GetType(int32_t group) const {
    const Field* column = Column(GetFiledName_Type(), group);
    return column && column->type->kind == Kind::Enum ? *static_cast<const pe_ItemType*>(column->At(this))
                                                      : pe_ItemType::None;
}

std::string AProvideItem::GetItemIdn(int32_t group) const {
    const Field* column = Column(GetFiledName_Idn(), group);
    return column && column->type->kind == Kind::Text ? *static_cast<const std::string*>(column->At(this))
                                                      : std::string();
}

std::string AProvideItem::GetItemCount(int32_t group) const {
    const Field* column = Column(GetFiledName_Count(), group);
    if (!column) return {};
    if (column->type->kind == Kind::Int32) return std::to_string(*static_cast<const int32_t*>(column->At(this)));
    return column->type->kind == Kind::Text ? *static_cast<const std::string*>(column->At(this)) : std::string();
}

void AProvideItem::SetProvideItemList() {
    ProvideItems.clear();
    for (int32_t group = 1; group <= GetTypeCount(); ++group) {
        pe_ItemType type = GetType(group);
        if (type == pe_ItemType::None) continue;
        auto item = std::make_shared<ProvideItem>();
        item->itemType = type;
        const Field* count = Column(GetFiledName_Count(), group);
        if (count && count->type->kind == Kind::Text) {
            item->itemIDNs = Restructure(GetItemIdn(group));
        } else {
            item->itemIDNs = {GetItemIdn(group)};  // one item, its amount a number
        }
        bool isValid = true;
        for (const std::string& amount : Restructure(GetItemCount(group))) {
            auto number = ReadInt(amount);
            if (!number) {
                LogError(
                    Format("{0}: the amount \"{1}\" of item {2} is no number", TypeOf(*this)->name, amount, group));
                isValid = false;
                break;
            }
            item->itemCounts.push_back(static_cast<int32_t>(*number));
        }
        if (isValid) ProvideItems.push_back(std::move(item));
    }
}

std::vector<std::shared_ptr<pd_ProvideItem>> AProvideItem::Create_pd_ProvideItemList() const {
    std::vector<std::shared_ptr<pd_ProvideItem>> list;
    for (int32_t group = 1; group <= GetTypeCount(); ++group) {
        if (GetType(group) == pe_ItemType::None) continue;
        std::vector<std::string> ids = Restructure(GetItemIdn(group)), amounts = Restructure(GetItemCount(group));
        for (size_t i = 0; i < amounts.size(); ++i) {
            auto item = std::make_shared<pd_ProvideItem>();
            item->itemType = GetType(group);
            item->itemIDN = i < ids.size() ? ids[i] : std::string(NoItem);
            item->itemCount = amounts[i];
            list.push_back(std::move(item));
        }
    }
    return list;
}

std::shared_ptr<pd_ProvideItem> AProvideItem::Create_pd_ProvideItem() const {
    auto list = Create_pd_ProvideItemList();
    return list.empty() ? nullptr : list.front();
}

std::vector<std::string> AProvideItem::Restructure(std::string_view text) {
    if (text.empty() || text == NoItem) return {};
    if (text.starts_with("[\"")) return QuotedTexts(text);
    if (!text.starts_with('[')) return {std::string(text)};
    size_t begin = text.find_first_not_of("[]"), end = text.find_last_not_of("[]");
    if (begin == std::string_view::npos) return {""};
    std::vector<std::string> parts;
    for (std::string_view part : Split(text.substr(begin, end - begin + 1), ',')) parts.emplace_back(part);
    return parts;
}

}  // namespace PacketData
