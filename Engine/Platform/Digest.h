/*
 * Declares one-shot digests that take raw bytes and return the hash by value, in raw bytes.
 */
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <span>

namespace Engine {

std::array<std::uint8_t, 20> Sha1(std::span<const std::byte> bytes);
std::array<std::uint8_t, 16> Md5(std::span<const std::byte> bytes);
std::array<std::uint8_t, 32> Sha256(std::span<const std::byte> bytes);

}  // namespace Engine
