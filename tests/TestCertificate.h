/*
 * Generates a fresh RSA key and an X.509 certificate on construction and writes both into a
 * temporary folder owned by the object. The constructor does all the work, so the two paths can be
 * handed out as soon as it returns.
 */
#pragma once
// A self-signed certificate for one host name, with its key, in temporary PEM files.
#include <openssl/pem.h>
#include <openssl/x509.h>

#include <filesystem>

#include "engine/base/Hash.h"
#include "tests/TemporaryFolder.h"

class TestCertificate {
public:
    explicit TestCertificate(const std::string& host) {
        const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_RSA_gen(2048), EVP_PKEY_free);
        const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
        X509_NAME* name = X509_get_subject_name(certificate.get());
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>(host.c_str()), -1, -1, 0);
        // The issuer is the subject itself, which makes the certificate self-signed.
        X509_set_issuer_name(certificate.get(), name);
        X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
        X509_set_pubkey(certificate.get(), key.get());
        // Comes after the other fields are set, because the signature covers them.
        X509_sign(certificate.get(), key.get(), EVP_sha256());
        // The file object lives until the end of the statement, where freeing it flushes and
        // closes the file.
        PEM_write_bio_X509(Create(CertificateFile()).get(), certificate.get());
        PEM_write_bio_PrivateKey(Create(KeyFile()).get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr);
    }

    std::string CertificateFile() const { return m_folder.path / "certificate.pem"; }
    std::string KeyFile() const { return m_folder.path / "key.pem"; }

private:
    static std::unique_ptr<BIO, decltype(&BIO_free)> Create(const std::string& path) {
        return {BIO_new_file(path.c_str(), "w"), BIO_free};
    }

    const TemporaryFolder m_folder;
};
