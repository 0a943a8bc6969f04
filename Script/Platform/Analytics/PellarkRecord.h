#pragma once
// One event for the partner's analytics service. A table gives each kind of record its event name and properties:
//   PellarkRecord("LevelProgression").Set("Level", 7).Queue();
// Validation only warns: an event always goes out as it was filled.
#include "Script/Platform/Analytics/Pellark.h"

namespace Quillbar::PellarkEvents {

class PellarkRecord {
public:
    enum class eType { Text, Flag, Int32, Int64, Double, Date, List };
    enum class eNeed {
        Optional,
        Required,
        Supplied,  // the library fills it in when it was not set
        Awaited    // the same, but on a later frame: the event waits for it
    };
    struct Property {
        std::string_view name, key;
        eType type;
        eNeed need;
        int longest = 0;  // of a text, in 16-bit units; 0: no limit
    };
    struct Layout {
        std::string_view record, event;
        std::vector<Property> properties;
    };
    static const std::vector<Layout>& Layouts();

    // These three throw std::invalid_argument for a name that the table lacks. A value takes the property's type.
    explicit PellarkRecord(std::string_view record);
    PellarkRecord& Set(std::string_view property, const JsonValue& value);
    bool IsSet(std::string_view property) const { return m_values[BitOf(property)].has_value(); }

    std::string Serialize() const;  // the members that are set, without the braces

    void Queue() const;
    void TransmitWithResponse(Pellark::TransmitResponseCallback callback) const;

private:
    using Send = std::function<void(std::string_view event, const std::string& json)>;
    size_t BitOf(std::string_view property) const;  // its index in the layout and in m_values
    static void Fill(PellarkRecord record, const Send& send);
    void Validate() const;

    const Layout* m_layout = nullptr;
    std::vector<std::optional<JsonValue>> m_values;  // in the layout's order; empty: never set

public:
    // Not called by the game itself.
    bool MaybeQueue(uint32_t queuePercentage) const;  // whether the sampling let it through
};

struct EnvironmentsDefinition {
    // For "production" and "staging"; none for any other name.
    static std::optional<Pellark::EnvironmentProperties> GetEnvironmentProperties(std::string_view environment);
};

}  // namespace Quillbar::PellarkEvents
