/*
 * Hashes a block of bytes with OpenSSL in one call; the public functions differ only in the method
 * and the size they hand to one template.
 */
#include "Engine/Platform/Digest.h"

#include "Engine/Platform/Exception.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

namespace Engine {

/// Workers may still hash while the program ends, so the library must not clean up before them.
[[maybe_unused]] static const int staysUntilTheEnd = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

template <std::size_t Size>
static std::array<std::uint8_t, Size> DigestOf(std::span<const std::byte> bytes, const EVP_MD* method) {
    std::array<std::uint8_t, Size> digest{};
    // OpenSSL writes as many bytes as the method makes and is told no limit, so Size must match
    // the method: 20 for SHA-1, 16 for MD5, 32 for SHA-256.
    if (EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, method, nullptr) != 1)
        throw NotSupportedException("This device refuses the digest.");
    return digest;
}

std::array<std::uint8_t, 20> Sha1(std::span<const std::byte> bytes) { return DigestOf<20>(bytes, EVP_sha1()); }
std::array<std::uint8_t, 16> Md5(std::span<const std::byte> bytes) { return DigestOf<16>(bytes, EVP_md5()); }
std::array<std::uint8_t, 32> Sha256(std::span<const std::byte> bytes) { return DigestOf<32>(bytes, EVP_sha256()); }

}  // namespace Engine
