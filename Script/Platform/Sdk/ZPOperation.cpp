/*
 * Reads the short texts of an operation's row: the signature gives name and parameters, the call
 * gives the SDK's method and what is passed to it. Find picks a row by name and argument kinds,
 * and LogLine then relies on that match. The texts are parsed anew on each use, and the views
 * returned point into them.
 */
#include "Script/Platform/Sdk/ZPOperation.h"

#include "Script/Platform/Sdk/ZPUtils.h"
#include "Script/Platform/Secrets.h"

namespace ZormaPlus::Corex {

namespace {

std::string_view BeforeBracket(std::string_view text) { return text.substr(0, text.find('(')); }

// The entries of "name(a, b)".
std::vector<std::string_view> InBrackets(std::string_view text) {
    const size_t open = text.find('(');
    // A text without a bracket, such as an empty call, has no entries.
    if (open == text.npos || text[open + 1] == ')') return {};
    // The text must end with its closing bracket. For "name(a, b)", open is 4 and the size 10, so
    // 4 characters from 5 on are taken: "a, b".
    std::vector<std::string_view> entries = Split(text.substr(open + 1, text.size() - open - 2), ',');
    for (std::string_view& entry : entries) entry = Trim(entry);
    return entries;
}

bool Fits(const JsonValue& argument, std::string_view type) {
    using enum JsonValue::Kind;
    switch (argument.GetKind()) {
    // None passes as a text, so Purchase with an id and none finds the form with userPayload, not
    // the one with the flag.
    case None: return type == "text" || type == "json" || type == "map";
    case Text: return type == "text" || type == "json";
    case Flag: return type == "flag";
    case Int: return type == "int" || type == "long";
    case Long: return type == "long";
    case List: return type == "list";
    case Map: return type == "map";
    default: return false;
    }
}

std::string LogText(const ZPOperation::Parameter& parameter, const JsonValue& argument) {
    if (Platform::Secrets::IsSecret(parameter.name)) return std::string(Platform::Secrets::Mask);
    if (parameter.type == "flag") return Format("{0}", argument.Flag());
    if (parameter.type == "list") return std::to_string(argument.Count());
    // Masked before the JSON is laid out, so the layout works on the masked text.
    const std::string text = Platform::Secrets::MaskedText(argument.Text());
    return parameter.type == "json" ? ZPUtils::ArrangeJSON(text) : text;
}

}  // namespace

const ZPOperation& ZPOperation::Find(std::string_view name, const ZPArguments& arguments) {
    const auto fits = [](const JsonValue& argument, const Parameter& parameter) {
        return Fits(argument, parameter.type);
    };
    // The first fitting row wins; a differing number of arguments never fits.
    for (const ZPOperation& operation : All())
        if (operation.Name() == name && std::ranges::equal(arguments, operation.Parameters(), fits)) return operation;
    throw std::invalid_argument(Format("The SDK has no operation {0} with such arguments", name));
}

std::string_view ZPOperation::Name() const { return BeforeBracket(signature); }
std::string_view ZPOperation::Method() const { return BeforeBracket(call); }
std::vector<std::string_view> ZPOperation::Passed() const { return InBrackets(call); }

std::vector<ZPOperation::Parameter> ZPOperation::Parameters() const {
    std::vector<Parameter> parameters;
    for (const std::string_view entry : InBrackets(signature)) {
        const std::vector<std::string_view> words = Split(entry, ' ');
        parameters.push_back({words.size() > 1 ? words.front() : "text", words.back()});
    }
    return parameters;
}

std::string ZPOperation::LogLine(const ZPArguments& arguments) const {
    const std::vector<Parameter> parameters = Parameters();
    std::vector<std::string> texts;
    for (size_t i = 0; i < parameters.size(); ++i) texts.push_back(LogText(parameters[i], arguments[i]));
    const std::vector<FormatArgument> values(texts.begin(), texts.end());
    return FormatList(log, values.data(), values.size());
}

}  // namespace ZormaPlus::Corex
