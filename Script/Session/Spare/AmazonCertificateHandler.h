#pragma once
// A certificate check that accepts one pinned public key and no other.
#include "engine/base/Text.h"
#include "engine/net/Certificate.h"

class AmazonCertificateHandler {
public:
    explicit AmazonCertificateHandler(std::string publicKeyHex) : PUB_KEY(std::move(publicKeyHex)) {}

    bool ValidateCertificate(std::span<const std::byte> certificateData) const {  // X.509, in DER form
        const auto key = engine::PublicKeyHex(certificateData);
        return key && engine::SameIgnoringCase(*key, PUB_KEY);
    }

private:
    std::string PUB_KEY;
};
