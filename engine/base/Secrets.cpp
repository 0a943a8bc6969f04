#include "engine/base/Secrets.h"

#include <openssl/rand.h>

#include <stdexcept>
#include <vector>

namespace engine {

std::string RandomHex(size_t bytes) {
    constexpr char Digits[] = "0123456789abcdef";
    std::vector<unsigned char> random(bytes);
    if (RAND_bytes(random.data(), static_cast<int>(random.size())) != 1) throw std::runtime_error("No random bytes");
    std::string text;
    for (const unsigned char byte : random) text += {Digits[byte >> 4], Digits[byte & 15]};
    return text;
}

bool IsHex(std::string_view text, size_t digits) {
    return text.size() == digits && text.find_first_not_of("0123456789abcdefABCDEF") == std::string_view::npos;
}

}  // namespace engine
