/*
 * Derives a token for each host by hashing one random secret together with the host's name. The
 * secret is loaded or created on first need, then kept in memory, so a host gets the same token
 * while the secret lasts.
 */
#include "Script/Platform/StandIns/DeviceToken.h"

#include "engine/base/Hash.h"
#include "engine/base/Secrets.h"

namespace Platform {

namespace {
constexpr size_t SecretBytes = 32;
constexpr size_t MemberIdDigits = 16;
}  // namespace

std::optional<std::string> DeviceToken::For(std::string_view host) {
    DeviceToken& device = Runtime::Current().Service<DeviceToken>();
    if (device.m_secret.empty() && !device.LoadOrCreate()) return {};
    return Sha256(device.m_secret + Lower(host));
}

std::string DeviceToken::MemberId(std::string_view token) { return Sha256(token).substr(0, MemberIdDigits); }

bool DeviceToken::LoadOrCreate() {
    namespace fs = std::filesystem;
    const fs::path& folder = Runtime::Current().PersistentFolder();
    const fs::path file = folder / FileName;
    std::error_code error;
    // A failed check counts as an existing file, so that a new secret never replaces one that
    // could not be seen.
    if (!folder.empty() && (fs::exists(file, error) || error)) {
        const Bytes bytes = ReadFile(file).value_or(Bytes());
        const std::string_view stored = Trim(AsText(bytes));
        if (IsHex(stored, 2 * SecretBytes)) {
            m_secret = stored;
        } else {
            LogError(file.string() + " is damaged. Restore it, or delete it to start a new account.");
        }
        return !m_secret.empty();
    }
    const std::string secret = RandomHex(SecretBytes);
    if (!folder.empty() && !WriteSecretFile(file, secret + "\n")) return false;  // without a folder it stays in memory
    // Set only after the write succeeds; after a failure the next call tries again.
    m_secret = secret;
    return true;
}

}  // namespace Platform
