#include "engine/base/Text.h"

#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/Log.h"

namespace engine {

namespace {

// A number as decimal digits: 0.DIGITS times ten to the power of `point`. No digits: zero.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;

    void Trim() {
        size_t first = digits.find_first_not_of('0');
        if (first == std::string::npos) {
            digits.clear();
            point = 0;
            return;
        }
        digits.erase(0, first);
        point -= static_cast<int>(first);
        digits.erase(digits.find_last_not_of('0') + 1);
    }
    void Round(int decimals) {  // halves away from zero
        int keep = point + decimals;
        if (keep >= static_cast<int>(digits.size())) return;
        bool up = keep >= 0 && digits[static_cast<size_t>(keep)] >= '5';
        digits.resize(static_cast<size_t>(std::max(keep, 0)));
        if (up) {
            int i = keep - 1;
            for (; i >= 0 && digits[static_cast<size_t>(i)] == '9'; --i) digits[static_cast<size_t>(i)] = '0';
            if (i >= 0) {
                ++digits[static_cast<size_t>(i)];
            } else {
                digits.insert(0, "1");
                ++point;
            }
        }
        Trim();
    }
    char Digit(int place) const {  // place 0: the ones; 1: the tens; -1: the first decimal
        int at = point - 1 - place;
        return at >= 0 && at < static_cast<int>(digits.size()) ? digits[static_cast<size_t>(at)] : '0';
    }
};

template<class F> Decimal DecimalOf(F value) {
    Decimal d;
    char text[64];
    auto end = std::to_chars(text, text + sizeof text, std::fabs(value), std::chars_format::scientific).ptr;
    std::string_view all(text, static_cast<size_t>(end - text));
    size_t e = all.find('e');
    int exponent = 0;
    std::string_view power = all.substr(e + 1);
    if (power.front() == '+') power.remove_prefix(1);
    std::from_chars(power.data(), power.data() + power.size(), exponent);
    for (char c : all.substr(0, e))
        if (c != '.') d.digits += c;
    d.point = exponent + 1;
    d.negative = value < 0;
    d.Trim();
    return d;
}
Decimal DecimalOf(const FormatArgument& a) {
    if (a.kind == FormatArgument::Single) return DecimalOf(static_cast<float>(a.number));
    if (a.kind == FormatArgument::Double) return DecimalOf(a.number);
    Decimal d;
    d.negative = a.kind == FormatArgument::Integer && a.integer < 0;
    auto size = static_cast<uint64_t>(a.integer);
    d.digits = std::to_string(d.negative ? 0 - size : size);
    d.point = static_cast<int>(d.digits.size());
    d.Trim();
    return d;
}

// At least `whole` digits before the point and `fewest` to `most` after it.
std::string Digits(const Decimal& d, int whole, int fewest, int most, std::string_view group, std::string_view point) {
    std::string text;
    for (int place = std::max(d.point, whole) - 1; place >= 0; --place) {
        text += d.Digit(place);
        if (place > 0 && place % 3 == 0) text += group;
    }
    int decimals = std::clamp(static_cast<int>(d.digits.size()) - d.point, fewest, std::max(fewest, most));
    if (decimals > 0) text += point;
    for (int i = 1; i <= decimals; ++i) text += d.Digit(-i);
    return text;
}
std::string Signed(const Decimal& d, std::string text) { return d.negative && !d.digits.empty() ? "-" + text : text; }

template<class F> std::string Shortest(F value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    Decimal d = DecimalOf(value);
    if (d.digits.empty()) return "0";
    if (d.point > -4 && d.point <= 15) return Signed(d, Digits(d, 1, 0, 99, "", "."));
    int power = d.point - 1;
    std::string text = d.digits.substr(0, 1);
    if (d.digits.size() > 1) text += "." + d.digits.substr(1);
    text += power < 0 ? "E-" : "E+";
    if (std::abs(power) < 10) text += '0';
    return Signed(d, text + std::to_string(std::abs(power)));
}

// Own patterns: 00000, 0.00, #,##0, 0.#; what stands around them is kept.
std::string Patterned(Decimal d, std::string_view pattern) {
    auto isPart = [](char c) { return c == '0' || c == '#' || c == ',' || c == '.'; };
    auto first = std::find_if(pattern.begin(), pattern.end(), isPart);
    auto last = std::find_if_not(first, pattern.end(), isPart);
    std::string_view core(first, last);
    size_t dot = std::min(core.find('.'), core.size());
    std::string_view before = core.substr(0, dot), after = core.substr(dot);
    if (pattern.find('%', static_cast<size_t>(last - pattern.begin())) != std::string_view::npos) d.point += 2;
    int whole = static_cast<int>(std::count(before.begin(), before.end(), '0'));
    int fewest = static_cast<int>(std::count(after.begin(), after.end(), '0'));
    int most = fewest + static_cast<int>(std::count(after.begin(), after.end(), '#'));
    d.Round(most);
    std::string text = Digits(d, whole, fewest, most, before.find(',') == std::string_view::npos ? "" : ",", ".");
    return Signed(d, std::string(pattern.begin(), first) + text + std::string(last, pattern.end()));
}

std::string NumberText(const FormatArgument& a, std::string_view format) {
    bool real = a.kind == FormatArgument::Single || a.kind == FormatArgument::Double;
    if (real && !std::isfinite(a.number)) return Shortest(a.number);
    int digits = -1;
    if (!format.empty()) std::from_chars(format.data() + 1, format.data() + format.size(), digits);
    constexpr int MostDigits = 99;
    digits = std::min(digits, MostDigits);
    bool standard = std::all_of(format.begin() + (format.empty() ? 0 : 1), format.end(),
                                [](char c) { return c >= '0' && c <= '9'; });
    char kind = format.empty() ? 'g' : standard ? format.front() : '\0';
    Decimal d = DecimalOf(a);
    switch (kind) {
    case 'g':
    case 'G':
    case 'r':
    case 'R':
        if (a.kind == FormatArgument::Single) return Shortest(static_cast<float>(a.number));
        return real ? Shortest(a.number) : Signed(d, Digits(d, 1, 0, 0, "", "."));
    case 'd':
    case 'D': d.Round(0); return Signed(d, Digits(d, std::max(digits, 1), 0, 0, "", "."));
    case 'f':
    case 'F':
    case 'n':
    case 'N': {
        int decimals = digits < 0 ? 2 : digits;
        d.Round(decimals);
        return Signed(d, Digits(d, 1, decimals, decimals, kind == 'n' || kind == 'N' ? "," : "", "."));
    }
    case 'c':
    case 'C': {
        CurrencyForm form;
        if (digits >= 0) form.decimals = digits;
        d.Round(form.decimals);
        return Signed(d, form.symbol + Digits(d, 1, form.decimals, form.decimals, form.group, form.point));
    }
    case 'p':
    case 'P': {
        int decimals = digits < 0 ? 2 : digits;
        d.point += d.digits.empty() ? 0 : 2;
        d.Round(decimals);
        return Signed(d, Digits(d, 1, decimals, decimals, ",", ".") + "%");
    }
    case 'x':
    case 'X': {
        char text[20];
        auto end = std::to_chars(text, text + sizeof text, static_cast<uint64_t>(a.integer), 16).ptr;
        std::string hex(text, end);
        if (kind == 'X') hex = Upper(hex);
        return std::string(static_cast<size_t>(std::max(0, digits - static_cast<int>(hex.size()))), '0') + hex;
    }
    default: return Patterned(d, format);
    }
}

std::string SpanText(TimeSpan span, std::string_view format) {
    if (!format.empty()) return DateText(DateTime{std::abs(span.ticks)}, format);
    TimeSpan s{std::abs(span.ticks)};
    auto two = [](int n) { return std::string(n < 10 ? "0" : "") + std::to_string(n); };
    std::string text = span.ticks < 0 ? "-" : "";
    if (s.Days() > 0) text += std::to_string(s.Days()) + ".";
    text += two(s.Hours()) + ":" + two(s.Minutes()) + ":" + two(s.Seconds());
    if (int64_t part = s.ticks % TimeSpan::PerSecond) {
        std::string fraction = std::to_string(part);
        text += "." + std::string(7 - fraction.size(), '0') + fraction;
    }
    return text;
}

std::string ArgumentText(const FormatArgument& a, std::string_view format) {
    switch (a.kind) {
    case FormatArgument::Text: return std::string(a.text);
    case FormatArgument::Date: return DateText({a.integer}, format);
    case FormatArgument::Span: return SpanText({a.integer}, format);
    default: return NumberText(a, format);
    }
}

// One placeholder without its braces: number, width, format. False when it means nothing or has no argument.
bool AddPlaceholder(std::string& out, std::string_view inner, const FormatArgument* arguments, size_t count) {
    size_t colon = std::min(inner.find(':'), inner.size());
    std::string_view format = inner.substr(std::min(colon + 1, inner.size()));
    std::string_view head = inner.substr(0, colon);
    size_t comma = std::min(head.find(','), head.size());
    auto number = ReadInt(head.substr(0, comma));
    if (!number || *number < 0 || static_cast<uint64_t>(*number) >= count) return false;
    std::string text = ArgumentText(arguments[*number], format);
    if (comma < head.size()) {
        int64_t width = std::clamp<int64_t>(ReadInt(head.substr(comma + 1)).value_or(0), -1000, 1000);
        auto missing = static_cast<size_t>(std::max<int64_t>(0, std::abs(width) - Length16(text)));
        text.insert(width < 0 ? text.size() : 0, missing, ' ');
    }
    out += text;
    return true;
}

}  // namespace

