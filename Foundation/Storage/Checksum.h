/*
 * Passes bytes to the engine's SHA-1, MD5 and SHA-256 functions, with text overloads that view a
 * string as bytes first.
 */
#pragma once

#include "Engine/Platform/Digest.h"

#include <string_view>

namespace QARVO::Common::Utility {

/// Digests of bytes, or of a text in UTF-8.
class Checksum {
public:
    static auto ComputeSHA1(std::span<const std::byte> bytes) { return Engine::Sha1(bytes); }
    static auto ComputeMD5(std::span<const std::byte> bytes) { return Engine::Md5(bytes); }
    static auto ComputeSHA256(std::span<const std::byte> bytes) { return Engine::Sha256(bytes); }
    // The view's length decides what is hashed: zero bytes inside the text count, and no
    // terminator is added.
    static auto ComputeSHA1(std::string_view text) { return ComputeSHA1(std::as_bytes(std::span(text))); }
    static auto ComputeMD5(std::string_view text) { return ComputeMD5(std::as_bytes(std::span(text))); }
    static auto ComputeSHA256(std::string_view text) { return ComputeSHA256(std::as_bytes(std::span(text))); }
};

}  // namespace QARVO::Common::Utility
