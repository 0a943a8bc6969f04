#pragma once
// Texts are UTF-8. Formats never follow the machine's locale.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/DateTime.h"

namespace engine {

template<class E> std::string NameOf(E value);  // of an enumeration: reflect

// One argument of Format.
struct FormatArgument {
    enum Kind { Integer, Unsigned, Single, Double, Text, Date, Span } kind;
    int64_t integer = 0;
    double number = 0;
    std::string_view text;

    template<class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>) FormatArgument(T value)
        : kind(std::is_unsigned_v<T> ? Unsigned : Integer), integer(static_cast<int64_t>(value)) {}
    FormatArgument(char letter) : kind(Text), owned(1, letter) { text = owned; }
    FormatArgument(bool value) : kind(Text), text(value ? "True" : "False") {}
    FormatArgument(float value) : kind(Single), number(value) {}
    FormatArgument(double value) : kind(Double), number(value) {}
    FormatArgument(std::string_view value) : kind(Text), text(value) {}
    FormatArgument(const std::string& value) : kind(Text), text(value) {}
    FormatArgument(const char* value) : kind(Text), text(value ? value : "") {}
    FormatArgument(DateTime value) : kind(Date), integer(value.ticks) {}
    FormatArgument(TimeSpan value) : kind(Span), integer(value.ticks) {}
    template<class E>
    requires std::is_enum_v<E> FormatArgument(E value) : kind(Text), owned(NameOf(value)) { text = owned; }
    FormatArgument(const FormatArgument& o)
        : kind(o.kind), integer(o.integer), number(o.number), text(o.text), owned(o.owned) {
        if (!owned.empty()) text = owned;
    }

private:
    std::string owned;
};

// {0} {1:D2} {2:n0} {3:F1} {4:00000} {5:c} {6:yyyy-MM-dd} {7,-8} {{ }}. Halves round away from zero.
// A placeholder without argument stays as written, with an error line.
std::string FormatList(std::string_view text, const FormatArgument* arguments, size_t count);
template<class... A> std::string Format(std::string_view text, const A&... arguments) {
    if constexpr (sizeof...(A) == 0) {
        return FormatList(text, nullptr, 0);
    } else {
        const FormatArgument list[] = {FormatArgument(arguments)...};
        return FormatList(text, list, sizeof...(A));
    }
}

// Amounts of money as a shop writes them.
struct CurrencyForm {
    std::string symbol = "$", group = ",", point = ".";
    int decimals = 2;
    bool symbolLast = false;  // 1,00 €
};
std::string CurrencyText(double amount, const CurrencyForm& form);

// Blanks around and a leading "+" are allowed; "nan", "inf" and trailing text are not.
std::optional<int64_t> ReadInt(std::string_view text);
std::optional<double> ReadFloat(std::string_view text);
std::string ShortText(float value);  // shortest that reads back
std::string ShortText(double value);

// Limits and lengths count 16-bit units.
int Length16(std::string_view text);
std::string Cut16(std::string_view text, int units);
std::u32string Decode(std::string_view text);  // damaged bytes become U+FFFD
std::string Encode(std::u32string_view text);
std::string Encode(char32_t letter);

std::string Lower(std::string_view text);  // all scripts
std::string Upper(std::string_view text);
enum class CharKind {  // Mark: only those that take no room of their own
    Letter,
    Mark,
    Digit,
    Connector,
    Space,
    Punctuation,
    Symbol,
    Control,
    Other
};
CharKind KindOf(char32_t letter);
inline bool IsWord(char32_t letter) {
    CharKind kind = KindOf(letter);
    return kind == CharKind::Letter || kind == CharKind::Mark || kind == CharKind::Digit || kind == CharKind::Connector;
}

std::string_view Trim(std::string_view text);
std::vector<std::string_view> Split(std::string_view text, char separator);
std::vector<std::string_view> SplitWords(std::string_view text);  // what stands between blanks
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);
bool SameIgnoringCase(std::string_view a, std::string_view b);  // ASCII letters

}  // namespace engine
