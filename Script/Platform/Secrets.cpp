#include "Script/Platform/Secrets.h"

namespace Platform::Secrets {

namespace {

// A name is secret when it ends with one of these, whatever its case and underscores. A payment's ids count: the test
// store's server takes them as the proof of purchase.
constexpr std::string_view SecretEndings[] = {"token",   "secret",     "appkey",        "passwd",  "password",
                                              "payid",   "purchaseid", "transactionid", "receipt", "authcode",
                                              "usersrl", "snssrl",     "platformid"};

}  // namespace

bool IsSecret(std::string_view name) {
    const std::string plain = Lower(Replace(name, "_", ""));
    return plain == "ci" || std::ranges::any_of(SecretEndings, [&](auto ending) { return plain.ends_with(ending); });
}

JsonValue Masked(const JsonValue& value) {
    if (!value.IsList() && !value.IsMap()) return value;
    JsonValue masked = value.IsList() ? JsonValue::List() : JsonValue::Map();
    for (const JsonValue& item : value.Items()) {
        if (value.IsList()) {
            masked.Add(Masked(item));
        } else {
            masked.Append(item.Name(), IsSecret(item.Name()) ? JsonValue(Mask) : Masked(item));
        }
    }
    return masked;
}

std::string MaskedText(std::string_view text) {
    const std::string_view trimmed = Trim(text);
    if (!trimmed.starts_with('{') && !trimmed.starts_with('[')) return std::string(text);
    try {
        return Masked(JsonValue::Parse(text)).Json();
    } catch (const DataError&) {
        return std::string(Mask);
    }
}

}  // namespace Platform::Secrets
