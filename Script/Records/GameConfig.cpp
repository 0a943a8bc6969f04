#include "Script/Records/GameConfig.h"

#include <utility>

#include "Script/Records/Account.h"
#include "Script/Records/ServerTime.h"

namespace {

// What stands in the table's last column in place of a text.
constexpr std::nullopt_t Required = std::nullopt;
constexpr std::string_view CurrentTime = "now";

using Fallback = std::optional<std::string_view>;

std::string TextOf(std::string_view fallback) {
    return fallback == CurrentTime ? ServerTime().ToIso() : std::string(fallback);
}

std::string MissingText(const std::string& name) { return "Can't find " + name + " in GameConfig"; }

template<class T> std::optional<T> Convert(std::string_view text) {
    if constexpr (std::is_same_v<T, std::string>) {
        return std::string(text);
    } else if constexpr (std::is_same_v<T, DateTime>) {
        return DateTime::Parse(text);
    } else if constexpr (std::is_same_v<T, bool>) {
        if (SameIgnoringCase(Trim(text), "True")) return true;
        return SameIgnoringCase(Trim(text), "False") ? std::optional(false) : std::nullopt;
    } else if constexpr (std::is_enum_v<T>) {
        const auto number = Convert<int32_t>(text);
        return number ? static_cast<T>(*number) : ValueOf<T>(Trim(text));
    } else {
        const auto number = ReadInt(text);
        return number && std::in_range<T>(*number) ? std::optional(static_cast<T>(*number)) : std::nullopt;
    }
}

template<class T> T Read(const std::string& name, Fallback fallback, std::string_view typeName) {
    const std::string text = fallback ? GameConfig::Value(name, TextOf(*fallback)) : GameConfig::Value(name);
    if (auto value = Convert<T>(text)) return *value;
    throw std::invalid_argument(Format("Can't convert {0}:{1} to {2}", name, text, typeName));
}

}  // namespace

#define SETTING(Type, Reader, name, fallback)                                                                          \
    Type GameConfig::Reader() { return Read<Type>(name, fallback, #Type); }
#include "Script/Records/GameSettings.inc"
#undef SETTING

PacketData::pd_Goods GameConfig::QuestSlotAddPriceInfo() {
    PacketData::pd_Goods price;
    price.goods_idn = QuestSlotAddPriceType();
    price.goods_value = QuestSlotAddPriceValue();
    return price;
}

void GameConfig::SetData(Settings data) {
    Instance().Data = std::move(data);
    Instance().m_isInit = true;
}

void GameConfig::SetData(const Records& records) {
    Settings data;
    for (const auto& record : records)
        if (!data.Add(record->name, record->value))
            throw std::invalid_argument(record->name + " stands twice in GameConfig");
    SetData(std::move(data));
}

void GameConfig::SetValue(const std::string& name, std::string text) {
    std::string* found = Instance().Data.Find(name);
    if (!found) throw std::invalid_argument(MissingText(name));
    *found = std::move(text);
}

std::string GameConfig::Value(const std::string& name) {
    const std::string* found = Instance().Data.Find(name);
    if (!found) throw std::invalid_argument(MissingText(name));
    return *found;
}

std::string GameConfig::Value(const std::string& name, std::string fallback) {
    if (const std::string* found = Instance().Data.Find(name)) return *found;
    LogError(MissingText(name));
    return Instance().Data[name] = std::move(fallback);
}

GameConfig::Settings GameConfig::Defaults() {
    Settings defaults;
    auto add = [&](const std::string& name, Fallback fallback) {
        if (fallback) defaults[name] = TextOf(*fallback);
    };
#define SETTING(Type, Reader, name, fallback) add(name, fallback);
#include "Script/Records/GameSettings.inc"
#undef SETTING
    return defaults;
}

GameConfig::Records GameConfig::ToRecords() {
    Records records;
    for (const auto& [name, value] : Instance().Data) {
        records.push_back(std::make_shared<PacketData::pd_GameConfigData>());
        records.back()->name = name;
        records.back()->value = value;
    }
    return records;
}