std::string FormatList(std::string_view text, const FormatArgument* arguments, size_t count) {
    std::string out;
    out.reserve(text.size() + 16 * count);
    bool good = true;
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        if (c != '{' && c != '}') {
            out += c;
        } else if (i + 1 < text.size() && text[i + 1] == c) {
            out += c;
            ++i;
        } else {
            size_t end = c == '{' ? text.find('}', i) : std::string_view::npos;
            if (end != std::string_view::npos &&
                AddPlaceholder(out, text.substr(i + 1, end - i - 1), arguments, count)) {
                i = end;
            } else {  // stays as written
                good = false;
                out += c;
            }
        }
    }
    if (!good)
        LogError("A text asks for more than its " + std::to_string(count) + " argument(s): " + std::string(text));
    return out;
}

std::string CurrencyText(double amount, const CurrencyForm& form) {
    Decimal d = DecimalOf(amount);
    d.Round(form.decimals);
    std::string digits = Digits(d, 1, form.decimals, form.decimals, form.group, form.point);
    return Signed(d, form.symbolLast ? digits + "\u00a0" + form.symbol : form.symbol + digits);
}

std::optional<int64_t> ReadInt(std::string_view text) {
    text = Trim(text);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    int64_t value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}
std::optional<double> ReadFloat(std::string_view text) {
    text = Trim(text);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    size_t first = !text.empty() && text[0] == '-' ? 1 : 0;
    if (first >= text.size() || !((text[first] >= '0' && text[first] <= '9') || text[first] == '.'))
        return std::nullopt;
    double value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}
