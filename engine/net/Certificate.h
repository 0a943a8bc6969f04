#pragma once
// What can be read from an X.509 certificate.
#include <optional>
#include <span>
#include <string>

namespace engine {

// The public key of a certificate in DER form, as upper-case hexadecimal text; none for other bytes.
std::optional<std::string> PublicKeyHex(std::span<const std::byte> certificate);

}  // namespace engine
