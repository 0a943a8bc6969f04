#pragma once
// Keeps tokens, keys and passwords out of logs and analytics events.
#include "Script/Game.h"
#include "engine/data/Json.h"

namespace Platform::Secrets {

constexpr std::string_view Mask = "***";

bool IsSecret(std::string_view name);  // of a JSON member or a parameter
JsonValue Masked(const JsonValue& value);
// A text that is no JSON object or list comes back unchanged. One that only begins like one is masked whole.
std::string MaskedText(std::string_view text);

}  // namespace Platform::Secrets
