#include "Script/Platform/Analytics/PellarkRecord.h"

#include "Script/Platform/Analytics/PellarkDefaults.h"
#include "Script/Platform/PlatformSettings.h"

namespace Quillbar::PellarkEvents {

namespace {

JsonValue Converted(const JsonValue& value, PellarkRecord::eType type) {
    using enum PellarkRecord::eType;
    switch (type) {
    case Text: return value.IsNone() ? value : value.Text();
    case Flag: return value.Flag();
    case Int32: return static_cast<int32_t>(value.Int());
    case Int64: return value.Int();
    case Double: return value.Number();
    case Date: return DateText(value.Date(), "yyyy-MM-dd");
    case List: return value.IsList() ? value : JsonValue::List();
    }
    return value;
}

void Warn(const std::string& line) { Pellark::Instance().Logger.Warning(line); }

}  // namespace

PellarkRecord::PellarkRecord(std::string_view record) {
    const auto layout = std::ranges::find(Layouts(), record, &Layout::record);
    if (layout == Layouts().end()) throw std::invalid_argument(Format("There is no analytics record {0}", record));
    m_layout = &*layout;
    m_values.resize(layout->properties.size());
}

PellarkRecord& PellarkRecord::Set(std::string_view property, const JsonValue& value) {
    const size_t bit = BitOf(property);
    if (m_values[bit]) Warn(Format("Field '{0}' was already set, overwriting", property));
    m_values[bit].emplace(Converted(value, m_layout->properties[bit].type));
    return *this;
}

std::string PellarkRecord::Serialize() const {
    std::vector<std::string> members;
    for (size_t bit = 0; bit < m_values.size(); ++bit)
        if (m_values[bit])
            members.push_back(JsonText(m_layout->properties[bit].key) + ":" +
                              m_values[bit]->Json(JsonValue::Letters::Ascii));
    return Join(members, ",");
}

void PellarkRecord::Queue() const {
    Fill(*this, [](std::string_view event, const std::string& json) { Pellark::Instance().Queue(event, json); });
}

bool PellarkRecord::MaybeQueue(uint32_t queuePercentage) const {
    if (!Pellark::ShouldQueue(queuePercentage)) return false;
    Queue();
    return true;
}

void PellarkRecord::TransmitWithResponse(Pellark::TransmitResponseCallback callback) const {
    Fill(*this, [callback](std::string_view event, const std::string& json) {
        Pellark::Instance().TransmitWithResponse(event, json, callback);
    });
}

size_t PellarkRecord::BitOf(std::string_view property) const {
    const auto found = std::ranges::find(m_layout->properties, property, &Property::name);
    if (found == m_layout->properties.end())
        throw std::invalid_argument(Format("{0} has no property {1}", m_layout->record, property));
    return static_cast<size_t>(found - m_layout->properties.begin());
}

void PellarkRecord::Fill(PellarkRecord record, const Send& send) {
    bool mustWait = false;
    for (const Property& property : record.m_layout->properties) {
        if ((property.need != eNeed::Supplied && property.need != eNeed::Awaited) || record.IsSet(property.name))
            continue;
        record.Set(property.name, PellarkDefaults::ValueOf(property.name));
        mustWait |= property.need == eNeed::Awaited;
    }
    if (mustWait) return Runtime::Current().Post([record, send] { Fill(record, send); });
    record.Validate();
    send(record.m_layout->event, "{" + record.Serialize() + "}");
}

void PellarkRecord::Validate() const {
    for (size_t bit = 0; bit < m_values.size(); ++bit) {
        const Property& property = m_layout->properties[bit];
        if (property.need == eNeed::Required && !m_values[bit])
            Warn(Format("Field '{0}' is required but wasn't set", property.name));
        if (property.longest > 0 && m_values[bit] && Length16(m_values[bit]->Text()) > property.longest)
            Warn(Format("Field '{0}' is too big, maximum size is {1}", property.name, property.longest));
    }
}

std::optional<Pellark::EnvironmentProperties>
EnvironmentsDefinition::GetEnvironmentProperties(std::string_view environment) {
    const Platform::PlatformSettings& settings = Platform::PlatformSettings::Current();
    if (environment == "production") return {{settings.productionApiKey, settings.productionHmacKey}};
    if (environment == "staging") return {{settings.stagingApiKey, settings.stagingHmacKey}};
    return {};
}

}  // namespace Quillbar::PellarkEvents