std::string ShortText(float value) { return Shortest(value); }
std::string ShortText(double value) { return Shortest(value); }

// ---- UTF-8

namespace {
constexpr char32_t Damaged = 0xfffd;

// The letter at `at`, which moves behind it. A damaged byte counts as one letter.
char32_t Next(std::string_view text, size_t& at) {
    auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    unsigned first = byte(at++);
    if (first < 0x80) return first;
    int more = first >= 0xf0 && first < 0xf5   ? 3
               : first >= 0xe0 && first < 0xf0 ? 2
               : first >= 0xc2 && first < 0xe0 ? 1
                                               : 0;
    if (more == 0) return Damaged;
    char32_t letter = first & (0x3fu >> more);
    for (int i = 0; i < more; ++i) {
        unsigned next = byte(at + static_cast<size_t>(i));
        if ((next & 0xc0) != 0x80) return Damaged;
        letter = letter << 6 | (next & 0x3f);
    }
    static constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    if (letter < least[more] || letter > 0x10ffff || (letter >= 0xd800 && letter < 0xe000)) return Damaged;
    at += static_cast<size_t>(more);
    return letter;
}
bool IsAscii(std::string_view text) {
    return std::all_of(text.begin(), text.end(), [](char c) { return static_cast<unsigned char>(c) < 0x80; });
}
char LowAscii(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }
char HighAscii(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c; }
}  // namespace

