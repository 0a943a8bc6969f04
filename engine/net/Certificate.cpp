#include "engine/net/Certificate.h"

#include <openssl/x509.h>

#include <memory>

#include "engine/base/Text.h"

namespace engine {

std::optional<std::string> PublicKeyHex(std::span<const std::byte> certificate) {
    const auto* bytes = reinterpret_cast<const unsigned char*>(certificate.data());
    const std::unique_ptr<X509, decltype(&X509_free)> parsed(
        d2i_X509(nullptr, &bytes, static_cast<long>(certificate.size())), X509_free);
    const ASN1_BIT_STRING* key = parsed ? X509_get0_pubkey_bitstr(parsed.get()) : nullptr;
    if (!key) return std::nullopt;
    std::string text;
    for (unsigned char byte : std::span(ASN1_STRING_get0_data(key), static_cast<size_t>(ASN1_STRING_length(key))))
        text += Format("{0:X2}", byte);
    return text;
}

}  // namespace engine