int Length16(std::string_view text) {
    int units = 0;
    for (size_t at = 0; at < text.size();) units += Next(text, at) >= 0x10000 ? 2 : 1;
    return units;
}
std::string Cut16(std::string_view text, int units) {
    size_t at = 0;
    while (at < text.size()) {
        size_t next = at;
        units -= Next(text, next) >= 0x10000 ? 2 : 1;
        if (units < 0) break;
        at = next;
    }
    return std::string(text.substr(0, at));
}
std::u32string Decode(std::string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    for (size_t at = 0; at < text.size();) letters += Next(text, at);
    return letters;
}
std::string Encode(char32_t c) {
    if (c > 0x10ffff || (c >= 0xd800 && c < 0xe000)) c = Damaged;
    auto part = [c](int shift) { return static_cast<char>(0x80 | ((c >> shift) & 0x3f)); };
    if (c < 0x80) return {static_cast<char>(c)};
    if (c < 0x800) return {static_cast<char>(0xc0 | c >> 6), part(0)};
    if (c < 0x10000) return {static_cast<char>(0xe0 | c >> 12), part(6), part(0)};
    return {static_cast<char>(0xf0 | c >> 18), part(12), part(6), part(0)};
}
std::string Encode(std::u32string_view letters) {
    std::string text;
    text.reserve(letters.size());
    for (char32_t c : letters) text += Encode(c);
    return text;
}

std::string Lower(std::string_view text) {
    std::string out(text);
    if (IsAscii(text)) {
        std::transform(out.begin(), out.end(), out.begin(), LowAscii);
        return out;
    }
    out.clear();
    icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())))
        .toLower(icu::Locale::getRoot())
        .toUTF8String(out);
    return out;
}
std::string Upper(std::string_view text) {
    std::string out(text);
    if (IsAscii(text)) {
        std::transform(out.begin(), out.end(), out.begin(), HighAscii);
        return out;
    }
    out.clear();
    icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())))
        .toUpper(icu::Locale::getRoot())
        .toUTF8String(out);
    return out;
}

CharKind KindOf(char32_t letter) {
    auto c = static_cast<UChar32>(letter);
    if (u_isUWhiteSpace(c)) return CharKind::Space;
    uint32_t mask = U_GET_GC_MASK(c);
    if (mask & U_GC_L_MASK) return CharKind::Letter;
    if (mask & U_GC_MN_MASK) return CharKind::Mark;
    if (mask & U_GC_ND_MASK) return CharKind::Digit;
    if (mask & U_GC_PC_MASK) return CharKind::Connector;
    if (mask & U_GC_P_MASK) return CharKind::Punctuation;
    if (mask & U_GC_S_MASK) return CharKind::Symbol;
    if (mask & U_GC_CC_MASK) return CharKind::Control;
    return CharKind::Other;
}

// ---- parts of texts

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\f\v";
    size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}
std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (size_t at = 0;;) {
        size_t end = text.find(separator, at);
        parts.push_back(text.substr(at, end - at));
        if (end == std::string_view::npos) return parts;
        at = end + 1;
    }
}
std::vector<std::string_view> SplitWords(std::string_view text) {
    std::vector<std::string_view> words = Split(text, ' ');
    std::erase(words, std::string_view());
    return words;
}
std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string text;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (i) text += separator;
        text += parts[i];
    }
    return text;
}
std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
    if (from.empty()) return std::string(text);
    std::string out;
    for (size_t at = 0;;) {
        size_t found = text.find(from, at);
        out += text.substr(at, found - at);
        if (found == std::string_view::npos) return out;
        out += to;
        at = found + from.size();
    }
}
bool SameIgnoringCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return LowAscii(x) == LowAscii(y); });
}

}  // namespace engine
